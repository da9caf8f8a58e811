namespace Zorvik.Vehicle;

/// <summary>A cylinder: the shape of broken-off wheels.</summary>
public sealed class CylinderGeometry(LiteDynamics dynamics, Axis axis, float radius, float extent) : BaseGeometry(dynamics)
{
    public Axis Axis { get; } = axis;
    public float Radius { get; set; } = radius;

    /// <summary>Half the length.</summary>
    public float Extent { get; set; } = extent;

    public override void Destroy() { }
    public override Vector3 ComputeInertiaTensor(float mass) => default;
    public override Vector3 GetLocalFarthestPoint(Vector3 localDirection) => default;
    public override Vector3 GetLocalSecondFarthestPoint(Vector3 localDirection) => default;
}
