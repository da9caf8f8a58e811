namespace Analytics;

/// <summary>
/// The reward for an achievement. `DollarsReceived` are resource points, and `GoldsReceived` are tickets. The other amounts are never set.
/// </summary>
public sealed class AnalyticsAchievementParameters
{
    public string Achievement = "";
    public int DollarsReceived;
    public int GoldsReceived;
    public int TicketsReceived;
    public int XPReceived;
}

/// <summary>A reward for the player.</summary>
public sealed class AnalyticsRewardsParameters
{
    public RewardType RewardType = RewardType.Daily;
    public SocialPlatformType SocialPlatform = SocialPlatformType.Dunvik;
    public int DollarsReceived;
    public int GoldsReceived;
    public int TicketsReceived;
    public int XPReceived;
}

/// <summary>A mission of the world map's career. Its real duration is in hours.</summary>
public sealed class AnalyticsMissionParameters
{
    public MissionStatus MissionStatus = MissionStatus.Started;
    public string MissionType = "";
    public string MissionDescription = "";
    public string MissionEstimatedDuration = "";
    public float MissionRealDuration;
    public int DollarsReward;
    public int GoldReward;
    public int XpReward;
    public int StarReward;
    public int TicketReward;
}

/// <summary>A step of a tutorial.</summary>
public sealed class AnalyticsTutorialParameters
{
    public int Step;
    public string TutorialEvent = "";
    public int Dialog;
    public int StepDuration;
    public string VehicleChosen = "";
    public bool IsPremiumVehicleChosen;
    public bool IsLoggedToFacebook;
    public bool IsClubEngineerCalled;
    public bool IsTutorialComplete;
}

/// <summary>Work that takes some time.</summary>
public sealed class AnalyticsTaskParameters
{
    public int RemainingTimeInSeconds;
    public string TaskUID = "";
    public string TaskRessourceUID = "";
    public TaskCategoryType TaskCategory = TaskCategoryType.Construction;
    public TaskEventType TaskEvent = TaskEventType.Started;
}

/// <summary>Whether the player wants notifications.</summary>
public sealed class AnalyticsNotificationQuestionParameters
{
    public string Context = "";

    // The player's answer in the game, and then their answer in the device's own dialog.
    public YesNoResponse Response = YesNoResponse.No;
    public YesNoResponse Validated = YesNoResponse.No;
}

public sealed class AnalyticsRateUsQuestionParameters
{
    public string Context = "";
    public RateUsResponse Response = RateUsResponse.Closed;
}

/// <summary>A message to the player, and the player's reaction.</summary>
public sealed class AnalyticsUserMessageParameters
{
    public string MessageName = "";
    public UserMessageResponseType Response = UserMessageResponseType.Accepted;
}

public sealed class AnalyticsDiscoverZoneParameters
{
    public string ZoneName = "";
}
