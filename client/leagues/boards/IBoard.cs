using System.Globalization;
using Network;

/// <summary>The leaderboards of an event, as last received from the services.</summary>
public abstract class IBoard
{
    /// <summary>Used if the end of an event is unknown.</summary>
    private protected static readonly DateTime DefaultExpirationDate = new(2089, 4, 28, 0, 0, 0, DateTimeKind.Utc);

    private static Listeners<Action<IBoard, int, int>> _eventBoardLostRank;

    private readonly float _validityDurationInSeconds;
    private readonly float _liveTimeInMinutes;
    private readonly int _minPlayerCount;

    /// <summary>How much has been loaded.</summary>
    public enum State
    {
        Empty = 0,

        /// <summary>Only the player's rank.</summary>
        Preloaded = 1,
        Loaded = 2,
        Expired = 3,
    }

    /// <summary>The players that are compared.</summary>
    public enum BoardType
    {
        EventClassic = 0,
        EventFriends = 1,
        EventLeague = 2,
        GlobalLeague = 3,
        EventESports = 4,
    }

    static IBoard() => GameLoop.Ended += static () => _eventBoardLostRank = default;

    /// <param name="minPlayerCount">Boards with fewer players are always downloaded again.</param>
    /// <param name="liveTimeInMinutes">During this time before the end of the event, the board is always downloaded again.</param>
    protected IBoard(float validityDurationInSeconds, int minPlayerCount, float liveTimeInMinutes)
    {
        _validityDurationInSeconds = validityDurationInSeconds;
        _minPlayerCount = minPlayerCount;
        _liveTimeInMinutes = liveTimeInMinutes;
        Clear();
    }

    /// <summary>Raised when the player has lost ranks, with the previous and the new rank.</summary>
    public static event Action<IBoard, int, int> BoardLostRank
    {
        add => _eventBoardLostRank.Add(value);
        remove => _eventBoardLostRank.Remove(value);
    }

    public State LoadingState { get; set; }

    /// <summary>The leaderboards of the races.</summary>
    public List<LeaderBoard> LeaderBoards { get; private set; } = [];
    public BoardType Type { get; set; }

    /// <summary>Whether an outdated board is downloaded again.</summary>
    public bool IsExpirable { get; set; } = true;

    /// <summary>Real time at which the data was received, counted from the start of the game.</summary>
    public double CreationTimeInSeconds { get; private protected set; }

    /// <summary>The id that the services use for this data.</summary>
    public string CacheID { get; private protected set; } = "";

    /// <summary>End of the event in UTC.</summary>
    public DateTime ExpirationDate { get; private protected set; }

    private protected static bool IsDebugging => LeaderBoardManager.TryGetInstance is { DebugMode: true };

    public virtual void Clear()
    {
        LoadingState = State.Empty;
        LeaderBoards = [];
        CreationTimeInSeconds = 0.0;
        CacheID = "";
        ExpirationDate = DefaultExpirationDate;
    }

    /// <summary>Passes the board to the callback. Downloads it first, unless the loaded data is still valid.</summary>
    public virtual void GetEventBoardAsync(IBoardAsyncCallback? callback, bool isMultiplayer)
    {
        if (VerifyState() == State.Loaded && !HasntEnoughPlayers())
        {
            if (IsDebugging)
                Logger.Log(GetType().Name, $" Get local eventBoard : \n{this}");
            callback?.Call(true, this);
            return;
        }
        if (IsDebugging)
            Logger.Log(GetType().Name, " Download IBoard");
        DownloadBoard(callback, isMultiplayer);
    }

    /// <summary>Requests the board from the services. The callback receives whether that succeeded.</summary>
    public abstract void DownloadBoard(IBoardAsyncCallback? callback, bool isMultiplayer);

    public abstract bool SetFromJSON(JSONNode? boardJson);

    public virtual void OnEventBoardReceived(bool isSuccess, IBoard? eventBoard, IBoardAsyncCallback? callback, object? customData)
    {
        if (isSuccess && IsDebugging)
            Logger.Log(GetType().Name, $" EventBoard received : \n{this}");
        callback?.Call(isSuccess, this);
    }

    public virtual LeaderBoard CreateRaceLeaderBoard(int raceId, LeaderBoard.Order order) =>
        new LeaderBoardRace(order, this) { RaceId = raceId };

    public virtual bool HasntEnoughPlayers()
    {
        foreach (LeaderBoard board in LeaderBoards)
            if (board.Count < _minPlayerCount)
                return true;
        return false;
    }

    private protected bool IsTooSmall(LeaderBoard board) => board.Count < _minPlayerCount;

    /// <summary>Updates and returns the state. Called in every frame to detect when the board expires.</summary>
    public State VerifyState()
    {
        if ((LoadingState is State.Preloaded or State.Loaded) && !IsUpToDate())
            LoadingState = State.Expired;
        return LoadingState;
    }

    /// <summary>Returns whether the data is still valid.</summary>
    public bool IsUpToDate()
    {
        bool isUpToDate =
            LoadingState != State.Empty
            && !(LoadingState == State.Expired && IsExpirable)
            && !HasntEnoughPlayers()
            && !IsLive()
            && CreationTimeInSeconds + _validityDurationInSeconds >= Clock.RealTimeExact;
        if (!isUpToDate && IsDebugging)
        {
            Logger.Log(
                GetType().Name,
                string.Create(
                    CultureInfo.InvariantCulture,
                    $" IBoard expired.\n Enough Players : {HasntEnoughPlayers()}"
                        + $"\n State : {LoadingState}\n {CreationTimeInSeconds} + {_validityDurationInSeconds} < {Clock.RealTimeExact}\n Is Live : {IsLive()}"
                )
            );
        }
        return isUpToDate;
    }

    /// <summary>Returns whether the event ends soon or has ended. Ranks may change at any time then.</summary>
    public bool IsLive() => ZorvikTime.UtcNow > ExpirationDate.AddMinutes(-_liveTimeInMinutes);

    /// <summary>Returns whether even the player's rank is unknown or outdated.</summary>
    public bool NeedLightUpdate() => LoadingState == State.Empty || (LoadingState == State.Expired && IsExpirable);

    public bool NeedCompleteUpdate() => LoadingState != State.Loaded;

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"IBoard - {CreationTimeInSeconds} - {CacheID}\n" + $" Expiration : {ExpirationDate}\n Expirable : {IsExpirable}\n"
        ) + string.Concat(LeaderBoards.Select(static board => $"{board}\n"));

    private protected void RaiseLostRank(int previousRank, int newRank) => _eventBoardLostRank.Alive?.Invoke(this, previousRank, newRank);
}
