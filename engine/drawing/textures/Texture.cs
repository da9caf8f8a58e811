using System.Runtime.InteropServices;

namespace Engine;

public enum FilterMode
{
    Point,
    Linear,

    /// <summary>Also blends between mip maps.</summary>
    Trilinear,
}

public enum WrapMode2D
{
    Repeat,
    Clamp,
    Mirror,
}

public enum TextureFormat
{
    /// <summary>Four bytes per pixel, without colour conversion.</summary>
    Rgba8,

    /// <summary>Only alpha, one byte per pixel. The colour is white. For glyphs and masks.</summary>
    Alpha8,
}

/// <summary>An image that shaders sample. Its rows run from bottom to top. Filter and wrap mode may change at any time.</summary>
public partial class Texture : EngineObject
{
    private byte[] _memory = [];
    private volatile Task<byte[]?>? _decodeTask;
    private Task<byte[][]>? _mipMapTask;

    [Authored]
    internal FilterMode _filter = FilterMode.Linear;

    [Authored]
    internal WrapMode2D _wrap = WrapMode2D.Repeat;

    [Authored]
    internal int _anisotropy = 1;

    [Authored]
    internal bool _mipMaps;

    public Texture(int width, int height, TextureFormat format = TextureFormat.Rgba8, bool mipMaps = false)
    {
        Width = width;
        Height = height;
        Format = format;
        HasMipMaps = mipMaps;
        Bytes = new byte[width * height * BytesPerPixel];
        MarkRows(0, height);
    }

    /// <summary>Creates a texture without pixels in memory, for render textures and for textures that are about to be loaded.</summary>
    private protected Texture() { }

    public int Width { get; protected set; }
    public int Height { get; protected set; }
    public TextureFormat Format { get; private set; }
    public bool HasMipMaps
    {
        get => _mipMaps;
        private protected set => _mipMaps = value;
    }

    public bool IsReadable { get; private set; } = true;

    public FilterMode Filter
    {
        get => _filter;
        set => SetSampling(ref _filter, value);
    }

    public WrapMode2D Wrap
    {
        get => _wrap;
        set => SetSampling(ref _wrap, value);
    }

    /// <summary>Level of anisotropic filtering, from 1 to 16.</summary>
    public int Anisotropy
    {
        get => _anisotropy;
        set => SetSampling(ref _anisotropy, value);
    }

    internal int SamplingVersion { get; private protected set; } = 1;

    /// <summary>Rows that haven't been uploaded to the graphics card yet.</summary>
    internal (int From, int To) StaleRows { get; private set; }

    /// <summary>The texture on the graphics card, created by the graphics device.</summary>
    internal object? OnDevice { get; set; }

    internal ReadOnlySpan<byte> Pixels => Bytes;

    /// <summary>The pixels in memory. Reading them waits for an image that is still being decoded.</summary>
    private byte[] Bytes
    {
        get
        {
            if (_decodeTask is { } unpacking)
                Await(unpacking);
            return _memory;
        }
        set
        {
            _memory = value;
            _decodeTask = null;
        }
    }

    /// <summary>Returns the mip maps that were created in the background during loading. They are returned only once.</summary>
    internal byte[][]? TakeMipMaps()
    {
        Task<byte[][]>? making = _mipMapTask;
        _mipMapTask = null;
        return making?.GetAwaiter().GetResult();
    }

    private int BytesPerPixel => Format is TextureFormat.Alpha8 ? 1 : 4;

    /// <summary>Sets all pixels, row by row from the bottom.</summary>
    public void SetPixels(ReadOnlySpan<Color32> pixels)
    {
        if (!CheckReadable() || !CheckSize(pixels.Length, Width * Height))
            return;
        if (Format is TextureFormat.Rgba8)
            MemoryMarshal.AsBytes(pixels).CopyTo(Bytes);
        else
            for (int i = 0; i < pixels.Length; i++)
                WritePixel(i, pixels[i]);
        MarkRows(0, Height);
    }

    public void SetPixels(ReadOnlySpan<Color> pixels)
    {
        if (!CheckReadable() || !CheckSize(pixels.Length, Width * Height))
            return;
        for (int i = 0; i < pixels.Length; i++)
            WritePixel(i, pixels[i]);
        MarkRows(0, Height);
    }

    public void SetPixel(int x, int y, Color color)
    {
        if (!CheckReadable() || (uint)x >= (uint)Width || (uint)y >= (uint)Height)
            return;
        WritePixel(y * Width + x, color);
        MarkRows(y, y + 1);
    }

    /// <summary>Sets a block of pixels in the texture's own format, with the rows from bottom to top.</summary>
    public void SetBlock(int x, int y, int width, int height, ReadOnlySpan<byte> content)
    {
        int size = BytesPerPixel;
        if (!CheckReadable() || !CheckSize(content.Length, width * height * size))
            return;
        if (x < 0 || y < 0 || x + width > Width || y + height > Height)
            throw new ArgumentOutOfRangeException(nameof(x), $"The block leaves the texture {Name}");
        for (int row = 0; row < height; row++)
            content.Slice(row * width * size, width * size).CopyTo(Bytes.AsSpan(((y + row) * Width + x) * size));
        MarkRows(y, y + height);
    }

    public Color32[] GetPixels32()
    {
        if (!CheckReadable())
            return [];
        byte[] bytes = Bytes;
        if (Format is TextureFormat.Rgba8)
            return MemoryMarshal.Cast<byte, Color32>(bytes).ToArray();
        var pixels = new Color32[bytes.Length];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = new Color32(255, 255, 255, bytes[i]);
        return pixels;
    }

    public Color GetPixel(int x, int y)
    {
        if (!CheckReadable())
            return default;
        int index = Math.Clamp(y, 0, Height - 1) * Width + Math.Clamp(x, 0, Width - 1);
        return Format is TextureFormat.Rgba8 ? MemoryMarshal.Cast<byte, Color32>(Bytes)[index] : new Color32(255, 255, 255, Bytes[index]);
    }

    /// <summary>Changes the size and clears the pixels.</summary>
    public virtual void Resize(int width, int height)
    {
        if (!CheckReadable())
            return;
        Width = width;
        Height = height;
        Bytes = new byte[width * height * BytesPerPixel];
        MarkRows(0, height);
    }

    /// <summary>Uploads the texture now instead of when it is first drawn.</summary>
    public void Upload(bool dropMemoryCopy = false)
    {
        GraphicsDevice.Current.Upload(this);
        if (!dropMemoryCopy || !IsReadable)
            return;
        IsReadable = false;
        Bytes = [];
    }

    /// <summary>Copies an area of the active render target, or of the screen, into this texture.</summary>
    public void ReadTarget(int fromX, int fromY, int width, int height, int x = 0, int y = 0)
    {
        var pixels = new Color32[width * height];
        GraphicsDevice.Current.Read(RenderTexture.Active, fromX, fromY, width, height, pixels);
        SetBlock(x, y, width, height, MemoryMarshal.AsBytes(pixels.AsSpan()));
    }

    internal void ClearStaleRows() => StaleRows = default;

    internal void MarkAllStale() => StaleRows = (0, Height);

    private void WritePixel(int index, Color32 color)
    {
        if (Format is TextureFormat.Alpha8)
            Bytes[index] = color.A;
        else
            MemoryMarshal.Cast<byte, Color32>(Bytes.AsSpan())[index] = color;
    }

    private void MarkRows(int from, int to)
    {
        _mipMapTask = null;
        StaleRows = StaleRows.To == 0 ? (from, to) : (Math.Min(from, StaleRows.From), Math.Max(to, StaleRows.To));
    }

    private void SetSampling<T>(ref T field, T value)
        where T : struct
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        SamplingVersion++;
    }

    private bool CheckSize(int given, int needed)
    {
        if (given == needed)
            return true;
        Log.Error($"The texture {Name} of {Width} x {Height} needs {needed} values, but {given} were set", this);
        return false;
    }

    private bool CheckReadable()
    {
        if (!IsReadable)
            Log.Error($"The texture {Name} no longer has its pixels in memory", this);
        return IsReadable;
    }
}
