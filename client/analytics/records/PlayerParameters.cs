namespace Analytics;

/// <summary>
/// The reward for an achievement. `DollarsReceived` are resource points, and `GoldsReceived` are tickets. The other amounts are never set.
/// </summary>
public sealed class AnalyticsAchievementParameters
{
    public string Achievement = "";
    public int DollarsReceived, GoldsReceived, TicketsReceived, XPReceived;
}

/// <summary>A reward for the player.</summary>
public sealed class AnalyticsRewardsParameters
{
    public RewardType RewardType = RewardType.Daily;
    public SocialPlatformType SocialPlatform = SocialPlatformType.Dunvik;
    public int DollarsReceived, GoldsReceived, TicketsReceived, XPReceived;
}

/// <summary>A mission of the world map's career. Its real duration is in hours.</summary>
public sealed class AnalyticsMissionParameters
{
    public MissionStatus MissionStatus = MissionStatus.Started;
    public string MissionType = "", MissionDescription = "", MissionEstimatedDuration = "";
    public float MissionRealDuration;
    public int DollarsReward, GoldReward, XpReward, StarReward, TicketReward;
}

/// <summary>A step of a tutorial.</summary>
public sealed class AnalyticsTutorialParameters
{
    public int Step;
    public string TutorialEvent = "";
    public int Dialog, StepDuration;
    public string VehicleChosen = "";
    public bool IsPremiumVehicleChosen, IsLoggedToFacebook, IsClubEngineerCalled, IsTutorialComplete;
}

/// <summary>Work that takes some time.</summary>
public sealed class AnalyticsTaskParameters
{
    public int RemainingTimeInSeconds;
    public string TaskUID = "", TaskRessourceUID = "";
    public TaskCategoryType TaskCategory = TaskCategoryType.Construction;
    public TaskEventType TaskEvent = TaskEventType.Started;
}

/// <summary>Whether the player wants notifications.</summary>
public sealed class AnalyticsNotificationQuestionParameters
{
    public string Context = "";

    /// <summary>The player's answer in the game, and then their answer in the device's own dialog.</summary>
    public YesNoResponse Response = YesNoResponse.No, Validated = YesNoResponse.No;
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
