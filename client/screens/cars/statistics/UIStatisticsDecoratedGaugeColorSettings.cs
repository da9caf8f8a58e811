/*
 * Holds the colours for drawing a statistic and its comparison, as asset data read through the
 * properties. Each property reads and writes its authored field directly, so a change made in code
 * counts from the next read and nobody is notified of it. The colours aren't checked, and an asset
 * that sets nothing keeps the defaults below.
 */
namespace Zorvik.UI;

/// <summary>The colours of a statistic that stays the same, improves or gets worse.</summary>
public sealed class UIStatisticsDecoratedGaugeColorSettings : DataAsset
{
    [Authored]
    internal Color _stillStandardColor = Color.White;

    [Authored]
    internal Color _betterStandardColor = Color.White;

    [Authored]
    internal Color _betterComparisonTextColor = Color.White;

    /// <summary>
    /// Green by default, under a comparison text that is white by default.
    /// </summary>
    [Authored]
    internal Color _betterComparisonBKGColor = new(0f, 1f, 0f);

    [Authored]
    internal Color _worseStandardColor = Color.White;

    [Authored]
    internal Color _worseComparisonTextColor = new(1f, 0f, 0f);

    /// <summary>
    /// Black by default, to go with the red default of _worseComparisonTextColor.
    /// </summary>
    [Authored]
    internal Color _worseComparisonBKGColor = Color.Black;

    public Color StillStandardColor
    {
        get => _stillStandardColor;
        set => _stillStandardColor = value;
    }

    public Color BetterStandardColor
    {
        get => _betterStandardColor;
        set => _betterStandardColor = value;
    }

    public Color BetterComparisonTextColor
    {
        get => _betterComparisonTextColor;
        set => _betterComparisonTextColor = value;
    }

    public Color BetterComparisonBKGColor
    {
        get => _betterComparisonBKGColor;
        set => _betterComparisonBKGColor = value;
    }

    public Color WorseStandardColor
    {
        get => _worseStandardColor;
        set => _worseStandardColor = value;
    }

    public Color WorseComparisonTextColor
    {
        get => _worseComparisonTextColor;
        set => _worseComparisonTextColor = value;
    }

    public Color WorseComparisonBKGColor
    {
        get => _worseComparisonBKGColor;
        set => _worseComparisonBKGColor = value;
    }
}
