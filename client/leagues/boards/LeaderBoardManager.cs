/*
 * Answers requests for event boards, league boards and the player's ranks across several events,
 * from stored boards where they are still valid and through downloads otherwise. Each public
 * asynchronous method wraps its work in a local function and queues it; the queue runs in order
 * and pauses while a load is counted as in progress. A load ends in one of the private handlers,
 * which lowers the count, passes the result to the caller's callback and restarts the queue. Ranks
 * received for several events are also written into the stored event boards, so event requests and
 * ranking requests share the same data.
 */
using Network;
using Social;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;

/// <summary>
/// Provides the leaderboards of the world map and stores them while they are valid. Each callback is called once, even if there is no data.
/// </summary>
public sealed class LeaderBoardManager : Singleton<LeaderBoardManager>
{
    /// <summary>
    /// Board size used when the event isn't on the map or nothing else gives a size.
    /// </summary>
    public static readonly int PlayerMaxCount = 20;

    private const float SecondsPerMinute = 60f;

    [Authored]
    internal bool _debugMode;

    /// <summary>
    /// At most one board per event and type is added through the requests, because they look for an
    /// existing board before they create one. The order is the order of creation, which decides
    /// what a lookup by event id alone returns.
    /// </summary>
    private readonly List<EventBoard> _boards = [];
    private readonly List<LeagueBoard> _leagueBoards = [];
    private readonly Queue<Action> _leaderBoardsWaitingRequests = [];
    /// <summary>
    /// Raised just before a load starts and lowered in its handler. While it is above 0 no queued
    /// request starts, so every load has to end in exactly one handler call for the queue to
    /// continue.
    /// </summary>
    private int _boardsLoadingInProgress;

    /// <summary>Whether boards write details to the log.</summary>
    public bool DebugMode
    {
        get => _debugMode;
        set => _debugMode = value;
    }

    /// <summary>
    /// While this is null, events count as unknown: their type becomes EventClassic and their size
    /// PlayerMaxCount.
    /// </summary>
    private static MapElementCatalog? Map => MapElementCatalog.Current;
    private static ServerSettings Settings =>
        GameManager.TryGetInstance?.GetGameContext<IServerInfoGameContext>()?.ServerSettings is { } settings && settings != null
            ? settings
            : DataAsset.Create<ServerSettings>();

    // These settings only apply to new boards.
    public static float GetValidityDurationInSeconds() => Settings.LeaderBoardExpirationTimeInMinutes * SecondsPerMinute;

    public static int GetMinPlayerCount() => Settings.LeaderBoardMinPlayerCount;

    public static float GetLiveTimeInMinutes() => Settings.LeaderBoardLiveTimeInMinutes;

    // Type and size of an event's board, according to the world map.

    public static IBoard.BoardType GetEventBoardTypeFromEvent(int eventId) =>
        FindEvent(eventId)?.Type switch
        {
            MapElementType.EventRanked => IBoard.BoardType.EventLeague,
            MapElementType.ESportsEvent => IBoard.BoardType.EventESports,
            _ => IBoard.BoardType.EventClassic,
        };

    public static int GetMaxPlayerCountFromEvent(int eventId) => CountPlayers(FindEvent(eventId));

    public static int GetMaxPlayerCountFromRace(int raceId) => CountPlayers(Map?.FindEventFromRace(raceId) as Event);

    // Boards of events.

    public void GetEventBoardAsync(
        int eventId,
        string gameMode,
        IBoardAsyncCallback? callback,
        IBoard.BoardType type,
        Friend[]? friends = null
    )
    {
        // The board is looked up when the request starts, not when it is queued. A second request
        // for the same event and type therefore finds the board that the first one created.
        EnqueueRequest(callback, FindBoard);

        void FindBoard()
        {
            // The game mode is only used for a new board. A stored board keeps the one it was
            // created with.
            EventBoard? board = GetEventBoard(eventId, type) ?? Create(type, eventId, gameMode, friends);
            if (board is EventBoardFriends among && friends is not null)
                among.Friends = friends;
            // The callback can't be null here, because EnqueueRequest drops requests without one.
            // A board that isn't expirable is passed on as it is, whatever its state.
            if (board is null)
                callback!.Call(false, null);
            else if (!board.IsExpirable)
                callback!.Call(true, board);
            else
            {
                // The count has to rise before the call, because a board that is still valid calls
                // the handler before the call returns, and the handler lowers the count again.
                _boardsLoadingInProgress++;
                board.GetEventBoardAsync(new IBoardAsyncCallback(OnEventBoardLoaded, callback, null), FindEvent(eventId) is EventPvP);
            }
        }
    }

    /// <summary>
    /// Returns the oldest stored board of the event, whatever its type. If an event has a friends
    /// board and then gets a classic one, this returns the friends board.
    /// </summary>
    public EventBoard? GetEventBoard(int eventId) => _boards.Find(board => board.EventId == eventId);

    public EventBoard? GetEventBoard(int eventId, IBoard.BoardType type) =>
        _boards.Find(board => board.EventId == eventId && board.Type == type);

    public bool TryGetEventBoard(int eventId, IBoard.BoardType type, out EventBoard? board)
    {
        board = GetEventBoard(eventId, type);
        return board is not null;
    }

    public EventBoard[] GetEventBoards(int eventId) => [.. _boards.Where(board => board.EventId == eventId)];

    public string GetCacheId(int eventId) => GetEventBoard(eventId)?.CacheID ?? "";

    /// <summary>Marks the boards of an event as outdated and adds the player's new time to them.</summary>
    /// <param name="raceId">Negative for none.</param>
    public void DiscardLeaderboard(int eventId, int raceId, RankField? rank)
    {
        foreach (EventBoard board in _boards)
        {
            if (board.EventId != eventId)
                continue;
            if (_debugMode)
                Logger.Log(nameof(LeaderBoardManager), $"Discard leader board of event {eventId} and type {board.Type}");
            // An expirable board is downloaded again at its next request. Until then, the time
            // added below lets it show the player's new result.
            board.LoadingState = IBoard.State.Expired;
            if (raceId >= 0 && rank is not null)
                board.IntegrateRank(raceId, rank);
        }
    }

    // The player's ranks in several events.

    public void GetGlobalRankingBoardAsync(int[] events, RankingBoardAsyncCallback? callback)
    {
        // Three outcomes: the stored ranks suffice, the profile or service is missing and the
        // request fails, or the ranks are downloaded. Only the last one raises the count, so after
        // the others the queue goes on at once.
        EnqueueRequest(callback, FindBoard);

        void FindBoard()
        {
            Dictionary<int, IBoard.BoardType> types = GetEventBoardTypeFromEvents(events);
            // If none of the events is on the map, this is true for the empty dictionary, and the
            // callback receives success with a ranking without entries.
            if (IsGlobalRankingBoardUpToDate(types))
            {
                if (_debugMode)
                    Logger.Log(nameof(LeaderBoardManager), "Get local events ranking boards.");
                callback!.Call(true, GetGlobalRankingBoard(types));
                return;
            }
            if (_debugMode)
                Logger.Log(nameof(LeaderBoardManager), "Download events ranking boards.");
            if (QuorPlayerProgressionHelper.GetProfile() is not { } player || QuorEventService.Current is not { } service)
            {
                callback!.Call(false, null);
                return;
            }
            _boardsLoadingInProgress++;
            Dictionary<int, string> instances = player.MapProfile.GetInstances();
            // TryAdd keeps the instances that the profile already has and only adds the events
            // that are missing there.
            foreach (int id in types.Keys)
                instances.TryAdd(id, "");
            // The types travel along as custom data. The handler casts them back to the same
            // dictionary type and stores no ranks if that fails.
            service.PerformGetRankingBoard(instances, new RankingBoardAsyncCallback(OnRankingBoardLoaded, callback, types));
        }
    }

    /// <summary>
    /// Duplicates have to go first, because ToDictionary throws on a repeated key. For example, [5,
    /// 5, 9] gives one entry for 5 if event 9 isn't on the map.
    /// </summary>
    public Dictionary<int, IBoard.BoardType> GetEventBoardTypeFromEvents(int[] events) =>
        events.Distinct().Where(static id => FindEvent(id) is not null).ToDictionary(static id => id, GetEventBoardTypeFromEvent);

    /// <summary>
    /// An event without a stored board makes this false, since the comparison is then null ==
    /// false. One such event is enough to request the ranks of all of them.
    /// </summary>
    public bool IsGlobalRankingBoardUpToDate(Dictionary<int, IBoard.BoardType> eventTypes) =>
        eventTypes.Keys.All(id => GetEventBoard(id)?.NeedLightUpdate() == false);

    /// <summary>
    /// Leaves out events whose board is missing, empty or outdated, so the result can have fewer
    /// entries than the given dictionary.
    /// </summary>
    public RankingBoard GetGlobalRankingBoard(Dictionary<int, IBoard.BoardType> eventTypes)
    {
        var ranking = new RankingBoard();
        foreach (int id in eventTypes.Keys)
            if (GetEventBoard(id) is { } board && !board.NeedLightUpdate())
                ranking.SetRank(id, board._GetEventRank(), board.CacheID);
        return ranking;
    }

    // Boards of leagues.

    public void GetLeagueBoardAsync(
        LeagueLevel league,
        bool withinLeague,
        bool isFriends,
        bool isSeasonHistory,
        List<ILeagueBoardRequest> requests,
        LeagueBoardAsyncCallback? callback
    )
    {
        EnqueueRequest(callback, FindBoard);

        void FindBoard()
        {
            // An outdated board is emptied and used again instead of being replaced, so there
            // stays one board per combination. An up-to-date board that lacks some of the
            // requested entries keeps its data and goes on to the download.
            LeagueBoard? board = GetLeaderBoardLeague(league, withinLeague, isFriends, isSeasonHistory);
            if (board is null)
            {
                board = new LeagueBoard(GetValidityDurationInSeconds(), withinLeague, league, isFriends, isSeasonHistory);
                _leagueBoards.Add(board);
            }
            else if (!board.IsUpToDate())
                board.Clear();
            else if (board.ContainsRequests(requests))
            {
                if (_debugMode)
                    Logger.Log(nameof(LeaderBoardManager), "Get local leader board league.");
                callback!.Call(true, board);
                return;
            }
            if (_debugMode)
                Logger.Log(nameof(LeaderBoardManager), "Download leader board league.");
            if (QuorEventService.Current is not { } service)
            {
                // On this failure the callback still receives the board, unlike the event and
                // ranking requests, which pass null.
                callback!.Call(false, board);
                return;
            }
            _boardsLoadingInProgress++;
            service.PerformGetLeagueBoard(board, requests, new LeagueBoardAsyncCallback(OnLeagueBoardLoaded, callback));
        }
    }

    public void GetLeagueBoardAsync(
        LeagueLevel league,
        ILeagueBoardRequest request,
        LeagueBoardAsyncCallback? callback,
        bool isSeasonHistory
    ) => GetLeagueBoardAsync(league, [request], callback, isSeasonHistory);

    public void GetLeagueBoardAsync(
        LeagueLevel league,
        List<ILeagueBoardRequest> requests,
        LeagueBoardAsyncCallback? callback,
        bool isSeasonHistory
    ) => GetLeagueBoardAsync(league, withinLeague: true, isFriends: false, isSeasonHistory, requests, callback);

    /// <summary>Requests the board with the players of all leagues.</summary>
    public void GetLeagueBoardAsync(ILeagueBoardRequest request, LeagueBoardAsyncCallback? callback) =>
        GetLeagueBoardAsync([request], callback);

    /// <inheritdoc cref="GetLeagueBoardAsync(ILeagueBoardRequest, LeagueBoardAsyncCallback)"/>
    public void GetLeagueBoardAsync(List<ILeagueBoardRequest> ranges, LeagueBoardAsyncCallback? callback) =>
        GetLeagueBoardAsync(LeagueLevel.Legend, withinLeague: false, isFriends: false, isSeasonHistory: false, ranges, callback);

    /// <summary>
    /// The level is part of the key by which boards are found. Passing the same level each time
    /// makes these calls share one board.
    /// </summary>
    public void GetFriendsLeagueBoardAsync(LeagueBoardFriendsRequest request, LeagueBoardAsyncCallback? callback) =>
        GetLeagueBoardAsync(LeagueLevel.Legend, withinLeague: false, isFriends: true, isSeasonHistory: false, [request], callback);

    public LeagueBoard? GetLeaderBoardLeague(LeagueLevel level, bool withinLeague, bool isFriends, bool isSeasonHistory) =>
        _leagueBoards.Find(board =>
            (board.LeagueLevel, board.IsWithinLeague, board.IsFriends, board.IsSeasonHistory)
            == (level, withinLeague, isFriends, isSeasonHistory)
        );

    public bool HasLoadingInProgress() => _boardsLoadingInProgress > 0;

    /// <summary>
    /// Only empties the list. Queued requests and a running load go on, and the next request for an
    /// event creates a new board.
    /// </summary>
    public void _FlushEventBoardCache() => _boards.Clear();

    public void _FlushLeagueBoardCache() => _leagueBoards.Clear();

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFrame()
    {
        // Turns loaded boards into expired ones as time passes, so that NeedLightUpdate and
        // NeedCompleteUpdate give current answers. League boards are checked when they are
        // requested instead.
        foreach (EventBoard board in _boards)
            board.VerifyState();
    }

    private static Event? FindEvent(int eventId) => Map is { } map && map.ContainsEvent(eventId) ? map.FindMapElementEvent(eventId) : null;

    /// <summary>Returns the maximum number of players on an event's board.</summary>
    private static int CountPlayers(Event? found)
    {
        if (found is ESportsEvent contest)
            return ESportsEventHelpers.FindESportsDecriptionFromEvent(contest.UniqueID)?.LeaderBoardRankedCount ?? PlayerMaxCount;
        return found?.BubblePlayerCount ?? PlayerMaxCount;
    }

    /// <summary>
    /// Creates a board with the current settings and stores it. If the factory returns null,
    /// nothing is stored and the caller has to handle the null. Only the two league types look up
    /// an instance in the player's profile.
    /// </summary>
    private EventBoard? Create(IBoard.BoardType type, int eventId, string gameMode, Friend[]? friends)
    {
        string instance = type is IBoard.BoardType.EventLeague or IBoard.BoardType.GlobalLeague
            ? QuorPlayerProgressionHelper.GetProfile()?.GetInstanceFromEvent(eventId) ?? ""
            : "";
        EventBoard? board = EventBoardFactory.Instantiate(
            type,
            eventId,
            instance,
            gameMode,
            GetValidityDurationInSeconds(),
            GetMinPlayerCount(),
            GetLiveTimeInMinutes(),
            friends
        );
        if (board is not null)
            _boards.Add(board);
        return board;
    }

    private void EnqueueRequest(object? callback, Action request)
    {
        // Without a callback the request is dropped entirely, so it can't be used to load a board
        // in advance.
        if (callback is null)
            return;
        _leaderBoardsWaitingRequests.Enqueue(request);
        DequeueAndLaunchRequests();
    }

    /// <summary>Starts the next request. Continues immediately after requests that don't need the services.</summary>
    private void DequeueAndLaunchRequests()
    {
        // A request that is answered locally leaves the count at 0 and the loop takes the next
        // one. A request that starts a load raises it to 1, which ends the loop until the handler
        // calls this method again.
        while (_boardsLoadingInProgress == 0 && _leaderBoardsWaitingRequests.TryDequeue(out Action? request))
            request();
    }

    private void OnEventBoardLoaded(bool isSuccess, IBoard? board, IBoardAsyncCallback? callback, object? customData)
    {
        // Lowered before the callback, so that a request made inside the callback can start the
        // queue directly. If that starts a load, the call below finds the count above 0 and does
        // nothing.
        _boardsLoadingInProgress--;
        callback?.Call(isSuccess, board);
        DequeueAndLaunchRequests();
    }

    private void OnRankingBoardLoaded(bool isSuccess, RankingBoard? ranking, RankingBoardAsyncCallback? callback, object? customData)
    {
        _boardsLoadingInProgress--;
        if (isSuccess && ranking is not null && customData is Dictionary<int, IBoard.BoardType> types)
        {
            if (_debugMode)
                Logger.Log(nameof(LeaderBoardManager), $"Received global ranking board with success : \n{ranking}");
            foreach (RankLine line in ranking.RankLines)
            {
                // Skips events that weren't asked for, as the profile's instances can include
                // others.
                if (!types.TryGetValue(line.EventId, out IBoard.BoardType type))
                    continue;
                EventBoard? board = GetEventBoard(line.EventId)
                    ?? Create(type, line.EventId, nameof(GameManager.DunvikGameModes.TimeAttack), friends: null);
                // Only fills boards that are empty or outdated. If event 5 is loaded and event 9
                // has no board, both ranks arrive, but only the new board of event 9 takes its
                // rank; the full data of event 5 stays.
                if (board?.NeedLightUpdate() == true)
                    board._SetEventRank(line.CacheId, line.Rank, line.Expiration);
            }
        }
        // The caller receives the ranking as it arrived, not one rebuilt from the stored boards.
        callback?.Call(isSuccess, ranking);
        DequeueAndLaunchRequests();
    }

    private void OnLeagueBoardLoaded(bool isSuccess, LeagueBoard? board, LeagueBoardAsyncCallback? callback, object? customData)
    {
        _boardsLoadingInProgress--;
        callback?.Call(isSuccess, board);
        if (_debugMode)
            Logger.Log(nameof(LeaderBoardManager), $"League Board received : {board}");
        DequeueAndLaunchRequests();
    }
}
