/*
 * Defines the fixed names that describe missions, answers, rewards, messages, questions and tasks
 * in analytics. Each type is a record with a private constructor and one static instance per name,
 * so code elsewhere picks an instance instead of passing free text. The base class returns the
 * text from ToString, so an instance can be put straight into a string. Equality compares the type
 * as well as the text.
 */
namespace Analytics;

/// <summary>The state of a mission.</summary>
public sealed record MissionStatus : AnalyticsLabel
{
    /// <summary>
    /// The text is what analytics receives, so changing it splits the data, whereas renaming the
    /// field has no such effect.
    /// </summary>
    public static readonly MissionStatus Started = new("STARTED");
    public static readonly MissionStatus Completed = new("COMPLETED");
    public static readonly MissionStatus Validated = new("VALIDATED");
    public static readonly MissionStatus Skipped = new("SKIPPED");

    /// <summary>
    /// Private, so a new status has to be added as a field above rather than constructed by a
    /// caller.
    /// </summary>
    private MissionStatus(string value)
        : base(value) { }
}

/// <summary>The player's answer to a yes-or-no question.</summary>
public sealed record YesNoResponse : AnalyticsLabel
{
    public static readonly YesNoResponse Yes = new("YES");
    public static readonly YesNoResponse No = new("NO");

    private YesNoResponse(string value)
        : base(value) { }
}

/// <summary>The player's reaction to the request to rate the game.</summary>
public sealed record RateUsResponse : AnalyticsLabel
{
    public static readonly RateUsResponse Rated = new("RATED");
    public static readonly RateUsResponse ReportedIssue = new("REPORTEDISSUE");
    /// <summary>
    /// Has the same text as UserMessageResponseType.Closed, but the two are never equal, because
    /// records of different types differ.
    /// </summary>
    public static readonly RateUsResponse Closed = new("CLOSED");

    private RateUsResponse(string value)
        : base(value) { }
}

/// <summary>The occasion of a reward.</summary>
public sealed record RewardType : AnalyticsLabel
{
    /// <summary>
    /// These texts are in mixed case, unlike those of the other types here. Record equality
    /// compares strings by exact case, so "Daily" and "DAILY" would be different names.
    /// </summary>
    public static readonly RewardType Daily = new("Daily");
    public static readonly RewardType Final = new("Final");
    public static readonly RewardType Instant = new("Instant");

    private RewardType(string value)
        : base(value) { }
}

/// <summary>Whether the player followed the link of a message.</summary>
public sealed record UserMessageResponseType : AnalyticsLabel
{
    public static readonly UserMessageResponseType Accepted = new("ACCEPTED");
    public static readonly UserMessageResponseType Closed = new("CLOSED");

    private UserMessageResponseType(string value)
        : base(value) { }
}

/// <summary>The occasion on which the player was asked about notifications.</summary>
public sealed record NotificationQuestionContext : AnalyticsLabel
{
    public static readonly NotificationQuestionContext Job = new("JOB");
    public static readonly NotificationQuestionContext PvP = new("PVP");
    /// <summary>
    /// Names of several words are written without a separator.
    /// </summary>
    public static readonly NotificationQuestionContext FirstRepair = new("FIRSTREPAIR");
    public static readonly NotificationQuestionContext FirstPartInstall = new("FIRSTPARTINSTALL");
    public static readonly NotificationQuestionContext FirstFlashEventWon = new("FIRSTFLASHEVENTWON");
    public static readonly NotificationQuestionContext FirstFlashEventLost = new("FIRSTFLASHEVENTLOST");

    /// <summary>
    /// The prefix is added here, so the fields hold just the last part: Job has the value
    /// "NOTIFICATIONQUESTION_JOB". Repeating the prefix in a field would double it.
    /// </summary>
    private NotificationQuestionContext(string value)
        : base("NOTIFICATIONQUESTION_" + value) { }
}

/// <summary>The occasion on which the player was asked to rate the game.</summary>
public sealed record RateUsQuestionContext : AnalyticsLabel
{
    public static readonly RateUsQuestionContext Level = new("LEVEL");
    public static readonly RateUsQuestionContext SpecificZone = new("SPECIFICZONE");
    public static readonly RateUsQuestionContext ZoneCount = new("ZONECOUNT");
    public static readonly RateUsQuestionContext ChampionshipCount = new("CHAMPIONSHIPCOUNT");

    /// <summary>
    /// Works like the prefix of NotificationQuestionContext: Level becomes "RATEUSQUESTION_LEVEL",
    /// which keeps the two kinds of question apart even in plain text.
    /// </summary>
    private RateUsQuestionContext(string value)
        : base("RATEUSQUESTION_" + value) { }
}

/// <summary>The type of a task.</summary>
public sealed record TaskCategoryType : AnalyticsLabel
{
    public static readonly TaskCategoryType BuildingUpgrade = new("BUILDINGUPGRADE");
    public static readonly TaskCategoryType Construction = new("CONSTRUCTION");
    public static readonly TaskCategoryType PartDowngrade = new("PARTDOWNGRADE");
    public static readonly TaskCategoryType PartUpgrade = new("PARTUPGRADE");
    public static readonly TaskCategoryType Repair = new("REPAIR");
    public static readonly TaskCategoryType Training = new("TRAINING");

    private TaskCategoryType(string value)
        : base(value) { }
}

/// <summary>What happened to a task.</summary>
public sealed record TaskEventType : AnalyticsLabel
{
    public static readonly TaskEventType Aborted = new("ABORTED");
    public static readonly TaskEventType AddEngineer = new("ADDENGINEER");
    /// <summary>
    /// The text is "COMPLETE", whereas MissionStatus.Completed is "COMPLETED", so a search for one
    /// exact text misses the other.
    /// </summary>
    public static readonly TaskEventType Complete = new("COMPLETE");
    public static readonly TaskEventType SpeedUp = new("SPEEDUP");
    public static readonly TaskEventType Started = new("STARTED");

    private TaskEventType(string value)
        : base(value) { }
}
