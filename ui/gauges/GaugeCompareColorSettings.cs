/*
 * Holds the colours that GaugeCompare picks from in RefreshDirection, one set for each direction.
 * The equal case has no comparison colour, because the comparison bar is hidden then. The gauge
 * reads the values only when its direction changes, so an edit to this asset shows from the next
 * change on.
 */
namespace Zorvik.UI;

/// <summary>Colours for a comparison that is equal, better or worse.</summary>
public sealed class GaugeCompareColorSettings : DataAsset
{
    [Authored]
    internal Color _stillStandardColor = Color.White;

    [Authored]
    internal Color _stillBKGColor = Color.Black;

    [Authored]
    internal Color _betterStandardColor = Color.White;

    /// <summary>
    /// By default only the comparison colour tells better from worse; the standard and ground
    /// colours are the same in all three cases.
    /// </summary>
    [Authored]
    internal Color _betterComparisonColor = new(0f, 1f, 0f);

    [Authored]
    internal Color _betterBKGColor = Color.Black;

    /// <summary>
    /// The worse set applies when the comparison value is below the standard value.
    /// </summary>
    [Authored]
    internal Color _worseStandardColor = Color.White;

    [Authored]
    internal Color _worseComparisonColor = new(1f, 0f, 0f);

    [Authored]
    internal Color _worseBKGColor = Color.Black;

    public Color StillStandardColor
    {
        get => _stillStandardColor;
        set => _stillStandardColor = value;
    }

    public Color StillBKGColor
    {
        get => _stillBKGColor;
        set => _stillBKGColor = value;
    }

    public Color BetterStandardColor
    {
        get => _betterStandardColor;
        set => _betterStandardColor = value;
    }

    public Color BetterComparisonColor
    {
        get => _betterComparisonColor;
        set => _betterComparisonColor = value;
    }

    public Color BetterBKGColor
    {
        get => _betterBKGColor;
        set => _betterBKGColor = value;
    }

    public Color WorseStandardColor
    {
        get => _worseStandardColor;
        set => _worseStandardColor = value;
    }

    public Color WorseComparisonColor
    {
        get => _worseComparisonColor;
        set => _worseComparisonColor = value;
    }

    public Color WorseBKGColor
    {
        get => _worseBKGColor;
        set => _worseBKGColor = value;
    }
}
