namespace Engine;

/// <summary>Triangles sorted for quick rays and contacts. Made on any thread, shared by any number of colliders, never changed.</summary>
public sealed partial class CollisionMesh
{
    /// <summary>Sorts the triangles that three indices each name. Those without an area are left out.</summary>
    public CollisionMesh(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> triangles)
    {
    }

    public Bounds Bounds { get; private set; }
    public int TriangleCount { get; private set; }
}
