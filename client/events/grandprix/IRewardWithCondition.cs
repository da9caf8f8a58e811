namespace Zorvik.Kivo.Event;

/// <summary>A reward tier of a season, a grand prix or a special event, with a quality such as bronze or gold.</summary>
public interface IRewardWithCondition
{
    int Tier { get; }
    GPEventReward? Reward { get; }
    List<GPEventReward> Rewards { get; }
    RewardQuality RewardQuality { get; }

    string ComputeLocalizedRewardQuality();
}
