namespace Zorvik.Kivo.Event;

/// <summary>The reward that players from one group of leagues get for reaching a tier of a grand prix.</summary>
public sealed class GPEventCustomReward(GPEventReward? reward, int tier, string title, RewardQuality quality)
    : IRewardWithCondition,
        IDeletable
{
    private List<GPEventReward>? _rewards;

    public int Tier => tier;
    public RewardQuality RewardQuality => quality;
    public GPEventReward? Reward => reward;
    public List<GPEventReward> Rewards => _rewards ??= reward is null ? [] : [reward];

    public string ComputeLocalizedRewardQuality() => title;

    public void Delete()
    {
        reward = null;
        _rewards?.Clear();
        _rewards = null;
    }
}
