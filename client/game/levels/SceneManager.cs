using System.Collections;

/// <summary>Loads and unloads levels in batches. The levels of a batch are activated together at its end.</summary>
public sealed class SceneManager : Singleton<SceneManager>
{
    public delegate void LevelsLoadedEvent();

    [Authored]
    internal List<string> _dependantLevels = [];

    // The loaded levels in the order of loading.
    private readonly List<string> _currentLevels = [];
    private LevelsLoadedEvent? _levelsLoadedEvent;
    private int _loadCounter;

    /// <summary>A level to open instead of the game's first mode, for level designers.</summary>
    public static string EditorStartLevel { get; set; } = "";

    /// <summary>Levels that the game loads at start-up.</summary>
    public List<string> DependantLevels => _dependantLevels;

    public bool IsLoadingLevels => _loadCounter != 0;

    /// <summary>Raised at the end of each batch. Handlers that are added twice are called twice.</summary>
    public event LevelsLoadedEvent LevelsLoaded
    {
        add => _levelsLoadedEvent += value;
        remove => _levelsLoadedEvent -= value;
    }

    public IAsyncOperation LoadLevel(string levelName) => LoadLevelWithDependencies(levelName, null);

    /// <summary>Loads these levels, and unloads the other levels that this class has loaded.</summary>
    public IAsyncOperation LoadLevelWithDependencies(string levelName, List<string>? levelDependencies) =>
        Execute(LoadWithDependencies(levelName, levelDependencies));

    public IAsyncOperation LoadLevelsAdditive(List<string> loadLevels, List<string> unloadLevels) =>
        Execute(LoadAdditive(loadLevels, unloadLevels));

    /// <summary>Loads and unloads levels without waiting for a running batch.</summary>
    public IAsyncOperation InternalLoadLevels(List<string> loadLevels, List<string> unloadLevels) =>
        Execute(RunBatch(loadLevels, unloadLevels));

    /// <summary>Calls a method by name on everything in the loaded levels.</summary>
    /// <param name="includeInactive">Whether to include inactive objects.</param>
    public void BroadcastWholeScene(string methodName, bool includeInactive)
    {
        foreach (Level level in LevelManager.Instance.GetLoadedLevels())
            if (level.RootSceneObject is { } root && root != null)
                root.SendMessageRecursive(methodName, includeInactive);
    }

    protected override void OnFirstFrame()
    {
        // This object is the root of the start level. Register the level if `LevelManager` hasn't loaded it, as in tests.
        if (LevelManager.Instance.GetLevel(Name) is null)
            LevelManager.Instance._AddLoadedLevel(SceneObject);
        LoadLevelsAdditive([.. _dependantLevels], []);
    }

    private static IAsyncOperation Execute(IEnumerator routine)
    {
        var operation = new IAsyncOperation(routine, "Load level") { ShowProgression = true };
        operation.Execute();
        return operation;
    }

    private IEnumerator LoadWithDependencies(string levelName, List<string>? levelDependencies)
    {
        while (_loadCounter != 0)
            yield return null;
        List<string> levels = [levelName, .. levelDependencies ?? []];
        List<string> unneeded = _currentLevels.FindAll(level => !levels.Contains(level));
        levels.RemoveAll(LevelManager.Instance.IsLevelLoaded);
        yield return RunBatch(levels, unneeded);
    }

    private IEnumerator LoadAdditive(List<string> loadLevels, List<string> unloadLevels)
    {
        while (_loadCounter != 0)
            yield return null;
        yield return RunBatch(loadLevels, unloadLevels);
    }

    private IEnumerator RunBatch(List<string> loadLevels, List<string> unloadLevels)
    {
        _loadCounter++;
        try
        {
            AsyncOperationManager operations = AsyncOperationManager.Instance;
            foreach (string level in unloadLevels)
                operations.AddQueuedOperation(new UnloadLevelOperation(level, null, true));
            foreach (string level in loadLevels)
            {
                operations.AddQueuedOperation(new LoadLevelOperation(level, null, true));
                operations.AddQueuedOperation(new LevelLoadResourceOperation(level));
            }
            _currentLevels.RemoveAll(unloadLevels.Contains);
            while (operations.HasQueuedOperations || operations.HasAllowSceneActivationOperations)
                yield return null;
            foreach (string level in loadLevels)
                AddAndActivate(level);
        }
        finally
        {
            _loadCounter--;
        }
        Utils.InvokeEach(_levelsLoadedEvent.Alive, static handler => handler());
    }

    private void AddAndActivate(string levelName)
    {
        if (LevelManager.Instance.GetLevel(levelName) is { Status: LevelStatus.Loaded, RootSceneObject: { } root } && root != null)
        {
            _currentLevels.Add(levelName);
            root.SetActive(true);
        }
        else
            Logger.LogError(nameof(SceneManager), $"Level {levelName} has no content and is skipped");
    }
}
