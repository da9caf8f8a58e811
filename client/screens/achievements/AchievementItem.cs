using Zorvik.Achievements;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>One achievement in the list: pressed when its reward waits, it pays.</summary>
public sealed class AchievementItem : BaseGridLayoutItem
{
    [Authored] internal Image _achievementBackground = null!;
    [Authored] internal Label _achievementTitle = null!, _achievementDescription = null!, _completionProgressText = null!, _rewardText = null!;
    [Authored] internal Image _completionGauge = null!;
    [Authored] internal SceneObject _completionGaugePanel = null!, _rewardButton = null!, _rewardConsumed = null!;

    private Action<AchievementItem>? _achievementConsumedCallback;

    public Achievement? CurrentAchivement { get; private set; }

    public void InitializeAchievementItem(Achievement achievement, AchievementState state, Color background, Action<AchievementItem>? achievementConsumedCallback)
    {
        (CurrentAchivement, _achievementConsumedCallback) = (achievement, achievementConsumedCallback);
        _achievementBackground.Color = background;
        (_achievementTitle.Text, _achievementDescription.Text) = (Say(achievement.Name), Say(achievement.Description));
        if (AchievementManager.TryGetInstance?.GetAchievementProfile(achievement) is { } record)
        {
            int all = achievement.TotalSteps, done = record.Completed ? all : record.CurrentProgression;
            _completionProgressText.Text = $"{done} / {all}";
            _completionGauge.FillAmount = all <= 0 ? 1f : Math.Clamp(done, 0, all) / (float)all;
        }
        _rewardText.Text = string.Join("  ", achievement.Rewards.Select(static reward => $"+{reward.Value} {FormatHelper.GetConsumableIcon(reward.Type)}"));
        SetAchievementState(state);
    }

    public void SetAchievementState(AchievementState state)
    {
        _completionGaugePanel.SetActive(state != AchievementState.Consumed);
        _rewardText.SceneObject.SetActive(state != AchievementState.Consumed);
        _rewardConsumed.SetActive(state == AchievementState.Consumed);
        _rewardButton.SetActive(state == AchievementState.Complete);
    }

    /// <summary>Bound to the row.</summary>
    public void OnGetRewardButtonPressed()
    {
        if (CurrentAchivement is not { } achievement || AchievementManager.TryGetInstance is not { } manager
            || manager.GetAchievementState(achievement) != AchievementState.Complete) return;
        manager.ConsumeAchievement(achievement);
        _achievementConsumedCallback?.Invoke(this);
    }

    /// <summary>A text that the language lacks is shown as its id.</summary>
    private static string Say(string id) => LocalizationTools.GetText(id) is { Length: > 0 } text ? text : id;
}
