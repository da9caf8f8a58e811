/*
 * Moves the message through its steps in response to animation events and button presses. Skip
 * only sets animator triggers; the current step changes when an animation event reaches
 * OnAnimChangedState, which stores it and informs listeners. The Close step detaches the handlers,
 * ends the music and starts a short routine that resets the animators, hides the content and
 * raises the finished event. LevelUpHandler unloads the message on that event, so it has to come
 * last.
 */
using System.Collections;
using Zorvik.Kivo.Player;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

// Steps of the message. Animations and buttons call these methods.
public sealed partial class LevelUpMessage
{
    /// <summary>Skips the rest of the current step.</summary>
    public void Skip()
    {
        if (_currentState == LevelUpUIState.NewStuff)
        {
            // Skip the intro first, so that the new content is still shown.
            bool isIntro = IsIntroPlaying;
            // During the intro only the panel's own animator is skipped and the button stays, so a
            // first press reveals the content and a second one leaves the step.
            SetTrigger(isIntro ? _newStuffAnimator : _globalAnimator, SkipTrigger);
            _skipButton.SetActive(!isIntro);
        }
        else
        {
            // Steps other than Gold use the level animator here. The global animator is triggered
            // in both cases, because it controls the order of the steps.
            bool isGold = _currentState == LevelUpUIState.Gold;
            SetTrigger(isGold ? _goldAnimator : _levelAnimator, SkipTrigger);
            SetTrigger(_globalAnimator, SkipTrigger);
            if (isGold)
                _skipButton.SetActive(false);
        }
        RefreshSelection();
    }

    /// <summary>Grants the gold, which flies to the header. A second press skips the animation.</summary>
    public void OnRewardButtonPushed()
    {
        // The flag is set on the first press and cleared only when the message has closed, so
        // presses in between never reach the grant below.
        if (_rewardAnimationStarted)
        {
            if (_rewardTransfertAnim != null)
                _rewardTransfertAnim.SkipAnimation();
            return;
        }
        Logger.Log(Name, $"Level {_newLevel} reached. Give {_accumulatedReward} golds to the player.");
        StartRewardAnimation();
        KivoPlayerProfile.Current?.WalletProfile.ApplyAdditiveCurrency(
            Consumable.KivoTicket,
            _accumulatedReward,
            CurrencyProvider.LevelUp,
            silent: true
        );
        // Zeroed once handed over, so the same amount can't be granted again.
        _accumulatedReward = 0;
    }

    /// <summary>Grants the gold after the animation of the button.</summary>
    public IEnumerator PushRewardButtonRoutine()
    {
        yield return new WaitSeconds(0.1f);
        OnRewardButtonPushed();
    }

    public void StartRewardAnimation()
    {
        _rewardAnimationStarted = true;
        if (_rewardTransfertAnim is not { } flight || flight == null)
            return;
        flight.UseHeaderAsTarget(Consumable.KivoTicket);
        // The end of the flight calls Skip, which leaves the Gold step without another press.
        flight.AnimationFinishedEvent += OnTransfertFinished;
        flight.StartAnimation();
    }

    public void OnAnimChangedState(int state)
    {
        // An invalid number is logged and leaves the current step unchanged.
        if (IsState(state))
        {
            _currentState = (LevelUpUIState)state;
            _levelUpAnimationChangedEvent.Alive?.Invoke(_currentState);
            if (_currentState == LevelUpUIState.Close)
                Close();
        }
        RefreshSelection();
    }

    /// <param name="state">
    /// The step whose buttons are shown. <see cref="LevelUpUIState.Close"/> starts the next animation of the background instead.
    /// </param>
    public void OnButtonsShown(int state)
    {
        // Tested before the range check, because Close is also a valid step and would otherwise be
        // raised as one. Listeners such as LevelUpUIMenuContext use the raised step to start or
        // stop scrolling the list.
        if (state == (int)LevelUpUIState.Close)
            SetTrigger(_rootBkgAnimator, NextTrigger);
        else if (IsState(state))
            _levelUpUIButtonsShownEvent.Alive?.Invoke((LevelUpUIState)state);
        RefreshSelection();
    }

    public void OnStringAnimationEvent(string value)
    {
        if (value != "LevelShowed")
            return;
        UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.Congratulations);
        _levelUpLevelShowedEvent.Alive?.Invoke();
    }

    public void OnTransfertFinished() => Skip();

    public void Close()
    {
        StartRoutine(OnAnimationFinished());
        if (_rewardTransfertAnim != null)
            _rewardTransfertAnim.AnimationFinishedEvent -= OnTransfertFinished;
        // Pops the music only if this message pushed it, so the later call from FadeOut does no
        // harm to other music.
        EndMusic();
        if (_uiStateEventCatcher != null)
            _uiStateEventCatcher.AnimationEvent -= OnAnimChangedState;
        if (_newStuffPanel != null)
            _newStuffPanel.EraseScrollRectContent();
    }

    private IEnumerator OnAnimationFinished()
    {
        SetTrigger(_globalAnimator, ResetTrigger);
        // Gives the animators time to act on the reset before their objects are disabled below.
        yield return new WaitSeconds(ResetSeconds);
        // LaunchLevelUpAnimation refuses to start while this is set.
        _rewardAnimationStarted = false;
        SceneObject.EnableChildren(false);
        foreach (Tween tween in _playingTweens ?? [])
        {
            if (tween.IsPlaying)
                tween.Pause();
            else
                tween.Play();
        }
        ITextCounterAnimation.UnpauseAll();
        EnableUI(false);
        _levelUpAnimationFinishedEvent.Alive?.Invoke();
    }

    private static void SetTrigger(Animator? animator, string trigger)
    {
        if (animator != null)
            animator.SetTrigger(trigger);
    }

    private static bool IsState(int state)
    {
        // Accepts 0 to 3; -1 or 4 is logged and rejected before it can be cast to a step.
        if (state is >= 0 and < StateCount)
            return true;
        Logger.LogError(typeof(LevelUpMessage).FullName, "Could not find level up State : check your anim events");
        return false;
    }
}
