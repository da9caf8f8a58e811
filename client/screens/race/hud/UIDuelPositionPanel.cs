using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the positions of the player and the rival.</summary>
public class UIDuelPositionPanel : UIKivoPositionPanel
{
    [Authored]
    internal Label? _currentGameModeText;

    private int _lastMainRacerRanking = -1;
    private int _lastRivalRacerRanking = -1;
    private bool _isLocked;
    private bool _rivalPenaltyOngoing;

    public bool RivalPenaltyOngoing => _rivalPenaltyOngoing;

    public override void InitializePanel(IKivoRaceMode raceMode)
    {
        base.InitializePanel(raceMode);
        _isLocked = true;
        if (_currentGameModeText is not null && raceMode.RaceModeData is { } data)
        {
            _currentGameModeText.Text = IKivoRaceMode.GetGameModeDescription(
                raceMode.RuntimeData?.ModeType ?? GameManager.DunvikGameModes.Single,
                data.SegmentType
            );
        }
        InitializePenalties();
        UpdateRankings();
    }

    public override void Reset()
    {
        base.Reset();
        for (int i = 0; i < _positionPanelItems.Count; i++)
            _positionPanelItems[i].InitializeItem(i + 1, i % 2 == 0 ? _evenRanksBackgroundColor : _oddRanksBackgroundColor);
        ResetPenalties();
    }

    /// <summary>Subscribes to the rival's penalties.</summary>
    public void InitializePenalties()
    {
        if (FindRivalRating() is { } rating)
            rating.RacePenaltyEventHandler += HandleRivalRacePenaltyEvent;
    }

    public void ResetPenalties()
    {
        if (FindRivalRating() is { } rating)
            rating.RacePenaltyEventHandler -= HandleRivalRacePenaltyEvent;
        _rivalPenaltyOngoing = false;
    }

    public void HandleRivalRacePenaltyEvent(SafetyRating sender, RacePenaltyType racePenaltyType, float racePenalty, float totalRacePenalty)
    {
        if (racePenaltyType is RacePenaltyType.StartEnginePenalty or RacePenaltyType.StopEnginePenalty)
            _rivalPenaltyOngoing = racePenaltyType == RacePenaltyType.StartEnginePenalty;
    }

    public override void UpdatePositionPanel(bool refresh)
    {
        base.UpdatePositionPanel(refresh);
        if (RaceMode is not { MainRacer: { Actor: { } player } racer } mode)
            return;
        if (_isLocked)
        {
            _isLocked = mode.RaceModeSettings?.Chrono is null || !StartLineCrossed || racer.Progression is not { RaceStarted: true };
            return;
        }
        int rival = mode.RivalRacer?.Actor?.RaceRanking ?? 0;
        if (GameManager.TryGetInstance?.IsPaused() != false)
            return;
        if (!refresh && player.RaceRanking == _lastMainRacerRanking && rival == _lastRivalRacerRanking)
            return;
        UpdateRankings();
        _lastMainRacerRanking = player.RaceRanking;
        _lastRivalRacerRanking = rival;
    }

    public override void UpdateRankings()
    {
        if (RaceMode is not { MainRacer: { Actor: { } player } racer } || Ranking is null || _positionPanelItems.Count < 2)
            return;
        Racer? rival = RaceMode.RivalRacer;
        bool isTimed = rival == RaceMode.ActiveRival;
        bool isUnheard = RaceMode is DuelRaceMode { IsRivalDisconnected: true };
        bool isAhead = rival?.Actor is not { } other || player.RaceRanking < other.RaceRanking;
        bool leads = isAhead || !isTimed;
        UIPositionPanelItem own = _positionPanelItems[leads ? 0 : 1];
        UIPositionPanelItem others = _positionPanelItems[leads ? 1 : 0];
        others.SetShown(rival is not null);
        // A rival who is out doesn't count, even if their car is ahead. Without a connection to the rival, the player's position is unknown.
        int place =
            isUnheard ? 0
            : leads && !isAhead ? player.RaceRanking - 1
            : player.RaceRanking;
        UpdateRankingItem(own, racer, place, rival ?? racer, hasTime: !_isLocked && isTimed);
        if (rival?.Actor is not { } second)
            return;
        UpdateRankingItem(others, rival, second.RaceRanking, racer, _rivalPenaltyOngoing, hasTime: false);
        if (!isTimed)
            others.ShowRetired(isUnheard ? "?" : LocalizationTools.GetText("DUEL_END_OUT"));
    }

    protected override bool ShowsGamertag(Racer racer) => true;

    protected override void OnDestroy() => ResetPenalties();

    private SafetyRating? FindRivalRating() => RaceMode?.RivalRacer?.GetBehaviourAnalyzer<SafetyRating>();
}
