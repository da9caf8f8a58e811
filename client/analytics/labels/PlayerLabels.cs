namespace Analytics;

/// <summary>The state of a mission.</summary>
public sealed record MissionStatus : AnalyticsLabel
{
    public static readonly MissionStatus Started = new("STARTED"), Completed = new("COMPLETED"), Validated = new("VALIDATED"),
        Skipped = new("SKIPPED");

    private MissionStatus(string value) : base(value)
    {
    }
}

/// <summary>The player's answer to a yes-or-no question.</summary>
public sealed record YesNoResponse : AnalyticsLabel
{
    public static readonly YesNoResponse Yes = new("YES"), No = new("NO");

    private YesNoResponse(string value) : base(value)
    {
    }
}

/// <summary>The player's reaction to the request to rate the game.</summary>
public sealed record RateUsResponse : AnalyticsLabel
{
    public static readonly RateUsResponse Rated = new("RATED"), ReportedIssue = new("REPORTEDISSUE"), Closed = new("CLOSED");

    private RateUsResponse(string value) : base(value)
    {
    }
}

/// <summary>The occasion of a reward.</summary>
public sealed record RewardType : AnalyticsLabel
{
    public static readonly RewardType Daily = new("Daily"), Final = new("Final"), Instant = new("Instant");

    private RewardType(string value) : base(value)
    {
    }
}

/// <summary>Whether the player followed the link of a message.</summary>
public sealed record UserMessageResponseType : AnalyticsLabel
{
    public static readonly UserMessageResponseType Accepted = new("ACCEPTED"), Closed = new("CLOSED");

    private UserMessageResponseType(string value) : base(value)
    {
    }
}

/// <summary>The occasion on which the player was asked about notifications.</summary>
public sealed record NotificationQuestionContext : AnalyticsLabel
{
    public static readonly NotificationQuestionContext Job = new("JOB"), PvP = new("PVP"), FirstRepair = new("FIRSTREPAIR"),
        FirstPartInstall = new("FIRSTPARTINSTALL"), FirstFlashEventWon = new("FIRSTFLASHEVENTWON"), FirstFlashEventLost = new("FIRSTFLASHEVENTLOST");

    private NotificationQuestionContext(string value) : base("NOTIFICATIONQUESTION_" + value)
    {
    }
}

/// <summary>The occasion on which the player was asked to rate the game.</summary>
public sealed record RateUsQuestionContext : AnalyticsLabel
{
    public static readonly RateUsQuestionContext Level = new("LEVEL"), SpecificZone = new("SPECIFICZONE"), ZoneCount = new("ZONECOUNT"),
        ChampionshipCount = new("CHAMPIONSHIPCOUNT");

    private RateUsQuestionContext(string value) : base("RATEUSQUESTION_" + value)
    {
    }
}

/// <summary>The type of a task.</summary>
public sealed record TaskCategoryType : AnalyticsLabel
{
    public static readonly TaskCategoryType BuildingUpgrade = new("BUILDINGUPGRADE"), Construction = new("CONSTRUCTION"),
        PartDowngrade = new("PARTDOWNGRADE"), PartUpgrade = new("PARTUPGRADE"), Repair = new("REPAIR"), Training = new("TRAINING");

    private TaskCategoryType(string value) : base(value)
    {
    }
}

/// <summary>What happened to a task.</summary>
public sealed record TaskEventType : AnalyticsLabel
{
    public static readonly TaskEventType Aborted = new("ABORTED"), AddEngineer = new("ADDENGINEER"), Complete = new("COMPLETE"),
        SpeedUp = new("SPEEDUP"), Started = new("STARTED");

    private TaskEventType(string value) : base(value)
    {
    }
}
