namespace Zorvik.Graphics;

/// <summary>Provides temporary render textures and tracks how much memory they take.</summary>
public static class RenderTextureAllocator
{
    private const long BitsPerMegabyte = 1024 * 1024 * 8;
    private const int StencilBits = 8;

    /// <summary>The total size of the textures in use, in bits.</summary>
    public static long BitsAllocated { get; private set; }
    public static double MBAllocated => BitsToMBytes(BitsAllocated);

    public static long BitsWarningThreshold { get; set; } = MBytesToBits(256);
    public static long BitsErrorThreshold { get; set; } = MBytesToBits(512);

    public static RenderTexture GetTemporary(
        int width,
        int height,
        int depthBuffer = 0,
        RenderTextureFormat format = RenderTextureFormat.Default,
        int antiAliasing = 1
    ) => AllocateTexture(RenderTexture.GetTemporary(width, height, depthBuffer, format, antiAliasing));

    public static RenderTexture GetTemporary(in RenderTextureDescription descriptor) =>
        AllocateTexture(RenderTexture.GetTemporary(descriptor));

    public static void ReleaseTemporary(RenderTexture? texture)
    {
        ReleaseTexture(texture);
        RenderTexture.ReleaseTemporary(texture);
    }

    public static RenderTexture AllocateTexture(RenderTexture texture)
    {
        BitsAllocated += GetBitsSize(texture);
        return texture;
    }

    public static RenderTexture? ReleaseTexture(RenderTexture? texture)
    {
        BitsAllocated -= GetBitsSize(texture);
        return texture;
    }

    public static double BitsToMBytes(long bits) => (double)bits / BitsPerMegabyte;

    public static long MBytesToBits(double megaBytes) => (long)(megaBytes * BitsPerMegabyte);

    public static long GetBitsSize(RenderTexture? texture) =>
        texture == null ? 0 : (long)GetBitsByPixels(texture) * texture.Width * texture.Height;

    public static int GetBitsByPixels(RenderTexture texture)
    {
        int depth = texture.DepthBits > 0 ? texture.DepthBits + StencilBits : 0;
        return GetBitsByPixels(texture.ColorFormat) + depth * texture.Samples * texture.Samples;
    }

    public static int GetBitsByPixels(RenderTextureFormat format) =>
        format switch
        {
            RenderTextureFormat.R8 => 8,
            RenderTextureFormat.Rgb565 or RenderTextureFormat.Rgba4 or RenderTextureFormat.Rgb5A1 or RenderTextureFormat.R16Float => 16,
            RenderTextureFormat.Depth => 24,
            RenderTextureFormat.Default
            or RenderTextureFormat.Rgba8
            or RenderTextureFormat.Bgra8
            or RenderTextureFormat.ShadowMap
            or RenderTextureFormat.Rgb10A2
            or RenderTextureFormat.R11G11B10Float
            or RenderTextureFormat.Rg16Float
            or RenderTextureFormat.R32Float
            or RenderTextureFormat.R32Int => 32,
            RenderTextureFormat.DefaultHdr
            or RenderTextureFormat.Rgba16
            or RenderTextureFormat.Rgba16Float
            or RenderTextureFormat.Rg32Float
            or RenderTextureFormat.Rg32Int => 64,
            RenderTextureFormat.Rgba32Float or RenderTextureFormat.Rgba32Int => 128,
            _ => 0,
        };
}
