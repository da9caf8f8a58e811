namespace Zorvik.Kivo.Event;

/// <summary>What screens show of a tier: how good it is and what it brings.</summary>
public interface IRewardWithCondition
{
    int Tier { get; }
    GPEventReward? Reward { get; }
    List<GPEventReward> Rewards { get; }
    RewardQuality RewardQuality { get; }

    string ComputeLocalizedRewardQuality();
}
