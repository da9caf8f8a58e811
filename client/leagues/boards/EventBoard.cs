/*
 * Keeps one leaderboard per race of an event and one for the event as a whole. SetFromJSON clears
 * the board, reads the races and marks it as loaded, and then UpdateGlobalAndRanks adds up the
 * points of the races and finds the player's ranks. Subclasses can rank by time or take the
 * event's ranking from the services with ReadEventBoard. LoadingState controls this: unless it is
 * Loaded, no ranking is computed.
 */
using System.Globalization;
using Network;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The times of each race of an event, and the ranking of the whole event.</summary>
public class EventBoard : IBoard
{
    /// <summary>Points decrease with this power of the rank.</summary>
    private const float PointsExponent = 2f / 7f;

    /// <summary>Determines whether the event is ranked by points or time.</summary>
    public enum RankingType
    {
        Points = 0,
        Time = 1,
    }

    public EventBoard(
        int eventId,
        string instance,
        string gameMode,
        float validityDurationInSeconds,
        int minPlayerCount,
        float liveTimeInMinutes
    )
        : base(validityDurationInSeconds, minPlayerCount, liveTimeInMinutes) =>
        (EventId, Instance, GameMode) = (eventId, instance, gameMode);

    public int EventId { get; }

    /// <summary>Identifies one occurrence of an event that is repeated.</summary>
    public string Instance { get; }
    public string GameMode { get; }
    /// <summary>
    /// Clear puts a new board here, and ReadEventBoard replaces it with one that the services have
    /// ranked. Don't hold on to the object across these calls.
    /// </summary>
    public LeaderBoard EventLeaderBoard { get; private protected set; } = null!;

    /// <summary>
    /// Rank 1 gets as many points as there are players. With 1000 players, rank 128 gets 250,
    /// because 128 to the power of 2/7 is 4. Ranks start at 1; rank 0 would give infinity.
    /// </summary>
    public static float ComputePlayerPoint(int playerRank, int totalPlayerCount) =>
        totalPlayerCount / MathF.Pow(playerRank, PointsExponent);

    public virtual RankingType GetRankingType() => RankingType.Points;

    public override void Clear()
    {
        base.Clear();
        // The order follows the virtual GetRankingType: most points first, or shortest time first.
        EventLeaderBoard = new LeaderBoard(
            GetRankingType() == RankingType.Points ? LeaderBoard.Order.Decrease : LeaderBoard.Order.Increase,
            this
        );
    }

    public override void DownloadBoard(IBoardAsyncCallback? callback, bool isMultiplayer)
    {
        // The answer goes to OnEventBoardReceived, which is given the caller's callback along with
        // it.
        var received = new IBoardAsyncCallback(OnEventBoardReceived, callback, null);
        if (isMultiplayer)
            RequestHelper.Instance.PerformGetEventBoardMultiplayer(this, received);
        else
            RequestHelper.Instance.PerformGetEventBoard(this, received);
    }

    /// <summary>Adds the parameters with which the services find this board.</summary>
    public virtual void AddParameters(System.Collections.Hashtable parameters)
    {
        // Numbers are written independently of the device's language. Overrides should call this
        // first and then add their own.
        parameters[Keys.Event.Value] = EventId.ToString(CultureInfo.InvariantCulture);
        parameters[Keys.CacheID.Value] = CacheID;
        parameters[Keys.GameMode.Value] = GameMode;
        parameters[Keys.Instance.Value] = Instance;
    }

    /// <summary>Reads the board. If this fails, returns false and doesn't mark the board as loaded.</summary>
    public override bool SetFromJSON(JSONNode? boardJson)
    {
        // Checked before Clear, so an answer that lacks one of these keys leaves the old content
        // as it was.
        if (
            !HasRequiredKey(boardJson, Keys.LeaderBoards)
            || !HasRequiredKey(boardJson, Keys.HasLimitDate)
            || !HasRequiredKey(boardJson, Keys.ExpirationDate)
        )
            return false;
        // Has to be read before Clear, which replaces the event's leaderboard and its rank.
        int previousRank = EventLeaderBoard.PlayerRank;
        Clear();
        CreationTimeInSeconds = Clock.RealTimeExact;
        ExpirationDate = ParseExpirationDate(boardJson![Keys.ExpirationDate.Value]);
        IsExpirable = boardJson[Keys.HasLimitDate.Value].AsBool;
        if (boardJson[Keys.LeaderBoards.Value] is not JSONArray races)
            return false;
        bool isRead = true;
        foreach (JSONNode? entry in races)
        {
            // An entry without a race or a leaderboard is skipped and doesn't count as a failure.
            if (entry?[Keys.Race.Value] is not { } race || !entry.HasKey(Keys.LeaderBoard.Value))
                continue;
            LeaderBoard board = CreateRaceLeaderBoard(race.AsInt, LeaderBoard.Order.Increase);
            // One unreadable race makes the whole result false, but the remaining races are still
            // read, and each board is kept.
            isRead &= board.SetFromJSON(entry);
            board.SortIncrease(null);
            LeaderBoards.Add(board);
        }
        if (isRead)
        {
            // Must be set before the next call, which does nothing while the board isn't loaded.
            LoadingState = State.Loaded;
            UpdateGlobalAndRanks();
        }
        int newRank = EventLeaderBoard.PlayerRank;
        // Only a worse rank is reported, and a rank below 1 means none. From 3 to 5 is reported;
        // from 5 to 3, from none to 5 and from 3 to none are not.
        if (previousRank < 1 || newRank <= previousRank)
            return isRead;
        if (IsDebugging)
            Logger.Log(GetType().Name, $"Player lost a rank {previousRank} -> {newRank} on event {EventId}");
        RaiseLostRank(previousRank, newRank);
        return isRead;
    }

    public void UpdateGlobalAndRanks()
    {
        if (LoadingState != State.Loaded)
            return;
        ComputeGlobalLeaderBoard();
        foreach (LeaderBoard race in LeaderBoards)
            race.UpdatePlayerRank(null);
    }

    /// <summary>Computes the event's ranking by adding up the points from all races. Does nothing if the event is ranked by time.</summary>
    public virtual void ComputeGlobalLeaderBoard()
    {
        if (GetRankingType() != RankingType.Points)
            return;
        // Points are added to what is there, so without this a second call would count every race
        // twice.
        EventLeaderBoard.Clear();
        // The same number is used for all races of the event, however many rows a race has.
        int players = LeaderBoardManager.GetMaxPlayerCountFromEvent(EventId);
        foreach (LeaderBoard race in LeaderBoards)
        {
            // The position in the list becomes the rank below, so the rows must be sorted by time
            // first.
            race.SortIncrease(null);
            for (int i = 0; i < race.Count; i++)
            {
                RankField row = race.RankFields[i];
                // A time of 0 means that the player hasn't driven the race. The row still enters
                // the event's ranking, but with 0 points.
                row.HasRank = row.Value > 0f;
                // With 1000 players, rank 1 in one race and rank 128 in another add up to 1000 +
                // 250 = 1250.
                EventLeaderBoard.IntegrateRankAdditive(row, row.HasRank ? ComputePlayerPoint(i + 1, players) : 0f);
            }
        }
        // Sorting comes first, because the player's rank depends on the order of the rows.
        EventLeaderBoard.SortDecrease(null);
        EventLeaderBoard.UpdatePlayerRank(null);
    }

    /// <summary>Adds a player's time in a race, or replaces a slower one.</summary>
    public virtual void IntegrateRank(int raceId, RankField rank) => GetOrCreateRaceLeaderBoard(raceId).IntegrateRankReplaceIfLower(rank);

    /// <summary>
    /// Gives null if the race has no board yet. GetOrCreateRaceLeaderBoard adds one instead.
    /// </summary>
    public LeaderBoardRace? GetRaceLeaderBoard(int raceId) =>
        LeaderBoards.Find(board => board is LeaderBoardRace race && race.RaceId == raceId) as LeaderBoardRace;

    public virtual RankField? GetEventRankField(string playerLogin) => EventLeaderBoard.RankFields.Find(row => row.Login == playerLogin);

    /// <summary>
    /// An unknown race is logged as an error, while a player who isn't in the race just gives null.
    /// </summary>
    public virtual RankField? GetRaceRankField(int raceId, string playerLogin)
    {
        if (GetRaceLeaderBoard(raceId) is { } race)
            return race.RankFields.Find(row => row.Login == playerLogin);
        Logger.LogError(GetType().Name, $"Cannot get leaderboard for race {raceId} in event {EventId}");
        return null;
    }

    /// <summary>Returns the player's rank in each race.</summary>
    public RankingBoard GetRankingBoard()
    {
        var ranking = new RankingBoard();
        foreach (LeaderBoard board in LeaderBoards)
        {
            board.SortIncrease(null);
            if (board is LeaderBoardRace race)
                ranking.SetRank(race.RaceId, race.PlayerRank, CacheID);
        }
        return ranking;
    }

    /// <summary>Sets the player's rank in the event when the rest of the ranking isn't known.</summary>
    public void _SetEventRank(string cacheID, int rank, DateTime expirationDate)
    {
        // Comes first, because a rank set before it would be lost with the old leaderboard.
        Clear();
        EventLeaderBoard.SetPlayerRank(rank);
        CacheID = cacheID;
        ExpirationDate = expirationDate;
        // Not Loaded, so UpdateGlobalAndRanks leaves the given rank alone instead of computing one
        // from races that aren't there.
        LoadingState = State.Preloaded;
        CreationTimeInSeconds = Clock.RealTimeExact;
    }

    public int _GetEventRank() => EventLeaderBoard.PlayerRank;

    public override bool HasntEnoughPlayers() => IsTooSmall(EventLeaderBoard) || base.HasntEnoughPlayers();

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{EventId} - {CreationTimeInSeconds} - {CacheID}\n" + $" Expiration : {ExpirationDate}\n Expirable : {IsExpirable}\n"
        )
        + $" Global : {EventLeaderBoard}\n"
        + string.Concat(LeaderBoards.Select(static board => $"{board}\n"));

    public void LogDebug() =>
        Logger.Log(
            GetType().Name,
            string.Create(
                CultureInfo.InvariantCulture,
                $"{EventId} Enough Players : {HasntEnoughPlayers()}"
                    + $" State : {LoadingState} {CreationTimeInSeconds} < {Clock.RealTimeExact} Is Live : {IsLive()} {ExpirationDate} < {ZorvikTime.UtcNow}"
            )
        );

    /// <summary>
    /// DefaultExpirationDate is the fallback for a date that can't be read. SpecifyKind only marks
    /// the result as UTC and shifts nothing: 18:00 stays 18:00.
    /// </summary>
    internal static DateTime ParseExpirationDate(JSONNode? date) =>
        DateTime.SpecifyKind(
            Utils.TryParseDate(date.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture, DefaultExpirationDate),
            DateTimeKind.Utc
        );

    private protected LeaderBoard GetOrCreateRaceLeaderBoard(int raceId)
    {
        if (GetRaceLeaderBoard(raceId) is { } existing)
            return existing;
        LeaderBoard made = CreateRaceLeaderBoard(raceId, LeaderBoard.Order.Increase);
        LeaderBoards.Add(made);
        return made;
    }

    /// <summary>
    /// A null answer is treated like a missing key: it is logged and refused.
    /// </summary>
    private protected bool HasRequiredKey(JSONNode? json, Server.Parameter key)
    {
        if (json?.HasKey(key.Value) == true)
            return true;
        Logger.LogError(GetType().Name, " Cannot update leader board as there are missing informations in JSON response.");
        return false;
    }

    /// <summary>Reads the event's ranking from the services' answer. Without a ranking, the board counts as empty.</summary>
    private protected bool ReadEventBoard(JSONNode? boardJson, LeaderBoard board, LeaderBoard.Order order)
    {
        // Assigned before the checks, so after a failure the ranking computed from the races is
        // gone too.
        EventLeaderBoard = board;
        if (!HasRequiredKey(boardJson, Keys.EventBoard) || !board.SetFromJSON(boardJson![Keys.EventBoard.Value]))
        {
            // Takes back the Loaded state that SetFromJSON may have set for the races.
            LoadingState = State.Empty;
            return false;
        }
        if (order == LeaderBoard.Order.Decrease)
            board.SortDecrease(null);
        else
            board.SortIncrease(null);
        board.UpdatePlayerRank(null);
        return true;
    }
}
