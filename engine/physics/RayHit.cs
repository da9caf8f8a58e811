namespace Engine;

/// <summary>The first thing that a ray met.</summary>
public struct RayHit
{
    public Vector3 Point;

    /// <summary>The direction of the surface that was hit: of unit length, facing the ray.</summary>
    public Vector3 Normal;

    public float Distance;
    public Collider Collider;

    /// <summary>The triangle's place in the mesh's list of indices, divided by three; -1 on other shapes.</summary>
    public int Triangle;
}
