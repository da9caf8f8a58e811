namespace Zorvik.UI;

/// <summary>A reward, or a few of them side by side.</summary>
public sealed class UIRewardItem : Component
{
    [Authored] internal List<RewardTextGroup> _rewardGroups = [];

    private int _rewardCount;

    /// <summary>The place of one reward.</summary>
    [Storable]
    public sealed class RewardTextGroup
    {
        [Authored(Optional = true)] internal SceneObject? _groupObject;
        [Authored] internal Label _text = null!;
    }

    public List<RewardTextGroup> RewardGroups { get => _rewardGroups; set => _rewardGroups = value; }

    public int GetRewardCount() => _rewardCount;

    /// <summary>Nothing is seen of a reward that is none.</summary>
    public void SetReward(Reward reward)
    {
        _rewardCount = 1;
        SceneObject.SetActive(reward.Value != 0);
        SetRewardText(0, reward);
        UpdateTextVisibility();
    }

    public void SetRewardText(int id, Reward reward)
    {
        if (id < _rewardGroups.Count) _rewardGroups[id]._text.Text = reward.GetRewardStringWithIcon();
        else Logger.LogError(nameof(UIRewardItem), $"no text ui for id {id}");
    }

    public void SetRewardList(List<Reward> rewards)
    {
        _rewardCount = rewards.Count;
        if (rewards.Count > _rewardGroups.Count) Logger.LogError(nameof(UIRewardItem), "SetRewardList : not enough ui");
        for (int i = 0; i < _rewardGroups.Count; i++)
            _rewardGroups[i]._text.Text = i < rewards.Count ? rewards[i].GetRewardStringWithIcon() : "";
        UpdateTextVisibility();
    }

    public void UpdateTextVisibility()
    {
        for (int i = 0; i < _rewardGroups.Count; i++) _rewardGroups[i]._groupObject?.SetActive(i < _rewardCount);
    }

    public void Clear()
    {
        foreach (RewardTextGroup group in _rewardGroups)
        {
            group._text.Text = "";
            group._groupObject?.SetActive(false);
        }
    }
}
