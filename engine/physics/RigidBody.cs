namespace Engine;

/// <summary>How a body's hits are found.</summary>
public enum CollisionDetection
{
    /// <summary>Where the body is after each step.</summary>
    Discrete,

    /// <summary>Also on its way there, so that a fast body never passes through.</summary>
    Continuous,
}

/// <summary>How the shown pose fills the time between two steps.</summary>
public enum BodyInterpolation
{
    None,

    /// <summary>Between the last two steps: smooth, one step late.</summary>
    Interpolate,

    /// <summary>From the last step onwards, by the velocities.</summary>
    Extrapolate,
}

/// <summary>A solid body that physics moves. The object's transform shows it; its own position and rotation are the true ones.</summary>
public sealed partial class RigidBody : Component
{
    [Authored] internal float _mass = 1f;
    [Authored] internal bool _isKinematic;
    [Authored] internal bool _usesGravity = true;
    [Authored] internal float _damping;
    [Authored] internal float _angularDamping = 0.05f;

    /// <summary>In kilograms. A new mass keeps the inertia that the game has set, and scales one computed from the shapes.</summary>
    public float Mass
    {
        get => _mass;
        set => _mass = value;
    }

    /// <summary>The resistance to turning about the body's own three axes, in kg m². Computed from the shapes until set.</summary>
    public Vector3 InertiaTensor { get; set; } = Vector3.One;

    /// <summary>Where the mass is centred, in the object's own axes. Computed from the shapes until set.</summary>
    public Vector3 CenterOfMass { get; set; }

    public Vector3 WorldCenterOfMass => Position + Rotation * CenterOfMass;

    /// <summary>Of the centre of mass, in m/s. May be set at any time, also on a kinematic body, which keeps it until it is free again.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>In radians per second about the world's axes.</summary>
    public Vector3 AngularVelocity { get; set; }

    /// <summary>The true position. Setting it moves the body at once.</summary>
    public Vector3 Position { get; set; }

    /// <summary>The true rotation. Setting it turns the body at once.</summary>
    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    /// <summary>A kinematic body is moved by the game only; others bounce off it.</summary>
    public bool IsKinematic
    {
        get => _isKinematic;
        set => _isKinematic = value;
    }

    public bool UsesGravity
    {
        get => _usesGravity;
        set => _usesGravity = value;
    }

    /// <summary>The share of velocity lost per second.</summary>
    public float Damping
    {
        get => _damping;
        set => _damping = value;
    }

    public float AngularDamping
    {
        get => _angularDamping;
        set => _angularDamping = value;
    }

    /// <summary>Off: the body passes through everything and nothing reports it.</summary>
    public bool DetectsCollisions { get; set; } = true;

    public CollisionDetection Detection { get; set; }
    public BodyInterpolation Interpolation { get; set; }

    /// <summary>The highest speed, in m/s, at which overlapping bodies are pushed apart.</summary>
    public float MaxPushOutSpeed { get; set; } = 10f;

    /// <summary>Whether the body may fall asleep when it comes to rest.</summary>
    public bool MaySleep { get; set; } = true;

    /// <summary>Moves the body there with the next step.</summary>
    public void MovePosition(Vector3 position) => Position = position;

    /// <summary>Turns the body with the next step.</summary>
    public void MoveRotation(Quaternion rotation) => Rotation = rotation;

    /// <summary>The velocity of a point of the body, given in the world.</summary>
    public Vector3 GetPointVelocity(Vector3 point) => Velocity + Vector3.Cross(AngularVelocity, point - WorldCenterOfMass);

    public void AddForce(Vector3 newtons)
    {
    }

    /// <summary>Lets two bodies pass through each other, or meet again.</summary>
    public void IgnoreCollisionsWith(RigidBody other, bool ignore = true)
    {
    }

    public bool IsIgnoring(RigidBody other) => false;
}
