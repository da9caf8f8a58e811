using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Race;
using Zorvik.UI;
using static Sequencer;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Guides new players. Starts the tutorials, and remembers on the device which are complete.</summary>
public sealed partial class TutorialManager : Singleton<TutorialManager>
{
    public const string TUTORIAL_SAVE_PREFIX = "SL1_Tutorial_";
    public const string TUTORIAL_STEP_SAVE_PREFIX = "SL1_TutorialStep_";
    public const string ONBOARDING_COMPLETE_KEY = "TutorialCompleted";
    public const string IS_IN_ONBOARDING_RACE_KEY = "IsInOnboardingRace";
    public const string LEAGUE_EXPLAINED = "LeagueExplained";
    public const int ONBOARDING_COMPLETE_VALUE = 1;

    /// <summary>The id of the tutorial that asks for the player's name, if the onboarding hasn't asked already.</summary>
    public const int NameTutorialId = 20;

    private const string LogTag = nameof(TutorialManager);

    private static readonly Dictionary<TutorialOperator, Func<float, float, bool>> _operators = new()
    {
        [TutorialOperator.EQUALS] = static (value, goal) => value == goal,
        [TutorialOperator.GREATER] = static (value, goal) => value > goal,
        [TutorialOperator.GREATER_EQUALS] = static (value, goal) => value >= goal,
        [TutorialOperator.LESSER] = static (value, goal) => value < goal,
        [TutorialOperator.LESSER_EQUALS] = static (value, goal) => value <= goal,
        [TutorialOperator.NOT_EQUALS] = static (value, goal) => value != goal,
    };

    [Authored]
    internal TutorialData? _tutorialData;

    /// <summary>Where the game begins while <see cref="ShouldLaunchOnboardingRace"/> returns true.</summary>
    [Authored]
    internal GameStartContext _onBoardingStartContext = new();

    [Authored]
    internal TutorialRaceSelector? _tutorialRaceSelector;

    /// <summary>Covers the screen, except for dialogs, while the player has to wait.</summary>
    [Authored]
    internal Image? _locker;

    private bool _tutoManagerInitialized;
    private bool _needsReset;
    private List<DynamicTutorial> _dynamicTutorials = [];
    private List<DynamicTutorial> _registeredTutorials = [];
    private List<DynamicTutorial> _onBoardingRaceTutos = [];
    private Canvas? _tutorialCanvas;
    private Listeners<SequenceChangedEvent> _sequenceChanged;
    private Listeners<Action<IGameMode>> _gameModeStartedEvent;
    private Listeners<Action<PerformanceSlot>> _equipPartEvent;
    private Listeners<Action> _launchOnBoardingRaceEvent;
    private Listeners<Action> _startExplainLeagueEvent;
    private Listeners<Action> _duelWinSeriesDisplayedEvent;
    private Listeners<Action> _onBoardingTutorialFinishedEvent;
    private Listeners<Action<IndicatorType>> _displayIndicatorEvent;

    /// <summary>Raised when a sequence of the current race, for example its countdown, is pushed, popped, started or stopped.</summary>
    public event SequenceChangedEvent SequenceChanged
    {
        add => _sequenceChanged.Add(value);
        remove => _sequenceChanged.Remove(value);
    }

    public event Action<IGameMode> GameModeStartedEvent
    {
        add => _gameModeStartedEvent.Add(value);
        remove => _gameModeStartedEvent.Remove(value);
    }

    public event Action<PerformanceSlot> EquipPartEvent
    {
        add => _equipPartEvent.Add(value);
        remove => _equipPartEvent.Remove(value);
    }

    public event Action LaunchOnBoardingRaceEvent
    {
        add => _launchOnBoardingRaceEvent.Add(value);
        remove => _launchOnBoardingRaceEvent.Remove(value);
    }

    public event Action StartExplainLeagueEvent
    {
        add => _startExplainLeagueEvent.Add(value);
        remove => _startExplainLeagueEvent.Remove(value);
    }

    public event Action DuelWinSeriesDisplayedEvent
    {
        add => _duelWinSeriesDisplayedEvent.Add(value);
        remove => _duelWinSeriesDisplayedEvent.Remove(value);
    }

    /// <summary>Raised when the backend has confirmed that the onboarding is complete.</summary>
    public event Action OnBoardingTutorialFinishedEvent
    {
        add => _onBoardingTutorialFinishedEvent.Add(value);
        remove => _onBoardingTutorialFinishedEvent.Remove(value);
    }

    /// <summary>Raised when a tutorial shows or hides a part of the HUD.</summary>
    public event Action<IndicatorType> DisplayIndicatorEvent
    {
        add => _displayIndicatorEvent.Add(value);
        remove => _displayIndicatorEvent.Remove(value);
    }

    public GameStartContext OnBoardingStartContext => _onBoardingStartContext;
    public IReadOnlyList<DynamicTutorial> RegisteredTutorials => _registeredTutorials;

    public bool HasActiveTutorial => _registeredTutorials.Exists(static tutorial => tutorial.State == TutorialState.Active);

    /// <summary>Functions that compare a measured value with the goal.</summary>
    public IReadOnlyDictionary<TutorialOperator, Func<float, float, bool>> Operators => _operators;

    /// <summary>Canvas of the tutorial panels.</summary>
    public Canvas? TutorialCanvas
    {
        get
        {
            if (_tutorialCanvas == null)
                _tutorialCanvas = GetComponentInChildren<Canvas>(includeInactive: true);
            return _tutorialCanvas.Alive;
        }
    }

    private static IInitializerGameContext? Initializer => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    public void InitializeTutorialManager()
    {
        if (_tutoManagerInitialized)
            return;
        if (TutorialCanvas is null)
            Logger.LogError(LogTag, "Unable to locate tutorial Canvas");
        LoadTutorials();
        _tutoManagerInitialized = true;
    }

    /// <summary>Registers the tutorials once the player has signed in. Also called after a failed sign-in.</summary>
    public void StartTutorialManager(IPlayerProfile? player, bool isConnected)
    {
        if (_needsReset)
        {
            _needsReset = false;
            ResetManager();
        }
        // Uncover the screen even without a connection, because an error dialog then guides the player.
        DisableLocker();
        if (!isConnected || player is not KivoPlayerProfile kivo)
            return;
        if (Initializer is { } initializer)
            initializer.ConnectionHandler -= StartTutorialManager;
        if (IsPlayerInTutorialLeague() && kivo.ServerMigrationHappened)
        {
            Logger.Log(LogTag, "Profile migration happened !");
            RestartAllTutorials();
        }
        RegisterTutorials();
        if (GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>() is { } errors)
            errors.ErrorEvent += HandleHeavyError;
        CleanTutorialNotifs();
    }

    public void RegisterTutorials()
    {
        foreach (DynamicTutorial tutorial in _dynamicTutorials)
            RegisterTutorial(tutorial);
        // A player who left the game after a tutorial race needn't drive the race again.
        foreach (DynamicTutorial tutorial in _onBoardingRaceTutos.Where(HasRaced).ToArray())
            tutorial.CompleteSequence();
        CheckOnBoardingCompletion();
    }

    /// <summary>
    /// Registers a tutorial, unless the player has completed it. Outside the tutorial league, onboarding tutorials count as completed.
    /// </summary>
    public void RegisterTutorial(DynamicTutorial tutorial)
    {
        if (IsTutorialComplete(tutorial.UniqueID))
            return;
        if (tutorial.IsOnBoardingTutorial && !IsPlayerInTutorialLeague())
        {
            tutorial.CompleteSequence();
            return;
        }
        tutorial.RegisterTutorial();
        if (!_registeredTutorials.Contains(tutorial))
            _registeredTutorials.Add(tutorial);
        // The onboarding is complete when all tutorials with a race are complete.
        if (
            tutorial is { TriggerCondition.ConditionType: TutorialConditionType.OnBoarding, IsOnBoardingTutorial: true }
            && !_onBoardingRaceTutos.Contains(tutorial)
        )
            _onBoardingRaceTutos.Add(tutorial);
    }

    public DynamicTutorial? GetDynamicTutorial(int uniqueID) => _dynamicTutorials.Find(tutorial => tutorial.UniqueID == uniqueID);

    public bool IsTutorialComplete(int uniqueID) => StoredPrefsHelper.HasKey(KeyOf(uniqueID));

    public void ValidateTutorial(DynamicTutorial tutorial)
    {
        StoredPrefsHelper.SetBool(KeyOf(tutorial.UniqueID), true);
        if (tutorial.TriggerCondition?.ConditionType == TutorialConditionType.OnBoarding)
            SetNextOnBoardingRace(tutorial);
        CheckOnBoardingCompletion();
    }

    public void ValidateStep(TutorialSequenceStep step)
    {
        StoredPrefsHelper.SetBool(KeyOfStep(step.UniqueID), true);
        if (
            step.ValidationConditionType == TutorialConditionType.None
            || step is { ValidationConditionType: TutorialConditionType.UserAction, ValidationCondition: not null }
        )
            UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.Confirm);
    }

    /// <summary>Creates a copy of the tutorial's template and starts it.</summary>
    public void InstantiateRuntime(DynamicTutorial tutorial)
    {
        SceneObject copy = EngineObject.Clone(tutorial.RuntimeObject!.SceneObject);
        copy.Transform.SetParent(Transform, keepWorldPlace: false);
        copy.SetActive(true);
        tutorial.SetRuntime(copy.GetComponent<DynamicTutorialRuntime>());
        tutorial.StartTutorialRuntime();
    }

    /// <summary>
    /// Deletes the copies that <see cref="InstantiateRuntime"/> has created. Tutorials that start later get new copies of their templates.
    /// </summary>
    public void ClearRuntimes()
    {
        foreach (DynamicTutorial tutorial in _dynamicTutorials)
            ClearRuntime(tutorial);
    }

    /// <summary>Resets an active tutorial, so that it waits for its trigger again.</summary>
    public void ResetTutorial(DynamicTutorial tutorial)
    {
        tutorial.HidePanels();
        ClearRuntime(tutorial);
        tutorial.ResetTutorial();
    }

    public void RestartAllTutorials()
    {
        foreach (DynamicTutorial tutorial in _dynamicTutorials)
            RestartTutorial(tutorial);
        StoredPrefsHelper.SetBool(IS_IN_ONBOARDING_RACE_KEY, true);
        Preferences.Delete(LEAGUE_EXPLAINED);
    }

    /// <summary>Marks the tutorial and its steps as not completed. An active tutorial continues.</summary>
    public void RestartTutorial(DynamicTutorial tutorial)
    {
        Preferences.Delete(KeyOf(tutorial.UniqueID));
        foreach (TutorialSequenceStep step in tutorial.TutorialSequence)
            Preferences.Delete(KeyOfStep(step.UniqueID));
    }

    public void ResetManager()
    {
        _tutoManagerInitialized = false;
        ClearRuntimes();
        foreach (DynamicTutorial tutorial in _dynamicTutorials)
        {
            tutorial.HidePanels();
            tutorial.Delete();
        }
        _registeredTutorials = [];
        InitializeTutorialManager();
    }

    public void PauseSimulation() => (GameManager.TryGetInstance?.CurrentGameMode as IRaceMode)?.PauseSimulation();

    public void ResumeSimulation() => (GameManager.TryGetInstance?.CurrentGameMode as IRaceMode)?.ResumeSimulation();

    public void TriggerSwitchIndicator(IndicatorType indicator) => _displayIndicatorEvent.Alive?.Invoke(indicator);

    public void EnableLocker() => ShowLocker(true);

    public void DisableLocker() => ShowLocker(false);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        InitializeTutorialManager();
    }

    protected override void OnFirstFrame()
    {
        DisableLocker();
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
        game.GameRestartedEvent += OnGameRestarted;
        if (Initializer is { } initializer)
            initializer.ConnectionHandler += StartTutorialManager;
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < _registeredTutorials.Count; i++)
            _registeredTutorials[i].UpdateTutorial();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
            game.GameRestartedEvent -= OnGameRestarted;
            if (game.GetGameContext<IErrorGameContext>() is { } errors)
                errors.ErrorEvent -= HandleHeavyError;
            if (Initializer is { } initializer)
                initializer.ConnectionHandler -= StartTutorialManager;
        }
        StopWaitingForConnection();
        UnsubscribeFromRace();
        foreach (DynamicTutorial tutorial in _dynamicTutorials)
            tutorial.Delete();
        base.OnDestroy();
    }

    private static bool HasRaced(DynamicTutorial tutorial) =>
        tutorial.TutorialSequence.Any(static step =>
            step.StepType == TutorialStepType.WinOrResetRace && StoredPrefsHelper.HasKey(KeyOfStep(step.UniqueID))
        );

    private static string KeyOf(int tutorialID) => $"{TUTORIAL_SAVE_PREFIX}{tutorialID}";

    private static string KeyOfStep(int stepID) => $"{TUTORIAL_STEP_SAVE_PREFIX}{stepID}";

    private DynamicTutorialData? FindData(DynamicTutorial tutorial) =>
        _tutorialData.Alive?.DynamicTutorials.FirstOrDefault(data => data != null && data.UniqueID == tutorial.UniqueID);

    /// <summary>
    /// Deletes the copy that <see cref="InstantiateRuntime"/> has created, if any, and assigns the template to the tutorial again. Only copies are
    /// children of this object.
    /// </summary>
    private void ClearRuntime(DynamicTutorial tutorial)
    {
        if (tutorial.RuntimeObject is { } runtime && ReferenceEquals(runtime.Transform.Parent, Transform))
            Destroy(runtime.SceneObject);
        tutorial.SetRuntime(FindData(tutorial)?.TutorialRuntime);
    }

    private void ShowLocker(bool isShown)
    {
        if (_locker != null)
            _locker.SceneObject.SetActive(isShown);
    }
}
