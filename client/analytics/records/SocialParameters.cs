namespace Analytics;

/// <summary>A network was connected.</summary>
public sealed class AnalyticsSocialConnectionParameters
{
    public SocialPlatformType SocialPlatform = SocialPlatformType.Dunvik;
    public string Context = "";
}

/// <summary>The player's data from a network. Without a response, the age range is unlimited.</summary>
public sealed class AnalyticsSocialInformationParameters
{
    public GenderType Gender = GenderType.Unknown;
    public int AgeRangeMin = int.MinValue, AgeRangeMax = int.MaxValue;
}

/// <summary>Something was shared, or a friend was invited.</summary>
public sealed class AnalyticsSocialInteractionParameters
{
    public string Context = "";
    public AnalyticsSocialInteractionType Type = AnalyticsSocialInteractionType.None;
    public SocialPlatformType SocialPlatform = SocialPlatformType.Dunvik;
}

public sealed class AnalyticsSmartInviteParameters
{
    public SocialPlatformType SocialNetwork = SocialPlatformType.Dunvik;
    public SmartInviteHandler Handler = SmartInviteHandler.GetSocial;
}

/// <summary>A suggestion to share something.</summary>
public sealed class AnalyticsSocialCarouselParameters
{
    public SocialCarouselAction Action = SocialCarouselAction.Visit;
    public SocialCarouselContext Context = SocialCarouselContext.LevelUp;
    public SocialPlatformType SocialNetwork = SocialPlatformType.Dunvik;
}
