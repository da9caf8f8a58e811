namespace Zorvik.Vehicle;

/// <summary>Rotation of a hub, and the vehicle's velocity at the hub's contact with the ground.</summary>
public abstract partial class Hub
{
    /// <summary>Minimum speed for the computation of slip ratios, in m/s.</summary>
    private const float MinSlipRatioVelocity = 0.001f;

    /// <summary>Below this speed, in m/s, the slip angle is 0.</summary>
    private const float MinSlipAngleVelocity = 1f;

    /// <summary>Below this speed, in m/s, a vehicle is considered to be standing.</summary>
    private const float StandingVelocity = 0.01f;

    private float _lateralVelocity;
    private float _longitudinalVelocity;
    private float _contactLongitudinalVelocity;
    private float _angularVelocity;
    private float _slipRatio;
    private float _slipAngle;
    private float _deltaAngle;
    private float _angle;

    /// <summary>The vehicle's velocity at the hub's contact with the ground, in m/s.</summary>
    public virtual float LateralVelocity
    {
        get => _lateralVelocity;
        set => SetContactLateralVelocity(value);
    }

    public virtual float LongitudinalVelocity
    {
        get => _longitudinalVelocity;
        set => SetContactLongitudinalVelocity(value);
    }

    /// <summary>Velocity at which the tyre's surface slides over the ground, in m/s.</summary>
    public float ContactLongitudinalVelocity => _contactLongitudinalVelocity;

    /// <summary>In radians per second. Can't be set while the brakes or the ground determine it.</summary>
    public float AngularVelocity
    {
        get => _angularVelocity;
        set
        {
            if (!_flags.GetBit(AngularVelocityControlled))
                Turn(value);
        }
    }

    public float Rpm => _angularVelocity * Constants.RpsToRpm;

    /// <summary>Slip of the hub: 0 if it rolls, -1 if it is locked, above 0 if it spins.</summary>
    public float SlipRatio => _slipRatio;

    /// <summary>Angle between the tyre's direction and its movement, in radians. Positive if the contact slides to the right.</summary>
    public float SlipAngle => _slipAngle;
    public float SlipAngleInDeg => _slipAngle * Constants.RadToDeg;

    /// <summary>Slip angle as a fraction of 90°: 1 if the tyre slides straight to the side.</summary>
    public float DriftCoefficient => _slipAngle / Constants.Pi_2;

    /// <summary>Rotation in the last step, in radians. Setting it also adds it to <see cref="Angle"/>.</summary>
    public virtual float DeltaAngle
    {
        get => _deltaAngle;
        set => AddDeltaAngle(value);
    }

    public float Angle => _angle;

    public virtual void SetAngularVelocity(float angularVelocity, bool isAngularVelocityControlled)
    {
        Turn(angularVelocity);
        SetControlled(isAngularVelocityControlled);
        UpdateInputAngularVelocity();
    }

    public virtual void SetSlipRatio(float slipRatio, bool isAngularVelocityControlled) =>
        SetAngularVelocity(GetAngularVelocityFromSlipRatio(slipRatio), isAngularVelocityControlled);

    public float GetAngularVelocityFromSlipRatio(float slipRatio)
    {
        float velocity = _longitudinalVelocity;
        return MathF.Abs(velocity) > MinSlipRatioVelocity
            ? (slipRatio + 1f) * velocity / _radius
            : Maths.Sign(velocity) * (slipRatio + 1f) * MinSlipRatioVelocity / _radius;
    }

    public float GetSlipRatioFromAngularVelocity(float angularVelocity)
    {
        float velocity = _longitudinalVelocity;
        return MathF.Abs(velocity) > MinSlipRatioVelocity
            ? _radius * angularVelocity / velocity - 1f
            : Maths.Sign(velocity) * (_radius * angularVelocity / MinSlipRatioVelocity - 1f);
    }

    public void UpdateSlipRatio() => _slipRatio = IsOnGround ? GetSlipRatioFromAngularVelocity(_angularVelocity) : 0f;

    public void UpdateSlipAngle()
    {
        float velocity = MathF.Abs(_longitudinalVelocity);
        _slipAngle = IsOnGround && velocity > MinSlipAngleVelocity ? MathF.Atan2(_lateralVelocity, velocity) : 0f;
    }

    public void UpdateContactLongitudinalVelocity() => _contactLongitudinalVelocity = _longitudinalVelocity - _radius * _angularVelocity;

    /// <summary>
    /// Updates the vehicle's velocity at the contact. While the vehicle stands, the velocity is 0, unless a shaft connects the hub to the engine.
    /// </summary>
    public void UpdateLinearVelocity()
    {
        if (IsFree && IsVehicleStanding())
        {
            SetContactLateralVelocity(0f);
            SetContactLongitudinalVelocity(0f);
            return;
        }
        Vector3 velocity = _dynamics.GetVelocityAtLocalAnchor(_contactLocalAnchor);
        SetContactLateralVelocity(Vector3.Dot(velocity, _contactLateral));
        SetContactLongitudinalVelocity(Vector3.Dot(velocity, _contactLongitudinal));
    }

    private bool IsVehicleStanding()
    {
        if (_dynamics.IsSlowerThan(StandingVelocity))
            return true;
        return _dynamics.IsMovingVerySlowly && (_dynamics.Collider.IsCollidingWall || _dynamics.IsControlledRemotely);
    }

    // Oriented velocities belong to the shaft, which may turn in the opposite direction to the hub.

    public float GetOrientedAngularVelocity() => IsDriven ? AxleShaft!.Velocity : _axleShaftAnchor.Velocity;

    public void SetOrientedAngularVelocity(float orientedAngularVelocity, bool isAngularVelocityControlled) =>
        _axleShaftAnchor.SetVelocity(orientedAngularVelocity, isAngularVelocityControlled);

    public void UpdateInputAngularVelocity() =>
        SetOrientedAngularVelocity(_direction * _angularVelocity, _flags.GetBit(AngularVelocityControlled));

    public void UpdateOutputAngularVelocity()
    {
        SetControlled(false);
        AngularVelocity = _direction * GetOrientedAngularVelocity();
    }

    public override void UpdateInputVelocityRec() => UpdateInputAngularVelocity();

    public override void UpdateOutputVelocityRec() => UpdateOutputAngularVelocity();

    public override void ClearVelocityRec()
    {
        SetAngularVelocity(0f, isAngularVelocityControlled: true);
        ClearSlip();
        _contactLongitudinalVelocity = 0f;
        _lateralSlippingCoefficient = 0f;
        _longitudinalSlippingCoefficient = 0f;
    }

    // `Axle` overrides properties such as `DeltaAngle`, so that they also change its wheels. The following methods change only the hub itself.

    private protected void SetControlled(bool isControlled) => _flags.SetBit(AngularVelocityControlled, isControlled);

    private protected void AddDeltaAngle(float deltaAngle)
    {
        _deltaAngle = deltaAngle;
        float angle = _angle + deltaAngle;
        if (angle > Constants.Pi)
            angle -= Constants._2Pi;
        else if (angle < -Constants.Pi)
            angle += Constants._2Pi;
        _angle = angle;
    }

    private void SetContactLateralVelocity(float velocity)
    {
        if (_lateralVelocity == velocity)
            return;
        _lateralVelocity = velocity;
        UpdateSlipAngle();
    }

    private void SetContactLongitudinalVelocity(float velocity)
    {
        if (_longitudinalVelocity == velocity)
            return;
        _longitudinalVelocity = velocity;
        UpdateSlipRatio();
        UpdateSlipAngle();
        UpdateContactLongitudinalVelocity();
    }

    private void Turn(float angularVelocity)
    {
        _angularVelocity = angularVelocity;
        UpdateSlipRatio();
        UpdateContactLongitudinalVelocity();
    }

    private void ClearSlip() => _lateralVelocity = _longitudinalVelocity = _slipAngle = _angularVelocity = _slipRatio = 0f;
}
