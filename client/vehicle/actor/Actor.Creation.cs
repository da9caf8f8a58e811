using System.Collections;
using QuorProfile;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Vehicle;

namespace Vehicle;

// Creates a car from its profile, over several frames.
public sealed partial class Actor
{
    // Bundles of the car's content. They stay loaded as long as the car exists.
    private IAsyncRef? _hierarchyBundleRef;
    private IAsyncRef? _shadowBundleRef;

    private ActorPartAggregator? _partAggregator;
    private readonly List<object> _mergePreventers = [];
    private Listeners<Action> _hierarchyObjectInstantiated;

    /// <summary>Raised when <see cref="HierarchyObject"/> has been created. Handlers that are added later are called immediately.</summary>
    public event Action HierarchyObjectInstantiated
    {
        add
        {
            _hierarchyObjectInstantiated.Add(value);
            if (_hierarchyObject is not null)
                value();
        }
        remove => _hierarchyObjectInstantiated.Remove(value);
    }

    /// <summary>The object that contains the car's visible parts, but not its shadow. Null before it is loaded.</summary>
    public SceneObject? HierarchyObject => _hierarchyObject;

    /// <summary>The shadow on the road below the car.</summary>
    public SceneObject? ShadowObject
    {
        get => _shadowObject;
        internal set => _shadowObject = value;
    }

    /// <summary>The car's model. Null if the catalog doesn't contain it.</summary>
    public ModelDescription? ModelDescription => _modelDescription;

    /// <summary>The quality at which the car is shown. Null until the car starts to load its parts.</summary>
    public ActorQualityProfile? CurrentQualityProfile => _partAggregator?.CurrentQualityProfile;
    public ActorMergeStatus CurrentMergeStatus => _partAggregator?.CurrentMergeStatus ?? ActorMergeStatus.NotMerged;
    public bool HasMergePreventers => _mergePreventers.Count > 0;

    /// <summary>The car's doors and bonnets that open. Filled once the car is complete.</summary>
    public IReadOnlyList<PartOpener> PartOpeners => _partOpeners;

    private ActorPartAggregator Aggregator => _partAggregator ??= new ActorPartAggregator(this);

    /// <summary>
    /// Creates a car. The caller must start the returned operation, which loads the car's parts. If loading fails, the car is destroyed.
    /// </summary>
    /// <param name="isLocalMultiplayer">Whether several players share the screen.</param>
    /// <param name="damageablePartNames">The parts that can break off.</param>
    /// <param name="destroyMergedMeshes">Whether to free the memory of merged parts. They are loaded again when one of them changes.</param>
    /// <param name="overridenBundlePaths">Bundles that replace all parts of a kind.</param>
    /// <param name="audioMixerGroupCar">The group for all sounds of the car. If null, each sound keeps its own group.</param>
    public static IAsyncOperation CreateInstanceAsyncOperation(
        Actor template,
        QuorVehicleProfile? profile,
        out Actor actor,
        Transform? parentTransform,
        string name,
        bool isLocalMultiplayer = false,
        string[]? damageablePartNames = null,
        string? shortName = null,
        bool destroyMergedMeshes = true,
        IReadOnlyDictionary<PartTypeGraphicDomain, string>? overridenBundlePaths = null,
        SoundGroup? audioMixerGroupCar = null
    )
    {
        // Clone the car without a parent first, so that its components wake up immediately. Below a level that is still inactive, they wouldn't.
        SceneObject car = Clone(template.SceneObject);
        car.Name = name;
        car.Transform.SetParent(parentTransform, keepWorldPlace: false);
        Actor made = car.GetComponent<Actor>()!;
        actor = made;
        made.Initialize(name, profile, shortName);
        made._audioMixerGroupCar = audioMixerGroupCar;
        return made.CreateResourceInstanceAsyncOperation(
            destroyMergedMeshes,
            isLocalMultiplayer,
            damageablePartNames,
            overridenBundlePaths
        );
    }

    /// <summary>Returns an operation that loads the parts and sounds of an existing car. The caller must start the operation.</summary>
    public IAsyncOperation CreateResourceInstanceAsyncOperation(
        bool destroyMergedMeshes,
        bool isLocalMultiplayer,
        string[]? damageablePartNames,
        IReadOnlyDictionary<PartTypeGraphicDomain, string>? overridenBundlePaths
    )
    {
        // The operation may have to wait for the circuit and other cars, so read the files in the meantime.
        if (_modelDescription is not null)
            Aggregator.Prepare(overridenBundlePaths);
        var operation = new IAsyncOperation { Name = "Create vehicle meshes" };
        operation.Enumerator = Create(operation, destroyMergedMeshes, isLocalMultiplayer, damageablePartNames, overridenBundlePaths);
        return operation;
    }

    private void FindPartOpeners()
    {
        if (_hierarchyObject is not { } hierarchy)
            return;
        _partOpeners = hierarchy.GetComponentsInChildren<PartOpener>(includeInactive: true);
        if (
            _partOpeners is [var first, ..]
            && GameManager.TryGetInstance?.CarOpeningMixer is { } group
            && first.GetComponent<PartOpenerSounds>() is { } sounds
        )
            sounds.AudioMixerGroup = group;
    }

    /// <summary>Returns whether a node can still move separately after the car's meshes were merged.</summary>
    public bool IsMergedSeparately(Transform node) =>
        CurrentQualityProfile?.MergeSettings?.OrderedMergeChunks.Exists(chunk => chunk.RootTransformName == node.Name) == true;

    /// <summary>Keeps the parts of the car separate, so that they can be opened or removed.</summary>
    public void AddMergePreventer(object preventer)
    {
        if (!_mergePreventers.Contains(preventer))
            _mergePreventers.Add(preventer);
        if (CurrentMergeStatus == ActorMergeStatus.Merged)
            Aggregator._UnMerge();
    }

    public void RemoveMergePreventer(object preventer)
    {
        _mergePreventers.Remove(preventer);
        if (!HasMergePreventers && CurrentMergeStatus == ActorMergeStatus.Merged_Prevented)
            Aggregator._AsyncMerge();
    }

    // The car may be destroyed during each wait, for example when the player leaves.
    private IEnumerator Create(
        IAsyncOperation operation,
        bool destroyMergedMeshes,
        bool isLocalMultiplayer,
        string[]? damageablePartNames,
        IReadOnlyDictionary<PartTypeGraphicDomain, string>? overridenBundlePaths
    )
    {
        if (_modelDescription is not { } model)
        {
            Fail(operation, $"The catalog has no car {_profile?.ModelDescUniqueID}");
            yield break;
        }
        if (!IAsyncResourceManager.Instance.AreBundleTagsRetrieved)
            yield return IAsyncResourceManager.Instance.LoadManifest();
        if (this == null)
            yield break;
        Description description = model.VehicleDescription;
        Aggregator.Prepare(overridenBundlePaths);
        if (_hasBundledShadow && description.ShadowBundlePath.Length > 0)
        {
            _shadowBundleRef = new IAsyncRef(this) { FilePath = description.ShadowBundlePath };
            RoutineManager.Start(_shadowBundleRef.LoadAsync());
        }
        LoadSounds(description);
        _hierarchyBundleRef = new IAsyncRef(this) { FilePath = description.HierarchyBundlePath };
        yield return _hierarchyBundleRef.LoadAsync();
        if (this == null)
            yield break;
        if (_hierarchyBundleRef.Asset is not SceneObject body)
        {
            Fail(operation, $"There is no car in {description.HierarchyBundlePath}");
            yield break;
        }
        ShowHierarchy(body);
        if (_shadowBundleRef is not null)
            yield return _shadowBundleRef.LoadAsync();
        if (this == null)
            yield break;
        ShowShadow();
        SetCreationStep(ActorCreationStep.BundledResourcesUpdated);

        IAsyncOperation aggregation = Aggregator._AsyncAggregate(destroyMergedMeshes, overridenBundlePaths);
        while (!aggregation.IsDone)
            yield return null;
        if (this == null)
            yield break;
        SetCreationStep(ActorCreationStep.PartsAggregated);
        if (_audioBundleRef is not null)
            yield return _audioBundleRef.LoadAsync();
        if (this == null)
            yield break;
        AddSounds(_audioBundleRef?.Asset as SceneObject);

        if (_dynamics is CarDynamics car && !TryStartSimulation(car, model, isLocalMultiplayer, damageablePartNames))
        {
            Fail(operation, $"The simulation can't read the car {description.Name}");
            yield break;
        }
        SetCreationStep(ActorCreationStep.DynamicsInitialized);

        IAsyncOperation merge = Aggregator.AsyncMergeActor(_mergeDomain);
        while (!merge.IsDone)
            yield return null;
        if (this == null)
            yield break;
        SetCreationStep(ActorCreationStep.MergeActor);
        CompleteCreation();
    }

    private void Fail(IAsyncOperation operation, string error)
    {
        operation._SetError(error);
        Destroy(SceneObject);
    }

    private void ShowHierarchy(SceneObject body)
    {
        if (_hierarchyObject is not null)
            return;
        SceneObject shown = Clone(body, _bundleRoot);
        _hierarchyObject = shown;
        shown.Name = "Bundled";
        shown.SetLayerRecursively(_bundleRoot.SceneObject.Layer);
        _hierarchyObjectInstantiated.Alive?.Invoke();
    }

    private void ShowShadow()
    {
        if (_shadowObject is not null || _shadowBundleRef?.Asset is not SceneObject shadow)
            return;
        _shadowObject = Clone(shadow, Transform);
        _shadowObject.Name = "ShadowBundled";
        _shadowObject.SetLayerRecursively(_bundleRoot.SceneObject.Layer);
    }

    /// <summary>Prepares the simulation. The car stands still until the race activates it.</summary>
    private bool TryStartSimulation(CarDynamics car, ModelDescription model, bool isLocalMultiplayer, string[]? damageablePartNames)
    {
        if (model.PhysicsDescription is not { } physics || !car.TryDeserializeDescription(Name, physics.Content, out _))
            return false;
        car.Initialize(isColliderSimplified: !IsHero || isLocalMultiplayer, damageablePartNames);
        if (!car.IsInitialized)
            return false;
        car.HasCollision = _hasCollision;
        car.DisableGroundCollision();
        car.AreFxEventsRaised = IsHero;
        car.PauseSimulation(true);
        car.TryStart();
        IsAutomatic = _isAutomatic;
        IsMotionLocked = true;
        return true;
    }

    /// <summary>Finds the model and parts of a profile. Returns false if the car can't be created.</summary>
    public bool TryInitializeFromProfile(QuorVehicleProfile? profile)
    {
        _profile = profile;
        _modelDescription = null;
        if (DatabaseManager.TryGetInstance is not { } database || database.GetCatalog<Catalog>() is not { } cars)
            return false;
        _modelDescription = profile is null ? null : cars.FindModelDescription(profile.ModelDescUniqueID);
        if (
            _modelDescription is null
            && _actorType == ActorType.RacePlayer
            && database.GetCatalog<KivoGameSettingsCatalog>()?.Description is { } settings
        )
        {
            // If the player's car isn't in the catalog, use the default car. The player's own profile doesn't change.
            _modelDescription = cars.FindModelDescription(settings.KivoPlayerProfileSettings.DefaultCarModelDescUID);
            _profile = _modelDescription?.CreateDefaultProfile(randomPaint: false);
        }
        if (_modelDescription is not { } model || _profile is null)
            return false;
        DeleteParts();
        InitializeFromProfile(model, _profile);
        return true;
    }

    /// <summary>In menus, fits the car's collider to the visible parts, so that players can touch the car.</summary>
    private void TryFitCapsuleCollider()
    {
        if (HasDynamics || GetComponent<CapsuleCollider>() is not { } capsule)
            return;
        var box = new Bounds(Transform.Position, Vector3.Zero);
        foreach (Renderer renderer in _bundleRoot.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            bool isBody =
                renderer.Name.Contains("MergedMesh Car_osp_", StringComparison.Ordinal)
                && renderer.Name.Contains("_RES0", StringComparison.Ordinal);
            if (isBody || renderer.Name.Contains("cap_", StringComparison.Ordinal))
                box.Encapsulate(renderer.Bounds);
        }
        if (box.Size == Vector3.Zero)
            return;
        Vector3 center = Transform.InverseTransformPoint(box.Center);
        capsule.Radius = box.Extents.X;
        capsule.Height = box.Size.Z;
        capsule.Center = new Vector3(center.X, center.Y + box.Extents.Y - capsule.Radius, center.Z);
    }
}
