namespace Zorvik.Vehicle;

/// <summary>A cylinder, the shape of broken-off wheels.</summary>
public sealed class CylinderGeometry : BaseGeometry
{
    private readonly Vector3 _direction;
    private float _radius;
    private float _extent;

    public CylinderGeometry(LiteDynamics dynamics, Axis axis, float radius, float extent)
        : base(dynamics)
    {
        Axis = axis;
        _direction = axis switch
        {
            Axis.Lateral => Vector3.Right,
            Axis.Vertical => Vector3.Up,
            Axis.Longitudinal => Vector3.Forward,
            _ => Vector3.Zero,
        };
        Radius = radius;
        Extent = extent;
    }

    public Axis Axis { get; }
    public float Radius
    {
        get => _radius;
        set => Set(ref _radius, value);
    }

    /// <summary>Half the cylinder's length.</summary>
    public float Extent
    {
        get => _extent;
        set => Set(ref _extent, value);
    }

    public override Vector3 ComputeInertiaTensor(float mass)
    {
        float along = mass * _radius.Square() / 2f;
        float across = mass * (_radius.Square() / 4f + _extent.Square() / 3f);
        return Axis == Axis.Count ? Vector3.Zero : across * (Vector3.One - _direction) + along * _direction;
    }

    /// <summary>Returns a point on the rim, or the centre of the cap for a direction along the axis.</summary>
    public override Vector3 GetLocalFarthestPoint(Vector3 localDirection)
    {
        if (Axis == Axis.Count)
            return Vector3.Zero;
        Vector3 outward = localDirection - _direction * Vector3.Dot(localDirection, _direction);
        return GetLocalSecondFarthestPoint(localDirection) + _radius * outward.Normalized;
    }

    /// <summary>Returns the centre of the cap on the side to which the direction points.</summary>
    public override Vector3 GetLocalSecondFarthestPoint(Vector3 localDirection) =>
        Maths.Sign(Vector3.Dot(localDirection, _direction)) * _extent * _direction;

    private void Set(ref float stored, float value)
    {
        value = MathF.Max(0f, value);
        if (stored == value)
            return;
        stored = value;
        Dynamics.UpdateInertiaTensor();
    }
}
