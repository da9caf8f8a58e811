using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>In the race of a grand prix: with the place to reach, and gaps counted from the player.</summary>
public sealed class UIGPEventGrandPrixPositionPanel : UIGrandPrixPositionPanel
{
    [Authored(Optional = true)] internal Label? _currentObjectiveValueText;

    public override void InitializePanel(IKivoRaceMode raceMode)
    {
        base.InitializePanel(raceMode);
        SetObjectiveValue(((GrandPrixRaceMode)raceMode).GetObjectiveValue());
    }

    public override int GetIndexRaceTime() => (Ranking?.PlayerRank ?? 1) - 1;

    public void SetObjectiveValue(float objective)
    {
        if (_currentObjectiveValueText != null) _currentObjectiveValueText.Text = LocalizationTools.FormatOrdinal((int)objective);
    }
}
