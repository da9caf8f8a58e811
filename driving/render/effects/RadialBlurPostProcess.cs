using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Blurs the image outwards from its centre, to suggest speed.</summary>
public sealed class RadialBlurPostProcess : PostProcessEffect
{
    [Authored]
    internal float _intensity = 1f;

    [Authored]
    internal float _length = 0.1f;

    [Authored]
    internal Texture? _mask;

    public static class Uniforms
    {
        public static readonly PropertyId IntensityProperty = "_Intensity";
        public static readonly PropertyId LengthProperty = "_Length";
        public static readonly PropertyId MaskProperty = "_MaskTex";
        public static readonly PropertyId MainTexProperty = "_MaintTex";
    }

    /// <summary>The strength of the blur, from 0 to 1.</summary>
    public float Intensity
    {
        get => _intensity;
        set
        {
            _intensity = value;
            Material?.SetFloat(Uniforms.IntensityProperty, value);
        }
    }

    /// <summary>The length of the blur as a fraction of the distance to the centre.</summary>
    public float Length
    {
        get => _length;
        set
        {
            _length = value;
            Material?.SetFloat(Uniforms.LengthProperty, value);
        }
    }

    /// <summary>A mask that is white where the image is blurred.</summary>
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
        if (!_enabled)
            return;
        CreateMaterial();
        Intensity = _intensity;
        Length = _length;
        Mask = _mask;
    }

    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    )
    {
        // At low speeds, the length is 0.
        if (!_enabled || Material is not { } material || _intensity == 0f || _length == 0f)
            return new PostEffectResult(Uniforms.MainTexProperty, null, false);
        ApplyPass(sourceEffectTexture, material, 0);
        return new PostEffectResult(Uniforms.MainTexProperty, sourceEffectTexture, false);
    }
}
