using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class CollisionMesh
{
    // Vertices closer together than this, in metres, count as one. Meshes repeat a vertex where the normal or texture coordinates change.
    private const float MergeDistance = 1e-3f;

    // Sine of 2 degrees. An edge counts as flat if the surface bends by less.
    private const float FlatSine = 0.035f;

    /// <summary>Returns whether the surface continues beyond an edge, level or upwards. Edge 0 is ab, 1 is bc, 2 is ca.</summary>
    internal bool IsSoftEdge(int triangle, int edge) => (Sorted.SoftEdges[triangle] & (1 << edge)) != 0;

    /// <summary>Returns the soft edges of each triangle as three bits: ab, bc and ca.</summary>
    private byte[] FindSoftEdges(ReadOnlySpan<int> triangles)
    {
        var soft = new byte[_indices.Length / 3];
        var corners = new Dictionary<(int, int, int), int>(_vertices.Length);
        var welded = new int[_vertices.Length];
        for (int i = 0; i < welded.Length; i++)
        {
            Vector3 at = _vertices[i] / MergeDistance;
            var cell = ((int)MathF.Round(at.X), (int)MathF.Round(at.Y), (int)MathF.Round(at.Z));
            ref int corner = ref CollectionsMarshal.GetValueRefOrAddDefault(corners, cell, out bool isKnown);
            if (!isKnown)
                corner = i;
            welded[i] = corner;
        }

        var open = new Dictionary<(int, int), int>(triangles.Length * 2);
        foreach (int triangle in triangles)
        {
            for (int edge = 0; edge < 3; edge++)
            {
                int from = welded[_indices[triangle * 3 + edge]];
                int to = welded[_indices[triangle * 3 + (edge + 1) % 3]];
                if (!open.Remove((to, from), out int partner))
                {
                    open[(from, to)] = triangle * 3 + edge;
                    continue;
                }
                if (IsLevelOrRising(triangle, partner))
                    soft[triangle] |= (byte)(1 << edge);
                if (IsLevelOrRising(partner / 3, triangle * 3 + edge))
                    soft[partner / 3] |= (byte)(1 << partner % 3);
            }
        }
        return soft;
    }

    /// <summary>Returns whether a triangle's neighbour is level with the triangle or rises from their common edge.</summary>
    private bool IsLevelOrRising(int triangle, int neighbourEdge)
    {
        int neighbour = neighbourEdge / 3;
        int edge = neighbourEdge % 3;
        Vector3 onEdge = _vertices[_indices[neighbourEdge]];
        Vector3 beyond = _vertices[_indices[neighbour * 3 + (edge + 2) % 3]];
        Vector3 way = beyond - onEdge;
        return Vector3.Dot(NormalOf(triangle), way) >= -FlatSine * way.Length;
    }
}
