namespace Zorvik.UI;

/// <summary>A scrolling list of rewards.</summary>
public sealed class UIRewardList : Component
{
    /// <summary>Its cells have a <see cref="UIRewardItem"/>.</summary>
    [Authored]
    internal GridLayoutGroupDynamic _content = null!;

    [Authored]
    internal ScrollRectSnap _rewardScroll = null!;

    /// <summary>Copies of the caller's rewards, because <see cref="ApplyRatioToConsumableType"/> changes them.</summary>
    private List<Reward> _rewardList = [];
    private bool _isInit;

    public GridLayoutGroupDynamic Content
    {
        get => _content;
        set => _content = value;
    }

    public ScrollRectSnap RewardScroll
    {
        get => _rewardScroll;
        set => _rewardScroll = value;
    }

    public void InitRewards(IEnumerable<Reward> rewards)
    {
        CheckInit();
        _rewardList = [.. rewards.Select(static reward => reward.Clone())];
        _rewardScroll.NbElement = _content.NbVirtualChildren = _rewardList.Count;
        _content.Reinit(keepPosition: false);
        _rewardScroll.Reinit();
    }

    public void ClearRewards() => InitRewards([]);

    public void ApplyRatioToConsumableType(float ratio, Consumable consumableType)
    {
        foreach (Reward reward in _rewardList)
            if (reward.Type == consumableType)
                reward.Value = (int)(reward.Value * ratio);
        _content.Reinit(keepPosition: false);
    }

    protected override void OnFirstFrame() => CheckInit();

    protected override void OnDestroy()
    {
        if (_content != null)
            _content.InitCell -= OnCellInit;
        _rewardList = [];
    }

    private void CheckInit()
    {
        if (_isInit)
            return;
        _isInit = true;
        _content.InitCell += OnCellInit;
    }

    private void OnCellInit(UiRect cell, int id)
    {
        if (_rewardList.ElementAtOrDefault(id) is { } reward)
            cell.GetComponent<UIRewardItem>()?.SetReward(reward);
    }
}
