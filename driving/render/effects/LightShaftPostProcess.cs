/*
 * Turns the downscaled camera image into a texture of light rays that is added to the final image.
 * Initialize finds the directional light, creates the material and sends it the settings.
 * OnPreCameraRender projects the sun's position for the coming image, and ApplyPostProcessEffect
 * passes it to the shader, draws the rays and blurs them. The result texture is kept between
 * images until OnDisable.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Draws rays of light that stream past objects in front of the sun.</summary>
public sealed class LightShaftPostProcess : PostProcessEffect
{
    public enum LightShaftResolution
    {
        Low = 0,
        High = 1,
    }

    /// <summary>
    /// Pass indices in the material's shader; they have to follow the order of its passes.
    /// </summary>
    private const int ShaftPass = 0;
    private const int BlurPass = 1;

    /// <summary>The assumed distance between the camera and the sun, in metres.</summary>
    private const float SunDistance = 1000f;

    [Authored]
    internal LightShaftResolution _resolution;

    /// <summary>
    /// Read by LensFlarePostProcess.IsAllowed, so the default suppresses flares wherever shafts are
    /// allowed.
    /// </summary>
    [Authored]
    internal bool _excludeLensFlare = true;

    [Authored]
    internal float _thresold = 0.1f;

    [Authored]
    internal float _length = 1f;

    [Authored]
    internal float _exposure = 1f;

    /// <summary>
    /// With 0.97 and 25 samples, the last sample weighs about 0.48 of the first (0.97 to the power
    /// of 24). Values nearer 1 keep the far end of a ray brighter.
    /// </summary>
    [Authored]
    internal float _decay = 0.97f;

    [Authored]
    internal int _numSamples = 25;

    private Light? _light;
    /// <summary>
    /// Far outside the screen until OnPreCameraRender has projected the sun for the first time.
    /// </summary>
    private Vector3 _lightScreenPosition = new(float.MaxValue, float.MaxValue, 0f);
    private RenderTexture? _renderTexture;

    public static class Uniforms
    {
        public static readonly PropertyId TextureProperty = "_LightShaftTex";
        public static readonly PropertyId ThresholdProperty = "_Thresold";
        public static readonly PropertyId LengthProperty = "_Length";
        public static readonly PropertyId ExposureProperty = "_Exposure";
        public static readonly PropertyId DecayProperty = "_Decay";
        public static readonly PropertyId NumSamplesProperty = "_NumSamples";
        public static readonly PropertyId BlurDirectionProperty = "_BlurDirection";
        public static readonly PropertyId SunScreenCenterProperty = "_SunScreenCenter";
    }

    public LightShaftResolution Resolution
    {
        get => _resolution;
        set => _resolution = value;
    }

    /// <summary>Whether lens flares are disabled if the camera has light shafts.</summary>
    public bool ExcludeLensFlare
    {
        get => _excludeLensFlare;
        set => _excludeLensFlare = value;
    }

    /// <summary>The minimum brightness of areas that cast rays.</summary>
    public float Thresold
    {
        get => _thresold;
        // Like the other shader settings, this resends the whole set. Before a material exists
        // only the field changes, and Initialize sends it later.
        set
        {
            _thresold = value;
            SendParameters();
        }
    }

    /// <summary>The length of the rays as a fraction of the distance to the sun on the screen.</summary>
    public float Length
    {
        get => _length;
        set
        {
            _length = value;
            SendParameters();
        }
    }

    public float Exposure
    {
        get => _exposure;
        set
        {
            _exposure = value;
            SendParameters();
        }
    }

    /// <summary>The weight of each sample along a ray, relative to the previous sample.</summary>
    public float Decay
    {
        get => _decay;
        set
        {
            _decay = value;
            SendParameters();
        }
    }

    public int NumSamples
    {
        get => _numSamples;
        set
        {
            _numSamples = value;
            SendParameters();
        }
    }

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Additive;

    public override bool NeedDownScaledSource() => true;

    /// <summary>
    /// Missing level settings permit the effect. LensFlarePostProcess calls this too, to find out
    /// whether shafts displace its flares.
    /// </summary>
    public override bool IsAllowed(List<IPostProcessEffect> effects) =>
        base.IsAllowed(effects) && LevelSettings is null or { AllowLightShaft: true };

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        if (!_enabled)
            return;
        // Without a light this returns before a material is created. The effect stays enabled, so
        // OnPreCameraRender tests _light as well.
        if (!TryGetLightInScene(out _light, LightType.Directional))
        {
            Logger.LogWarning(GetType().Name, " No light found for post effect.");
            return;
        }
        CreateMaterial();
        // Has to follow CreateMaterial, because SendParameters does nothing without a material.
        SendParameters();
    }

    public override void OnPreCameraRender(Camera camera, RenderTexture? source)
    {
        if (!_enabled || _light == null)
            return;
        ActivateEffectOnCompositer("LIGHTSHAFT_ON");
        // Measured from the camera, so moving the camera does not shift the sun; only turning the
        // camera or the light does. The point may lie off screen or behind the camera, and is
        // passed on unchecked.
        _lightScreenPosition = camera.WorldToViewportPoint(camera.Transform.Position - _light.Transform.Forward * SunDistance);
    }

    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    )
    {
        // Also covers the case without a downscaled image. A null texture adds nothing.
        if (!_enabled || Material is not { } material || downScaledSource is not { } small)
            return new PostEffectResult(Uniforms.TextureProperty, null, true);
        material.SetVector(
            Uniforms.SunScreenCenterProperty,
            new Vector4(_lightScreenPosition.X, _lightScreenPosition.Y, _lightScreenPosition.Z, 0f)
        );
        // Low works on a further reduced copy. The source must survive, as it belongs to the
        // caller and other effects may read it. High uses it directly, at 480 x 270 for a 1920 x
        // 1080 camera.
        RenderTexture source = _resolution is LightShaftResolution.Low ? DownScaleTexture(small, 2, destroySource: false) : small;
        source.Filter = FilterMode.Linear;
        // Samples beyond the border repeat the edge pixel instead of wrapping round to the
        // opposite side.
        source.Wrap = WrapMode2D.Clamp;
        // A separate target, since a pass cannot read the texture it is writing. It follows the
        // size of the source and thus the chosen resolution.
        RenderTexture shafts = EnsureTexture(ref _renderTexture, source.Description);
        shafts.Filter = FilterMode.Linear;
        GraphicsHelper.ClearTexture(shafts, Color.Black, depth: false);
        GraphicsHelper.Blit(source, shafts, material, ShaftPass);
        // Blurs the rays in the result texture itself, so it has to come after the shaft pass has
        // filled it.
        BlurTexture(shafts, material, Uniforms.BlurDirectionProperty, BlurPass);
        shafts.Wrap = WrapMode2D.Clamp;
        // They differ only if a reduced copy was made for Low. It is returned after its last use,
        // the shaft pass above.
        if (source != small)
            RenderTextureAllocator.ReleaseTemporary(source);
        // Not marked for release, because the texture is reused for the next image.
        return new PostEffectResult(Uniforms.TextureProperty, shafts, false);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // Keeps OnPreCameraRender idle until Initialize finds a light again.
        _light = null;
        ReleaseTexture(ref _renderTexture);
    }

    private void SendParameters()
    {
        // The setters can run before Initialize; the fields then hold the values until the
        // material exists.
        if (Material is not { } material)
            return;
        material.SetFloat(Uniforms.ThresholdProperty, _thresold);
        material.SetFloat(Uniforms.LengthProperty, _length);
        material.SetFloat(Uniforms.ExposureProperty, _exposure);
        material.SetFloat(Uniforms.DecayProperty, _decay);
        material.SetInt(Uniforms.NumSamplesProperty, _numSamples);
    }
}
