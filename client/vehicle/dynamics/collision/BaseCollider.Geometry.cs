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
            Maths.Sign(localDirection.Z) * extents.Z * scale.Z);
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
            if (localDirection[i] != 0f) length = MathF.Min(length, MathF.Abs(extents[i] / localDirection[i]));
        return length == float.MaxValue ? Vector3.Zero : localDirection * length;
    }

    public bool IsOverlapping(Dynamics opponentDynamics, out Vector3 localOffset, out Vector3 localOverlappingCoefficient) =>
        IsOverlapping(in Dynamics.LocalToWorld, Vector3.One, in opponentDynamics.LocalToWorld, opponentDynamics.Collider, Vector3.One,
            out localOffset, out localOverlappingCoefficient);

    /// <summary>
    /// For each axis of this vehicle: the gap if both are separate along it, otherwise the covered fraction of this vehicle's box, with the sign of
    /// the side.
    /// </summary>
    public bool IsOverlapping(in Matrix4x4 localToWorld, Vector3 scale, in Matrix4x4 opponentLocalToWorld, BaseCollider opponentCollider,
        Vector3 opponentScale, out Vector3 localOffset, out Vector3 localOverlappingCoefficient)
    {
        bool x = IsOverlapping(in localToWorld, scale, in opponentLocalToWorld, opponentCollider, opponentScale, Axis.Lateral,
            out float offsetX, out float coefficientX);
        bool y = IsOverlapping(in localToWorld, scale, in opponentLocalToWorld, opponentCollider, opponentScale, Axis.Vertical,
            out float offsetY, out float coefficientY);
        bool z = IsOverlapping(in localToWorld, scale, in opponentLocalToWorld, opponentCollider, opponentScale, Axis.Longitudinal,
            out float offsetZ, out float coefficientZ);
        localOffset = new Vector3(offsetX, offsetY, offsetZ);
        localOverlappingCoefficient = new Vector3(coefficientX, coefficientY, coefficientZ);
        return x && y && z;
    }

    public bool IsOverlapping(in Matrix4x4 localToWorld, Vector3 scale, in Matrix4x4 opponentLocalToWorld, BaseCollider opponentCollider,
        Vector3 opponentScale, Axis axis, out float localOffset, out float localOverlappingCoefficient)
    {
        localOffset = localOverlappingCoefficient = 0f;
        Vector3 direction = localToWorld.GetAxis(axis), position = localToWorld.GetPosition();
        float extent = LocalBounds.Extents[(int)axis] * scale[(int)axis], size = extent * 2f;
        Vector3 corner = opponentCollider.GetLocalFarthestPosition(opponentLocalToWorld.PreMultiplyVector(direction), opponentScale);
        float high = Vector3.Dot(opponentLocalToWorld.PostMultiplyPoint3x4(corner) - position, direction);
        if (high > extent)
        {
            // The nearest corner is the opposite one.
            float low = Vector3.Dot(opponentLocalToWorld.PostMultiplyPoint3x4(-corner) - position, direction);
            if (low > extent) localOffset = low - extent;
            else localOverlappingCoefficient = low <= -extent ? 1f : (extent - low) / size;
        }
        else if (high <= -extent)
        {
            localOffset = high + extent;
        }
        else
        {
            localOverlappingCoefficient = -(high + extent) / size;
        }
        return localOverlappingCoefficient != 0f;
    }

    /// <summary>Returns the distance of the vehicle from a plane, or 0 if it intersects the plane.</summary>
    /// <param name="directionSign">1 measures along the plane's normal, -1 against it.</param>
    /// <param name="signedFrontDistance">Distance of the vehicle's foremost point.</param>
    public virtual float GetSignedMinDistance(Plane plane, float directionSign, out float signedFrontDistance) =>
        signedFrontDistance = plane.GetDistanceToPoint(Dynamics.Position) * directionSign;
}
