namespace Zorvik.Common;

public static class PlaneExtensions
{
    /// <summary>Sets the plane from its normal and a point on it. The normal isn't normalized.</summary>
    public static void Set(this ref Plane plane, Vector3 normal, Vector3 point) => plane = new Plane(normal, -Vector3.Dot(normal, point));

    /// <summary>Returns the point that is nearest to the origin. The normal must have unit length.</summary>
    public static Vector3 GetPseudoOrigin(this Plane plane) => plane.Normal * -plane.Distance;

    public static Vector3 GetClosestPlanePoint(this Plane plane, Vector3 inPoint) => plane.ClosestPoint(inPoint);

    /// <summary>
    /// Returns the point where the ray's line meets the plane, or the ray's origin if they are parallel. `rayTouched` is true only if the point lies
    /// in front of the origin.
    /// </summary>
    public static Vector3 GetProjectedPoint(this Plane plane, Ray ray, out bool rayTouched)
    {
        rayTouched = plane.RayCast(ray, out float distance);
        return ray.GetPoint(distance);
    }

    public static Plane ComputeNormalized(this Plane plane)
    {
        float length = plane.Normal.Length;
        return new Plane(plane.Normal / length, plane.Distance / length);
    }
}
