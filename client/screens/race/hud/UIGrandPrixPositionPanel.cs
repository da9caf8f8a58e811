using Vehicle;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the first six drivers. If the player is sixth or lower, shows the first three drivers and three around the player.</summary>
public class UIGrandPrixPositionPanel : UIKivoPositionPanel
{
    private const int _podiumSize = 3;
    private const int _battleSize = 3;

    [Authored]
    internal UiRect _battleGridTransform = null!;

    [Authored]
    internal SceneObject? _rankBattlePanel;

    [Authored]
    internal LocalizedRichText? _rankBattleText;

    /// <summary>Space between the two groups.</summary>
    [Authored]
    internal int _splitSpacing = 90;

    /// <summary>Speed at which the space between the groups changes, as a fraction of <see cref="_splitSpacing"/> per second.</summary>
    [Authored]
    internal float _splitSpeed = 1f;

    [Authored]
    internal int _minRankToSplitsplitSpacing = 6;

    private readonly Dictionary<Actor, Racer> _actorsRacers = [];
    private float _currentSpacingStep;
    private float _previousSpacing;
    private float _initBattlePodiumHeight;
    private float _nextUpdateTime;
    private int _currentPlayerRank = -1;
    private int _lastMainRacerRanking = -1;
    private int _shownBattleRank = -1;

    private bool IsSplit => _currentPlayerRank >= _minRankToSplitsplitSpacing;

    public override void InitializePanel(IKivoRaceMode raceMode)
    {
        base.InitializePanel(raceMode);
        if (_actorsRacers.Count > 0)
            return;
        foreach (Racer racer in raceMode.Racers)
            if (racer.Actor is { } actor)
                _actorsRacers[actor] = racer;
        _initBattlePodiumHeight = _battleGridTransform.AnchoredPosition.Y;
    }

    public override void Reset()
    {
        base.Reset();
        for (int i = 0; i < _positionPanelItems.Count; i++)
            _positionPanelItems[i].InitializeItem(i + 1, _oddRanksBackgroundColor);
        HideRankBattle();
    }

    public override void UpdatePositionPanel(bool refresh)
    {
        base.UpdatePositionPanel(refresh);
        if (RaceMode?.MainRacer?.Actor is not { } player || GameManager.TryGetInstance?.IsPaused() != false)
            return;
        MoveBattle();
        _nextUpdateTime -= Clock.FrameTime;
        if (_nextUpdateTime >= 0f && !refresh && player.RaceRanking == _lastMainRacerRanking)
            return;
        UpdateRankings();
        _nextUpdateTime = _refreshTime;
        _lastMainRacerRanking = player.RaceRanking;
    }

    public override void UpdateRankings()
    {
        if (Ranking is not { SortedActors.Count: > 0 } ranking)
            return;
        _currentPlayerRank = ranking.PlayerRank;
        if (IsSplit)
            UpdateRankingSplitted(ranking);
        else
            UpdateRankingSimple(ranking);
    }

    /// <summary>Shows the first six.</summary>
    private void UpdateRankingSimple(LiveRanking ranking)
    {
        FillRows(ranking.SortedActors, _podiumSize);
        HideRankBattle();
    }

    /// <summary>Shows the first three and those around the player.</summary>
    private void UpdateRankingSplitted(LiveRanking ranking)
    {
        int firstOfBattle = FindFirstOfBattle(_currentPlayerRank, ranking.ActiveActors.Count, ranking.SortedActors.Count);
        FillRows(ranking.SortedActors, firstOfBattle);
        if (_currentSpacingStep >= 1f)
            ShowRankBattle(firstOfBattle + 1);
    }

    private void FillRows(IReadOnlyList<Actor> order, int firstOfBattle)
    {
        if (!_actorsRacers.TryGetValue(order[Math.Clamp(GetIndexRaceTime(), 0, order.Count - 1)], out Racer? reference))
            return;
        for (int row = 0; row < _positionPanelItems.Count; row++)
        {
            int index = row < _podiumSize ? row : firstOfBattle + row - _podiumSize;
            Racer? racer = index < order.Count ? _actorsRacers.GetValueOrDefault(order[index]) : null;
            _positionPanelItems[row].SetShown(racer is not null);
            if (racer is not null)
                UpdateRankingItem(_positionPanelItems[row], racer, index + 1, reference);
        }
    }

    /// <summary>Returns the index of the driver whose time is the reference for the gaps. By default, this is the leader.</summary>
    public virtual int GetIndexRaceTime() => 0;

    /// <summary>Returns the index of the first driver in the group around the player. The player is in the middle, unless they are last.</summary>
    internal static int FindFirstOfBattle(int playerRank, int racing, int all) =>
        Math.Clamp(playerRank - (playerRank >= racing ? _battleSize : 2), _podiumSize, Math.Max(all - _battleSize, _podiumSize));

    public void ShowRankBattle(int rank)
    {
        if (_rankBattlePanel == null || rank == _shownBattleRank)
            return;
        _shownBattleRank = rank;
        _rankBattlePanel.SetActive(true);
        // Only letters become superscript. Some languages use a full stop, or characters that are already superscript.
        string suffix = LocalizationTools.GetOrdinalSuffix(rank);
        if (suffix.Length > 0 && char.IsAsciiLetter(suffix[0]))
            suffix = $"<sup>{suffix}</sup>";
        _rankBattleText?.AddReplacementString("%%currentRanking%%", $"{rank}{suffix}");
    }

    public void HideRankBattle()
    {
        _shownBattleRank = -1;
        if (_rankBattlePanel != null)
            _rankBattlePanel.SetActive(false);
    }

    /// <summary>Updates the rank's text, because the player may have changed the language during the pause.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        _shownBattleRank = -1;
    }

    protected override void OnDestroy() => _actorsRacers.Clear();

    /// <summary>Animates the spacing. Doesn't use a routine, because a pause would end it.</summary>
    private void MoveBattle()
    {
        _currentSpacingStep = Maths.MoveTowards(_currentSpacingStep, IsSplit ? 1f : 0f, _splitSpeed * Clock.FrameTime);
        float spacing = _splitSpacing * _currentSpacingStep;
        if (spacing == _previousSpacing)
            return;
        _previousSpacing = spacing;
        _battleGridTransform.AnchoredPosition = _battleGridTransform.AnchoredPosition with { Y = _initBattlePodiumHeight - spacing };
    }
}
