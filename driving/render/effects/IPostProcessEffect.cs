using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>The stage at which an effect is applied.</summary>
public enum PostProcessEffectType
{
    /// <summary>Changes the camera's image in place.</summary>
    Global = 0,

    /// <summary>Returns a texture that is blended in.</summary>
    Additive = 1,

    /// <summary>Composes the image itself.</summary>
    Compositer = 2,

    /// <summary>Changes the composed image.</summary>
    Final = 3,
}

/// <summary>The texture that an effect adds to the image. Without a texture, the effect adds nothing.</summary>
public readonly struct PostEffectResult(PropertyId property, Texture? texture, bool clear)
{
    public static readonly PostEffectResult Nothing = new(default, null, false);

    public PropertyId Property { get; } = property;
    public Texture? Texture { get; } = texture;

    /// <summary>Whether the texture is temporary and has to be released by the camera.</summary>
    public bool Clear { get; } = clear;
}

/// <summary>Replaces the default composition of the image.</summary>
public interface ICompositerPostProcess
{
    bool IsEnabled();
    bool CompositeEffects(RenderTexture source, RenderTexture? destination, List<PostEffectResult> results);
}

/// <summary>Additional images that a camera renders besides the colours.</summary>
[Flags]
public enum DepthTextureMode
{
    None = 0,
    Depth = 1,
    DepthNormals = 2,
    MotionVectors = 4,
}

/// <summary>An effect on a camera's finished image. Each camera uses its own copy.</summary>
public abstract class IPostProcessEffect : DataAsset
{
    public abstract bool IsEnabled();

    /// <summary>Returns a copy for one camera. The camera has to destroy the copy.</summary>
    public abstract IPostProcessEffect Instantiate();
    public abstract PostProcessEffectType GetEffectType();
    public abstract void Initialize(ZorvikCamera zorvikCamera, Camera camera);
    public abstract bool IsAllowed(List<IPostProcessEffect> effects);
    public abstract void OnPreCameraRender(Camera camera, RenderTexture? source);
    public abstract DepthTextureMode GetCameraFlags();

    /// <summary>Applies the effect. Additive effects are called even while they are disabled.</summary>
    /// <param name="downScaledSource">The image at a quarter of its width and height; null if no effect needs it.</param>
    public abstract PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    );
    public abstract bool NeedDownScaledSource();
}
