namespace Engine;

/// <summary>Holds the mesh of its object.</summary>
public sealed class MeshFilter : Component
{
    [Authored] internal Mesh? _sharedMesh;

    public Mesh? SharedMesh
    {
        get => _sharedMesh;
        set => _sharedMesh = value;
    }
}
