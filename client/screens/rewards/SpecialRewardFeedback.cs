namespace Zorvik.Kivo.UI;

/// <summary>Reveals research points and rewards out of the ordinary, one kind after the other.</summary>
public sealed class SpecialRewardFeedback : IRewardFeedback
{
    public const string REVEAL_ANIMATION_NAME = "reveal", CLOSE_ANIMATION_NAME = "close";

    /// <summary>By kind.</summary>
    [Authored] internal List<SpecialRewardUI> _rewardsUI = [];
    [Authored] internal ClipPlayer _animation = null!;

    /// <summary>Calls <see cref="IRewardFeedback.OnRevealedItem"/>.</summary>
    [Authored] internal AnimationClip _revealAnimation = null!;

    /// <summary>Calls <see cref="IRewardFeedback.OnClose"/> at its end.</summary>
    [Authored] internal AnimationClip _closeAnimation = null!;

    private readonly List<SpecialRewardType> _specialRewardTypesToDisplay = [];

    public override bool HasReward => _specialRewardTypesToDisplay.Count > 0;

    // Each kind comes once. What is said of it last holds.

    public void AddRewardIcon(SpecialRewardType type, Sprite? icon) => Add(type).SetIcon(icon);
    public void OverrideRewardTitleText(SpecialRewardType type, string? titleText) => Add(type).OverrideTitleText(titleText);
    public void AddRewardQuantity(SpecialRewardType type, int amount) => Add(type).SetQuantity(amount);
    public void AddRewardInfos(SpecialRewardType type, IReadOnlyList<string> texts) => Add(type).SetSpecificTexts(texts);

    /// <summary>Reveals the first kind that waits. There has to be one.</summary>
    /// <param name="callback">The player has closed it.</param>
    public void DisplayReward(Action? callback)
    {
        _callback = callback;
        SpecialRewardType type = _specialRewardTypesToDisplay[0];
        _rewardsUI[(int)type].Display();
        Show();
        Play(REVEAL_ANIMATION_NAME);
        _specialRewardTypesToDisplay.RemoveAt(0);
    }

    public override void Hide()
    {
        base.Hide();
        // Another popup may only have covered it.
        if (!IsOpen) HideRewards();
    }

    /// <summary>Bound to the button that closes it.</summary>
    public void OnCloseClick()
    {
        if (IsActive) Play(CLOSE_ANIMATION_NAME);
    }

    public override void OnEquipClick()
    {
    }

    protected override void OnWake()
    {
        base.OnWake();
        if (_animation[REVEAL_ANIMATION_NAME] is null) _animation.AddClip(_revealAnimation, REVEAL_ANIMATION_NAME);
        if (_animation[CLOSE_ANIMATION_NAME] is null) _animation.AddClip(_closeAnimation, CLOSE_ANIMATION_NAME);
        HideRewards();
    }

    private SpecialRewardUI Add(SpecialRewardType type)
    {
        if (!_specialRewardTypesToDisplay.Contains(type)) _specialRewardTypesToDisplay.Add(type);
        return _rewardsUI[(int)type];
    }

    private void HideRewards()
    {
        foreach (SpecialRewardUI reward in _rewardsUI) reward.Hide();
    }

    private void Play(string clip)
    {
        _animation.Stop();
        _animation.Play(clip);
    }
}
