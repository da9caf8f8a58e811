namespace Engine;

/// <summary>A standing surface of triangles: road, kerb, wall. Only the side that its triangles face is solid.</summary>
public sealed class MeshCollider : Collider
{
    private CollisionMesh? _triangles;

    /// <summary>The sorted triangles. Make them on a worker, then hand them over here.</summary>
    public CollisionMesh? Triangles
    {
        get => _triangles;
        set
        {
            if (ReferenceEquals(_triangles, value)) return;
            _triangles = value;
            Reshape();
        }
    }

    public override Bounds Bounds => _triangles is null ? new Bounds(Transform.Position, Vector3.Zero) : _triangles.Bounds.Transformed(Transform.LocalToWorld);
}
