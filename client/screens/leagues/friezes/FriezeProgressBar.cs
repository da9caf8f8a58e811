namespace Zorvik.Kivo.Leaderboards;

/// <summary>A bar that reaches from the beginning of a band to a value on it.</summary>
public sealed class FriezeProgressBar : Component
{
    [Authored] internal Image _progressBarImage = null!;

    /// <summary>At the bar's end.</summary>
    [Authored(Optional = true)] internal Image? _progressBarBevelImage;
    [Authored] internal int _bevelSize = 15;

    /// <param name="progression">Of the whole band.</param>
    public void SetProgression(float progression)
    {
        UiRect place = _progressBarImage.UiRect;
        place.AnchorMax = new Vector2(Maths.Clamp01(progression), place.AnchorMax.Y);
    }

    public void SetBevelSize(int size)
    {
        _bevelSize = size;
        if (_progressBarBevelImage != null) _progressBarBevelImage.UiRect.SetSize(UiAxis.Horizontal, size);
    }

    public void SetColor(Color color)
    {
        _progressBarImage.Color = color;
        if (_progressBarBevelImage != null) _progressBarBevelImage.Color = color;
    }
}
