namespace Zorvik.Vehicle;

/// <summary>A box: the shape of broken-off body parts.</summary>
public sealed class BoxGeometry(LiteDynamics dynamics, Vector3 size) : BaseGeometry(dynamics)
{
    public Vector3 Size { get; } = size;

    public override void Destroy() { }
    public override Vector3 ComputeInertiaTensor(float mass) => default;
    public override Vector3 GetLocalFarthestPoint(Vector3 localDirection) => default;
    public override Vector3 GetLocalSecondFarthestPoint(Vector3 localDirection) => default;
}
