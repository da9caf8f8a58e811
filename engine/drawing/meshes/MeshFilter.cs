namespace Engine;

/// <summary>Holds the mesh of its object.</summary>
public sealed class MeshFilter : Component
{
    [Authored]
    internal Mesh? _sharedMesh;

    private Mesh? _ownMesh;

    /// <summary>The mesh itself, which may be shared with other objects.</summary>
    public Mesh? SharedMesh
    {
        get => _sharedMesh.Alive;
        set => _sharedMesh = value;
    }

    /// <summary>A copy of the mesh for this object only, created by the first access.</summary>
    public Mesh? Mesh
    {
        get
        {
            if (_sharedMesh == null)
                return null;
            if (!ReferenceEquals(_sharedMesh, _ownMesh))
                _sharedMesh = _ownMesh = _sharedMesh.Copy();
            return _sharedMesh;
        }
        set => _sharedMesh = _ownMesh = value;
    }
}
