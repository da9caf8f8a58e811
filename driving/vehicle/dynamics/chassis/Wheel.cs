namespace Zorvik.Vehicle;

/// <summary>
/// A wheel of a car, with its suspension and tyre. Suspension offsets are in metres upwards from the wheel's position in the model.
/// </summary>
public sealed partial class Wheel : Hub
{
    [Flags]
    private enum WheelFlag
    {
        Front = FirstHubFlag,
        Rear = 4096,
        Left = 8192,
        Right = 16384,
        GroundForced = 32768,
        IntoLowerStop = 1048576,
        IntoUpperStop = 2097152,
        SlippingLaterally = 4194304,
        SlippingLongitudinally = 8388608,
    }

    private Wheel? _oppositeSideWheel;

    public Wheel(Dynamics dynamics)
        : base(dynamics) { }

    /// <summary>The other wheel of the axle. If there is no ground below this wheel, it uses the ground of the other wheel.</summary>
    public Wheel? OppositeSideWheel
    {
        set => _oppositeSideWheel = value;
    }

    public bool IsFront
    {
        get => Has(WheelFlag.Front);
        set => SetExclusive(WheelFlag.Front, WheelFlag.Rear, value);
    }

    public bool IsRear
    {
        set => SetExclusive(WheelFlag.Rear, WheelFlag.Front, value);
    }

    public bool IsLeft
    {
        get => Has(WheelFlag.Left);
        set => SetExclusive(WheelFlag.Left, WheelFlag.Right, value);
    }

    public bool IsRight
    {
        set => SetExclusive(WheelFlag.Right, WheelFlag.Left, value);
    }

    public bool IsFrontLeft
    {
        set => IsFront = IsLeft = value;
    }

    public bool IsFrontRight
    {
        set => IsFront = IsRight = value;
    }

    public bool IsRearLeft
    {
        set => IsRear = IsLeft = value;
    }

    public bool IsRearRight
    {
        set => IsRear = IsRight = value;
    }

    /// <summary>Whether the wheel slides enough to smoke. Only updated for driven axles.</summary>
    public bool IsSlippingLaterally => Has(WheelFlag.SlippingLaterally);
    public bool IsSlippingLongitudinally => Has(WheelFlag.SlippingLongitudinally);

    /// <summary>Angular velocity below which wheels don't count as slipping, in radians per second.</summary>
    public float MinAngularVelocityToSlip { get; internal set; } = 10f;
    public float MinDriftCoefficientToSlipLaterally { get; internal set; } = 0.3f;
    public float MinSlipRatioToSlipLongitudinally { get; internal set; } = 1f;

    public override void StartRec()
    {
        base.StartRec();
        ClearGround();
        ClearSuspension();
        _localToWorld = Matrix4x4.Identity;
        _localPosition = _localBoundsCenter;
        _localRotation = Quaternion.Identity;
        _brokenWheelDynamics?.Clear();
        IsJointBroken = false;
    }

    /// <summary>
    /// Updates whether the wheel slips. Called once per frame for driven axles. A wheel that is locked or turns slowly doesn't count as slipping.
    /// </summary>
    public override void UpdateRec(float deltaTime)
    {
        bool isTurning = MathF.Abs(AngularVelocity) >= MinAngularVelocityToSlip;
        Set(WheelFlag.SlippingLongitudinally, isTurning && SlipRatio >= MinSlipRatioToSlipLongitudinally);
        Set(WheelFlag.SlippingLaterally, isTurning && MathF.Abs(DriftCoefficient) >= MinDriftCoefficientToSlipLaterally);
    }

    /// <summary>Simulates the wheel, including brake and friction. Not called for driven axles, which turn as a unit.</summary>
    public override void Simulate(float deltaTime)
    {
        if (TrySimulate(deltaTime))
            base.Simulate(deltaTime);
        else
            SetControlled(false);
    }

    public override void PostSetMotionRec()
    {
        TryUpdateTransform();
        base.PostSetMotionRec();
    }

    public override void PostSetLiteMotionRec(float deltaTime)
    {
        TryUpdateTransform();
        base.PostSetLiteMotionRec(deltaTime);
    }

    public override void DestroyRec()
    {
        base.DestroyRec();
        _hotspot = null;
        _transform = null;
        _statorTransform = null;
        _rotorTransform = null;
        _oppositeSideWheel = null;
        _brokenWheelDynamics?.Destroy();
        _brokenWheelDynamics = null;
    }

    private bool Has(WheelFlag flag) => _flags.GetBit((int)flag);

    private void Set(WheelFlag flag, bool value) => _flags.SetBit((int)flag, value);

    private void SetExclusive(WheelFlag flag, WheelFlag opposite, bool value)
    {
        Set(flag, value);
        if (value)
            Set(opposite, false);
    }
}
