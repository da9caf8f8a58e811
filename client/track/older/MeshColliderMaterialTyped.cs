namespace Zorvik.OlderTrack;

/// <summary>Knows what each face of a collider is made of, by the parts of the mesh that is drawn there.</summary>
public sealed class MeshColliderMaterialTyped : Engine.Component
{
    private MeshRenderer? _selfRenderer;

    /// <summary>The number of triangles up to the end of each part.</summary>
    private int[] _subMeshFaceOverallCounts = [];

    /// <summary>The material of a face; none for one that the mesh doesn't have.</summary>
    public Material? RetrieveMaterialByFaceIndex(int faceIndex)
    {
        int part = Array.FindIndex(_subMeshFaceOverallCounts, count => faceIndex < count);
        return part < 0 || _selfRenderer is null || part >= _selfRenderer.SharedMaterials.Length ? null : _selfRenderer.SharedMaterials[part];
    }

    protected override void OnWake()
    {
        _selfRenderer = GetComponent<MeshRenderer>();
        if (GetComponent<MeshCollider>()?.Mesh is not { } mesh)
        {
            Log.Error("No mesh defined in the collider ! Cannot retrieve material types without it.");
            return;
        }
        _subMeshFaceOverallCounts = new int[mesh.SubMeshCount];
        for (int i = 0, faces = 0; i < _subMeshFaceOverallCounts.Length; i++)
            _subMeshFaceOverallCounts[i] = faces += mesh.GetTriangles(i).Length / 3;
    }
}
