namespace Zorvik.Vehicle;

/// <summary>
/// The steps of a vehicle. A physics step brings time; a step runs as long as any of it is left, so at ordinary time scales each physics
/// step runs exactly one. The stages of a step always come in the order in which they stand here.
/// </summary>
public abstract partial class Dynamics
{
    private const float SlowVelocity = 2f;
    private const float VerySlowVelocity = 1f;

    private readonly Action<object?> _simulationUpdateCallback;

    // Changed under the lock.
    private volatile bool _isUpdateQueued;

    /// <summary>Time received and not stepped yet, in simulated seconds. Below zero when a step ran ahead.</summary>
    private float _elapsedTime;

    /// <summary>Simulated time that the next frame has not accounted for.</summary>
    private float _timeSinceSample;

    /// <summary>The vehicle drives itself with the engine's steps and frames; off while the AI's loops drive it.</summary>
    public bool UseUpdateCallbacks { get; set; } = true;

    /// <summary>The vehicle is simulated on workers. When vehicles drive themselves, the player's stays on the main thread.</summary>
    public bool IsSimulationMultiThreaded => DynamicsManager.Instance.IsMultiThreaded && !IsMultiThreadingDisabled && !IsHero;

    protected override void OnPhysicsStep()
    {
        // Whoever measures a vehicle steps it by himself.
        if (!UseUpdateCallbacks || !IsMotionInitialized || HasDataExtracted) return;
        lock (_simulationUpdateLocker)
        {
            if (_isDestroyed) return;
            FinishQueuedUpdate();
            _PreSimulationUpdate();
            _isUpdateQueued = IsSimulationMultiThreaded;
            if (!_isUpdateQueued) _SimulationUpdate();
        }
        if (_isUpdateQueued) ThreadPool.QueueUserWorkItem(_simulationUpdateCallback, null);
    }

    /// <summary>Does what needs the main thread, before each simulation update.</summary>
    public void PreSimulationUpdate()
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (!_isDestroyed) _PreSimulationUpdate();
        }
    }

    /// <summary>Makes one update for the AI's loops, on any thread.</summary>
    public void UpdateSimulation()
    {
        if (!IsMotionInitialized || HasDataExtracted) return;
        lock (_simulationUpdateLocker)
            if (!_isDestroyed) _SimulationUpdate();
    }

    /// <summary>Steps that much time, without collider, controls or recording.</summary>
    public virtual void Simulate(float deltaTime)
    {
        _elapsedTime += deltaTime;
        while (_elapsedTime > 0f)
        {
            _SimulateStep();
            _elapsedTime -= _timeStep;
        }
    }

    /// <summary>Makes one step by hand, for those who measure a vehicle.</summary>
    public void SimulateStep()
    {
        TryActivate();
        _SimulateStep();
    }

    /// <summary>Runs work on the main thread when no update of the vehicle runs or waits; nothing happens if it is gone by then.</summary>
    internal void PostBetweenUpdates(Action work) => global::Engine.MainThread.Post(() =>
    {
        lock (_simulationUpdateLocker)
        {
            if (_isDestroyed) return;
            FinishQueuedUpdate();
            work();
        }
    });

    protected virtual void _PreSimulationUpdate()
    {
    }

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
        if (_state != DynamicsState.Deactivated) AddImpulse(WeightImpulse);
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

    /// <summary>A step that settles the vehicle where it was put: no time passes.</summary>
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
        lock (_simulationUpdateLocker) FinishQueuedUpdate();
    }

    /// <summary>
    /// Whoever needs the vehicle after a physics step does that step's update himself if no worker has come to it yet.
    /// So a race runs the same, however busy the workers are. Called with the lock held.
    /// </summary>
    private void FinishQueuedUpdate()
    {
        if (!_isUpdateQueued) return;
        _isUpdateQueued = false;
        if (!_isDestroyed) _SimulationUpdate();
    }

    private void _SimulationUpdate()
    {
        UpdateMotionLockedState();
        if (IsSimulationPaused || !IsMotionValid) return;
        float deltaTime = DynamicsManager.Instance.ScaledFixedDeltaTime;
        _timeSinceSample += deltaTime;
        if (!IsTimeLocked) UpdateSimulationUpdateTimer();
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
                if (IsReadingReplay) _TryReadReplay(deltaTime);
                else _Simulate(deltaTime);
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
            CountTime(deltaTime);
            UpdateSlowness();
            // Only this one notices that a vehicle has to be simulated here again; the other ends what its player began.
            Simulate(RemoteControlLostContext, deltaTime);
            Simulate(BackOnTrackContext, deltaTime);
        }
        else
        {
            SimulateSteps(deltaTime);
        }
        if (ReplayWriter is not { IsWriting: true } writer) return;
        writer.TryWrite(frames);
        FrameCount = writer.FrameCount;
    }

    private void SimulateSteps(float deltaTime)
    {
        Simulate(FakeSimulationContext, deltaTime);
        if (FakeSimulationContext.IsActivated)
        {
            CountTime(deltaTime);
            UpdateSlowness();
            return;
        }
        _collider.Simulate(deltaTime);
        _elapsedTime += deltaTime;
        while (_elapsedTime > 0f)
        {
            _SimulateStep();
            // A step always runs with the controls chosen at the end of the one before. A rolling start steers by itself.
            if (!IsRollingStartContextActive) UpdateControls(_timeStep);
            _elapsedTime -= _timeStep;
        }
    }

    private void _SimulateStep()
    {
        CountTime(_timeStep);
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
        (Vector3 velocity, Vector3 angularVelocity) = (Velocity, AngularVelocity);
        if (IsReadingDeterministReplay && _rigidbody is not null)
        {
            // The recorded vehicle went where its body did: as fast as at the end of the frame before, and a little damped.
            (velocity, angularVelocity) = (_previousVelocity, _previousAngularVelocity);
            AngularVelocity -= angularVelocity * (_rigidbody.AngularDamping * deltaTime);
        }
        Position += velocity * deltaTime;
        float turnVelocity = angularVelocity.Length;
        if (turnVelocity > Constants.Epsilon)
            Rotation = Quaternion.AngleAxis(turnVelocity * deltaTime * Constants.RadToDeg, angularVelocity / turnVelocity) * Rotation;
        UpdateTransform();
    }
}
