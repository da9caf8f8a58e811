using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the positions in the qualifying of a grand prix, and the player's target time.</summary>
public sealed class UIGPEventDuelPositionPanel : UIDuelPositionPanel
{
    [Authored]
    internal Label? _currentObjectiveValueText;

    public override void InitializePanel(IKivoRaceMode raceMode)
    {
        base.InitializePanel(raceMode);
        SetObjectiveValue(((GrandPrixRaceMode)raceMode).GetObjectiveValue());
    }

    public void SetObjectiveValue(float objective)
    {
        if (_currentObjectiveValueText != null)
            _currentObjectiveValueText.Text = StringFormattingTools.FormatTime(objective, noSign: true);
    }
}
