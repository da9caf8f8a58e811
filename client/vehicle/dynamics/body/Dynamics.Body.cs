namespace Zorvik.Vehicle;

/// <summary>The vehicle as a solid body: its mass and what it moves like.</summary>
public abstract partial class Dynamics
{
    private float _mass = 1f;
    private float _invMass = 1f;
    private Vector3 _inertiaTensor = Vector3.One;
    private Vector3 _velocity, _velocityOffset;
    private Vector3 _angularVelocity, _angularVelocityOffset;
    private float _initialLongitudinalVelocity;

    public float Mass { get => _mass; set => (_mass, _invMass) = (value, 1f / value); }
    public float InvMass => _invMass;
    public float OpponentMassCoefficient { get; set; } = 1f;
    public Vector3 InertiaTensor { get => _inertiaTensor; set => _inertiaTensor = value; }
    public Vector3 InertiaTensorSize { get; set; } = Vector3.One;
    public Vector3 RigidBodyInertiaTensorCoefficients { get; set; } = Vector3.One;
    public Vector3 LocalCenterOfMass { get; set; }
    public Bounds LocalBounds { get; private set; }
    public float ExtraGravityCoefficient { get; set; }
    public float ExtraDampingCoefficient { get; set; }
    public float ExtraAccelerationCoefficient { get; set; }
    public float AntiPitchCoefficient { get; set; }
    public float AntiRollCoefficient { get; set; }
    public Vector3 WeightImpulse => default;
    public Vector3 Weight => default;
    public float MinVelocity => 0f;
    public float MaxVelocity => 0f;

    /// <summary>Changes made here are handed on to the rigid body once a frame.</summary>
    public Vector3 Velocity
    {
        get => _velocity;
        set
        {
            _velocityOffset += value - _velocity;
            _velocity = value;
        }
    }

    public Vector3 AngularVelocity
    {
        get => _angularVelocity;
        set
        {
            _angularVelocityOffset += value - _angularVelocity;
            _angularVelocity = value;
        }
    }

    public Vector3 VelocityCorrection { get; set; }
    public Vector3 AngularVelocityCorrection { get; set; }
    public Vector3 UncorrectedVelocity => _velocity - VelocityCorrection;
    public Vector3 UncorrectedAngularVelocity => _angularVelocity - AngularVelocityCorrection;
    public float LateralVelocity { get; set; }
    public float VerticalVelocity { get; set; }
    public float LongitudinalVelocity { get; set; }
    public float PitchVelocity { get; set; }
    public float YawVelocity { get; set; }
    public float RollVelocity { get; set; }
    public float InitialLongitudinalVelocity { get => _initialLongitudinalVelocity; set => _initialLongitudinalVelocity = MathF.Max(0f, value); }
    public float SlipAngleInDeg => 0f;
    public virtual float Oversteering => 0f;
    public virtual float DriftCoefficient => 0f;
    public virtual Vector3 SuspensionImpulse => default;
    public virtual Vector3 SuspensionAngularImpulse => default;
    public virtual float PitchAngleInDeg { get => 0f; set { } }
    public virtual float RollAngleInDeg { get => 0f; set { } }

    public void UpdateInertiaTensor() { }
    public virtual void UpdateWeightImpulse() { }
    public bool TryUpdateRigidBodyInertia() => false;
    public void UpdateRigidBodyVelocity() { }
    public void ClearRigidBodyVelocity() { }
    public virtual void ClearVelocity() { }

    public Vector3 GetLocalVelocity() => GetLocalVector(_velocity);
    public float GetLocalVelocity(Axis localAxis) => GetLocalVelocity()[(int)localAxis];
    public Vector3 GetLocalAngularVelocity() => GetLocalVector(_angularVelocity);
    public Vector3 GetVelocityAtAnchor(Vector3 anchor) => _velocity + Vector3.Cross(_angularVelocity, anchor);
    public Vector3 GetVelocityAtPosition(Vector3 position) => GetVelocityAtAnchor(position - _rigidbody!.WorldCenterOfMass);
    public Vector3 GetUncorrectedVelocityAtPosition(Vector3 position) =>
        UncorrectedVelocity + Vector3.Cross(UncorrectedAngularVelocity, position - _rigidbody!.WorldCenterOfMass);
    public Vector3 GetVelocityAtLocalAnchor(Vector3 localAnchor) => GetVelocityAtAnchor(GetVector(localAnchor));

    public bool IsSlowerThan(float velocityThreshold) => _velocity.SquareLength <= velocityThreshold * velocityThreshold;
    public bool IsSlowerThan(float velocityThreshold, Axis localAxis) => GetLocalVelocity(localAxis) <= velocityThreshold;
    public bool IsMovingForward(float velocityThreshold) => GetLocalVelocity().Z >= velocityThreshold;
    public bool IsStrictlyMovingBack(float velocityThreshold) => GetLocalVelocity().Z < velocityThreshold;
}
