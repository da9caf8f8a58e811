/*
 * Holds the sun, sky and highlight settings of a level and writes them to the global shader state.
 * `ApplySettings` does this on the first frame and whenever other code asks for it: it settles the
 * sun first, because night, sky colours and rim light all depend on it, then continues with the
 * fog, the dome and the reflection. Some setters write their shader value at once, while others
 * only store it until the next `ApplySettings`. `OnDestroy` releases the dome and the rough
 * reflection texture.
 */
using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.Rendering;

/// <summary>A level's sun, sky, fog and effects, and the shader values for them.</summary>
public partial class RenderSettings : IRenderSettings
{
    /// <summary>
    /// Limits the setting, not the result: a setting of 5 becomes 3, and a sun of intensity 1.5
    /// then makes it 4.5.
    /// </summary>
    public const float MaxRimLightIntensity = 3f;

    /// <summary>The maximum intensity of the sun without a high dynamic range.</summary>
    private const float MaxSunIntensity = 2f;

    private static readonly Color _magenta = new(1f, 0f, 1f);
    private static readonly Color _cyan = new(0f, 1f, 1f);

    [Authored]
    internal SceneObject? _skydomeModel;

    [Authored]
    internal bool _useSkydomeRotation;

    [Authored]
    internal Vector3 _skydomeRotation;

    [Authored]
    internal Texture? _globalReflection;

    [Authored]
    internal Color _upSkyColor = _magenta;

    [Authored]
    internal Color _downSkyColor = _cyan;

    [Authored]
    internal float _shadowIntensity;

    [Authored]
    internal float _rimLightIntensity = 2f;

    [Authored]
    internal float _nightLightLuminanceThreshold = 0.5f;

    [Authored]
    internal float _nightLuminanceRatio = 0.5f;

    [Authored]
    internal float _flareFadeSpeed = 1f; // Stored; nothing reads it.

    [Authored]
    internal float _flareStrength = 1f; // Stored; nothing reads it.

    [Authored]
    internal float _haloStrength; // Stored; nothing reads it.

    [Authored]
    internal float _specularFade = 1f;

    [Authored]
    internal List<IPostProcessEffect> _postProcessEffects = [];

    [Authored]
    internal bool _forceDynamicLighting;

    [Authored]
    internal Light? _sunLight;

    /// <summary>
    /// The sun colours last written, before their conversion to linear. `Write` compares with them
    /// to skip needless updates.
    /// </summary>
    private Color _currentSunColor = Color.Black;
    private Color _currentClampedSunColor = Color.Black;

    /// <summary>Shader properties for these settings.</summary>
    public static class Uniforms
    {
        public static readonly PropertyId GlobalReflectionProperty = "_GlobalReflection";
        public static readonly PropertyId GlobalReflectionMatrixProperty = "_GlobalReflectionMatrix";
        public static readonly PropertyId UpSkyColorProperty = "_UpSkyColor";
        public static readonly PropertyId DownSkyColorProperty = "_DownSkyColor";
        public static readonly PropertyId ShadowIntensityProperty = "_ShadowGlobalIntensity";
        public static readonly PropertyId SunColorProperty = "_SunLightColor";
        public static readonly PropertyId ClampedSunColorProperty = "_ClampedSunLightColor";
        public static readonly PropertyId RimLightIntensityProperty = "_RimLightIntensity";
        public static readonly PropertyId SpecularFadeProperty = "_SpecularFade";
        public static readonly PropertyId UOPowerProperty = "_UOPower";
        public static readonly PropertyId FogAdditionalParamsProperty = "_fogAdditionalParams";
        public static readonly PropertyId FogActivated = "_fogActivated";
        public static readonly PropertyId FogParamsProperty = "zorvik_FogParams";
        public static readonly PropertyId FogColor = "zorvik_FogColor";
    }

    public static PropertyId UpSkyColorProperty => Uniforms.UpSkyColorProperty;
    public static PropertyId DownSkyColorProperty => Uniforms.DownSkyColorProperty;

    public Color UpSkyColor
    {
        get => _upSkyColor;
        // Writes the converted colour, which may be darkened for the night, and not the assigned
        // one.
        set
        {
            _upSkyColor = value;
            Shader.Globals.SetColor(Uniforms.UpSkyColorProperty, UpSkyColorLinear);
        }
    }

    public Color DownSkyColor
    {
        get => _downSkyColor;
        set
        {
            _downSkyColor = value;
            Shader.Globals.SetColor(Uniforms.DownSkyColorProperty, DownSkyColorLinear);
        }
    }

    public float ShadowIntensity
    {
        get => _shadowIntensity;
        set
        {
            // The setter clamps, but the authored field bypasses it, which is why `ApplySettings`
            // clamps again.
            _shadowIntensity = Maths.Clamp01(value);
            Shader.Globals.SetFloat(Uniforms.ShadowIntensityProperty, _shadowIntensity);
        }
    }

    public float RimLightIntensity
    {
        get => _rimLightIntensity;
        // Stored unclamped; `ApplyRimLight` limits the value and multiplies it by the sun's
        // intensity.
        set
        {
            _rimLightIntensity = value;
            ApplyRimLight();
        }
    }

    /// <summary>It is night if the luminance of the sun is at most this value.</summary>
    public float NightLightLuminanceThreshold
    {
        get => _nightLightLuminanceThreshold;
        set => _nightLightLuminanceThreshold = value;
    }

    /// <summary>The factor by which the sky is darkened at night if headlights light the scenery.</summary>
    public float NightLuminanceRatio
    {
        get => _nightLuminanceRatio;
        set => _nightLuminanceRatio = value;
    }

    // These have no effect, because halos and flares of lights aren't drawn.
    public float FlareFadeSpeed
    {
        get => _flareFadeSpeed;
        set => _flareFadeSpeed = value;
    }

    public float FlareStrength
    {
        get => _flareStrength;
        set => _flareStrength = value;
    }

    public float HaloStrength
    {
        get => _haloStrength;
        set => _haloStrength = value;
    }

    /// <summary>
    /// Unlike the sky colours, this reaches the shaders only with the next `ApplySettings`.
    /// </summary>
    public float SpecularFade
    {
        get => _specularFade;
        set => _specularFade = value;
    }

    public List<IPostProcessEffect> PostProcessEffects
    {
        get => _postProcessEffects;
        set => _postProcessEffects = value;
    }

    /// <summary>Whether the level ignores its lightmaps.</summary>
    public bool ForceDynamicLighting
    {
        get => _forceDynamicLighting;
        set => _forceDynamicLighting = value;
    }

    /// <summary>The level's sun. If it isn't set, the level's directional light is used.</summary>
    public Light? SunLight
    {
        get => _sunLight.Alive;
        set => _sunLight = value;
    }

    public Color UpSkyColorLinear => ToLinearSkyColor(_upSkyColor);
    public Color DownSkyColorLinear => ToLinearSkyColor(_downSkyColor);
    /// <summary>
    /// Uses the full intensity, without the limits of `GetSunIntensity`. Without a sun the colour
    /// is black, so its luminance of 0 counts as night for a threshold of 0 or more.
    /// </summary>
    public Color SunLightColor => SunLight is { } sun ? Times(sun.Color, sun.Intensity) : Color.Black;
    public Color SunLightColorLinear => ColorHelper.GammaToLinear(SunLightColor);
    public override bool OnNight => SunLightColorLinear.GetLuminance() <= _nightLightLuminanceThreshold;

    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

    /// <summary>
    /// Returns a new list, so callers can add or remove entries without changing the settings. The
    /// effects in it are the same objects.
    /// </summary>
    public override List<IPostProcessEffect> GetPostEffects() => [.. _postProcessEffects];

    /// <summary>Changes the colours of the sky and the strength of highlights, for example in tunnels.</summary>
    public void SetSkyColorAndSpecularFade(Color downSkyColor, Color upSkyColor, float specularFade)
    {
        // Sets the fields and not the properties, because `ApplySettings` writes all these values
        // anyway. An existing dome is only repositioned by it, not created again.
        _downSkyColor = downSkyColor;
        _upSkyColor = upSkyColor;
        _specularFade = specularFade;
        ApplySettings();
    }

    /// <summary>Sets all shader values and creates the sky.</summary>
    public virtual void ApplySettings()
    {
        PatchEngineSettings();
        // Must precede the sky colours and the night check. It may only now find the sun, and
        // until then `SunLightColor` is black, so a bright level could be darkened as if it were
        // night.
        ApplySun();
        PropertyBlock globals = Shader.Globals;
        globals.SetColor(Uniforms.UpSkyColorProperty, UpSkyColorLinear);
        globals.SetColor(Uniforms.DownSkyColorProperty, DownSkyColorLinear);
        globals.SetFloat(Uniforms.ShadowIntensityProperty, Maths.Clamp01(_shadowIntensity));
        globals.SetFloat(Uniforms.UOPowerProperty, OnNight ? 0.2f : 1f);
        globals.SetFloat(Uniforms.SpecularFadeProperty, _specularFade);
        ApplyFog(null);
        ApplyRimLight();
        CreateSkybox();
        // Without a level, the reflection and the lightmaps are left alone; the values above are
        // set regardless.
        if (!TrackPlugin.Proxy.HasLevel)
            return;
        SetGlobalReflection();
        if (_forceDynamicLighting)
            RuntimeLightmapTools.EnableRuntimeLightmaps(false);
    }

    /// <summary>Finds an active directional light below the root of this object.</summary>
    public bool TryGetLightInScene(out Light? light)
    {
        light = Array.Find([.. Transform.Root.GetComponentsInChildren<Light>(includeInactive: true)], static found =>
            found != null && found.IsActiveAndEnabled && found.Type == LightType.Directional
        );
        return light != null;
    }

    /// <summary>Called first when the settings are applied, to set the engine's own lighting.</summary>
    protected virtual void PatchEngineSettings() { }

    protected override void OnWake()
    {
        base.OnWake();
        Skydome = null;
    }

    /// <summary>
    /// Waiting for the first frame lets `RenderSettingsSelector` set the sun's angles and
    /// `SkydomeRotation` on a fresh clone before they are used.
    /// </summary>
    protected override void OnFirstFrame() => ApplySettings();

    protected override void OnDestroy()
    {
        _skydomeModel = null;
        _globalReflection = null;
        _sunLight = null;
        Skydome = null;
        _postProcessEffects = [];
        // The creator is asked to clean up even though `Skydome` is already null, since it is
        // tracked separately.
        _skydomeCreator?.Destroy();
        // The texture is a temporary one from the allocator, so it must be handed back before the
        // reference is dropped.
        if (RoughRenderTexture != null)
            RenderTextureAllocator.ReleaseTemporary(RoughRenderTexture);
        RoughRenderTexture = null;
        base.OnDestroy();
    }

    /// <summary>
    /// The alpha stays as it is, so only the brightness follows the strength.
    /// </summary>
    private static Color Times(Color color, float strength) => new(color.R * strength, color.G * strength, color.B * strength, color.A);

    /// <summary>
    /// Negative intensities count as 0. An intensity of 3 stays 3 if the profile allows a camera
    /// format above LDR, and becomes 2 otherwise or without a profile.
    /// </summary>
    private static float GetSunIntensity(Light? sun)
    {
        if (sun == null)
            return 0f;
        bool isBright = GraphicsQualityManager.QualityProfile is { MaxCameraTextureFormat: > CameraTextureFormat.LDR };
        return isBright ? MathF.Max(sun.Intensity, 0f) : Maths.Clamp(sun.Intensity, 0f, MaxSunIntensity);
    }

    private Color ToLinearSkyColor(Color color)
    {
        if (OnNight && GraphicsQualityManager.QualityProfile is GraphicsQualityProfile { VehicleProjectorLocalLight: true })
        {
            // Scaling only the value keeps hue and saturation. With a ratio of 0.5, (0.4, 0.6,
            // 0.8) becomes (0.2, 0.3, 0.4). This happens before the conversion to linear, so the
            // ratio applies to the gamma colour.
            var dark = new ColorHSV(color);
            dark.v *= _nightLuminanceRatio;
            color = dark.ToColor();
        }
        return ColorHelper.GammaToLinear(color);
    }

    private void ApplySun()
    {
        // The found light is kept in the field, so that `SunLightColor`, `OnNight` and
        // `ApplyRimLight` use the same sun afterwards.
        if (SunLight is null && TryGetLightInScene(out Light? found))
            _sunLight = found;
        Light? sun = SunLight;
        float intensity = GetSunIntensity(sun);
        // Without a sun both colours are white and not black, although the intensity is 0 and the
        // rim light disappears.
        Write(Uniforms.SunColorProperty, ref _currentSunColor, sun is null ? Color.White : Times(sun.Color, intensity));
        // The same colour with an intensity of at most 1: a white sun of 1.5 gives 1.5 above and 1
        // here.
        Write(
            Uniforms.ClampedSunColorProperty,
            ref _currentClampedSunColor,
            sun is null ? Color.White : Times(sun.Color, Maths.Clamp01(intensity))
        );
        if (sun is null || !_useSkydomeRotation)
            return;
        // Sets the angle about Y outright instead of adding to it, so repeated calls don't keep
        // turning the sun. A sky rotation of 30 gives 150; the height of the sun in X is kept.
        Vector3 angles = sun.Transform.LocalEulerAngles;
        sun.Transform.LocalEulerAngles = new Vector3(angles.X, 180f - _skydomeRotation.Y, angles.Z);
    }

    private void ApplyRimLight() =>
        Shader.Globals.SetFloat(
            Uniforms.RimLightIntensityProperty,
            GetSunIntensity(SunLight) * Maths.Clamp(_rimLightIntensity, 0f, MaxRimLightIntensity)
        );

    /// <summary>
    /// Compares the colour before its conversion, so an unchanged sun costs neither the conversion
    /// nor the write when the settings are applied repeatedly.
    /// </summary>
    private static void Write(PropertyId property, ref Color last, Color color)
    {
        if (color == last)
            return;
        last = color;
        Shader.Globals.SetColor(property, ColorHelper.GammaToLinear(color));
    }
}
