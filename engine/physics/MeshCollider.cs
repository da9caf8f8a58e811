namespace Engine;

/// <summary>A standing surface of triangles: road, kerb, wall. Only the side that its triangles face is solid.</summary>
public sealed class MeshCollider : Collider, IAfterLoad
{
    [Authored(Optional = true)] internal Mesh? _mesh;

    private CollisionMesh? _triangles;

    /// <summary>The surface as a mesh. It is sorted on a worker; set it again after changing it.</summary>
    public Mesh? Mesh
    {
        get => _mesh == null ? null : _mesh;
        set
        {
            _mesh = value;
            Triangles = value == null ? null : CollisionMesh.Of(value);
        }
    }

    /// <summary>The surface itself, for those who sort their triangles on workers of their own.</summary>
    public CollisionMesh? Triangles
    {
        get => _triangles ??= _mesh == null ? null : CollisionMesh.Of(_mesh);
        set
        {
            if (ReferenceEquals(_triangles, value)) return;
            _triangles = value;
            Reshape();
        }
    }

    public override Bounds Bounds =>
        Triangles is { } surface ? surface.Bounds.Transformed(Transform.LocalToWorld) : new Bounds(Transform.Position, Vector3.Zero);

    /// <summary>Levels are made while the player sees nothing. Once it is awake, the first step would wait for the sorting.</summary>
    void IAfterLoad.AfterLoad()
    {
        if (_mesh != null) _triangles = CollisionMesh.Of(_mesh);
    }
}
