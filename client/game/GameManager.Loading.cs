using System.Collections;
using Transitions;
using Zorvik.Core;
using Zorvik.GameManagement;
using Zorvik.Graphics;
using Zorvik.Network;

// Loads the scenes of a game mode, then prepares and starts the mode. A new load replaces the current load.
public sealed partial class GameManager
{
    private const float SecondsBeforeLoading = 1f;
    private const float SecondsBetweenWarnings = 10f;

    private readonly HashSet<object> _endTransitionPreventers = [];
    private IAsyncOperation? _loading;
    private QueuedAsyncOperations? _preStartOperations;
    private bool _gameModePreStartOver;

    private Listeners<Action<IGameMode, QueuedAsyncOperations>> _gameModePreStartOperationsQueued;
    private Listeners<Action<GameModeRuntimeData>> _gameModeLoadingStartedEvent;

    /// <summary>Raised when the mode has listed the operations that must finish before it starts. Handlers may add more.</summary>
    public event Action<IGameMode, QueuedAsyncOperations> GameModePreStartOperationsQueued
    {
        add => _gameModePreStartOperationsQueued.Add(value);
        remove => _gameModePreStartOperationsQueued.Remove(value);
    }

    /// <summary>Raised when the scenes of a mode start loading.</summary>
    public event Action<GameModeRuntimeData> GameModeLoadingStartedEvent
    {
        add => _gameModeLoadingStartedEvent.Add(value);
        remove => _gameModeLoadingStartedEvent.Remove(value);
    }

    private bool IsLoadingGameMode => _loading is { IsDone: false };

    /// <summary>Keeps the loading screen visible until the object is removed again.</summary>
    public void AddEndTransitionPreventer(object preventer) => _endTransitionPreventers.Add(preventer);

    public void RemoveEndTransitionPreventer(object preventer) => _endTransitionPreventers.Remove(preventer);

    private IAsyncOperation TriggerGameModeLoading(GameModeRuntimeData entry, bool unloadCurrentLevels)
    {
        CancelLoading();
        var loading = new IAsyncOperation(null, "Load game mode");
        loading.Enumerator = LoadGameModeRoutine(loading, entry, unloadCurrentLevels);
        _loading = loading;
        loading.Execute();
        return loading;
    }

    /// <summary>Cancels the load. Its routine ends the next time it checks for this.</summary>
    private void CancelLoading()
    {
        _loading = null;
        StopPreparing();
    }

    private void StopPreparing()
    {
        if (_preStartOperations is { IsDone: false })
            RoutineManager.Stop(_preStartOperations._Routine);
        _preStartOperations = null;
    }

    private IEnumerator LoadGameModeRoutine(IAsyncOperation loading, GameModeRuntimeData entry, bool unloadCurrentLevels)
    {
        _gameModePreStartOver = false;
        PrepareLevels(entry, unloadCurrentLevels);
        yield return TransitionManager.TryGetInstance?.StartTransition(entry, canBeCut: true);
        if (IsSuperseded())
            yield break;
        PostStopWaitingGameModes();
        // The menu is always for one player. One player is also the default.
        MultiPlayerMode players = entry.RuntimeData is null or MainMenuData
            ? MultiPlayerMode.SinglePlayer
            : entry.RuntimeData.GetMultiPlayerMode();
        GraphicsQualityManager.TryGetInstance?.SetMultiplayerMode(
            players == MultiPlayerMode.Count ? MultiPlayerMode.SinglePlayer : players
        );
        // The frame rate depends on the number of players.
        PlayerProfile?.PreferencesProfile.UpdateBatteryEconomy();
        if (LevelManager.Instance.IsLevelLoaded(entry.SceneName))
            yield return Unload([entry.SceneName]);
        if (unloadCurrentLevels)
            yield return Unload(GetLoadedLevelNames());
        for (float seconds = 0f; seconds < SecondsBeforeLoading; seconds += Clock.UnscaledFrameTime)
        {
            Scenes.BuildPrepared();
            yield return null;
        }
        if (IsSuperseded())
            yield break;

        yield return LoadAndStart(entry, IsSuperseded);
        if (IsSuperseded())
            yield break;

        if (TransitionManager.TryGetInstance is { IsInTransition: true } transitions)
        {
            yield return RoutineTools.CustomWhile(
                () => _endTransitionPreventers.Count > 0 && !IsSuperseded(),
                nameof(GameManager),
                "Waiting to be allowed to end transition...",
                SecondsBetweenWarnings
            );
            if (IsSuperseded())
                yield break;
            yield return transitions.StopTransition(cut: false);
        }
        GarbageUtility.ReleaseMemory();

        bool IsSuperseded() => !ReferenceEquals(_loading, loading);
    }

    private IEnumerator LoadAndStart(GameModeRuntimeData entry, Func<bool> isSuperseded)
    {
        LoadingFrameRate.Begin(entry);
        try
        {
            IAsyncOperation levels = SceneManager.Instance.LoadLevelWithDependencies(entry.SceneName, entry.Rule?.AttachedScenes);
            _wantedGameLoopState = GameLoopState.LevelLoading;
            Utils.InvokeEach(_gameModeLoadingStartedEvent.Alive, handler => handler(entry));
            while (!levels.IsDone)
                yield return null;
            if (isSuperseded())
                yield break;
            EventSystemCleaner.CleanCurrentInputModule();
            EventSystemCleaner.CleanEventSystem();
            yield return null;
            if (isSuperseded())
                yield break;

            if (!LevelManager.Instance.IsLevelLoaded(entry.SceneName))
                GiveUp();
            else if (CurrentGameMode is null)
                RestoreGameMode(entry);
            while (!IsPreStartOver() || SceneManager.Instance.IsLoadingLevels)
            {
                yield return null;
                if (isSuperseded())
                    yield break;
            }
            StartCurrentGameMode();
        }
        finally
        {
            LoadingFrameRate.End(entry);
        }
    }

    /// <summary>
    /// Starts reading the files of the new scenes while the screen fades out. Their objects are created later, when the screen is black.
    /// </summary>
    private static void PrepareLevels(GameModeRuntimeData entry, bool unloadCurrentLevels)
    {
        LevelManager levels = LevelManager.Instance;
        levels.DiscardPrepared();
        // The number of players is only set after the fade, so the scene's variant isn't known yet.
        levels.PrepareLevel(entry.RawSceneName);
        foreach (string attached in entry.Rule?.AttachedScenes ?? [])
            if (unloadCurrentLevels || !levels.IsLevelLoaded(attached))
                levels.PrepareLevel(attached);
    }

    private static List<string> GetLoadedLevelNames() =>
        LevelManager
            .Instance.GetLoadedLevels()
            .Where(static level => level.Status == LevelStatus.Loaded && level.Name != SceneNames.StartLevel)
            .Select(static level => level.Name)
            .ToList();

    private static IEnumerator Unload(List<string> levels)
    {
        if (levels.Count == 0)
            yield break;
        IAsyncOperation unloading = SceneManager.Instance.LoadLevelsAdditive([], levels);
        while (!unloading.IsDone)
            yield return null;
    }

    /// <summary>Called when a level's status changes. Prepares the mode as soon as all its parts are loaded.</summary>
    private void OnLevelStatusChanged(Level level)
    {
        if (_currentGameLoopState == GameLoopState.PreStart || level.Status != LevelStatus.Loaded)
            return;
        if (_currentGameModeRuntimeData is not null)
            return;
        if (!_stackedGameModes.TryPeek(out GameModeRuntimeData? entry))
        {
            Logger.LogError(nameof(GameManager), "_currentGameModeRuntimeData is null");
            Logger.LogError(nameof(GameManager), "_stackedGameModes.Count == 0");
            return;
        }
        // A level from an abandoned load may still arrive.
        if (!entry.SceneNames.Contains(level.Name))
            return;
        // Don't prepare a mode whose own scene couldn't be loaded. For example, a race without its circuit would wait forever.
        if (LevelManager.Instance.GetLevel(entry.SceneName) is { Status: LevelStatus.LoadingFailed })
            return;
        FindModeAndSettings(entry, level.RootSceneObject);
        if (IsValid(entry))
            PreStart(entry);
        else
            Logger.LogWarning(nameof(GameManager), "Runtime Data is not Valid.");
    }

    private void RestoreGameMode(GameModeRuntimeData entry)
    {
        if (IsValid(entry) || TryRestoreRuntimeGameMode(entry))
        {
            Logger.LogWarning(nameof(GameManager), "Restore game mode succeed -> continue");
            PreStart(entry);
            return;
        }
        Logger.LogWarning(nameof(GameManager), "Try restore game mode failed");
        GiveUp();
    }

    /// <summary>Stops the mode and reports an error. Called when a part of the mode is missing.</summary>
    private void GiveUp()
    {
        StopPreparing();
        StopCurrentGameMode();
        _wantedGameLoopState = GameLoopState.InGame;
        FailPreStart();
    }

    private bool TryRestoreRuntimeGameMode(GameModeRuntimeData entry)
    {
        Log.Warning(
            "[GameManager] Calling TryRestoreRuntimeGameMode means that something went wrong during loading / enabling of game "
                + "mode "
                + entry.ModeType
        );
        Log.Warning("[GameManager] Idea: Game Mode requires a Common scene to link on GameManager Settings ?");
        foreach (string scene in entry.SceneNames)
        {
            FindModeAndSettings(entry, LevelManager.Instance.GetLevel(scene)?.RootSceneObject);
            if (IsValid(entry))
                return true;
        }
        return false;
    }

    private void PreStart(GameModeRuntimeData entry)
    {
        _currentGameModeRuntimeData = entry;
        IGameMode mode = entry.RuntimeGameMode!;
        var operations = new QueuedAsyncOperations { Name = "Load GameMode " + mode.GetType().Name };
        try
        {
            mode.PreStartGameMode(entry, ref operations);
            Utils.InvokeEach(_gameModePreStartOperationsQueued.Alive, handler => handler(mode, operations));
        }
        catch (Exception error)
        {
            Log.Exception(error, mode);
            FailPreStart();
            return;
        }
        if (operations.OperationCount == 0)
        {
            _gameModePreStartOver = true;
            return;
        }
        _preStartOperations = operations;
        operations.Execute();
    }

    private bool IsPreStartOver()
    {
        if (_gameModePreStartOver || _preStartOperations is not { IsDone: true } operations)
            return _gameModePreStartOver;
        if (operations.IsSuccessFull)
            _gameModePreStartOver = true;
        else
            FailPreStart();
        return true;
    }

    /// <summary>
    /// Reports that the preparation of the mode has failed. Loading continues, so that the player can see the error and return to the menu.
    /// </summary>
    private void FailPreStart()
    {
        _gameModePreStartOver = true;
        GetGameContext<IErrorGameContext>()?.RaiseError(NetworkError.NetworkErrorType.CodeExceptionError, replaceIfAny: false);
    }

    private void StartCurrentGameMode()
    {
        if (CurrentGameMode is not { } mode)
        {
            Logger.LogWarning(nameof(GameManager), "No game mode");
            return;
        }
        _wantedGameLoopState = GameLoopState.InGame;
        try
        {
            mode.StartGameMode();
        }
        catch (Exception error)
        {
            Log.Exception(error, mode);
        }
        Utils.InvokeEach(_gameModeStarted.Alive, handler => handler(mode));
    }
}
