/*
 * Welds a mesh's vertices by position and counts the triangles at each edge, so that the open rim
 * can be extended downwards. The constructor does the whole analysis; CreateHoleMesh only reads
 * its result and can be called repeatedly with different settings. Each edge keeps the direction
 * given by its first triangle, which tells opposite sides of the mesh apart.
 */
namespace Zorvik.TrackNetwork.Generator;

/// <summary>Finds the open edges of a mesh by the number of triangles at each edge.</summary>
public sealed class MeshStructure
{
    private sealed class Edge(int vertex1, int vertex2)
    {
        public readonly int Vertex1 = vertex1;
        public readonly int Vertex2 = vertex2;
        public int Triangles = 1;
    }

    private readonly List<Vector3> _positions = [];
    private readonly List<Edge> _edges = [];

    /// <summary>Merges vertices with exactly the same position.</summary>
    public MeshStructure(Mesh sourceMesh)
    {
        var corners = new Dictionary<(float, float, float), int>();
        var edges = new Dictionary<(int, int), Edge>();
        int[] triangles = sourceMesh.Triangles;
        ReadOnlySpan<Vector3> vertices = sourceMesh.VertexSpan;
        // Maps source vertices to merged positions, so that triangles with duplicate vertices
        // along a seam still share an edge.
        var numbers = new int[vertices.Length];
        for (int i = 0; i < vertices.Length; i++)
        {
            // Adding zero converts -0 to 0.
            Vector3 at = vertices[i] + Vector3.Zero;
            if (!corners.TryGetValue((at.X, at.Y, at.Z), out numbers[i]))
            {
                corners.Add((at.X, at.Y, at.Z), numbers[i] = _positions.Count);
                _positions.Add(at);
            }
        }
        for (int i = 0; i + 2 < triangles.Length; i += 3)
        {
            for (int side = 0; side < 3; side++)
                AddEdge(numbers[triangles[i + side]], numbers[triangles[i + (side + 1) % 3]]);
        }

        void AddEdge(int from, int to)
        {
            // The key ignores direction, because neighbouring triangles normally run along their
            // shared edge in opposite directions.
            if (!edges.TryGetValue((Math.Min(from, to), Math.Max(from, to)), out Edge? edge))
            {
                edge = new Edge(from, to);
                edges.Add((Math.Min(from, to), Math.Max(from, to)), edge);
                _edges.Add(edge);
                return;
            }
            edge.Triangles++;
            if (edge.Triangles > 2)
                Log.Info("Non manifold mesh");
        }
    }

    /// <summary>Creates vertical surfaces below the outer edges of the mesh. Skips edges to adjacent blocks and to the road.</summary>
    public Mesh CreateHoleMesh(float holesHeight, float forwardEpsilon, float rightEpsilon)
    {
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        foreach (Edge edge in _edges)
        {
            if (edge.Triangles > 1)
                continue;
            Vector3 from = _positions[edge.Vertex1];
            Vector3 to = _positions[edge.Vertex2];
            Vector3 down = Vector3.Down * holesHeight;
            Vector3 normal = ComputeNormal(from, to, to + down);
            // With a positive height, the normal depends only on the edge's horizontal direction.
            // An edge along +Z gives X = 1 and is skipped, -Z gives X = -1 and is kept, and edges
            // along X give Z = 1 or -1 and are skipped. A rightEpsilon of 0.1 skips X above 0.9.
            if (MathF.Abs(MathF.Abs(normal.Z) - 1f) < forwardEpsilon || normal.X > 1f - rightEpsilon)
                continue;
            int first = vertices.Count;
            vertices.AddRange([from, to, to + down, from + down]);
            // Both triangles run against the corner order used for the normal, so they face the
            // opposite way.
            indices.AddRange([first + 2, first + 1, first, first + 3, first + 2, first]);
        }
        var mesh = new Mesh("Hole");
        mesh.SetVertices([.. vertices]);
        mesh.SetTriangles([.. indices]);
        mesh.RecalculateNormals();
        return mesh;
    }

    private static Vector3 ComputeNormal(Vector3 v1, Vector3 v2, Vector3 v3) =>
        Vector3.Cross((v2 - v1).Normalized, (v3 - v1).Normalized).Normalized;
}
