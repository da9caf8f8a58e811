using Zorvik.Graphics;

namespace Zorvik.Rendering;

// Texture operations that several effects share.
public abstract partial class PostProcessEffect
{
    /// <summary>Blurs a texture in place, first horizontally, then vertically.</summary>
    /// <param name="blurDirectionPropertyID">Receives the direction of each pass.</param>
    public static void BlurTexture(RenderTexture source, Material material, PropertyId blurDirectionPropertyID, int blurPass) =>
        BlurTexture(source, source, material, blurDirectionPropertyID, blurPass);

    public static void BlurTexture(
        Texture sourceTexture,
        RenderTexture destination,
        Material material,
        PropertyId blurDirectionPropertyID,
        int blurPass
    )
    {
        RenderTexture half = RenderTextureAllocator.GetTemporary(sourceTexture.Width, sourceTexture.Height, 0, destination.ColorFormat);
        sourceTexture.Filter = half.Filter = FilterMode.Linear;
        sourceTexture.Wrap = half.Wrap =
            sourceTexture.Width.IsPowerOfTwo() && sourceTexture.Height.IsPowerOfTwo() ? WrapMode2D.Repeat : WrapMode2D.Clamp;
        material.SetVector(blurDirectionPropertyID, new Vector4(1f, 0f, 0f, 0f));
        Drawing.Copy(sourceTexture, half, material, blurPass);
        material.SetVector(blurDirectionPropertyID, new Vector4(0f, 1f, 0f, 0f));
        Drawing.Copy(half, destination, material, blurPass);
        RenderTextureAllocator.ReleaseTemporary(half);
    }

    /// <summary>Returns a smaller copy, which is a temporary texture.</summary>
    /// <param name="destroySource">Whether to release the source. If so, a factor of 1 returns the source itself, not a copy.</param>
    public static RenderTexture DownScaleTexture(RenderTexture source, int factor, bool destroySource)
    {
        if (factor <= 1 && destroySource)
            return source;
        RenderTexture small = RenderTextureAllocator.GetTemporary(source.Width / factor, source.Height / factor, 0, source.ColorFormat);
        Drawing.Copy(source, small);
        if (destroySource)
            RenderTextureAllocator.ReleaseTemporary(source);
        return small;
    }

    /// <summary>Applies a material's pass to an image in place.</summary>
    protected static void ApplyPass(RenderTexture picture, Material material, int pass)
    {
        RenderTexture reworked = RenderTextureAllocator.GetTemporary(picture.Description);
        GraphicsHelper.Blit(picture, reworked, material, pass);
        RenderTexture.Swap(picture, reworked);
        RenderTextureAllocator.ReleaseTemporary(reworked);
    }

    /// <summary>Returns a texture that the effect keeps between frames. Creates a new one when the size or format changes.</summary>
    protected static RenderTexture EnsureTexture(ref RenderTexture? own, in RenderTextureDescription description)
    {
        if (own != null && own.Description.DescriptorEquals(description))
            return own;
        ReleaseTexture(ref own);
        own = new RenderTexture(description);
        return own;
    }

    protected static void ReleaseTexture(ref RenderTexture? own)
    {
        if (own != null)
            DestroyNow(own);
        own = null;
    }

    public static bool TryGetLightInScene([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Light? light, LightType type)
    {
        light = Scenes.FindComponents<Light>().Find(light => light.IsActiveAndEnabled && light.Type == type);
        return light is not null;
    }
}
