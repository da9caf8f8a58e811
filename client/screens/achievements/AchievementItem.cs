using System.Collections;
using Zorvik.Achievements;
using Zorvik.Achievements.UI;
using Zorvik.Localization;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>
/// An achievement in the list, with a button that claims its reward. With keys or a gamepad, the player presses the whole row instead.
/// </summary>
public sealed class AchievementItem : BaseGridLayoutItem
{
    [Authored]
    internal Image _achievementBackground = null!;

    [Authored]
    internal RawImage _achievementIcon = null!;

    [Authored]
    internal Label _achievementTitle = null!;

    [Authored]
    internal Label _achievementDescription = null!;

    [Authored]
    internal Label _completionProgressText = null!;

    [Authored]
    internal Image _completionGauge = null!;

    [Authored]
    internal SceneObject _completionGaugePanel = null!;

    [Authored]
    internal SceneObject _completeText = null!;

    [Authored]
    internal SceneObject _rewardConsumed = null!;

    [Authored]
    internal Button _rewardButton = null!;

    [Authored]
    internal TextCounter _rewardCounter = null!;

    [Authored]
    internal TextCounterTransfertAnimation _rewardCounterAnimation = null!;

    /// <summary>Seconds that each reward takes to fly to the header.</summary>
    [Authored]
    internal float _rewardAnimationTime = 1.5f;

    /// <summary>Set while the claimed rewards are animated. Further presses are ignored meanwhile.</summary>
    private bool _ongoingAnimation;

    /// <summary>
    /// An invisible object from which the rewards fly to the header. It is outside the list, because the list would clip the rewards.
    /// </summary>
    private SceneObject? _alternateStart;
    private Routine? _animationRoutine;

    /// <summary>Keeps the icon loaded while it is shown.</summary>
    private BundledRessourceContainer<Texture>? _icon;
    private string _iconName = "";
    private Action<AchievementItem>? _achievementConsumedCallback;
    private Listeners<Action<AchievementItem>> _rewardAnimationEndEvent;

    /// <summary>Raised when all rewards have arrived, or earlier if the row is released.</summary>
    public event Action<AchievementItem> RewardAnimationEnd
    {
        add => _rewardAnimationEndEvent.Add(value);
        remove => _rewardAnimationEndEvent.Remove(value);
    }

    public Achievement? CurrentAchivement { get; private set; }
    public IReadOnlyList<Reward> CurrentRewardList { get; private set; } = [];

    public void InitializeAchievementItem(
        Achievement achievement,
        AchievementState state,
        Color background,
        IReadOnlyList<Reward> rewards,
        bool selfInteractable,
        Action<AchievementItem>? achievementConsumedCallback
    )
    {
        CurrentAchivement = achievement;
        CurrentRewardList = rewards;
        _achievementConsumedCallback = achievementConsumedCallback;
        _ongoingAnimation = false;
        _achievementBackground.Color = background;
        LoadIcon(achievement.Image);
        _achievementTitle.Text = GetTextOrId(achievement.Name);
        _achievementDescription.Text = GetTextOrId(achievement.Description);
        if (AchievementManager.TryGetInstance?.GetAchievementProfile(achievement) is { } record)
        {
            int all = achievement.TotalSteps;
            int done = record.Completed ? all : record.CurrentProgression;
            _completionProgressText.Text = $"{done} / {all}";
            _completionGauge.FillAmount = all <= 0 ? 1f : Math.Clamp(done, 0, all) / (float)all;
        }
        if (rewards.Count > 0)
        {
            _rewardCounter.CounterUnit = rewards[0].Type;
            _rewardCounter.Value = rewards[0].Value;
        }
        SetAchievementState(state, selfInteractable);
    }

    public void SetAchievementState(AchievementState state, bool selfInteractable)
    {
        bool isConsumed = state == AchievementState.Consumed;
        _completionGaugePanel.SetActive(!isConsumed);
        _rewardCounter.SceneObject.SetActive(!isConsumed);
        _completeText.SetActive(isConsumed);
        _rewardConsumed.SetActive(isConsumed);
        _rewardButton.SceneObject.SetActive(state == AchievementState.Complete);
        SetSelfInteractable(selfInteractable);
        if (isConsumed)
            return;
        // Move the reward up to make room for the button below it.
        var counter = (UiRect)_rewardCounter.Transform;
        counter.AnchoredPosition = new Vector2(counter.AnchoredPosition.X, state == AchievementState.Complete ? counter.Size.Y / 2f : 0f);
    }

    /// <summary>Makes either the whole row or only its button selectable.</summary>
    public void SetSelfInteractable(bool selfInteractable)
    {
        Interactable = selfInteractable;
        _rewardButton.Interactable = !selfInteractable;
    }

    /// <summary>Bound to the row and its button.</summary>
    public void OnGetRewardButtonPressed()
    {
        if (
            CurrentAchivement is not { } achievement
            || _ongoingAnimation
            || AchievementManager.TryGetInstance is not { } manager
            || manager.GetAchievementState(achievement) != AchievementState.Complete
        )
            return;
        _rewardButton.SceneObject.SetActive(false);
        if (_achievementConsumedCallback is { } tell)
        {
            _ongoingAnimation = true;
            UIAchievementMenu.AchievementAnimationContainer.AnimationChangedState += OnAnimationChangedState;
            tell(this);
        }
        manager.ConsumeAchievement(achievement);
    }

    /// <summary>Starts the animation that sends the rewards to the header.</summary>
    /// <param name="parent">Parent of the flying rewards, which are drawn above its other content.</param>
    public void InitializeRewardAnimation(UiRect parent)
    {
        TerminateRewardAnimation();
        _alternateStart = UIHelpers.CreateTransformDuplicate(_rewardCounter.SceneObject, parent);
        _rewardCounterAnimation.AlternateStart = _alternateStart.GetComponent<UITarget>();
        _animationRoutine = StartRoutine(SendRewards());
    }

    public void TerminateRewardAnimation()
    {
        if (_alternateStart is { } start && start != null)
            Destroy(start);
        _alternateStart = null;
    }

    /// <summary>Ends the animation. Called when the row no longer shows an achievement.</summary>
    public void ReleaseItem()
    {
        if (_animationRoutine is { } routine)
        {
            StopRoutine(routine);
            _animationRoutine = null;
            if (_rewardCounterAnimation.IsStarted)
                _rewardCounterAnimation.SkipAnimation();
            _rewardAnimationEndEvent.Alive?.Invoke(this);
        }
        TerminateRewardAnimation();
        LoadIcon("");
    }

    protected override void OnDisable()
    {
        ReleaseItem();
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        ReleaseItem();
        UIAchievementMenu.AchievementAnimationContainer.AnimationChangedState -= OnAnimationChangedState;
        CurrentAchivement = null;
        _achievementConsumedCallback = null;
        _rewardAnimationEndEvent = default;
        base.OnDestroy();
    }

    /// <summary>Returns the text with this id, or the id itself if the language has no such text.</summary>
    private static string GetTextOrId(string id) => LocalizationTools.GetText(id) is { Length: > 0 } text ? text : id;

    private void OnAnimationChangedState(
        UIAchievementMenu.AchievementAnimationContainer animation,
        UIAchievementMenu.AnimationState state,
        UIAchievementMenu.AnimationState former
    )
    {
        if (animation.Item != this || state != UIAchievementMenu.AnimationState.Finished)
            return;
        UIAchievementMenu.AchievementAnimationContainer.AnimationChangedState -= OnAnimationChangedState;
        _ongoingAnimation = false;
    }

    private void LoadIcon(string name)
    {
        if (name == _iconName)
            return;
        _iconName = name;
        _icon?.Delete();
        _icon = null;
        if (_achievementIcon == null)
            return;
        _achievementIcon.SceneObject.SetActive(false);
        if (name.Length == 0)
            return;
        _icon = new BundledRessourceContainer<Texture>(AchievementPopup.GetIconPath(name), texture =>
        {
            _achievementIcon.Texture = texture;
            _achievementIcon.SceneObject.SetActive(true);
        });
        _icon.LoadRessource();
    }

    /// <summary>Animates the rewards one after another. Skips rewards that have no counter in the header.</summary>
    private IEnumerator SendRewards()
    {
        foreach (Reward reward in CurrentRewardList)
        {
            if (!_rewardCounterAnimation.UseHeaderAsTarget(reward.Type))
                continue;
            _rewardCounter.CounterUnit = reward.Type;
            _rewardCounter.Value = reward.Value;
            _rewardCounterAnimation.StartAnimation();
            float end = ZorvikTime.RealtimeSinceStartup + _rewardAnimationTime;
            while (ZorvikTime.RealtimeSinceStartup < end)
                yield return null;
        }
        while (_rewardCounterAnimation.IsStarted)
            yield return null;
        _animationRoutine = null;
        Listeners<Action<AchievementItem>> ended = _rewardAnimationEndEvent;
        _rewardAnimationEndEvent = default;
        ended.Alive?.Invoke(this);
    }
}
