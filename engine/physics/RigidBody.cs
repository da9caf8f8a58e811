namespace Engine;

/// <summary>How the collisions of a body are detected.</summary>
public enum CollisionDetection
{
    /// <summary>Collisions are detected at the position after each step.</summary>
    Discrete,

    /// <summary>Collisions are also detected along the path, so that fast bodies can't pass through obstacles.</summary>
    Continuous,
}

/// <summary>How the visible pose is computed between two steps.</summary>
public enum BodyInterpolation
{
    None,

    /// <summary>Interpolates between the last two steps: smooth, but one step late.</summary>
    Interpolate,

    /// <summary>Extrapolates from the last step with the velocities.</summary>
    Extrapolate,
}

/// <summary>A solid body simulated by physics. Its position and rotation are exact, but its transform may be interpolated.</summary>
public sealed partial class RigidBody : Component
{
    private const float MinMass = 1e-6f;

    [Authored]
    internal float _mass = 1f;

    [Authored]
    internal bool _isKinematic;

    [Authored]
    internal bool _usesGravity = true;

    /// <summary>Fraction of the velocity lost per second.</summary>
    [Authored]
    internal float _damping;

    [Authored]
    internal float _angularDamping = 0.05f;

    [Authored]
    internal float _maxPushOutSpeed = 10f;

    [Authored]
    internal bool _detectsCollisions = true;

    [Authored]
    internal bool _maySleep = true;

    [Authored]
    internal CollisionDetection _detection;

    [Authored]
    internal BodyInterpolation _interpolation;

    [Authored]
    internal bool _hasOwnInertia;

    [Authored]
    internal bool _hasOwnCenter;

    [Authored]
    internal Vector3 _inertia = Vector3.One;

    [Authored]
    internal Vector3 _centerOfMass;

    private Vector3 _position;
    private Vector3 _velocity;
    private Vector3 _angularVelocity;
    private Quaternion _rotation = Quaternion.Identity;
    private HashSet<RigidBody>? _ignored;

    /// <summary>The mass in kilograms. Changing it scales the inertia, unless the game has set the inertia.</summary>
    public float Mass
    {
        get => _mass;
        set
        {
            value = MathF.Max(value, MinMass);
            if (_mass == value)
                return;
            if (!_hasOwnInertia)
                _inertia *= value / _mass;
            _mass = value;
            PushMass();
        }
    }

    /// <summary>Moments of inertia about the body's own axes, in kg m². Computed from the shapes unless set.</summary>
    public Vector3 InertiaTensor
    {
        get
        {
            UpdateMass();
            return _inertia;
        }
        set
        {
            _inertia = Vector3.Max(value, new Vector3(MinMass, MinMass, MinMass));
            _hasOwnInertia = true;
            PushMass();
        }
    }

    /// <summary>The centre of mass in local space. Computed from the shapes unless set.</summary>
    public Vector3 CenterOfMass
    {
        get
        {
            UpdateMass();
            return _centerOfMass;
        }
        set
        {
            _hasOwnCenter = true;
            MoveCenter(value);
        }
    }

    public Vector3 WorldCenterOfMass => Position + Rotation * CenterOfMass;

    /// <summary>Velocity of the centre of mass, in m/s. While the body is kinematic, the velocity is stored but doesn't move it.</summary>
    public Vector3 Velocity
    {
        get => _velocity;
        set
        {
            _velocity = value;
            PushVelocities();
        }
    }

    /// <summary>Angular velocity about the world axes, in radians per second.</summary>
    public Vector3 AngularVelocity
    {
        get => _angularVelocity;
        set
        {
            _angularVelocity = value;
            PushVelocities();
        }
    }

    /// <summary>The exact position. Setting it moves the body immediately.</summary>
    public Vector3 Position
    {
        get
        {
            FollowTransform();
            return _position;
        }
        set
        {
            FollowTransform();
            Place(value, _rotation);
        }
    }

    /// <summary>The exact rotation. Setting it rotates the body immediately.</summary>
    public Quaternion Rotation
    {
        get
        {
            FollowTransform();
            return _rotation;
        }
        set
        {
            FollowTransform();
            Place(_position, value.Normalized);
        }
    }

    /// <summary>Sets position and rotation together, which is faster than setting one after the other.</summary>
    public void SetPositionAndRotation(Vector3 position, Quaternion rotation)
    {
        FollowTransform();
        Place(position, rotation.Normalized);
    }

    /// <summary>Whether only the game moves the body. Other bodies still bounce off it.</summary>
    public bool IsKinematic
    {
        get => _isKinematic;
        set
        {
            if (_isKinematic == value)
                return;
            _isKinematic = value;
            PushMotionType();
        }
    }

    public bool UsesGravity
    {
        get => _usesGravity;
        set
        {
            _usesGravity = value;
            WakeUp();
        }
    }

    /// <summary>Fraction of the angular velocity lost per second.</summary>
    public float AngularDamping
    {
        get => _angularDamping;
        set => _angularDamping = MathF.Max(0f, value);
    }

    /// <summary>Whether the body collides. If not, it passes through everything and no contacts are reported.</summary>
    public bool DetectsCollisions
    {
        get => _detectsCollisions;
        set
        {
            if (_detectsCollisions == value)
                return;
            _detectsCollisions = value;
            ClearContacts();
        }
    }

    public CollisionDetection Detection
    {
        get => _detection;
        set => _detection = value;
    }

    public BodyInterpolation Interpolation
    {
        get => _interpolation;
        set => _interpolation = value;
    }

    /// <summary>Maximum speed, in m/s, at which overlapping bodies are pushed apart.</summary>
    public float MaxPushOutSpeed
    {
        get => _maxPushOutSpeed;
        set => _maxPushOutSpeed = MathF.Max(0f, value);
    }

    /// <summary>Whether the body may be deactivated when it comes to rest.</summary>
    public bool MaySleep
    {
        get => _maySleep;
        set
        {
            _maySleep = value;
            PushSleep();
        }
    }

    /// <summary>Whether the body is at rest, and therefore isn't simulated until something touches it.</summary>
    public bool IsSleeping => _jitter is { IsActive: false };

    /// <summary>Disables or enables collisions between two bodies.</summary>
    public void IgnoreCollisionsWith(RigidBody other, bool ignore = true)
    {
        bool changed = ignore ? (_ignored ??= []).Add(other) : _ignored?.Remove(other) ?? false;
        if (ignore)
            (other._ignored ??= []).Add(this);
        else
            other._ignored?.Remove(this);
        if (!changed)
            return;
        ClearContacts();
        other.ClearContacts();
    }

    public bool IsIgnoring(RigidBody other) => _ignored is not null && _ignored.Contains(other);
}
