namespace Zorvik.Vehicle;

/// <summary>
/// The grip of a tyre. A constraint asks for the impulse that would stop the contact from sliding; the tyre gives as much of it as its load
/// and its friction allow, lengthwise and sideways together within an ellipse.
/// </summary>
public abstract partial class Hub
{
    /// <summary>Impulses smaller than this, in N s, don't share the ellipse.</summary>
    private const float MinSharedImpulse = 0.1f;

    private float _loadImpulse;
    private float _lateralFriction, _oneStepExtraLateralFrictionScale;
    private float _longitudinalFriction, _oneStepExtraLongitudinalFrictionScale;
    private float _lateralFrictionImpulse, _longitudinalFrictionImpulse;
    private float _combinedLateralFrictionImpulse, _combinedLongitudinalFrictionImpulse;
    private float _lateralSlippingCoefficient, _longitudinalSlippingCoefficient;
    private float _brakingAcceleration;

    /// <summary>1 shares one ellipse between both directions, 0 limits each by itself.</summary>
    internal float FrictionImpulsesCombination { get; set; } = 1f;

    /// <summary>What presses the tyre on the ground during a step, in N s.</summary>
    public float LoadImpulse { get => _loadImpulse; private protected set => _loadImpulse = value; }

    /// <summary>The friction coefficient, with what the surface adds in this step.</summary>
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

    /// <summary>More grip, as a share, until the next step begins.</summary>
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

    /// <summary>The impulse sideways that the tyre is asked for.</summary>
    public float LateralFrictionImpulse
    {
        get => _lateralFrictionImpulse;
        set
        {
            if (_lateralFrictionImpulse == value) return;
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
            if (_longitudinalFrictionImpulse == value) return;
            _longitudinalFrictionImpulse = value;
            UpdateLongitudinalFriction();
            CombineFrictionImpulses();
        }
    }

    /// <summary>The impulse sideways that the tyre gives.</summary>
    public float CombinedLateralFrictionImpulse => _combinedLateralFrictionImpulse;
    public float CombinedLongitudinalFrictionImpulse => _combinedLongitudinalFrictionImpulse;

    /// <summary>How much more was asked for than the tyre can give, as a share; 0 when it holds.</summary>
    public virtual float LateralSlippingCoefficient { get => _lateralSlippingCoefficient; set => _lateralSlippingCoefficient = value; }

    public virtual float LongitudinalSlippingCoefficient
    {
        get => _longitudinalSlippingCoefficient;
        set => _longitudinalSlippingCoefficient = value;
    }

    /// <summary>How hard the brakes would slow the vehicle if the tyre held, in m/s².</summary>
    public virtual float BrakingAcceleration { get => _brakingAcceleration; set => _brakingAcceleration = value; }

    public virtual void UpdateLateralFriction()
    {
    }

    public virtual void UpdateLongitudinalFriction()
    {
    }

    /// <summary>The point where the tyre's impulses act: at the hub, as all cars are tuned, or at the contact.</summary>
    public Vector3 GetImpulseAnchor() =>
        Common.HasMassTransferBug || (Common.HasMassTransferBugOnlyInDataExtractor && _dynamics.HasDataExtracted)
            ? Anchor
            : _dynamics.GetVector(_contactLocalAnchor);

    /// <summary>Computes the tyre's impulse lengthwise. False in the air.</summary>
    public bool TrySimulateLongitudinalFrictionImpulse(float timeStep)
    {
        if (IsOnAir) return false;
        Vector3 anchor = GetImpulseAnchor(), direction = _contactLongitudinal;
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
            // With the whole impulse the hub now rolls exactly as fast as the ground passes.
            float change = _resistantTorqueCoefficient * impulse * (invInertia * _radius + response / _radius);
            SetAngularVelocity(_angularVelocity - change, isAngularVelocityControlled: true);
            _brakingAcceleration = 0f;
        }
        _dynamics.AddImpulseAtAnchor(direction * impulse, anchor, out _, -1f, -1f);
        return true;
    }

    /// <summary>Gives what the tyre can of a solved sideways constraint.</summary>
    /// <param name="applyFilter">Has no effect.</param>
    public void ApplyLateralFrictionContraint(JointConstraint constraint, bool applyFilter, out Vector3 angularImpulse,
        float antiPitchCoefficient, float antiRollCoefficient)
    {
        LateralFrictionImpulse = constraint.ImpulseNorm;
        constraint.ImpulseNorm = _combinedLateralFrictionImpulse;
        _dynamics.ApplyConstraint(constraint, out angularImpulse, antiPitchCoefficient, antiRollCoefficient);
    }

    /// <summary>
    /// Cuts what is asked for to what the tyre can give. The lengthwise impulse comes first in a step, so it shares with the sideways
    /// one of the step before.
    /// </summary>
    public void CombineFrictionImpulses()
    {
        _lateralSlippingCoefficient = _longitudinalSlippingCoefficient = 0f;
        float mostLateral = _loadImpulse * LateralFriction, mostLongitudinal = _loadImpulse * LongitudinalFriction;
        if (FrictionImpulsesCombination == 0f || mostLateral <= MinSharedImpulse || mostLongitudinal <= MinSharedImpulse
            || MathF.Abs(_lateralFrictionImpulse) <= MinSharedImpulse || MathF.Abs(_longitudinalFrictionImpulse) <= MinSharedImpulse)
        {
            _combinedLateralFrictionImpulse = Limit(_lateralFrictionImpulse, mostLateral, ref _lateralSlippingCoefficient);
            _combinedLongitudinalFrictionImpulse = Limit(_longitudinalFrictionImpulse, mostLongitudinal,
                ref _longitudinalSlippingCoefficient);
            return;
        }
        LimitToEllipse(ref mostLateral, ref mostLongitudinal);
        float share = Maths.Clamp01(FrictionImpulsesCombination);
        _combinedLateralFrictionImpulse = Utils.Lerp(_lateralFrictionImpulse,
            Limit(_lateralFrictionImpulse, mostLateral, ref _lateralSlippingCoefficient), share);
        _combinedLongitudinalFrictionImpulse = Utils.Lerp(_longitudinalFrictionImpulse,
            Limit(_longitudinalFrictionImpulse, mostLongitudinal, ref _longitudinalSlippingCoefficient), share);
    }

    /// <summary>Limits both impulses to the point of the ellipse that lies in the direction in which the tyre slides.</summary>
    private void LimitToEllipse(ref float lateral, ref float longitudinal)
    {
        float x = MathF.Abs(_lateralVelocity * LateralFriction), y = MathF.Abs(_contactLongitudinalVelocity * LongitudinalFriction);
        float length = MathF.Sqrt((x / lateral).Square() + (y / longitudinal).Square());
        if (length > 0f) (lateral, longitudinal) = (x / length, y / length);
        // A tyre that doesn't slide holds in its stronger direction.
        else if (lateral < longitudinal) lateral = 0f;
        else longitudinal = 0f;
    }

    private static float Limit(float impulse, float most, ref float slippingCoefficient)
    {
        float size = MathF.Abs(impulse);
        if (most > Constants.Epsilon) slippingCoefficient = MathF.Max(0f, size / most - 1f);
        return MathF.Min(size, most) * Maths.Sign(impulse);
    }

    private void ClearFriction()
    {
        _contactLongitudinalVelocity = 0f;
        _lateralFriction = _longitudinalFriction = 0f;
        _lateralFrictionImpulse = _longitudinalFrictionImpulse = 0f;
        _combinedLateralFrictionImpulse = _combinedLongitudinalFrictionImpulse = 0f;
        _lateralSlippingCoefficient = _longitudinalSlippingCoefficient = 0f;
        _brakingAcceleration = 0f;
    }
}
