/*
 * Defines the special kinds of event boards and the factory that chooses among them. The friends'
 * board has its own download and can log which friends were beaten. The league and e-sports boards
 * let the base read the races first and then replace the event's ranking with the one from the
 * services. The e-sports board can also build an entry for the player from the profile.
 */
using System.Collections;
using System.Globalization;
using Network;
using QuorProfile;
using Social;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>Ranks the player among their friends. Always downloaded, because the friends may have changed.</summary>
public sealed class EventBoardFriends : EventBoard
{
    public EventBoardFriends(
        int eventId,
        string instance,
        string gameMode,
        float validityDurationInSeconds,
        int minPlayerCount,
        float liveTimeInMinutes,
        Friend[]? friends
    )
        : base(eventId, instance, gameMode, validityDurationInSeconds, minPlayerCount, liveTimeInMinutes) =>
        (Type, Friends) = (BoardType.EventFriends, friends ?? []);

    public Friend[] Friends
    {
        get;
        // Makes a copy, so later changes to the caller's array don't reach the board. The
        // constructor goes through here as well, after turning null into an empty array; null
        // itself isn't accepted.
        set => field = [.. value];
    }

    /// <summary>
    /// The request is the same with and without multiplayer.
    /// </summary>
    public override void GetEventBoardAsync(IBoardAsyncCallback? callback, bool isMultiplayer)
    {
        if (IsDebugging)
            Logger.Log(nameof(EventBoardFriends), $" Download eventBoard : {EventId}");
        var received = new IBoardAsyncCallback(OnEventBoardReceived, callback, null);
        if (QuorEventService.Current is { } service)
            service.PerformGetFriendsEventboard(Friends, this, received);
        else
            received.Call(false, this);
    }

    public override void IntegrateRank(int raceId, RankField rank)
    {
        // The lookup is needed only for the log, so without debugging the loop below has nothing
        // to do. It also comes before the base can create the race's board, so the very first time
        // in a race logs nobody.
        LeaderBoard? race = IsDebugging ? GetRaceLeaderBoard(raceId) : null;
        // Has to be read before the base call, which may replace the player's time. 0 stands for
        // no earlier time.
        float previous = race?.RankFields.Find(rank.IsSamePlayer) is { Value: > 0f } own ? own.Value : 0f;
        base.IntegrateRank(raceId, rank);
        foreach (RankField row in race?.RankFields ?? [])
        {
            // If the player improves from 62 to 60, a friend with 61 is newly beaten. One with 59
            // is still ahead, and one with 63 was beaten before. Without an earlier time every
            // friend with 60 or more counts. A new time slower than the earlier one matches
            // nobody.
            bool isNewlyBeaten = row.Value > 0f && row.Value >= rank.Value && (previous == 0f || row.Value <= previous);
            // The player's own row can meet the condition too and must be left out.
            if (!isNewlyBeaten || row.IsSamePlayer(rank))
                continue;
            if (Array.Find(Friends, friend => friend.UserId == row.Login) is { } friend)
            {
                Logger.Log(
                    nameof(EventBoardFriends),
                    string.Create(CultureInfo.InvariantCulture, $"Player {rank.Nickname} beats his friend {friend.Name}({row.Value})")
                );
            }
        }
    }

    /// <summary>
    /// Friends are ranked however few they are, so the minimum number of players doesn't apply.
    /// </summary>
    public override bool HasntEnoughPlayers() => false;
}

/// <summary>The board of a league event, ranked by the services.</summary>
public sealed class EventBoardLeague : EventBoard
{
    public EventBoardLeague(
        int eventId,
        string instance,
        string gameMode,
        float validityDurationInSeconds,
        int minPlayerCount,
        float liveTimeInMinutes
    )
        : base(eventId, instance, gameMode, validityDurationInSeconds, minPlayerCount, liveTimeInMinutes) => Type = BoardType.EventLeague;

    /// <summary>
    /// The order matters: the base clears the board and computes a ranking from points, which the
    /// services' ranking then replaces. If the base fails, the second step is left out.
    /// </summary>
    public override bool SetFromJSON(JSONNode? boardJson) =>
        base.SetFromJSON(boardJson)
        && ReadEventBoard(boardJson, new LeaderBoardLeagueCompetition(LeaderBoard.Order.Decrease, this), LeaderBoard.Order.Decrease);

    /// <summary>
    /// Gives null as long as the ranking hasn't been read from the services, because Clear creates
    /// a plain LeaderBoard.
    /// </summary>
    public RankFieldLeagueCompetition? GetEventRankFieldLeagueCompetition(string playerLogin) =>
        EventLeaderBoard is LeaderBoardLeagueCompetition ? GetEventRankField(playerLogin) as RankFieldLeagueCompetition : null;
}

/// <summary>The board of an e-sports event, ranked by total time.</summary>
public sealed class EventBoardESports : EventBoard
{
    public EventBoardESports(
        int eventId,
        string instance,
        string gameMode,
        float validityDurationInSeconds,
        int minPlayerCount,
        float liveTimeInMinutes
    )
        : base(eventId, instance, gameMode, validityDurationInSeconds, minPlayerCount, liveTimeInMinutes) => Type = BoardType.EventESports;

    /// <summary>
    /// Sent to the services, and also used to find the player's times in the profile. It can be set
    /// only while the board is being created.
    /// </summary>
    public int SeasonalContentDescriptionUID { get; init; }

    /// <summary>Number of players to download. With 0, the services decide.</summary>
    public int RankCount { get; init; }

    /// <summary>
    /// Makes Clear create a board with the shortest time first, and keeps ComputeGlobalLeaderBoard
    /// from adding up points.
    /// </summary>
    public override RankingType GetRankingType() => RankingType.Time;

    public override void AddParameters(Hashtable parameters)
    {
        base.AddParameters(parameters);
        parameters[Keys.SeasonalContentDescriptionUID.Value] = SeasonalContentDescriptionUID.ToString(CultureInfo.InvariantCulture);
        parameters[Keys.Count.Value] = RankCount.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// The event's ranking is itself held in a LeaderBoardRace, since its values are times, as in a
    /// race.
    /// </summary>
    public override bool SetFromJSON(JSONNode? boardJson) =>
        base.SetFromJSON(boardJson)
        && ReadEventBoard(boardJson, new LeaderBoardRace(LeaderBoard.Order.Increase, this), LeaderBoard.Order.Increase);

    /// <summary>Returns the player's entry. If the board doesn't contain the player, creates an entry with the time from their profile.</summary>
    public RankField? GetPlayerEventRankField()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } career)
            return null;
        // The time is 0 if the profile has none for this event. The new entry isn't added to the
        // board.
        return GetEventRankField(LeaderBoard.GetPlayerLogin()) ?? FillPlayerRow(new RankField(), FindTimes(career)?.GetEventTime() ?? 0f);
    }

    /// <inheritdoc cref="GetPlayerEventRankField"/>
    public RankField? GetPlayerRaceRankField(int raceId)
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } career)
            return null;
        // A row on the board comes before the profile's time.
        if (GetRaceLeaderBoard(raceId)?.RankFields.Find(static row => row.IsPlayer) is { } own)
            return own;
        // Unlike for the whole event, the result is null if the profile has nothing for the event.
        // A negative time becomes 0.
        return FindTimes(career) is { } times ? FillPlayerRow(new RankFieldRace(), MathF.Max(0f, times.GetRaceTime(raceId))) : null;
    }

    /// <summary>
    /// Gives null as well if the content found belongs to another kind of event.
    /// </summary>
    private QuorESportsEventProfile? FindTimes(QuorPlayerProfile career) =>
        career.FindSeasonalContentProfile(SeasonalContentDescriptionUID) as QuorESportsEventProfile;

    private static RankField FillPlayerRow(RankField row, float value)
    {
        // Without a game manager or a profile the texts stay empty, but the entry still gets its
        // value.
        IPlayerProfile? player = GameManager.TryGetInstance?.PlayerProfile;
        row.Login = player?.ServerUID ?? "";
        row.Nickname = player?.Nickname ?? "";
        row.FlagCountryCode = player?.FlagCountryCode ?? "";
        row.Value = value;
        return row;
    }
}

/// <summary>
/// Creates a new board on every call and keeps none. The friends are used for EventFriends and
/// ignored for the other types.
/// </summary>
public static class EventBoardFactory
{
    /// <summary>Creates a board. Returns null for types that aren't for a single event.</summary>
    public static EventBoard? Instantiate(
        IBoard.BoardType type,
        int eventId,
        string instance,
        string gameMode,
        float validityDurationInSeconds,
        int minPlayerCount,
        float liveTimeInMinutes,
        Friend[]? friends
    ) =>
        type switch
        {
            IBoard.BoardType.EventClassic => new EventBoard(
                eventId,
                instance,
                gameMode,
                validityDurationInSeconds,
                minPlayerCount,
                liveTimeInMinutes
            ),
            IBoard.BoardType.EventFriends => new EventBoardFriends(
                eventId,
                instance,
                gameMode,
                validityDurationInSeconds,
                minPlayerCount,
                liveTimeInMinutes,
                friends
            ),
            IBoard.BoardType.EventLeague => new EventBoardLeague(
                eventId,
                instance,
                gameMode,
                validityDurationInSeconds,
                minPlayerCount,
                liveTimeInMinutes
            ),
            IBoard.BoardType.EventESports => new EventBoardESports(
                eventId,
                instance,
                gameMode,
                validityDurationInSeconds,
                minPlayerCount,
                liveTimeInMinutes
            ),
            _ => null,
        };
}
