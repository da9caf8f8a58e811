namespace Zorvik.Kivo.UI;

/// <summary>Shows research points and other special rewards, one type after the other.</summary>
public sealed class SpecialRewardFeedback : IRewardFeedback
{
    public const string REVEAL_ANIMATION_NAME = "reveal";
    public const string CLOSE_ANIMATION_NAME = "close";

    /// <summary>Indexed by <see cref="SpecialRewardType"/>.</summary>
    [Authored]
    internal List<SpecialRewardUI> _rewardsUI = [];

    [Authored]
    internal ClipPlayer _animation = null!;

    /// <summary>Calls <see cref="IRewardFeedback.OnRevealedItem"/>.</summary>
    [Authored]
    internal AnimationClip _revealAnimation = null!;

    /// <summary>Calls <see cref="IRewardFeedback.OnClose"/> at its end.</summary>
    [Authored]
    internal AnimationClip _closeAnimation = null!;

    private readonly List<SpecialRewardType> _specialRewardTypesToDisplay = [];

    public override bool HasReward => _specialRewardTypesToDisplay.Count > 0;

    // Each type is shown once, with the values that were set last.

    public void AddRewardIcon(SpecialRewardType type, Sprite? icon) => Add(type).SetIcon(icon);

    public void OverrideRewardTitleText(SpecialRewardType type, string? titleText) => Add(type).OverrideTitleText(titleText);

    public void AddRewardQuantity(SpecialRewardType type, int amount) => Add(type).SetQuantity(amount);

    public void AddRewardInfos(SpecialRewardType type, IReadOnlyList<string> texts) => Add(type).SetSpecificTexts(texts);

    /// <summary>Shows the first queued type. There must be one.</summary>
    /// <param name="callback">Called when the player has closed it.</param>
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
        // Keep the rewards if the panel is only covered by another popup.
        if (!IsOpen)
            HideRewards();
    }

    /// <summary>Bound to the close button.</summary>
    public void OnCloseClick()
    {
        if (IsActive)
            Play(CLOSE_ANIMATION_NAME);
    }

    public override void OnEquipClick() { }

    protected override void OnWake()
    {
        base.OnWake();
        if (_animation[REVEAL_ANIMATION_NAME] is null)
            _animation.AddClip(_revealAnimation, REVEAL_ANIMATION_NAME);
        if (_animation[CLOSE_ANIMATION_NAME] is null)
            _animation.AddClip(_closeAnimation, CLOSE_ANIMATION_NAME);
        HideRewards();
    }

    private SpecialRewardUI Add(SpecialRewardType type)
    {
        if (!_specialRewardTypesToDisplay.Contains(type))
            _specialRewardTypesToDisplay.Add(type);
        return _rewardsUI[(int)type];
    }

    private void HideRewards()
    {
        foreach (SpecialRewardUI reward in _rewardsUI)
            reward.Hide();
    }

    private void Play(string clip)
    {
        _animation.Stop();
        _animation.Play(clip);
    }
}
