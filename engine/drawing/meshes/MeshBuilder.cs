namespace Engine;

/// <summary>Builds a mesh from faces and other meshes. The vertices of a face are clockwise, seen from the front.</summary>
public sealed class MeshBuilder
{
    private readonly List<Vector3> _vertices = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Vector2> _uv = [];
    private readonly List<Vector2> _uv2 = [];
    private readonly List<Color32> _colors = [];
    private readonly List<List<int>> _parts =
    [
        [],
    ];

    /// <summary>Colour of the vertices added next.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Second texture coordinates of the vertices added next. The mesh only has this channel if any are set.</summary>
    public Vector2 Uv2 { get; set; }

    /// <summary>Index of the sub-mesh to which faces are added.</summary>
    public int Part { get; set; }

    public int VertexCount => _vertices.Count;

    public MeshBuilder Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, bool reverse = false)
    {
        if (reverse)
            (b, d) = (d, b);
        // Computed from the diagonals, because two corners may coincide.
        Vector3 normal = NormalOf(c - a, d - b);
        return Quad(a, b, c, d, normal, normal, normal, normal);
    }

    public MeshBuilder Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normalA, Vector3 normalB, Vector3 normalC, Vector3 normalD)
    {
        int at = Add(a, normalA, default);
        Add(b, normalB, Vector2.Up);
        Add(c, normalC, Vector2.One);
        Add(d, normalD, Vector2.Right);
        Indices.AddRange([at, at + 1, at + 2, at, at + 2, at + 3]);
        return this;
    }

    public MeshBuilder Triangle(Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 normal = NormalOf(b - a, c - a);
        int at = Add(a, normal, default);
        Add(b, normal, Vector2.Up);
        Add(c, normal, Vector2.One);
        Indices.AddRange([at, at + 1, at + 2]);
        return this;
    }

    /// <summary>Adds a triangle between existing vertices.</summary>
    public MeshBuilder Face(int a, int b, int c)
    {
        Indices.AddRange([a, b, c]);
        return this;
    }

    /// <summary>Adds a transformed mesh in the current colour. Mirroring transforms are supported.</summary>
    public MeshBuilder Add(Mesh mesh, in Matrix4x4 place)
    {
        int at = _vertices.Count;
        Vector3[] vertices = mesh.Vertices;
        Vector3[] normals = mesh.Normals;
        Vector2[] uv = mesh.Uv;
        for (int i = 0; i < vertices.Length; i++)
        {
            Add(
                place.MultiplyPoint3x4(vertices[i]),
                i < normals.Length ? place.MultiplyVector(normals[i]).Normalized : Vector3.Up,
                i < uv.Length ? uv[i] : default
            );
        }
        int[] triangles = mesh.Triangles;
        bool isMirrored = place.Determinant < 0f;
        for (int i = 0; i + 2 < triangles.Length; i += 3)
            Face(at + triangles[i], at + triangles[i + (isMirrored ? 2 : 1)], at + triangles[i + (isMirrored ? 1 : 2)]);
        return this;
    }

    public int Add(Vector3 vertex, Vector3 normal, Vector2 uv)
    {
        _vertices.Add(vertex);
        _normals.Add(normal);
        _uv.Add(uv);
        _uv2.Add(Uv2);
        _colors.Add(Color);
        return _vertices.Count - 1;
    }

    public Mesh Build(string name = "Mesh")
    {
        var mesh = new Mesh(name)
        {
            Vertices = [.. _vertices],
            Normals = [.. _normals],
            Uv = [.. _uv],
            Colors32 = [.. _colors],
        };
        if (_uv2.Exists(static uv => uv != Vector2.Zero))
            mesh.Uv2 = [.. _uv2];
        for (int part = 0; part < _parts.Count; part++)
            mesh.SetTriangles([.. _parts[part]], part, updateBounds: false);
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>
    /// Returns the normal of a face. Normalises the sides first, because the cross product of very short sides would count as zero.
    /// </summary>
    private static Vector3 NormalOf(Vector3 side, Vector3 other) => Vector3.Cross(side.Normalized, other.Normalized).Normalized;

    private List<int> Indices
    {
        get
        {
            while (_parts.Count <= Part)
                _parts.Add([]);
            return _parts[Part];
        }
    }
}
