/*
 * Keeps a register of levels by name and is the entry point for preparing, loading and unloading
 * them. Requests become operations that are started at once and returned to the caller, while
 * LoadRoutine and UnloadRoutine do the work. Status changes come back from Level through
 * _LevelStatusChanged and go on to the listeners. PrepareLevel is an optional step before loading:
 * its bundles wait in _preparedBundles until a load takes them or DiscardPrepared releases them.
 */
using System.Collections;
using Zorvik.DownloadableData;

public delegate void LevelStatusChangedEvent(Level level);

/// <summary>Loads and unloads levels, and stores the status of each.</summary>
public sealed partial class LevelManager : SingletonDataAsset<LevelManager>
{
    [Authored]
    internal bool _enableLog;

    /// <summary>
    /// Also holds levels that are loading or failed to load; an entry goes away when its level is
    /// unloaded.
    /// </summary>
    private readonly Dictionary<string, Level> _levels = [];
    /// <summary>
    /// The key is the bundle's path, not the level's name. The manager must release what is still
    /// in here.
    /// </summary>
    private readonly Dictionary<string, IAsyncRef> _preparedBundles = [];
    /// <summary>
    /// Set and cleared together with _loadingOperation.
    /// </summary>
    private Level? _loadingLevel;
    private LoadLevelOperation? _loadingOperation;
    private Listeners<LevelStatusChangedEvent> _levelStatusChangedEvent;

    public event LevelStatusChangedEvent LevelStatusChanged
    {
        add => _levelStatusChangedEvent.Add(value);
        remove => _levelStatusChangedEvent.Remove(value);
    }

    /// <summary>Whether to log the beginning and end of loading and unloading.</summary>
    public bool EnableLog => _enableLog;

    public bool IsLoadingLevel => _loadingLevel is not null;
    public string LoadingLevel => _loadingLevel?.Name ?? "";
    public float LoadingProgress => _loadingOperation?.Progress ?? 0f;

    public Level? GetLevel(string levelName) => _levels.GetValueOrDefault(levelName);

    /// <summary>
    /// Throws KeyNotFoundException for an unknown name, unlike GetLevel, which returns null.
    /// </summary>
    public SceneObject? GetLevelRootSceneObject(string levelName) => _levels[levelName].RootSceneObject;

    /// <summary>Returns all known levels, regardless of their status.</summary>
    public List<Level> GetLoadedLevels() => [.. _levels.Values];

    public bool IsLevelLoaded(string name) => GetLevel(name) is { Status: LevelStatus.Loaded };

    /// <summary>Adds a level that was loaded in another way. It gets the name of its root.</summary>
    public void _AddLoadedLevel(SceneObject levelRootObject)
    {
        var level = new Level(levelRootObject.Name);
        // Throws if the name is already known. The entry must exist before the status changes, so
        // that listeners find the level.
        _levels.Add(level.Name, level);
        level._SetRootSceneObject(levelRootObject);
        level._SetStatus(LevelStatus.Loaded);
        levelRootObject.SendMessageRecursive("OnLevelLoaded", bIncludeInactive: true);
    }

    /// <summary>Starts reading a level that will be loaded soon, unless it must be downloaded first.</summary>
    public void PrepareLevel(string levelName)
    {
        // A level without a bundle is prepared as a scene. A bundle is read if there is no
        // download manager, since null != false is true, and skipped if the manager answers false.
        if (FindBundlePath(levelName) is not { } path)
            Scenes.Prepare(levelName);
        else if (!_preparedBundles.ContainsKey(path) && DownloadableDataManager.Instance?.IsOnDevice(path) != false)
        {
            var bundle = new IAsyncRef { FilePath = path, IsLevel = true };
            _preparedBundles.Add(path, bundle);
            RoutineManager.Start(Prepare(bundle));
        }
    }

    /// <summary>Discards the prepared levels that haven't been loaded.</summary>
    public void DiscardPrepared()
    {
        Scenes.DropPrepared();
        foreach (IAsyncRef bundle in _preparedBundles.Values)
            bundle.Unref();
        _preparedBundles.Clear();
    }

    public ILevelAsyncOperation LoadLevelAsync(string levelName, AsyncOperationEvent? doneEvent) => LoadLevel(levelName, doneEvent, true);

    public ILevelAsyncOperation LoadLevel(string levelName, AsyncOperationEvent? doneEvent, bool asynchrone = false) =>
        Execute(new LoadLevelOperation(levelName, doneEvent, asynchrone));

    public ILevelAsyncOperation UnloadLevelAsync(string levelName, AsyncOperationEvent? doneEvent) =>
        UnloadLevel(levelName, doneEvent, true);

    public ILevelAsyncOperation UnloadLevel(string levelName, AsyncOperationEvent? doneEvent, bool asynchrone = false) =>
        Execute(new UnloadLevelOperation(levelName, doneEvent, asynchrone));

    public void _LevelStatusChanged(Level level)
    {
        Utils.InvokeEach(_levelStatusChangedEvent.Alive, handler => handler(level));
    }

    /// <summary>Returns the single root of a level, or null. Ignores roots that belong to tools.</summary>
    public static SceneObject? GetMainRoot(Scene scene)
    {
        const HideFlags tools = HideFlags.HideInHierarchy | HideFlags.DontSave | HideFlags.DontUnload;
        SceneObject? main = null;
        foreach (SceneObject root in scene.Roots)
        {
            // One of the three flags is enough to skip a root.
            if ((root.HideFlags & tools) != 0)
                continue;
            if (main is not null)
            {
                Log.Error($"[LevelManager] Level has more than one root: {scene.Name}");
                return null;
            }
            main = root;
        }
        if (main is null)
            Log.Error($"[LevelManager] Level have no root: {scene.Name}");
        return main;
    }

    private IEnumerator Prepare(IAsyncRef bundle)
    {
        yield return bundle.LoadAsync();
        // During the wait, a load may have taken the bundle or DiscardPrepared released it; its
        // scene must then not be prepared.
        if (_preparedBundles.ContainsValue(bundle) && bundle.Resource is { } resource && resource.IsStreamedSceneAssetBundle())
            Scenes.Prepare(resource.GetFirstScenePathFromAssetBundle());
    }

    private static ILevelAsyncOperation Execute(ILevelAsyncOperation operation)
    {
        // The constructor has already added doneEvent, so an operation that ends at once can still
        // report it.
        operation.Execute();
        return operation;
    }
}
