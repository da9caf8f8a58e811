namespace Analytics;

/// <summary>The type of a race.</summary>
public sealed record RaceType : AnalyticsLabel
{
    public static readonly RaceType Single = new("SINGLE");
    public static readonly RaceType Duel = new("DUEL");
    public static readonly RaceType GrandPrix = new("GRANDPRIX");

    private RaceType(string value)
        : base(value) { }
}

/// <summary>The part of a race that is driven.</summary>
public sealed record RaceSegment : AnalyticsLabel
{
    public static readonly RaceSegment Qualifying = new("QUALIYING");
    public static readonly RaceSegment Start = new("START");
    public static readonly RaceSegment End = new("END");
    public static readonly RaceSegment Overtaking = new("OVERTAKING");
    public static readonly RaceSegment Pit = new("PIT");
    public static readonly RaceSegment NoSegment = new("NO_SEGMENT");

    private RaceSegment(string value)
        : base(value) { }
}

/// <summary>How a race ended for the player.</summary>
public sealed record FinishType : AnalyticsLabel
{
    public static readonly FinishType Fail = new("FAIL");
    public static readonly FinishType Complete = new("WON");
    public static readonly FinishType Quit = new("QUIT");
    public static readonly FinishType BrokenCar = new("BROKEN_CAR");
    public static readonly FinishType Drop = new("DROP");

    private FinishType(string value)
        : base(value) { }
}

public enum RivalType
{
    Human = 0,
    AI = 1,
}

/// <summary>The direction of the player's league change. `Down` if the league is unchanged.</summary>
public enum LeagueChange
{
    Up = 0,
    Down = 1,
}

/// <summary>The player's result at the end of a league season in the world map's career.</summary>
public sealed record EndLeagueResult : AnalyticsLabel
{
    public static readonly EndLeagueResult Up = new("UP");
    public static readonly EndLeagueResult Down = new("DOWN");
    public static readonly EndLeagueResult Still = new("STILL");

    private EndLeagueResult(string value)
        : base(value) { }
}
