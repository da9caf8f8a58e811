namespace Zorvik.Vehicle;

/// <summary>A box, the shape of broken-off body parts.</summary>
public sealed class BoxGeometry(LiteDynamics dynamics, Vector3 size) : BaseGeometry(dynamics)
{
    /// <summary>
    /// Components of a direction below this value count as 0. Otherwise, nearly every direction would point to a corner of the box, not to an edge or
    /// a side.
    /// </summary>
    public static float SecondFarthestPointEmpiricalThreshold = 0.1f;

    private readonly Vector3 _extents = size * 0.5f;

    public Vector3 Size { get; } = size;

    public override Vector3 ComputeInertiaTensor(float mass)
    {
        Vector3 square = Size.Square();
        return mass / 12f * new Vector3(square.Y + square.Z, square.X + square.Z, square.X + square.Y);
    }

    public override Vector3 GetLocalFarthestPoint(Vector3 localDirection) =>
        new(
            Maths.Sign(localDirection.X) * _extents.X,
            Maths.Sign(localDirection.Y) * _extents.Y,
            Maths.Sign(localDirection.Z) * _extents.Z
        );

    /// <summary>
    /// Returns the centre of the edge in this direction. For a corner or a side, returns the point where the direction leaves the box.
    /// </summary>
    public override Vector3 GetLocalSecondFarthestPoint(Vector3 localDirection)
    {
        bool x = MathF.Abs(localDirection.X) >= SecondFarthestPointEmpiricalThreshold;
        bool y = MathF.Abs(localDirection.Y) >= SecondFarthestPointEmpiricalThreshold;
        bool z = MathF.Abs(localDirection.Z) >= SecondFarthestPointEmpiricalThreshold;
        bool isEdge = x ? y != z : y && z;
        if (!isEdge)
            return GetLocalIntersectionPoint(localDirection);
        Vector3 corner = GetLocalFarthestPoint(localDirection);
        return new Vector3(x ? corner.X : 0f, y ? corner.Y : 0f, z ? corner.Z : 0f);
    }

    /// <summary>Returns the point where a ray from the centre leaves the box.</summary>
    public Vector3 GetLocalIntersectionPoint(Vector3 localDirection)
    {
        float length = MathF.Min(
            GetLength(_extents.X, localDirection.X),
            MathF.Min(GetLength(_extents.Y, localDirection.Y), GetLength(_extents.Z, localDirection.Z))
        );
        return length * localDirection;

        static float GetLength(float extent, float direction) =>
            MathF.Abs(direction) > Constants.Epsilon ? extent / MathF.Abs(direction) : float.MaxValue;
    }
}
