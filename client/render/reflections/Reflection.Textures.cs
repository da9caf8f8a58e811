/*
 * Makes, holds and gives back the textures in which a probe shows its surroundings. A probe either
 * gets its own through CreateRenderTextures or is lent some through the setters, which end in
 * UseSharedTexture; a flag remembers which of the two came last. Both ways finish with
 * BindTextures, after the fields and the flag are set. The static methods pick size and format
 * from the quality profile and the ReflectionManager, and can be used without a probe.
 */
using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

// The textures that hold the surroundings: the probe's own, or lent by who draws them.
public partial class Reflection
{
    private const int DefaultResolution = 128, DepthBits = 24;

    private RenderTexture? _renderTexture, _backRenderTexture, _roughRenderTexture;
    private Texture? _bakedReflection;

    /// <summary>The textures go with the probe. False for those that belong to somebody else.</summary>
    private bool _destroyTextureOnQuit = true;

    /// <summary>The cube, or the first half.</summary>
    public RenderTexture? RenderTexture => _renderTexture == null ? null : _renderTexture;
    /// <summary>
    /// The comparison lets a texture that merely counts as null come out as a real null, which
    /// callers can test with ?. and patterns.
    /// </summary>
    public RenderTexture? BackRenderTexture => _backRenderTexture == null ? null : _backRenderTexture;

    /// <summary>The surroundings blurred for paints that don't shine.</summary>
    public RenderTexture? RoughRenderTexture { get => _roughRenderTexture == null ? null : _roughRenderTexture; set => _roughRenderTexture = value; }

    public static bool GlobalAllowTemporaryRenderTexture() => true;

    /// <param name="textureSize">Below 1 the quality profile decides.</param>
    public static RenderTexture CreateTemporaryRenderTexture(string name, ReflectionShape shape, bool allowTemporary, int textureSize)
    {
        // A size of 0 for a cube takes the profile's CubeMapResolution, or 128 when there is no
        // profile.
        if (textureSize < 1) textureSize = GetTextureResolution(shape);
        var format = CameraTextureFormat.LDR;
        // The lower of the two limits wins: HDR_Full (2) from the manager and HDR_Medium (1) from
        // the profile give HDR_Medium. If either of them is missing, the format stays LDR.
        if (ReflectionManager.TryGetInstance is { } manager && GraphicsQualityLevel.QualityProfile is { } profile)
            format = (CameraTextureFormat)Math.Min((int)manager.TextureFormat, (int)profile.MaxCameraTextureFormat);
        else Logger.LogError(nameof(Reflection), "Cannot find instance of ReflectionManager in the scene.");

        var wanted = new RenderTextureDescription(textureSize, textureSize, Zorvik.Graphics.GraphicsHelper.GetCameraTextureFormat(format), DepthBits);
        // Smaller copies keep what mirrors the surroundings from flickering.
        if (shape is not ReflectionShape.DualParaboloidMap) wanted = wanted with { Dimension = TextureDimension.Cube, HasMipMaps = true };
        // Whoever gets the texture has to remember allowTemporary, since giving it back takes the
        // same answer.
        RenderTexture texture = allowTemporary ? RenderTextureAllocator.GetTemporary(wanted) : new RenderTexture(wanted);
        (texture.Name, texture.Anisotropy, texture.Filter, texture.Wrap) = (name, 0, FilterMode.Linear, WrapMode2D.Repeat);
        // Replaces the Linear set just above. Only trilinear filtering blends between the smaller
        // copies, and halves of a dual paraboloid have none.
        if (wanted.HasMipMaps) texture.Filter = FilterMode.Trilinear;
        return texture;
    }

    /// <summary>
    /// The flag must be the one given at creation: it decides whether the texture returns to the
    /// allocator or is released directly.
    /// </summary>
    public static void DestroyTemporaryRenderTexture(RenderTexture texture, bool allowTemporary)
    {
        if (allowTemporary) RenderTextureAllocator.ReleaseTemporary(texture);
        else texture.Release();
    }

    public static int GetTextureResolution(ReflectionShape shape)
    {
        if (GraphicsQualityProfile.CurrentProfile is { } profile)
            return shape switch
            {
                ReflectionShape.CubeMap => profile.CubeMapResolution,
                ReflectionShape.DualParaboloidMap => profile.DualParaboloidMapResolution,
                _ => DefaultResolution,
            };
        Logger.LogWarning(nameof(Reflection),
            "There is no GraphicsQualityLevel in this scene \r\n\t\t\t\t\t\t\t\t\t to get the reflection texture resolution.");
        return DefaultResolution;
    }

    /// <summary>
    /// Asked when textures are made and again when they are destroyed. An override has to answer
    /// the same both times, or a texture goes back the wrong way.
    /// </summary>
    public virtual bool AllowTemporaryRenderTexture() => true;

    /// <summary>Shows a texture that somebody else draws.</summary>
    public void SetRenderTexture(RenderTexture? renderTexture)
    {
        // Only this slot changes; the back half and the rough texture stay as they were.
        _renderTexture = renderTexture;
        UseSharedTexture();
    }

    /// <summary>Shows a picture that is never drawn anew.</summary>
    public void SetRenderTexture(Texture? bakedCubeMap)
    {
        (_mode, _bakedReflection) = (ReflectionShape.CubeMap, bakedCubeMap);
        // The mode was set to a cube before this, so that binding already sees the shape that fits
        // the picture.
        UseSharedTexture();
    }

    public void SetRenderTextures(RenderTexture? front, RenderTexture? back)
    {
        (_renderTexture, _backRenderTexture) = (front, back);
        UseSharedTexture();
    }

    public void SetRoughRenderTexture(RenderTexture? rough)
    {
        _roughRenderTexture = rough;
        UseSharedTexture();
    }

    /// <summary>Gives the probe textures of its own.</summary>
    public void CreateRenderTextures(int textureSize)
    {
        // Comes first because the fields are overwritten below, and the earlier textures could
        // then no longer be given back.
        DestroyTextures();
        bool allowTemporary = AllowTemporaryRenderTexture();
        _renderTexture = CreateTemporaryRenderTexture(Name, _mode, allowTemporary, textureSize);
        // Only this shape needs a second texture, of the same size and format as the first. The
        // mode must therefore be chosen before this method is called.
        if (_mode == ReflectionShape.DualParaboloidMap) _backRenderTexture = CreateTemporaryRenderTexture(Name, _mode, allowTemporary, textureSize);
        const int size = ReflectionManager.RoughReflectionSize;
        // Flat, and 128 by 128 whatever textureSize says: a probe with a cube of 512 still gets a
        // rough texture of 128.
        _roughRenderTexture = allowTemporary ? RenderTextureAllocator.GetTemporary(size, size) : new RenderTexture(size, size, DepthBits);
        (_roughRenderTexture.Name, _roughRenderTexture.Filter, _roughRenderTexture.Wrap) = (Name, FilterMode.Linear, WrapMode2D.Repeat);
        // An earlier loan may have cleared it.
        _destroyTextureOnQuit = true;
        BindTextures();
    }

    /// <summary>
    /// Empty slots are skipped and all are null afterwards, so a cube without a back half is no
    /// special case and a second call finds nothing to do.
    /// </summary>
    public void DestroyTextures()
    {
        bool isTemporary = AllowTemporaryRenderTexture();
        foreach (RenderTexture? texture in (ReadOnlySpan<RenderTexture?>)[_renderTexture, _backRenderTexture, _roughRenderTexture])
            if (texture != null) DestroyTemporaryRenderTexture(texture, isTemporary);
        (_renderTexture, _backRenderTexture, _roughRenderTexture, _bakedReflection) = (null, null, null, null);
    }

    private void UseSharedTexture()
    {
        _destroyTextureOnQuit = false;
        BindTextures();
    }
}
