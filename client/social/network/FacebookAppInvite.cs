namespace Social;

/// <summary>What invited people see.</summary>
public sealed record FacebookAppInvite(string AppLinkUrl, string ImageUrl);
