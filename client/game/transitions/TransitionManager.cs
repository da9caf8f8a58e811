using System.Collections;
using Zorvik.Graphics;
using Zorvik.UI;

namespace Transitions;

/// <summary>Shows a loading screen while the mode changes, usually with a fade through black before and after.</summary>
public sealed class TransitionManager : Singleton<TransitionManager>
{
    /// <summary>Real seconds of full black.</summary>
    private const float BlackSeconds = 1f;

    /// <summary>Seconds for fading in again after another component has faded the screen out.</summary>
    private const float ExternalFadeSeconds = 0.5f;

    [Authored]
    internal string _transitionMenuBundlePath = BundlePaths.Transitions;

    [Authored]
    internal TransitionParameters?[] _parameters = [];

    [Authored]
    internal CommonRaceTransitionParameters? _commonRaceParameters;

    [Authored]
    internal TransitionParameters _launchParameters = null!;

    [Authored]
    internal TransitionParameters _defaultParameters = null!;

    [Authored]
    internal float _crossfadeDuration = 1.5f;

    private BundledMenuContainer<UITransitionMenu>? _transitionMenuBundleContainer;
    private GameManager.DunvikGameModes _oldGameMode;
    private TransitionParameters _currentParameters = null!;
    private RoutineEx? _currentTransition;
    private RoutineEx? _currentEnd;
    private GameModeRuntimeData? _runtimeData;
    private bool _duringTransition;
    private bool _waitingForFadeManager;
    private bool _isCoveredExternally;
    private bool _canBeCut;

    // Identifies the current transition, because a fade of an earlier one may still be running.
    private int _transitionNumber;
    private Listeners<Action> _transitionStartedEvent;
    private Listeners<Action> _transitionFinishedEvent;

    /// <summary>Raised after the fade to black, if there is one. From then on, scenes may change.</summary>
    public event Action TransitionStartedEvent
    {
        add => _transitionStartedEvent.Add(value);
        remove => _transitionStartedEvent.Remove(value);
    }

    /// <summary>Raised when the player sees the game again.</summary>
    public event Action TransitionFinishedEvent
    {
        add => _transitionFinishedEvent.Add(value);
        remove => _transitionFinishedEvent.Remove(value);
    }

    public bool IsInTransition => _duringTransition;
    public CommonRaceTransitionParameters? CommonRaceParameters => _commonRaceParameters.Alive;
    public TransitionParameters LaunchParameters => _launchParameters;
    public TransitionParameters DefaultParameters => _defaultParameters;

    /// <summary>The mode to which the transition leads.</summary>
    public GameModeRuntimeData? RuntimeData => _runtimeData;

    /// <summary>Whether screens change with a fade through black instead of immediately.</summary>
    public bool ShouldCrossfade { get; set; } = true;

    /// <summary>Starts a transition and cuts the current one. Returns null if the current transition can't be cut.</summary>
    public RoutineEx? StartTransition(GameModeRuntimeData? runtimeData, bool canBeCut)
    {
        if (_duringTransition)
        {
            if (!_canBeCut)
                return null;
            StopTransition(cut: true);
        }
        _canBeCut = canBeCut;
        _runtimeData = runtimeData;
        _currentParameters = RetrieveCorrectParameters(runtimeData);
        _transitionNumber++;
        RoutineManager.Stop(_currentTransition);
        _currentTransition = RoutineManager.Start(CreateTransition());
        return _currentTransition;
    }

    public RoutineEx? StopTransition(bool cut)
    {
        if (!_duringTransition)
            return null;
        RoutineManager.Stop(_currentEnd);
        _currentEnd = RoutineManager.Start(TerminateTransition(cut));
        return _currentEnd;
    }

    /// <summary>Skips the fades to black of the next transition, so that a short transition isn't entirely black.</summary>
    public void SkipNextFadeToBlack()
    {
        ShouldCrossfade = false;
        TransitionFinishedEvent += FadeFromNowOn;

        void FadeFromNowOn()
        {
            TransitionFinishedEvent -= FadeFromNowOn;
            ShouldCrossfade = true;
        }
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnDestroy()
    {
        RoutineManager.Stop(_currentTransition);
        RoutineManager.Stop(_currentEnd);
        DestroyMenu();
        base.OnDestroy();
    }

    private TransitionParameters RetrieveCorrectParameters(GameModeRuntimeData? runtimeData)
    {
        if (_oldGameMode == GameManager.DunvikGameModes.None)
            return _launchParameters;
        foreach (TransitionParameters? parameters in _parameters)
            if (parameters != null && parameters.GameMode == runtimeData?.ModeType)
                return parameters;
        return _defaultParameters;
    }

    private IEnumerator CreateTransition()
    {
        _duringTransition = true;
        while (IAsyncResourceManager.Instance is not { AreBundleTagsRetrieved: true } || !GraphicsQualityManager.IsReady)
            yield return null;

        var container = new BundledMenuContainer<UITransitionMenu>(Transform.Parent, _transitionMenuBundlePath, OnMenuInstantiated);
        _transitionMenuBundleContainer = container;
        container.LoadMenu();
        if (_oldGameMode != GameManager.DunvikGameModes.None || IAsyncResourceManager.Instance.FullAssetBundlesActivated)
            yield return CrossFadeRoutine(null, destroyMenuOnHalfFade: false);
        Utils.InvokeEach(_transitionStartedEvent.Alive, static handler => handler());
        _oldGameMode =
            _currentParameters.GameMode == GameManager.DunvikGameModes.None ? GameManager.DunvikGameModes.Map : _currentParameters.GameMode;

        // The game continues even if the screen can't be loaded.
        while (container.ContainedMenuEnabled && container.ContainedMenu?.IsEnabled() != true)
            yield return null;
        container.ContainedMenu?.InitializeTransition(_currentParameters);
        if (_isCoveredExternally)
            RoutineManager.Start(EndExternalFade());
    }

    /// <summary>Makes the loading screen visible after another component has faded to black.</summary>
    private static IEnumerator EndExternalFade()
    {
        while (FadeManager.TryGetInstance is { IsFading: true })
            yield return null;
        FadeManager.TryFadeIn(Color.Black, ExternalFadeSeconds, null);
    }

    private void OnMenuInstantiated(UITransitionMenu menu) =>
        MenuContextContainer.Instance.MenuContextManager.PushContext(
            new MenuContext(menu, null, MenuContext.ContextFlags.Modal | MenuContext.ContextFlags.GameDriven)
        );

    private IEnumerator TerminateTransition(bool cut)
    {
        if (_transitionMenuBundleContainer?.ContainedMenu is { } menu)
            yield return menu.TerminateTransition(cut);
        if (!cut)
        {
            yield return CrossFadeRoutine(OnCrossfadeFinished, destroyMenuOnHalfFade: true);
            yield break;
        }
        DestroyMenu();
        OnCrossfadeFinished();
    }

    private void OnCrossfadeFinished()
    {
        _duringTransition = false;
        Utils.InvokeEach(_transitionFinishedEvent.Alive, static handler => handler());
    }

    /// <summary>Starts a fade to black and back. The routine ends when the screen is fully black.</summary>
    private IEnumerator CrossFadeRoutine(Action? onCrossFadeFinished, bool destroyMenuOnHalfFade)
    {
        int number = _transitionNumber;
        if (!ShouldCrossfade)
        {
            OnHalfFade(FadeManager.Result.Success);
            OnFinished(FadeManager.Result.Success);
            yield break;
        }
        _waitingForFadeManager = true;
        FadeManager.TryCrossFade(Color.Black, _crossfadeDuration, BlackSeconds, OnHalfFade, OnFinished);
        while (_waitingForFadeManager)
            yield return null;

        void OnHalfFade(FadeManager.Result result)
        {
            if (number != _transitionNumber)
                return;
            _waitingForFadeManager = false;
            _isCoveredExternally = result == FadeManager.Result.Cut;
            if (destroyMenuOnHalfFade)
                DestroyMenu();
        }

        void OnFinished(FadeManager.Result result)
        {
            if (number == _transitionNumber)
                onCrossFadeFinished?.Invoke();
        }
    }

    private void DestroyMenu()
    {
        _transitionMenuBundleContainer?.Delete();
        _transitionMenuBundleContainer = null;
    }
}
