namespace Zorvik.TrackNetwork;

/// <summary>A flat ribbon in the making: pairs of a left and a right point, and the triangles between them.</summary>
public sealed class PreviewRibbon(int steps)
{
    private int _step;

    /// <summary>Where the next triangles go.</summary>
    public int IndexOffset;

    public Vector3[] Vertices { get; } = new Vector3[2 * steps];
    public Vector2[] Uvs { get; } = new Vector2[2 * steps];
    public int[] Indices { get; } = new int[6 * steps - 6];

    /// <summary>Where each pair lies along the whole road, from 0 to 1.</summary>
    public float[] GlobalStepTime { get; } = new float[steps];
    public int VertexOffset => 2 * _step;

    public void AddStep(Vector3 left, Vector3 right, float globalTime)
    {
        (Vertices[VertexOffset], Vertices[VertexOffset + 1]) = (left, right);
        Uvs[VertexOffset] = new Vector2(1f, 0f);
        GlobalStepTime[_step++] = globalTime;
    }
}
