namespace Zorvik.Network;

/// <summary>The rewards for achievements, by achievement ID.</summary>
public sealed record AchievementRules
{
    public Dictionary<string, RewardPack> Rewards { get; init; } = [];
}
