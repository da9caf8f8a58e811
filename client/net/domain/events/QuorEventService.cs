/*
 * Sends the board requests of the world map and hands each answer to the caller's callback. Each
 * public method first asks EnsureCanRequestBoard whether it may go on, then creates a request,
 * attaches its input and performs it. The handler given to Create is a local function that
 * captures the callback, so the service itself keeps no state for a request. A refused call with a
 * callback is still answered, with false, so a caller can wait for its callback.
 */
using Social;
using Zorvik.Network;

namespace Network;

/// <summary>Provides the boards and events of the world map.</summary>
public partial class QuorEventService : QuorDomainService
{
    private const string NoCallback = "Cannot perform request if callback is null.";

    /// <summary>The service in use, or null if there is none.</summary>
    public static QuorEventService? Current => INetworkManager.HasInstance ? INetworkManager.GetNetworkService<QuorEventService>() : null;

    // Requests for leaderboards.

    public virtual void PerformGetEventBoard(
        EventBoard board,
        IBoardAsyncCallback? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // The null-forgiving operator holds because EnsureCanRequestBoard runs the lambda only
        // when the callback isn't null. After a true result the callback is known to be set too,
        // which the handler below relies on.
        if (!EnsureCanRequestBoard(callback, () => callback!.Call(false, board)))
            return;
        // The handler is passed at creation and the board is attached before Perform, so the
        // request is complete when it is sent.
        var request = Create<QuorGetEventBoardRestRequest>(OnEventBoardsResponse, "", delay, requestEmitter);
        request.AttachEventBoard(board);
        request.Perform();

        // Hands over the board held by the request, not the captured argument. It does so on
        // failure too, so the callback must check the flag first.
        void OnEventBoardsResponse(QuorGetEventBoardRestRequest request, bool isSuccess) => callback!.Call(isSuccess, request.EventBoard);
    }

    /// <param name="friends">With an empty list, the board contains only the player.</param>
    public virtual void PerformGetFriendsEventboard(
        Friend[]? friends,
        EventBoard board,
        IBoardAsyncCallback? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // Refuses only null. An empty array passes, as the parameter's description allows. The
        // callback gets a null board here, whereas a missing session gives back the caller's own
        // board.
        if (friends is null || callback is null)
        {
            Logger.LogError(GetType().Name, "Cannot perform request if callback is null or no friends in array.");
            callback?.Call(false, null);
            return;
        }
        if (!EnsureCanRequestBoard(callback, () => callback.Call(false, board)))
            return;
        var request = Create<QuorGetFriendsEventBoardRestRequest>(OnFriendsLeaderboardResponse, "", delay, requestEmitter);
        request.AttachInfo(friends, board);
        request.Perform();

        void OnFriendsLeaderboardResponse(QuorGetFriendsEventBoardRestRequest request, bool isSuccess) =>
            callback.Call(isSuccess, request.EventBoard);
    }

    public virtual void PerformGetLeagueBoard(
        LeagueBoard board,
        List<ILeagueBoardRequest> requests,
        LeagueBoardAsyncCallback? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        if (!EnsureCanRequestBoard(callback, () => callback!.Call(false, board)))
            return;
        var request = Create<QuorGetLeagueBoardRestRequest>(OnLeaderBoardLeagueResponse, "", delay, requestEmitter);
        request.AttachBoard(board, requests);
        request.Perform();

        void OnLeaderBoardLeagueResponse(QuorGetLeagueBoardRestRequest request, bool isSuccess) =>
            callback!.Call(isSuccess, request.LeagueBoard);
    }

    /// <param name="instances">The IDs of the events, and which occurrence of each one is requested.</param>
    public virtual void PerformGetRankingBoard(
        Dictionary<int, string> instances,
        RankingBoardAsyncCallback? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        if (!EnsureCanRequestBoard(callback, () => callback!.Call(false, null)))
            return;
        var request = Create<QuorGetRankingBoardRestRequest>(OnRankingBoardResponse, "", delay, requestEmitter);
        request.AttachInstances(instances);
        request.Perform();

        // Unlike the other boards, this one is replaced by null on failure. There is no board from
        // the caller to give back, so receivers must accept null.
        void OnRankingBoardResponse(QuorGetRankingBoardRestRequest request, bool isSuccess) =>
            callback!.Call(isSuccess, isSuccess ? request.RankingBoard : null);
    }

    /// <summary>Returns whether a board can be requested. This requires a callback and a signed-in player.</summary>
    /// <param name="refuse">Called if there is a callback, but the player isn't signed in.</param>
    private bool EnsureCanRequestBoard(object? callback, Action refuse)
    {
        // A missing callback can only be logged, since there is nobody to answer. With a callback
        // but no session, the refusal goes through the caller's delegate, because each kind of
        // callback takes different arguments.
        if (callback is null)
            Logger.LogWarning(GetType().Name, NoCallback);
        else if (!HasSession)
            refuse();
        return callback is not null && HasSession;
    }
}
