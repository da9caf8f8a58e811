/*
 * Derives the bounds, normals and tangents of a mesh from its vertices and indices. Normals and
 * tangents are summed per triangle at each corner and normalised at the end, so triangles that
 * share a vertex blend smoothly, while duplicated vertices keep separate values. Tangents build on
 * the normals and the first texture coordinates, so these must be present and up to date before
 * RecalculateTangents.
 */
namespace Engine;

public sealed partial class Mesh
{
    /// <summary>Fits the bounds to the drawn vertices. Unused vertices of pooled arrays don't count.</summary>
    public void RecalculateBounds()
    {
        if (!CheckReadable())
            return;
        ReadOnlySpan<Vector3> vertices = VertexSpan;
        var min = new Vector3(float.MaxValue, float.MaxValue, float.MaxValue);
        // The box starts inside out, so the first vertex replaces both of its corners.
        Vector3 max = -min;
        foreach (SubMesh part in _parts)
        {
            ReadOnlySpan<int> indices = part.Indices.AsSpan(0, part.Count);
            bool isTriangles = part.Topology is MeshTopology.Triangles;
            for (int i = 0; i < indices.Length; i++)
            {
                // A triangle with three equal indices covers nothing, and its vertex may be an
                // unused one that would stretch the box. The whole triangle is skipped: two steps
                // here, and one by the loop.
                if (isTriangles && i % 3 == 0 && i + 2 < indices.Length && indices[i] == indices[i + 1] && indices[i] == indices[i + 2])
                {
                    i += 2;
                    continue;
                }
                Vector3 vertex = vertices[indices[i]];
                min = Vector3.Min(min, vertex);
                max = Vector3.Max(max, vertex);
            }
        }
        // If no vertex counted, the box is still inside out, and the bounds become empty.
        Bounds = min.X > max.X ? default : Bounds.FromMinMax(min, max);
    }

    /// <summary>Computes smooth normals: each vertex gets the mean of its triangles' normals, weighted by area.</summary>
    public void RecalculateNormals()
    {
        if (!CheckReadable())
            return;
        ReadOnlySpan<Vector3> vertices = VertexSpan;
        var normals = new Vector3[vertices.Length];
        for (int part = 0; part < _parts.Count; part++)
        {
            int[] triangles = GetTriangles(part);
            for (int i = 0; i + 2 < triangles.Length; i += 3)
            {
                int a = triangles[i];
                int b = triangles[i + 1];
                int c = triangles[i + 2];
                // The length of the cross product is twice the triangle's area, so adding it
                // without normalising gives the weighting: legs of 2 and 2 at a right angle count
                // 4, legs of 1 and 1 count 1.
                Vector3 normal = Vector3.Cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
                normals[a] += normal;
                normals[b] += normal;
                normals[c] += normal;
            }
        }
        for (int i = 0; i < normals.Length; i++)
        {
            float length = normals[i].Length;
            // Vertices without triangles, or whose normals cancel out, have length 0 and point up
            // instead of being divided by zero.
            normals[i] = length > 0f ? normals[i] / length : Vector3.Up;
        }
        SetNormals(normals);
    }

    /// <summary>Computes the tangents along the first texture axis.</summary>
    public void RecalculateTangents()
    {
        if (!CheckReadable())
            return;
        ReadOnlySpan<Vector3> vertices = VertexSpan;
        Vector3[] normals = Normals;
        Vector2[] uv = Uv;
        if (normals.Length != vertices.Length || uv.Length != vertices.Length)
            return;
        var along = new Vector3[vertices.Length];
        var across = new Vector3[vertices.Length];
        for (int part = 0; part < _parts.Count; part++)
        {
            int[] triangles = GetTriangles(part);
            for (int i = 0; i + 2 < triangles.Length; i += 3)
            {
                int a = triangles[i];
                int b = triangles[i + 1];
                int c = triangles[i + 2];
                Vector3 toB = vertices[b] - vertices[a];
                Vector3 toC = vertices[c] - vertices[a];
                Vector2 uvB = uv[b] - uv[a];
                Vector2 uvC = uv[c] - uv[a];
                // Twice the signed area in texture space. It is 0 if the three coordinates lie on
                // a line; the triangle then has no texture direction and is left out.
                float area = uvB.X * uvC.Y - uvC.X * uvB.Y;
                if (area == 0f)
                    continue;
                // Solves toB = uvB.X * u + uvB.Y * v, and the same for toC. With uvB (1, 0) and
                // uvC (0, 1) the area is 1, u is toB and v is toC.
                Vector3 u = (toB * uvC.Y - toC * uvB.Y) / area;
                Vector3 v = (toC * uvB.X - toB * uvC.X) / area;
                along[a] += u;
                along[b] += u;
                along[c] += u;
                across[a] += v;
                across[b] += v;
                across[c] += v;
            }
        }
        var tangents = new Vector4[vertices.Length];
        for (int i = 0; i < tangents.Length; i++)
        {
            // Subtracts the part along the normal, so that the tangent lies in the surface.
            Vector3 tangent = (along[i] - normals[i] * Vector3.Dot(normals[i], along[i])).Normalized;
            tangents[i] = tangent;
            // Where the texture is mirrored, the summed second axis points against the cross
            // product, and w becomes -1.
            tangents[i].W = Vector3.Dot(Vector3.Cross(normals[i], tangent), across[i]) < 0f ? -1f : 1f;
        }
        SetTangents(tangents);
    }
}
