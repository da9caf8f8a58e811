/*
 * Writes the cup count into the label only when it changes.
 */
using System.Globalization;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows the player's position and cups on the path.</summary>
public sealed class LeaguePathCursor : FriezeCursor
{
    [Authored]
    internal Label? _valueText;

    /// <summary>
    /// Starts at -1 so that a first value of 0 counts as a change and is written.
    /// </summary>
    private int _shown = -1;

    public override void SetValueText(int value)
    {
        if (value == _shown || _valueText == null)
            return;
        _shown = value;
        _valueText.Text = value.ToString(CultureInfo.InvariantCulture);
    }
}
