namespace Zorvik.Vehicle;

/// <summary>The simulation steps of a vehicle. At normal time scales, each physics step runs one simulation step.</summary>
public abstract partial class Dynamics
{
    private const float SlowVelocity = 2f;
    private const float VerySlowVelocity = 1f;

    private readonly Action<object?> _simulationUpdateCallback;

    // Changed under the lock.
    private volatile bool _isUpdateQueued;

    /// <summary>Time that still has to be simulated, in simulated seconds. Negative if the last step was longer than needed.</summary>
    private float _elapsedTime;

    /// <summary>Simulated time since the last frame that sampled the motion.</summary>
    private float _timeSinceSample;

    /// <summary>Whether the vehicle updates itself in each physics step and each frame. False while the AI's loops update it.</summary>
    public bool UseUpdateCallbacks { get; set; } = true;

    /// <summary>Whether the vehicle's updates run on worker threads. The AI's loops ignore this value.</summary>
    public bool IsSimulationMultiThreaded => DynamicsManager.Instance.IsMultiThreaded && !IsMultiThreadingDisabled && !IsHero;

    protected override void OnPhysicsStep()
    {
        // While a vehicle is measured, the measuring code runs its steps.
        if (!UseUpdateCallbacks || !IsMotionInitialized || HasDataExtracted)
            return;
        lock (_simulationUpdateLocker)
        {
            if (_isDestroyed)
                return;
            FinishQueuedUpdate();
            _PreSimulationUpdate();
            _isUpdateQueued = IsSimulationMultiThreaded;
            if (!_isUpdateQueued)
                _SimulationUpdate();
        }
        if (_isUpdateQueued)
            ThreadPool.QueueUserWorkItem(_simulationUpdateCallback, null);
    }

    /// <summary>Does the part of the update that needs the main thread. The AI's loops call this before <see cref="UpdateSimulation"/>.</summary>
    public void PreSimulationUpdate()
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (!_isDestroyed)
                _PreSimulationUpdate();
        }
    }

    /// <summary>Runs one update for the AI's loops, on any thread.</summary>
    public void UpdateSimulation()
    {
        if (!IsMotionInitialized || HasDataExtracted)
            return;
        lock (_simulationUpdateLocker)
            if (!_isDestroyed)
                _SimulationUpdate();
    }

    /// <summary>Simulates the vehicle for this time in seconds, without collider, controls and recording.</summary>
    public virtual void Simulate(float deltaTime)
    {
        _elapsedTime += deltaTime;
        while (_elapsedTime > 0f)
        {
            _SimulateStep();
            _elapsedTime -= _timeStep;
        }
    }

    /// <summary>Runs a single step, for measurements.</summary>
    public void SimulateStep()
    {
        TryActivate();
        _SimulateStep();
    }

    /// <summary>Runs an action later on the main thread, between two updates of the vehicle.</summary>
    internal void PostBetweenUpdates(Action work) =>
        global::Engine.MainThread.Post(() =>
        {
            lock (_simulationUpdateLocker)
            {
                if (_isDestroyed)
                    return;
                FinishQueuedUpdate();
                work();
            }
        });

    protected virtual void _PreSimulationUpdate() { }

    protected virtual void PreSimulate(float deltaTime)
    {
        _engine.PreSimulate(deltaTime);
        UpdateGround(deltaTime);
        SkiingCoefficient = ComputeSkiingCoefficient();
    }

    protected virtual void PreSimulateStep(float timeStep)
    {
        UpdateSlowness();
        UpdateState(timeStep);
        _engine.Update(timeStep);
        _brakingControl.Update(timeStep);
        _steeringControl.Update(timeStep);
    }

    protected virtual void SimulateStep(float timeStep) => SimulateContexts(timeStep);

    protected virtual void PostSimulateStep(float timeStep)
    {
        if (_state != DynamicsState.Deactivated)
            AddImpulse(WeightImpulse);
    }

    protected virtual void PostSimulate(float deltaTime)
    {
        if (_state == DynamicsState.Deactivated)
        {
            Velocity = Vector3.Zero;
            AngularVelocity = Vector3.Zero;
        }
        else
        {
            TryApplyExtraDampingCoefficientToOneTon(deltaTime);
            Move(deltaTime);
        }
        Distance += DisplayedLongitudinalVelocity * deltaTime;
        SaveLiteMotion();
    }

    /// <summary>Runs a step that lets the vehicle settle where it was placed. Doesn't advance the vehicle's time.</summary>
    private void _InitializationSimulateStep()
    {
        _isSettling = true;
        PreSimulate(_timeStep);
        PreSimulateStep(_timeStep);
        SimulateStep(_timeStep);
        PostSimulateStep(_timeStep);
        PostSimulate(_timeStep);
        _isSettling = false;
    }

    private void RunQueuedUpdate(object? _)
    {
        lock (_simulationUpdateLocker)
            FinishQueuedUpdate();
    }

    /// <summary>
    /// Runs the queued update now if no worker has started it yet, so that results don't depend on the workers' speed. The caller must hold the lock.
    /// </summary>
    private void FinishQueuedUpdate()
    {
        if (!_isUpdateQueued)
            return;
        _isUpdateQueued = false;
        if (!_isDestroyed)
            _SimulationUpdate();
    }

    private void _SimulationUpdate()
    {
        UpdateMotionLockedState();
        if (IsSimulationPaused || !IsMotionValid)
            return;
        float deltaTime = DynamicsManager.Instance.ScaledFixedDeltaTime;
        _timeSinceSample += deltaTime;
        if (!IsTimeLocked)
            UpdateSimulationUpdateTimer();
        SimulateBrokenParts(deltaTime);
        if (IsMotionInitialized && !HasDataExtracted)
        {
            UpdateActivation();
            if (IsRewinding)
            {
                _steeringControl.Update(deltaTime);
            }
            else
            {
                if (IsReadingReplay)
                    _TryReadReplay(deltaTime);
                else
                    _Simulate(deltaTime);
                TryRaiseEvent(EventType.ValidSimulationUpdate, false);
            }
        }
        else if (IsRewinding)
        {
            _steeringControl.Update(deltaTime);
        }
        TryRaiseEvent(EventType.SimulationUpdate, true);
    }

    private void _Simulate(float deltaTime)
    {
        float frames = deltaTime / DynamicsManager.Instance.FixedDeltaTime;
        _replayReader?.TryUpdateRewinder(frames);
        if (IsSimulationDisabled)
        {
            AdvanceTime(deltaTime);
            UpdateSlowness();
            // Another player's game simulates this vehicle. Only these two contexts run locally.
            Simulate(RemoteControlLostContext, deltaTime);
            Simulate(BackOnTrackContext, deltaTime);
        }
        else
        {
            SimulateSteps(deltaTime);
        }
        if (ReplayWriter is not { IsWriting: true } writer)
            return;
        writer.TryWrite(frames);
        FrameCount = writer.FrameCount;
    }

    private void SimulateSteps(float deltaTime)
    {
        Simulate(FakeSimulationContext, deltaTime);
        if (FakeSimulationContext.IsActivated)
        {
            AdvanceTime(deltaTime);
            UpdateSlowness();
            return;
        }
        _collider.Simulate(deltaTime);
        _elapsedTime += deltaTime;
        while (_elapsedTime > 0f)
        {
            _SimulateStep();
            // The controls apply to the next step. A rolling start steers by itself.
            if (!IsRollingStartContextActive)
                UpdateControls(_timeStep);
            _elapsedTime -= _timeStep;
        }
    }

    private void _SimulateStep()
    {
        AdvanceTime(_timeStep);
        PreSimulate(_timeStep);
        _analyzer.PreSimulate(_timeStep);
        PreSimulateStep(_timeStep);
        SimulateStep(_timeStep);
        PostSimulateStep(_timeStep);
        PostSimulate(_timeStep);
        _analyzer.PostSimulate(_timeStep);
    }

    private void UpdateSlowness()
    {
        IsMovingSlowly = IsSlowerThan(SlowVelocity);
        IsMovingVerySlowly = IsSlowerThan(VerySlowVelocity);
    }

    private void Move(float deltaTime)
    {
        Vector3 velocity = Velocity;
        Vector3 angularVelocity = AngularVelocity;
        if (IsReadingDeterministReplay && _rigidbody is not null)
        {
            // During the recording, the rigid body moved with the previous frame's velocity and damped the rotation. Do the same.
            velocity = _previousVelocity;
            angularVelocity = _previousAngularVelocity;
            AngularVelocity -= angularVelocity * (_rigidbody.AngularDamping * deltaTime);
        }
        Position += velocity * deltaTime;
        float turnVelocity = angularVelocity.Length;
        if (turnVelocity > Constants.Epsilon)
            Rotation = Quaternion.AngleAxis(turnVelocity * deltaTime * Constants.RadToDeg, angularVelocity / turnVelocity) * Rotation;
        UpdateTransform();
    }
}
