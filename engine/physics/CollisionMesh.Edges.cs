using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class CollisionMesh
{
    // Vertices that are closer together than this are treated as one, because texture coordinates and normals often split a surface along its edges.
    private const float MergeDistance = 1e-3f;

    // Sine of 2 degrees. If a surface bends by less than this, the edge between its triangles is treated as flat.
    private const float FlatSine = 0.035f;

    /// <summary>Returns whether the surface continues beyond an edge (0: ab, 1: bc, 2: ca) without a ridge.</summary>
    internal bool IsSoftEdge(int triangle, int edge) => (Sorted.SoftEdges[triangle] & (1 << edge)) != 0;

    /// <summary>
    /// Returns three bits per triangle, for its edges ab, bc and ca. A bit is set if the surface continues beyond the edge without a ridge.
    /// </summary>
    private byte[] FindSoftEdges(ReadOnlySpan<int> triangles)
    {
        var soft = new byte[_indices.Length / 3];
        var corners = new Dictionary<(int, int, int), int>(_vertices.Length);
        var welded = new int[_vertices.Length];
        for (int i = 0; i < welded.Length; i++)
        {
            Vector3 at = _vertices[i] / MergeDistance;
            var cell = ((int)MathF.Round(at.X), (int)MathF.Round(at.Y), (int)MathF.Round(at.Z));
            ref int corner = ref CollectionsMarshal.GetValueRefOrAddDefault(corners, cell, out bool known);
            if (!known) corner = i;
            welded[i] = corner;
        }

        var open = new Dictionary<(int, int), int>(triangles.Length * 2);
        foreach (int triangle in triangles)
        {
            for (int edge = 0; edge < 3; edge++)
            {
                int from = welded[_indices[triangle * 3 + edge]], to = welded[_indices[triangle * 3 + (edge + 1) % 3]];
                if (!open.Remove((to, from), out int partner))
                {
                    open[(from, to)] = triangle * 3 + edge;
                    continue;
                }
                if (IsLevelOrRising(triangle, partner)) soft[triangle] |= (byte)(1 << edge);
                if (IsLevelOrRising(partner / 3, triangle * 3 + edge)) soft[partner / 3] |= (byte)(1 << partner % 3);
            }
        }
        return soft;
    }

    /// <summary>Returns whether the neighbouring triangle beyond an edge is level with a triangle or rises above it.</summary>
    private bool IsLevelOrRising(int triangle, int neighbourEdge)
    {
        int neighbour = neighbourEdge / 3, edge = neighbourEdge % 3;
        Vector3 onEdge = _vertices[_indices[neighbourEdge]], beyond = _vertices[_indices[neighbour * 3 + (edge + 2) % 3]];
        Vector3 way = beyond - onEdge;
        return Vector3.Dot(NormalOf(triangle), way) >= -FlatSine * way.Length;
    }
}
