/*
 * Chooses one of two child panels in InitializePanel and forwards later calls to it. Until then
 * _positionPanel is null, and start line crossings and updates don't reach a child.
 */
namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows one of two position panels, depending on the type of the race and the number of opponents.</summary>
public sealed class UISinglePositionPanel : UIKivoPositionPanel
{
    private const int MaxDuelRacers = 5;

    [Authored]
    internal UIDuelPositionPanel _qualifyingPositionPanel = null!;

    [Authored]
    internal UIGrandPrixPositionPanel _racePositionPanel = null!;

    private UIKivoPositionPanel? _positionPanel;

    public override void InitializePanel(IKivoRaceMode raceMode)
    {
        base.InitializePanel(raceMode);
        // Five opponents still get the qualifying panel, six get the race panel. Missing race data
        // counts as not qualifying, so the number of opponents decides.
        bool isField = raceMode.RaceModeData?.SegmentType != SegmentType.Qualifying && raceMode.OpponentCount > MaxDuelRacers;
        _qualifyingPositionPanel.SceneObject.SetActive(!isField);
        _racePositionPanel.SceneObject.SetActive(isField);
        _positionPanel = isField ? _racePositionPanel : _qualifyingPositionPanel;
        _positionPanel.InitializePanel(raceMode);
    }

    /// <summary>
    /// Resets both panels, so it doesn't depend on which one was chosen.
    /// </summary>
    public override void Reset()
    {
        _qualifyingPositionPanel.Reset();
        _racePositionPanel.Reset();
    }

    public override void HandleStartLineCrossed(Racer racer)
    {
        base.HandleStartLineCrossed(racer);
        _positionPanel?.HandleStartLineCrossed(racer);
    }

    public override void UpdatePositionPanel(bool refresh) => _positionPanel?.UpdatePositionPanel(refresh);

    public override void UpdateRankings() => _positionPanel?.UpdateRankings();
}
