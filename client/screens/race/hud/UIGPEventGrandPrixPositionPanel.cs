using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The panel for grand prix races, with the position to reach and the gaps to the player.</summary>
public sealed class UIGPEventGrandPrixPositionPanel : UIGrandPrixPositionPanel
{
    [Authored]
    internal Label? _currentObjectiveValueText;

    public override void InitializePanel(IKivoRaceMode raceMode)
    {
        base.InitializePanel(raceMode);
        SetObjectiveValue(((GrandPrixRaceMode)raceMode).GetObjectiveValue());
    }

    public override int GetIndexRaceTime() => (Ranking?.PlayerRank ?? 1) - 1;

    public void SetObjectiveValue(float objective)
    {
        if (_currentObjectiveValueText != null)
            _currentObjectiveValueText.Text = LocalizationTools.FormatOrdinal((int)objective);
    }
}
