using Zorvik.TrackCommon;

namespace Zorvik.OlderTrack;

/// <summary>Merges the meshes of all child objects. The merged meshes use this object's layer.</summary>
public sealed class MergeMeshOnStart : Engine.Component
{
    protected override void OnFirstFrame()
    {
        var operation = new MergeMeshesOperation<Track> { RootObject = SceneObject };
        operation.AddMeshesToMerge([.. Transform.Select(static child => child.SceneObject)]);
        operation.Done += _ =>
        {
            foreach (Transform child in Transform)
                child.SceneObject.Layer = SceneObject.Layer;
        };
        operation.Execute();
    }
}

/// <summary>Counts the vertices and triangles of all child objects, for inspecting a scene.</summary>
public sealed class VertexCounter : Engine.Component
{
    public int VertexCount { get; private set; }

    /// <summary>The number of indices, which is three for each triangle.</summary>
    public int TriangleCount { get; private set; }

    public void FetchVertexCount() => CountVertex();

    protected override void OnEnable() => CountVertex();

    protected override void OnFirstFrame() => CountVertex();

    private void CountVertex()
    {
        VertexCount = 0;
        TriangleCount = 0;
        foreach (MeshFilter filter in GetComponentsInChildren<MeshFilter>(includeInactive: true))
        {
            if (filter.SharedMesh is not { } mesh)
                continue;
            VertexCount += mesh.VertexCount;
            TriangleCount += mesh.Triangles.Length;
        }
    }
}
