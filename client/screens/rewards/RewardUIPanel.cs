namespace Zorvik.Kivo.UI;

/// <summary>A row of rewards and its header.</summary>
public sealed class RewardUIPanel : Component
{
    [Authored]
    internal RewardUIList _rewardList = null!;

    [Authored]
    internal RewardUIHeader _rewardHeader = null!;

    public RewardUIList RewardList => _rewardList;
    public RewardUIHeader RewardHeader => _rewardHeader;

    protected override void OnWake()
    {
        if (_rewardList == null)
            Logger.LogWarning(nameof(RewardUIPanel), "Reward List is null");
        if (_rewardHeader == null)
            Logger.LogWarning(nameof(RewardUIPanel), "Reward Header is null");
    }
}
