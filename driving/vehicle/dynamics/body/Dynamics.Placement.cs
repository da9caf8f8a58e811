namespace Zorvik.Vehicle;

/// <summary>Places a vehicle on the grid or back on the track, and moves a remote vehicle to its actual position.</summary>
public abstract partial class Dynamics
{
    private const int BackOnTrackIterationCount = 50;

    /// <summary>Length of the ray that looks for ground below a placed vehicle, in metres.</summary>
    private const float MaxGroundDistance = 10f;

    private BaseMotion? _initialMotion;

    /// <summary>The motion to which a restart returns.</summary>
    public BaseMotion? InitialMotion => _initialMotion;

    /// <summary>Whether the vehicle has been placed. Otherwise it isn't simulated.</summary>
    public bool IsMotionInitialized => _initialMotion is not null;

    /// <summary>Whether a rolling start is in progress. Setting false stops it. Setting true has no effect.</summary>
    public bool IsRollingStartContextActive
    {
        get => RollingStartContext is { IsActive: true };
        set
        {
            if (!value)
                RollingStartContext?.Stop();
        }
    }

    public bool IsSimulationSimplifiedOrRollingStartContextActive => IsSimulationModeSimplified || IsRollingStartContextActive;

    public void SetMotion(
        Transform transform,
        bool initializeTransform,
        bool isRestartTransform,
        Vector3 offset,
        bool forceRigidBodyTransform,
        float initialLongitudinalVelocity,
        int simulationIterationCount,
        int raceLapIndexBegin
    ) =>
        SetMotion(
            transform.Position,
            transform.Rotation,
            initializeTransform,
            isRestartTransform,
            offset,
            forceRigidBodyTransform,
            initialLongitudinalVelocity,
            simulationIterationCount,
            raceLapIndexBegin
        );

    /// <param name="initializeTransform">Whether the vehicle settles on its springs at the new position.</param>
    /// <param name="isRestartTransform">
    /// Whether restarts return the vehicle to this position. If the vehicle also settles, its front is placed there instead of its centre.
    /// </param>
    /// <param name="offset">Offset from the position, along the axes of the rotation.</param>
    /// <param name="initialLongitudinalVelocity">In m/s, applied when the vehicle may start to move.</param>
    public void SetMotion(
        Vector3 position,
        Quaternion rotation,
        bool initializeTransform,
        bool isRestartTransform,
        Vector3 offset,
        bool forceRigidBodyTransform,
        float initialLongitudinalVelocity,
        int simulationIterationCount,
        int raceLapIndexBegin
    )
    {
        SetTransform(position, rotation, offset);
        if (initializeTransform)
        {
            if (RacingLineAnalyzer is { } analyzer)
                analyzer.RaceLapIndexBegin = raceLapIndexBegin;
            if (isRestartTransform)
                Position -= ForwardVector * _collider.LocalBounds.Extents.Z;
            UpdateRigidBodyMotion(forceRigidBodyTransform);
            InitializeTransform(simulationIterationCount, raceLapIndexBegin);
        }
        _initialLongitudinalVelocity = initialLongitudinalVelocity;
        if (isRestartTransform)
            SetInitialMotion(SaveMotion(), raiseEvent: true);
        MoveHangingParts();
        UpdateRigidBodyMotion(forceRigidBodyTransform);
    }

    /// <summary>Lets the vehicle settle where it stands. The track must be loaded first.</summary>
    public void InitializeTransform(int simulationIterationCount, int raceLapIndexBegin)
    {
        bool isStateLocked = IsStateLocked;
        bool isSimulationModeLocked = IsSimulationModeLocked;
        DynamicsState state = State;
        DynamicsSimulationMode simulationMode = SimulationMode;
        ForceState(DynamicsState.Activated, isStateLocked: false);
        ClearVelocity();
        if (IsHero && !Physics.RayCast(Position + Vector3.Up, Vector3.Down, MaxGroundDistance, out _))
        {
            IsSimulationModeLocked = false;
            SimulationMode = DynamicsSimulationMode.Simplified;
        }
        TryInitializeRacingLine(initializeRaceData: false, raceLapIndexBegin);

        _brakingControl.HandBrakePositionCommand = 1f;
        for (int i = 0; i < simulationIterationCount; i++)
            _InitializationSimulateStep();

        IsSimulationModeLocked = false;
        SimulationMode = simulationMode;
        IsSimulationModeLocked = isSimulationModeLocked;
        _brakingControl.HandBrakePositionCommand = 0f;
        ClearVelocity();
        ForceState(state, isStateLocked);
        GroundClearance = Ground.GetDistanceToPoint(Position);
    }

    /// <summary>Sets the vehicle's speed, and adapts engine, gearbox and wheels to it.</summary>
    public void InitializeLongitudinalVelocity(int simulationIterationCount, float longitudinalVelocity)
    {
        TryLockMotion(false);
        ForceState(DynamicsState.Activated, isStateLocked: false);
        DynamicsSimulationMode simulationMode = SimulationMode;
        SimulationMode = DynamicsSimulationMode.Simplified;
        for (int i = 0; i < simulationIterationCount; i++)
        {
            LongitudinalVelocity = longitudinalVelocity;
            _gearBox.TryUpdateRatioIdFromVelocity();
            _InitializationSimulateStep();
        }
        SimulationMode = simulationMode;
        // Adapt the engine's speed to the wheels. Otherwise, the engine would brake the car when the clutch closes.
        _engine.PostSetLiteMotionRec(_timeStep);
    }

    public void SetInitialMotion(BaseMotion initialMotion, bool raiseEvent)
    {
        SetInitialVelocity(initialMotion);
        _initialMotion = initialMotion;
        ApplyMotion(initialMotion);
        ClearMotionChanges();
        if (raiseEvent)
            TryRaiseEvent(EventType.MotionInitialized, true);
    }

    public void ApplyInitialMotion()
    {
        if (_initialMotion is null)
            return;
        ApplyMotion(_initialMotion);
        ClearMotionChanges();
        if (_initialMotion.LongitudinalVelocity != 0f)
            TryActivate();
    }

    /// <summary>Puts a remote vehicle back on the track, with the motion that its player has sent.</summary>
    public void BackOnTrack(LiteMotion motion) => BackOnTrack(motion.Position, motion.Rotation, motion.LongitudinalVelocity);

    /// <summary>Moves the vehicle to the nearest position on the racing line. Returns false if there is none.</summary>
    public bool TryBackOnTrack(float initialLongitudinalVelocity)
    {
        if (RacingLineAnalyzer is not { HasNearestItem: true, NearestItem: { } item })
            return false;
        BackOnTrack(item.Position, item.GetRotation(0f), initialLongitudinalVelocity);
        return true;
    }

    public void Teleport(LiteMotion motion)
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            Place(motion.Position, motion.Rotation, simulationIterationCount: 0);
            TryRaiseEvent(EventType.Teleport, true);
        }
    }

    /// <summary>Prepares a rolling start. The vehicle must have its initial motion already.</summary>
    public void SetRollingStartContext(float duration, float startVelocityInKmph, float endVelocityInKmph)
    {
        TryInitializeRacingLine(initializeRaceData: true, raceLapIndexBegin: -1);
        if (RollingStartContext is null)
        {
            RollingStartContext = new RollingStartContext(
                this,
                duration,
                startVelocityInKmph,
                endVelocityInKmph,
                RacingLineDistance,
                RacingLineLateralCoefficient
            );
        }
        else
        {
            RollingStartContext.Set(duration, startVelocityInKmph, endVelocityInKmph);
        }
        RollingStartContext.Start();
        IsLockMotionDisabled = endVelocityInKmph != 0f;
        _initialLongitudinalVelocity = RollingStartContext.EndVelocity;
        SetInitialVelocity(_initialMotion!);
    }

    private bool TryInitializeRacingLine(bool initializeRaceData, int raceLapIndexBegin) =>
        RacingLineAnalyzer is { } analyzer
        && analyzer.TryInitialize(
            isOnWrongWay: false,
            widthLimit: true,
            restart: false,
            initializeRaceData,
            racingLineAnalyzer: null,
            raceLapIndexBegin
        );

    private void SetInitialVelocity(BaseMotion motion)
    {
        motion.LongitudinalVelocity = _initialLongitudinalVelocity;
        motion.GearBoxRatioId = _gearBox.GetRatioIdFromVelocity(_initialLongitudinalVelocity);
    }

    private void ClearMotionChanges()
    {
        _previousVelocity = _velocity;
        _previousAngularVelocity = _angularVelocity;
        _velocityOffset = Vector3.Zero;
        _angularVelocityOffset = Vector3.Zero;
        _acceleration = Vector3.Zero;
        _angularAcceleration = Vector3.Zero;
    }

    private void BackOnTrack(Vector3 position, Quaternion rotation, float longitudinalVelocity)
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            Place(position, rotation, BackOnTrackIterationCount);
            // Clear the contacts with walls at the old position.
            _collider.Start();
            LongitudinalVelocity = longitudinalVelocity;
            // A car that became inactive where it was stuck would otherwise stay inactive here.
            if (longitudinalVelocity != 0f)
                TryActivate();
            TryRaiseEvent(EventType.BackOnTrack, true);
        }
    }

    private void Place(Vector3 position, Quaternion rotation, int simulationIterationCount) =>
        SetMotion(
            position,
            rotation,
            initializeTransform: true,
            isRestartTransform: false,
            offset: Vector3.Zero,
            forceRigidBodyTransform: false,
            _initialLongitudinalVelocity,
            simulationIterationCount,
            raceLapIndexBegin: -1
        );
}
