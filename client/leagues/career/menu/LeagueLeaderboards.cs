/*
 * Four rankings that share the loading of their base class and differ in what they request.
 * GetRequestsForLeaderboard builds the list of requests, GetLeaderboardAsync sends it through
 * LeaderBoardManager, and the answer goes to the inherited OnLeaderBoardReceived.
 * IsPlayerNeighbourhoodShown tells whether the ranks around the player belong to the ranking.
 */
using Network;
using Social;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>The ranking of the player's league or a specific one.</summary>
public sealed class UILeagueLevelLeaderboard : UILeagueLeaderboard
{
    /// <summary>Whether to include the ranks around the player. Indexed by the player's league.</summary>
    [Authored]
    internal bool[] _showAroundPlayer = new bool[(int)LeagueLevel.Count];

    [Authored]
    internal bool _useSpecificLevel;

    /// <summary>
    /// Count stands for no level. The player's own league is then used, even if _useSpecificLevel
    /// is set.
    /// </summary>
    [Authored]
    internal LeagueLevel _specificLevel = LeagueLevel.Count;

    protected override void GetLeaderboardAsync(List<ILeagueBoardRequest> requests)
    {
        // Without the player's league nothing is requested, even if a specific level is set.
        if (FindLeague() is { } own)
        {
            LeaderBoardManager.Instance.GetLeagueBoardAsync(
                _useSpecificLevel && _specificLevel != LeagueLevel.Count ? _specificLevel : own.LeagueLevel,
                requests,
                new LeagueBoardAsyncCallback(OnLeaderBoardReceived),
                isSeasonHistory: false
            );
        }
    }

    /// <summary>
    /// Decided by the player's league, not by the league displayed. A level beyond the end of the
    /// array counts as false.
    /// </summary>
    protected override bool IsPlayerNeighbourhoodShown() =>
        FindLeague() is { } own && _showAroundPlayer.ElementAtOrDefault((int)own.LeagueLevel);
}

/// <summary>The final ranking of a league's last season.</summary>
public sealed class UISeasonHistoryLeagueLeaderboard : UILeagueLeaderboard
{
    [Authored]
    internal bool _useSpecificLevel;

    [Authored]
    internal LeagueLevel _specificLevel = LeagueLevel.Count;

    /// <summary>
    /// Asks for the top NbTopPlayers in a single request, which fits IsPlayerNeighbourhoodShown
    /// being false here.
    /// </summary>
    protected override List<ILeagueBoardRequest> GetRequestsForLeaderboard() => [new LeagueBoardHistoryRequest(NbTopPlayers)];

    protected override void GetLeaderboardAsync(List<ILeagueBoardRequest> requests)
    {
        if (FindLeague() is { } own)
        {
            LeaderBoardManager.Instance.GetLeagueBoardAsync(
                _useSpecificLevel && _specificLevel != LeagueLevel.Count ? _specificLevel : own.LeagueLevel,
                requests,
                new LeagueBoardAsyncCallback(OnLeaderBoardReceived),
                isSeasonHistory: true
            );
        }
    }

    protected override bool IsPlayerNeighbourhoodShown() => false;
}

/// <summary>The best players of all leagues.</summary>
public sealed class UIGlobalLeagueLeaderboard : UILeagueLeaderboard
{
    [Authored]
    internal bool _showAroundPlayer;

    protected override void GetLeaderboardAsync(List<ILeagueBoardRequest> requests) =>
        LeaderBoardManager.Instance.GetLeagueBoardAsync(requests, new LeagueBoardAsyncCallback(OnLeaderBoardReceived));

    protected override bool IsPlayerNeighbourhoodShown() => _showAroundPlayer;
}

/// <summary>The ranking of the player and their friends, independent of their leagues.</summary>
public sealed class UIFriendsLeagueLeaderboard : UILeagueLeaderboard
{
    /// <summary>
    /// Copies the friends into the request. Without a SocialManager the list is empty, but the
    /// request is still made.
    /// </summary>
    protected override List<ILeagueBoardRequest> GetRequestsForLeaderboard() =>
        [new LeagueBoardFriendsRequest([.. SocialManager.TryGetInstance?.Friends.Friends ?? []])];

    protected override void GetLeaderboardAsync(List<ILeagueBoardRequest> requests)
    {
        // Relies on the friends request being first in the list, as GetRequestsForLeaderboard
        // builds it. With any other list nothing is sent.
        if (requests is [LeagueBoardFriendsRequest friends, ..])
            LeaderBoardManager.Instance.GetFriendsLeagueBoardAsync(friends, new LeagueBoardAsyncCallback(OnLeaderBoardReceived));
    }

    protected override bool IsPlayerNeighbourhoodShown() => false;
}
