using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>A player in the ranking of a league competition. The local player's row also shows how many league points they would get now.</summary>
public sealed class UILeagueEventLeaderboardItem : UIEventLeaderboardItem
{
    [Authored]
    internal Label? _potentialLeaguePointsText;

    /// <summary>Empty if the competition has several races.</summary>
    [Authored]
    internal Label? _timeText;

    public override void Init(RankField? rankField, int rank, bool showRankDelta, bool isNew, int rankDelta, bool showPoints, int tier)
    {
        base.Init(rankField, rank, showRankDelta, isNew, rankDelta, showPoints, tier);
        if (_timeText != null)
            _timeText.Text = "";
        if (rankField is not RankFieldLeagueCompetition row || _potentialLeaguePointsText == null)
            return;
        _potentialLeaguePointsText.SceneObject.SetActive(row.IsPlayer);
        if (row.IsPlayer)
            _potentialLeaguePointsText.Text = row.GetFormattedDeltaLeaguePoints();
    }

    /// <summary>Shows the player's time, which is stored in the leaderboard of the race.</summary>
    protected override void FinishInitialization()
    {
        if (
            _timeText != null
            && CurrentRankField is { } row
            && GetComponentInParent<UIEventLeaderboard>()?.FindTime(row.Login) is > 0f and var seconds
        )
            _timeText.Text = RankFieldHelpers.FormatTime(seconds, characterSpacing: 0f, useSpacingFirst: false);
    }
}
