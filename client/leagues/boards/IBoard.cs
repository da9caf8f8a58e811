using System.Globalization;
using Network;

/// <summary>The leaderboards of one event as the services told them last, and until when that may be shown.</summary>
public abstract class IBoard
{
    /// <summary>When an event closes whose end nobody has told.</summary>
    private protected static readonly DateTime NoEnd = new(2089, 4, 28, 0, 0, 0, DateTimeKind.Utc);

    private static Listeners<Action<IBoard, int, int>> _eventBoardLostRank;

    private readonly float _validityDurationInSeconds, _liveTimeInMinutes;
    private readonly int _minPlayerCount;

    /// <summary>How much is known.</summary>
    public enum State
    {
        Empty = 0,

        /// <summary>Only where the player stands.</summary>
        Preloaded = 1,
        Loaded = 2,
        Expired = 3,
    }

    /// <summary>Whom an event's board compares.</summary>
    public enum BoardType
    {
        EventClassic = 0,
        EventFriends = 1,
        EventLeague = 2,
        GlobalLeague = 3,
        EventESports = 4,
    }

    static IBoard() => GameLoop.Ended += static () => _eventBoardLostRank = default;

    /// <param name="minPlayerCount">A board with fewer players isn't worth keeping.</param>
    /// <param name="liveTimeInMinutes">So long before its end everybody wants to see each change.</param>
    protected IBoard(float validityDurationInSeconds, int minPlayerCount, float liveTimeInMinutes)
    {
        (_validityDurationInSeconds, _minPlayerCount, _liveTimeInMinutes) = (validityDurationInSeconds, minPlayerCount, liveTimeInMinutes);
        Clear();
    }

    /// <summary>The player's former rank, and the new one.</summary>
    public static event Action<IBoard, int, int> BoardLostRank { add => _eventBoardLostRank.Add(value); remove => _eventBoardLostRank.Remove(value); }

    public State LoadingState { get; set; }

    /// <summary>One for each race.</summary>
    public List<LeaderBoard> LeaderBoards { get; private set; } = [];
    public BoardType Type { get; set; }

    /// <summary>Another one would have more to tell.</summary>
    public bool IsExpirable { get; set; } = true;

    /// <summary>On the game's clock.</summary>
    public double CreationTimeInSeconds { get; private protected set; }

    /// <summary>Id by which the services know what they told.</summary>
    public string CacheID { get; private protected set; } = "";

    /// <summary>When the event closes, in universal time.</summary>
    public DateTime ExpirationDate { get; private protected set; }

    private protected static bool IsDebugging => LeaderBoardManager.TryGetInstance is { DebugMode: true };

    public virtual void Clear()
    {
        (LoadingState, LeaderBoards, CreationTimeInSeconds, CacheID, ExpirationDate) = (State.Empty, [], 0.0, "", NoEnd);
    }

    /// <summary>Answers at once with what is known, if that may still be shown.</summary>
    public virtual void GetEventBoardAsync(IBoardAsyncCallback? callback, bool isMultiplayer)
    {
        if (VerifyState() == State.Loaded && !HasntEnoughPlayers())
        {
            if (IsDebugging) Logger.Log(GetType().Name, $" Get local eventBoard : \n{this}");
            callback?.Call(true, this);
            return;
        }
        if (IsDebugging) Logger.Log(GetType().Name, " Download IBoard");
        DownloadBoard(callback, isMultiplayer);
    }

    /// <summary>Asks the services, and answers whether they have told it.</summary>
    public abstract void DownloadBoard(IBoardAsyncCallback? callback, bool isMultiplayer);

    public abstract bool SetFromJSON(JSONNode? boardJson);

    public virtual void OnEventBoardReceived(bool isSuccess, IBoard? eventBoard, IBoardAsyncCallback? callback, object? customData)
    {
        if (isSuccess && IsDebugging) Logger.Log(GetType().Name, $" EventBoard received : \n{this}");
        callback?.Call(isSuccess, this);
    }

    public virtual LeaderBoard CreateRaceLeaderBoard(int raceId, LeaderBoard.Order order) => new LeaderBoardRace(order, this) { RaceId = raceId };

    public virtual bool HasntEnoughPlayers()
    {
        foreach (LeaderBoard board in LeaderBoards)
            if (board.Count < _minPlayerCount) return true;
        return false;
    }

    private protected bool IsTooSmall(LeaderBoard board) => board.Count < _minPlayerCount;

    /// <summary>For each frame: it notices when the time is over.</summary>
    public State VerifyState()
    {
        if (LoadingState is State.Preloaded or State.Loaded && !IsUpToDate()) LoadingState = State.Expired;
        return LoadingState;
    }

    /// <summary>One that can't expire may be shown although it did.</summary>
    public bool IsUpToDate()
    {
        bool isUpToDate = LoadingState != State.Empty && !(LoadingState == State.Expired && IsExpirable) && !HasntEnoughPlayers() && !IsLive()
            && CreationTimeInSeconds + _validityDurationInSeconds >= Clock.RealTimeExact;
        if (!isUpToDate && IsDebugging)
            Logger.Log(GetType().Name, string.Create(CultureInfo.InvariantCulture, $" IBoard expired.\n Enough Players : {HasntEnoughPlayers()}"
                + $"\n State : {LoadingState}\n {CreationTimeInSeconds} + {_validityDurationInSeconds} < {Clock.RealTimeExact}\n Is Live : {IsLive()}"));
        return isUpToDate;
    }

    /// <summary>The event is about to end, and its places may still change.</summary>
    public bool IsLive() => ZorvikTime.UtcNow > ExpirationDate.AddMinutes(-_liveTimeInMinutes);

    /// <summary>Not even the player's rank is known any more.</summary>
    public bool NeedLightUpdate() => LoadingState == State.Empty || LoadingState == State.Expired && IsExpirable;

    public bool NeedCompleteUpdate() => LoadingState != State.Loaded;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"IBoard - {CreationTimeInSeconds} - {CacheID}\n"
        + $" Expiration : {ExpirationDate}\n Expirable : {IsExpirable}\n") + string.Concat(LeaderBoards.Select(static board => $"{board}\n"));

    private protected void RaiseLostRank(int previousRank, int newRank) => _eventBoardLostRank.Alive?.Invoke(this, previousRank, newRank);
}
