namespace Engine;

/// <summary>How a body's hits are found.</summary>
public enum CollisionDetection
{
    /// <summary>Hits are found where the body is after each step.</summary>
    Discrete,

    /// <summary>Hits are also found on the body's way there, so that a fast one never passes through.</summary>
    Continuous,
}

/// <summary>How the shown pose fills the time between two steps.</summary>
public enum BodyInterpolation
{
    None,

    /// <summary>The pose lies between the last two steps: smooth, one step late.</summary>
    Interpolate,

    /// <summary>The pose goes on from the last step, by the velocities.</summary>
    Extrapolate,
}

/// <summary>A solid body that physics moves. The object's transform shows it; its own position and rotation are the true ones.</summary>
public sealed partial class RigidBody : Component
{
    private const float MinMass = 1e-6f;

    [Authored] internal float _mass = 1f;
    [Authored] internal bool _isKinematic;
    [Authored] internal bool _usesGravity = true;

    /// <summary>The share of velocity lost per second.</summary>
    [Authored] internal float _damping;
    [Authored] internal float _angularDamping = 0.05f;
    [Authored] internal float _maxPushOutSpeed = 10f;
    [Authored] internal bool _detectsCollisions = true, _maySleep = true;
    [Authored] internal CollisionDetection _detection;
    [Authored] internal BodyInterpolation _interpolation;
    [Authored] internal bool _hasOwnInertia, _hasOwnCenter;
    [Authored] internal Vector3 _inertia = Vector3.One, _centerOfMass;

    private Vector3 _position, _velocity, _angularVelocity;
    private Quaternion _rotation = Quaternion.Identity;
    private HashSet<RigidBody>? _ignored;

    /// <summary>The mass in kilograms. A new one keeps the inertia that the game has set, and scales one that came from the shapes.</summary>
    public float Mass
    {
        get => _mass;
        set
        {
            value = MathF.Max(value, MinMass);
            if (_mass == value) return;
            if (!_hasOwnInertia) _inertia *= value / _mass;
            _mass = value;
            PushMass();
        }
    }

    /// <summary>The resistance to turning about the body's own three axes, in kg m². Comes from the shapes until set.</summary>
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

    /// <summary>The centre of the mass, in the object's own axes. Comes from the shapes until set.</summary>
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

    /// <summary>How fast the centre of mass moves, in m/s. May be set at any time; a kinematic body keeps it until it is free again.</summary>
    public Vector3 Velocity
    {
        get => _velocity;
        set
        {
            _velocity = value;
            PushVelocities();
        }
    }

    /// <summary>How fast the body turns about the world's axes, in radians per second.</summary>
    public Vector3 AngularVelocity
    {
        get => _angularVelocity;
        set
        {
            _angularVelocity = value;
            PushVelocities();
        }
    }

    /// <summary>The true position. Setting it moves the body at once.</summary>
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

    /// <summary>The true rotation. Setting it turns the body at once.</summary>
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

    /// <summary>Cheaper than one after the other: each time the body looks anew who is near.</summary>
    public void SetPositionAndRotation(Vector3 position, Quaternion rotation)
    {
        FollowTransform();
        Place(position, rotation.Normalized);
    }

    /// <summary>A kinematic body is moved by the game only; others bounce off it.</summary>
    public bool IsKinematic
    {
        get => _isKinematic;
        set
        {
            if (_isKinematic == value) return;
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

    /// <summary>The share of the turning that is lost per second.</summary>
    public float AngularDamping
    {
        get => _angularDamping;
        set => _angularDamping = MathF.Max(0f, value);
    }

    /// <summary>The body meets others. Off, it passes through everything and nothing reports it.</summary>
    public bool DetectsCollisions
    {
        get => _detectsCollisions;
        set
        {
            if (_detectsCollisions == value) return;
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

    /// <summary>The highest speed, in m/s, at which overlapping bodies are pushed apart.</summary>
    public float MaxPushOutSpeed
    {
        get => _maxPushOutSpeed;
        set => _maxPushOutSpeed = MathF.Max(0f, value);
    }

    /// <summary>Whether the body may fall asleep when it has come to rest.</summary>
    public bool MaySleep
    {
        get => _maySleep;
        set
        {
            _maySleep = value;
            PushSleep();
        }
    }

    /// <summary>The body is at rest: it costs nothing until something touches it.</summary>
    public bool IsSleeping => _jitter is { IsActive: false };

    /// <summary>Lets two bodies pass through each other, or meet again.</summary>
    public void IgnoreCollisionsWith(RigidBody other, bool ignore = true)
    {
        bool changed = ignore ? (_ignored ??= []).Add(other) : _ignored?.Remove(other) ?? false;
        if (ignore) (other._ignored ??= []).Add(this);
        else other._ignored?.Remove(this);
        if (!changed) return;
        ClearContacts();
        other.ClearContacts();
    }

    public bool IsIgnoring(RigidBody other) => _ignored is not null && _ignored.Contains(other);
}
