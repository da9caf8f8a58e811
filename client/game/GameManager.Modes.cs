using Zorvik.Savegame;

// The stack of modes. Only the top mode runs. The modes below wait until the top mode ends.
public sealed partial class GameManager
{
    public enum DunvikGameModes : byte
    {
        None = 0,
        SavegameExplanatory = 4,
        MainMenu = 10,
        DeduzazovudIrad = 20,
        VehicleDealer = 30,
        TimeAttack = 40,
        RaceDebug = 42,
        Checkpoint = 43,
        Derby = 45,
        Duel = 46,
        GrandPrix = 47,
        WayDataBaking = 48,
        Single = 49,
        Map = 50,
        SegmentQualifying = 51,
        SegmentRaceStart = 52,
        SegmentPitStop = 53,
        SegmentRaceStop = 54,
        Sandbox = 100,
        EULA = 101,
    }

    internal readonly Stack<GameModeRuntimeData> _stackedGameModes = [];
    private readonly List<IGameMode> _stoppedGameModesWaitingPostStop = [];

    // The entry whose mode is being prepared or running.
    private GameModeRuntimeData? _currentGameModeRuntimeData;
    private DunvikGameModes _oldGameModeType;

    private Listeners<Action<IGameMode>> _gameModeStarted;
    private Listeners<Action<IGameMode>> _gameModeStopped;
    private Listeners<Action> _gameRestartedEvent;

    public event Action<IGameMode> GameModeStarted
    {
        add => _gameModeStarted.Add(value);
        remove => _gameModeStarted.Remove(value);
    }

    /// <summary>Raised when a mode has stopped, before the stack of modes changes.</summary>
    public event Action<IGameMode> GameModeStopped
    {
        add => _gameModeStopped.Add(value);
        remove => _gameModeStopped.Remove(value);
    }

    public event Action GameRestartedEvent
    {
        add => _gameRestartedEvent.Add(value);
        remove => _gameRestartedEvent.Remove(value);
    }

    /// <summary>The mode that is being prepared or running. Null while its scenes are loading.</summary>
    public IGameMode? CurrentGameMode => _currentGameModeRuntimeData?.RuntimeGameMode;
    public DunvikGameModes CurrentGameModeType => _currentGameModeRuntimeData?.ModeType ?? DunvikGameModes.None;
    public DunvikGameModes TopGameModeType => _stackedGameModes.TryPeek(out GameModeRuntimeData? top) ? top.ModeType : DunvikGameModes.None;

    /// <summary>The mode that was stopped last.</summary>
    public DunvikGameModes OldGameModeType => _oldGameModeType;

    /// <summary>The modes on the stack, top first.</summary>
    public GameModeRuntimeData[] StackedGameModes => [.. _stackedGameModes];

    public static bool IsGameModeRace(DunvikGameModes mode) =>
        mode
            is DunvikGameModes.TimeAttack
                or DunvikGameModes.RaceDebug
                or DunvikGameModes.Checkpoint
                or DunvikGameModes.Derby
                or DunvikGameModes.Duel
                or DunvikGameModes.GrandPrix
                or DunvikGameModes.Single;

    public GameModeRuntimeData? GetStackedGameModeOfType(DunvikGameModes modeType)
    {
        foreach (GameModeRuntimeData entry in _stackedGameModes)
            if (entry.ModeType == modeType)
                return entry;
        return null;
    }

    /// <summary>
    /// Starts loading a mode and returns the loading operation. While saving isn't allowed, loads the explanation of automatic saving instead.
    /// </summary>
    public IAsyncOperation PushGameMode(
        string rawSceneName,
        DunvikGameModes wantedModeType,
        IGameModeData? gameModeData = null,
        bool unloadCurrentLevels = false
    )
    {
        StopCurrentGameMode();
        if (!Savegame.GetAuthorizeSave())
        {
            rawSceneName = SceneNames.SavegameExplanatory;
            wantedModeType = DunvikGameModes.SavegameExplanatory;
            gameModeData = null;
            unloadCurrentLevels = false;
        }
        var entry = new GameModeRuntimeData(rawSceneName, wantedModeType, gameModeData);
        _stackedGameModes.Push(entry);
        return TriggerGameModeLoading(entry, unloadCurrentLevels);
    }

    /// <summary>Replaces the current mode with another one.</summary>
    public void ReplaceGameMode(string rawSceneName, DunvikGameModes wantedModeType, IGameModeData? gameModeData = null)
    {
        DunvikGameModes replaced = CurrentGameModeType;
        if (_stackedGameModes.Count > 0)
        {
            StopCurrentGameMode();
            RemoveTop();
        }
        PushGameMode(rawSceneName, wantedModeType, gameModeData, unloadCurrentLevels: wantedModeType == replaced);
    }

    /// <summary>Returns to the mode below, or from the last mode to the start of the game.</summary>
    public void PopCurrentGameMode()
    {
        if (_stackedGameModes.Count > 0)
        {
            StopCurrentGameMode();
            RemoveTop();
            if (_stackedGameModes.TryPeek(out GameModeRuntimeData? below))
            {
                TriggerGameModeLoading(below, unloadCurrentLevels: false);
                return;
            }
            Log.Warning("pop current game mode, and no game mode on stack ! push default game mode");
        }
        PushStartContext();
    }

    /// <summary>Ends all modes. The game loop then starts again.</summary>
    public void PopAllModes()
    {
        if (_currentGameLoopState == GameLoopState.PreStart)
        {
            Log.Error("[GameManager] Cannot Pop All Modes if we're still in PreStart !");
            return;
        }
        StopCurrentGameMode();
        PostStopWaitingGameModes();
        CancelLoading();
        while (_stackedGameModes.Count > 0)
            RemoveTop();
        _wantedGameLoopState = GameLoopState.PreStart;
        _pauseCount = 0;
    }

    /// <summary>Returns to a mode further down the stack. Pushes the mode again if it is missing or has new data.</summary>
    public void PopToSpecificMode(string rawSceneName, DunvikGameModes wantedModeType, IGameModeData? gameModeData = null)
    {
        bool reload = _currentGameModeRuntimeData is not null && CurrentGameModeType == wantedModeType;
        bool needsNewEntry = false;
        if (_stackedGameModes.Count > 0)
            StopCurrentGameMode();
        while (_stackedGameModes.TryPeek(out GameModeRuntimeData? top))
        {
            if (top.ModeType != wantedModeType)
            {
                RemoveTop();
                continue;
            }
            needsNewEntry = gameModeData is not null;
            if (needsNewEntry)
                RemoveTop();
            break;
        }
        if (needsNewEntry || _stackedGameModes.Count == 0)
            PushGameMode(rawSceneName, wantedModeType, gameModeData, reload);
        else
            TriggerGameModeLoading(_stackedGameModes.Peek(), unloadCurrentLevels: false);
    }

    public void ClearAllGameModes()
    {
        if (_currentGameLoopState != GameLoopState.PreStart)
            PopAllModes();
        else
            PopCurrentGameMode();
    }

    /// <summary>Returns to the start of the game.</summary>
    public void RestartGame()
    {
        GameStartContext start = EvaluateStartContext();
        PopToSpecificMode(start.StartScene, start.StartMode);
        _gameRestartedEvent.Alive?.Invoke();
    }

    /// <summary>Pushes the first mode. If <see cref="SceneManager.EditorStartLevel"/> is set, loads that level instead.</summary>
    public void PushCorrectGameMode()
    {
        if (SceneManager.EditorStartLevel.Length == 0)
        {
            PushStartContext();
            return;
        }
        SceneManager.Instance.LoadLevel(SceneManager.EditorStartLevel);
        _wantedGameLoopState = GameLoopState.LevelLoading;
    }

    private GameStartContext EvaluateStartContext() =>
        _gameStartContextSelector != null ? _gameStartContextSelector.EvaluateStartContext() : new GameStartContext();

    private void PushStartContext()
    {
        GameStartContext start = EvaluateStartContext();
        PushGameMode(start.StartScene, start.StartMode);
    }

    /// <summary>Stops the mode, but keeps its entry on the stack. A mode that is still being prepared is abandoned.</summary>
    private void StopCurrentGameMode()
    {
        if (_currentGameModeRuntimeData is { RuntimeGameMode: { CurrentState: IGameMode.State.PreStart } unfinished } left)
        {
            StopPreparing();
            try
            {
                unfinished.AbandonGameMode();
            }
            catch (Exception error)
            {
                Log.Exception(error, unfinished);
            }
            left.RuntimeGameMode = null;
        }
        if (_currentGameModeRuntimeData is { RuntimeGameMode: { CurrentState: IGameMode.State.Active } mode } entry)
        {
            try
            {
                mode.StopGameMode();
            }
            catch (Exception error)
            {
                Log.Exception(error, mode);
            }
            _stoppedGameModesWaitingPostStop.Add(mode);
            Utils.InvokeEach(_gameModeStopped.Alive, handler => handler(mode));
            _oldGameModeType = entry.ModeType;
            entry.RuntimeGameMode = null;
        }
        _currentGameModeRuntimeData = null;
    }

    private void PostStopWaitingGameModes()
    {
        while (_stoppedGameModesWaitingPostStop.Count > 0)
        {
            IGameMode mode = _stoppedGameModesWaitingPostStop[0];
            _stoppedGameModesWaitingPostStop.RemoveAt(0);
            try
            {
                if (mode != null)
                    mode.PostStopGameMode();
            }
            catch (Exception error)
            {
                Log.Exception(error, mode);
            }
        }
    }

    private void RemoveTop() => _stackedGameModes.Pop().Delete();
}
