using System.Globalization;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Points in a grand prix, where they are on the band.</summary>
public class GPEventFriezeCursor : FriezeCursor
{
    /// <summary>With "%%points%%".</summary>
    [Authored(Optional = true)] internal LocalizedRichText? _currentValueText;

    public override void SetValueText(int value)
    {
        if (_currentValueText == null) return;
        Span<char> digits = stackalloc char[11];
        value.TryFormat(digits, out int length, provider: CultureInfo.InvariantCulture);
        _currentValueText!.AddReplacementString("%%points%%", digits[..length]);
    }
}

/// <summary>Only tells them.</summary>
public sealed class GPEventFriezeCursorStatic : GPEventFriezeCursor
{
    public override void SetProgression(float progression)
    {
    }
}
