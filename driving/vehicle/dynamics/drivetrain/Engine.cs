namespace Zorvik.Vehicle;

public enum EngineState
{
    Starting = 0,
    Started = 1,

    /// <summary>Cut by the rev limiter.</summary>
    Limited = 2,
    Stalling = 3,
    Stopped = 4,
    Count = 5,
}

public enum EngineStarterState
{
    On = 0,
    Idle = 1,
    Off = 2,
    Count = 3,
}

/// <summary>The first part of the drivetrain. Velocities are measured at its drive shaft, in radians per second.</summary>
public sealed partial class Engine : BaseMechanism
{
    private const int StateLocked = FirstOwnFlag;
    private const int StallingStateEnabled = 8;
    private const int TurboCompressorFitted = 16;

    /// <summary>Range above the idle velocity in which the engine counts as idling, in radians per second.</summary>
    private const float IdleMargin = 1f;

    private readonly Shaft _driveShaft;
    private readonly Oscillator _rumble = new();
    private readonly Oscillator _idleOscillator = new();
    private readonly TurboCompressor _turboCompressor;
    private readonly ValueLowPassFilter _loadFilter = new(5, 0f);
    private readonly ValueLowPassFilter _rpmFilter = new(5, 0f);
    private readonly EngineEventArgs _eventArgs = new();
    private GearBox _gearBox = null!;
    private float _maxPedalPosition = 1f;
    private float _pedalPosition;
    private float _position;
    private float _idlePosition;

    public Engine(Dynamics dynamics)
        : base(dynamics)
    {
        _driveShaft = new Shaft(this);
        _turboCompressor = new TurboCompressor(this);
    }

    public Shaft DriveShaft => _driveShaft;
    public ShaftAnchor DriveShaftAnchor => _driveShaft.InputShaftAnchor;
    public ShaftAnchor? OtherDriveShaftAnchor => _driveShaft.OutputShaftAnchor;
    public TurboCompressor TurboCompressor => _turboCompressor;
    public bool HasTurboCompressor
    {
        get => _flags.GetBit(TurboCompressorFitted);
        set => _flags.SetBit(TurboCompressorFitted, value);
    }

    public float Velocity
    {
        get => _driveShaft.Velocity;
        set => _driveShaft.Velocity = value;
    }

    /// <summary>Whether the wheels determine the engine's velocity.</summary>
    public bool IsOutputVelocityControlled => _driveShaft.IsOutputVelocityControlled;

    /// <summary>Minimum velocity in neutral.</summary>
    public float IdleVelocity => (DescribedIdleVelocity + _idleOscillator.GetValue(0f)) * _rpmScale;
    public float IdleRpm => IdleVelocity * Constants.RpsToRpm;

    /// <summary>Revs of the engine, but never less than the idle revs.</summary>
    public float Rpm => MathF.Max(IdleRpm, _driveShaft.Rpm);
    public float RpmFiltered => _rpmFilter.FilteredValue;
    public float LoadFiltered => _loadFilter.FilteredValue;
    public float RedLine => DescribedRedLine * _rpmScale;
    public float RedLineInRpm => RedLine * Constants.RpsToRpm;
    public float MaxVelocity => DescribedMaxVelocity * _rpmScale;
    public float MaxRpm => MaxVelocity * Constants.RpsToRpm;
    public bool IsAtIdleVelocity => Velocity <= IdleVelocity + IdleMargin;
    public bool IsAtRedLine => Velocity >= RedLine;
    public bool IsAtMaxVelocity => Velocity >= MaxVelocity;
    public float AccelerationInRpmPerSecond => _acceleration * Constants.RpsToRpm;

    // Throttle positions are from 0 to 1.

    /// <summary>Limit for the pedal position. Only applies when the pedal position is set again.</summary>
    public float MaxPedalPosition
    {
        get => _maxPedalPosition;
        set => _maxPedalPosition = Maths.Clamp01(value);
    }

    /// <summary>Throttle that the driver requests.</summary>
    public float PedalPosition
    {
        get => _pedalPosition;
        set => _pedalPosition = MathF.Min(_maxPedalPosition, Maths.Clamp01(value));
    }

    public bool IsPedalPressed => _pedalPosition > _idlePosition;
    public bool IsPedalReleased => !IsPedalPressed;

    /// <summary>Throttle that the engine receives. Can differ from the pedal position, for example during a shift.</summary>
    public float Position
    {
        get => _position;
        set => _position = Maths.Clamp01(value);
    }

    public bool IsActive => _position > _idlePosition;

    /// <summary>Throttle that just keeps the engine idling.</summary>
    public float IdlePosition => _idlePosition;

    public override void Connect()
    {
        _gearBox = _dynamics.GearBox;
        _dynamics.Clutch.InputShaft = _driveShaft;
    }

    public override void SetInputShaft(Shaft? shaft) => Log.Error("Engine: Invalid call to Engine.SetInputShaft");

    public override bool IsValidRec() => IsValid && _driveShaft.IsValidRec();

    public override void StartRec()
    {
        _starterState = EngineStarterState.Idle;
        _stateTimer = 0f;
        _rumble.Start();
        if (HasTurboCompressor)
            _turboCompressor.Start();
        _maxPedalPosition = 1f;
        _pedalPosition = 0f;
        _position = 0f;
        UpdateIdlePosition();
        _driveShaft.StartRec();
        UpdateDataRec();
        _loadFilter.Clear(0f);
        _rpmFilter.Clear(0f);
        _eventArgs.Clear();
        TrySetState(EngineState.Started);
    }

    public override void UpdateDataRec()
    {
        if (HasSettingsOutdated)
        {
            HasSettingsOutdated = false;
            _driveShaft.UpdateOutputVelocity();
            DriveShaftAnchor.UpdateDataRec();
        }
        if (_driveShaft.OutputShaftAnchor is { } other)
            other.HasSettingsUpdated = false;
    }

    /// <summary>Resets values that apply to a single step. Called at the beginning of a step.</summary>
    public override void PreSimulate(float deltaTime) => _oneStepExtraTorqueScale = 0f;

    /// <summary>Matches the velocities of the engine and the wheels. Called after the wheels in each step.</summary>
    public override void Simulate(float timeStep)
    {
        UpdateInputVelocityRec();
        if (!IsOutputVelocityControlled)
        {
            float throttle = IsLimited ? 0f : _position;
            _driveShaft.AddVelocityOffset(Maths.Lerp(_deceleration, _acceleration, throttle) * timeStep);
        }
        if (!_dynamics.IsSimulationModeNormal)
            return;
        _torque = GetTorque();
        UpdateOutputVelocityRec();
    }

    public override void UpdateInputVelocityRec()
    {
        _driveShaft.UpdateInputVelocityRec();
        if (IsRunning && !IsStallingStateEnabled)
            ClampVelocity();
    }

    public override void UpdateOutputVelocityRec()
    {
        if (IsRunning && !IsStallingStateEnabled)
            ClampVelocity();
        _driveShaft.UpdateOutputVelocityRec();
    }

    /// <summary>Limits the engine's velocity. In gear, the minimum is 0, because the car may stand still.</summary>
    public float ClampVelocity()
    {
        float velocity = Maths.Clamp(Velocity, _gearBox.IsAtNeutralState ? IdleVelocity : 0f, MaxVelocity);
        DriveShaftAnchor.SetVelocity(velocity, IsOutputVelocityControlled);
        return velocity;
    }

    public void ClampPosition() => _position = MathF.Max(_position, _idlePosition);

    public void UpdateIdlePosition() => _idlePosition = GetPosition(IdleRpm);

    /// <summary>Returns the pedal position that the driver's foot can reach in this time. Releasing the pedal takes no time.</summary>
    public float GetDampedPedalPosition(float pedalPosition, float deltaTime)
    {
        if (pedalPosition <= _pedalPosition)
            return pedalPosition;
        float pressingTime = _pedalPressingTimeCurve.Evaluate(MathF.Abs(_dynamics.LongitudinalVelocity) * Constants.MpsToKmph);
        float highestRate = pressingTime > Constants.Epsilon ? 1f / pressingTime : 0f;
        float wantedRate = MathF.Abs(_pedalPosition - pedalPosition) / deltaTime;
        return Maths.Lerp(_pedalPosition, pedalPosition, wantedRate > Constants.Epsilon ? highestRate / wantedRate : 1f);
    }

    /// <summary>Returns full throttle if the engine needs at least this time to reach the requested revs, otherwise no throttle.</summary>
    public float GetPedalPosition(float engineRpmCommand, float anticipationTime) =>
        engineRpmCommand - Rpm >= AccelerationInRpmPerSecond * anticipationTime ? 1f : 0f;

    public override void UpdateRec(float deltaTime)
    {
        _loadFilter.AddValue(_position, deltaTime);
        _rpmFilter.AddValue(Rpm, deltaTime);
        RaiseEvent();
        _driveShaft.UpdateRec(deltaTime);
    }

    public void RaiseEvent()
    {
        _eventArgs.RpmLevel = _rpmLevel;
        _eventArgs.LowRpmTorqueCurveScaleLevel = _lowRpmTorqueCurveScaleLevel;
        _eventArgs.HighRpmTorqueCurveScaleLevel = _highRpmTorqueCurveScaleLevel;
        _eventArgs.State = _state;
        _eventArgs.StarterState = _starterState;
        _eventArgs.LoadCoefficient = LoadFiltered;
        _eventArgs.Rpm = RpmFiltered;
        _eventArgs.AbsVelocityInKmph = MathF.Abs(_dynamics.LongitudinalVelocity) * Constants.MpsToKmph;
        _eventArgs.Torque = _torque;
        _eventArgs.TransmissionRpm = _gearBox.RpmFiltered;
        _eventArgs.TransmissionTorque = _gearBox.InputOutputRatio * _torque;
        if (HasTurboCompressor)
        {
            _eventArgs.TurboVelocityCoefficient = RpmFiltered / MaxRpm;
            _eventArgs.TurboPressureCoefficient = _turboCompressor.PressureCoefficient;
            _eventArgs.TurboTorque = _turboTorque;
            _eventArgs.TurboDumpValveState = _turboCompressor.DumpValveState;
        }
        _dynamics.TryRaiseFxEvent(_eventArgs, true);
    }

    public override float GetHubRadiusRec() => _driveShaft.GetHubRadiusRec();

    public override void ClearVelocityRec() => _driveShaft.ClearVelocityRec();

    public override void PostSetMotionRec() => _driveShaft.PostSetMotionRec();

    public override void PostSetLiteMotionRec(float deltaTime) => _driveShaft.PostSetLiteMotionRec(deltaTime);

    public override void PreReadKeyframeReplay(float deltaTime) { }

    public override void DestroyRec()
    {
        base.DestroyRec();
        _driveShaft.DestroyRec();
    }
}
