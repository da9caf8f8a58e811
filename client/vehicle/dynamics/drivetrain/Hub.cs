namespace Zorvik.Vehicle;

/// <summary>
/// Everything that rolls on the ground: an axle or a wheel, with the friction of its tyre. In each step it measures how its contact
/// slides, takes the engine's torque and the brakes, pushes the vehicle along, and last, with the other axle, sideways.
/// </summary>
public abstract partial class Hub : BaseMechanism
{
    // The places of the flags are stored.
    private const int BrakingControlEnabled = 4;
    private const int AbsControlEnabled = 8;
    private const int HandBrakeEnabled = 16;
    private const int TractionControlEnabled = 32;
    private const int AngularVelocityControlled = 64;
    private const int OnGround = 128;
    private const int OnAir = 256;
    private const int FarFromGround = 512;
    private const int JointBroken = 1024;

    protected const int FirstHubFlag = 2048;

    private ShaftAnchor _axleShaftAnchor;
    private float _direction;
    private float _radius, _width, _mass;
    private float _drivenCoefficient;
    private float _brakingSlipRatio;
    private float _resistantTorqueCoefficient = 1f;

    /// <summary>This is only carried along with the description.</summary>
    private float[]? _degreeOfFreedom;

    protected Hub(Dynamics dynamics) : base(dynamics)
    {
        _axleShaftAnchor = new ShaftAnchor(this);
        ClearContact();
    }

    public bool IsBrakingControlEnabled { get => _flags.GetBit(BrakingControlEnabled); set => _flags.SetBit(BrakingControlEnabled, value); }
    public bool IsAbsControlEnabled { get => _flags.GetBit(AbsControlEnabled); set => _flags.SetBit(AbsControlEnabled, value); }
    public bool IsHandBrakeEnabled { get => _flags.GetBit(HandBrakeEnabled); set => _flags.SetBit(HandBrakeEnabled, value); }

    public bool IsTractionControlEnabled
    {
        get => _flags.GetBit(TractionControlEnabled);
        set => _flags.SetBit(TractionControlEnabled, value);
    }

    /// <summary>Brakes or the ground decide how fast the hub turns, not the engine.</summary>
    public virtual bool IsAngularVelocityControlled
    {
        get => _flags.GetBit(AngularVelocityControlled);
        set => _flags.SetBit(AngularVelocityControlled, value);
    }

    public bool IsOnGround { get => _flags.GetBit(OnGround); protected set => _flags.SetBit(OnGround, value); }
    public bool IsOnAir { get => _flags.GetBit(OnAir); protected set => _flags.SetBit(OnAir, value); }
    public bool IsFarFromGround { get => _flags.GetBit(FarFromGround); protected set => _flags.SetBit(FarFromGround, value); }
    public bool IsJointBroken { get => _flags.GetBit(JointBroken); protected set => _flags.SetBit(JointBroken, value); }

    /// <summary>The engine reaches the hub through a shaft.</summary>
    public bool IsDriven => _axleShaftAnchor.HasShaft;
    public bool IsFree => !IsDriven;
    public Shaft? AxleShaft => _axleShaftAnchor.Shaft;
    public ShaftAnchor? OtherAxleShaftAnchor => AxleShaft?.InputShaftAnchor;

    /// <summary>In metres.</summary>
    public float Radius
    {
        get => _radius;
        set
        {
            value = MathF.Max(0f, value);
            if (_radius == value) return;
            _radius = value;
            UpdateRotorInertia();
            UpdateSlipRatio();
            UpdateContactLongitudinalVelocity();
        }
    }

    public float Width { get => _width; set => _width = MathF.Max(0f, value); }
    public float HalfWidth => _width * 0.5f;

    /// <summary>The mass of what turns, in kg.</summary>
    public float Mass { get => _mass; internal set => _mass = value; }

    /// <summary>In kg m².</summary>
    public float RotorInertia
    {
        get => _axleShaftAnchor.Inertia;
        set
        {
            value = MathF.Max(Constants.Epsilon, value);
            if (_axleShaftAnchor.Inertia == value) return;
            _axleShaftAnchor.Inertia = value;
            HasSettingsOutdated = true;
            if (IsDriveTrainValidRec()) UpdateDataRec();
        }
    }

    /// <summary>The inverse inertia of all that turns with the hub: up to the engine when it is driven.</summary>
    public float InvInertia => IsDriven ? AxleShaft!.InvInertia : _axleShaftAnchor.InvInertia;

    /// <summary>The share of the engine's torque that comes here.</summary>
    public virtual float DrivenCoefficient { get => _drivenCoefficient; set => _drivenCoefficient = Maths.Clamp01(value); }

    /// <summary>How much slower than the road the full pedal makes the hub turn, as a share: -1 locks it.</summary>
    public virtual float BrakingSlipRatio { get => _brakingSlipRatio; set => _brakingSlipRatio = Maths.Clamp(value, -1f, 0f); }

    /// <summary>How much of the ground's push the hub feels in its turning.</summary>
    public virtual float ResistantTorqueCoefficient
    {
        get => _resistantTorqueCoefficient;
        set => _resistantTorqueCoefficient = Maths.Clamp01(value);
    }

    /// <summary>Whether the hub turns as its shaft does, or the other way round.</summary>
    public void SetDirection(bool isPositive) => _direction = isPositive ? 1f : -1f;

    /// <summary>Computes the inertia as that of a solid disc.</summary>
    public void UpdateRotorInertia() => RotorInertia = 0.5f * _mass * _radius.Square();

    public override void DestroyRec()
    {
        base.DestroyRec();
        _axleShaftAnchor?.Destroy();
        _axleShaftAnchor = null!;
        _degreeOfFreedom = null;
    }

    public override void Connect()
    {
    }

    public override bool IsValidRec() => IsValid;
    public override void SetInputShaft(Shaft? shaft) => _axleShaftAnchor.Shaft = shaft;
    public override float GetHubRadiusRec() => _radius;

    public override void StartRec()
    {
        _deltaAngle = _angle = 0f;
        ClearSlip();
        ClearContact();
        ClearFriction();
    }

    public override void UpdateDataRec()
    {
        if (IsFree)
        {
            HasSettingsOutdated = _axleShaftAnchor.HasSettingsUpdated = false;
            return;
        }
        ShaftAnchor above = OtherAxleShaftAnchor!;
        if (HasSettingsOutdated)
        {
            HasSettingsOutdated = above.HasSettingsUpdated = false;
            AxleShaft!.UpdateInputVelocity();
            _axleShaftAnchor.UpdateDataRec();
        }
        else if (above.HasSettingsUpdated)
        {
            above.HasSettingsUpdated = false;
            UpdateOutputAngularVelocity();
        }
    }

    public override void PreSimulate(float deltaTime)
    {
        MeasureContact();
        if (_dynamics.IsSimulationSimplifiedOrRollingStartContextActive) RollFreely(deltaTime);
    }

    public override void PreReadKeyframeReplay(float deltaTime)
    {
        MeasureContact();
        RollFreely(deltaTime);
    }

    public override void Simulate(float deltaTime)
    {
        SetControlled(false);
        if (_dynamics.IsSimulationSimplifiedOrRollingStartContextActive) return;
        SimulateEngine(deltaTime);
        SimulateBrakingControl();
        TrySimulateLongitudinalFrictionImpulse(deltaTime);
    }

    public override void PostSetMotionRec() => UpdateInputAngularVelocity();

    public override void PostSetLiteMotionRec(float deltaTime)
    {
        MeasureContact();
        RollFreely(deltaTime);
    }

    private void MeasureContact()
    {
        UpdateLinearVelocity();
        _oneStepExtraLateralFrictionScale = _oneStepExtraLongitudinalFrictionScale = 0f;
    }

    private void RollFreely(float deltaTime)
    {
        SetControlled(false);
        SetSlipRatio(0f, isAngularVelocityControlled: false);
        AddDeltaAngle(_angularVelocity * deltaTime);
    }
}
