using Zorvik.Vehicle;

namespace Zorvik.UI;

/// <summary>Gives the focus to the race's HUD, or to the pause menu during a pause. The pause menu is only loaded during a pause.</summary>
public sealed class RaceUIFlowManager : BaseUIFlowManager<MenuContextManager>
{
    /// <summary>The game's content doesn't set this.</summary>
    [Authored]
    internal UIHeaderMenu? _headerHandler;

    private readonly List<Type> _allowedSequencesForPause = [];
    private BundledMenuContainer<UIPauseMenu>? _pauseMenuUIContainer;
    private PauseUIMenuContext? _pauseContext;
    private HeaderUIMenuContext? _headerContext;
    private CinematicIntroUIMenuContext? _introMenuContext;

    public UIHeaderMenu? HeaderHandler
    {
        get => _headerHandler.Alive;
        set => _headerHandler = value;
    }

    public BundledMenuContainer<UIPauseMenu>? PauseMenuUIContainer => _pauseMenuUIContainer;

    private static IRaceMode? Race => GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;

    /// <summary>Allows pausing in another sequence, in addition to the countdown and the race itself.</summary>
    public void AddAllowedSequenceForPause(Type sequenceType)
    {
        if (!_allowedSequencesForPause.Contains(sequenceType))
            _allowedSequencesForPause.Add(sequenceType);
    }

    public void RemoveAllowedSequenceForPause(Type sequenceType) => _allowedSequencesForPause.Remove(sequenceType);

    public bool IsSequenceAllowedForPause(ISequence? currentSequence) =>
        currentSequence is IRunSequence or IIntroSequence
        || (currentSequence is not null && _allowedSequencesForPause.Exists(type => type.IsInstanceOfType(currentSequence)));

    /// <summary>Creates the menu contexts of the race. Called once when the race's level has started.</summary>
    public override void PushFirstLevelContexts()
    {
        GameManager game = GameManager.Instance;
        game.LoopStateChangedEvent -= OnRaceModeChanged;
        if (Race is not { } race)
            return;
        _gameMode = race;
        MenuContextContainer.Instance.MenuContextManager = _menuContextManager = new MenuContextManager();
        _pauseContext = new PauseUIMenuContext(_pauseMenuUIContainer!.ContainedMenu, null);
        _menuContextManager.PushFirstLevelContext(_pauseContext, null);
        if (HeaderHandler is { } header)
        {
            _headerContext = new HeaderUIMenuContext(header, null);
            _menuContextManager.PushFirstLevelContext(_headerContext, null);
        }
        if (race.MainRacer?.View?.RaceHud is { } display)
            _menuContextManager.PushFirstLevelContext(new RaceUIMenuContext(display, null), null);
        base.PushFirstLevelContexts();
    }

    protected override void OnWake()
    {
        _pauseMenuUIContainer = new BundledMenuContainer<UIPauseMenu>(Transform.Parent, BundlePaths.PauseMenu);
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.LoopStateChangedEvent += OnRaceModeChanged;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.LoopStateChangedEvent -= OnRaceModeChanged;
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
            game.GamePausedEvent -= OnGamePaused;
        }
        _introMenuContext?.Leave();
        _headerContext?.Leave();
        _pauseContext?.Leave();
        _pauseMenuUIContainer?.Delete();
        _introMenuContext = null;
        _headerContext = null;
        _pauseContext = null;
        _pauseMenuUIContainer = null;
        _menuContextManager = null;
        _gameMode = null;
        _headerHandler = null;
        base.OnDestroy();
    }

    private void OnRaceModeChanged(GameManager.GameLoopState oldState, GameManager.GameLoopState currentState)
    {
        if (currentState == GameManager.GameLoopState.Running && EventSystem.Current is not null && Race is not null)
            PushFirstLevelContexts();
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not IRaceMode race)
            return;
        GameManager.Instance.GamePausedEvent += OnGamePaused;
        race.CinematicStartedEvent += OnCinematicStarted;
        race.RaceFinishedEvent += OnRaceFinished;
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        if (mode is not IRaceMode race)
            return;
        GameManager.Instance.GamePausedEvent -= OnGamePaused;
        race.CinematicStartedEvent -= OnCinematicStarted;
        race.RaceFinishedEvent -= OnRaceFinished;
    }

    private void OnCinematicStarted(bool started)
    {
        if (Race?.GetSequence(RaceModeSequence.CinematicIntro) is not ICinematicIntroSequence film)
            return;
        _introMenuContext?.Leave();
        _introMenuContext = started ? new CinematicIntroUIMenuContext(film.SkipButton, film, null) : null;
        if (_introMenuContext is { } context)
            MenuContextContainer.Instance.MenuContextManager.PushContext(context);
    }

    private void OnGamePaused(bool pause)
    {
        if (!pause)
        {
            UnloadPauseMenu();
            return;
        }
        if (Race is not { UsePauseMenuOnPause: true } race)
            return;
        if (
            !IsSequenceAllowedForPause(race.Sequencer?.CurrentSequence)
            || race.GameStatus == RaceModeGameStatus.Replay
            || VehicleManager.Instance.IsRewinding
        )
        {
            Log.Warning("[RaceUIFlowManager] Resume because the pause can be activated but the menu not loaded");
            GameManager.Instance.ResumeGame();
            return;
        }
        if (_pauseContext is { } context)
            _menuContextManager!.GoToBranchContainingContext(context, ignoreModal: true);
        if (_pauseMenuUIContainer!.ContainedMenu is { } menu)
            menu.Show();
        else if (!_pauseMenuUIContainer.ContainedMenuEnabled)
            _pauseMenuUIContainer.LoadMenu();
    }

    private void OnRaceFinished(FinishState state) => UnloadPauseMenu();

    private void UnloadPauseMenu()
    {
        if (_pauseMenuUIContainer is not { ContainedMenuEnabled: true } container)
            return;
        _pauseContext?.ClearMenu();
        container.UnloadMenu(fade: false);
    }
}
