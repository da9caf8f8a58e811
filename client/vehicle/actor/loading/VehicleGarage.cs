using QuorProfile;
using Vehicle;
using Zorvik.Kivo.Player;

namespace Zorvik.Vehicle;

/// <summary>Loads cars for the menus, and keeps one of each model for the player.</summary>
public sealed class VehicleGarage : Singleton<VehicleGarage>
{
    [Authored]
    internal Actor _actorTemplate = null!;

    [Authored]
    internal Actor _rivalActorTemplate = null!;

    /// <summary>The player's cars that are loaded or still loading, by the id of their model.</summary>
    private readonly Dictionary<int, Actor> _loadedActors = [];
    private Listeners<Action<Actor>> _vehicleLoaded;

    /// <summary>Raised when a car begins to load.</summary>
    public event Action<Actor> VehicleLoaded
    {
        add => _vehicleLoaded.Add(value);
        remove => _vehicleLoaded.Remove(value);
    }

    public bool IsVehicleLoaded(int modelDescUID) => GetActor(modelDescUID) is not null;

    public Actor? GetActor(int modelDescUID) => _loadedActors.TryGetValue(modelDescUID, out Actor? actor) && actor != null ? actor : null;

    /// <summary>Returns a new profile with the model's default parts and a random paint. Null if the catalog doesn't contain the model.</summary>
    public static QuorVehicleProfile? MakeProfile(int modelDescUID)
    {
        QuorVehicleProfile? car = DatabaseManager
            .TryGetInstance?.GetCatalog<Catalog>()
            ?.FindModelDescription(modelDescUID)
            ?.CreateDefaultProfile(randomPaint: true);
        if (car is not null && KivoPlayerProfile.Current is { } player && player.Car.ModelDescriptionUID == modelDescUID)
            car.UniqueID = modelDescUID;
        return car;
    }

    /// <summary>Loads a car with its default parts and a random paint. Returns null if the catalog doesn't contain the model.</summary>
    public Actor? LoadVehicle(int modelDescUID, bool hide, Action<ActorLoader>? onActorLoaded) =>
        MakeProfile(modelDescUID) is { } profile ? LoadVehicle(profile, hide, onActorLoaded) : null;

    /// <param name="onActorLoaded">Only called if the car isn't loaded or loading yet.</param>
    public Actor? LoadVehicle(QuorVehicleProfile profile, bool hide, Action<ActorLoader>? onActorLoaded)
    {
        if (_actorTemplate == null)
            Logger.LogError(nameof(VehicleGarage), "Actor Template not set");
        int model = profile.ModelDescUniqueID;
        if (GetActor(model) is { } loaded)
        {
            loaded.SceneObject.SetActive(!hide);
            return loaded;
        }
        if (Load(_actorTemplate!, profile, hide, onActorLoaded) is not { } actor)
            return null;
        _loadedActors[model] = actor;
        return actor;
    }

    public Actor? LoadRivalVehicle(int modelDescUID, bool hide, Action<ActorLoader>? onCarLoaded) =>
        MakeProfile(modelDescUID) is { } profile ? LoadRivalVehicle(profile, hide, onCarLoaded) : null;

    /// <summary>Loads a new car for a rival. The caller must destroy it.</summary>
    public Actor? LoadRivalVehicle(QuorVehicleProfile profile, bool hide, Action<ActorLoader>? onCarLoaded)
    {
        if (_rivalActorTemplate == null)
            Logger.LogError(nameof(VehicleGarage), "Rival Actor Template not set");
        return Load(_rivalActorTemplate!, profile, hide, onCarLoaded);
    }

    public void ShowVehicle(int modelDescUID) => GetActor(modelDescUID)?.SceneObject.SetActive(true);

    public void HideVehicle(int modelDescUID) => GetActor(modelDescUID)?.SceneObject.SetActive(false);

    public void UnloadVehicle(QuorVehicleProfile profile) => UnloadVehicle(profile.ModelDescUniqueID);

    public void UnloadVehicle(int modelDescUID)
    {
        if (_loadedActors.Remove(modelDescUID, out Actor? actor) && actor != null)
            Destroy(actor.SceneObject);
    }

    public void Clear()
    {
        foreach (int model in _loadedActors.Keys.ToArray())
            UnloadVehicle(model);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    /// <summary>Loads a car over several frames. The callback is only called after this method has returned.</summary>
    private Actor? Load(Actor template, QuorVehicleProfile profile, bool hide, Action<ActorLoader>? onLoaded)
    {
        var loader = new ActorLoader(profile);
        if (loader.Load(template, Transform) is not { } actor)
            return null;
        _vehicleLoaded.Alive?.Invoke(actor);
        if (onLoaded is not null)
            loader.OnActorLoaded += onLoaded;
        actor.SceneObject.SetActive(!hide);
        return actor;
    }
}
