/*
 * Shows rewards in a row of groups, each pairing an object to switch on or off with a label.
 * SetReward and SetRewardList store the number of rewards first, then write the texts, and finally
 * call UpdateTextVisibility, which shows as many leading groups as that number says. Clear blanks
 * and hides the groups directly.
 */
namespace Zorvik.UI;

/// <summary>Displays one or several rewards side by side.</summary>
public sealed class UIRewardItem : Component
{
    [Authored]
    internal List<RewardTextGroup> _rewardGroups = [];

    private int _rewardCount;

    /// <summary>The elements for one reward.</summary>
    [Storable]
    public sealed class RewardTextGroup
    {
        [Authored]
        internal SceneObject? _groupObject;

        [Authored]
        internal Label? _text;

        public SceneObject? GroupObject => _groupObject.Alive;
        public Label? Text => _text.Alive;
    }

    public List<RewardTextGroup> RewardGroups
    {
        get => _rewardGroups;
        set => _rewardGroups = value;
    }

    public int GetRewardCount() => _rewardCount;

    /// <summary>Displays a reward. Hides the item if the amount is 0.</summary>
    public void SetReward(Reward reward)
    {
        _rewardCount = 1;
        SceneObject.SetActive(reward.Value != 0);
        SetRewardText(0, reward);
        UpdateTextVisibility();
    }

    /// <summary>
    /// Changes neither the count nor the visibility. An id past the last group, or a group without
    /// a living label, is logged and skipped.
    /// </summary>
    public void SetRewardText(int id, Reward reward)
    {
        if (id < _rewardGroups.Count && _rewardGroups[id].Text is { } text)
            text.Text = reward.GetRewardStringWithIcon();
        else
            Logger.LogError(nameof(UIRewardItem), $"no text ui for id {id}");
    }

    public void SetRewardList(List<Reward> rewards)
    {
        _rewardCount = rewards.Count;
        if (rewards.Count > _rewardGroups.Count)
            Logger.LogError(nameof(UIRewardItem), "SetRewardList : not enough ui");
        // Runs over the groups, not the rewards, so that a shorter list also blanks labels left
        // from a longer one. With 5 rewards and 3 groups, the first 3 are written and
        // GetRewardCount still returns 5.
        for (int i = 0; i < _rewardGroups.Count; i++)
        {
            if (i < rewards.Count)
                SetRewardText(i, rewards[i]);
            else if (_rewardGroups[i].Text is { } text)
                text.Text = "";
        }
        UpdateTextVisibility();
    }

    public void UpdateTextVisibility()
    {
        for (int i = 0; i < _rewardGroups.Count; i++)
            _rewardGroups[i].GroupObject?.SetActive(i < _rewardCount);
    }

    public void Clear()
    {
        foreach (RewardTextGroup group in _rewardGroups)
        {
            if (group.Text is { } text)
                text.Text = "";
            group.GroupObject?.SetActive(false);
        }
    }
}
