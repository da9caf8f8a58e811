using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.GameManagement;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.Odr;
using Zorvik.Savegame;
using Zorvik.Vehicle;

/// <summary>Runs the game from start to end. Manages the modes, the states of the game loop, pauses, and the player's permissions.</summary>
public sealed partial class GameManager : Singleton<GameManager>
{
    public static readonly string LastVersionSeenKey = "LastVersionSeen";
    public static readonly string NumberOfLaunchKey = "NumberOfLaunch";

    private const string PleaseWaitMenuPath = "Menus/ODRPleaseWaitMenu";

    private const int WorkQueueSize = 128;
    private const int WorkerCount = 10;

    internal readonly List<IGameContext> _gameContexts = [];

    // The world map has no performance shop.
    private GamePermissionFlags _currentPermissions = GamePermissionFlags.Everything & ~GamePermissionFlags.MapPerformanceShopIcon;
    private int _numberOfLaunchSinceLastUpdate;
    private bool _isReadyToStart;
    private UIODRPleaseWaitMenu? _pleaseWaitMenu;
    private Listeners<Action> _gameReadyToStartEvent;

    /// <summary>Raised when the start-up has finished.</summary>
    public event Action GameReadyToStartEvent
    {
        add => _gameReadyToStartEvent.Add(value);
        remove => _gameReadyToStartEvent.Remove(value);
    }

    public bool IsReadyToStart => _isReadyToStart;

    /// <summary>How many times this version was launched, including the current launch.</summary>
    public int NumberOfLaunchSinceLastUpdate => _numberOfLaunchSinceLastUpdate;

    /// <summary>The player; null before the contexts exist.</summary>
    public IPlayerProfile? PlayerProfile => GetGameContext<IPlayerProfileGameContext>()?.PlayerProfile;

    /// <summary>Returns the context of this class. If there is none, returns the first context of a derived class.</summary>
    public T? GetGameContext<T>()
        where T : IGameContext
    {
        foreach (IGameContext context in _gameContexts)
            if (context.GetType() == typeof(T))
                return (T)context;
        foreach (IGameContext context in _gameContexts)
            if (context is T derived)
                return derived;
        return null;
    }

    public bool HasPermissions(GamePermissionFlags flags) => (_currentPermissions & flags) == flags;

    public void AddPermissions(GamePermissionFlags flags) => _currentPermissions |= flags;

    public void RemovePermissions(GamePermissionFlags flags) => _currentPermissions &= ~flags;

    public void SetAllPermissions() => _currentPermissions = GamePermissionFlags.Everything;

    public void ClearPermissions() => _currentPermissions = GamePermissionFlags.None;

    public void SetGameReadyToStart()
    {
        _isReadyToStart = true;
        _gameReadyToStartEvent.Alive?.Invoke();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        if (!ReferenceEquals(TryGetInstance, this))
            return;
        if (AssetBundlesCache.Instance is { IsActive: true } cache)
            Preload(cache);
        if (!Savegame.Mount())
        {
            Logger.LogError(nameof(GameManager), "Could not mount SaveGame => Shutdown.");
            GameLoop.Quit();
            return;
        }
        UserAccount.Instance.Init();
        GameStartContext start = EvaluateStartContext();
        CreateContexts();
        if (start.StartScene.Length == 0 || start.StartScene == SceneManager.EditorStartLevel)
            SceneManager.EditorStartLevel = "";

        // The mask has all processors except the first. The pool ignores it.
        if (ThreadPool.TryInitInstance(WorkQueueSize, WorkerCount, (1L << Device.ProcessorCount) - 2))
            DynamicsManager.Instance.IsMultiThreaded = true;
        LocalizedStringsManager.Instance.Initialize(this);
    }

    protected override void OnFirstFrame()
    {
        NotifyContexts(static context => context.OnStart());
        LevelManager.Instance.LevelStatusChanged += OnLevelStatusChanged;
        CountLaunches();
        DunvikDebugSettings debug = DunvikDebugManager.Instance.DebugSettings;
        Common.HasMassTransferBug = debug.HasMassTransferBug;
        Common.HasMassTransferBugOnlyInDataExtractor = debug.HasMassTransferBugOnlyInDataExtractor;
    }

    protected override void OnFrame()
    {
        NotifyContexts(static context => context.OnUpdate());
        UpdateTimeScale();
    }

    protected override void OnAppFocus(bool focused) => NotifyContexts(context => context.OnAppFocus(focused));

    protected override void OnAppPause(bool paused) => NotifyContexts(context => context.OnAppPause(paused));

    protected override void OnAppQuit()
    {
        NotifyContexts(static context => context.OnAppQuit());
        OdrManager.Instance?.Shutdown();
    }

    protected override void OnDisable()
    {
        StopCurrentGameMode();
        PostStopWaitingGameModes();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (LevelManager.HasInstance)
            LevelManager.Instance.LevelStatusChanged -= OnLevelStatusChanged;
        OnODRLoadFinished();
        _gameContexts.Clear();
        _stackedGameModes.Clear();
        _stoppedGameModesWaitingPostStop.Clear();
        _currentGameModeRuntimeData = null;
    }

    /// <summary>Loads bundles in advance. Meanwhile, shows a waiting screen if the game's content has one.</summary>
    private void Preload(AssetBundlesCache cache)
    {
        var preload = new IAsyncOperation(cache.PreloadRoutine(), "");
        preload.Execute();
        if (Resources.Load<UIODRPleaseWaitMenu>(PleaseWaitMenuPath) is not { } template)
            return;
        _pleaseWaitMenu = Clone(template);
        KeepAcrossScenes(_pleaseWaitMenu.SceneObject);
        _pleaseWaitMenu.InitializeMenu(OnODRLoadFinished, preload);
    }

    private void OnODRLoadFinished()
    {
        if (_pleaseWaitMenu != null)
            Destroy(_pleaseWaitMenu.SceneObject);
        _pleaseWaitMenu = null;
    }

    private void CreateContexts()
    {
        if (_serverSettings == null)
            Logger.LogWarning(nameof(GameManager), "ServerInfo (scriptable object) is null");
        _gameContexts.Add(new IPlayerProfileGameContext(this));
        _gameContexts.Add(new KivoServerInfoGameContext(this) { ServerSettings = _serverSettings });
        _gameContexts.Add(new KivoInitializerGameContext(this));
        _gameContexts.Add(new KivoErrorGameContext(this));
        NotifyContexts(static context => context.OnCreate());
    }

    /// <summary>Calls an action for all contexts. An exception in one doesn't affect the others.</summary>
    private void NotifyContexts(Action<IGameContext> tell)
    {
        for (int i = 0; i < _gameContexts.Count; i++)
        {
            try
            {
                tell(_gameContexts[i]);
            }
            catch (Exception error)
            {
                Log.Exception(error, this);
            }
        }
    }

    /// <summary>Counts launches. The count restarts with each new version of the game.</summary>
    private void CountLaunches()
    {
        if (_serverSettings == null)
            return;
        string version = _serverSettings.ClientVersion;
        StoredPrefsHelper.TryGetString(LastVersionSeenKey, out string lastVersion);
        if (StoredPrefsHelper.TryGetInt(NumberOfLaunchKey, out int launches))
            _numberOfLaunchSinceLastUpdate = launches;
        _numberOfLaunchSinceLastUpdate = version == lastVersion ? _numberOfLaunchSinceLastUpdate + 1 : 1;
        StoredPrefsHelper.SetString(LastVersionSeenKey, version);
        StoredPrefsHelper.SetInt(NumberOfLaunchKey, _numberOfLaunchSinceLastUpdate);
    }
}
