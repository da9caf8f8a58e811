namespace Zorvik.Network;

/// <summary>The rewards for achievements, by their common IDs.</summary>
public sealed record AchievementRules
{
    public Dictionary<string, RewardPack> Rewards { get; init; } = [];
}
