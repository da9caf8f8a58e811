using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>A player in the ranking of an event, with their total points.</summary>
public class UIEventLeaderboardItem : UILeaderboardItem
{
    /// <summary>Hidden if the ranking has no points, as in league competitions with a single race.</summary>
    [Authored]
    internal SceneObject? _eventPointsGroup;

    [Authored]
    internal TextCounter? _eventPointsText;

    private bool _isInitializing;

    public override void Init(RankField? rankField, int rank, bool showRankDelta, bool isNew, int rankDelta, bool showPoints, int tier)
    {
        base.Init(rankField, rank, showRankDelta, isNew, rankDelta, showPoints, tier);
        _isInitializing = true;
        if (_eventPointsGroup != null)
            _eventPointsGroup.SetActive(showPoints);
        if (rankField is not null)
            SetupEventPoints(rankField);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!_isInitializing)
            return;
        _isInitializing = false;
        FinishInitialization();
    }

    /// <summary>Called in the first frame after `Init`, when the row has been placed in the list.</summary>
    protected virtual void FinishInitialization() { }

    protected virtual void SetupEventPoints(RankField rankField)
    {
        if (_eventPointsText != null)
            _eventPointsText.Value = FormatHelper.FormatEventPoints(rankField.Value);
    }

    /// <summary>Shows the player's name. In league competitions, names have the style of the local player's league.</summary>
    protected override void SetupPlayerName(string name)
    {
        if (CurrentRankField is not RankFieldLeagueCompetition)
            base.SetupPlayerName(name);
        else if (TextPlayerName != null)
            TextPlayerName.SetPlayerName(name, useLeagueStyle: true, active: true, LeagueLevel.Count);
    }
}

/// <summary>A player in the ranking of an e-sports event, with their total time.</summary>
public sealed class UIESportsEventLeaderboardItem : UIEventLeaderboardItem
{
    [Authored]
    internal Label? _eventTimeText;

    public override void Init(RankField? rankField, int rank, bool showRankDelta, bool isNew, int rankDelta, bool showPoints, int tier)
    {
        base.Init(rankField, rank, showRankDelta, isNew, rankDelta, showPoints, tier);
        if (rankField is not null)
            SetupEventTime(rankField);
    }

    private void SetupEventTime(RankField rankField)
    {
        if (_eventTimeText != null)
            _eventTimeText.Text = RankFieldHelpers.FormatTime(rankField.Value, useSpacingFirst: false, _eventTimeText.FontSize);
    }
}
