namespace Zorvik.Vehicle;

/// <summary>
/// The grip of a tyre. Each step requests the impulse that would stop all sliding. The tyre's load and friction limit this impulse.
/// </summary>
public abstract partial class Hub
{
    /// <summary>If an impulse or its limit is this small, in N s, the lateral and the longitudinal impulse don't limit each other.</summary>
    private const float MinSharedImpulse = 0.1f;

    private float _loadImpulse;
    private float _lateralFriction;
    private float _oneStepExtraLateralFrictionScale;
    private float _longitudinalFriction;
    private float _oneStepExtraLongitudinalFrictionScale;
    private float _lateralFrictionImpulse;
    private float _longitudinalFrictionImpulse;
    private float _combinedLateralFrictionImpulse;
    private float _combinedLongitudinalFrictionImpulse;
    private float _lateralSlippingCoefficient;
    private float _longitudinalSlippingCoefficient;
    private float _brakingAcceleration;

    /// <summary>
    /// How the lateral and the longitudinal impulse are limited: separately (0) or by a common ellipse (1). In between, the ellipse is less strict.
    /// </summary>
    internal float FrictionImpulsesCombination { get; set; } = 1f;

    /// <summary>Impulse that presses the tyre onto the ground during a step, in N s.</summary>
    public float LoadImpulse
    {
        get => _loadImpulse;
        private protected set => _loadImpulse = value;
    }

    /// <summary>The friction coefficient, including the additional friction of this step.</summary>
    public virtual float LateralFriction
    {
        get => _lateralFriction * (1f + _oneStepExtraLateralFrictionScale);
        set => _lateralFriction = MathF.Max(0f, value);
    }

    public virtual float LongitudinalFriction
    {
        get => _longitudinalFriction * (1f + _oneStepExtraLongitudinalFrictionScale);
        set => _longitudinalFriction = MathF.Max(0f, value);
    }

    /// <summary>Increase of the friction as a fraction, until the next step begins. -1 removes the friction completely.</summary>
    public virtual float OneStepExtraLateralFrictionScale
    {
        get => _oneStepExtraLateralFrictionScale;
        set => _oneStepExtraLateralFrictionScale = MathF.Max(-1f, value);
    }

    public virtual float OneStepExtraLongitudinalFrictionScale
    {
        get => _oneStepExtraLongitudinalFrictionScale;
        set => _oneStepExtraLongitudinalFrictionScale = MathF.Max(-1f, value);
    }

    /// <summary>Requested lateral impulse.</summary>
    public float LateralFrictionImpulse
    {
        get => _lateralFrictionImpulse;
        set
        {
            if (_lateralFrictionImpulse == value)
                return;
            _lateralFrictionImpulse = value;
            UpdateLateralFriction();
            CombineFrictionImpulses();
        }
    }

    public float LongitudinalFrictionImpulse
    {
        get => _longitudinalFrictionImpulse;
        set
        {
            if (_longitudinalFrictionImpulse == value)
                return;
            _longitudinalFrictionImpulse = value;
            UpdateLongitudinalFriction();
            CombineFrictionImpulses();
        }
    }

    /// <summary>Lateral impulse that the tyre provides.</summary>
    public float CombinedLateralFrictionImpulse => _combinedLateralFrictionImpulse;
    public float CombinedLongitudinalFrictionImpulse => _combinedLongitudinalFrictionImpulse;

    /// <summary>How far the requested impulse exceeds the tyre's limit, as a fraction. 0 if the tyre doesn't slip.</summary>
    public virtual float LateralSlippingCoefficient
    {
        get => _lateralSlippingCoefficient;
        set => _lateralSlippingCoefficient = value;
    }

    public virtual float LongitudinalSlippingCoefficient
    {
        get => _longitudinalSlippingCoefficient;
        set => _longitudinalSlippingCoefficient = value;
    }

    /// <summary>Acceleration that the brakes would cause if the tyre didn't slip, in m/s². Negative while the vehicle drives forwards.</summary>
    public virtual float BrakingAcceleration
    {
        get => _brakingAcceleration;
        set => _brakingAcceleration = value;
    }

    public virtual void UpdateLateralFriction() { }

    public virtual void UpdateLongitudinalFriction() { }

    /// <summary>
    /// Returns the offset from the centre of mass to the point where the tyre's longitudinal impulse acts. By default, this point is near the centre
    /// of mass instead of at the tyre's contact, because all cars are tuned for this.
    /// </summary>
    public Vector3 GetImpulseAnchor() =>
        Common.HasMassTransferBug || (Common.HasMassTransferBugOnlyInDataExtractor && _dynamics.HasDataExtracted)
            ? Anchor
            : _dynamics.GetVector(_contactLocalAnchor);

    /// <summary>Computes and applies the tyre's longitudinal impulse. Returns false in the air.</summary>
    public bool TrySimulateLongitudinalFrictionImpulse(float timeStep)
    {
        if (IsOnAir)
            return false;
        Vector3 anchor = GetImpulseAnchor();
        Vector3 direction = _contactLongitudinal;
        bool isHeld = _flags.GetBit(AngularVelocityControlled);
        float invInertia = isHeld ? 0f : InvInertia;
        float response = _dynamics.GetImpulseToVelocityCoefficient(anchor, direction, anchor, direction);
        LongitudinalFrictionImpulse = -_contactLongitudinalVelocity / (response + invInertia * _radius * _radius);
        float impulse = _combinedLongitudinalFrictionImpulse;
        if (isHeld)
        {
            _brakingAcceleration = _dynamics.InvMass * _longitudinalFrictionImpulse / timeStep;
        }
        else
        {
            // With enough grip and a coefficient of 1, the hub rolls without slip afterwards.
            float change = _resistantTorqueCoefficient * impulse * (invInertia * _radius + response / _radius);
            SetAngularVelocity(_angularVelocity - change, isAngularVelocityControlled: true);
            _brakingAcceleration = 0f;
        }
        _dynamics.AddImpulseAtAnchor(direction * impulse, anchor, out _, -1f, -1f);
        return true;
    }

    /// <summary>Applies as much of a solved lateral constraint as the tyre can provide.</summary>
    /// <param name="applyFilter">Has no effect.</param>
    public void ApplyLateralFrictionContraint(
        JointConstraint constraint,
        bool applyFilter,
        out Vector3 angularImpulse,
        float antiPitchCoefficient,
        float antiRollCoefficient
    )
    {
        LateralFrictionImpulse = constraint.ImpulseNorm;
        constraint.ImpulseNorm = _combinedLateralFrictionImpulse;
        _dynamics.ApplyConstraint(constraint, out angularImpulse, antiPitchCoefficient, antiRollCoefficient);
    }

    /// <summary>
    /// Limits the requested impulses to what the tyre can provide. The longitudinal impulse is computed first, with the lateral impulse of the
    /// previous step.
    /// </summary>
    public void CombineFrictionImpulses()
    {
        _lateralSlippingCoefficient = 0f;
        _longitudinalSlippingCoefficient = 0f;
        float mostLateral = _loadImpulse * LateralFriction;
        float mostLongitudinal = _loadImpulse * LongitudinalFriction;
        if (
            FrictionImpulsesCombination == 0f
            || mostLateral <= MinSharedImpulse
            || mostLongitudinal <= MinSharedImpulse
            || MathF.Abs(_lateralFrictionImpulse) <= MinSharedImpulse
            || MathF.Abs(_longitudinalFrictionImpulse) <= MinSharedImpulse
        )
        {
            _combinedLateralFrictionImpulse = Limit(_lateralFrictionImpulse, mostLateral, ref _lateralSlippingCoefficient);
            _combinedLongitudinalFrictionImpulse = Limit(
                _longitudinalFrictionImpulse,
                mostLongitudinal,
                ref _longitudinalSlippingCoefficient
            );
            return;
        }
        LimitToEllipse(ref mostLateral, ref mostLongitudinal);
        float share = Maths.Clamp01(FrictionImpulsesCombination);
        _combinedLateralFrictionImpulse = Utils.Lerp(
            _lateralFrictionImpulse,
            Limit(_lateralFrictionImpulse, mostLateral, ref _lateralSlippingCoefficient),
            share
        );
        _combinedLongitudinalFrictionImpulse = Utils.Lerp(
            _longitudinalFrictionImpulse,
            Limit(_longitudinalFrictionImpulse, mostLongitudinal, ref _longitudinalSlippingCoefficient),
            share
        );
    }

    /// <summary>Reduces both limits according to the direction in which the tyre slides.</summary>
    private void LimitToEllipse(ref float lateral, ref float longitudinal)
    {
        float x = MathF.Abs(_lateralVelocity * LateralFriction);
        float y = MathF.Abs(_contactLongitudinalVelocity * LongitudinalFriction);
        float length = MathF.Sqrt((x / lateral).Square() + (y / longitudinal).Square());
        if (length > 0f)
        {
            lateral = x / length;
            longitudinal = y / length;
            return;
        }
        // Without sliding, only the direction with the higher limit is used.
        if (lateral < longitudinal)
            lateral = 0f;
        else
            longitudinal = 0f;
    }

    private static float Limit(float impulse, float most, ref float slippingCoefficient)
    {
        float size = MathF.Abs(impulse);
        if (most > Constants.Epsilon)
            slippingCoefficient = MathF.Max(0f, size / most - 1f);
        return MathF.Min(size, most) * Maths.Sign(impulse);
    }

    private void ClearFriction()
    {
        _contactLongitudinalVelocity = 0f;
        _lateralFriction = 0f;
        _longitudinalFriction = 0f;
        _lateralFrictionImpulse = 0f;
        _longitudinalFrictionImpulse = 0f;
        _combinedLateralFrictionImpulse = 0f;
        _combinedLongitudinalFrictionImpulse = 0f;
        _lateralSlippingCoefficient = 0f;
        _longitudinalSlippingCoefficient = 0f;
        _brakingAcceleration = 0f;
    }
}
