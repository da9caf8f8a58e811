using Zorvik.Kivo.Leaderboards;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>A player in the ranking of a league, with their points and the league's emblem.</summary>
public sealed class LeagueLeaderboardItem : UILeaderboardItem
{
    [Authored]
    internal LeagueImage? _leagueLevelImage;

    [Authored]
    internal TextCounter? _leaguePointsText;

    public override void Init(RankField? rankField, int rank, bool showRankDelta, bool isNew, int rankDelta, bool showPoints, int tier)
    {
        base.Init(rankField, rank, showRankDelta, isNew, rankDelta, showPoints, tier);
        if (rankField is not RankFieldLeague row)
            return;
        if (_leagueLevelImage != null)
            _leagueLevelImage.SetupLeagueImage(isActive: true, row.League);
        if (_leaguePointsText != null)
            _leaguePointsText.Value = FormatHelper.FormatLeaguePoints(row.Value);
    }

    /// <summary>Shows the player's name in the text style of their league.</summary>
    protected override void SetupPlayerName(string name)
    {
        if (CurrentRankField is RankFieldLeague row && TextPlayerName is { } text)
            text.SetPlayerName(name, useLeagueStyle: true, active: true, row.League);
        else
            base.SetupPlayerName(name);
    }
}
