namespace Zorvik.Network;

/// <summary>What achievements bring, by their common ids.</summary>
public sealed record AchievementRules
{
    public Dictionary<string, RewardPack> Rewards { get; init; } = [];
}
