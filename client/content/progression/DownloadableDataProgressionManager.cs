/*
 * Fetches downloadable content in two ways: on request before a race, and quietly ahead of need.
 * The quiet path is driven by events: waking registers the manager, listens to the game manager
 * and asks for version information; the game's start adds the sign-in handler; and once a player
 * is signed in and the versions are known, the predictive tags are updated. A subclass overrides
 * the handlers and decides which tags a race or player needs. The static helpers also work when
 * the manager or its data is missing.
 */
using Analytics;
using Zorvik.Catalogs;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;
using Zorvik.Odr;
using Zorvik.UI.DownloadableData;

namespace Zorvik.DownloadableData;

/// <summary>Downloads what the next race needs, and silently what the player will need soon.</summary>
public partial class DownloadableDataProgressionManager : Component
{
    private static DownloadableDataProgressionManager? _instance;

    private readonly DownloadableDataInterfaceParameters _downloadableDataInterfaceParameters = new();
    private DownloadableDataService? _downloadableDataService;

    [Authored]
    internal string _dowloadableDataMenuAssetBundleName = "gui/kivo/templates/downloadabledata/downloadabledatamenu";

    [Authored]
    internal string _dowloadableDataBackgroundMenuAssetBundleName = "gui/kivo/templates/downloadabledata/downloadabledatabackgroundmenu";

    [Authored]
    internal List<DownloadableDataTagsByLevel> _dowloadableDataTagsByLevel = [];

    /// <summary>The content that is needed once the player has reached a certain level.</summary>
    [Storable]
    public sealed class DownloadableDataTagsByLevel
    {
        [Authored]
        internal uint _levelMin;

        [Authored]
        internal List<string> _dowloadableDataTagLabels = [];

        public uint LevelMin => _levelMin;
        public List<string> DownloadableDataTagLabels => _dowloadableDataTagLabels;
    }

    /// <summary>The manager in the loaded scenes; null, with a logged error, if there is none.</summary>
    public static DownloadableDataProgressionManager? Instance
    {
        get
        {
            // The scenes are searched only when no manager is known. The result is stored, so a
            // caller can get the manager before its OnWake has run. While there is none, each call
            // searches and logs again.
            if (TryGetInstance is { } existing)
                return existing;
            _instance = Scenes.FindComponent<DownloadableDataProgressionManager>();
            if (_instance == null)
            {
                Log.Error(
                    $"An instance of {typeof(DownloadableDataProgressionManager).FullName} is needed in the scene, but there is none."
                );
            }
            return TryGetInstance;
        }
    }

    /// <summary>
    /// Unlike Instance, this neither searches the scenes nor logs, so it suits callers that can do
    /// without a manager.
    /// </summary>
    public static DownloadableDataProgressionManager? TryGetInstance => _instance.Alive;

    /// <summary>
    /// Hands out the list itself, not a copy: a caller that changes it changes the manager's own
    /// list.
    /// </summary>
    public List<DownloadableDataTag> ListDownloadableDataTagsPredictive => _listDownloadableDataTagsPredictive;
    public UIDownloadableDataMenu? DownloadableDataMenu => _downloadableDataMenu.Alive;

    protected static DownloadableDataManager? Data => DownloadableDataManager.Instance;

    /// <summary>Downloads what a race needs.</summary>
    /// <param name="loadFinished">Called at the end. The first argument is true if content is still missing.</param>
    public static void DownloadDataTagsFromIRaceHelper(
        IRace race,
        string levelName,
        IGameModeData gameModeData,
        RaceContentLoaded loadFinished
    )
    {
        // Without a manager or data the callback still runs, at once and with false, so the caller
        // isn't left waiting and treats nothing as missing.
        if (TryGetInstance is { } manager && Data is not null)
            manager.DownloadDataTagsFromIRace(race, levelName, gameModeData, loadFinished);
        else
            loadFinished(false, race, levelName, gameModeData);
    }

    /// <summary>Downloads tags, visibly to the player.</summary>
    public static void DownloadDataHelper(List<DownloadableDataTag> tags)
    {
        // While the manager is busy the request is dropped, not queued, and the caller isn't told.
        // The tags are copied, so the caller may change its list while the routine runs.
        if (TryGetInstance is { IsBusy: false } manager)
            RoutineManager.Start(manager.DownloadDataTagsFromListRoutine([.. tags], null));
    }

    /// <summary>
    /// A preinstalled tag counts even when there is no data manager; any other tag must be in the
    /// cache. Null gives false.
    /// </summary>
    public static bool IsDownloadableDataTagOnDevice(DownloadableDataTag? tag) =>
        tag is not null && (tag.DownloadType == DownloadableDataDownloadType.PreInstalled || Data?.IsCached(tag) == true);

    /// <summary>
    /// Null entries are skipped. An empty list or a missing data manager gives false.
    /// </summary>
    public static bool IsDownloadingOneOfDataTags(List<DownloadableDataTag> tags) =>
        Data is { } data && tags.Exists(tag => tag is not null && data.IsDownloading(tag));

    public static bool HasError() => Data?.HasDownloadableDataOperationError() == true;

    /// <summary>Reports the start of a download to analytics if the player has agreed to that.</summary>
    protected void ReportInterfaceStart(GameManager.DunvikGameModes gameMode)
    {
        // One parameter object serves all reports, so its values are set before each. The service
        // is null until OnGameStarted fetches it, and until then nothing is sent.
        _downloadableDataInterfaceParameters.GameModeType = gameMode;
        _downloadableDataInterfaceParameters.BackgroundDownload = true;
        _downloadableDataService?.StartDownloadableDataInterface(
            IPlayerProfileGameContext.GetAnalyticsPlayerData(),
            _downloadableDataInterfaceParameters
        );
    }

    protected override void OnWake()
    {
        // Instance may have stored this same object before it woke, so only a different one counts
        // as a duplicate. A duplicate leaves here without subscribing to anything.
        if (TryGetInstance is { } other && !ReferenceEquals(other, this))
        {
            Logger.LogError(nameof(DownloadableDataProgressionManager), "Only one DownloadableDataProgressionManager is permitted");
            return;
        }
        _instance = this;
        // The game manager must exist by now, as the subscriptions aren't tried again later.
        // Without GameStarted, neither analytics nor the sign-in handler is set up.
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameStarted += OnGameStarted;
            game.GameModeStarted += OnGameModeStarted;
            game.GameModeStopped += OnGameModeStopped;
        }
        // Developers can simulate that there are no servers.
        if (!DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode)
            Data?.LaunchDownloadVersionningInfo();
    }

    protected override void OnFrame()
    {
        // Acts only when wish and state differ: the menu is wanted but has no reference, or has
        // one but is no longer wanted.
        if (MustEnableSilentDownloadBackgroundMenu() != (_downloadableDataBackgroundMenuRef is not null))
            UpdateBackgroundDownloadMenu();
    }

    protected override void OnDisable()
    {
        // Comes before the check for data, so the silent download is aborted even if the data
        // manager is already gone.
        _operationPredictiveDownload?.Abort();
        _operationPredictiveDownload = null;
        if (Data is not { } data)
            return;
        // Removed before the shutdown, so that a late version answer can't start predictive
        // downloads for a disabled manager.
        data.DownloadableDataVersioningRemoveEvent(OnDownloadableDataVersionDownloaded);
        data.Shutdown();
    }

    protected override void OnDestroy()
    {
        UnloadDownloadableDataMenu();
        UnloadDownloadableDataBackgroundMenu();
        RoutineManager.Stop(_loadingBackgroundMenuRoutine);
        _loadingBackgroundMenuRoutine = null;
        RoutineManager.Stop(_updatePredictiveDownloadRoutine);
        _updatePredictiveDownloadRoutine = null;
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameStarted -= OnGameStarted;
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
            if (game.GetGameContext<IInitializerGameContext>() is { } initializer)
                initializer.ConnectionHandler -= OnPlayerProfileSigned;
        }
        // A duplicate that is destroyed must not clear the registration of the manager in use.
        if (ReferenceEquals(_instance, this))
            _instance = null;
    }

    protected virtual void OnGameStarted()
    {
        _downloadableDataService = AnalyticsManager.TryGetInstance?.GetService<DownloadableDataService>();
        if (GameManager.TryGetInstance is not { } game)
            return;
        // A player who signed in before this point would raise no event here, so the handler is
        // called directly.
        if (game.PlayerProfile is { } player && player.IsSigned())
            OnPlayerProfileSigned(player, true);
        // After another sign-in the player may need other content.
        if (game.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler += OnPlayerProfileSigned;
    }

    protected virtual void OnGameModeStarted(IGameMode gameMode) { }

    protected virtual void OnGameModeStopped(IGameMode gameMode) { }

    protected virtual void OnPlayerProfileSigned(IPlayerProfile? user, bool isSigned)
    {
        if (!isSigned || Data is not { } data)
            return;
        // Predictive tags are updated only once version information is there: at once if it has
        // arrived, otherwise when the event comes.
        if (data.DownloadableDataVersioningDone())
            OnDownloadableDataVersionDownloaded();
        else
            data.DownloadableDataVersioningAddEvent(OnDownloadableDataVersionDownloaded);
    }

    protected virtual void OnDownloadableDataVersionDownloaded()
    {
        // The handler is meant for one answer, so it takes itself off before the update. A later
        // sign-in comes back through OnPlayerProfileSigned.
        Data?.DownloadableDataVersioningRemoveEvent(OnDownloadableDataVersionDownloaded);
        UpdatePredictiveDownloadableDataTags();
    }
}
