using System.Globalization;
using GameSettings;
using SocialGameplay;
using Transitions;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>Celebrates a new level in several full-screen steps, which the player can skip.</summary>
public sealed partial class LevelUpMessage : IMenu
{
    /// <summary>The steps. Animations use these values.</summary>
    public enum LevelUpUIState
    {
        LevelUp = 0,
        NewStuff = 1,
        Gold = 2,
        Close = 3,
    }

    private const int StateCount = 4;
    private const string SkipTrigger = "Skip";
    private const string NextTrigger = "Next";
    private const string ResetTrigger = "Reset";
    private const string NoGoldParameter = "NoGold";

    /// <summary>Seconds until the animations have returned to their initial state.</summary>
    private const float ResetSeconds = 0.1f;

    private static Listeners<Action> _levelUpAnimationStartedEvent;
    private static Listeners<Action> _levelUpAnimationFinishedEvent;
    private static Listeners<Action> _levelUpLevelShowedEvent;
    private static Listeners<Action<LevelUpUIState>> _levelUpAnimationChangedEvent;
    private static Listeners<Action<LevelUpUIState>> _levelUpUIButtonsShownEvent;

    [Authored]
    internal Label _level = null!;

    [Authored]
    internal SceneObject _skipButton = null!;

    /// <summary>Controls the order of the steps. Each of the other animators controls one step or the background.</summary>
    [Authored]
    internal Animator? _globalAnimator;

    [Authored]
    internal Animator? _levelAnimator;

    [Authored]
    internal Animator? _goldAnimator;

    [Authored]
    internal Animator? _newStuffAnimator;

    [Authored]
    internal Animator? _rootBkgAnimator;

    /// <summary>Tag of the states in which new content is still appearing.</summary>
    [Authored]
    internal string _introAnimTag = "Intro";

    [Authored]
    internal TextCounter? _rewardButtonCounter; // Only tests use it.

    [Authored]
    internal TextCounterTransfertAnimation? _rewardTransfertAnim;

    [Authored]
    internal LevelUpNewStuffPanel? _newStuffPanel;

    [Authored]
    internal AnimationEventCatcher? _uiStateEventCatcher;

    [Authored]
    internal AnimationEventCatcher? _uiNewBuildingEventCatcher;

    [Authored]
    internal AnimationEventCatcher? _uiGoldEventCatcher;

    [Authored]
    internal UiRect? _sharePanel;

    [Authored]
    internal Button? _shareButton;

    /// <summary>The gold that the reward button still grants.</summary>
    internal int _accumulatedReward;

    /// <summary>Tweens that are paused while the message is shown. Never set at present.</summary>
    internal List<Tween>? _playingTweens;

    /// <summary>Shown while the player connects to share the level. Removed with the message. Never set at present.</summary>
    internal AsyncOperationWaiting? _shareConnectionWaiter;

    private bool _rewardAnimationStarted;
    private bool _isMusicPushed;
    private int _newLevel;
    private SoundGroup? _mixer;
    private SoundClip? _music;
    private LevelUpUIState _currentState;

    static LevelUpMessage() =>
        GameLoop.Ended += static () =>
        {
            ClearEvents();
            _levelUpLevelShowedEvent = default;
        };

    public static event Action LevelUpAnimationStartedEvent
    {
        add => _levelUpAnimationStartedEvent.Add(value);
        remove => _levelUpAnimationStartedEvent.Remove(value);
    }

    public static event Action LevelUpAnimationFinishedEvent
    {
        add => _levelUpAnimationFinishedEvent.Add(value);
        remove => _levelUpAnimationFinishedEvent.Remove(value);
    }

    /// <summary>Raised with each step that is reached.</summary>
    public static event Action<LevelUpUIState> LevelUpAnimationChangedEvent
    {
        add => _levelUpAnimationChangedEvent.Add(value);
        remove => _levelUpAnimationChangedEvent.Remove(value);
    }

    /// <summary>Raised with the step whose buttons can now be pressed.</summary>
    public static event Action<LevelUpUIState> LevelUpUIButtonsShownEvent
    {
        add => _levelUpUIButtonsShownEvent.Add(value);
        remove => _levelUpUIButtonsShownEvent.Remove(value);
    }

    public static event Action LevelUpLevelShowedEvent
    {
        add => _levelUpLevelShowedEvent.Add(value);
        remove => _levelUpLevelShowedEvent.Remove(value);
    }

    public SceneObject SkipButton => _skipButton;
    public Animator? GlobalAnimator => _globalAnimator;
    public Animator? LevelAnimator => _levelAnimator;
    public TextCounter? RewardButtonCounter => _rewardButtonCounter;
    public LevelUpNewStuffPanel? NewStuffPanel => _newStuffPanel;

    private bool IsIntroPlaying
    {
        get
        {
            if (_newStuffAnimator == null)
                return false;
            if (_newStuffAnimator.GetCurrentState(0).IsTag(_introAnimTag))
                return true;
            return _newStuffAnimator.IsInTransition(0) && _newStuffAnimator.GetNextState(0).IsTag(_introAnimTag);
        }
    }

    /// <summary>Starts the message, after the current transition if there is one.</summary>
    public void Initialize(int level, SoundGroup? mixer, SoundClip? music)
    {
        _mixer = mixer;
        _music = music;
        _newLevel = level;
        _skipButton.SetActive(true);
        if (_globalAnimator is { IsInitialized: true } animator)
            animator.SetBool(NoGoldParameter, false);
        if (_uiStateEventCatcher != null)
            _uiStateEventCatcher.AnimationEvent += OnAnimChangedState;
        if (_sharePanel != null)
        {
            _sharePanel.SceneObject.SetActive(
                IncentivizationManager.TryGetInstance is not { } incentives
                    || incentives.SetupIncentiveButton(_shareButton, IncentiveContext.LevelUp, null, null)
            );
        }
        if (TransitionManager.TryGetInstance is { IsInTransition: true } transitions)
        {
            SceneObject.EnableChildren(false);
            transitions.TransitionFinishedEvent += OnTransitionFinished;
        }
        else
            LaunchLevelUpAnimation(level);
    }

    /// <summary>
    /// Shows the message. Then throws a <see cref="PurchaseKivoReworkException"/>; the caller has to catch it and call <see cref="SkipGoldStep"/>.
    /// </summary>
    public void LaunchLevelUpAnimation(int level)
    {
        if (_rewardAnimationStarted)
        {
            Logger.LogWarning(nameof(LevelUpMessage), "OnLevelUp called during the animation. That should not happen, and is not handled.");
            return;
        }
        _level.Text = level.ToString(CultureInfo.InvariantCulture);
        SceneObject.EnableChildren(true);
        if (_music != null && MusicManager.TryGetInstance is { } music)
        {
            music.PushMusic(_music, shouldLoop: true, _mixer);
            _isMusicPushed = true;
        }
        AccumulateRewards();
        _levelUpAnimationStartedEvent.Alive?.Invoke();
    }

    /// <summary>
    /// Always throws, because this message has no rewards to grant. The backend grants the rewards of a new level, and another window shows them.
    /// </summary>
    public void AccumulateRewards() => throw new PurchaseKivoReworkException();

    /// <summary>Leaves out the step that grants gold.</summary>
    public void SkipGoldStep() => _globalAnimator?.SetBool(NoGoldParameter, true);

    public override void FadeOut(bool destroyAfterFade)
    {
        EndMusic();
        base.FadeOut(destroyAfterFade);
    }

    public override void EnableUI(bool enable)
    {
        // The animations control the visibility.
        _enabled = enable;
        if (enable)
            OnFocusEnter();
        else
            OnFocusExit();
        TriggerMenuShownEvent();
    }

    public override SceneObject? GetFirstSelectable()
    {
        Animator? step = _currentState switch
        {
            LevelUpUIState.Gold => _goldAnimator,
            LevelUpUIState.NewStuff => _newStuffAnimator,
            _ => null,
        };
        if (
            step != null
            && step.SceneObject.ActiveInHierarchy
            && step.GetComponentInChildren<Selectable>(includeInactive: true) is { SceneObject: { ActiveSelf: true } first }
        )
            return first;
        return _skipButton.Alive ?? base.GetFirstSelectable();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_uiStateEventCatcher != null)
            _uiStateEventCatcher.AnimationEvent += OnAnimChangedState;
        if (_uiNewBuildingEventCatcher != null)
            _uiNewBuildingEventCatcher.AnimationEvent += OnButtonsShown;
        if (_uiGoldEventCatcher != null)
            _uiGoldEventCatcher.AnimationEvent += OnButtonsShown;
    }

    protected override void OnDestroy()
    {
        if (TransitionManager.TryGetInstance is { } transitions)
            transitions.TransitionFinishedEvent -= OnTransitionFinished;
        base.OnDestroy();
        if (_rewardTransfertAnim != null)
            _rewardTransfertAnim.AnimationFinishedEvent -= OnTransfertFinished;
        if (_uiStateEventCatcher != null)
            _uiStateEventCatcher.AnimationEvent -= OnAnimChangedState;
        if (_uiNewBuildingEventCatcher != null)
            _uiNewBuildingEventCatcher.AnimationEvent -= OnButtonsShown;
        if (_uiGoldEventCatcher != null)
            _uiGoldEventCatcher.AnimationEvent -= OnButtonsShown;
        if (_shareConnectionWaiter is { } waiter)
            AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(waiter);
        _mixer = null;
        _music = null;
        _playingTweens = null;
        _shareConnectionWaiter = null;
        ClearEvents();
        IncentivizationManager.TryGetInstance?.ReleaseIncentiveButton(_shareButton);
    }

    private static void ClearEvents()
    {
        _levelUpAnimationStartedEvent = default;
        _levelUpAnimationFinishedEvent = default;
        _levelUpAnimationChangedEvent = default;
        _levelUpUIButtonsShownEvent = default;
    }

    private void EndMusic()
    {
        if (_isMusicPushed)
            MusicManager.TryGetInstance?.PopMusic();
        _isMusicPushed = false;
    }

    private void OnTransitionFinished()
    {
        if (TransitionManager.TryGetInstance is { } transitions)
            transitions.TransitionFinishedEvent -= OnTransitionFinished;
        int level = _newLevel;
        _newLevel = 0;
        try
        {
            LaunchLevelUpAnimation(level);
        }
        catch (PurchaseKivoReworkException)
        {
            // The message has no gold to grant. Catch the exception, so that the other listeners of the event are still called.
            SkipGoldStep();
        }
    }
}
