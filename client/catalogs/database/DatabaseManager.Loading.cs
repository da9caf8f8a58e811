using System.Collections;
using Network;
using Zorvik.Network;

namespace Database;

// Loads the database at start-up, and again when the servers have sent changed files.
public sealed partial class DatabaseManager
{
    /// <summary>Whether to load in the first frame, for use without the start-up sequence.</summary>
    [Authored]
    internal bool _autoLoad;

    /// <summary>Whether to load from snapshots even if the catalogs' files could be used.</summary>
    [Authored]
    internal bool _standaloneMode;

    public NetworkResult DatabaseNetworkUpdateLastResult { get; set; }

    /// <summary>Returns whether a catalog is loaded. If it isn't, loading starts.</summary>
    public static bool IsCatalogLoaded(ICatalog catalog)
    {
        if (catalog.IsCatalogLoaded)
            return true;
        if (!catalog.IsLoading)
            catalog.SelfBuild(null, ICatalog.LoadingType.Full, loadExcludedFiles: false);
        return false;
    }

    public void LoadDatabase(bool forceRebuild, Action? loadedEvent) => RoutineManager.Start(LoadingOperation(forceRebuild, loadedEvent));

    /// <summary>Loads the database at start-up. Check <see cref="IsDatabaseCorrupt"/> afterwards.</summary>
    /// <param name="forceRebuild">Whether to read all files again.</param>
    public IEnumerator LoadingOperation(bool forceRebuild, Action? loadedEvent)
    {
        LoadedEvent += loadedEvent;
        _isDatabaseLoading = true;
        yield return forceRebuild || IsOnEditor() ? EditorLoadingOperation() : StandaloneLoadingOperation();
        _isDatabaseLoading = false;
        if (_loadedEvent.Alive is not { } listeners)
            yield break;
        Logger.Log(nameof(DatabaseManager), "LOADED !");
        listeners();
        LoadedEvent -= loadedEvent;
    }

    /// <summary>Applies the files that the servers have sent after the login, and stores a copy for the next start.</summary>
    public IEnumerator ReloadDatabaseIfUpdated()
    {
        yield return ApplyUpdatedFiles();
        WriteDatabaseToPersistentFile(_database);
    }

    /// <summary>Requests changed files from the servers and applies them.</summary>
    public IEnumerator NetworkUpdateOperation()
    {
        if (!_database.AreAllCatalogsLoaded())
        {
            Logger.LogError(nameof(DatabaseManager), "Cannot do network update as database is not loaded yet");
            yield break;
        }
        FileManager files = FileManager.Instance;
        // `PerformFileManagerNetworkInitialization` clears the lists of changed files once no files are loading and no requests are running. Wait for
        // that first, so that it doesn't also clear the results of the request below.
        while (files.HasLoadingFiles || (HttpClient.HasInstance && HttpClient.Instance.HasRequestsRunning()))
            yield return null;
        files.PerformFileManagerNetworkInitialization(_database.Version, serverCheck: true);
        if (files.State == FileManagerState.NotReady)
            RequestHelper.Instance.PerformCheckFilesVersion(files.OnFilesVersionReceived, _database.Version);
        while (files.State == FileManagerState.NotReady)
            yield return null;
        DatabaseNetworkUpdateLastResult = files.State == FileManagerState.ReadyAndUpToDate ? NetworkResult.Success : NetworkResult.Failed;
        yield return ApplyUpdatedFiles();
    }

    public static bool AreFilesUpdated() =>
        FileManager.TryGetInstance is { } files && (files.FilesUpdated.Count > 0 || files.FilesDeleted.Count > 0);

    /// <summary>Returns whether catalogs are loaded from their files, as in an editor. Players always start from a snapshot.</summary>
    public bool IsOnEditor()
    {
        bool isEditor = !GameLoop.IsRunning || Device.Platform is Engine.Platform.OSXEditor or Engine.Platform.WindowsEditor;
        if (!isEditor || _standaloneMode)
            return false;
        return !IAsyncResourceManager.HasInstance || !IAsyncResourceManager.Instance.FullAssetBundlesActivated;
    }

    protected override void OnFirstFrame()
    {
        if (_standaloneMode)
            Logger.LogWarning(nameof(DatabaseManager), "Database is in standalone mode !");
        if (_autoLoad)
            StartRoutine(LoadingOperation(forceRebuild: false, null));
    }

    private IEnumerator StandaloneLoadingOperation()
    {
        bool wasWritten = false;
        yield return ReadUsableCopy();
        if (!_isCopyUsable)
        {
            ReadDatabaseFromPackageFile();
            while (_databaseLoadingResult == DatabaseStreamLoadingResult.Loading)
                yield return null;
            LogDebug(nameof(DatabaseManager), $"Database read from package : {_databaseLoadingResult}");
            if (_databaseLoadingResult == DatabaseStreamLoadingResult.Fail)
            {
                Logger.LogError(nameof(DatabaseManager), "Cannot load database from package location.");
                _isDatabaseCorrupt = true;
                yield break;
            }
        }
        if (FileManager.TryGetInstance is { } files)
        {
            files.PerformFileManagerNetworkInitialization(_database.Version, serverCheck: false);
            while (files.State == FileManagerState.NotReady)
                yield return null;
            wasWritten = AreFilesUpdated();
            yield return ApplyUpdatedFiles();
        }
        if (!_database.AreAllCatalogsLoaded())
        {
            // A snapshot without all catalogs is unusable.
            _isDatabaseCorrupt = true;
            yield break;
        }
        if (!_isCopyUsable || wasWritten)
            WriteDatabaseToPersistentFile(_database);
        _database.RaisePostLoadEvent();
    }

    private IEnumerator EditorLoadingOperation()
    {
        FileManager.Instance.State = FileManagerState.ReadyAndUpToDate;
        _database.LoadCatalogAsync(ICatalog.LoadingType.Full);
        yield return WaitForCatalogs();
        WriteDatabaseToPackageFile(_database);
    }

    /// <summary>Applies changed files. If some of them are missing, the version stays the same, so that the servers offer them again.</summary>
    private IEnumerator ApplyUpdatedFiles()
    {
        if (AreFilesUpdated())
        {
            LogDebug(nameof(DatabaseManager), "Some files have been updated. Reload catalogs incrementally.");
            CatalogFileFailures.Count = 0;
            _database.LoadCatalogAsync(ICatalog.LoadingType.Incremental);
            yield return WaitForCatalogs();
            FileManager files = FileManager.Instance;
            int received =
                files.FilesUpdated.Values.Sum(static set => set.Count) + files.FilesDeleted.Values.Sum(static list => list.Count);
            int missing = Math.Max(0, files.UpdatingFilesFromServerCount - received) + CatalogFileFailures.Count;
            if (missing == 0)
                _database.Version = files.StandaloneFilesMap?.ClientDatabaseVersion ?? _database.Version;
            else
                Logger.LogWarning(nameof(DatabaseManager), $"{missing} changed files are missing : they will be requested again");
        }
        yield return WaitForCatalogs();
    }

    /// <summary>Waits until all catalogs are loaded, or until loading has failed.</summary>
    private IEnumerator WaitForCatalogs()
    {
        for (float timer = 0f; !_database.AreAllCatalogsLoaded(); timer += ICatalog.GetFrameTime())
        {
            if (timer > ICatalog.LoadTimeout || !_database.IsAnyCatalogLoading())
            {
                Logger.LogError(nameof(DatabaseManager), $"Not loaded : {_database.ListMissingCatalogs()}");
                yield break;
            }
            yield return null;
        }
    }
}
