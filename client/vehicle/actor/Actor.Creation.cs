using System.Collections;
using QuorProfile;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>How a car comes into being from its profile, within a few frames.</summary>
public sealed partial class Actor
{
    // It belongs to the car: its content stays as long as it does.
    private IAsyncRef? _hierarchyBundleRef;
    private Listeners<Action> _hierarchyObjectInstantiated;

    /// <summary>Also heard by those who come later.</summary>
    public event Action HierarchyObjectInstantiated
    {
        add
        {
            _hierarchyObjectInstantiated.Add(value);
            if (HierarchyObject is not null) value();
        }
        remove => _hierarchyObjectInstantiated.Remove(value);
    }

    /// <summary>Holds all that one sees of the car; none before it is loaded.</summary>
    public SceneObject? HierarchyObject { get; private set; }

    /// <summary>None for a car that the catalog doesn't know.</summary>
    public ModelDescription? ModelDescription { get; private set; }

    /// <summary>
    /// Makes a car. It is there at once, and complete when the operation, which the caller starts, has ended. If it can't be made, the
    /// operation has an error and the car goes.
    /// </summary>
    /// <param name="isLocalMultiplayer">Several players share the screen.</param>
    /// <param name="damageablePartNames">What can break off.</param>
    public static IAsyncOperation CreateInstanceAsyncOperation(Actor template, QuorVehicleProfile? profile, out Actor actor,
        Transform? parentTransform, string name, bool isLocalMultiplayer = false, string[]? damageablePartNames = null,
        string? shortName = null)
    {
        // Put into a level that still sleeps, it would sleep too: so it wakes first.
        SceneObject car = Clone(template.SceneObject);
        car.Name = name;
        car.Transform.SetParent(parentTransform, keepWorldPlace: false);
        Actor made = actor = car.GetComponent<Actor>()!;
        made.Initialize(name, profile, shortName);
        var operation = new IAsyncOperation { Name = "Create vehicle meshes" };
        operation.Enumerator = made.Create(operation, isLocalMultiplayer, damageablePartNames);
        return operation;
    }

    private IEnumerator Create(IAsyncOperation operation, bool isLocalMultiplayer, string[]? damageablePartNames)
    {
        if (ModelDescription is not { } model)
        {
            Fail(operation, $"The catalog has no car {Profile?.ModelDescUniqueID}");
            yield break;
        }
        string path = model.VehicleDescription.HierarchyBundlePath;
        _hierarchyBundleRef = new IAsyncRef(this) { FilePath = path };
        yield return _hierarchyBundleRef.LoadAsync();
        // Whoever leaves takes the cars with him that still load.
        if (this == null) yield break;
        if (_hierarchyBundleRef.Asset is not SceneObject body)
        {
            Fail(operation, $"There is no car in {path}");
            yield break;
        }
        ShowHierarchy(body, model);
        SetCreationStep(ActorCreationStep.BundledResourcesUpdated);
        if (_dynamics is CarDynamics car && !TryStartSimulation(car, model, isLocalMultiplayer, damageablePartNames))
        {
            Fail(operation, $"The simulation can't read the car {model.VehicleDescription.Name}");
            yield break;
        }
        SetCreationStep(ActorCreationStep.DynamicsInitialized);
        CompleteCreation();
    }

    private void Fail(IAsyncOperation operation, string error)
    {
        operation._SetError(error);
        Destroy(SceneObject);
    }

    private void ShowHierarchy(SceneObject body, ModelDescription model)
    {
        SceneObject shown = HierarchyObject = Clone(body, BundleRoot);
        shown.Name = "Bundled";
        DrivenCar.SeatDriver(shown);
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>() is { } seasons
            && seasons.GetCurrentSeasonTeamByModelDescUID(model.UniqueID) is { } team)
            TeamColors.PutOn(shown, seasons.GetCurrentSeasonData()!.TeamsOrder.IndexOf(team.UniqueID));
        shown.SetLayerRecursively(BundleRoot.SceneObject.Layer);
        _hierarchyObjectInstantiated.Alive?.Invoke();
    }

    /// <summary>The car then stands still until its race wakes it.</summary>
    private bool TryStartSimulation(CarDynamics car, ModelDescription model, bool isLocalMultiplayer, string[]? damageablePartNames)
    {
        if (model.PhysicsDescription is not { } physics || !car.TryDeserializeDescription(Name, physics.Content, out _)) return false;
        car.Initialize(isColliderSimplified: !IsHero || isLocalMultiplayer, damageablePartNames);
        car.HasCollision = _hasCollision;
        car.DisableGroundCollision();
        car.AreFxEventsRaised = IsHero;
        car.PauseSimulation(true);
        car.TryStart();
        IsAutomatic = _isAutomatic;
        IsMotionLocked = true;
        DrivenCar.AddEffects(car, IsHero);
        if (IsHero)
        {
            car.GetComponent<CarSounds>()!.IsDriven = true;
            car.SceneObject.AddComponent<RescueLook>();
        }
        return true;
    }

    /// <summary>A player whose car the game doesn't know drives the one that everybody may drive.</summary>
    private ModelDescription? FindModel()
    {
        if (DatabaseManager.TryGetInstance is not { } database || database.GetCatalog<Catalog>() is not { } cars) return null;
        return Profile is not null && cars.FindModelDescription(Profile.ModelDescUniqueID) is { } model ? model
            : _actorType == ActorType.RacePlayer && database.GetCatalog<KivoGameSettingsCatalog>()?.Description is { } settings
                ? cars.FindModelDescription(settings.KivoPlayerProfileSettings.DefaultCarModelDescUID) : null;
    }
}
