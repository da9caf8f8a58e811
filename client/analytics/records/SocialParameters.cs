namespace Analytics;

/// <summary>A social network that the player has connected.</summary>
public sealed class AnalyticsSocialConnectionParameters
{
    public SocialPlatformType SocialPlatform = SocialPlatformType.Dunvik;
    public string Context = "";
}

/// <summary>The player's data from a social network. An unknown age range is unlimited.</summary>
public sealed class AnalyticsSocialInformationParameters
{
    public GenderType Gender = GenderType.Unknown;
    public int AgeRangeMin = int.MinValue;
    public int AgeRangeMax = int.MaxValue;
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

/// <summary>The player's reaction to a suggestion to visit a social network or to share something there.</summary>
public sealed class AnalyticsSocialCarouselParameters
{
    public SocialCarouselAction Action = SocialCarouselAction.Visit;
    public SocialCarouselContext Context = SocialCarouselContext.LevelUp;
    public SocialPlatformType SocialNetwork = SocialPlatformType.Dunvik;
}
