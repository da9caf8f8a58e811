/*
 * Runs one of two shader passes over the composed image and hands the same texture back. IsAllowed
 * and Initialize first cap the requested quality with the level settings, which can switch the
 * effect off. Initialize then creates the material and sends it the edge values, plus the preset
 * vector at high quality. From then on the edge setters write straight to the material, and
 * ApplyPostProcessEffect picks the pass from the current quality.
 */
using Zorvik.Graphics;
using static Zorvik.Graphics.PostEffectsGraphicsSettings;

namespace Zorvik.Rendering;

/// <summary>Smooths jagged edges in the finished image.</summary>
public sealed class FXAAPostProcess : PostProcessEffect
{
    /// <summary>
    /// Towards ExtremeQuality, subpixel smoothing rises from 0 to 1 and the relative contrast limit
    /// falls from 0.333 to 0.063, so fainter edges are smoothed too. Preset maps an undefined value
    /// to (0, 0, 1, 0).
    /// </summary>
    public enum FXAAHighPreset
    {
        ExtremePerformance = 0,
        Performance = 1,
        Default = 2,
        Quality = 3,
        ExtremeQuality = 4,
    }

    private const int LowQualityPass = 0;
    private const int HighQualityPass = 1;

    [Authored]
    internal float _edgeThresold = 0.25f;

    [Authored]
    internal float _edgeThresoldMin = 0.5f;

    [Authored]
    internal float _edgeSharpness = 2f;

    [Authored]
    internal FXAAQualitySetting _quality = FXAAQualitySetting.Low;

    [Authored]
    internal FXAAHighPreset _highQualityPreset = FXAAHighPreset.Default;

    public static class Uniforms
    {
        public static readonly PropertyId EdgeSharpnessProperty = "_EdgeSharpness";
        public static readonly PropertyId EdgeThresholdProperty = "_EdgeThreshold";
        public static readonly PropertyId EdgeThresholdMinProperty = "_EdgeThresholdMin";
        public static readonly PropertyId QualitySettings = "_QualitySettings";
        public static readonly PropertyId MainTexProperty = "_MaintTex";
    }

    public float EdgeThresold
    {
        get => _edgeThresold;
        // Without a material only the field changes; Initialize sends the stored value once the
        // material has been created.
        set
        {
            _edgeThresold = value;
            Material?.SetFloat(Uniforms.EdgeThresholdProperty, value);
        }
    }

    public float EdgeThresoldMin
    {
        get => _edgeThresoldMin;
        set
        {
            _edgeThresoldMin = value;
            Material?.SetFloat(Uniforms.EdgeThresholdMinProperty, value);
        }
    }

    public float EdgeSharpness
    {
        get => _edgeSharpness;
        set
        {
            _edgeSharpness = value;
            Material?.SetFloat(Uniforms.EdgeSharpnessProperty, value);
        }
    }

    /// <summary>The quality of the smoothing. The level's quality settings may lower it.</summary>
    public FXAAQualitySetting Quality
    {
        get => _quality;
        set => _quality = value;
    }

    /// <summary>
    /// Initialize reads this, and only at high quality, so a change reaches the material at the
    /// next Initialize.
    /// </summary>
    public FXAAHighPreset HighQualityPreset
    {
        get => _highQualityPreset;
        set => _highQualityPreset = value;
    }

    public Material? FxaaMaterial
    {
        get => Material;
        set => Material = value;
    }

    /// <summary>
    /// X: the amount of subpixel smoothing. Y: the minimum contrast of edges, relative to their brightness. Z: the absolute minimum contrast.
    /// </summary>
    private Vector4 Preset =>
        _highQualityPreset switch
        {
            FXAAHighPreset.ExtremePerformance => new Vector4(0f, 0.333f, 0.0833f, 0f),
            FXAAHighPreset.Performance => new Vector4(0.25f, 0.25f, 0.0833f, 0f),
            FXAAHighPreset.Default => new Vector4(0.75f, 0.166f, 0.0833f, 0f),
            FXAAHighPreset.Quality => new Vector4(1f, 0.125f, 0.0625f, 0f),
            FXAAHighPreset.ExtremeQuality => new Vector4(1f, 0.063f, 0.0312f, 0f),
            _ => new Vector4(0f, 0f, 1f, 0f),
        };

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Final;

    public override bool IsAllowed(List<IPostProcessEffect> effects) => base.IsAllowed(effects) && CheckQualityAllowed();

    /// <summary>
    /// Overwrites _quality with the level's value if that is lower, so raising the level's limit
    /// later does not bring the old quality back. A limit of None turns a higher quality into None
    /// and gives false. Without level settings the requested quality stands.
    /// </summary>
    public bool CheckQualityAllowed()
    {
        if (LevelSettings is { } level && level.FXAAQuality < _quality)
            _quality = level.FXAAQuality;
        return _quality > FXAAQualitySetting.None;
    }

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        _enabled = _enabled && CheckQualityAllowed();
        if (!_enabled)
            return;
        CreateMaterial();
        // Assigning a property its own field is not redundant: the setters are what copies the
        // values to the new material.
        EdgeThresold = _edgeThresold;
        EdgeThresoldMin = _edgeThresoldMin;
        EdgeSharpness = _edgeSharpness;
        if (_quality is FXAAQualitySetting.High)
            Material?.SetVector(Uniforms.QualitySettings, Preset);
    }

    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    )
    {
        if (!_enabled || _quality <= FXAAQualitySetting.None || Material is not { } material)
            return new PostEffectResult(Uniforms.MainTexProperty, null, false);
        // With linear filtering, a sample taken between pixels blends its neighbours.
        sourceEffectTexture.Filter = FilterMode.Linear;
        ApplyPass(sourceEffectTexture, material, _quality is FXAAQualitySetting.High ? HighQualityPass : LowQualityPass);
        // The texture belongs to the caller, so it is not marked for release.
        return new PostEffectResult(Uniforms.MainTexProperty, sourceEffectTexture, false);
    }
}
