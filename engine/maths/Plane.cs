namespace Engine;

/// <summary>The points p with dot(normal, p) + distance = 0.</summary>
public struct Plane
{
    public Vector3 Normal;
    public float Distance;

    public Plane(Vector3 normal, float distance)
    {
        Normal = normal;
        Distance = distance;
    }

    public Plane(Vector3 normal, Vector3 point)
    {
        Normal = normal.Normalized;
        Distance = -Vector3.Dot(Normal, point);
    }

    public Plane(Vector3 a, Vector3 b, Vector3 c)
        : this(Vector3.Cross(b - a, c - a), a) { }

    public readonly float GetDistanceToPoint(Vector3 point) => Vector3.Dot(Normal, point) + Distance;

    public readonly bool GetSide(Vector3 point) => GetDistanceToPoint(point) > 0f;

    public readonly Vector3 ClosestPoint(Vector3 point) => point - Normal * GetDistanceToPoint(point);

    /// <summary>Returns whether a ray hits the plane.</summary>
    /// <param name="distance">Distance along the ray; 0 if the ray is parallel to the plane, negative if the plane is behind the ray.</param>
    public readonly bool RayCast(Ray ray, out float distance)
    {
        float slope = Vector3.Dot(ray.Direction, Normal);
        if (Maths.Approximately(slope, 0f))
        {
            distance = 0f;
            return false;
        }
        distance = (-Vector3.Dot(ray.Origin, Normal) - Distance) / slope;
        return distance > 0f;
    }
}

/// <summary>A ray with a direction of unit length.</summary>
public struct Ray(Vector3 origin, Vector3 direction)
{
    public Vector3 Origin = origin;
    public Vector3 Direction = direction.Normalized;

    public readonly Vector3 GetPoint(float distance) => Origin + Direction * distance;
}
