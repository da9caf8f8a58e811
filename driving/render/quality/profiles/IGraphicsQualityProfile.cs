/*
 * Stores the settings of one quality mode, copies them to the engine, and tells whether the device
 * meets its requirements. Property setters change just the stored values. Apply pushes them to the
 * shader keywords, QualitySettings and the frame rate, while Update compares the engine with the
 * profile and calls Apply on a difference. The match methods compare the device with the stored
 * minimums and don't affect Apply. Subclasses can override the virtual methods, for example to
 * choose a profile by the number of players.
 */
namespace Zorvik.Graphics;

/// <summary>The requirements of one quality mode, and its settings.</summary>
public partial class IGraphicsQualityProfile : DataAsset
{
    /// <summary>
    /// Together with the quality mode, this forms part of the key for resource formatting, so
    /// changing it also changes which formatting is found.
    /// </summary>
    [Authored]
    internal GraphicParadigm _graphicParadigm = GraphicParadigm.Legacy;

    /// <summary>
    /// A new profile starts as Obsolete and needs its real mode before
    /// GetResourceQualitiesFormatting can find the entry for that mode.
    /// </summary>
    [Authored]
    internal GraphicsQualityMode _graphicQualityMode = GraphicsQualityMode.Obsolete;

    [Authored]
    internal bool _enabled = true;

    /// <summary>
    /// The default of 0 lets any device pass this half of the CPU check.
    /// </summary>
    [Authored]
    internal int _cpuProcessorCountRequired;

    /// <summary>The minimum processor frequency in MHz.</summary>
    [Authored]
    internal int _cpuFrequencyRequired;

    /// <summary>The minimum memory in MB.</summary>
    [Authored]
    internal int _memoryRequired = 512;

    [Authored]
    internal ShaderQualityMode _shaderQuality;

    [Authored]
    internal bool _specular;

    [Authored]
    internal bool _fogExponential;

    /// <summary>
    /// A new collection has neither platform entries nor a default, so GetPostEffectsProfile
    /// returns null until one is assigned.
    /// </summary>
    [Authored]
    internal PostEffectsPlatformProfilesCollection _postEffectsProfile = new();

    [Authored]
    internal AnisotropicFiltering _anisotropicFiltering;

    /// <summary>
    /// Disable has the value 1, not 0, so convert it through AntialiasingForQualitySettings before
    /// handing it to the engine.
    /// </summary>
    [Authored]
    internal AntialisingMode _antialiasing = AntialisingMode.Disable;

    [Authored]
    internal int _blendWeights = 1;

    [Authored]
    internal float _lodBias = 1f;

    /// <summary>
    /// Starts as FullResolution, the enum's zero value, which skips no mip maps.
    /// </summary>
    [Authored]
    internal TextureResolution _textureQuality;

    [Authored]
    internal VSyncMode _vSyncCount = VSyncMode.EveryVBlank;

    [Authored]
    internal TargetFrameRate _targetFrameRate;

    [Authored]
    internal bool _enableTrackAnimations = true;

    [Authored]
    internal LayerToDistanceCollection _tracklayerToDistance = new();

    /// <summary>
    /// Starts as LDR, the zero value, so a profile must raise it before HDR formats are allowed.
    /// </summary>
    [Authored]
    internal CameraTextureFormat _maxCameraTextureFormat;

    [Authored]
    internal bool _useShadowProbes;

    /// <summary>The graphics paradigm of this mode. Components that were made for other paradigms remove themselves.</summary>
    public GraphicParadigm GraphicParadigm
    {
        get => _graphicParadigm;
        set => _graphicParadigm = value;
    }

    /// <summary>The mode that this profile belongs to.</summary>
    public GraphicsQualityMode GraphicQualityMode
    {
        get => _graphicQualityMode;
        set => _graphicQualityMode = value;
    }

    /// <summary>Whether devices may use this mode.</summary>
    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public int CpuProcessorCountRequired
    {
        get => _cpuProcessorCountRequired;
        set => _cpuProcessorCountRequired = value;
    }

    public int CpuFrequencyRequired
    {
        get => _cpuFrequencyRequired;
        set => _cpuFrequencyRequired = value;
    }

    public int MemoryRequired
    {
        get => _memoryRequired;
        set => _memoryRequired = value;
    }

    /// <summary>
    /// Storing a new value leaves the keywords and the tier as they are. SettingsHaveChanged
    /// doesn't look at it, so call Apply to make it take effect.
    /// </summary>
    public ShaderQualityMode ShaderQuality
    {
        get => _shaderQuality;
        set => _shaderQuality = value;
    }

    public bool Specular
    {
        get => _specular;
        set => _specular = value;
    }

    public bool FogExponential
    {
        get => _fogExponential;
        set => _fogExponential = value;
    }

    public PostEffectsPlatformProfilesCollection PostEffectsProfiles
    {
        get => _postEffectsProfile;
        set => _postEffectsProfile = value;
    }

    public AnisotropicFiltering AnisotropicFiltering
    {
        get => _anisotropicFiltering;
        set => _anisotropicFiltering = value;
    }

    /// <summary>
    /// Reaches the engine with the next Apply, or with Update, which notices the difference.
    /// </summary>
    public AntialisingMode Antialiasing
    {
        get => _antialiasing;
        set => _antialiasing = value;
    }

    /// <summary>The number of bones per vertex: 1, 2 or 4.</summary>
    public int BlendWeights
    {
        get => _blendWeights;
        set => _blendWeights = value;
    }

    public float LodBias
    {
        get => _lodBias;
        set => _lodBias = value;
    }

    public TextureResolution TextureQuality
    {
        get => _textureQuality;
        set => _textureQuality = value;
    }

    /// <summary>The vertical sync. The player's battery-saving setting changes it.</summary>
    public VSyncMode VSyncCount
    {
        get => _vSyncCount;
        set => _vSyncCount = value;
    }

    /// <summary>
    /// SettingsHaveChanged doesn't compare the frame rate, so after changing this alone, call Apply
    /// and don't rely on Update.
    /// </summary>
    public TargetFrameRate TargetFPS
    {
        get => _targetFrameRate;
        set => _targetFrameRate = value;
    }

    public bool EnableTrackAnimations
    {
        get => _enableTrackAnimations;
        set => _enableTrackAnimations = value;
    }

    /// <summary>The view distance of each layer. Scenes can set smaller distances.</summary>
    public LayerToDistanceCollection TrackLayerToDistance
    {
        get => _tracklayerToDistance;
        set => _tracklayerToDistance = value;
    }

    /// <summary>The best format that cameras and reflections may use.</summary>
    public CameraTextureFormat MaxCameraTextureFormat
    {
        get => _maxCameraTextureFormat;
        set => _maxCameraTextureFormat = value;
    }

    public bool UseShadowProbes
    {
        get => _useShadowProbes;
        set => _useShadowProbes = value;
    }

    /// <summary>The number of samples for the engine, where 0 disables antialiasing.</summary>
    public int AntialiasingForQualitySettings => _antialiasing == AntialisingMode.Disable ? 0 : (int)_antialiasing;

    /// <summary>Sets the quality of shaders, sun shadows and soft particles.</summary>
    public static void ApplyShaderQuality(ShaderQualityMode quality)
    {
        // A cast can produce a number outside Low to High. Such a value leaves the keywords and
        // the tier untouched.
        if (quality is < ShaderQualityMode.Low or > ShaderQualityMode.High)
            return;
        // The three keywords are assigned together so that one is on and the other two are off.
        // Setting just the new one would leave the previous quality's keyword enabled.
        Shader.GlobalKeywords["QUALITY_HIGH"] = quality == ShaderQualityMode.High;
        Shader.GlobalKeywords["QUALITY_MEDIUM"] = quality == ShaderQualityMode.Medium;
        Shader.GlobalKeywords["QUALITY_LOW"] = quality == ShaderQualityMode.Low;
        // Tiers count from 1 while the enum counts from 0: Low gives 1, Medium 2 and High 3.
        QualitySettings.Tier = (int)quality + 1;
    }

    /// <summary>
    /// Writes the stored settings to global engine state, replacing what an earlier profile set. A
    /// setting added here should also go into SettingsHaveChanged if Update is to restore it.
    /// </summary>
    public virtual void Apply()
    {
        // A disabled profile is reported but still applied, since there is no return here.
        if (!_enabled)
            Logger.LogError(GetType().Name, "You are applying a disabled quality profile!");
        ApplyShaderQuality(_shaderQuality);
        QualitySettings.AntiAliasing = AntialiasingForQualitySettings;
        QualitySettings.AnisotropicFiltering = _anisotropicFiltering;
        QualitySettings.BlendWeights = _blendWeights;
        QualitySettings.LodBias = _lodBias;
        // The enum value is the number of mip maps to skip. QuarterResolution is 2, so a texture
        // 1024 texels wide is used at 256.
        QualitySettings.TextureLimit = (int)_textureQuality;
        // The enum value is the number of vertical blanks per frame: EverySecondVBlank is 2, which
        // means at most 30 frames per second on a 60 Hz display.
        QualitySettings.VSyncCount = (int)_vSyncCount;
        GraphicsQualityManager.SetTargetFrameRate(_targetFrameRate);
    }

    /// <summary>Applies the profile's settings again if other code has changed the engine's settings.</summary>
    public virtual void Update()
    {
        // Comparing first avoids writing the engine settings again when nothing differs.
        if (SettingsHaveChanged())
            Apply();
    }

    /// <summary>
    /// Compares the values in the form in which Apply writes them. Antialiasing must use the
    /// converted number: Disable is stored as 1 but applied as 0, so comparing the raw value would
    /// report a change each time.
    /// </summary>
    public virtual bool SettingsHaveChanged() =>
        QualitySettings.AntiAliasing != AntialiasingForQualitySettings
        || QualitySettings.AnisotropicFiltering != _anisotropicFiltering
        || QualitySettings.BlendWeights != _blendWeights
        || QualitySettings.LodBias != _lodBias
        || QualitySettings.TextureLimit != (int)_textureQuality
        || QualitySettings.VSyncCount != (int)_vSyncCount;

    /// <summary>Returns the profile for the number of players who share the screen.</summary>
    public virtual IGraphicsQualityProfile? GetProfile(MultiPlayerMode multiplayer) => this;

    /// <summary>
    /// Ignores its argument and looks up the SinglePlayer entry, as this profile serves any number
    /// of players. MultiPlayerGraphicsQualityProfile overrides this to use the argument.
    /// </summary>
    public virtual ResourceQualitiesFormatting GetResourceQualitiesFormatting(MultiPlayerMode multiplayer) =>
        ResourceQualitiesFormattingCollection.Instance[_graphicQualityMode, _graphicParadigm, MultiPlayerMode.SinglePlayer];

    /// <summary>
    /// Selects by the current device's platform and falls back to the default profile. The result
    /// is null if neither is set.
    /// </summary>
    public PostEffectsGraphicsProfile? GetPostEffectsProfile() => _postEffectsProfile.GetProfile(Device.Platform);

    /// <summary>
    /// Requires a post effects profile for this platform or a default one. The null-forgiving
    /// operator performs no check, so a missing profile throws.
    /// </summary>
    public bool HasPostEffect(GraphicsLevelType levelType) => GetPostEffectsProfile()!.ArePostEffectsEnabled(levelType);

    /// <summary>
    /// The limit is inclusive: with the default of 512, a device that reports 512 MB passes.
    /// </summary>
    public bool MatchMemoryRequirement() => Device.MemoryMegabytes >= _memoryRequired;

    /// <summary>
    /// Both limits must be met. With 4 processors and 2000 MHz required, a device with 8 processors
    /// at 1800 MHz fails.
    /// </summary>
    public bool MatchCPURequirement() =>
        Device.ProcessorCount >= _cpuProcessorCountRequired && Device.ProcessorMegahertz >= _cpuFrequencyRequired;
}
