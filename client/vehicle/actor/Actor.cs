using System.Diagnostics.CodeAnalysis;
using QuorProfile;
using Zorvik.Racing.Rendering;
using Zorvik.Racing.Rendering.Sticker;
using Zorvik.Rendering;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>A car in a race, the garage or any other scene, with its driver, parts and simulation.</summary>
public sealed partial class Actor : AsyncRefContainer, IRebuildable
{
    private const string BundleName = "Bundle";
    private const int ShortNameLength = 3;

    [Authored]
    internal ActorType _actorType = ActorType.RacePlayer;

    [Authored]
    internal bool _isAutomatic;

    [Authored]
    internal bool _hasCollision;

    [Authored]
    internal bool _hasBundledShadow = true;

    [Authored]
    internal ActorMergeDomain _mergeDomain = ActorMergeDomain.Nothing;

    private Dynamics? _dynamics;
    private ActorCreationStep _currentCreationStep = ActorCreationStep.BeforeCreation;
    private bool _materialsInstantiated;
    private VehicleFx? _vehicleFx;
    private QuorVehicleProfile? _profile;
    private OpponentController? _controller;
    private Transform _bundleRoot = null!;
    private SceneObject? _hierarchyObject;
    private SceneObject? _shadowObject;
    private SceneObject? _audioObject;
    private ModelDescription? _modelDescription;
    private IReadOnlyList<PartOpener> _partOpeners = [];
    private VehicleStatistics? _statistics;
    private float _cameraLocalDistance;
    private float _driftingDistance;
    private string _collisionMaterialName = "";
    private bool _isNetworkClientPlayerDisconnected;
    private bool _disableGhostitudeUpdate;
    private int _blockCrossedCount;
    private int _raceRanking;

    private Listeners<Action> _updateGraphics;
    private Listeners<Action<Actor>> _creationCompleted;
    private Listeners<Action<Actor, ActorCreationStep>> _creationStepChanged;

    /// <summary>Raised when the car is complete. Handlers that are added later are called immediately.</summary>
    public event Action<Actor> CreationCompleted
    {
        add
        {
            _creationCompleted.Add(value);
            if (IsCreationComplete)
                value(this);
        }
        remove => _creationCompleted.Remove(value);
    }

    public event Action<Actor, ActorCreationStep> CreationStepChanged
    {
        add => _creationStepChanged.Add(value);
        remove => _creationStepChanged.Remove(value);
    }

    /// <summary>Raised when the visible parts or the materials of the car have changed.</summary>
    public event Action UpdateGraphics
    {
        add => _updateGraphics.Add(value);
        remove => _updateGraphics.Remove(value);
    }

    public ActorMergeDomain MergeDomain
    {
        get => _mergeDomain;
        set => _mergeDomain = value;
    }

    public ActorType ActorType
    {
        get => _actorType;
        set => _actorType = value;
    }

    /// <summary>Controls the performance of an opponent. Null for all other cars.</summary>
    public OpponentController? Controller => _controller;

    /// <summary>The car's dust, smoke and sparks, and the parts that it loses. Null for cars without effects.</summary>
    public VehicleFx? VehicleFx => _vehicleFx;

    /// <summary>The car's model, parts and livery. May be null.</summary>
    public QuorVehicleProfile? Profile => _profile;

    /// <summary>The driver's name.</summary>
    public string Nickname { get; set; } = "";
    public string ShortName { get; set; } = "";
    public string CountryCode { get; set; } = "";

    /// <summary>Parent of all visible parts of the car.</summary>
    public Transform BundleRoot
    {
        get => _bundleRoot;
        set => _bundleRoot = value;
    }

    public ActorCreationStep CurrentCreationStep => _currentCreationStep;
    public bool IsCreationComplete => _currentCreationStep == ActorCreationStep.Complete;

    /// <summary>Initialises the car from a profile. Doesn't load anything yet.</summary>
    /// <param name="shortName">By default, the first letters of the name.</param>
    public void Initialize(string nickname, QuorVehicleProfile? profile, string? shortName = null)
    {
        Nickname = nickname;
        ShortName = shortName ?? (nickname.Length > ShortNameLength ? nickname[..ShortNameLength] : nickname);
        _bundleRoot = TryGetBundleRoot(out Transform? root) ? root : Transform;
        TryInitializeFromProfile(profile);
        CharacteristicsComputationData = new VehicleCharacteristicsComputationData(this);
        if (GetComponent<Dynamics>() is not { } dynamics)
            return;
        dynamics.InstantiateComponents(isHero: _actorType == ActorType.RacePlayer);
        HasSoundStopped = _actorType != ActorType.RacePlayer;
        dynamics.AddReplayUserData(this);
        dynamics.TryAddRewinderUserData(this);
        _dynamics = dynamics;
    }

    /// <summary>Finds the parent of the car's parts. Returns false for a car that consists of a single object.</summary>
    public bool TryGetBundleRoot([NotNullWhen(true)] out Transform? bundleRoot)
    {
        bundleRoot = Transform.FindChildRecursively(BundleName, false);
        return bundleRoot is not null;
    }

    /// <summary>Completes the car, which can be used from now on.</summary>
    public void CompleteCreation()
    {
        FindPartOpeners();
        if (_actorType == ActorType.RaceAI)
            _controller = SceneObject.AddComponent<OpponentController>();
        _vehicleFx = GetComponent<VehicleFx>();
        if (_vehicleFx is not null)
            _vehicleFx.Enabled = CurrentQualityProfile is { GraphicFx: true };
        ShowSticker();
        TryFitCapsuleCollider();
        SetCreationStep(ActorCreationStep.Complete);
    }

    /// <summary>Draws the car's livery, which the profile calls a sticker.</summary>
    private void ShowSticker()
    {
        if (_profile is not { } profile || profile.Sticker.IsEmpty())
            return;
        if (GetComponentInChildren<ISticker>() is not { } sticker)
        {
            Logger.LogError(nameof(Actor), "Cannot generate sticker as there is no VehicleSticker component on Actor.");
            return;
        }
        sticker.SetDescription(profile.Sticker);
        sticker.UpdateGraphics();
        sticker.GenerateSticker();
    }

    public void SetCreationStep(ActorCreationStep step)
    {
        if (_currentCreationStep == step)
            return;
        _currentCreationStep = step;
        Utils.InvokeEach(_creationStepChanged.Alive, handler => handler(this, step));
        if (IsCreationComplete)
            _creationCompleted.Alive?.Invoke(this);
    }

    /// <summary>Raises <see cref="UpdateGraphics"/>. The first call also gives the car its own materials.</summary>
    public void UpdateChildrenGraphics()
    {
        if (!_materialsInstantiated)
        {
            _materialsInstantiated = true;
            foreach (Renderer renderer in GetComponentsInChildren<Renderer>(includeInactive: true))
                _ = renderer.Materials;
        }
        GhostRenderManager.TryGetInstance?.GhostGraphicsHasChanged(Transform);
        _updateGraphics.Alive?.Invoke();
    }

    protected override void OnFrame()
    {
        if (_dynamics is null || DunvikDebugManager.Instance.DebugSettings.LoadOfficialData)
            return;
        UpdateDrift();
        if (!IsCreationComplete)
            return;
        UpdateDopplerEffect();
        TryUpdateVibrations();
        UpdateVisibility();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        DisposeClientPlayer();
        TryStopSound();
        _audioObject = null;
        _sounds = null;
        _audioMixerGroupCar = null;
        DeleteParts();
        _partAggregator?.Destroy();
        _partAggregator = null;
        _controller = null;
        _vehicleFx = null;
        _mergePreventers.Clear();
        _dynamics = null;
        _profile = null;
        _modelDescription = null;
        _hierarchyObject = null;
        CharacteristicsComputationData = null;
        _statistics = null;
        _raceCheckpointSequence = [];
        _creationCompleted = default;
        _creationStepChanged = default;
        _hierarchyObjectInstantiated = default;
        _raceMarkerCrossed = default;
        _raceEndMarkerCrossed = default;
        _respawn = default;
        _transformSet = default;
        _stoppedDrifting = default;
        _statisticsChanged = default;
    }
}
