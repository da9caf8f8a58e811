/*
 * Builds meshes in code: a grid of quads, a cube, a ribbon along a curve, a subdivided octahedron
 * and a reduced copy of an existing mesh. BuildGeoSphere works row by row from the lower pole to
 * the upper one. For each side of a row, CreateLowerStrip or CreateUpperStrip writes the triangles
 * down to the previous row, then CreateVertexLine writes the vertices. These helpers keep no
 * state: they take the next free index and return the new one.
 */
namespace Zorvik.Graphics;

/// <summary>The data that a copy of a mesh keeps in addition to its vertices.</summary>
[Flags]
public enum MeshFieldsData
{
    Normals = 1,
    Tangents = 2,
    Colors = 4,
    /// <summary>
    /// UV0 to UV3 must stay neighbouring bits in this order, because CreateLightMesh reaches set n
    /// by shifting UV0 n places: 8 &lt;&lt; 2 is 32, UV2.
    /// </summary>
    UV0 = 8,
    UV1 = 16,
    UV2 = 32,
    UV3 = 64,
    All = 127,
}

// Creates meshes for drawing from code.
public abstract partial class GraphicsHelper
{
    /// <summary>
    /// Ends with Forward, where AddRow starts, so that each row closes into a ring.
    /// </summary>
    private static readonly Vector3[] _equator = [Vector3.Left, Vector3.Back, Vector3.Right, Vector3.Forward];

    /// <summary>Builds a unit square of cells, each with its own four vertices.</summary>
    /// <param name="horizontal">Whether the square lies flat instead of standing upright.</param>
    public static void BuildQuadMeshArrays(
        int resolution,
        ref Vector2[] uv,
        ref Vector2[]? uv2,
        ref Vector3[] vertices,
        ref int[] indices,
        bool horizontal,
        bool createUv2
    )
    {
        // The arrays passed in are replaced, not filled. A resolution of 2 gives 4 cells with 16
        // vertices and 24 indices; 0 gives empty arrays.
        int cells = resolution * resolution;
        int at = 0;
        vertices = new Vector3[cells * 4];
        uv = new Vector2[cells * 4];
        indices = new int[cells * 6];
        for (int i = 0; i < resolution; i++)
        {
            for (int k = 0; k < resolution; k++, at++)
            {
                for (int corner = 0; corner < 4; corner++)
                {
                    // With resolution 2, the cell i = 1, k = 0 gets its corners 0 to 3 at (1,
                    // 0.5), (1, 0), (0.5, 0.5) and (0.5, 0). The triangles below depend on this
                    // order.
                    var place = new Vector2(
                        (corner < 2 ? i + 1 : i) / (float)resolution,
                        (corner % 2 == 0 ? k + 1 : k) / (float)resolution
                    );
                    uv[at * 4 + corner] = place;
                    float x = place.X - 0.5f;
                    float y = place.Y - 0.5f;
                    vertices[at * 4 + corner] = horizontal ? new Vector3(x, 0f, y) : new Vector3(x, y, 0f);
                }
                int a = at * 4;
                ((ReadOnlySpan<int>)[a, a + 1, a + 2, a + 2, a + 1, a + 3]).CopyTo(indices.AsSpan(at * 6));
            }
        }
        // Otherwise the caller's uv2 stays as it was; BuildQuadMesh passes null and can tell from
        // it that there is no second set.
        if (createUv2)
            uv2 = [.. uv];
    }

    public static Mesh BuildQuadMesh(int resolution, bool horizontal, bool createUv2)
    {
        Vector2[] uv = [];
        Vector2[]? uv2 = null;
        Vector3[] vertices = [];
        int[] indices = [];
        BuildQuadMeshArrays(resolution, ref uv, ref uv2, ref vertices, ref indices, horizontal, createUv2);
        var mesh = new Mesh("Quad")
        {
            Vertices = vertices,
            Uv = uv,
            Triangles = indices,
        };
        if (uv2 is not null)
            mesh.Uv2 = uv2;
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>Creates a mesh for drawing the six faces of a cube texture.</summary>
    public static Mesh BuildCubemapMesh()
    {
        var mesh = new Mesh("Cube")
        {
            Vertices =
            [
                new(1f, -1f, -1f),
                new(-1f, -1f, -1f),
                new(-1f, 1f, -1f),
                new(1f, 1f, -1f),
                new(1f, -1f, 1f),
                new(-1f, -1f, 1f),
                new(-1f, 1f, 1f),
                new(1f, 1f, 1f),
            ],
            Triangles = [0, 1, 2, 2, 3, 0, 4, 0, 3, 3, 7, 4, 1, 5, 6, 6, 2, 1, 5, 4, 7, 7, 6, 5, 3, 2, 6, 6, 7, 3, 4, 5, 1, 1, 0, 4],
        };
        mesh.Upload();
        return mesh;
    }

    /// <summary>Creates a ribbon along a curve. All vertices lie on the curve; the shader gives the ribbon its width.</summary>
    public static Mesh GenerateTrailMesh(in Bezier bezier, int stepCount)
    {
        var mesh = new Mesh("Trail");
        if (stepCount < 2)
            return mesh;
        int count = (stepCount + 1) * 3;
        Vector3[] points = new Vector3[count];
        Vector4[] tangents = new Vector4[count];
        Color[] colors = new Color[count];
        Vector2[] uv = new Vector2[count];
        Vector2[] sides = new Vector2[count];
        var triangles = new List<int>(stepCount * 12);
        for (int i = 0, c = 0; i <= stepCount; i++)
        {
            float t = i / (float)stepCount;
            if (i > 0)
            {
                int b = c - 3;
                // Four triangles join this row to the one before, two on each side of the middle.
                // In the first step, b = 0 and c = 3 give 0 3 4, 0 4 1, 1 4 5 and 1 5 2.
                triangles.AddRange([b, c, c + 1, b, c + 1, b + 1, b + 1, c + 1, c + 2, b + 1, c + 2, b + 2]);
            }
            for (int side = 0; side < 3; side++, c++)
            {
                // The three vertices of a row coincide; only uv.x (0, 0.5, 1) and uv2.x (1, 0, -1)
                // tell them apart. The colour holds the progress along the curve, from 0 to 1.
                points[c] = bezier.GetPosition(t);
                tangents[c] = bezier.GetTangent(t);
                colors[c] = new Color(t, t, t);
                uv[c] = new Vector2(side * 0.5f, 0f);
                sides[c] = new Vector2(1f - side, 0f);
            }
        }
        mesh.Vertices = points;
        mesh.Colors = colors;
        mesh.Tangents = tangents;
        mesh.Uv = uv;
        mesh.Uv2 = sides;
        mesh.Triangles = [.. triangles];
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>Creates an octahedron with subdivided faces, which shaders expand to a sphere of any radius.</summary>
    public static Mesh BuildGeoSphere(int subdivisions, float radius)
    {
        int rows = 1 << subdivisions;
        int v = 0;
        int t = 0;
        int bottom = 0;
        // A row of i steps has 4i + 1 vertices, as its first place is repeated at the end, and
        // each pole has four, one per face. One subdivision gives 4 + 5 + 9 + 5 + 4 = 27 vertices,
        // and 8 faces of 4 triangles, so 96 indices.
        var vertices = new Vector3[4 * rows * rows + 2 * rows + 7];
        var triangles = new int[24 << (2 * subdivisions)];
        for (int i = 0; i < 4; i++)
            vertices[v++] = Vector3.Down;
        for (int i = 1; i <= rows; i++)
            AddRow(Vector3.Down, i, isLower: true);
        for (int i = rows - 1; i > 0; i--)
            AddRow(Vector3.Up, i, isLower: false);
        for (int i = 0; i < 4; i++)
        {
            triangles[t++] = bottom + i;
            triangles[t++] = v;
            triangles[t++] = bottom + i + 1;
            vertices[v++] = Vector3.Up;
        }
        return new Mesh("Ball") { Vertices = vertices, Triangles = triangles };

        void AddRow(Vector3 pole, int steps, bool isLower)
        {
            int first = v;
            float way = steps / (float)rows;
            Vector3 to = vertices[v++] = Vector3.Lerp(pole, Vector3.Forward, way);
            foreach (Vector3 direction in _equator)
            {
                Vector3 from = to;
                to = Vector3.Lerp(pole, direction, way);
                // The strip has to come first: it takes v as the first vertex that the line is
                // about to add, and v - 1 as the start of the line.
                t = isLower ? CreateLowerStrip(steps, v, bottom, t, triangles) : CreateUpperStrip(steps, v, bottom, t, triangles);
                v = CreateVertexLine(from, to, steps, v, vertices);
                // Moves past this face's edges in the row below: one fewer than here in the lower
                // half, one more in the upper. The pole has no edges but a vertex for each face,
                // hence at least 1.
                bottom += isLower ? Math.Max(steps - 1, 1) : steps + 1;
            }
            bottom = first;
        }
    }

    /// <summary>Adds vertices along a line. Returns the next free vertex index.</summary>
    public static int CreateVertexLine(Vector3 from, Vector3 to, int steps, int v, Vector3[] vertices)
    {
        // Starts at 1 because the vertex at from is already in the array.
        for (int k = 1; k <= steps; k++)
            vertices[v++] = Vector3.Lerp(from, to, k / (float)steps);
        return v;
    }

    /// <summary>Adds the triangles between two rows of vertices. Returns the next free position in the index array.</summary>
    public static int CreateLowerStrip(int steps, int vTop, int vBottom, int t, int[] triangles)
    {
        // The row below has one edge fewer, which makes 2 * steps - 1 triangles. With steps = 2,
        // vTop = 10 and vBottom = 4 they are 4 9 10, 4 10 5 and 5 10 11.
        for (int n = 0; n < steps - 1; n++)
        {
            triangles[t++] = vBottom + n;
            triangles[t++] = vTop + n - 1;
            triangles[t++] = vTop + n;
            triangles[t++] = vBottom + n;
            triangles[t++] = vTop + n;
            triangles[t++] = vBottom + n + 1;
        }
        triangles[t++] = vBottom + steps - 1;
        triangles[t++] = vTop + steps - 2;
        triangles[t++] = vTop + steps - 1;
        return t;
    }

    /// <inheritdoc cref="CreateLowerStrip"/>
    public static int CreateUpperStrip(int steps, int vTop, int vBottom, int t, int[] triangles)
    {
        // The row below has one edge more, which makes 2 * steps + 1 triangles. With steps = 1,
        // vTop = 19 and vBottom = 9 they are 9 18 10, 18 19 10 and 10 19 11.
        triangles[t++] = vBottom;
        triangles[t++] = vTop - 1;
        triangles[t++] = vBottom + 1;
        for (int n = 1; n <= steps; n++)
        {
            triangles[t++] = vTop + n - 2;
            triangles[t++] = vTop + n - 1;
            triangles[t++] = vBottom + n;
            triangles[t++] = vBottom + n;
            triangles[t++] = vTop + n - 1;
            triangles[t++] = vBottom + n + 1;
        }
        return t;
    }

    /// <summary>Copies a mesh with its vertices and submeshes, but only the selected channels.</summary>
    public static Mesh CreateLightMesh(Mesh mesh, MeshFieldsData fieldsData)
    {
        var light = new Mesh(mesh.Name) { Vertices = mesh.Vertices };
        if (fieldsData.HasFlag(MeshFieldsData.Normals))
            light.Normals = mesh.Normals;
        if (fieldsData.HasFlag(MeshFieldsData.Tangents))
            light.Tangents = mesh.Tangents;
        if (fieldsData.HasFlag(MeshFieldsData.Colors))
            light.Colors = mesh.Colors;
        for (int set = 0; set < 4; set++)
            if (fieldsData.HasFlag((MeshFieldsData)((int)MeshFieldsData.UV0 << set)))
                light.SetUv(set, mesh.GetUv4(set));
        // The submeshes must exist before indices can be assigned to them. Each keeps its own
        // topology, so lines stay lines.
        light.SubMeshCount = mesh.SubMeshCount;
        for (int part = 0; part < mesh.SubMeshCount; part++)
            light.SetIndices(mesh.GetIndices(part), mesh.GetTopology(part), part, updateBounds: false);
        return light;
    }
}
