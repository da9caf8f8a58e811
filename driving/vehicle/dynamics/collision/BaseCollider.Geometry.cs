using System.Runtime.Intrinsics;

namespace Zorvik.Vehicle;

/// <summary>Extent of the vehicle's box, and overlaps with others. The box is treated as centred on the vehicle's origin.</summary>
public partial class BaseCollider
{
    public Vector3 GetLocalFarthestPosition(Vector3 localDirection, Vector3 scale)
    {
        Vector3 extents = LocalBounds.Extents;
        return new Vector3(
            Maths.Sign(localDirection.X) * extents.X * scale.X,
            Maths.Sign(localDirection.Y) * extents.Y * scale.Y,
            Maths.Sign(localDirection.Z) * extents.Z * scale.Z
        );
    }

    public Vector3 GetFarthestPosition(Vector3 direction, in Matrix4x4 localToWorld, Vector3 scale) =>
        localToWorld.PostMultiplyPoint3x4(GetLocalFarthestPosition(localToWorld.PreMultiplyVector(direction), scale));

    public Vector3 GetFarthestPosition(Vector3 direction) => GetFarthestPosition(direction, in Dynamics.LocalToWorld, Vector3.One);

    /// <summary>Returns the point where a ray from the origin leaves the box, or zero for a zero direction.</summary>
    public Vector3 GetLocalProjectionPosition(Vector3 localDirection)
    {
        Vector3 extents = LocalBounds.Extents;
        float length = float.MaxValue;
        for (int i = 0; i < 3; i++)
            if (localDirection[i] != 0f)
                length = MathF.Min(length, MathF.Abs(extents[i] / localDirection[i]));
        return length == float.MaxValue ? Vector3.Zero : localDirection * length;
    }

    public bool IsOverlapping(Dynamics opponentDynamics, out Vector3 localOffset, out Vector3 localOverlappingCoefficient) =>
        IsOverlapping(
            in Dynamics.LocalToWorld,
            Vector3.One,
            in opponentDynamics.LocalToWorld,
            opponentDynamics.Collider,
            Vector3.One,
            out localOffset,
            out localOverlappingCoefficient
        );

    /// <summary>Returns whether the boxes of two vehicles overlap.</summary>
    /// <param name="localOffset">
    /// Gap between the boxes along each axis of this vehicle. Positive if the opponent is to the right, above or in front.
    /// </param>
    /// <param name="localOverlappingCoefficient">
    /// How far the opponent reaches into this vehicle's box along each axis, as a fraction of the box's size. Positive from the right, the top or the
    /// front, negative from the opposite side.
    /// </param>
    public bool IsOverlapping(
        in Matrix4x4 localToWorld,
        Vector3 scale,
        in Matrix4x4 opponentLocalToWorld,
        BaseCollider opponentCollider,
        Vector3 opponentScale,
        out Vector3 localOffset,
        out Vector3 localOverlappingCoefficient
    )
    {
        Vector3 extents = Vector3.Scale(LocalBounds.Extents, scale);
        (Vector128<float> low, Vector128<float> high) = GetRange(
            in localToWorld,
            in opponentLocalToWorld,
            Vector3.Scale(opponentCollider.LocalBounds.Extents, opponentScale)
        );
        (float offsetX, float coefficientX) = Compare(low[0], high[0], extents.X);
        (float offsetY, float coefficientY) = Compare(low[1], high[1], extents.Y);
        (float offsetZ, float coefficientZ) = Compare(low[2], high[2], extents.Z);
        localOffset = new Vector3(offsetX, offsetY, offsetZ);
        localOverlappingCoefficient = new Vector3(coefficientX, coefficientY, coefficientZ);
        return coefficientX != 0f && coefficientY != 0f && coefficientZ != 0f;
    }

    /// <summary>
    /// Returns the range that a box covers along each axis of this vehicle. Computes the axes in parallel, because this runs for all pairs of
    /// vehicles in each step.
    /// </summary>
    private static (Vector128<float> Low, Vector128<float> High) GetRange(in Matrix4x4 own, in Matrix4x4 box, Vector3 extents)
    {
        // The components of the vehicle's axes. Each lane belongs to one axis.
        Vector128<float> x = Vector128.Create(own.M00, own.M01, own.M02, 0f);
        Vector128<float> y = Vector128.Create(own.M10, own.M11, own.M12, 0f);
        Vector128<float> z = Vector128.Create(own.M20, own.M21, own.M22, 0f);

        // Offset from the centre of the box to its farthest corner along each axis. The nearest corner is opposite.
        Vector128<float> right = GetSide(x * box.M00 + y * box.M10 + z * box.M20, extents.X);
        Vector128<float> up = GetSide(x * box.M01 + y * box.M11 + z * box.M21, extents.Y);
        Vector128<float> forward = GetSide(x * box.M02 + y * box.M12 + z * box.M22, extents.Z);
        Vector128<float> cornerX = right * box.M00 + up * box.M01 + forward * box.M02;
        Vector128<float> cornerY = right * box.M10 + up * box.M11 + forward * box.M12;
        Vector128<float> cornerZ = right * box.M20 + up * box.M21 + forward * box.M22;

        Vector128<float> boxX = Vector128.Create(box.M03);
        Vector128<float> boxY = Vector128.Create(box.M13);
        Vector128<float> boxZ = Vector128.Create(box.M23);
        Vector128<float> ownX = Vector128.Create(own.M03);
        Vector128<float> ownY = Vector128.Create(own.M13);
        Vector128<float> ownZ = Vector128.Create(own.M23);
        return (
            (boxX - cornerX - ownX) * x + (boxY - cornerY - ownY) * y + (boxZ - cornerZ - ownZ) * z,
            (boxX + cornerX - ownX) * x + (boxY + cornerY - ownY) * y + (boxZ + cornerZ - ownZ) * z
        );

        static Vector128<float> GetSide(Vector128<float> direction, float extent) =>
            Vector128.ConditionalSelect(
                Vector128.LessThan(direction, Vector128<float>.Zero),
                Vector128.Create(-extent),
                Vector128.Create(extent)
            );
    }

    /// <summary>Returns the gap and the overlap of two boxes along one axis. At least one of them is 0.</summary>
    private static (float Offset, float Coefficient) Compare(float low, float high, float extent)
    {
        float size = extent * 2f;
        if (high > extent)
        {
            if (low > extent)
                return (low - extent, 0f);
            return (0f, low <= -extent ? 1f : (extent - low) / size);
        }
        if (high <= -extent)
            return (high + extent, 0f);
        return (0f, -(high + extent) / size);
    }

    /// <summary>
    /// Returns the distance of the vehicle from a plane. Cars measure from their body, and return 0 while the body crosses the plane.
    /// </summary>
    /// <param name="directionSign">1 measures along the plane's normal, -1 against it.</param>
    /// <param name="signedFrontDistance">Distance of the vehicle's farthest point in this direction.</param>
    public virtual float GetSignedMinDistance(Plane plane, float directionSign, out float signedFrontDistance) =>
        signedFrontDistance = plane.GetDistanceToPoint(Dynamics.Position) * directionSign;
}
