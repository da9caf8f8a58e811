/*
 * Holds effects that have no shader pass of their own. Before the camera renders, each turns on a
 * keyword of the shared compositer material, some also set values there, and the compositer's
 * single draw does the work. PrepareEffects clears the keywords for each image, so
 * OnPreCameraRender has to set them again every time. A keyword used here also needs its entry in
 * ZorvikCamera's _effectKeywords, or the plain variant would stay selected.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Maps high dynamic range to the screen's range. The compositer's shader contains the curves.</summary>
public sealed class ToneMappingPostProcess : PostProcessEffect
{
    public enum ToneMapOperator
    {
        Reinhard = 0,
        Uncharted2 = 1,
        ACESFitted = 2,
    }

    [Authored]
    internal ToneMapOperator _operator = ToneMapOperator.ACESFitted;

    public ToneMapOperator Operator
    {
        get => _operator;
        set => _operator = value;
    }

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Additive;

    public override void OnPreCameraRender(Camera camera, RenderTexture? source)
    {
        // A number outside the enum gives null, which leaves the tone mapping keywords off.
        string? keyword = _operator switch
        {
            ToneMapOperator.Reinhard => "TONEMAP_REINHARD",
            ToneMapOperator.Uncharted2 => "TONEMAP_UNCHARTED",
            ToneMapOperator.ACESFitted => "TONEMAP_ACES_FITTED",
            _ => null,
        };
        if (_enabled && keyword is not null)
            ActivateEffectOnCompositer(keyword);
    }
}

/// <summary>Darkens the image towards its corners.</summary>
public sealed class VignettingPostProcess : PostProcessEffect
{
    private const string Keyword = "VIGNETTING_ON";

    /// <summary>White where the image stays unchanged.</summary>
    [Authored]
    internal Texture? _vignette;

    [Authored]
    internal float _vignettePower = 1f;

    public static class Uniforms
    {
        public static readonly PropertyId VignetteTextureProperty = "_VignetteTex";
        public static readonly PropertyId VignettePowerProperty = "_VignettePower";
    }

    public float VignettePower
    {
        get => _vignettePower;
        set => _vignettePower = value;
    }

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Additive;

    /// <summary>
    /// The pattern after "is" covers both null and the property test, so the base check applies in
    /// either case. Missing level settings permit the effect.
    /// </summary>
    public override bool IsAllowed(List<IPostProcessEffect> effects) =>
        base.IsAllowed(effects) && LevelSettings is null or { AllowVignetting: true };

    public override void OnPreCameraRender(Camera camera, RenderTexture? source)
    {
        if (!_enabled)
        {
            DisableEffectOnCompositer(Keyword);
            return;
        }
        ActivateEffectOnCompositer(Keyword);
        // Sent for each image, because the compositer's material may have been created anew since
        // the last one.
        SetCompositerFloatProperty(Uniforms.VignettePowerProperty, _vignettePower);
    }

    /// <summary>
    /// Hands the vignette to the compositer under _VignetteTex. Clear is false because the texture
    /// is a configured one and doesn't come from the pool.
    /// </summary>
    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    ) =>
        _enabled
            ? new PostEffectResult(Uniforms.VignetteTextureProperty, _vignette, false)
            : new PostEffectResult(Uniforms.VignetteTextureProperty, null, true);
}

/// <summary>Adds noise like that of old film.</summary>
public sealed class FilmGrainPostProcess : PostProcessEffect
{
    [Authored]
    internal float _intensity = 1f;

    [Authored]
    internal float _variance = 0.4f;

    public static class Uniforms
    {
        public static readonly PropertyId GrainIntensityProperty = "_GrainIntensity";
        public static readonly PropertyId GrainVarianceSquaredProperty = "_GrainVarianceSquared";
    }

    // Intensity and variance are from 0 to 1.
    public float Intensity
    {
        get => _intensity;
        set
        {
            // Values outside the range are clamped, so 1.5 is stored as 1.
            _intensity = Maths.Clamp01(value);
            SendParameters();
        }
    }

    public float Variance
    {
        get => _variance;
        set
        {
            _variance = Maths.Clamp01(value);
            SendParameters();
        }
    }

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Additive;

    public override void OnPreCameraRender(Camera camera, RenderTexture? source)
    {
        if (!_enabled)
            return;
        // The setters send the values, too, but a rebuild of the effects replaces the material
        // along with what was sent to it.
        SendParameters();
        ActivateEffectOnCompositer("FILMGRAIN_ON");
    }

    /// <summary>
    /// The shader gets the square of the variance, so the default of 0.4 arrives as 0.16.
    /// </summary>
    private void SendParameters()
    {
        SetCompositerFloatProperty(Uniforms.GrainIntensityProperty, _intensity);
        SetCompositerFloatProperty(Uniforms.GrainVarianceSquaredProperty, _variance * _variance);
    }
}
