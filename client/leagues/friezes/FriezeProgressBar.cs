using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A bar that is filled up to a cursor's value, with the value on it.</summary>
public sealed class FriezeProgressBar : Component
{
    [Authored] internal Image _fill = null!;
    [Authored(Optional = true)] internal Label? _valueText;

    private int _shown = -1;

    /// <param name="part">Of the whole frieze.</param>
    public void SetProgression(float part) => _fill.FillAmount = part;

    /// <inheritdoc cref="SetProgression(float)"/>
    public void SetProgression(float part, int value)
    {
        SetProgression(part);
        if (value == _shown || _valueText == null) return;
        _shown = value;
        _valueText!.Text = $"{value}";
    }
}
