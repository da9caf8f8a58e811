namespace Engine;

/// <summary>What a vertex's colour is multiplied with.</summary>
public enum UiFill : byte
{
    /// <summary>Nothing: the vertex has its plain colour.</summary>
    Plain = 0,

    /// <summary>The texture of the graphic.</summary>
    Texture = 1,

    /// <summary>The shared glyph sheet, which only has opacity.</summary>
    Glyph = 2,
}

/// <summary>A vertex of a graphic, in the rectangle's local coordinates.</summary>
public struct UiVertex(Vector3 position, Vector2 uv, Color32 color, UiFill fill)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;
    public Color32 Color = color;
    public UiFill Fill = fill;
}

/// <summary>The vertices and triangles of a graphic. Keeps its buffers when it is refilled.</summary>
public sealed class UiMesh
{
    private UiVertex[] _vertices = [];
    private int[] _indices = [];
    private Bounds _bounds;
    private bool _isMeasured;

    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }

    public Span<UiVertex> Vertices => _vertices.AsSpan(0, VertexCount);
    public ReadOnlySpan<int> Indices => _indices.AsSpan(0, IndexCount);

    /// <summary>The bounds of all vertices. Only valid once the mesh is complete.</summary>
    internal Bounds Bounds
    {
        get
        {
            if (!_isMeasured)
                Measure();
            return _bounds;
        }
    }

    public void Clear()
    {
        IndexCount = 0;
        VertexCount = 0;
        _isMeasured = false;
    }

    /// <summary>Adds a vertex. Returns its index for <see cref="AddTriangle"/>.</summary>
    public int AddVertex(in UiVertex vertex)
    {
        if (VertexCount == _vertices.Length)
            Array.Resize(ref _vertices, Math.Max(4, VertexCount * 2));
        _vertices[VertexCount] = vertex;
        return VertexCount++;
    }

    public void AddTriangle(int a, int b, int c)
    {
        if (IndexCount + 3 > _indices.Length)
            Array.Resize(ref _indices, Math.Max(6, _indices.Length * 2));
        _indices[IndexCount++] = a;
        _indices[IndexCount++] = b;
        _indices[IndexCount++] = c;
    }

    /// <summary>Adds four vertices in the order bottom left, top left, top right, bottom right.</summary>
    public void AddQuad(in UiVertex a, in UiVertex b, in UiVertex c, in UiVertex d)
    {
        int first = AddVertex(a);
        AddVertex(b);
        AddVertex(c);
        AddVertex(d);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first, first + 2, first + 3);
    }

    public void AddQuad(Rect place, Rect uv, Color32 color, UiFill fill)
    {
        AddQuad(
            new UiVertex(new Vector3(place.XMin, place.YMin, 0f), uv.Min, color, fill),
            new UiVertex(new Vector3(place.XMin, place.YMax, 0f), new Vector2(uv.XMin, uv.YMax), color, fill),
            new UiVertex(new Vector3(place.XMax, place.YMax, 0f), uv.Max, color, fill),
            new UiVertex(new Vector3(place.XMax, place.YMin, 0f), new Vector2(uv.XMax, uv.YMin), color, fill)
        );
    }

    /// <summary>Adds quads of four vertices each.</summary>
    public void AddQuads(ReadOnlySpan<UiVertex> corners)
    {
        for (int i = 0; i + 3 < corners.Length; i += 4)
            AddQuad(corners[i], corners[i + 1], corners[i + 2], corners[i + 3]);
    }

    /// <summary>Adds an offset copy of the current content in one colour behind it.</summary>
    public void AddBehind(Vector2 distance, Color32 color)
    {
        int vertices = VertexCount;
        int indices = IndexCount;
        for (int i = 0; i < vertices; i++)
            AddVertex(_vertices[i]);
        for (int i = 0; i < indices; i += 3)
            AddTriangle(_indices[i] + vertices, _indices[i + 1] + vertices, _indices[i + 2] + vertices);
        for (int i = 0; i < vertices; i++)
        {
            ref UiVertex vertex = ref _vertices[i];
            vertex.Position += (Vector3)distance;
            vertex.Color = color with { A = (byte)(color.A * vertex.Color.A / 255) };
        }
    }

    private void Measure()
    {
        _isMeasured = true;
        if (VertexCount == 0)
            return;
        Vector3 low = _vertices[0].Position;
        Vector3 high = low;
        for (int i = 1; i < VertexCount; i++)
        {
            low = Vector3.Min(low, _vertices[i].Position);
            high = Vector3.Max(high, _vertices[i].Position);
        }
        _bounds = new Bounds((low + high) * 0.5f, high - low);
    }
}
