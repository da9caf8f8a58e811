namespace Zorvik.OlderTrack;

/// <summary>Finds the visible material of a collider's face by the submesh that contains the face.</summary>
public sealed class MeshColliderMaterialTyped : Engine.Component
{
    private MeshRenderer? _selfRenderer;

    /// <summary>The number of triangles up to the end of each submesh.</summary>
    private int[] _subMeshFaceOverallCounts = [];

    /// <summary>Returns the material of a face, or null if the mesh doesn't have that face.</summary>
    public Material? RetrieveMaterialByFaceIndex(int faceIndex)
    {
        int part = Array.FindIndex(_subMeshFaceOverallCounts, count => faceIndex < count);
        return part < 0 || _selfRenderer is null || part >= _selfRenderer.SharedMaterials.Length
            ? null
            : _selfRenderer.SharedMaterials[part];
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
        {
            faces += mesh.GetTriangles(i).Length / 3;
            _subMeshFaceOverallCounts[i] = faces;
        }
    }
}
