namespace Zorvik.Vehicle;

/// <summary>A spring with a damper between a body and a point of another, or of the world. Torn-off wheels hang on one.</summary>
public sealed class SpringJoint(IDynamics firstDynamics, IDynamics? secondDynamics) : IJoint
{
    // The first end is always the first body's position.
    private IDynamics _firstDynamics = firstDynamics;

    private Vector3 _secondPosition;
    private float _bumpDamping, _reboundDamping;
    private float _stiffness, _emptyLength, _length;
    private float _damperVelocity;

    /// <summary>A broken joint does nothing until it is set up again.</summary>
    public bool IsBroken { get; private set; }

    public IDynamics? SecondDynamics { get; set; } = secondDynamics;

    /// <summary>In the second body's axes; a point of the world without one. Zero starts where the first body is.</summary>
    public Vector3 SecondLocalAnchor { get; set; }

    /// <summary>While the ends come nearer, and while they part.</summary>
    public float BumpDamping { get => _bumpDamping; set => _bumpDamping = MathF.Max(0f, value); }
    public float ReboundDamping { get => _reboundDamping; set => _reboundDamping = MathF.Max(0f, value); }

    /// <summary>In newtons per metre.</summary>
    public float Stiffness { get => _stiffness; set => _stiffness = MathF.Max(0f, value); }

    /// <summary>In metres. Setting the joint up measures it anew.</summary>
    public float EmptyLength { get => _emptyLength; set => _emptyLength = MathF.Max(0f, value); }

    public float Damping => _damperVelocity < 0f ? _bumpDamping : _reboundDamping;
    public float DamperForce => -Damping * _damperVelocity;

    public void Initialize()
    {
        Clear();
        if (SecondLocalAnchor == Vector3.Zero)
        {
            _secondPosition = _firstDynamics.Position;
            SecondLocalAnchor = SecondDynamics is null
                ? _secondPosition
                : SecondDynamics.GetLocalVector(_secondPosition - SecondDynamics.Position);
            _emptyLength = 0f;
            return;
        }
        _secondPosition = SecondDynamics is null
            ? SecondLocalAnchor
            : SecondDynamics.Position + SecondDynamics.GetVector(SecondLocalAnchor);
        _emptyLength = Vector3.Distance(_secondPosition, _firstDynamics.Position);
    }

    public bool TryApplyImpulse(float deltaTime)
    {
        if (IsBroken) return false;
        Vector3 velocity = _firstDynamics.GetVelocityAtAnchor(Vector3.Zero), secondAnchor = Vector3.Zero;
        if (SecondDynamics is not null)
        {
            secondAnchor = SecondDynamics.GetVector(SecondLocalAnchor);
            velocity -= SecondDynamics.GetVelocityAtAnchor(secondAnchor);
            _secondPosition = SecondDynamics.Position + secondAnchor;
        }
        Vector3 way = _firstDynamics.Position - _secondPosition;
        _length = way.Length;
        if (_length < Constants.Epsilon) return false;
        Vector3 direction = way / _length;
        _damperVelocity = Vector3.Dot(velocity, direction);
        Vector3 impulse = direction * ((DamperForce + _stiffness * (_emptyLength - _length)) * deltaTime);
        _firstDynamics.AddImpulseAtAnchor(impulse, Vector3.Zero, out _);
        SecondDynamics?.AddImpulseAtAnchor(-impulse, secondAnchor, out _);
        return true;
    }

    public void Clear()
    {
        IsBroken = false;
        _damperVelocity = _length = 0f;
    }

    public void Destroy()
    {
        _firstDynamics = null!;
        SecondDynamics = null;
    }
}
