namespace Engine;

/// <summary>A texture that cameras and command lists draw into. It can be released, changed and created again and stays the same object.</summary>
public sealed partial class RenderTexture : Texture
{
    private RenderTextureDescription _description;

    public RenderTexture(int width, int height, int depthBits = 0, RenderTextureFormat format = RenderTextureFormat.Default)
        : this(new RenderTextureDescription(width, height, format, depthBits))
    {
    }

    public RenderTexture(RenderTextureDescription description)
    {
        Apply(description);
        Wrap = WrapMode2D.Clamp;
    }

    private RenderTexture() : this(1, 1)
    {
    }

    /// <summary>The texture into which game code draws when it draws at once; none means the screen.</summary>
    public static RenderTexture? Active
    {
        get => Drawing.Target.Color ?? Drawing.Target.Depth;
        set => Drawing.SetTarget(value);
    }

    /// <summary>The texture's size and form. Setting it releases the content.</summary>
    public RenderTextureDescription Description
    {
        get => _description;
        set
        {
            if (_description == value) return;
            Release();
            Apply(value);
        }
    }

    public int DepthBits { get => _description.DepthBits; set => Description = _description with { DepthBits = value }; }
    public int Samples { get => _description.Samples; set => Description = _description with { Samples = Math.Max(1, value) }; }
    public RenderTextureFormat ColorFormat { get => _description.Format; set => Description = _description with { Format = value }; }
    public TextureDimension Dimension { get => _description.Dimension; set => Description = _description with { Dimension = value }; }

    public override bool IsCube => _description.Dimension is TextureDimension.Cube;

    public bool IsCreated { get; private set; }

    /// <summary>The two halves, for cameras that take colour and depth from different textures.</summary>
    public RenderBuffer ColorBuffer => new(this);
    public RenderBuffer DepthBuffer => new(this);

    /// <summary>Makes it on the graphics card now; otherwise the first use does.</summary>
    public bool Create()
    {
        if (IsCreated) return true;
        IsCreated = true;
        GraphicsDevice.Current.Create(this);
        return true;
    }

    /// <summary>Frees its memory on the graphics card.</summary>
    public void Release()
    {
        if (!IsCreated) return;
        IsCreated = false;
        GraphicsDevice.Current.Release(this);
    }

    public override void Resize(int width, int height) => Description = _description with { Width = width, Height = height };

    /// <summary>Two textures of one kind change their contents, which costs less than any copy.</summary>
    public static void Swap(RenderTexture one, RenderTexture other)
    {
        if (one._description != other._description) throw new ArgumentException($"{one.Name} and {other.Name} are of different kinds");
        (one.OnDevice, other.OnDevice) = (other.OnDevice, one.OnDevice);
        (one.IsCreated, other.IsCreated) = (other.IsCreated, one.IsCreated);
        one.SamplingVersion = other.SamplingVersion = Math.Max(one.SamplingVersion, other.SamplingVersion) + 1;
        // Either may be the target right now.
        Drawing.Restore(Drawing.Save());
    }

    /// <summary>The content as a texture in memory, from which a PNG can be made.</summary>
    public Texture ReadBack()
    {
        var texture = new Texture(Width, Height) { Name = Name };
        var pixels = new Color32[Width * Height];
        GraphicsDevice.Current.Read(this, 0, 0, Width, Height, pixels);
        texture.SetPixels(pixels);
        return texture;
    }

    private protected override void End()
    {
        if (IsDestroyed) return;
        Release();
        base.End();
    }

    private void Apply(RenderTextureDescription description)
    {
        _description = description;
        (Width, Height, HasMipMaps) = (description.Width, description.Height, description.HasMipMaps);
    }
}

/// <summary>A render texture's colour or depth as a target. An empty one stands for the screen.</summary>
public readonly record struct RenderBuffer(RenderTexture? Texture);
