/*
 * Holds the post effect switches and limits for one kind of level. The properties store and return
 * values without acting on them. By default, post effects as a whole are enabled with up to five
 * lens flares, while the individual effects are off until a profile allows them.
 */
namespace Zorvik.Graphics;

/// <summary>The post effects that are allowed in one kind of level.</summary>
[Storable]
public sealed class PostEffectsGraphicsSettings
{
    /// <summary>
    /// None is 0, so FXAA stays off in new settings until a quality is chosen.
    /// </summary>
    public enum FXAAQualitySetting
    {
        None = 0,
        Low = 1,
        High = 2,
    }

    /// <summary>
    /// The overall switch, which PostEffectsGraphicsProfile.ArePostEffectsEnabled reports. Turning
    /// it off leaves the individual flags below unchanged, so their values survive when it is
    /// turned on again.
    /// </summary>
    [Authored]
    internal bool _enablePostEffects = true;

    [Authored]
    internal int _lensFlareMaxCount = 5;

    [Authored]
    internal IGraphicsQualityProfile.FlareFadeMode _lensFlareFade; // Stored; nothing reads it.

    /// <summary>
    /// Starts as false, like the other Allow flags, so a new effect permission must be granted
    /// explicitly in the settings of each level kind.
    /// </summary>
    [Authored]
    internal bool _allowLightShaft;

    [Authored]
    internal FXAAQualitySetting _FXAAQuality;

    [Authored]
    internal bool _allowDepthOfField;

    [Authored]
    internal bool _allowColorGrading;

    [Authored]
    internal bool _allowVignetting;

    [Authored]
    internal bool _allowRadialBlur;

    [Authored]
    internal bool _allowCameraExposureAdaptation;

    [Authored]
    internal bool _allowRainDroplets;

    /// <summary>Whether post effects are enabled. Otherwise cameras draw directly to the screen.</summary>
    public bool EnablePostEffects
    {
        get => _enablePostEffects;
        set => _enablePostEffects = value;
    }

    /// <summary>
    /// A limit on the number of flares and not a switch. The setter accepts the value as it is, so
    /// callers supply a count that isn't negative.
    /// </summary>
    public int LensFlareMaxCount
    {
        get => _lensFlareMaxCount;
        set => _lensFlareMaxCount = value;
    }

    public IGraphicsQualityProfile.FlareFadeMode LensFlareFade
    {
        get => _lensFlareFade;
        set => _lensFlareFade = value;
    }

    public bool AllowLightShaft
    {
        get => _allowLightShaft;
        set => _allowLightShaft = value;
    }

    /// <summary>
    /// Independent of IGraphicsQualityProfile.Antialiasing, which sets the number of samples.
    /// Changing one doesn't change the other.
    /// </summary>
    public FXAAQualitySetting FXAAQuality
    {
        get => _FXAAQuality;
        set => _FXAAQuality = value;
    }

    public bool AllowDepthOfField
    {
        get => _allowDepthOfField;
        set => _allowDepthOfField = value;
    }

    public bool AllowColorGrading
    {
        get => _allowColorGrading;
        set => _allowColorGrading = value;
    }

    public bool AllowVignetting
    {
        get => _allowVignetting;
        set => _allowVignetting = value;
    }

    public bool AllowRadialBlur
    {
        get => _allowRadialBlur;
        set => _allowRadialBlur = value;
    }

    public bool AllowCameraExposureAdaptation
    {
        get => _allowCameraExposureAdaptation;
        set => _allowCameraExposureAdaptation = value;
    }

    public bool AllowRainDroplets
    {
        get => _allowRainDroplets;
        set => _allowRainDroplets = value;
    }
}
