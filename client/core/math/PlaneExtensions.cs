namespace Zorvik.Common;

public static class PlaneExtensions
{
    /// <summary>Keeps the normal at its length.</summary>
    public static void Set(this ref Plane plane, Vector3 normal, Vector3 point) => plane = new Plane(normal, -Vector3.Dot(normal, point));

    /// <summary>The point nearest to the origin, given a unit normal.</summary>
    public static Vector3 GetPseudoOrigin(this Plane plane) => plane.Normal * -plane.Distance;

    public static Vector3 GetClosestPlanePoint(this Plane plane, Vector3 inPoint) => plane.ClosestPoint(inPoint);

    /// <summary>Where the line of a ray meets the plane, also behind its origin. A ray along the plane gives its origin.</summary>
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
