/*
 * Makes the glow texture for the compositer. OnPreCameraRender sends the parameters and turns on
 * BLOOM_ON; after the camera has rendered, ApplyPostProcessEffect extracts the bright areas of the
 * downscaled source, blurs them and returns the texture under _BloomTex. That texture stays in
 * _renderTexture across frames until OnDisable releases it.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Adds a glow around bright areas.</summary>
public sealed class BloomPostProcess : PostProcessEffect
{
    public enum BloomQualityLevel
    {
        Low = 0,

        /// <summary>The glow reaches farther.</summary>
        High = 1,
    }

    /// <summary>
    /// Indexes of the passes in the effect's shader, whose order they must match.
    /// </summary>
    private const int ThresholdPass = 0;
    private const int BlurPass = 1;
    private const int CombinePass = 2;
    private const int DownscalePass = 3;

    [Authored]
    internal float _bloomThreshold = 0.8f;

    [Authored]
    internal float _bloomIntensity = 2.5f;

    [Authored]
    internal float _bloomBlurSize = 2f;

    [Authored]
    internal BloomQualityLevel _bloomQuality;

    private RenderTexture? _renderTexture;

    public static class Uniforms
    {
        public static readonly PropertyId BloomParametersProperty = "_BloomParameters";
        public static readonly PropertyId BloomTextureProperty = "_BloomTex";
        public static readonly PropertyId BlurDirectionProperty = "_BlurDirection";
    }

    /// <summary>The minimum brightness of areas that glow.</summary>
    public float BloomThreshold
    {
        get => _bloomThreshold;
        set
        {
            _bloomThreshold = value;
            SendParameters();
        }
    }

    public float BloomIntensity
    {
        get => _bloomIntensity;
        set
        {
            _bloomIntensity = value;
            SendParameters();
        }
    }

    public float BloomBlurSize
    {
        get => _bloomBlurSize;
        set
        {
            _bloomBlurSize = value;
            SendParameters();
        }
    }

    /// <summary>
    /// The quality isn't part of the sent parameters. ApplyPostProcessEffect reads it anew for each
    /// image.
    /// </summary>
    public BloomQualityLevel BloomQuality
    {
        get => _bloomQuality;
        set
        {
            _bloomQuality = value;
            SendParameters();
        }
    }

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Additive;

    /// <summary>
    /// Makes Composite provide downScaledSource, without which no glow is made.
    /// </summary>
    public override bool NeedDownScaledSource() => true;

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        if (!_enabled)
            return;
        CreateMaterial();
        SendParameters();
    }

    public override void OnPreCameraRender(Camera camera, RenderTexture? source)
    {
        if (!_enabled)
            return;
        SendParameters();
        ActivateEffectOnCompositer("BLOOM_ON");
    }

    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    )
    {
        // The null texture keeps this result out of the compositer's list.
        if (!_enabled || Material is not { } material || downScaledSource is not { } small)
            return new PostEffectResult(Uniforms.BloomTextureProperty, null, true);
        small.Filter = FilterMode.Linear;
        // Described like the small image, so glow is 480x270 for a source of 1920x1080.
        RenderTexture glow = EnsureTexture(ref _renderTexture, small.Description);
        GraphicsHelper.ClearTexture(glow, Color.Black, depth: false);
        GraphicsHelper.Blit(small, glow, material, ThresholdPass);
        // High quality blurs a second copy at half size, 240x135 in the same example, where the
        // same blur size covers twice the distance. It is combined with glow before the common
        // blur below.
        if (_bloomQuality is BloomQualityLevel.High)
        {
            RenderTexture wide = RenderTextureAllocator.GetTemporary(glow.Width / 2, glow.Height / 2, 0, glow.ColorFormat);
            GraphicsHelper.Blit(glow, wide, material, DownscalePass);
            BlurTexture(wide, material, Uniforms.BlurDirectionProperty, BlurPass);
            GraphicsHelper.Blit(wide, glow, material, CombinePass);
            RenderTextureAllocator.ReleaseTemporary(wide);
        }
        BlurTexture(glow, material, Uniforms.BlurDirectionProperty, BlurPass);
        // False, because the texture is kept for the next frame. With true, ReleaseTextures would
        // give it back while _renderTexture still refers to it.
        return new PostEffectResult(Uniforms.BloomTextureProperty, glow, false);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ReleaseTexture(ref _renderTexture);
    }

    /// <summary>
    /// Packs the settings into one vector: the defaults give (4, 0, 0.8, 2.5). Without a material
    /// this does nothing, and Initialize sends the stored values once it has created one.
    /// </summary>
    private void SendParameters() =>
        Material?.SetVector(Uniforms.BloomParametersProperty, new Vector4(_bloomBlurSize * 2f, 0f, _bloomThreshold, _bloomIntensity));
}
