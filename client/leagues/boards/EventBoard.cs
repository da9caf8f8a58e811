using Zorvik.Kivo.Leaderboards;

/// <summary>Any leaderboard.</summary>
public abstract class IBoard
{
    /// <summary>Whom an event's board compares.</summary>
    public enum BoardType
    {
        EventClassic = 0,
        EventFriends = 1,
        EventLeague = 2,
        GlobalLeague = 3,
        EventESports = 4,
    }
}

/// <summary>The leaderboards of an event's races.</summary>
public class EventBoard : IBoard
{
    public BoardType Type { get; init; }
    public int EventId { get; init; }
    public string GameMode { get; init; } = "";

    /// <summary>By the numbers of the races.</summary>
    public Dictionary<int, LeaderBoard> RaceLeaderBoards { get; } = [];

    public LeaderBoard? GetRaceLeaderBoard(int raceId) => RaceLeaderBoards.GetValueOrDefault(raceId);
}

/// <summary>Players in the order of their results.</summary>
public class LeaderBoard : IBoard
{
    public List<RankField> RankFields { get; } = [];
    public int Count => RankFields.Count;
}

/// <summary>The players of one league.</summary>
public class LeagueBoard : IBoard;

/// <summary>Where a player stands on several other boards.</summary>
public class RankingBoard : IBoard;
