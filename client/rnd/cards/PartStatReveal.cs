/*
 * Writes a stat's name and value, already formatted by PartFrontDisplayer.ShowStats, into two
 * labels and gives them and the optional side images the same color, so that the whole line shows
 * the rarity of the part.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>One stat on a large card.</summary>
public sealed class PartStatReveal : Component
{
    [Authored]
    internal Label _stat = null!;

    [Authored]
    internal Label _statsValue = null!;

    [Authored]
    internal Image? _revealLeftImage;

    [Authored]
    internal Image? _revealRightImage;

    public void SetValues(string stat, string statValue, Color statColor)
    {
        _stat.Text = stat;
        _statsValue.Text = statValue;
        _stat.Color = statColor;
        _statsValue.Color = statColor;
        if (_revealLeftImage != null)
            _revealLeftImage.Color = statColor;
        if (_revealRightImage != null)
            _revealRightImage.Color = statColor;
    }
}
