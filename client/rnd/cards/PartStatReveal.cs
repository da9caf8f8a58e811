namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>One stat on a large card.</summary>
public sealed class PartStatReveal : Component
{
    [Authored] internal Label _stat = null!, _statsValue = null!;
    [Authored(Optional = true)] internal Image? _revealLeftImage, _revealRightImage;

    public void SetValues(string stat, string statValue, Color statColor)
    {
        (_stat.Text, _statsValue.Text) = (stat, statValue);
        (_stat.Color, _statsValue.Color) = (statColor, statColor);
        if (_revealLeftImage != null) _revealLeftImage.Color = statColor;
        if (_revealRightImage != null) _revealRightImage.Color = statColor;
    }
}
