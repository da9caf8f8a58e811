using System.Globalization;
using GameSettings;
using SocialGameplay;

namespace Zorvik.UI;

/// <summary>Celebrates a new level over the whole screen, for a few seconds or until the player wants to go on.</summary>
public sealed class LevelUpMessage : IMenu
{
    [Authored] internal Label _level = null!;
    [Authored] internal SceneObject _skipButton = null!;
    [Authored] internal ClipPlayer _levelAnimator = null!;

    /// <summary>Stays away while there is nobody to tell.</summary>
    [Authored(Optional = true)] internal Button? _shareButton;

    /// <summary>Seconds.</summary>
    [Authored] internal float _duration = 5f;

    private float _left = float.MaxValue;
    private Listeners<Action> _levelUpAnimationFinishedEvent;

    public event Action LevelUpAnimationFinishedEvent { add => _levelUpAnimationFinishedEvent.Add(value); remove => _levelUpAnimationFinishedEvent.Remove(value); }

    public void Initialize(uint level)
    {
        _level.Text = level.ToString(CultureInfo.InvariantCulture);
        _left = _duration;
        IncentivizationManager.TryGetInstance?.SetupIncentiveButton(_shareButton, IncentiveContext.LevelUp, null, null);
        _levelAnimator.Play();
        UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.Congratulations);
        RefreshSelection();
    }

    /// <summary>Bound to the button.</summary>
    public void Skip()
    {
        if (_left == float.MaxValue) return;
        _left = float.MaxValue;
        MenuContext?.Leave();
        _levelUpAnimationFinishedEvent.Alive?.Invoke();
    }

    public override SceneObject? GetFirstSelectable() => _skipButton;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_left != float.MaxValue && (_left -= Clock.UnscaledFrameTime) <= 0f) Skip();
    }

    protected override void OnDestroy()
    {
        IncentivizationManager.TryGetInstance?.ReleaseIncentiveButton(_shareButton);
        _levelUpAnimationFinishedEvent = default;
        base.OnDestroy();
    }
}
