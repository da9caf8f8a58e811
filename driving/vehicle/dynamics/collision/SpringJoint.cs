namespace Zorvik.Vehicle;

/// <summary>A spring with a damper that attaches a body to another body or to the world. Used for broken-off wheels.</summary>
public sealed class SpringJoint(IDynamics firstDynamics, IDynamics? secondDynamics) : IJoint
{
    // The first end is always at the first body's position.
    private IDynamics _firstDynamics = firstDynamics;

    private Vector3 _secondPosition;
    private float _bumpDamping;
    private float _reboundDamping;
    private float _stiffness;
    private float _emptyLength;
    private float _length;
    private float _damperVelocity;
    private bool _isBroken;
    private IDynamics? _secondDynamics = secondDynamics;
    private Vector3 _secondLocalAnchor;

    /// <summary>Always false, because nothing breaks the joint.</summary>
    public bool IsBroken => _isBroken;

    public IDynamics? SecondDynamics
    {
        get => _secondDynamics;
        set => _secondDynamics = value;
    }

    /// <summary>
    /// Attachment point in the local space of the second body, or in world space without a second body. If it is zero, <see cref="Initialize"/> uses
    /// the first body's position.
    /// </summary>
    public Vector3 SecondLocalAnchor
    {
        get => _secondLocalAnchor;
        set => _secondLocalAnchor = value;
    }

    /// <summary>Damping while the ends approach each other. <see cref="ReboundDamping"/> is used while they move apart.</summary>
    public float BumpDamping
    {
        get => _bumpDamping;
        set => _bumpDamping = MathF.Max(0f, value);
    }

    public float ReboundDamping
    {
        get => _reboundDamping;
        set => _reboundDamping = MathF.Max(0f, value);
    }

    /// <summary>In newtons per metre.</summary>
    public float Stiffness
    {
        get => _stiffness;
        set => _stiffness = MathF.Max(0f, value);
    }

    /// <summary>Length at which the spring has no force, in metres. Measured again when the joint is initialised.</summary>
    public float EmptyLength
    {
        get => _emptyLength;
        set => _emptyLength = MathF.Max(0f, value);
    }

    public float Damping => _damperVelocity < 0f ? _bumpDamping : _reboundDamping;
    public float DamperForce => -Damping * _damperVelocity;

    public void Initialize()
    {
        Clear();
        if (_secondLocalAnchor == Vector3.Zero)
        {
            _secondPosition = _firstDynamics.Position;
            _secondLocalAnchor = _secondDynamics is null
                ? _secondPosition
                : _secondDynamics.GetLocalVector(_secondPosition - _secondDynamics.Position);
            _emptyLength = 0f;
            return;
        }
        _secondPosition = _secondDynamics is null
            ? _secondLocalAnchor
            : _secondDynamics.Position + _secondDynamics.GetVector(_secondLocalAnchor);
        _emptyLength = Vector3.Distance(_secondPosition, _firstDynamics.Position);
    }

    public bool TryApplyImpulse(float deltaTime)
    {
        if (_isBroken)
            return false;
        Vector3 velocity = _firstDynamics.GetVelocityAtAnchor(Vector3.Zero);
        Vector3 secondAnchor = Vector3.Zero;
        if (_secondDynamics is not null)
        {
            secondAnchor = _secondDynamics.GetVector(_secondLocalAnchor);
            velocity -= _secondDynamics.GetVelocityAtAnchor(secondAnchor);
            _secondPosition = _secondDynamics.Position + secondAnchor;
        }
        Vector3 way = _firstDynamics.Position - _secondPosition;
        _length = way.Length;
        if (_length < Constants.Epsilon)
            return false;
        Vector3 direction = way / _length;
        _damperVelocity = Vector3.Dot(velocity, direction);
        Vector3 impulse = direction * ((DamperForce + _stiffness * (_emptyLength - _length)) * deltaTime);
        _firstDynamics.AddImpulseAtAnchor(impulse, Vector3.Zero, out _);
        _secondDynamics?.AddImpulseAtAnchor(-impulse, secondAnchor, out _);
        return true;
    }

    public void Clear()
    {
        _isBroken = false;
        _damperVelocity = 0f;
        _length = 0f;
    }

    public void Destroy()
    {
        _firstDynamics = null!;
        _secondDynamics = null;
    }
}
