/*
 * Keeps a body's mass, inertia and pose together with the values derived from them. The property
 * setters refresh the inverses and the matrix, and the impulse methods read only those, so they
 * change nothing and can be called at any time after the setters.
 */
namespace Zorvik.Vehicle;

/// <summary>A solid body, and how impulses change its motion. Anchors are offsets from the centre of mass in world space.</summary>
internal struct SolidBody
{
    private float _mass;
    private Vector3 _inertiaTensor;
    private Vector3 _position;
    private Quaternion _rotation;

    /// <summary>
    /// Written by the setters of Position and Rotation. A direct write would not reach _position
    /// and _rotation.
    /// </summary>
    public Matrix4x4 LocalToWorld;

    public SolidBody(float mass)
    {
        Mass = mass;
        InertiaTensor = Vector3.One;
        _rotation = Quaternion.Identity;
        LocalToWorld = Matrix4x4.Identity;
    }

    /// <summary>In kg.</summary>
    public float Mass
    {
        readonly get => _mass;
        set
        {
            // Zero or a negative mass becomes Epsilon, so the inverse stays positive.
            _mass = MathF.Max(Constants.Epsilon, value);
            InvMass = _mass.GetFiniteInverse();
        }
    }

    public float InvMass { get; private set; }

    /// <summary>Around the body's own axes, in kg m².</summary>
    public Vector3 InertiaTensor
    {
        readonly get => _inertiaTensor;
        set
        {
            _inertiaTensor = value;
            InvInertiaTensor = new Vector3(value.X.GetFiniteInverse(), value.Y.GetFiniteInverse(), value.Z.GetFiniteInverse());
        }
    }

    public Vector3 InvInertiaTensor { get; private set; }

    public Vector3 Position
    {
        readonly get => _position;
        set
        {
            _position = value;
            LocalToWorld.SetPosition(value);
        }
    }

    public Quaternion Rotation
    {
        readonly get => _rotation;
        set
        {
            // Normalized first, since only a pure rotation lets PreMultiplyVector undo
            // PostMultiplyVector.
            _rotation = value.GetNormalized();
            LocalToWorld.SetRotation(_rotation);
        }
    }

    public readonly Vector3 GetVelocityOffset(Vector3 impulse) => InvMass * impulse;

    /// <summary>
    /// The inertia is given per body axis, so the impulse is turned into body axes, scaled there
    /// and turned back.
    /// </summary>
    public readonly Vector3 GetAngularVelocityOffset(Vector3 angularImpulse) =>
        LocalToWorld.PostMultiplyVector(Vector3.Scale(InvInertiaTensor, LocalToWorld.PreMultiplyVector(angularImpulse)));

    public readonly Vector3 GetVelocityOffsetAtPosition(Vector3 impulse, Vector3 velocityOffsetAnchor, Vector3 angularVelocityOffset) =>
        InvMass * impulse + Vector3.Cross(angularVelocityOffset, velocityOffsetAnchor);

    public readonly float GetImpulseToVelocityCoefficient(
        Vector3 impulseAnchor,
        Vector3 impulseVector,
        Vector3 velocityOffsetAnchor,
        Vector3 velocityOffsetVector
    )
    {
        Vector3 turn = GetAngularVelocityOffset(Vector3.Cross(impulseAnchor, impulseVector));
        // With mass 10, inertia (1, 1, 1), no rotation, both anchors (1, 0, 0) and both vectors
        // (0, 1, 0), the push gives 0.1 and the turn 1, so the result is 1.1.
        return Vector3.Dot(GetVelocityOffsetAtPosition(impulseVector, velocityOffsetAnchor, turn), velocityOffsetVector);
    }
}
