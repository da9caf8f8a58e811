namespace Engine;

/// <summary>A texture into which cameras and command lists draw. It can be released and created again with another size.</summary>
public sealed class RenderTexture : Texture
{
    /// <summary>Frames for which an unused pooled texture keeps its memory.</summary>
    private const int PoolFrames = 15;

    private static readonly List<(RenderTexture Texture, int Frame)> _pool = [];

    private RenderTextureDescription _description;

    public RenderTexture(int width, int height, int depthBits = 0, RenderTextureFormat format = RenderTextureFormat.Default)
        : this(new RenderTextureDescription(width, height, format, depthBits)) { }

    public RenderTexture(RenderTextureDescription description)
    {
        Apply(description);
        Wrap = WrapMode2D.Clamp;
    }

    private RenderTexture()
        : this(1, 1) { }

    /// <summary>The current render target; null for the screen.</summary>
    public static RenderTexture? Active
    {
        get => Drawing.Target.Color ?? Drawing.Target.Depth;
        set => Drawing.SetTarget(value);
    }

    /// <summary>Size and format of the texture. Setting it releases the content.</summary>
    public RenderTextureDescription Description
    {
        get => _description;
        set
        {
            if (_description == value)
                return;
            Release();
            Apply(value);
        }
    }

    public int DepthBits
    {
        get => _description.DepthBits;
        set => Description = _description with { DepthBits = value };
    }

    public int Samples
    {
        get => _description.Samples;
        set => Description = _description with { Samples = Math.Max(1, value) };
    }

    public RenderTextureFormat ColorFormat
    {
        get => _description.Format;
        set => Description = _description with { Format = value };
    }

    public TextureDimension Dimension
    {
        get => _description.Dimension;
        set => Description = _description with { Dimension = value };
    }

    public override bool IsCube => _description.Dimension is TextureDimension.Cube;

    public bool IsCreated { get; private set; }

    /// <summary>Colour and depth separately, for cameras that use different textures for them.</summary>
    public RenderBuffer ColorBuffer => new(this);
    public RenderBuffer DepthBuffer => new(this);

    /// <summary>Allocates the texture on the graphics card now instead of when it is first used.</summary>
    public bool Create()
    {
        if (IsCreated)
            return true;
        IsCreated = true;
        GraphicsDevice.Current.Create(this);
        return true;
    }

    /// <summary>Frees the memory on the graphics card.</summary>
    public void Release()
    {
        if (!IsCreated)
            return;
        IsCreated = false;
        GraphicsDevice.Current.Release(this);
    }

    public override void Resize(int width, int height) => Description = _description with { Width = width, Height = height };

    /// <summary>Swaps the contents of two textures with equal descriptions. Cheaper than a copy.</summary>
    public static void Swap(RenderTexture one, RenderTexture other)
    {
        if (one._description != other._description)
            throw new ArgumentException($"{one.Name} and {other.Name} have different descriptions");
        (one.OnDevice, other.OnDevice) = (other.OnDevice, one.OnDevice);
        (one.IsCreated, other.IsCreated) = (other.IsCreated, one.IsCreated);
        one.SamplingVersion = other.SamplingVersion = Math.Max(one.SamplingVersion, other.SamplingVersion) + 1;
        // Bind the render target again, because it may be one of the two textures.
        Drawing.Restore(Drawing.Save());
    }

    /// <summary>Returns a copy of the content in memory, for example to encode it as a PNG.</summary>
    public Texture ReadBack()
    {
        var texture = new Texture(Width, Height) { Name = Name };
        var pixels = new Color32[Width * Height];
        GraphicsDevice.Current.Read(this, 0, 0, Width, Height, pixels);
        texture.SetPixels(pixels);
        return texture;
    }

    /// <summary>Returns a temporary texture from a pool. Its content is undefined.</summary>
    public static RenderTexture GetTemporary(
        int width,
        int height,
        int depthBits = 0,
        RenderTextureFormat format = RenderTextureFormat.Default,
        int samples = 1
    ) => GetTemporary(new RenderTextureDescription(width, height, format, depthBits) { Samples = Math.Max(1, samples) });

    public static RenderTexture GetTemporary(in RenderTextureDescription description)
    {
        for (int i = _pool.Count - 1; i >= 0; i--)
        {
            RenderTexture spare = _pool[i].Texture;
            if (spare._description != description)
                continue;
            _pool.RemoveAt(i);
            spare.Filter = FilterMode.Linear;
            spare.Wrap = WrapMode2D.Clamp;
            return spare;
        }
        return new RenderTexture(description) { Name = "Temporary" };
    }

    public static void ReleaseTemporary(RenderTexture? texture)
    {
        if (texture == null)
            return;
        foreach ((RenderTexture spare, _) in _pool)
            if (ReferenceEquals(spare, texture))
                return;
        _pool.Add((texture, Clock.FrameCount));
    }

    internal static void FreePooled(bool all = false)
    {
        for (int i = _pool.Count - 1; i >= 0; i--)
        {
            if (!all && Clock.FrameCount - _pool[i].Frame < PoolFrames)
                continue;
            DestroyNow(_pool[i].Texture);
            _pool.RemoveAt(i);
        }
    }

    private protected override void End()
    {
        if (IsDestroyed)
            return;
        Release();
        base.End();
    }

    private void Apply(RenderTextureDescription description)
    {
        _description = description;
        Width = description.Width;
        Height = description.Height;
        HasMipMaps = description.HasMipMaps;
    }
}

/// <summary>The colour or the depth buffer of a render texture. A camera draws into one of each, or to the screen if neither has a texture.</summary>
public readonly record struct RenderBuffer(RenderTexture? Texture);
