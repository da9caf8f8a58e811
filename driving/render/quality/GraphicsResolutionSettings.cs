/*
 * Calculates a reduced screen size from a density limit per kind of level, or from a maximum
 * height. The results are fractions of the native resolution passed in, never larger than it; on
 * other platforms than phones the current screen size is returned unchanged.
 */
namespace Zorvik.Graphics;

/// <summary>The maximum resolution for each kind of level. It applies only to phones and tablets.</summary>
[Storable]
public sealed class GraphicsResolutionSettings
{
    private const int DefaultDensity = 300;
    private const float MinScale = 0.5f;

    /// <summary>The resolution in dots per inch. Values below 1 use the screen's own.</summary>
    [Authored]
    internal ResolutionCollection ResolutionMaxHeight = new()
    {
        [GraphicsLevelType.Track] = -1,
        [GraphicsLevelType.DeduzazovudIrad] = -1,
        [GraphicsLevelType.Dealer] = -1,
        [GraphicsLevelType.Map] = -1,
    };

    public static Resolution ScreenResolution => GraphicsQualityManager.GetCurrentResolution();

    public static bool IsMobilePlatform() => GraphicsQualityManager.IsMobile;

    public int GetMaxDpiFromLevel(GraphicsLevelType levelType)
    {
        if (ResolutionMaxHeight.TryGetValue(levelType, out int density))
            return density;
        Logger.LogError(nameof(GraphicsResolutionSettings), $"Cannot find this GraphicsLevelType : {levelType}");
        return DefaultDensity;
    }

    public Resolution ComputeResolutionFromLevel(GraphicsLevelType levelType, Resolution nativeResolution)
    {
        if (!IsMobilePlatform())
            return ScreenResolution;
        int density = GetMaxDpiFromLevel(levelType);
        // With a density of -1 the screen's own is the limit, so the scale is 1 and the native
        // size remains.
        return ComputeResolutionFromDpi(nativeResolution, density >= 1 ? density : Screen.Dpi);
    }

    /// <summary>
    /// A native 2400x1080 at 480 dpi with a limit of 300 is scaled by 0.625 to 1500x675. An unknown
    /// density of 0 must not be divided by, so it means no scaling.
    /// </summary>
    public static Resolution ComputeResolutionFromDpi(Resolution nativeResolution, float maxDpi) =>
        IsMobilePlatform() ? nativeResolution.Scale(Screen.Dpi == 0f ? 1f : MathF.Min(maxDpi / Screen.Dpi, 1f)) : ScreenResolution;

    /// <summary>
    /// For a native height of 1440, a limit of 1080 gives the scale 0.75. A limit of 540 would give
    /// 0.375, which MinScale raises to 0.5, so the height becomes 720.
    /// </summary>
    public static Resolution ComputeResolution(Resolution nativeResolution, int maxHeight) =>
        IsMobilePlatform()
            ? nativeResolution.Scale(Maths.Clamp((float)maxHeight / nativeResolution.Height, MinScale, 1f))
            : ScreenResolution;
}

public sealed class ResolutionCollection : SerializableDictionary<GraphicsLevelType, int>;
