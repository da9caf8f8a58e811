namespace Zorvik.Kivo.Event;

/// <summary>A tier's quality and reward, for screens.</summary>
public interface IRewardWithCondition
{
    int Tier { get; }
    GPEventReward? Reward { get; }
    List<GPEventReward> Rewards { get; }
    RewardQuality RewardQuality { get; }

    string ComputeLocalizedRewardQuality();
}
