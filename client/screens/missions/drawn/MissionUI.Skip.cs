/*
 * Runs the skip block of a mission card. InitSkip puts it in one of two states: either the button
 * follows EnableSkipMissionEvent, or the block is hidden and waits for SkipMissionUnlockedEvent,
 * whose handler starts a routine that fades the button in. A press skips the mission through the
 * manager or, while that isn't possible, shows the remaining time for a few seconds. The parts of
 * the block are optional, and HasSkip has to be checked before code uses them as present.
 */
using System.Collections;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Missions.UI;

// Lets the player skip a mission once per day, after the option has been unlocked.
public sealed partial class MissionUI
{
    private const float SecondsBeforeUnlock = 1f;

    [Authored]
    internal SceneObject? _skipBlock;

    [Authored]
    internal Button? _skipButton;

    /// <summary>The time until the player can skip again.</summary>
    [Authored]
    internal Label? _skipCooldownTxt;

    [Authored]
    internal SkipButtonSprites _skipButtonSprites = new();

    // In seconds.
    [Authored]
    internal float _skipCooldownShowDuration = 4f;

    [Authored]
    internal float _skipButtonFadeInDuration = 1f;

    /// <summary>
    /// False for daily missions and while the option is locked. ShowSkip then leaves the block as
    /// it is.
    /// </summary>
    private bool _isSkippable = true;
    /// <summary>
    /// Keeps further presses from starting a second fade of the cooldown text while one is running.
    /// </summary>
    private bool _isSkipCooldownShown;

    /// <summary>Sprites of the button while skipping is possible, and while it isn't.</summary>
    [Storable]
    public sealed class SkipButtonSprites
    {
        [Authored]
        internal Sprite? _normal;

        [Authored]
        internal Sprite? _normalPressed;

        [Authored]
        internal Sprite? _deactivated;

        [Authored]
        internal Sprite? _deactivatedPressed;
    }

    private bool HasSkip => _skipBlock != null && _skipButton != null && _skipCooldownTxt != null;

    /// <summary>Changes the button's sprites. The button stays active: while skipping isn't possible, pressing it shows the remaining time.</summary>
    public void EnableSkipMission(bool enable)
    {
        if (!HasSkip || _skipButton!.TargetGraphic is not Image face)
            return;
        face.Sprite = enable ? _skipButtonSprites._normal : _skipButtonSprites._deactivated;
        _skipButton.Sprites = new StateSprites
        {
            Pressed = enable ? _skipButtonSprites._normalPressed : _skipButtonSprites._deactivatedPressed,
        };
    }

    // Bound to the button.
    public void OnSkipMissionButtonPressed()
    {
        // A press during an animation is ignored, because it would skip again and overwrite
        // _newMission.
        if (_mission is not { } mission || Manager is not { } manager || _isAnimating)
            return;
        if (manager.IsSkipMissionEnabled)
        {
            _newMission = manager.SkipMission(mission);
            _isRewardConfirmed = true;
            StartRoutine(AnimationRoutine(hasTransfer: false));
        }
        else if (!_isSkipCooldownShown)
            StartRoutine(ShowSkipCooldownRoutine());
    }

    private void InitSkip(IMission mission)
    {
        _isSkippable = !mission.IsDailyMission && Manager?.CheckSkipMission() == true;
        if (_skipCooldownTxt != null)
            _skipCooldownTxt.SceneObject.SetActive(false);
        if (Manager is not { } manager)
            return;
        if (_isSkippable && HasSkip)
        {
            manager.EnableSkipMissionEvent += EnableSkipMission;
            EnableSkipMission(manager.IsSkipMissionEnabled);
            return;
        }
        // Daily missions get here too, but OnSkipMissionUnlocked returns early for them.
        manager.SkipMissionUnlockedEvent += OnSkipMissionUnlocked;
        if (_skipBlock != null)
            _skipBlock.SetActive(false);
    }

    private void ShowSkip(bool isShown)
    {
        if (_isSkippable && _skipBlock != null)
            _skipBlock.SetActive(isShown);
    }

    private void OnSkipMissionUnlocked()
    {
        if (_mission is null || _mission.IsDailyMission || Manager is not { } manager)
            return;
        // The unlocking is handled once; from then on the button follows EnableSkipMissionEvent.
        manager.SkipMissionUnlockedEvent -= OnSkipMissionUnlocked;
        _isSkippable = true;
        if (HasSkip && SceneObject.ActiveInHierarchy)
            StartRoutine(UnlockSkipMissionRoutine(manager));
    }

    private IEnumerator UnlockSkipMissionRoutine(MissionsManager manager)
    {
        // Waits for both conditions: an animation of 0.4 seconds still means a full second, one of
        // 3 seconds means 3.
        for (float time = 0f; time < SecondsBeforeUnlock || _isAnimating; time += Clock.FrameTime)
            yield return null;
        manager.EnableSkipMissionEvent += EnableSkipMission;
        EnableSkipMission(true);
        // The mission may have been finished or removed during the wait, so it is checked now.
        // Without a mission the comparison is false and the block stays hidden.
        _skipBlock!.SetActive(_mission?.IsFinished() == false);
        for (float time = 0f; time < _skipButtonFadeInDuration; time += Clock.FrameTime)
        {
            _skipButton!.TargetGraphic!.SetAlpha(time / _skipButtonFadeInDuration);
            yield return null;
        }
        // The loop ends before the alpha reaches 1, and doesn't run at all with a duration of 0,
        // so the final value is set here.
        _skipButton!.TargetGraphic!.SetAlpha(1f);
    }

    private IEnumerator ShowSkipCooldownRoutine()
    {
        if (!HasSkip)
            yield break;
        _isSkipCooldownShown = true;
        _skipCooldownTxt!.SceneObject.SetActive(true);
        for (float time = 0f; time < _skipCooldownShowDuration; time += Clock.FrameTime)
        {
            // Fades from opaque to transparent: with a duration of 4 seconds, the alpha is 0.75
            // after 1 second. The text is rewritten in each frame so that the countdown goes on
            // during the fade.
            _skipCooldownTxt.SetAlpha(1f - time / _skipCooldownShowDuration);
            UpdateCooldownText();
            yield return null;
        }
        _skipCooldownTxt.SceneObject.SetActive(false);
        _isSkipCooldownShown = false;
    }

    private void UpdateCooldownText()
    {
        // Without a cooldown the label keeps its last text.
        if (Manager?.Progression?.SkipCooldown is { } cooldown)
        {
            _skipCooldownTxt!.Text = LocalizationTools.FormatDDHHMMSS(
                cooldown.GetCooldownUntilMidnight(),
                LocalizationTools.TimeSeparator.Space
            );
        }
    }
}
