namespace Social;

/// <summary>Somebody whom the player knows from a social service.</summary>
public sealed class Friend(SocialType apiType, string userId, string name)
{
    public SocialType ApiType => apiType;

    /// <summary>On that service.</summary>
    public string UserId => userId;
    public string Name => name;
}
