namespace Zorvik.Vehicle;

/// <summary>Creating, starting, pausing and destroying a vehicle. Changes wait until a running step has ended.</summary>
public abstract partial class Dynamics
{
    private const float MaxDepenetrationVelocity = 20f;

    /// <summary>Held while the vehicle is stepped or changed as a whole.</summary>
    private readonly Lock _simulationUpdateLocker = new();

    // Set under the lock. Steps that are still queued then end immediately.
    private volatile bool _isDestroyed;

    public bool IsDestroyed => _isDestroyed;

    protected override void OnWake()
    {
        // Store the main thread first. Until it is known, events are queued instead of raised immediately.
        Common.Initialize();
        TryRaiseEvent(EventType.Awake, true);
    }

    protected override void OnEnable() => Common.Initialize();

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnDestroy()
    {
        PauseManager.Instance.UnregisterPausable(this);
        Destroy();
    }

    /// <summary>Creates all parts. Subclasses call this first and then add their chassis.</summary>
    public virtual void InstantiateComponents(bool isHero)
    {
        DynamicsManager manager = DynamicsManager.Instance;
        TryAddRewinderUserData(this);
        _collider = (BaseCollider)Activator.CreateInstance(manager.ColliderType, this, BaseCollider.NB_PREVENTER_DEFAULT)!;
        _transform = Transform;
        _rigidbody = GetComponent<RigidBody>();
        if (_rigidbody is not null)
        {
            _rigidbody.DetectsCollisions = false;
            _rigidbody.MaySleep = false;
            manager.TryAddDynamics(this);
        }
        _engine = new Engine(this);
        _clutch = new Clutch(this);
        _gearBox = new GearBox(this);
        _analyzer = new DynamicsAnalyzer(this);
        _brakingControl = new BrakingControl(this);
        _steeringControl = new SteeringControl(this);
        _gearBox.Connect();
        _clutch.Connect();
        _engine.Connect();
        InstantiateContexts(manager, isHero);
        FillCheckpointCrossedEventArgsStack();
        manager.TimeScaleChangeEventHandler += HandleTimeScaleChangeEvent;
        IsHero = isHero;
        IsInstantiated = true;
    }

    /// <summary>Reads the geometry from the model. Returns the parts that can break off, by their colliders.</summary>
    public virtual Dictionary<Collider, LiteDynamics>? Initialize(bool isColliderSimplified, string[]? damageablePartNames)
    {
        IsInitialized = true;
        if (!_collider.TryInitialize(isColliderSimplified, damageablePartNames, out Dictionary<string, Collider>? partColliders))
            return null;
        LocalBounds = _collider.LocalBounds;
        if (damageablePartNames is null)
            return null;
        _damageablePartDynamicsByColliders = CreateDamageableParts(damageablePartNames, partColliders);
        UpdateGround(0f);
        return _damageablePartDynamicsByColliders;
    }

    /// <summary>Starts the vehicle. Returns false, without an effect, if it has started already.</summary>
    public bool TryStart()
    {
        lock (_simulationUpdateLocker)
        {
            if (IsStarted || _isDestroyed)
                return false;
            _Start();
            return true;
        }
    }

    /// <summary>Resets the vehicle to its initial position and motion.</summary>
    public void Restart()
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (!_isDestroyed)
                _Restart();
        }
    }

    public void Stop()
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (!_isDestroyed)
                _Stop();
        }
    }

    /// <summary>Pauses or resumes the vehicle. It is locked in place while it is paused.</summary>
    public void PauseSimulation(bool isSimulationPaused)
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (_isDestroyed)
                return;
            if (isSimulationPaused)
                Pause();
            else
                Resume();
        }
    }

    public void OnGamePaused()
    {
        if (!IsRewinding)
            PauseSimulation(true);
    }

    public void OnGameResumed()
    {
        if (!IsRewinding)
            PauseSimulation(false);
    }

    /// <summary>Blocks all steps until the returned scope is disposed, so that several values can be changed together.</summary>
    public Lock.Scope LockUpdates()
    {
        Lock.Scope scope = _simulationUpdateLocker.EnterScope();
        FinishQueuedUpdate();
        return scope;
    }

    /// <summary>Releases everything. May be called twice.</summary>
    public virtual void Destroy()
    {
        lock (_simulationUpdateLocker)
        {
            if (_isDestroyed)
                return;
            _isDestroyed = true;
            DestroyParts();
        }
    }

    /// <summary>Subclasses call this first, then start their chassis and raise <see cref="EventType.Start"/>.</summary>
    protected virtual void _Start()
    {
        UpdateFrequency();
        AreReplayEventsRaised = true;
        ResetMotion();
        if (_rigidbody is not null)
        {
            // The vehicle applies its own weight.
            _rigidbody.UsesGravity = false;
            _rigidbody.Interpolation = BodyInterpolation.Extrapolate;
            _rigidbody.MaxPushOutSpeed = MaxDepenetrationVelocity;
        }
        StartMechanisms();
        BouncinessCoefficient = 0f;
        FrictionCoefficient = 0f;
        if (IsInitialized)
            ApplyDynamicSettings(CurrentDynamicSettings);
        _analyzer.Start();
        StartContexts();
        BehaviourAnalyzer?.Start();
        DropEventsAndBrokenParts();
        IsStarted = true;
    }

    /// <summary>Subclasses call this first, then start their chassis and raise <see cref="EventType.Restart"/>.</summary>
    protected virtual void _Restart()
    {
        ResetMotion();
        if (_rigidbody is not null)
            _rigidbody.UsesGravity = false;
        StartMechanisms();
        ApplyInitialMotion();
        ClearVelocityFilters();
        Distance = 0f;
        TryUpdateRigidBodyMotion(true);
        TryRaiseEvent(EventType.MotionReinitialized, true);
        _analyzer.Restart();
        StartContexts();
        BehaviourAnalyzer?.Restart();
        DropEventsAndBrokenParts();
    }

    protected virtual void _Stop()
    {
        IsMotionValid = false;
        TryRaiseEvent(EventType.Stop, true);
    }

    private void ResetMotion()
    {
        _elapsedTime = 0f;
        _totalElapsedTime = 0.0;
        TryLockMotion(true);
        ResetTimer();
        IsStateLocked = false;
        State = DynamicsState.Deactivated;
        IsBrakingControlForced = false;
        IsEngineControlForced = false;
        IsJumping = false;
        IsLanding = false;
        HasRigidBodyCollision = HasCollision;
        _collider.Start();
    }

    private void StartMechanisms()
    {
        _engine.StartRec();
        _brakingControl.Start();
        _engine.PedalPosition = 0f;
        _steeringControl.Start();
        _frameCount = 0f;
        DistanceFromCamera = 0f;
        VisibleSide = AxleSide.Count;
    }

    private void DropEventsAndBrokenParts()
    {
        _aeroEventArgs.Clear();
        // Clearing the data also resets the aerodynamic levels, so set them again.
        if (IsInitialized)
            RaiseAeroLevels(CurrentDynamicSettings);
        DropCheckpointCrossedEvents();
        ClearDamageablePart();
    }

    private void Pause()
    {
        if (DynamicsManager.Instance.IsSimulationPauseDisabled)
            return;
        IsSimulationPaused = true;
        IsTimeLocked = true;
        if (_rigidbody is null)
            return;
        ClearRigidBodyVelocity();
        _transform!.SetPositionAndRotation(Position, Rotation);
        _rigidbody.IsKinematic = true;
    }

    private void Resume()
    {
        if (_rigidbody is not null)
            _rigidbody.IsKinematic = false;
        TryUpdateRigidBodyMotion(true);
        IsSimulationPaused = false;
        IsTimeLocked = IsMotionLocked;
    }

    private void HandleTimeScaleChangeEvent()
    {
        if (_isDestroyed)
            return;
        if (HasReplayReader)
            ReplayReaderTimeScale = ReplayReader!.TimeScale;
        UpdateFrequency();
    }

    private void HasHeroStateChanged()
    {
        if (TryUpdateRigidBodyInertia())
        {
            if (IsHero)
            {
                DynamicsManager.Instance.HeroDynamics = this;
                _rigidbody!.Detection = CollisionDetection.Continuous;
                ForceSimulationMode(DynamicsSimulationMode.Normal);
            }
            else
            {
                _rigidbody!.Detection = CollisionDetection.Discrete;
                _steeringControl.IsDamped = true;
            }
        }
        TryRaiseEvent(EventType.HeroStateChanged, true);
    }

    private void CopyManagerCoefficients()
    {
        DynamicsManager manager = DynamicsManager.Instance;
        bool isRemote = IsControlledRemotely;
        OpponentMassCoefficient = isRemote ? manager.ControlledRemotelyOpponentMassCoefficient : manager.OpponentMassCoefficient;
        PositionLerpCoefficient = isRemote ? manager.ControlledRemotelyPositionLerpCoefficient : manager.PositionLerpCoefficient;
        RotationLerpCoefficient = isRemote ? manager.ControlledRemotelyRotationLerpCoefficient : manager.RotationLerpCoefficient;
    }

    private void DestroyParts()
    {
        DynamicsManager manager = DynamicsManager.Instance;
        Array.Clear(_modeDescriptionContents);
        if (ReferenceEquals(manager.HeroDynamics, this))
            manager.HeroDynamics = null;
        manager.TimeScaleChangeEventHandler -= HandleTimeScaleChangeEvent;
        DestroyReplay();
        // Also remove a vehicle whose parts couldn't be created. Otherwise the race would wait for it for ever.
        if (_rigidbody is not null)
            manager.TryRemoveDynamics(this);
        if (IsInstantiated)
        {
            MeshColliderToMaterial = null;
            _collider.Destroy();
            _engine.DestroyRec();
            _analyzer.Destroy();
            AiBehaviour?.Destroy();
            Inputs = null;
            DestroyContexts();
        }
        _transform = null;
        _rigidbody = null;
        _aeroEventArgs.Destroy();
        DestroyEvents();
        DestroyDamageableParts();
    }
}
