namespace Social;

/// <summary>What the player has on social services. A desktop knows of none yet.</summary>
public sealed class SocialManager : TrueSingleton<SocialManager>
{
    public FriendsManager FriendsManager { get; } = new();
}

public sealed class FriendsManager
{
    public List<Friend> Friends { get; } = [];
}
