namespace Zorvik.Vehicle;

/// <summary>The vehicle as a solid body: mass, inertia and weight.</summary>
public abstract partial class Dynamics
{
    private SolidBody _body = new(mass: 1f);

    private Vector3 _inertiaTensorSize = Vector3.One;
    private Vector3 _localCenterOfMass;
    private Vector3 _weightImpulse;
    private float _extraGravityCoefficient;
    private float _extraAccelerationCoefficient;
    private float _antiPitchCoefficient;
    private float _antiRollCoefficient;

    /// <summary>In kg.</summary>
    public float Mass
    {
        get => _body.Mass;
        set
        {
            _body.Mass = value;
            UpdateWeightImpulse();
            UpdateInertiaTensor();
            TryUpdateRigidBodyInertia();
        }
    }

    public float InvMass => _body.InvMass;

    /// <summary>Around the vehicle's own axes, in kg m².</summary>
    public Vector3 InertiaTensor
    {
        get => _body.InertiaTensor;
        set
        {
            _body.InertiaTensor = value;
            UpdateInertiaTensorSize();
            if (_rigidbody is not null)
                UpdateRigidBodyInertiaTensor();
        }
    }

    public Vector3 InvInertiaTensor => _body.InvInertiaTensor;

    /// <summary>Size of a solid box with this mass and inertia, in metres. NaN if there is no such box.</summary>
    public Vector3 InertiaTensorSize
    {
        get => _inertiaTensorSize;
        set
        {
            _inertiaTensorSize = value;
            UpdateInertiaTensor();
        }
    }

    /// <summary>Centre of mass in the vehicle's axes. The rigid body's centre of mass follows, except for its height.</summary>
    public Vector3 LocalCenterOfMass
    {
        get => _localCenterOfMass;
        set
        {
            _localCenterOfMass = value;
            if (_rigidbody is null)
                return;
            _rigidbody.CenterOfMass = new Vector3(value.X, _rigidbody.CenterOfMass.Y, value.Z);
            UpdateRigidBodyInertiaTensor();
        }
    }

    /// <summary>Offset from the vehicle's origin to its centre of mass, in world space.</summary>
    public Vector3 CenterOfMass => GetVector(_localCenterOfMass);

    /// <summary>Bounds of the collider.</summary>
    public Bounds LocalBounds { get; private set; }

    /// <summary>Additional weight without additional mass, as a fraction of the normal weight.</summary>
    public float ExtraGravityCoefficient
    {
        get => _extraGravityCoefficient;
        set
        {
            value = MathF.Max(0f, value);
            if (_extraGravityCoefficient == value)
                return;
            _extraGravityCoefficient = value;
            UpdateWeightImpulse();
        }
    }

    /// <summary>
    /// Additional acceleration, as a fraction of the usual acceleration: 0.5 means 50 % more, and -1 means no acceleration. Has no effect on cars
    /// whose engine and tyres are simulated.
    /// </summary>
    public float ExtraAccelerationCoefficient
    {
        get => _extraAccelerationCoefficient;
        set => _extraAccelerationCoefficient = MathF.Max(-1f, value);
    }

    /// <summary>Fraction by which the pitch and roll from the tyres are reduced, at most 1.</summary>
    public float AntiPitchCoefficient
    {
        get => _antiPitchCoefficient;
        set => _antiPitchCoefficient = MathF.Min(1f, value);
    }

    public float AntiRollCoefficient
    {
        get => _antiRollCoefficient;
        set => _antiRollCoefficient = MathF.Min(1f, value);
    }

    public Vector3 Weight => _body.Mass * (1f + _extraGravityCoefficient) * Physics.Gravity;
    public Vector3 ExtraWeight => _body.Mass * _extraGravityCoefficient * Physics.Gravity;

    /// <summary>The impulse of the weight during one step.</summary>
    public Vector3 WeightImpulse => _weightImpulse;

    public virtual void UpdateWeightImpulse() => _weightImpulse = Weight * _timeStep;

    public void UpdateInertiaTensor()
    {
        Vector3 square = _inertiaTensorSize.Square();
        InertiaTensor = _body.Mass / 12f * new Vector3(square.Y + square.Z, square.X + square.Z, square.X + square.Y);
    }

    public void UpdateInertiaTensorSize()
    {
        Vector3 i = _body.InertiaTensor;
        var sides = new Vector3(MathF.Sqrt(i.Y - i.X + i.Z), MathF.Sqrt(i.X - i.Y + i.Z), MathF.Sqrt(i.X + i.Y - i.Z));
        _inertiaTensorSize = MathF.Sqrt(6f * _body.InvMass) * sides;
    }
}
