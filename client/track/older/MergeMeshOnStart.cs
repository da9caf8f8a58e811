using Zorvik.TrackCommon;

namespace Zorvik.OlderTrack;

/// <summary>Makes few meshes of all that hangs below it, on its own layer.</summary>
public sealed class MergeMeshOnStart : Engine.Component
{
    protected override void OnFirstFrame()
    {
        var operation = new MergeMeshesOperation<Track> { RootObject = SceneObject };
        operation.AddMeshesToMerge([.. Transform.Select(static child => child.SceneObject)]);
        operation.Done += _ =>
        {
            foreach (Transform child in Transform) child.SceneObject.Layer = SceneObject.Layer;
        };
        operation.Execute();
    }
}

/// <summary>Counts what hangs below it, for whoever looks at a scene.</summary>
public sealed class VertexCounter : Engine.Component
{
    public int VertexCount { get; private set; }

    /// <summary>How many indices the triangles take, three for each.</summary>
    public int TriangleCount { get; private set; }

    public void FetchVertexCount() => CountVertex();

    protected override void OnEnable() => CountVertex();
    protected override void OnFirstFrame() => CountVertex();

    private void CountVertex()
    {
        (VertexCount, TriangleCount) = (0, 0);
        foreach (MeshFilter filter in GetComponentsInChildren<MeshFilter>(includeInactive: true))
        {
            if (filter.SharedMesh is not { } mesh) continue;
            VertexCount += mesh.VertexCount;
            TriangleCount += mesh.Triangles.Length;
        }
    }
}
