using System.Collections;
using Network;
using Zorvik.GameManagement;
using Zorvik.Network;

// Updates the game-data files from the server. The list of changed files comes with the sign-in.
public sealed partial class FileManager
{
    private readonly Dictionary<IFileCategory, HashSet<IFile>> _filesUpdated = [];
    private readonly Dictionary<IFileCategory, List<MetaFile>> _filesDeleted = [];
    private readonly List<FileCounter> _runningUpdates = [];
    private Listeners<Action> _startUpdatingFilesFromServer;
    private Listeners<Action> _fileUpdatedFromServer;

    /// <summary>Raised when an update begins that downloads or deletes files.</summary>
    public event Action StartUpdatingFilesFromServer
    {
        add => _startUpdatingFilesFromServer.Add(value);
        remove => _startUpdatingFilesFromServer.Remove(value);
    }

    /// <summary>Raised when a file has been downloaded or has failed.</summary>
    public event Action FileUpdatedFromServer
    {
        add => _fileUpdatedFromServer.Add(value);
        remove => _fileUpdatedFromServer.Remove(value);
    }

    /// <summary>Changed files that were downloaded since the manager's last start. The catalogs are updated from these files.</summary>
    public IReadOnlyDictionary<IFileCategory, HashSet<IFile>> FilesUpdated => _filesUpdated;
    public IReadOnlyDictionary<IFileCategory, List<MetaFile>> FilesDeleted => _filesDeleted;

    public bool UpdatingFilesFromServer => _runningUpdates.Count > 0;

    /// <summary>Progress from 0 to 1.</summary>
    public float UpdatingFilesFromServerCompletion { get; private set; }

    /// <summary>Number of files in the server's last list.</summary>
    public int UpdatingFilesFromServerCount { get; private set; }

    /// <summary>Number of the file that is being downloaded, starting at 1.</summary>
    public int CurrentUpdatedFile =>
        Math.Min(UpdatingFilesFromServerCount, (int)(UpdatingFilesFromServerCount * UpdatingFilesFromServerCompletion) + 1);

    /// <summary>Counts the finished downloads of one list from the server, including failed ones.</summary>
    private sealed class FileCounter(int expected, int databaseVersion)
    {
        public int Expected { get; private set; } = expected;
        public int Received { get; private set; }
        public int DatabaseVersion { get; } = databaseVersion;
        public bool HasFailures { get; set; }
        public bool IsDone => Received >= Expected;
        public float Ratio => (float)Received / Expected;

        public void Increment() => Received++;

        public void DecrementExpected() => Expected--;
    }

    /// <summary>Starts the manager. Called again after the catalog database has been reloaded.</summary>
    /// <param name="version">Version of the catalog database in use.</param>
    /// <param name="serverCheck">Whether the manager is only ready after the server's list has arrived.</param>
    public void PerformFileManagerNetworkInitialization(int version, bool serverCheck)
    {
        _runningUpdates.Clear();
        State = FileManagerState.NotReady;
        LoadVolatileFilesMap(
            GameManager.TryGetInstance?.GetGameContext<IServerInfoGameContext>()?.ClientVersionStatus ?? ClientVersionStatus.UpToDate
        );
        if (StandaloneFilesMap is { } versioned)
            versioned.ClientDatabaseVersion = Math.Max(versioned.ClientDatabaseVersion, version);
        Logger.Log(nameof(FileManager), $"Versioned files map version : {version}");
        new IAsyncOperation(_PerformCheckFilesVersionOperation(version, serverCheck), "Check files version")
        {
            AllowSceneActivation = true,
        }.Execute();
    }

    /// <summary>Called with the server's list of files that have changed since this device's last complete update.</summary>
    public void OnFilesVersionReceived(bool isSuccess, bool hasUpdate, int databaseVersion, IReadOnlyList<UpdatedFile>? updatedFiles)
    {
        if (isSuccess && hasUpdate && updatedFiles is not null)
            StartUpdate(databaseVersion, updatedFiles);
        else
        {
            if (!isSuccess)
                Logger.LogWarning(nameof(FileManager), "Unable to get files version");
            UpdatingFilesFromServerCompletion = 1f;
            State = isSuccess ? FileManagerState.ReadyAndUpToDate : FileManagerState.ReadyAndOutDated;
        }
        // Files that are still being downloaded are added to the cache when they arrive.
        UnloadAllFilesFromLoadedCache();
    }

    private IEnumerator _PerformCheckFilesVersionOperation(int version, bool serverCheck)
    {
        if (!HttpClient.HasInstance)
        {
            OnFilesVersionReceived(true, false, version, null);
            yield break;
        }
        while (HasLoadingFiles || HttpClient.Instance.HasRequestsRunning())
            yield return null;
        _filesUpdated.Clear();
        _filesDeleted.Clear();
        if (!serverCheck || DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode)
            OnFilesVersionReceived(true, false, version, null);
    }

    private void LoadVolatileFilesMap(ClientVersionStatus status)
    {
        if (!FileUtils.IsFilePresent(VolatileMapPath))
        {
            LogDebug("No volatile map found, creating a new one.");
            _volatileFiles = VolatileFilesMap.CreateInstance();
            SaveFilesMap(_volatileFiles);
            return;
        }
        _volatileFiles = ReadVolatileFilesMap() ?? VolatileFilesMap.CreateInstance();
        if (status != ClientVersionStatus.NewVersionOnClient)
            return;
        _volatileFiles.Clear(deleteFiles: false);
        SaveFilesMap(_volatileFiles);
        Logger.Log(nameof(FileManager), "New version on client, clear the volatile files map");
    }

    private static VolatileFilesMap? ReadVolatileFilesMap()
    {
        try
        {
            return IFilesMap.LoadFromPersistentData<VolatileFilesMap>(VolatileMapPath);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            SafeFile.TrySetAside(VolatileMapPath, error.Message);
            return null;
        }
    }

    private void StartUpdate(int databaseVersion, IReadOnlyList<UpdatedFile> files)
    {
        if (StandaloneFilesMap is { } versioned)
            versioned.IsUpdated = true;
        UpdatingFilesFromServerCount = files.Count;
        var counter = new FileCounter(files.Count, databaseVersion);
        _runningUpdates.Add(counter);
        UpdatingFilesFromServerCompletion = 0f;
        if (files.Count > 0)
            Utils.InvokeEach(_startUpdatingFilesFromServer.Alive, static handler => handler());
        foreach (UpdatedFile file in files)
        {
            if (file.Deleted)
            {
                LogDebug("Delete : " + file.Name);
                AddDeletedFile(file);
                counter.DecrementExpected();
            }
            else
            {
                LogDebug((StandaloneFilesMap?._IsFilePresent(file.Name) == true ? "Download : " : "Download new file : ") + file.Name);
                Network.DownloadFileAsync(
                    file.Name,
                    file.Category,
                    new FileProcessAsyncCallback(OnFileUpdated, customData: counter),
                    file.UniqueId
                );
            }
        }
        if (counter.IsDone)
            EndUpdate(counter);
    }

    private void AddDeletedFile(UpdatedFile deleted)
    {
        MetaFile file;
        if (StandaloneFilesMap is { } versioned && versioned._IsFilePresent(deleted.Name))
        {
            file = versioned.GetFile(deleted.Name)!;
            file.Dirty = IFileDirtyStatus.Deleted;
        }
        else
            file = new MetaFile(deleted.UniqueId, deleted.Name, deleted.Category);
        if (!_filesDeleted.TryGetValue(file.Category, out List<MetaFile>? files))
        {
            files = [];
            _filesDeleted.Add(file.Category, files);
        }
        files.Add(file);
    }

    /// <summary>Called when a download has ended. Failed downloads count too, otherwise the game would wait forever.</summary>
    private void OnFileUpdated(IFile? file, bool isSuccess, bool isFileCreation, FileProcessAsyncCallback? callback, object? customData)
    {
        var counter = (FileCounter)customData!;
        if (file is not null && isSuccess)
        {
            if (!_filesUpdated.TryGetValue(file.Category, out HashSet<IFile>? files))
            {
                files = [];
                _filesUpdated.Add(file.Category, files);
            }
            files.Add(file);
        }
        else
            counter.HasFailures = true;
        counter.Increment();
        UpdatingFilesFromServerCompletion = counter.Ratio;
        if (counter.IsDone)
            EndUpdate(counter);
        _fileUpdatedFromServer.Alive?.Invoke();
    }

    /// <summary>
    /// Ends an update. After a failed download, the database version stays unchanged, so that the server lists the missing file again.
    /// </summary>
    private void EndUpdate(FileCounter counter)
    {
        // Ignore an update from an earlier start.
        if (!_runningUpdates.Remove(counter))
            return;
        if (!counter.HasFailures && StandaloneFilesMap is { } versioned)
            versioned.ClientDatabaseVersion = Math.Max(versioned.ClientDatabaseVersion, counter.DatabaseVersion);
        if (UpdatingFilesFromServer)
            return;
        UpdatingFilesFromServerCompletion = 1f;
        State = FileManagerState.ReadyAndUpToDate;
    }

    private void LogDebug(string message)
    {
        if (DebugMode)
            Logger.Log(nameof(FileManager), message);
    }
}
