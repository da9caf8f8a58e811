/*
 * Extends each outcome of the inherited comparison: the base method activates the object, then
 * ApplyColor picks the colour with the same index.
 */
namespace Zorvik.UI;

/// <summary>A <see cref="ValueComparisonSwitcher"/> that also changes the colour of a text.</summary>
public sealed class ValueComparisonTextColorSwitcher : ValueComparisonSwitcher
{
    /// <summary>Indexed by <see cref="CompareResult"/>.</summary>
    [Authored]
    internal Color[] _colors = new Color[3];

    [Authored]
    internal Label? _text;

    protected override void SwitchToGreater(float value)
    {
        base.SwitchToGreater(value);
        ApplyColor(CompareResult.Greater);
    }

    protected override void SwitchToEquals(float value)
    {
        base.SwitchToEquals(value);
        ApplyColor(CompareResult.Equals);
    }

    protected override void SwitchToLesser(float value)
    {
        base.SwitchToLesser(value);
        ApplyColor(CompareResult.Lesser);
    }

    private void ApplyColor(CompareResult result)
    {
        // DisableAll doesn't reset the colour, so it stays until the next comparison. The array
        // needs an entry for each result.
        if (_text != null)
            _text.Color = _colors[(int)result];
    }
}
