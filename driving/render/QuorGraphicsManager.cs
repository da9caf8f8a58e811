using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.Rendering;

/// <summary>Graphics settings of this game, for example the speed of shader animations.</summary>
public sealed class QuorGraphicsManager : GraphicsManager
{
    private static readonly PropertyId _animationSpeedCoefficientProperty = "_animationGlobalCoefficient";

    [Authored]
    internal int _renderTextureAllocatorWarningThresholdInMB = 256;

    [Authored]
    internal int _renderTextureAllocatorErrorThresholdInMB = 512;

    [Authored]
    internal float _animationSpeedCoefficient = 1f;

    [Authored]
    internal LevelAllowRenderTextureCollection _allowsRenderTextures = new()
    {
        [GraphicsLevelType.Map] = true,
        [GraphicsLevelType.Dealer] = true,
        [GraphicsLevelType.DeduzazovudIrad] = true,
        [GraphicsLevelType.Track] = true,
    };

    public int RenderTextureAllocatorWarningThresholdInMB
    {
        get => _renderTextureAllocatorWarningThresholdInMB;
        set =>
            RenderTextureAllocator.BitsWarningThreshold = RenderTextureAllocator.MBytesToBits(
                _renderTextureAllocatorWarningThresholdInMB = value
            );
    }

    public int RenderTextureAllocatorErrorThresholdInMB
    {
        get => _renderTextureAllocatorErrorThresholdInMB;
        set =>
            RenderTextureAllocator.BitsErrorThreshold = RenderTextureAllocator.MBytesToBits(
                _renderTextureAllocatorErrorThresholdInMB = value
            );
    }

    /// <summary>The speed of shader animations, such as rain. 1 is normal; negative values play the animations backwards.</summary>
    public float AnimationSpeedCoefficient
    {
        get => _animationSpeedCoefficient;
        set
        {
            if (_animationSpeedCoefficient != value)
                ApplyAnimationCoefficient(value);
            _animationSpeedCoefficient = value;
        }
    }

    public LevelAllowRenderTextureCollection AllowsRenderTextures => _allowsRenderTextures;

    public static void ApplyAnimationCoefficient(float animationSpeedCoefficient)
    {
        Shader.Globals.SetFloat(_animationSpeedCoefficientProperty, animationSpeedCoefficient);
        Clock.AnimationTimeScale = animationSpeedCoefficient;
    }

    public override Camera? GetMainCamera() => TrackPlugin.Proxy.CameraMain;

    public static bool PlatformAllowsRenderTexture()
    {
        if (GraphicsQualityLevel.TryGetInstance is not { } level)
            return false;
        if ((TryGetInstance as QuorGraphicsManager)?._allowsRenderTextures.TryGetValue(level.LevelType, out bool isAllowed) == true)
            return isAllowed;
        Logger.LogWarning(nameof(QuorGraphicsManager), "AllowsRenderTextures Dictionary is null or empty. Disable by default.");
        return false;
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        ApplyAnimationCoefficient(_animationSpeedCoefficient);
        RenderTextureAllocatorWarningThresholdInMB = _renderTextureAllocatorWarningThresholdInMB;
        RenderTextureAllocatorErrorThresholdInMB = _renderTextureAllocatorErrorThresholdInMB;
    }
}

public sealed class LevelAllowRenderTextureCollection : SerializableDictionary<GraphicsLevelType, bool>;
