/*
 * Passes speed, grip and brake values from an axle to its two wheels and advances all three in
 * each simulation step. `Simulate` derives friction and braking slip from the vehicle's speed. It
 * then either steps the axle as one body through the base class or steps each wheel and averages
 * their slip. Afterwards it takes over the mean rotation and the summed load of the wheels. Both
 * wheels must be assigned before these calls, which use them without a null check. `DestroyRec`
 * empties the array, so the wheels can't be accessed after it.
 */
namespace Zorvik.Vehicle;

/// <summary>One side of an axle.</summary>
public enum AxleSide
{
    /// <summary>
    /// The values are indices into the wheel array, so they must match the 0 and 1 used by
    /// `LeftWheel` and `RightWheel`.
    /// </summary>
    Left = 0,
    Right = 1,

    /// <summary>The number of sides. Where a side is expected, it stands for both sides.</summary>
    Count = 2,
}

/// <summary>Two wheels and their common grip. A driven axle is simulated as a unit, a free axle wheel by wheel.</summary>
public sealed partial class Axle : Hub
{
    /// <summary>
    /// Another flag of this class stored in `_flags` needs a different bit.
    /// </summary>
    private const int Simulated = FirstHubFlag;

    private Wheel[] _wheelArray = new Wheel[(int)AxleSide.Count];
    private JointConstraint _constraint;
    private float _localPosition;

    public Axle(Dynamics dynamics)
        : base(dynamics) => _constraint = new JointConstraint(dynamics, null);

    public Wheel LeftWheel
    {
        get => _wheelArray[0];
        set => _wheelArray[0] = value;
    }

    public Wheel RightWheel
    {
        get => _wheelArray[1];
        set => _wheelArray[1] = value;
    }

    /// <summary>
    /// Accepts `Left` or `Right`. `Count` is 2, one past the end of the array, and throws.
    /// </summary>
    public Wheel GetWheel(AxleSide side) => _wheelArray[(int)side];

    public void SetWheel(AxleSide side, Wheel wheel) => _wheelArray[(int)side] = wheel;

    /// <summary>
    /// Whether the engine drives the axle. If so, brakes and longitudinal grip act on the axle as a whole, otherwise on each wheel.
    /// </summary>
    public bool IsSimulated
    {
        get => _flags.GetBit(Simulated);
        set => _flags.SetBit(Simulated, value);
    }

    /// <summary>Position of the axle along the vehicle, in metres.</summary>
    public float LocalPosition
    {
        get => _localPosition;
        set => _localPosition = value;
    }

    /// <summary>
    /// This setter and the similar ones below pass the same value to the right wheel, the left
    /// wheel and the base, in this order. Only the setter is overridden, so reading the property
    /// returns the axle's own value, even if a wheel was changed separately.
    /// </summary>
    public override bool IsAngularVelocityControlled
    {
        set => base.IsAngularVelocityControlled = LeftWheel.IsAngularVelocityControlled = RightWheel.IsAngularVelocityControlled = value;
    }

    public override float LateralVelocity
    {
        set => base.LateralVelocity = LeftWheel.LateralVelocity = RightWheel.LateralVelocity = value;
    }

    public override float LongitudinalVelocity
    {
        set => base.LongitudinalVelocity = LeftWheel.LongitudinalVelocity = RightWheel.LongitudinalVelocity = value;
    }

    public override float DeltaAngle
    {
        set => base.DeltaAngle = LeftWheel.DeltaAngle = RightWheel.DeltaAngle = value;
    }

    public override float ResistantTorqueCoefficient
    {
        set => base.ResistantTorqueCoefficient = LeftWheel.ResistantTorqueCoefficient = RightWheel.ResistantTorqueCoefficient = value;
    }

    public override float DrivenCoefficient
    {
        set
        {
            // The axle keeps the full share and each wheel gets half of it: 0.5 for the axle gives
            // 0.25 per wheel, so the wheels add up to the axle.
            base.DrivenCoefficient = value;
            LeftWheel.DrivenCoefficient = RightWheel.DrivenCoefficient = value * 0.5f;
        }
    }

    public override float BrakingSlipRatio
    {
        set => base.BrakingSlipRatio = LeftWheel.BrakingSlipRatio = RightWheel.BrakingSlipRatio = value;
    }

    public override void SetAngularVelocity(float angularVelocity, bool isAngularVelocityControlled)
    {
        base.SetAngularVelocity(angularVelocity, isAngularVelocityControlled);
        LeftWheel.SetAngularVelocity(angularVelocity, isAngularVelocityControlled);
        RightWheel.SetAngularVelocity(angularVelocity, isAngularVelocityControlled);
    }

    public override void SetSlipRatio(float slipRatio, bool isAngularVelocityControlled)
    {
        base.SetSlipRatio(slipRatio, isAngularVelocityControlled);
        LeftWheel.SetSlipRatio(slipRatio, isAngularVelocityControlled);
        RightWheel.SetSlipRatio(slipRatio, isAngularVelocityControlled);
    }

    public override void StartRec()
    {
        base.StartRec();
        LeftWheel.StartRec();
        RightWheel.StartRec();
        _slipRatioFilter.Clear(0f);
        IsJointBroken = false;
        ClearAxleEvent();
    }

    /// <summary>
    /// The axle stays broken only if it was broken before and both wheels still report a broken
    /// joint. The wheels go first because their flags are read afterwards.
    /// </summary>
    internal void RestoreJoints()
    {
        LeftWheel.RestoreJoint();
        RightWheel.RestoreJoint();
        IsJointBroken = IsJointBroken && LeftWheel.IsJointBroken && RightWheel.IsJointBroken;
    }

    public override void PreSimulationUpdate()
    {
        LeftWheel.PreSimulationUpdate();
        RightWheel.PreSimulationUpdate();
    }

    public override void PreSimulate(float deltaTime)
    {
        LeftWheel.PreSimulate(deltaTime);
        RightWheel.PreSimulate(deltaTime);
        // Runs between the wheels and the base, so that the contact data follows the wheels'
        // update and is ready for the axle's own.
        UpdateContactData();
        base.PreSimulate(deltaTime);
    }

    public override void PreReadKeyframeReplay(float deltaTime)
    {
        LeftWheel.PreReadKeyframeReplay(deltaTime);
        RightWheel.PreReadKeyframeReplay(deltaTime);
        UpdateContactData();
        base.PreReadKeyframeReplay(deltaTime);
    }

    public override void Simulate(float deltaTime)
    {
        // The curves expect km/h without a sign, so reversing gives the same values as driving
        // forwards.
        float velocityInKmph = MathF.Abs(_dynamics.LongitudinalVelocity) * Constants.MpsToKmph;
        // Must precede the two friction updates, which multiply by the scale set here. Their
        // setters also hand the friction to the wheels before these are simulated.
        SetFrictionScaleFromCurve(velocityInKmph);
        SetBrakingSlipRatioFromCurve(velocityInKmph);
        UpdateLateralFriction();
        UpdateLongitudinalFriction();
        if (IsSimulated)
            SimulateRigid(deltaTime);
        else
            SimulateWheels(deltaTime);
        // The axle turns by the mean of its wheels: 0.30 and 0.34 give 0.32.
        AddDeltaAngle((LeftWheel.DeltaAngle + RightWheel.DeltaAngle) * 0.5f);
        // Update the load only now, because the grip of a driven axle uses the load of the previous step.
        LoadImpulse = LeftWheel.LoadImpulse + RightWheel.LoadImpulse;
        // Comes last, so that the filter receives the slip ratio of this step.
        _slipRatioFilter.AddValue(SlipRatio, deltaTime);
    }

    public override void ClearVelocityRec()
    {
        base.ClearVelocityRec();
        LeftWheel.ClearVelocityRec();
        RightWheel.ClearVelocityRec();
        // Sets the values for standstill without waiting for the next step. At speed 0, the
        // braking slip ratio is -1 times its scale.
        SetFrictionScaleFromCurve(0f);
        SetBrakingSlipRatioFromCurve(0f);
    }

    public override void PostSetMotionRec()
    {
        ClearAxleEvent();
        LeftWheel.PostSetMotionRec();
        RightWheel.PostSetMotionRec();
        base.PostSetMotionRec();
    }

    public override void PostSetLiteMotionRec(float deltaTime)
    {
        ClearAxleEvent();
        LeftWheel.PostSetLiteMotionRec(deltaTime);
        RightWheel.PostSetLiteMotionRec(deltaTime);
        base.PostSetLiteMotionRec(deltaTime);
    }

    public override void DestroyRec()
    {
        base.DestroyRec();
        foreach (Wheel wheel in _wheelArray)
            wheel.DestroyRec();
        // Has to follow the loop, which still needs the wheels.
        _wheelArray = [];
        _constraint?.Destroy();
        _constraint = null!;
        _axleEventArgs.Destroy();
    }

    private void SimulateRigid(float timeStep)
    {
        // Both calls are stored before the test, because calling them within `||` would skip the
        // right wheel whenever the left one succeeds.
        bool hasLeftWheel = TrySimulateOnAxle(LeftWheel, timeStep);
        bool hasRightWheel = TrySimulateOnAxle(RightWheel, timeStep);
        if (hasLeftWheel || hasRightWheel)
        {
            base.Simulate(timeStep);
            return;
        }
        // Reached if neither wheel could be simulated: the axle isn't stepped, its speed control
        // is released, also for the wheels, and it counts as broken. One working wheel is enough
        // to avoid this.
        IsAngularVelocityControlled = false;
        IsJointBroken = true;
    }

    private bool TrySimulateOnAxle(Wheel wheel, float timeStep)
    {
        // The wheel takes over the axle's slipping coefficients before its step, since a driven
        // axle slips as a whole.
        wheel.LateralSlippingCoefficient = LateralSlippingCoefficient;
        wheel.LongitudinalSlippingCoefficient = LongitudinalSlippingCoefficient;
        return wheel.TrySimulate(timeStep);
    }

    /// <summary>Simulates each wheel, then turns both at the same speed, which follows from their average slip.</summary>
    private void SimulateWheels(float timeStep)
    {
        LeftWheel.Simulate(timeStep);
        RightWheel.Simulate(timeStep);
        // Calls the base directly, because the override would also send the average to
        // `SetSlipRatio` of each wheel. Slip ratios of -0.2 and 0 give -0.1 for the axle.
        base.SetSlipRatio((LeftWheel.SlipRatio + RightWheel.SlipRatio) * 0.5f, isAngularVelocityControlled: true);
    }
}
