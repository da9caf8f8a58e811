using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Marks the player's points on the reward bar of a grand prix.</summary>
public class GPEventFriezeCursor : FriezeCursor
{
    /// <summary>Contains "%%points%%".</summary>
    [Authored]
    internal LocalizedRichText? _currentValueText;

    public override void SetValueText(int value)
    {
        if (_currentValueText == null)
            return;
        var digits = new Letters(stackalloc char[11]);
        digits.Add(value);
        _currentValueText.AddReplacementString("%%points%%", digits.Text);
    }
}

/// <summary>Shows the points at a fixed position.</summary>
public sealed class GPEventFriezeCursorStatic : GPEventFriezeCursor
{
    public override void SetProgression(float progression) { }
}
