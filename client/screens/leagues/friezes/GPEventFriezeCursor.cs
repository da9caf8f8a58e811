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
        var digits = new Letters(stackalloc char[11]);
        digits.Add(value);
        _currentValueText.AddReplacementString("%%points%%", digits.Text);
    }
}

/// <summary>Only tells them.</summary>
public sealed class GPEventFriezeCursorStatic : GPEventFriezeCursor
{
    public override void SetProgression(float progression)
    {
    }
}
