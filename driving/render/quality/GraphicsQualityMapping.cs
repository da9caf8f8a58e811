/*
 * Turns a quality mode and a kind of level into a screen size. GraphicsQualityManager passes in
 * the level's mode and the native resolution, the settings stored for that mode do the
 * calculation, and the manager then clamps the result to the platform's limit.
 */
namespace Zorvik.Graphics;

/// <summary>The resolution of each quality mode.</summary>
public sealed class GraphicsQualityMapping : DataAsset
{
    [Authored]
    internal QualitySettingsCollection _qualitySettings = new()
    {
        [GraphicsQualityMode.Low] = new(),
        [GraphicsQualityMode.Medium] = new(),
        [GraphicsQualityMode.High] = new(),
        [GraphicsQualityMode.VeryHigh] = new(),
        [GraphicsQualityMode.Q6] = new(),
    };

    public static Resolution ScreenResolution => GraphicsQualityManager.GetCurrentResolution();

    public IDictionary<GraphicsQualityMode, GraphicsResolutionSettings> QualitySettings => _qualitySettings;

    public Resolution GetResolutionFromMode(GraphicsQualityMode qualityMode, Resolution nativeResolution, GraphicsLevelType levelType)
    {
        // A mode without an entry keeps the current screen size, not the native one. The default
        // entries leave out Obsolete, Q10 and Q20, for example.
        if (!_qualitySettings.TryGetValue(qualityMode, out GraphicsResolutionSettings? settings))
            return ScreenResolution;
        Resolution resolution = settings.ComputeResolutionFromLevel(levelType, nativeResolution);
        if (GraphicsQualityManager.TryGetInstance is { DebugMode: true })
        {
            Logger.Log(
                nameof(GraphicsQualityMapping),
                $"{qualityMode} in {levelType} : Resolution is : ({resolution.Width} x {resolution.Height}) "
                    + $"from ({nativeResolution.Width} x {nativeResolution.Height})"
            );
        }
        return resolution;
    }
}

public sealed class QualitySettingsCollection : SerializableDictionary<GraphicsQualityMode, GraphicsResolutionSettings>;
