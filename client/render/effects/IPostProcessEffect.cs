using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>When an effect has its turn.</summary>
public enum PostProcessEffectType
{
    /// <summary>Reworks the camera's picture in place.</summary>
    Global = 0,

    /// <summary>Gives a texture that is blended in.</summary>
    Additive = 1,

    /// <summary>Puts all together itself.</summary>
    Compositer = 2,

    /// <summary>Reworks the picture that has been put together.</summary>
    Final = 3,
}

/// <summary>What an effect adds to a picture: a texture, and the shader property that takes it. Without a texture it adds nothing this time.</summary>
public readonly struct PostEffectResult(PropertyId property, Texture? texture, bool clear)
{
    public static readonly PostEffectResult Nothing = new(default, null, false);

    public PropertyId Property { get; } = property;
    public Texture? Texture { get; } = texture;

    /// <summary>The texture is borrowed, and the camera gives it back.</summary>
    public bool Clear { get; } = clear;
}

/// <summary>Takes the place of the usual putting together.</summary>
public interface ICompositerPostProcess
{
    bool IsEnabled();
    bool CompositeEffects(RenderTexture source, RenderTexture? destination, List<PostEffectResult> results);
}

/// <summary>Pictures that a camera keeps beside the colours.</summary>
[Flags]
public enum DepthTextureMode
{
    None = 0,
    Depth = 1,
    DepthNormals = 2,
    MotionVectors = 4,
}

/// <summary>Something that is done to a camera's finished picture. Each camera works with a copy of its own.</summary>
public abstract class IPostProcessEffect : DataAsset
{
    public abstract bool IsEnabled();

    /// <summary>A copy for one camera, which destroys it when it has no more use for it.</summary>
    public abstract IPostProcessEffect Instantiate();
    public abstract PostProcessEffectType GetEffectType();
    public abstract void Initialize(ZorvikCamera zorvikCamera, Camera camera);
    public abstract bool IsAllowed(List<IPostProcessEffect> effects);
    public abstract void OnPreCameraRender(Camera camera, RenderTexture? source);
    public abstract DepthTextureMode GetCameraFlags();

    /// <summary>Additive effects are asked also while they are off; the others only while they are on.</summary>
    /// <param name="downScaledSource">A quarter of the size, if an effect needs it.</param>
    public abstract PostEffectResult ApplyPostProcessEffect(Camera camera, RenderTexture sourceEffectTexture, RenderTexture? downScaledSource);
    public abstract bool NeedDownScaledSource();
}
