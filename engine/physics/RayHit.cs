namespace Engine;

/// <summary>The first hit of a ray.</summary>
public struct RayHit
{
    public Vector3 Point;

    /// <summary>The normal of the surface, of unit length and facing the ray.</summary>
    public Vector3 Normal;

    public float Distance;
    public Collider Collider;

    /// <summary>Index of the triangle in the mesh; -1 for other shapes.</summary>
    public int Triangle;
}
