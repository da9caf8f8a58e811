using Social;

/// <summary>A person who invited the player to the game.</summary>
public sealed class GodfatherProfile(string uid = "", SocialType socialType = SocialType.Dunvik)
{
    /// <summary>The person's ID in the network.</summary>
    public string UID { get; } = uid;
    public SocialType SocialType { get; } = socialType;
}
