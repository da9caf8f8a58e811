namespace Social;

/// <summary>What others get to see who are invited into the game.</summary>
public sealed record FacebookAppInvite(string AppLinkUrl, string ImageUrl);
