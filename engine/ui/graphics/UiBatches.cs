using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One draw call of a canvas: graphics with the same texture, material and mask.</summary>
internal struct UiBatch
{
    public Texture? Texture;
    public Material? Material;
    public Rect? Clip;
    public int FirstIndex;
    public int IndexCount;
    internal Rect Bounds;
    internal int FirstPiece;
    internal int LastPiece;
}

/// <summary>Combines the graphics of a canvas into few draw calls. Overlapping graphics keep their order.</summary>
internal sealed class UiBatches
{
    /// <summary>Maximum number of earlier draw calls to compare with a new graphic. The graphic joins one of them if possible.</summary>
    private const int MaxLookBack = 8;

    /// <summary>Margin around the bounds of a graphic, in canvas units.</summary>
    private const float Tolerance = 0.01f;

    private struct Piece
    {
        public int FirstVertex;
        public int VertexCount;
        public UiMesh Mesh;
        public int Next;
    }

    private readonly List<UiBatch> _batches = [];
    private readonly List<Piece> _pieces = [];
    private Vector3[] _positions = [];
    private Vector3[] _uvs = [];
    private Color32[] _colors = [];
    private int[] _indices = [];
    private Vector3 _low;
    private Vector3 _high;

    public ReadOnlySpan<UiBatch> Batches => CollectionsMarshal.AsSpan(_batches);
    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    public ReadOnlySpan<Vector3> Positions => _positions.AsSpan(0, VertexCount);

    /// <summary>Texture coordinates, with the <see cref="UiFill"/> in Z.</summary>
    public ReadOnlySpan<Vector3> Uvs => _uvs.AsSpan(0, VertexCount);
    public ReadOnlySpan<Color32> Colors => _colors.AsSpan(0, VertexCount);
    public ReadOnlySpan<int> Indices => _indices.AsSpan(0, IndexCount);

    /// <summary>The bounds of everything, in the canvas's coordinates.</summary>
    public Bounds Bounds => VertexCount == 0 ? default : new Bounds((_low + _high) * 0.5f, _high - _low);

    /// <summary>Incremented with each rebuild, so that the copy on the graphics card can be updated.</summary>
    public int Version { get; private set; }

    public void Begin()
    {
        _batches.Clear();
        _pieces.Clear();
        IndexCount = 0;
        VertexCount = 0;
        _low = new Vector3(float.MaxValue, float.MaxValue, float.MaxValue);
        _high = -_low;
        Version++;
    }

    public void Add(Graphic graphic, in Matrix4x4 toCanvas, Color tint, Rect? clip) =>
        Add(graphic.Mesh, toCanvas, tint, clip, graphic.MainTexture, graphic.Material);

    private void Add(UiMesh mesh, in Matrix4x4 toCanvas, Color tint, Rect? clip, Texture? texture, Material? material)
    {
        if (clip is { } window && !Intersects(mesh, toCanvas, window))
            return;
        ReadOnlySpan<UiVertex> vertices = mesh.Vertices;
        int first = VertexCount;
        int count = vertices.Length;
        Reserve(first + count);
        bool isTinted = !tint.Equals(Color.White);
        var low = new Vector3(float.MaxValue, float.MaxValue, float.MaxValue);
        Vector3 high = -low;
        bool usesPicture = false;
        bool isSeen = false;
        for (int i = 0; i < count; i++)
        {
            ref readonly UiVertex vertex = ref vertices[i];
            Vector3 position = toCanvas.MultiplyPoint3x4(vertex.Position);
            _positions[first + i] = position;
            _uvs[first + i] = new Vector3(vertex.Uv.X, vertex.Uv.Y, (float)vertex.Fill);
            Color32 color = isTinted ? ApplyTint(vertex.Color, tint) : vertex.Color;
            _colors[first + i] = color;
            isSeen |= color.A > 0;
            usesPicture |= vertex.Fill == UiFill.Texture;
            low = Vector3.Min(low, position);
            high = Vector3.Max(high, position);
        }
        var bounds = Rect.FromMinMax(low.X, low.Y, high.X, high.Y);
        if (!isSeen || (clip is { } area && !area.Overlaps(bounds)))
            return;
        _low = Vector3.Min(_low, low);
        _high = Vector3.Max(_high, high);

        VertexCount += count;
        _pieces.Add(
            new Piece
            {
                FirstVertex = first,
                VertexCount = count,
                Mesh = mesh,
                Next = -1,
            }
        );
        Join(_pieces.Count - 1, bounds, usesPicture ? texture : null, material, clip);
    }

    public void End()
    {
        Span<UiBatch> batches = CollectionsMarshal.AsSpan(_batches);
        Span<Piece> pieces = CollectionsMarshal.AsSpan(_pieces);
        for (int b = 0; b < batches.Length; b++)
        {
            ref UiBatch batch = ref batches[b];
            batch.FirstIndex = IndexCount;
            for (int p = batch.FirstPiece; p >= 0; p = pieces[p].Next)
            {
                ReadOnlySpan<int> indices = pieces[p].Mesh.Indices;
                if (IndexCount + indices.Length > _indices.Length)
                    Array.Resize(ref _indices, Math.Max(IndexCount + indices.Length, _indices.Length * 2));
                int first = pieces[p].FirstVertex;
                for (int i = 0; i < indices.Length; i++)
                    _indices[IndexCount + i] = indices[i] + first;
                IndexCount += indices.Length;
            }
            batch.IndexCount = IndexCount - batch.FirstIndex;
        }
    }

    /// <summary>Returns whether a graphic overlaps the clip rectangle. This quick test skips most items of a long list.</summary>
    private static bool Intersects(UiMesh mesh, in Matrix4x4 toCanvas, Rect window)
    {
        Bounds bounds = mesh.Bounds;
        Vector3 centre = toCanvas.MultiplyPoint3x4(bounds.Center);
        Vector3 half = bounds.Size * 0.5f;
        float x = MathF.Abs(toCanvas.M00) * half.X + MathF.Abs(toCanvas.M01) * half.Y + MathF.Abs(toCanvas.M02) * half.Z + Tolerance;
        float y = MathF.Abs(toCanvas.M10) * half.X + MathF.Abs(toCanvas.M11) * half.Y + MathF.Abs(toCanvas.M12) * half.Z + Tolerance;
        return centre.X + x > window.XMin && centre.X - x < window.XMax && centre.Y + y > window.YMin && centre.Y - y < window.YMax;
    }

    private void Join(int piece, Rect bounds, Texture? texture, Material? material, Rect? clip)
    {
        Span<UiBatch> batches = CollectionsMarshal.AsSpan(_batches);
        for (int b = batches.Length - 1; b >= Math.Max(0, batches.Length - MaxLookBack); b--)
        {
            ref UiBatch batch = ref batches[b];
            bool canShareTexture = texture is null || batch.Texture is null || ReferenceEquals(texture, batch.Texture);
            if (canShareTexture && ReferenceEquals(material, batch.Material) && Nullable.Equals(clip, batch.Clip))
            {
                CollectionsMarshal.AsSpan(_pieces)[batch.LastPiece].Next = piece;
                batch.LastPiece = piece;
                batch.Texture ??= texture;
                batch.Bounds = Union(batch.Bounds, bounds);
                return;
            }
            if (batch.Bounds.Overlaps(bounds))
                break;
        }
        _batches.Add(
            new UiBatch
            {
                Texture = texture,
                Material = material,
                Clip = clip,
                Bounds = bounds,
                FirstPiece = piece,
                LastPiece = piece,
            }
        );
    }

    private void Reserve(int count)
    {
        if (count <= _positions.Length)
            return;
        int size = Math.Max(count, Math.Max(64, _positions.Length * 2));
        Array.Resize(ref _positions, size);
        Array.Resize(ref _uvs, size);
        Array.Resize(ref _colors, size);
    }

    private static Color32 ApplyTint(Color32 color, Color tint) =>
        new(Channel(color.R, tint.R), Channel(color.G, tint.G), Channel(color.B, tint.B), Channel(color.A, tint.A));

    private static byte Channel(byte value, float factor) => (byte)Maths.Clamp(value * factor + 0.5f, 0f, 255f);

    private static Rect Union(Rect a, Rect b) =>
        Rect.FromMinMax(MathF.Min(a.XMin, b.XMin), MathF.Min(a.YMin, b.YMin), MathF.Max(a.XMax, b.XMax), MathF.Max(a.YMax, b.YMax));
}
