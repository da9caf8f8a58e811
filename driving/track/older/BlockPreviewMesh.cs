/*
 * Samples each path of a block at even times and joins the cross-sections into quads. Generate
 * adds the vertices to the ribbon but keeps the triangle indices here as well. These already
 * include the ribbon's vertex offset, so Append copies them unchanged, and they fit only a ribbon
 * with the same vertex layout. Serialize and Deserialize handle only the indices, not the
 * vertices.
 */
using System.Text;
using Zorvik.Serialization;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>One block's part of the flat ribbon that shows the road on maps.</summary>
public sealed class BlockPreviewMesh
{
    private const int IndicesOfQuad = 6;

    private int[] _indices = [];

    /// <summary>Returns the number of paths through a block. For a roundabout it is 1.</summary>
    public static int CountPaths(Block block) => block.IsRoundAbout ? 1 : block.GetSplineCount();

    /// <summary>Adds the block's cross-sections to the ribbon, and the triangles between them.</summary>
    /// <param name="stepsCount">The number of cross-sections. They are divided between the paths through the block.</param>
    public void Generate(Block block, int stepsCount, bool includeRoadSide, PreviewRibbon ribbon)
    {
        // Sized as if there were one path. With 10 steps and 3 paths, each path gets 10 / 3 - 1 =
        // 2 quads, so 36 of 54 entries are written and the rest stay 0, as triangles without area.
        // The steps count must exceed the number of paths, or the quads don't fit.
        _indices = new int[(stepsCount - 1) * IndicesOfQuad];
        int steps = GetStepsPerPath(block, stepsCount);
        int written = 0;
        var request = new BlockSplineRequest(block, 0f, 0);
        for (int way = 0; way < CountPaths(block); way++)
        {
            int first = ribbon.VertexOffset;
            for (int step = 0; step <= steps; step++)
            {
                float time = step / (float)steps;
                request.Setup(time, way);
                request.GetRoadSideLeftRight(out Vector3 left, out Vector3 right, out Vector3 leftSide, out Vector3 rightSide);
                if (includeRoadSide)
                {
                    left = leftSide;
                    right = rightSide;
                }
                // The last argument is the position along the whole track: halfway through block 3
                // of 8 it is 3.5 / 8 = 0.4375.
                ribbon.AddStep(left, right, (time + block.Index) / block.Track.Blocks.Count);
            }
            for (int quad = 0; quad < steps; quad++, written += IndicesOfQuad)
            {
                // Each cross-section takes two vertices. With first = 10, quad 1 has a = 12 and
                // gives the triangles 12, 14, 15 and 15, 13, 12.
                int a = first + 2 * quad;
                ((ReadOnlySpan<int>)[a, a + 2, a + 3, a + 3, a + 1, a]).CopyTo(_indices.AsSpan(written));
            }
        }
        Append(ribbon.Indices, ref ribbon.IndexOffset);
    }

    public void Append(int[] indices, ref int indexOffset)
    {
        _indices.CopyTo(indices, indexOffset);
        indexOffset += _indices.Length;
    }

    public void Clear() => _indices = [];

    public void Serialize(System.IO.BinaryWriter writer)
    {
        writer.Write((short)_indices.Length);
        foreach (int index in _indices)
            writer.Write((short)index);
    }

    public void Deserialize(SafeBinaryReader reader)
    {
        // A negative count gives an empty mesh, because a negative array size would throw.
        _indices = new int[Math.Max((short)0, reader.ReadInt16())];
        for (int i = 0; i < _indices.Length; i++)
            _indices[i] = reader.ReadInt16();
    }

    public override string ToString()
    {
        var text = new StringBuilder("[");
        foreach (int index in _indices)
            text.Append(index).Append(", ");
        return text.Append("]\n").ToString();
    }

    private static int GetStepsPerPath(Block block, int stepsCount) => Math.Max(stepsCount / CountPaths(block) - 1, 1);
}
