/*
 * Runs the visual effects of one car: it builds them once the car and its track surfaces are
 * ready, updates them each frame, and pauses or clears them for game pauses, rewinds, replays and
 * respawns. OnFirstFrame starts the Prepare routine, which waits for the dynamics, creates one
 * WheelFx per wheel and subscribes to the car's events. A non-null _wheelFxArray marks that this
 * has happened, and the frame update and the pausing methods return early without it. OnDestroy
 * resets the array, so that later calls return early again.
 */
using System.Collections;
using Vehicle;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

/// <summary>Effects of a car in a race: particles from the wheels, sparks of the body, and the parts that it loses.</summary>
public sealed partial class VehicleFx : Engine.Component
{
    private Actor? _actor;
    private Dynamics? _dynamics;
    private TrackMeshColliderToMaterial? _meshColliderToMaterial;
    private WheelFx[]? _wheelFxArray;
    /// <summary>
    /// Shared by game pauses, rewinds and replays. It is a flag and not a count: a second pause
    /// changes nothing, and the first resume ends the pause.
    /// </summary>
    private bool _pauseUpdate;

    [Authored]
    internal bool _noGroundFx;

    [Authored]
    internal bool _noDriftFx;

    [Authored]
    internal bool _noCollisionFx;

    [Authored]
    internal bool _noSkidmarks;

    [Authored]
    internal float _wheelTransitionDistance = 30f;

    public bool NoGroundFx
    {
        get => _noGroundFx;
        set => _noGroundFx = value;
    }

    public bool NoDriftFx
    {
        get => _noDriftFx;
        set => _noDriftFx = value;
    }

    public bool NoCollisionParticles
    {
        get => _noCollisionFx;
        set => _noCollisionFx = value;
    }

    public bool NoSkidmarks
    {
        get => _noSkidmarks;
        set => _noSkidmarks = value;
    }

    /// <summary>Distance over which wheels take on the colour of another ground, in metres.</summary>
    public float WheelTransitionDistanceInMeters
    {
        get => _wheelTransitionDistance;
        set => _wheelTransitionDistance = value;
    }

    /// <summary>How dirty the wheels are. Null if they stay clean.</summary>
    public VehicleWheelDirtiness? VehicleWheelDirtiness { get; private set; }
    public TrackMeshColliderToMaterial? MeshColliderToMaterial => _meshColliderToMaterial;
    public bool PauseUpdate => _pauseUpdate;

    private static bool IsRewinding => VehicleManager.HasInstance && VehicleManager.Instance.IsRewinding;

    public void PauseGame(bool pause)
    {
        if (pause)
            PauseGame();
        else
            ResumeGame();
    }

    public void PauseGame()
    {
        // Until Prepare has built the wheels the flag stays false, so a pause before that isn't
        // remembered.
        if (_pauseUpdate || _wheelFxArray is null)
            return;
        foreach (WheelFx wheel in _wheelFxArray)
            wheel._PauseGame();
        ReadOnlySpan<ParticleSystem?> particleSystems = [_collisionParticleSystem?.Particles, _brokenPartParticleSystem];
        foreach (ParticleSystem? shown in particleSystems)
        {
            if (shown is null)
                continue;
            shown.Pause();
            shown.SceneObject.SetActive(false);
        }
        _pauseUpdate = true;
    }

    public void ResumeGame()
    {
        if (!_pauseUpdate || _wheelFxArray is null)
            return;
        foreach (WheelFx wheel in _wheelFxArray)
            wheel._ResumeGame();
        // Reads the fields afresh: a collision effect that was cleared during the pause is no
        // longer there and doesn't restart.
        ReadOnlySpan<ParticleSystem?> particleSystems = [_collisionParticleSystem?.Particles, _brokenPartParticleSystem];
        foreach (ParticleSystem? shown in particleSystems)
        {
            if (shown is null)
                continue;
            shown.SceneObject.SetActive(true);
            shown.Play();
        }
        _pauseUpdate = false;
    }

    public void ClearFx(bool onlySkidmarks)
    {
        // The fallback to an empty list allows calls before the wheels exist and after OnDestroy.
        foreach (WheelFx wheel in _wheelFxArray ?? [])
            wheel._ClearFx(onlySkidmarks);
        if (onlySkidmarks)
            return;
        TryStopCollisionParticleSystem(clear: true);
        VehicleWheelDirtiness?.SetDefault();
    }

    protected override void OnEnable()
    {
        VehicleManager.Instance.RewindStartEndEventHandler += OnRewindStartEnd;
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GamePausedEvent += PauseGame;
        if (game.CurrentGameMode is IRaceMode race)
            race.ReplayStartedEvent += OnReplayStarted;
    }

    protected override void OnDisable()
    {
        if (VehicleManager.HasInstance)
            VehicleManager.Instance.RewindStartEndEventHandler -= OnRewindStartEnd;
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GamePausedEvent -= PauseGame;
        if (game.CurrentGameMode is IRaceMode race)
            race.ReplayStartedEvent -= OnReplayStarted;
        ClearImportantOpponents();
        ClearVeryImportantOpponents();
    }

    protected override void OnFirstFrame() => StartRoutine(Prepare());

    protected override void OnFrame()
    {
        // Prepare sets _dynamics before _wheelFxArray, so a non-null array guarantees that the
        // dynamics are there too.
        if (_pauseUpdate || _wheelFxArray is null || _dynamics!.IsSimulationPaused || IsRewinding)
            return;
        foreach (WheelFx wheel in _wheelFxArray)
            wheel._UpdateFx();
        VehicleWheelDirtiness?.Update();
        UpdateBrokenPartParticleSystems();
    }

    protected override void OnDestroy()
    {
        if (_dynamics is not null)
            _dynamics.FxEventHandler -= HandleDynamicsFxEvent;
        if (_meshColliderToMaterial is not null)
            _meshColliderToMaterial.UpdatedEventHandler -= HandleMeshColliderToMaterialUpdatedEvent;
        VehicleWheelDirtiness?.Destroy();
        _dynamics = null;
        _meshColliderToMaterial = null;
        _wheelFxArray = null;
        VehicleWheelDirtiness = null;
    }

    /// <summary>Waits until the car and the track are loaded, and then creates the effects.</summary>
    private IEnumerator Prepare()
    {
        _actor = GetComponentInParent<Actor>();
        while (_actor is not { HasDynamics: true, Dynamics: { IsInitialized: true, MeshColliderToMaterial: not null } })
            yield return null;
        _dynamics = _actor.Dynamics;
        _meshColliderToMaterial = _dynamics.MeshColliderToMaterial;
        // A car without wheels gets an empty array and not null, because null would mean that the
        // effects aren't ready.
        _wheelFxArray = [.. (_dynamics.GetWheels() ?? []).Select(wheel => new WheelFx(wheel, this, _dynamics))];
        // The transition distance is passed on here once, so it has to be set before the car is
        // ready.
        if (RaceFxManager.GetWheelDirtyTextureEnable())
            VehicleWheelDirtiness = new VehicleWheelDirtiness(_actor, _dynamics.GetWheels() ?? [], _wheelTransitionDistance);
        PrepareBrokenPartParticleSystems();
        _dynamics.FxEventHandler += HandleDynamicsFxEvent;
        _meshColliderToMaterial.UpdatedEventHandler += HandleMeshColliderToMaterialUpdatedEvent;
        _actor.RespawnEventHandler += OnActorRespawn;
        // The surfaces may have been complete before the subscription, so the handler is called
        // once by hand. If there are no materials yet, it returns, and a later event does the
        // work.
        HandleMeshColliderToMaterialUpdatedEvent(_meshColliderToMaterial);
    }

    /// <summary>Creates the effects of the track's surfaces.</summary>
    private void HandleMeshColliderToMaterialUpdatedEvent(TrackMeshColliderToMaterial surfaces)
    {
        IReadOnlyCollection<string> materials = surfaces.MaterialNames;
        // Without this return, an empty list would make CreateParticleSystems destroy the existing
        // collision effects as no longer needed.
        if (materials.Count == 0)
            return;
        CreateParticleSystems(materials);
        foreach (WheelFx wheel in _wheelFxArray!)
            wheel.CreateParticleSystems(materials);
        DrawWarmUp.Run(_actor!.GetComponentsInChildren<ParticleSystem>(includeInactive: true));
    }

    private void OnActorRespawn(Transform place) => ClearFx(onlySkidmarks: false);

    /// <summary>Pauses the effects during a rewind and clears them at its end. Skid marks are also cleared at its start.</summary>
    private void OnRewindStartEnd(bool isStarted)
    {
        PauseGame(isStarted);
        // With skid marks enabled in the graphics profile, the start of a rewind clears just those
        // and leaves the paused particles for later. In the other cases, the end of a rewind
        // included, the particles are cleared too.
        ClearFx(onlySkidmarks: isStarted && QuorGraphicsQualityHelper.CurrentProfile is { EnableSkidsFx: true });
    }

    private void OnReplayStarted(bool isStarted)
    {
        // The clearing below resets the effect fields after the pause, so the end of the replay
        // doesn't restart old wheel or collision particles.
        PauseGame(isStarted);
        if (isStarted)
            ClearFx(onlySkidmarks: false);
    }
}
