namespace Zorvik.Kivo.Leaderboards;

/// <summary>A bar along a row of rewards, from its start to a value.</summary>
public sealed class FriezeProgressBar : Component
{
    [Authored]
    internal Image _progressBarImage = null!;

    /// <summary>Shown at the end of the bar.</summary>
    [Authored]
    internal Image? _progressBarBevelImage;

    [Authored]
    internal int _bevelSize = 15;

    /// <param name="progression">Where the bar ends, from 0 to 1.</param>
    public void SetProgression(float progression)
    {
        UiRect place = _progressBarImage.UiRect;
        place.AnchorMax = new Vector2(Maths.Clamp01(progression), place.AnchorMax.Y);
    }

    public void SetBevelSize(int size)
    {
        _bevelSize = size;
        if (_progressBarBevelImage != null)
            _progressBarBevelImage.UiRect.SetSize(UiAxis.Horizontal, size);
    }

    public void SetColor(Color color)
    {
        _progressBarImage.Color = color;
        if (_progressBarBevelImage != null)
            _progressBarBevelImage.Color = color;
    }
}
