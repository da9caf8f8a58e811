/*
 * Models the lower end of a drivetrain branch, with its size, inertia, brake settings and ground
 * contact, and steps its rotation. An anchor on its upper side links it to a shaft; without a
 * shaft, the hub is free. A change of radius or inertia marks the settings as outdated, and
 * UpdateDataRec passes it up the shaft or takes over a change from above. In each simulation step,
 * PreSimulate has to run before Simulate, because it measures the contact and, in the simplified
 * contexts, already does the rolling.
 */
namespace Zorvik.Vehicle;

/// <summary>An axle or a wheel, with its brake and the friction of its tyre.</summary>
public abstract partial class Hub : BaseMechanism
{
    // Recorded with the vehicle's variables, so don't change these masks.
    private const int BrakingControlEnabled = 4;
    private const int AbsControlEnabled = 8;
    private const int HandBrakeEnabled = 16;
    private const int TractionControlEnabled = 32;
    private const int AngularVelocityControlled = 64;
    private const int OnGround = 128;
    private const int OnAir = 256;
    private const int FarFromGround = 512;
    private const int JointBroken = 1024;

    /// <summary>
    /// The next bit after JointBroken (1024). A subclass mask below this would share a bit of
    /// _flags with a property here.
    /// </summary>
    protected const int FirstHubFlag = 2048;

    /// <summary>
    /// Also stores the hub's inertia, so RotorInertia has no field of its own. Null after
    /// DestroyRec, so members such as IsDriven throw from then on.
    /// </summary>
    private ShaftAnchor _axleShaftAnchor;
    private float _direction;
    private float _radius;
    private float _width;
    private float _mass;
    private float _drivenCoefficient;
    private float _brakingSlipRatio;
    private float _resistantTorqueCoefficient = 1f;

    /// <summary>Not used by the simulation. Only kept because stored car descriptions contain it.</summary>
    private float[]? _degreeOfFreedom;

    protected Hub(Dynamics dynamics)
        : base(dynamics)
    {
        _axleShaftAnchor = new ShaftAnchor(this);
        ClearContact();
    }

    public bool IsBrakingControlEnabled
    {
        get => _flags.GetBit(BrakingControlEnabled);
        set => _flags.SetBit(BrakingControlEnabled, value);
    }

    public bool IsAbsControlEnabled
    {
        get => _flags.GetBit(AbsControlEnabled);
        set => _flags.SetBit(AbsControlEnabled, value);
    }

    public bool IsHandBrakeEnabled
    {
        get => _flags.GetBit(HandBrakeEnabled);
        set => _flags.SetBit(HandBrakeEnabled, value);
    }

    public bool IsTractionControlEnabled
    {
        get => _flags.GetBit(TractionControlEnabled);
        set => _flags.SetBit(TractionControlEnabled, value);
    }

    /// <summary>Whether the brakes or the ground determine the hub's velocity, instead of the engine.</summary>
    public virtual bool IsAngularVelocityControlled
    {
        get => _flags.GetBit(AngularVelocityControlled);
        set => _flags.SetBit(AngularVelocityControlled, value);
    }

    public bool IsOnGround
    {
        get => _flags.GetBit(OnGround);
        protected set => _flags.SetBit(OnGround, value);
    }

    public bool IsOnAir
    {
        get => _flags.GetBit(OnAir);
        protected set => _flags.SetBit(OnAir, value);
    }

    public bool IsFarFromGround
    {
        get => _flags.GetBit(FarFromGround);
        protected set => _flags.SetBit(FarFromGround, value);
    }

    public bool IsJointBroken
    {
        get => _flags.GetBit(JointBroken);
        protected set => _flags.SetBit(JointBroken, value);
    }

    /// <summary>Whether a shaft connects the hub to the engine.</summary>
    public bool IsDriven => _axleShaftAnchor.HasShaft;
    public bool IsFree => !IsDriven;
    public Shaft? AxleShaft => _axleShaftAnchor.Shaft;
    /// <summary>
    /// Belongs to the mechanism above. Null for a free hub.
    /// </summary>
    public ShaftAnchor? OtherAxleShaftAnchor => AxleShaft?.InputShaftAnchor;

    /// <summary>In metres.</summary>
    public float Radius
    {
        get => _radius;
        set
        {
            value = MathF.Max(0f, value);
            if (_radius == value)
                return;
            _radius = value;
            // Reads _radius, so it has to follow the assignment. With 20 kg and 0.3 m, the inertia
            // becomes 0.5 * 20 * 0.09 = 0.9 kg m².
            UpdateRotorInertia();
            UpdateSlipRatio();
            UpdateContactLongitudinalVelocity();
        }
    }

    public float Width
    {
        get => _width;
        set => _width = MathF.Max(0f, value);
    }

    public float HalfWidth => _width * 0.5f;

    /// <summary>Mass of the rotating parts, in kg.</summary>
    public float Mass
    {
        get => _mass;
        internal set => _mass = value;
    }

    /// <summary>In kg m².</summary>
    public float RotorInertia
    {
        get => _axleShaftAnchor.Inertia;
        set
        {
            // A radius or mass of 0 gives an inertia of 0, which has no finite inverse, hence the
            // lower limit.
            value = MathF.Max(Constants.Epsilon, value);
            if (_axleShaftAnchor.Inertia == value)
                return;
            _axleShaftAnchor.Inertia = value;
            HasSettingsOutdated = true;
            // While the drivetrain isn't valid, the change only stays marked, and a later
            // UpdateDataRec passes it on.
            if (IsDriveTrainValidRec())
                UpdateDataRec();
        }
    }

    /// <summary>Inverse inertia of everything that turns with the hub. For a driven hub, this includes the drivetrain up to the engine.</summary>
    public float InvInertia => IsDriven ? AxleShaft!.InvInertia : _axleShaftAnchor.InvInertia;

    /// <summary>Fraction of the engine's torque that this hub receives.</summary>
    public virtual float DrivenCoefficient
    {
        get => _drivenCoefficient;
        set => _drivenCoefficient = Maths.Clamp01(value);
    }

    /// <summary>Slip ratio at full braking. -1 locks the hub.</summary>
    public virtual float BrakingSlipRatio
    {
        get => _brakingSlipRatio;
        set => _brakingSlipRatio = Maths.Clamp(value, -1f, 0f);
    }

    /// <summary>Fraction of the ground's reaction torque that affects the hub's rotation.</summary>
    public virtual float ResistantTorqueCoefficient
    {
        get => _resistantTorqueCoefficient;
        set => _resistantTorqueCoefficient = Maths.Clamp01(value);
    }

    /// <summary>Sets whether the hub turns in the same direction as its shaft.</summary>
    public void SetDirection(bool isPositive) => _direction = isPositive ? 1f : -1f;

    /// <summary>Sets the inertia to that of a solid disc.</summary>
    public void UpdateRotorInertia() => RotorInertia = 0.5f * _mass * _radius.Square();

    public override void DestroyRec()
    {
        base.DestroyRec();
        _axleShaftAnchor?.Destroy();
        _axleShaftAnchor = null!;
        _degreeOfFreedom = null;
    }

    public override void Connect() { }

    public override bool IsValidRec() => IsValid;

    /// <summary>
    /// The anchor also registers itself as the shaft's output, which links both ways. Null only
    /// clears the hub's side and makes it free.
    /// </summary>
    public override void SetInputShaft(Shaft? shaft) => _axleShaftAnchor.Shaft = shaft;

    public override float GetHubRadiusRec() => _radius;

    /// <summary>
    /// Shaft.StartRec clears the velocity at both ends of the shaft before it calls this for a
    /// driven hub.
    /// </summary>
    public override void StartRec()
    {
        _deltaAngle = 0f;
        _angle = 0f;
        ClearSlip();
        ClearContact();
        ClearFriction();
    }

    public override void UpdateDataRec()
    {
        if (IsFree)
        {
            _axleShaftAnchor.HasSettingsUpdated = false;
            HasSettingsOutdated = false;
            return;
        }
        ShaftAnchor above = OtherAxleShaftAnchor!;
        // The change came from this hub. Its velocity is first copied to the shaft's upper end,
        // then the anchor recalculates the shaft's inertia and ratio and calls UpdateDataRec of
        // the mechanism above. Both marks are cleared before that, so a call that comes back down
        // doesn't start another round.
        if (HasSettingsOutdated)
        {
            above.HasSettingsUpdated = false;
            HasSettingsOutdated = false;
            AxleShaft!.UpdateInputVelocity();
            _axleShaftAnchor.UpdateDataRec();
        }
        else if (above.HasSettingsUpdated)
        {
            // The change came from above, so it isn't sent back up. Only the hub's velocity has to
            // follow.
            above.HasSettingsUpdated = false;
            UpdateOutputAngularVelocity();
        }
    }

    public override void PreSimulate(float deltaTime)
    {
        MeasureContact();
        if (_dynamics.IsSimulationSimplifiedOrRollingStartContextActive)
            RollFreely(deltaTime);
    }

    public override void PreReadKeyframeReplay(float deltaTime)
    {
        MeasureContact();
        RollFreely(deltaTime);
    }

    public override void Simulate(float deltaTime)
    {
        SetControlled(false);
        // PreSimulate has already rolled the hub under the same condition. Going on would add
        // engine, brakes and friction to a hub that should roll freely.
        if (_dynamics.IsSimulationSimplifiedOrRollingStartContextActive)
            return;
        SimulateEngine(deltaTime);
        SimulateBrakingControl();
        TrySimulateLongitudinalFrictionImpulse(deltaTime);
    }

    /// <summary>
    /// Shaft.PostSetMotionRec calls this after copying the upper end's velocity down and before
    /// copying the lower end's up, so the velocity left at the hub's anchor reaches the mechanism
    /// above.
    /// </summary>
    public override void PostSetMotionRec() => UpdateInputAngularVelocity();

    public override void PostSetLiteMotionRec(float deltaTime)
    {
        MeasureContact();
        RollFreely(deltaTime);
    }

    private void MeasureContact()
    {
        UpdateLinearVelocity();
        // Both extra scales last for one step at most. Whatever sets them has to do so after this
        // call, and again in each step.
        _oneStepExtraLateralFrictionScale = 0f;
        _oneStepExtraLongitudinalFrictionScale = 0f;
    }

    private void RollFreely(float deltaTime)
    {
        SetControlled(false);
        SetSlipRatio(0f, isAngularVelocityControlled: false);
        // Comes last, so that it uses the velocity in place after the slip ratio was set to 0. At
        // 10 rad/s, a step of 0.02 s adds 0.2 rad.
        AddDeltaAngle(_angularVelocity * deltaTime);
    }
}
