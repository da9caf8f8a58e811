/// <summary>Any leaderboard.</summary>
public abstract class IBoard;

/// <summary>The leaderboard of an event.</summary>
public class EventBoard : IBoard;

/// <summary>Players in the order of their results.</summary>
public class LeaderBoard : IBoard;

/// <summary>The players of one league.</summary>
public class LeagueBoard : IBoard;

/// <summary>Where a player stands on several other boards.</summary>
public class RankingBoard : IBoard;
