/*
 * Supplies three leaderboards that differ in what they request and whether the player's neighbours
 * are shown. The base class is given the requests and gets the answer through
 * OnLeaderBoardReceived. Two boards ask for the player's current league level, one of them with
 * isSeasonHistory set, while the third passes no level and so spans all leagues.
 */
using Network;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>The league in which the player is.</summary>
public sealed class UILeagueLevelLeaderboard : UILeagueLeaderboard
{
    protected override void GetLeaderboardAsync(List<ILeagueBoardRequest> requests) => LeaderBoardManager.Instance.GetLeagueBoardAsync(
        LeagueHelpers.GetCurrentLeagueLevel(), requests, new LeagueBoardAsyncCallback(OnLeaderBoardReceived), isSeasonHistory: false);

    /// <summary>
    /// A radius of 0 turns the neighbours off.
    /// </summary>
    protected override bool IsPlayerNeighbourhoodShown() => _playerNeighboursRadius > 0;
}

/// <summary>The same league at the end of the last season.</summary>
public sealed class UISeasonHistoryLeagueLeaderboard : UILeagueLeaderboard
{
    /// <summary>
    /// Replaces the base's requests with a single one for the top players, which is why the
    /// neighbourhood is switched off below.
    /// </summary>
    protected override List<ILeagueBoardRequest> GetRequestsForLeaderboard() => [new LeagueBoardHistoryRequest(_nbTopPlayers)];

    protected override void GetLeaderboardAsync(List<ILeagueBoardRequest> requests) => LeaderBoardManager.Instance.GetLeagueBoardAsync(
        LeagueHelpers.GetCurrentLeagueLevel(), requests, new LeagueBoardAsyncCallback(OnLeaderBoardReceived), isSeasonHistory: true);

    protected override bool IsPlayerNeighbourhoodShown() => false;
}

/// <summary>The best players of all leagues.</summary>
public sealed class UIGlobalLeagueLeaderboard : UILeagueLeaderboard
{
    protected override void GetLeaderboardAsync(List<ILeagueBoardRequest> requests) =>
        LeaderBoardManager.Instance.GetLeagueBoardAsync(requests, new LeagueBoardAsyncCallback(OnLeaderBoardReceived));

    protected override bool IsPlayerNeighbourhoodShown() => _playerNeighboursRadius > 0;
}
