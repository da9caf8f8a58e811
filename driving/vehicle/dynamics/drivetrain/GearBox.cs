namespace Zorvik.Vehicle;

/// <summary>The gear wheels in the gearbox, each with its own inertia. The gears that can be engaged are in <see cref="GearBoxRatio"/>.</summary>
public enum GearBoxGear
{
    Input = 0,
    Idler = 1,
    Output = 2,
    Count = 3,
}

/// <summary>Directions of the combined ratio of the current gear and the final drive.</summary>
public enum GearBoxGlobalRatio
{
    /// <summary>Revolutions of the input per revolution of the output.</summary>
    InputOutput = 0,
    OutputInput = 1,
    Count = 2,
}

/// <summary>Changes the ratio between engine and wheels. A ratio is the input's revolutions per revolution of the output; 0 is neutral.</summary>
public sealed partial class GearBox : BaseMechanism
{
    private const int TypeLocked = 8;
    private const int AutoReverseEnabled = 16;

    private readonly ShaftAnchor _inputShaftAnchor;
    private readonly Shaft _outputShaft;
    private readonly ValueLowPassFilter _rpmFilter = new(5, 0f);
    private readonly GearBoxEventArgs _eventArgs = new();
    private Engine _engine = null!;
    private Clutch _clutch = null!;
    private BrakingControl _brakingControl = null!;
    private GearBoxType _type = GearBoxType.Count;
    private GearBoxState _state = GearBoxState.Neutral;

    public GearBox(Dynamics dynamics)
        : base(dynamics)
    {
        _inputShaftAnchor = new ShaftAnchor(this);
        _outputShaft = new Shaft(this);
    }

    public bool IsTypeLocked => _flags.GetBit(TypeLocked);

    public GearBoxType Type
    {
        get => _type;
        set
        {
            if (!IsTypeLocked)
                _type = value;
        }
    }

    public bool IsAutomatic => _type == GearBoxType.Automatic;
    public bool IsManual => _type == GearBoxType.Manual;
    public GearBoxState State
    {
        get => _state;
        set => _state = value;
    }

    public bool IsShiftingDown => _state == GearBoxState.ShiftingDown;
    public bool IsShiftingUp => _state == GearBoxState.ShiftingUp;
    public bool IsShifting => _state is GearBoxState.ShiftingDown or GearBoxState.ShiftingUp;
    public bool IsAtReverseState => _state == GearBoxState.Reverse;
    public bool IsAtNeutralState => _state == GearBoxState.Neutral;

    /// <summary>Whether braking at a standstill engages reverse.</summary>
    public bool IsAutoReverseEnabled
    {
        get => _flags.GetBit(AutoReverseEnabled) && IsAutomatic && _minRatioId == GearBoxRatio.Reverse;
        set => _flags.SetBit(AutoReverseEnabled, value);
    }

    /// <summary>The clutch's output shaft.</summary>
    public Shaft? InputShaft
    {
        get => _inputShaftAnchor.Shaft;
        set => _inputShaftAnchor.Shaft = value;
    }

    public Shaft OutputShaft => _outputShaft;
    public ShaftAnchor OutputShaftAnchor => _outputShaft.InputShaftAnchor;

    /// <summary>The far ends of both shafts. Available once the drivetrain is complete.</summary>
    public ShaftAnchor OtherInputShaftAnchor => _inputShaftAnchor.Shaft!.InputShaftAnchor;
    public ShaftAnchor OtherOutputShaftAnchor => _outputShaft.OutputShaftAnchor!;

    public bool IsOutputVelocityControlled => _outputShaft.IsOutputVelocityControlled;
    public float Velocity => _outputShaft.Velocity;
    public float Rpm => Velocity * Constants.RpsToRpm;
    public float RpmFiltered => _rpmFilter.FilteredValue;

    public override void Connect()
    {
        _engine = _dynamics.Engine;
        _clutch = _dynamics.Clutch;
        _brakingControl = _dynamics.BrakingControl;
    }

    public override void SetInputShaft(Shaft? shaft) => InputShaft = shaft;

    public override bool IsValidRec() => IsValid && _outputShaft.IsValidRec();

    /// <summary>Resets the filtered revs and the events, but keeps the current gear.</summary>
    public override void StartRec()
    {
        _outputShaft.StartRec();
        _rpmFilter.Clear(0f);
        _eventArgs.Clear();
    }

    public override void UpdateRec(float deltaTime)
    {
        _rpmFilter.AddValue(Rpm, deltaTime);
        TryRaiseEvent();
        _outputShaft.UpdateRec(deltaTime);
    }

    public bool TryRaiseEvent()
    {
        _eventArgs.EfficiencyLevel = _efficiencyLevel;
        _eventArgs.RatioLevel = _ratioLevel;
        _eventArgs.ShiftingLevel = _shiftingLevel;
        _eventArgs.State = _state;
        _eventArgs.OutputShaftRpm = RpmFiltered;
        return _dynamics.TryRaiseFxEvent(_eventArgs, true);
    }

    public override float GetHubRadiusRec() => _outputShaft.GetHubRadiusRec();

    public override void ClearVelocityRec()
    {
        if (_clutch.IsNotDisengaged)
            TryApplyRatioId(GearBoxRatio.Neutral);
        _outputShaft.ClearVelocityRec();
    }

    public override void PreSimulate(float deltaTime) { }

    public override void Simulate(float deltaTime) { }

    public override void PreReadKeyframeReplay(float deltaTime) { }

    public override void DestroyRec()
    {
        base.DestroyRec();
        _outputShaft.DestroyRec();
    }
}
