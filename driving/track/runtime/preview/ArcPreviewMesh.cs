namespace Zorvik.TrackNetwork;

/// <summary>One road arc's part of the flat ribbon that shows the road on maps.</summary>
public sealed class ArcPreviewMesh
{
    private const int IndicesOfQuad = 6;

    private int[] _indices = [];

    public int IndexCount => _indices.Length;

    /// <summary>Adds the arc's edge points and triangles. Each step has a left and a right point.</summary>
    /// <param name="fixedRoadWidth">In metres. With 0 or less, the road's own width is used.</param>
    public void Generate(RoadArc arc, int stepsCount, bool includeRoadSide, float fixedRoadWidth, PreviewRibbon ribbon, int arcCount)
    {
        _indices = new int[(stepsCount - 1) * IndicesOfQuad];
        int first = ribbon.VertexOffset;
        for (int step = 0; step < stepsCount; step++)
        {
            float t = MathF.Min(1f, (float)step / Math.Max(stepsCount - 1, 1));
            Vector3 left;
            Vector3 right;
            if (fixedRoadWidth > 0f)
            {
                left = arc.GetLateralPosition(t, -fixedRoadWidth * 0.5f);
                right = arc.GetLateralPosition(t, fixedRoadWidth * 0.5f);
            }
            else if (includeRoadSide)
            {
                left = arc.GetRoadSideLeftPosition(t);
                right = arc.GetRoadSideRightPosition(t);
            }
            else
            {
                left = arc.GetLeftPosition(t);
                right = arc.GetRightPosition(t);
            }
            ribbon.AddStep(left, right, (t + arc.Index) / arcCount);
        }
        for (int quad = 0; quad < stepsCount - 1; quad++)
        {
            int a = first + 2 * quad;
            ((ReadOnlySpan<int>)[a, a + 2, a + 3, a + 3, a + 1, a]).CopyTo(_indices.AsSpan(quad * IndicesOfQuad));
        }
        Append(ribbon.Indices, ref ribbon.IndexOffset);
    }

    public void Append(int[] indices, ref int indexOffset)
    {
        _indices.CopyTo(indices, indexOffset);
        indexOffset += _indices.Length;
    }

    public void Clear() => _indices = [];

    public void Serialize(BinaryWriter writer)
    {
        writer.Write((short)_indices.Length);
        foreach (int index in _indices)
            writer.Write((short)index);
    }

    /// <summary>Reads the triangles of an arc. Returns false if their number or an index is invalid.</summary>
    public bool TryDeserialize(BinaryReader reader, int vertexCount)
    {
        int count = reader.ReadInt16();
        if (count < 0)
            return false;
        _indices = new int[count];
        for (int i = 0; i < count; i++)
            if ((_indices[i] = reader.ReadInt16()) < 0 || _indices[i] >= vertexCount)
                return false;
        return true;
    }
}
