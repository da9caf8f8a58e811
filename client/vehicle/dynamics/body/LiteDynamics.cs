namespace Zorvik.Vehicle;

/// <summary>A light body: a part or a wheel that broke off and flies on its own.</summary>
public sealed class LiteDynamics(string name, Dynamics dynamics, Transform transform, Vector3 transformLocalOffset) : IDynamics
{
    public string Name { get; } = name;
    public Dynamics Dynamics { get; } = dynamics;
    public Transform Transform { get; } = transform;
    public BaseGeometry? Geometry { get; set; }
    public float TimeStep => Dynamics.TimeStep;
    public Vector3 Position { get; set; } = transformLocalOffset;
    public Quaternion Rotation { get; set; } = Quaternion.Identity;
    public Vector3 Velocity { get; set; }
    public Vector3 AngularVelocity { get; set; }
    public bool NoWallCollision { get; set; }
    public float Mass { set { } }

    public void UpdateInertiaTensor() { }
    public void AddImpulseAtAnchor(Vector3 impulse, Vector3 anchor, out Vector3 angularImpulse) => angularImpulse = default;
    public Vector3 GetVelocityAtAnchor(Vector3 anchor) => default;
    public Vector3 GetLocalVector(Vector3 vector) => default;
    public Vector3 GetPoint(Vector3 localVector) => default;
    public Vector3 GetVector(Vector3 localVector) => default;
    public float GetImpulseToVelocityCoefficient(Vector3 impulseAnchor, Vector3 impulseVector, Vector3 velocityOffsetAnchor, Vector3 velocityOffsetVector) => 0f;
    public void ApplyConstraint(JointConstraint constraint, out Vector3 angularImpulse) => angularImpulse = default;

    public void AddJoint(IJoint joint) { }
    public void RemoveJoints() { }
    public void Initialize(Vector3 velocity, Vector3 angularVelocity, Vector3 transformPosition, Quaternion transformRotation) { }
    public void Clear() { }
    public void UpdateTransformComponent() { }
    public void DoRaycast() { }
    public void Simulate(float timeStep) { }
    public bool TrySimulate(float timeStep) => false;
    public void Destroy() { }
}
