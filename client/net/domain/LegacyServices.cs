using Social;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Network;
using static QuorChallengeProfile;

namespace Network;

/// <summary>Where the framework's earlier players challenge each other. This game has no such server.</summary>
public abstract class QuorChallengeService : HttpRequestManager
{
    public abstract void PerformGetChallenges(QuorPlayerProfile player, Action<bool> callback);
    public abstract void PerformCreateChallenge(QuorPlayerProfile player, QuorChallengeProfile challenge, Action<CreationStatus, QuorChallengeProfile> callback);

    public abstract void PerformUpdateChallenge(
        QuorPlayerProfile player, QuorChallengeProfile challenge, ChallengeState newState, Action<bool, QuorChallengeProfile> callback);

    /// <param name="bestSenderTime">Seconds.</param>
    public abstract void PerformFinishChallenge(
        QuorPlayerProfile player, QuorChallengeProfile challenge, float bestSenderTime, Action<bool, RewardList?> callback);
}

/// <summary>Where the framework's earlier players are looked up. This game has no such server.</summary>
public abstract class QuorPlayerProfileService : HttpRequestManager
{
    /// <param name="profiles">The parts that are wanted.</param>
    /// <param name="socialType">The network that knows the player by this id.</param>
    public abstract void PerformDownloadPlayerProfile(string targetPlayerId, QuorPlayerProfile.ProfileFlag profiles, SocialType socialType,
        QuorPlayerProfile asker, Action<bool, QuorPlayerProfile?> callback);
}

/// <summary>Where the leaderboards of the world map come from. This game has no such server.</summary>
public abstract class QuorEventService : HttpRequestManager
{
    /// <summary>None where nobody runs them.</summary>
    public static QuorEventService? Current => INetworkManager.HasInstance ? INetworkManager.GetNetworkService<QuorEventService>() : null;

    // Each fills the board, and answers whether it could.

    public abstract void PerformGetEventBoard(EventBoard board, IBoardAsyncCallback callback);
    public abstract void PerformGetFriendsEventboard(Friend[] friends, EventBoard board, IBoardAsyncCallback callback);
    public abstract void PerformGetLeagueBoard(LeagueBoard board, List<ILeagueBoardRequest> requests, LeagueBoardAsyncCallback callback);

    /// <param name="instances">By the numbers of the events.</param>
    public abstract void PerformGetRankingBoard(Dictionary<int, string> instances, RankingBoardAsyncCallback callback);

    // Daily events. Nobody gets what nobody runs.

    public virtual void PerformGetAvailableDailyEvents(QuorPlayerProfile player, Action<bool> callback) => callback(false);
    public virtual void PerformStartDailyEvent(DailyEventSolo dailyEvent, QuorPlayerProfile player, Action<bool> callback) => callback(false);
    public virtual void PerformRetryDailyEvent(DailyEventSolo dailyEvent, QuorPlayerProfile player, Action<bool> callback) => callback(false);

    /// <param name="callback">With what the event has brought, if anything.</param>
    public virtual void PerformCompleteDailyEvent(DailyEventSolo dailyEvent, bool succeeded, QuorPlayerProfile player, Action<bool, RewardList?> callback) => callback(false, null);
}
