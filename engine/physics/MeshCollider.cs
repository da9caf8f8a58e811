namespace Engine;

/// <summary>A static surface of triangles, such as a road, kerb or wall. Only the front side of the triangles is solid.</summary>
public sealed class MeshCollider : Collider, IAfterLoad
{
    [Authored]
    internal Mesh? _mesh;

    private CollisionMesh? _triangles;

    /// <summary>The surface. Must be set again after changing the mesh.</summary>
    public Mesh? Mesh
    {
        get => _mesh.Alive;
        set
        {
            _mesh = value;
            Triangles = value == null ? null : CollisionMesh.Of(value);
        }
    }

    /// <summary>The sorted triangles. Code that has already sorted them can set them directly.</summary>
    public CollisionMesh? Triangles
    {
        get => _triangles ??= _mesh == null ? null : CollisionMesh.Of(_mesh);
        set
        {
            if (ReferenceEquals(_triangles, value))
                return;
            _triangles = value;
            Reshape();
        }
    }

    public override Bounds Bounds =>
        Triangles is { } surface ? surface.Bounds.Transformed(Transform.LocalToWorld) : new Bounds(Transform.Position, Vector3.Zero);

    /// <summary>Starts sorting the triangles during loading, so that the first physics step doesn't have to wait.</summary>
    void IAfterLoad.AfterLoad()
    {
        if (_mesh != null)
            _triangles = CollisionMesh.Of(_mesh);
    }
}
