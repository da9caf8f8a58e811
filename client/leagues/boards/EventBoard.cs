/// <summary>Any leaderboard.</summary>
public abstract class IBoard;

/// <summary>The leaderboard of an event.</summary>
public class EventBoard : IBoard;
