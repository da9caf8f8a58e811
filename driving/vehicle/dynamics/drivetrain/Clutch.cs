namespace Zorvik.Vehicle;

public enum ClutchGear
{
    Input = 0,
    Output = 1,
    Count = 2,
}

public enum ClutchState
{
    Engaging = 0,
    Engaged = 1,
    Disengaging = 2,
    Disengaged = 3,

    /// <summary>Before the first start.</summary>
    Count = 4,
}

public enum ClutchType
{
    Automatic = 0,
    Manual = 1,
}

/// <summary>Connects engine and gearbox. Position 0 is engaged, 1 is disengaged.</summary>
public sealed partial class Clutch : BaseMechanism
{
    // Exponent of the clutch's movement, which is quick at first and then slows down.
    private const float RampSteepness = -6f;

    private readonly ShaftAnchor _inputShaftAnchor;
    private readonly Shaft _outputShaft;
    private GearBox _gearBox = null!;
    private ClutchType _type;
    private ClutchState _state = ClutchState.Count;
    private float[] _inertiaArray = new float[(int)ClutchGear.Count];
    private float _stateTimer;
    private float _engagingTime;
    private float _disengagingTime;
    private float _position;

    public Clutch(Dynamics dynamics)
        : base(dynamics)
    {
        _inputShaftAnchor = new ShaftAnchor(this);
        _outputShaft = new Shaft(this);
    }

    public ClutchType Type
    {
        get => _type;
        set => _type = value;
    }

    public ClutchState State => _state;

    public bool IsAutomatic
    {
        get => _type == ClutchType.Automatic;
        set => _type = value ? ClutchType.Automatic : ClutchType.Manual;
    }

    public bool IsManual => _type == ClutchType.Manual;
    public bool IsEngaged => _state == ClutchState.Engaged;
    public bool IsNotEngaged => _state != ClutchState.Engaged;
    public bool IsDisengaged => _state == ClutchState.Disengaged;
    public bool IsNotDisengaged => _state != ClutchState.Disengaged;
    public float Position
    {
        get => _position;
        set => SetPosition(value);
    }

    /// <summary>The engine's drive shaft.</summary>
    public Shaft? InputShaft
    {
        get => _inputShaftAnchor.Shaft;
        set => _inputShaftAnchor.Shaft = value;
    }

    public Shaft OutputShaft => _outputShaft;
    public ShaftAnchor OutputShaftAnchor => _outputShaft.InputShaftAnchor;

    /// <summary>The engine's end of the drive shaft, and the gearbox's end of the output shaft. Available once the drivetrain is complete.</summary>
    public ShaftAnchor OtherInputShaftAnchor => _inputShaftAnchor.Shaft!.InputShaftAnchor;
    public ShaftAnchor OtherOutputShaftAnchor => _outputShaft.OutputShaftAnchor!;

    public bool IsOutputVelocityControlled => _outputShaft.IsOutputVelocityControlled;

    /// <summary>Inertia of the clutch's input side with everything connected to it, in kg m².</summary>
    public float InputInertia => GetInertia(ClutchGear.Input) + OtherInputShaftAnchor.Inertia;
    public float OutputInertia => GetInertia(ClutchGear.Output) + OtherOutputShaftAnchor.Inertia;

    /// <summary>Duration of the movement of an automatic clutch, in seconds.</summary>
    internal float EngagingTime
    {
        get => _engagingTime;
        set => _engagingTime = value;
    }

    internal float DisengagingTime
    {
        get => _disengagingTime;
        set => _disengagingTime = value;
    }

    public float GetInertia(ClutchGear gear) => _inertiaArray[(int)gear];

    internal void SetInertia(ClutchGear gear, float inertia) => _inertiaArray[(int)gear] = inertia;

    public override void Connect()
    {
        _gearBox = _dynamics.GearBox;
        _gearBox.InputShaft = _outputShaft;
    }

    public override void SetInputShaft(Shaft? shaft) => InputShaft = shaft;

    public override bool IsValidRec() => IsValid && _outputShaft.IsValidRec();

    public override void StartRec()
    {
        _type = _gearBox.IsManual ? ClutchType.Manual : ClutchType.Automatic;
        TrySetState(ClutchState.Disengaged);
        _outputShaft.StartRec();
        _position = 1f;
        _stateTimer = 0f;
    }

    /// <summary>Sets the position of the clutch, and the state that results from it.</summary>
    public void SetPosition(float position)
    {
        if (position == _position)
            return;
        _position = position;
        if (position == 0f)
            TrySetState(ClutchState.Engaged);
        else if (position == 1f)
            TrySetState(ClutchState.Disengaged);
        else if (_state != ClutchState.Disengaging)
            TrySetState(ClutchState.Engaging);
        UpdateDataRec();
    }

    /// <summary>Sets the state of the clutch. The shafts are updated with the next change of position.</summary>
    public bool TrySetState(ClutchState state)
    {
        if (_state == state)
            return false;
        _state = state;
        _stateTimer = 0f;
        HasSettingsOutdated = true;
        return true;
    }

    /// <summary>Moves an automatic clutch. Called once per simulation step.</summary>
    public void UpdateState(float deltaTime)
    {
        if (_state == ClutchState.Disengaging)
            SetPosition(1f - AdvanceRamp(_disengagingTime, deltaTime));
        else if (_state == ClutchState.Engaging)
            SetPosition(AdvanceRamp(_engagingTime, deltaTime));
    }

    public override void UpdateRec(float deltaTime) => _outputShaft.UpdateRec(deltaTime);

    public override float GetHubRadiusRec() => _outputShaft.GetHubRadiusRec();

    public override void ClearVelocityRec() => _outputShaft.ClearVelocityRec();

    public override void PreSimulate(float deltaTime) { }

    public override void Simulate(float deltaTime) { }

    public override void PreReadKeyframeReplay(float deltaTime) { }

    public override void DestroyRec()
    {
        base.DestroyRec();
        _outputShaft.DestroyRec();
    }

    private float AdvanceRamp(float rampTime, float deltaTime)
    {
        if (rampTime == 0f)
            return 0f;
        _stateTimer += deltaTime;
        return _stateTimer < rampTime ? Maths.Clamp01(MathF.Exp(RampSteepness * _stateTimer / rampTime)) : 0f;
    }
}
