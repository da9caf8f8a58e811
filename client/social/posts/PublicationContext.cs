namespace Social;

/// <summary>The subject of a player's post.</summary>
public enum PublicationContext
{
    None = 0,
    LevelUp = 1,
    Race = 2,
    MediumImportant = 3,
}

/// <summary>Actions for which players are rewarded.</summary>
[Flags]
public enum SocialActionType
{
    Connection = 1,
    PublicationLevelUp = 2,
    PublicationRace = 4,
    GodfatherLevelUp = 8,
    GodfatherFirstConnection = 16,
    SocialNetworkLike = 32,
    MediumImportantShare = 64,
}
