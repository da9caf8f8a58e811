namespace Zorvik.Vehicle;

/// <summary>Whether a vehicle is active, and how detailed its simulation is. A car that stands still without input becomes inactive.</summary>
public abstract partial class Dynamics
{
    /// <summary>In m/s.</summary>
    private const float MaxVelocityToSleep = 0.2f;

    /// <summary>Maximum impulse around the x axis of a car at rest. With a larger impulse, the car is still moving on its springs.</summary>
    private const float MaxPitchImpulseToSleep = 2f;

    private DynamicsState _state = DynamicsState.Count;
    private float _stateTimer;
    private float _activationTime;
    private float _deactivationTime;
    private DynamicsSimulationMode _simulationMode;
    private DynamicsMode _mode;

    /// <summary>In seconds.</summary>
    public float ActivationTime
    {
        get => _activationTime;
        set => _activationTime = MathF.Max(0f, value);
    }

    public float DeactivationTime
    {
        get => _deactivationTime;
        set => _deactivationTime = MathF.Max(0f, value);
    }

    /// <summary>Whether the vehicle isn't deactivated. Also true before the first start.</summary>
    public bool IsActive => _state != DynamicsState.Deactivated;
    public bool IsActivated => _state == DynamicsState.Activated;
    public bool IsDeactivated => _state == DynamicsState.Deactivated;
    public bool IsSimulationModeNormal => _simulationMode == DynamicsSimulationMode.Normal;
    public bool IsSimulationModeSimplified => _simulationMode == DynamicsSimulationMode.Simplified;
    public bool IsNormalMode => _mode == DynamicsMode.Normal;

    /// <summary>
    /// Whether the vehicle is active, inactive, or changing between the two. Can't be changed while <see cref="IsStateLocked"/> is true.
    /// </summary>
    public DynamicsState State
    {
        get => _state;
        set
        {
            if (IsStateLocked || _state == value)
                return;
            _state = value;
            _stateTimer = 0f;
            if (value == DynamicsState.Deactivated)
                ClearVelocity();
            else
                _gearBox.IsAutoReverseEnabled = !HasDataExtracted;
        }
    }

    /// <summary>Level of detail of the simulation. Can't be changed while <see cref="IsSimulationModeLocked"/> is true.</summary>
    public DynamicsSimulationMode SimulationMode
    {
        get => _simulationMode;
        set
        {
            if (_simulationMode == value || IsSimulationModeLocked)
                return;
            _simulationMode = value;
            if (Common.IsOnMainThread())
                InitializeSimulationMode();
            else
                global::Engine.MainThread.Post(InitializeSimulationMode);
            UpdateFrequency();
        }
    }

    /// <summary>The type of track for which the vehicle is set up.</summary>
    public DynamicsMode Mode
    {
        get => _mode;
        set => TrySetMode(value);
    }

    public bool TryActivate() => TryChangeState(DynamicsState.Deactivated, DynamicsState.Activation);

    public bool TryDeactivate() => TryChangeState(DynamicsState.Activated, DynamicsState.Deactivation);

    public void ForceState(DynamicsState state, bool isStateLocked)
    {
        IsStateLocked = false;
        State = state;
        IsStateLocked = isStateLocked;
    }

    public void ForceSimulationMode(DynamicsSimulationMode simulationMode)
    {
        IsSimulationModeLocked = false;
        SimulationMode = simulationMode;
        IsSimulationModeLocked = true;
    }

    public void InitializeSimulationMode()
    {
        if (_isDestroyed)
            return;
        if (!HasDataExtracted)
            HasRigidBodyCollision = HasCollision;
        IsGroundForced = HasDataExtracted;
    }

    /// <summary>Switches to the vehicle's description for another type of track. Returns false if nothing has changed.</summary>
    public bool TrySetMode(DynamicsMode mode)
    {
        using Lock.Scope hold = LockUpdates();
        if (mode == DynamicsMode.Count || mode == _mode)
            return false;
        if (_modeDescriptionContents[(int)mode] is { } content)
        {
            DynamicsMode present = _mode;
            float[] levels = _dynamicSettings.Levels;
            _modeDescriptionContents[(int)present] = _validDescriptionContent = _GetDescriptionContent();
            bool isRead = _TryDeserializeDescription(content, out _);
            // Reading a description resets the vehicle's settings to their lowest level. Restore them.
            DynamicSettings.Set(levels);
            TryUpdateDynamicSettings();
            if (!isRead)
            {
                _mode = present;
                return false;
            }
        }
        else
        {
            CopyMode(DynamicsMode.Normal, mode);
        }
        _mode = mode;
        return true;
    }

    public bool IsActivatable() =>
        IsRollingStartContextActive
        || IsRewinding
        || _collider.IsCollidingOpponent
        || IsSimulationModeSimplified
        || !IsOnGround
        || !_gearBox.IsAtNeutralState;

    public bool IsDeactivatable()
    {
        if (IsRollingStartContextActive || IsRewinding || _collider.IsCollidingOpponent)
            return false;
        if (IsMotionLocked)
            return true;
        if (!IsSlowerThan(MaxVelocityToSleep) || IsSimulationModeSimplified || !IsOnGround)
            return false;
        if (MathF.Abs(GetLocalVector(SuspensionAngularImpulse).X) > MaxPitchImpulseToSleep)
            return false;
        if (_brakingControl.IsHandBrakeActive || _gearBox.IsAtNeutralState)
            return true;
        if (_engine.IsPedalReleased && (!_gearBox.IsAutoReverseEnabled || _brakingControl.IsPedalReleased))
            return true;
        return _engine.IsPedalPressed && _brakingControl.IsPedalPressed;
    }

    private void UpdateActivation()
    {
        if (IsDeactivatable())
            TryDeactivate();
        else if (IsActivatable())
            TryActivate();
    }

    /// <summary>Completes the activation or deactivation after its duration.</summary>
    private void UpdateState(float deltaTime)
    {
        if (_state == DynamicsState.Activation)
        {
            _stateTimer += deltaTime;
            if (_stateTimer >= _activationTime)
                State = DynamicsState.Activated;
        }
        else if (_state == DynamicsState.Deactivation)
        {
            _stateTimer += deltaTime;
            if (_stateTimer >= _deactivationTime)
                State = DynamicsState.Deactivated;
        }
    }

    private bool TryChangeState(DynamicsState from, DynamicsState to)
    {
        if (_state != from)
            return false;
        State = to;
        return true;
    }
}
