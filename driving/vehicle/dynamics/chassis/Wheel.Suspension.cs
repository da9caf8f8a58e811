namespace Zorvik.Vehicle;

/// <summary>Spring, damper and both stops of a wheel.</summary>
public sealed partial class Wheel
{
    /// <summary>A fully extended wheel at this height or higher counts as far from the ground. In metres.</summary>
    public const float GroundThreshold = 0.4f;

    /// <summary>Contact offset of a wheel without ground.</summary>
    public const float MinContactNormalOffset = -100f;

    private const int LocalPositionYFilterOrder = 3;

    private readonly ValueLowPassFilter _localPositionYFilter = new(LocalPositionYFilterOrder, 0f);

    private float _damperVelocity;
    private float _springForceAtRest;
    private float _springEmptyLength;
    private float _normalVelocity;
    private float _contactNormalOffset;
    private float _normalOffset;
    private float _lateralLeanAngle;
    private float _loadCoefficient;
    private float _aeroLoadImpulse;
    private Vector3 _suspensionImpulse;
    private Vector3 _suspensionAngularImpulse;

    /// <summary>
    /// Offset of the suspension at which the wheel would touch the ground. Setting it places the wheel as if the ground were there.
    /// </summary>
    public float ContactNormalOffset
    {
        get => _contactNormalOffset;
        set
        {
            UpdateContactPositionFromNormalOffset(ComputeReferencePosition(out _), value);
            TryUpdatePosition();
        }
    }

    /// <summary>Velocity of the suspension in m/s, positive while the wheel is pushed up.</summary>
    public float NormalVelocity => _normalVelocity;
    public bool IsIntoLowerStop => Has(WheelFlag.IntoLowerStop);
    public bool IsIntoUpperStop => Has(WheelFlag.IntoUpperStop);

    /// <summary>Lateral inclination of the ground at the wheel, in radians.</summary>
    public float LateralLeanAngle => _lateralLeanAngle;

    /// <summary>Compression of the spring: 0 if it is fully extended, 1 at the modelled position.</summary>
    public float LoadCoefficient => _loadCoefficient;
    public float ClampedLoadCoefficient => Maths.Clamp01(_loadCoefficient);

    // These values come from the car's description. By default, speeds and forces are unlimited.

    /// <summary>Maximum speed of spring and damper, in m/s.</summary>
    internal float MaxNormalVelocity { get; set; } = float.MaxValue;
    internal float MaxDamperForce { get; set; } = float.MaxValue;

    /// <summary>Damping while the wheel moves up, and while it moves down, in N s/m.</summary>
    public float BumpDamping { get; internal set; }
    public float ReboundDamping { get; internal set; }

    /// <summary>In N/m.</summary>
    public float SpringStiffnessAtRest { get; internal set; }

    /// <summary>Increase of the stiffness per metre of compression, as a fraction.</summary>
    internal float SpringStiffnessBias { get; set; }
    internal float LowerStop { get; set; }
    public float UpperStop { get; internal set; } = 0.1f;

    public float Damping => GetDamping(_damperVelocity, _normalOffset);
    public float ClampedDamperVelocity => Maths.Clamp(_damperVelocity, -MaxNormalVelocity, MaxNormalVelocity);
    public float DamperForce => -Damping * ClampedDamperVelocity;
    public float ClampedDamperForce => Maths.Clamp(DamperForce, -MaxDamperForce, MaxDamperForce);

    /// <summary>The offset at which the spring has no force.</summary>
    public float SpringEmptyLength => _springEmptyLength;
    public float SpringForce => GetSpringForce(_normalOffset);
    public float MaxLowerStop => _springEmptyLength;
    public float ClampedLowerStop => MathF.Max(LowerStop, _springEmptyLength);

    /// <summary>The part of the weight that the wheel carries while the vehicle stands still, in newtons.</summary>
    public float SpringForceAtRest
    {
        get => _springForceAtRest;
        set
        {
            value = MathF.Max(0f, value);
            if (_springForceAtRest == value)
                return;
            _springForceAtRest = value;
            UpdateSpringEmptyLength();
        }
    }

    /// <summary>Impulse of the downforce on the wheel in this step.</summary>
    public float AeroLoadImpulse
    {
        get => _aeroLoadImpulse;
        set => _aeroLoadImpulse = MathF.Max(0f, value);
    }

    /// <summary>Impulse of the suspension on the vehicle in the last step.</summary>
    public Vector3 SuspensionImpulse => _suspensionImpulse;
    public Vector3 SuspensionAngularImpulse => _suspensionAngularImpulse;

    // Formulas of spring and damper. Both become stiffer with compression.

    public float GetDamping(float damperVelocity, float suspensionOffset) =>
        MathF.Max(0f, (damperVelocity < 0f ? BumpDamping : ReboundDamping) * GetProgression(suspensionOffset));

    public float GetSpringStiffness(float suspensionOffset) => MathF.Max(0f, SpringStiffnessAtRest * GetProgression(suspensionOffset));

    public float GetSpringForce(float suspensionOffset) => GetSpringStiffness(suspensionOffset) * (suspensionOffset - _springEmptyLength);

    /// <summary>Simulates the suspension for one step. Returns false for a broken-off wheel.</summary>
    public bool TrySimulate(float timeStep)
    {
        if (IsJointBroken)
        {
            LoadImpulse = 0f;
            _suspensionImpulse = Vector3.Zero;
            _suspensionAngularImpulse = Vector3.Zero;
            return false;
        }
        AddDeltaAngle(AngularVelocity * timeStep);
        SimulateSuspension(timeStep);
        return true;
    }

    private void SimulateSuspension(float timeStep)
    {
        if (IsIntoLowerStop)
        {
            _suspensionImpulse = Vector3.Zero;
            _suspensionAngularImpulse = Vector3.Zero;
        }
        else
        {
            float slope = Vector3.Dot(ContactNormal, Normal);
            Vector3 anchor = _dynamics.GetVector(ContactLocalAnchor);
            _damperVelocity = slope * Vector3.Dot(_dynamics.GetVelocityAtAnchor(anchor), ContactNormal);
            _suspensionImpulse = ContactNormal * (slope * (ClampedDamperForce + SpringForce) * timeStep);
            _dynamics.AddImpulseAtAnchor(_suspensionImpulse, anchor, out _suspensionAngularImpulse);
        }
        // The tyre's grip doesn't depend on the spring. Otherwise it would change abruptly at every bump.
        LoadImpulse = IsFarFromGround ? 0f : _springForceAtRest * timeStep + _aeroLoadImpulse;
    }

    /// <summary>Returns the centre and the lowest point of the wheel without suspension travel.</summary>
    private Vector3 ComputeReferencePosition(out Vector3 approximateContactPosition)
    {
        Vector3 position = _dynamics.GetPoint(_localBoundsCenter + _hotspotLocalPosition);
        approximateContactPosition = position - Radius * Normal;
        return position;
    }

    private void UpdateContactTransformFromGround(Vector3 position, Vector3 approximateContactPosition)
    {
        SetContactRotation(_ground.Normal, Longitudinal);
        float slope = Vector3.Dot(ContactNormal, Normal);
        float offset = slope > Constants.Epsilon ? -_ground.GetDistanceToPoint(approximateContactPosition) / slope : MinContactNormalOffset;
        UpdateContactPositionFromNormalOffset(position, offset);
    }

    private void SetContactRotation(Vector3 contactNormal, Vector3 contactLongitudinal)
    {
        Vector3 normal = contactNormal.Normalized;
        Vector3 longitudinal = (contactLongitudinal - normal * Vector3.Dot(contactLongitudinal, normal)).Normalized;
        Vector3 lateral = Vector3.Cross(normal, longitudinal);
        ContactNormal = normal;
        ContactLongitudinal = longitudinal;
        ContactLateral = lateral;
        ContactLocalNormal = _dynamics.GetLocalVector(normal);
        ContactLocalLongitudinal = _dynamics.GetLocalVector(longitudinal);
        ContactLocalLateral = _dynamics.GetLocalVector(lateral);
    }

    private void UpdateContactPositionFromNormalOffset(Vector3 position, float contactNormalOffset)
    {
        float lowest = ClampedLowerStop;
        _contactNormalOffset = MathF.Max(MinContactNormalOffset, contactNormalOffset);
        float offset = MathF.Max(lowest, _contactNormalOffset);
        IsFarFromGround = offset - _contactNormalOffset >= GroundThreshold;

        _normalVelocity = (offset - _normalOffset) * _dynamics.Frequency;
        if (MathF.Abs(_normalVelocity) > MaxNormalVelocity)
        {
            _normalVelocity = Maths.Clamp(_normalVelocity, -MaxNormalVelocity, MaxNormalVelocity);
            offset = _normalOffset + _normalVelocity * _dynamics.TimeStep;
        }
        _normalOffset = offset;
        _localPositionYFilter.AddValue(offset);
        _localPosition = new Vector3(_localBoundsCenter.X, _localPositionYFilter.FilteredValue, _localBoundsCenter.Z);

        bool isInAir = _contactNormalOffset <= lowest;
        bool isIntoUpperStop = offset >= UpperStop;
        Set(WheelFlag.IntoLowerStop, isInAir);
        Set(WheelFlag.IntoUpperStop, isIntoUpperStop);
        _statorLocalPosition = _initialStatorLocalPosition;
        if (isIntoUpperStop)
            _statorLocalPosition.Y += UpperStop - offset;
        IsOnAir = isInAir;
        IsOnGround = !isInAir;
        _loadCoefficient = lowest == 0f ? 0f : MathF.Max(0f, (lowest - _contactNormalOffset) / lowest);

        _lateralLeanAngle = isInAir ? 0f : MathF.Asin(Maths.Clamp(-Vector3.Dot(ContactNormal, Lateral), -1f, 1f));
        ContactPosition = position + ((isInAir ? _contactNormalOffset : offset) - Radius) * Normal;
        ContactLocalAnchor = _dynamics.GetLocalPoint(ContactPosition) - _dynamics.LocalCenterOfMass;
    }

    private void UpdateSpringEmptyLength()
    {
        float stiffness = SpringStiffnessAtRest;
        float bias = MathF.Abs(SpringStiffnessBias);
        if (stiffness <= 0f)
        {
            _springEmptyLength = 0f;
        }
        else if (bias > Constants.Epsilon && MathF.Abs(UpperStop) > Constants.Epsilon)
        {
            float growth = bias * stiffness / UpperStop;
            float root = MathF.Sqrt(MathF.Max(0f, stiffness.Square() + 4f * growth * _springForceAtRest));
            _springEmptyLength = (stiffness - root) / (2f * growth);
        }
        else
        {
            _springEmptyLength = -_springForceAtRest / stiffness;
        }
    }

    private float GetProgression(float suspensionOffset) => SpringStiffnessBias * (suspensionOffset - _springEmptyLength) + 1f;

    private void ClearSuspension()
    {
        _lateralLeanAngle = 0f;
        _damperVelocity = 0f;
        _loadCoefficient = 0f;
        _aeroLoadImpulse = 0f;
        _contactNormalOffset = MinContactNormalOffset;
        _normalOffset = ClampedLowerStop;
    }
}
