namespace Zorvik.TrackNetwork;

/// <summary>Builds the mesh of a flat ribbon from points on its left and right edge.</summary>
public sealed class PreviewRibbon(int steps, int indexCount)
{
    private int _step;

    public PreviewRibbon(int steps)
        : this(steps, 6 * steps - 6) { }

    /// <summary>The index at which the next triangles are written.</summary>
    public int IndexOffset;

    public Vector3[] Vertices { get; } = new Vector3[2 * steps];
    public Vector2[] Uvs { get; } = new Vector2[2 * steps];
    public int[] Indices { get; } = new int[indexCount];

    /// <summary>The position of each pair of left and right points along the whole road, from 0 to 1.</summary>
    public float[] GlobalStepTime { get; } = new float[steps];
    public int VertexOffset => 2 * _step;

    public void AddStep(Vector3 left, Vector3 right, float globalTime)
    {
        Vertices[VertexOffset] = left;
        Vertices[VertexOffset + 1] = right;
        Uvs[VertexOffset] = new Vector2(1f, 0f);
        GlobalStepTime[_step++] = globalTime;
    }

    /// <summary>Creates the mesh. It is dynamic, because its triangles change while a car moves along the road.</summary>
    public Mesh ToMesh(string name)
    {
        var mesh = new Mesh(name);
        mesh.MarkDynamic();
        mesh.SetVertices(Vertices);
        mesh.SetUv(0, Uvs);
        mesh.SetTriangles(Indices);
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }
}
