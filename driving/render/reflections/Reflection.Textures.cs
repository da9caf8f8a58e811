/*
 * Creates, shares and frees the sharp and blurred textures that BindTextures puts on the
 * renderers. CreateRenderTextures makes the probe's own set, while the Set methods take textures
 * from elsewhere; both ways end by binding. _destroyTextureOnQuit records which of the two came
 * last, and OnDestroy frees the textures only if it is true. AllowTemporaryRenderTexture decides
 * whether textures come from the allocator's pool or are created directly, and it is asked again
 * when they are freed.
 */
using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

// The textures of the surroundings: the probe's own, or shared ones that another object draws.
public partial class Reflection
{
    private const int DefaultResolution = 128;
    private const int DepthBits = 24;

    private RenderTexture? _renderTexture;
    private RenderTexture? _backRenderTexture;
    private RenderTexture? _roughRenderTexture;
    private Texture? _bakedReflection;

    /// <summary>Whether the textures are destroyed with the probe. False for shared textures.</summary>
    private bool _destroyTextureOnQuit = true;

    /// <summary>The cube map, or the first half of the surroundings if the probe draws two halves.</summary>
    public RenderTexture? RenderTexture => _renderTexture.Alive;
    public RenderTexture? BackRenderTexture => _backRenderTexture.Alive;

    /// <summary>The blurred surroundings for matte paints.</summary>
    public RenderTexture? RoughRenderTexture
    {
        get => _roughRenderTexture.Alive;
        set => _roughRenderTexture = value;
    }

    public static bool GlobalAllowTemporaryRenderTexture() => true;

    /// <param name="textureSize">Values below 1 use the quality profile's size.</param>
    public static RenderTexture CreateTemporaryRenderTexture(string name, ReflectionShape shape, bool allowTemporary, int textureSize)
    {
        if (textureSize < 1)
            textureSize = GetTextureResolution(shape);
        var format = CameraTextureFormat.LDR;
        // Both the manager and a quality profile are needed to pick a format. If either is
        // missing, the error is logged and LDR is kept. Otherwise the smaller enum value wins, so
        // the profile caps the manager's choice.
        if (ReflectionManager.TryGetInstance is { } manager && GraphicsQualityLevel.QualityProfile is { } profile)
            format = (CameraTextureFormat)Math.Min((int)manager.TextureFormat, (int)profile.MaxCameraTextureFormat);
        else
            Logger.LogError(nameof(Reflection), "Cannot find instance of ReflectionManager in the scene.");

        var description = new RenderTextureDescription(
            textureSize,
            textureSize,
            Zorvik.Graphics.GraphicsHelper.GetCameraTextureFormat(format),
            DepthBits
        );
        // Mip maps prevent reflections from flickering.
        if (shape is not ReflectionShape.DualParaboloidMap)
            description = description with { Dimension = TextureDimension.Cube, HasMipMaps = true };
        RenderTexture texture = allowTemporary ? RenderTextureAllocator.GetTemporary(description) : new RenderTexture(description);
        texture.Name = name;
        texture.Anisotropy = 0;
        texture.Filter = FilterMode.Linear;
        texture.Wrap = WrapMode2D.Repeat;
        // Trilinear filtering blends between mip levels, which hides the steps where the level
        // changes. The two halves have no mip maps and stay linear.
        if (description.HasMipMaps)
            texture.Filter = FilterMode.Trilinear;
        return texture;
    }

    /// <summary>
    /// The flag must have the value used at creation: a pooled texture goes back to the allocator,
    /// a direct one is released.
    /// </summary>
    public static void DestroyTemporaryRenderTexture(RenderTexture texture, bool allowTemporary)
    {
        if (allowTemporary)
            RenderTextureAllocator.ReleaseTemporary(texture);
        else
            texture.Release();
    }

    /// <summary>
    /// Without a quality profile, or for a value that is neither of the two real shapes, the size
    /// is 128.
    /// </summary>
    public static int GetTextureResolution(ReflectionShape shape)
    {
        if (GraphicsQualityProfile.CurrentProfile is { } profile)
        {
            return shape switch
            {
                ReflectionShape.CubeMap => profile.CubeMapResolution,
                ReflectionShape.DualParaboloidMap => profile.DualParaboloidMapResolution,
                _ => DefaultResolution,
            };
        }
        Logger.LogWarning(
            nameof(Reflection),
            "There is no GraphicsQualityLevel in this scene \r\n\t\t\t\t\t\t\t\t\t to get the reflection texture resolution."
        );
        return DefaultResolution;
    }

    /// <summary>
    /// An override must return the same value throughout the probe's life, because DestroyTextures
    /// asks again to choose how to free.
    /// </summary>
    public virtual bool AllowTemporaryRenderTexture() => true;

    /// <summary>Uses a texture that another object draws.</summary>
    public void SetRenderTexture(RenderTexture? renderTexture)
    {
        _renderTexture = renderTexture;
        UseSharedTexture();
    }

    /// <summary>Uses a baked image.</summary>
    public void SetRenderTexture(Texture? bakedCubeMap)
    {
        // The shape has to be a cube map, because BindTextures looks at the baked image only in
        // that case. A live render texture still takes precedence.
        _mode = ReflectionShape.CubeMap;
        _bakedReflection = bakedCubeMap;
        UseSharedTexture();
    }

    /// <summary>
    /// The mode stays as it is, and the back half is bound only if the mode is DualParaboloidMap.
    /// </summary>
    public void SetRenderTextures(RenderTexture? front, RenderTexture? back)
    {
        _renderTexture = front;
        _backRenderTexture = back;
        UseSharedTexture();
    }

    public void SetRoughRenderTexture(RenderTexture? rough)
    {
        _roughRenderTexture = rough;
        UseSharedTexture();
    }

    /// <summary>Creates the probe's own textures.</summary>
    public void CreateRenderTextures(int textureSize)
    {
        DestroyTextures();
        bool allowTemporary = AllowTemporaryRenderTexture();
        _renderTexture = CreateTemporaryRenderTexture(Name, _mode, allowTemporary, textureSize);
        if (_mode == ReflectionShape.DualParaboloidMap)
            _backRenderTexture = CreateTemporaryRenderTexture(Name, _mode, allowTemporary, textureSize);
        // The blurred texture has a fixed size, whatever textureSize is.
        const int size = ReflectionManager.RoughReflectionSize;
        _roughRenderTexture = allowTemporary ? RenderTextureAllocator.GetTemporary(size, size) : new RenderTexture(size, size, DepthBits);
        _roughRenderTexture.Name = Name;
        _roughRenderTexture.Filter = FilterMode.Linear;
        _roughRenderTexture.Wrap = WrapMode2D.Repeat;
        // An earlier shared texture may have cleared this flag. It has to be true again, or
        // OnDestroy wouldn't free the new textures.
        _destroyTextureOnQuit = true;
        BindTextures();
    }

    public void DestroyTextures()
    {
        bool isTemporary = AllowTemporaryRenderTexture();
        ReadOnlySpan<RenderTexture?> textures = [_renderTexture, _backRenderTexture, _roughRenderTexture];
        foreach (RenderTexture? texture in textures)
            if (texture != null)
                DestroyTemporaryRenderTexture(texture, isTemporary);
        // Clearing the fields keeps a second call from freeing the same textures twice.
        _renderTexture = null;
        _backRenderTexture = null;
        _roughRenderTexture = null;
        _bakedReflection = null;
    }

    private void UseSharedTexture()
    {
        _destroyTextureOnQuit = false;
        BindTextures();
    }
}
