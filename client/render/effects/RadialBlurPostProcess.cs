using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Blurs the picture away from its middle, as speed does at the edges of sight.</summary>
public sealed class RadialBlurPostProcess : PostProcessEffect
{
    [Authored] internal float _intensity = 1f;
    [Authored] internal float _length = 0.1f;
    [Authored(Optional = true)] internal Texture? _mask;

    public static class Uniforms
    {
        public static readonly PropertyId IntensityProperty = "_Intensity", LengthProperty = "_Length", MaskProperty = "_MaskTex", MainTexProperty = "_MaintTex";
    }

    /// <summary>How much of the blurred picture is seen, from 0 to 1.</summary>
    public float Intensity
    {
        get => _intensity;
        set
        {
            _intensity = value;
            Material?.SetFloat(Uniforms.IntensityProperty, value);
        }
    }

    /// <summary>How far the picture is blurred, as a share of the way to the middle.</summary>
    public float Length
    {
        get => _length;
        set
        {
            _length = value;
            Material?.SetFloat(Uniforms.LengthProperty, value);
        }
    }

    /// <summary>White where the picture is blurred.</summary>
    public Texture? Mask
    {
        get => _mask;
        set
        {
            _mask = value;
            Material?.SetTexture(Uniforms.MaskProperty, value);
        }
    }

    private static bool IsQualityAllowed => LevelSettings is null or { AllowRadialBlur: true };

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Global;
    public override bool IsAllowed(List<IPostProcessEffect> effects) => base.IsAllowed(effects) && IsQualityAllowed;

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        _enabled &= IsQualityAllowed;
        if (!_enabled) return;
        CreateMaterial();
        (Intensity, Length, Mask) = (_intensity, _length, _mask);
    }

    public override PostEffectResult ApplyPostProcessEffect(Camera camera, RenderTexture sourceEffectTexture, RenderTexture? downScaledSource)
    {
        // Standing still there is nothing to blur.
        if (!_enabled || Material is not { } material || _intensity == 0f || _length == 0f) return new PostEffectResult(Uniforms.MainTexProperty, null, false);
        ApplyPass(sourceEffectTexture, material, 0);
        return new PostEffectResult(Uniforms.MainTexProperty, sourceEffectTexture, false);
    }
}
