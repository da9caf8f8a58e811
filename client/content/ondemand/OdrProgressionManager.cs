/*
 * Starts groups of tag fetches through OdrManager and reports to a callback when they have ended
 * or were cancelled. A race request goes through LoadOdrTagsFromIRaceHelper to the derived class,
 * or straight to the callback if fetching is not enabled. LoadOdrTagsFromListRoutine starts the
 * tags in _listOdrTags and then checks each frame for completion and for the cancel and retry
 * flags that other code sets. The static Add methods turn levels, vehicles and download types into
 * tags. The record of fetched tags is loaded when the game starts and saved when a game mode
 * stops.
 */
using System.Collections;
using Vehicle;
using Zorvik.Catalogs;

namespace Zorvik.Odr;

/// <summary>Called when the content for a race has been fetched, or when the player has cancelled.</summary>
public delegate void RaceContentLoaded(bool cancelDownload, IRace race, string levelName, IGameModeData gameModeData);

/// <summary>Called when the content for the performance shop has been fetched, or when the player has cancelled.</summary>
public delegate void PerformanceShopLoaded(bool cancelDownload, string levelName, IGameModeData? gameModeData);

/// <summary>
/// Fetches the content that the player will need next. The content is divided into parts, called tags. Derived classes define which tags a race
/// needs.
/// </summary>
public abstract class OdrProgressionManager : Component
{
    private static OdrProgressionManager? _instance;

    [Authored]
    internal string _odrDownloadMenuPath = "Menus/ODRDownloadMenu";

    [Authored]
    internal List<OdrTagsByLevel> _odrTagsByLevel = [];

    /// <summary>
    /// LoadOdrTagsFromListRoutine reads this list at the start and again on each retry, so it must
    /// be filled before the routine runs.
    /// </summary>
    protected readonly List<OdrTag> _listOdrTags = [];
    /// <summary>
    /// Routines listed here are stopped when the component is disabled.
    /// </summary>
    protected readonly List<RoutineEx> _listRoutineEx = [];
    /// <summary>
    /// A background fetch stored here is aborted when the component is disabled.
    /// </summary>
    protected IAsyncOperationGroup? _predictiveOdrDownload;

    private UIODRDownloadMenu? _downloadMenuResource;
    private UIODRDownloadMenu? _downloadMenu;
    private bool _cancelLoadFromMapElement;
    private bool _retryLoadFromMapElement;

    /// <summary>The content that is needed once the player has reached a certain level.</summary>
    [Storable]
    public sealed class OdrTagsByLevel
    {
        [Authored]
        internal uint _levelMin;

        [Authored]
        internal List<string> _odrTagLabels = [];

        public uint LevelMin => _levelMin;
        public List<string> OdrTagLabels => _odrTagLabels;
    }

    public static OdrProgressionManager? Instance
    {
        get
        {
            if (_instance != null)
                return _instance;
            // The result is cached until OnDestroy clears it; after that the next call searches
            // again.
            _instance = Scenes.FindComponent<OdrProgressionManager>();
            if (_instance != null)
                return _instance;
            Log.Error($"An instance of {typeof(OdrProgressionManager).FullName} is needed in the scene, but there is none.");
            return null;
        }
    }

    /// <summary>
    /// Null also when a manager exists but fetching is not simulated. Callers then carry on as if
    /// all content were present.
    /// </summary>
    private static OdrManager? Active => OdrManager.Instance is { Enabled: true } manager ? manager : null;

    public static void LoadOdrTagsFromIRaceHelper(IRace race, string levelName, IGameModeData gameModeData, RaceContentLoaded loadFinished)
    {
        // With nothing to fetch, the callback runs at once, before this method returns, and false
        // tells it that nobody cancelled.
        if (Active is not null && Instance is { } manager)
            manager.LoadOdrTagsFromIRace(race, levelName, gameModeData, loadFinished);
        else
            loadFinished(false, race, levelName, gameModeData);
    }

    public abstract void LoadOdrTagsFromPerformanceShop(IGameModeData? gameModeData, PerformanceShopLoaded loadFinished);

    public abstract void LoadOdrTagsFromIRace(IRace race, string levelName, IGameModeData gameModeData, RaceContentLoaded loadFinished);

    public virtual void ComputeOdrTagsPlayerSigned(List<OdrTag> odrTags) => AddOdrTagsPrefecthToList(odrTags);

    public virtual void ComputeOdrTagsGameModeStopped(List<OdrTag> odrTags) => AddOdrTagsPrefecthToList(odrTags);

    /// <summary>
    /// Takes effect on the routine's next pass. A call made before the routine starts is lost,
    /// because the routine resets the flag first.
    /// </summary>
    public void CancelLoadFromMapElement() => _cancelLoadFromMapElement = true;

    public void RetryLoadFromMapElement() => _retryLoadFromMapElement = true;

    /// <summary>Starts to fetch the content of the tags.</summary>
    public static IAsyncOperationGroup LoadOdrTagsFromList(List<OdrTag> listToStart, float priority, bool silent, bool canCancel)
    {
        // A manager must exist by now. LoadOdrTagsFromListRoutine makes sure of it through Active.
        OdrManager manager = OdrManager.Instance!;
        // A fetch the player sees displaces cancellable background ones. The call also empties the
        // manager's list of failed tags, so a retry starts without old errors.
        if (!silent && canCancel)
            manager.CancelRequests(onlySilent: true);
        // Even a parallel group keeps to the limits of OdrManager, which makes operations wait
        // once the permitted number or total size is reached.
        IAsyncOperationGroup group = silent ? new QueuedAsyncOperations() : new ParallelAsyncOperations();
        foreach (OdrTag tag in listToStart)
            group.AddOperation(new IAsyncOperation(manager.LoadOdr(tag, priority, silent, canCancel, ""), nameof(OdrManager.LoadOdr)));
        group.Execute();
        return group;
    }

    /// <param name="listOdrTags">Ignored: the manager's own list is used.</param>
    /// <param name="loadFinished">Called with whether the player has cancelled.</param>
    public IEnumerator LoadOdrTagsFromListRoutine(List<OdrTag> listOdrTags, Action<bool> loadFinished)
    {
        _cancelLoadFromMapElement = false;
        if (Active is not { } manager)
        {
            loadFinished(false);
            yield break;
        }
        IAsyncOperationGroup group = LoadOdrTagsFromList(_listOdrTags, priority: 1f, silent: false, canCancel: true);
        while (!_cancelLoadFromMapElement && IsUnfinished(manager, group))
        {
            // The new group replaces the old one, so from here on only the new one decides when
            // the loop ends.
            if (_retryLoadFromMapElement)
            {
                _retryLoadFromMapElement = false;
                group = LoadOdrTagsFromList(_listOdrTags, priority: 1f, silent: false, canCancel: true);
            }
            yield return null;
        }
        yield return null;
        // The flag is read after the extra frame, so a cancellation during that frame is still
        // reported.
        loadFinished(_cancelLoadFromMapElement);
    }

    /// <summary>
    /// Doesn't filter out tags that are already in the list, unlike the methods for levels and
    /// vehicles. Without a manager it adds nothing.
    /// </summary>
    public static void AddOdrTagsPrefecthToList(List<OdrTag> listOdrTags) =>
        listOdrTags.AddRange(OdrManager.Instance?.FindOdrTagsByDownloadType(OdrTag.OdrDownloadType.Prefetch) ?? []);

    public void AddOdrTagsByPlayerLevel(uint level, List<OdrTag> listOdrTags)
    {
        // Entries add up: with minimum levels 1, 5 and 10, a player at level 7 gets the tags of
        // the first two. Labels that match no tag are skipped, since the search then returns false
        // although it hands out the default tag.
        foreach (string label in _odrTagsByLevel.Where(entry => entry.LevelMin <= level).SelectMany(static entry => entry.OdrTagLabels))
            if (OdrManager.Instance is { } manager && manager.FindOdrTagByLabel(label, out OdrTag tag) && !listOdrTags.Contains(tag))
                listOdrTags.Add(tag);
    }

    public static void AddOdrTagsFromVehcilesUId(List<int> vehicleIds, List<OdrTag> listToUpdate)
    {
        foreach (int vehicle in vehicleIds)
            AddOdrTagsFromVehcileUId(vehicle, listToUpdate);
    }

    public static void AddOdrTagsFromVehcileUId(int vehicleId, List<OdrTag> listToUpdate) =>
        AddOdrTagsFromVehcileModelDescription(
            DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.FindModelDescription(vehicleId),
            listToUpdate
        );

    public static void AddOdrTagsFromVehcileModelDescription(ModelDescription? modelDescription, List<OdrTag> listToUpdate)
    {
        // The description is looked up in the catalog again by its model ID to get the car, which
        // holds the bundle path. If either is missing, the list stays as it is.
        if (
            modelDescription is null
            || DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.FindDescriptionFromModelId(modelDescription.UniqueID) is not { } car
        )
            return;
        // A path that belongs to no tag yields the default tag, which can therefore end up in the
        // list. It counts as preinstalled, so LoadOdr doesn't fetch it.
        if (OdrManager.Instance?.FindOdrTagByAssetBundleFilePath(car.HierarchyBundlePath) is { } tag && !listToUpdate.Contains(tag))
            listToUpdate.Add(tag);
    }

    protected override void OnWake()
    {
        // OnDestroy tests the same conditions before it unsubscribes, so the two must be changed
        // together.
        if (Active is null || GameManager.TryGetInstance is not { } game)
            return;
        game.GameStarted += OnGameStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnDisable()
    {
        foreach (RoutineEx routine in _listRoutineEx)
            RoutineManager.Stop(routine);
        _listRoutineEx.Clear();
        if (_predictiveOdrDownload is not { } background)
            return;
        for (int i = 0; i < background.OperationCount; i++)
            background.GetOperation(i).Abort();
        background.Abort();
    }

    protected override void OnDestroy()
    {
        if (Active is not null && GameManager.TryGetInstance is { } game)
        {
            game.GameStarted -= OnGameStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        // Only the registered component clears the reference. Destroying a second one leaves the
        // first in place and logs the error.
        if (ReferenceEquals(_instance, this))
            _instance = null;
        else if (_instance != null)
            Logger.LogError(nameof(OdrProgressionManager), "Only one OdrProgressionManager is permitted");
    }

    private void OnGameStarted()
    {
        if (OdrManager.Instance is not { } manager)
            return;
        // Must come before any fetch: an operation looks up the record when it is created, and
        // checks the disk only for tags listed there.
        manager.LoadOdrTagsDownloaded();
        _downloadMenuResource = Resources.Load<UIODRDownloadMenu>(_odrDownloadMenuPath);
        // Without the menu the game goes on, and tags can still be fetched.
        if (_downloadMenuResource == null)
            return;
        _downloadMenu = Clone(_downloadMenuResource);
        KeepAcrossScenes(_downloadMenu.SceneObject);
        // The menu gets the manager's own collection rather than a copy, so it can follow
        // operations that are added later.
        _downloadMenu.InitializeMenu(null, manager.OdrOperations);
    }

    /// <summary>
    /// Tags enter the record as their fetches succeed, so each save includes what was fetched
    /// during the mode that just stopped.
    /// </summary>
    private void OnGameModeStopped(IGameMode gameMode) => OdrManager.Instance?.SaveOdrTagsDownloaded();

    /// <summary>
    /// A finished group isn't enough. If one of three tags fails, the group can be done while the
    /// manager still lists the error, so the routine keeps waiting until the player retries or
    /// cancels. A pending retry also counts, so that the loop makes another pass to handle it.
    /// </summary>
    private bool IsUnfinished(OdrManager manager, IAsyncOperationGroup group) =>
        !group.IsDone || _retryLoadFromMapElement || manager.HasOdrOperationError() || manager.OdrOperations.HasOneOperationCancelable();
}
