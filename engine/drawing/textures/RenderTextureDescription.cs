namespace Engine;

public enum RenderTextureFormat
{
    Default,
    Rgba8,
    Depth,

    /// <summary>Depths for comparison in shaders, with filtering.</summary>
    ShadowMap,
    DefaultHdr,
    Rgba16,
    Rgba16Float,
    Rgba32Float,
    R11G11B10Float,
    Rgb10A2,
    Rgb565,
    Rgba4,
    Rgb5A1,
    Bgra8,
    R8,
    R16Float,
    R32Float,
    Rg16Float,
    Rg32Float,
    R32Int,
    Rg32Int,
    Rgba32Int,
}

public enum TextureDimension
{
    Flat = 2,
    Cube = 4,
}

/// <summary>Describes a render texture. Textures with equal descriptions are interchangeable.</summary>
public record struct RenderTextureDescription
{
    public RenderTextureDescription(int width, int height, RenderTextureFormat format = RenderTextureFormat.Default, int depthBits = 0)
    {
        Width = width;
        Height = height;
        Format = format;
        DepthBits = depthBits;
    }

    public bool AutoGenerateMipMaps { get; set; } = true;
    public bool BindMultisampled { get; set; }
    public RenderTextureFormat Format { get; set; }

    /// <summary>Depth bits: 0, 16, 24 or 32.</summary>
    public int DepthBits { get; set; }
    public TextureDimension Dimension { get; set; } = TextureDimension.Flat;
    public bool RandomWrite { get; set; }
    public int Flags { get; set; }
    public int Height { get; set; }
    public int Memoryless { get; set; }

    /// <summary>Samples per pixel: 1, 2, 4 or 8.</summary>
    public int Samples { get; set; } = 1;
    public int ShadowSampling { get; set; }

    /// <summary>Whether colours are stored as sRGB. Only used to compare descriptions; colours are never converted.</summary>
    public bool IsSrgb { get; set; }
    public bool HasMipMaps { get; set; }
    public int VolumeDepth { get; set; } = 1;
    public int VrUsage { get; set; }
    public int Width { get; set; }

    internal readonly bool IsDepthOnly => Format is RenderTextureFormat.Depth or RenderTextureFormat.ShadowMap;
}
