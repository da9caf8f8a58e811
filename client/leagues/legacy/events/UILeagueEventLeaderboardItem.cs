using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>A player on the board of a league's competition. His own row says what it would bring him in the league if it ended now.</summary>
public sealed class UILeagueEventLeaderboardItem : UIEventLeaderboardItem
{
    [Authored(Optional = true)] internal Label? _potentialLeaguePointsText;

    public override void Init(RankField? rankField, int rank, bool showRankDelta, bool isNew, int rankDelta, bool showPoints, int tier)
    {
        base.Init(rankField, rank, showRankDelta, isNew, rankDelta, showPoints, tier);
        if (rankField is not RankFieldLeagueCompetition row || _potentialLeaguePointsText == null) return;
        _potentialLeaguePointsText!.SceneObject.SetActive(row.IsPlayer);
        if (row.IsPlayer) _potentialLeaguePointsText.Text = row.GetFormattedDeltaLeaguePoints();
    }
}
