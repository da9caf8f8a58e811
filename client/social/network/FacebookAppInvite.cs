namespace Social;

/// <summary>The content of an invitation.</summary>
public sealed record FacebookAppInvite(string AppLinkUrl, string ImageUrl);
