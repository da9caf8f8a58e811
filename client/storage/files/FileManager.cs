using Zorvik.Defines;

/// <summary>Whether the state of the game-data files is known, and matches the server.</summary>
public enum FileManagerState
{
    NotReady = 0,
    ReadyAndUpToDate = 1,

    /// <summary>The server couldn't report what has changed.</summary>
    ReadyAndOutDated = 2,
}

/// <summary>Manages the game-data files that come from the server or were created on this device.</summary>
public sealed partial class FileManager : Singleton<FileManager>
{
    [Authored]
    internal VersionedFilesMap _standaloneVersionedFiles = null!;

    [Authored]
    internal bool _debugMode;

    private readonly HashSet<IFile> _loadedFiles = [];
    private VolatileFilesMap? _volatileFiles;

    public FileManager() => (Local, Network) = (new LocalFileManager(this), new NetworkFileManager(this));

    public LocalFileManager Local { get; }
    public NetworkFileManager Network { get; }

    public VersionedFilesMap? StandaloneFilesMap => _standaloneVersionedFiles.Alive;

    /// <summary>The map of the files created on this device; null until the manager has been started.</summary>
    public VolatileFilesMap? VolatileFiles => _volatileFiles.Alive;

    /// <summary>Files that stay in memory for later requests.</summary>
    public IReadOnlyCollection<IFile> LoadedFiles => _loadedFiles;

    /// <summary>Whether to log more details. Always true while log files are written.</summary>
    public bool DebugMode
    {
        get => _debugMode || Logger.EnableFileLog;
        set => _debugMode = value;
    }

    public FileManagerState State { get; internal set; }
    public bool HasLoadingFiles => _LoadingFiles > 0;

    /// <summary>Number of files being loaded from this device.</summary>
    internal int _LoadingFiles { get; set; }

    /// <summary>Returns the map that lists a file.</summary>
    public IFilesMap? GetFilesMap(string fileName, bool alsoExcludedFiles, bool onlySelfFiles)
    {
        if (StandaloneFilesMap is { } versioned && versioned._IsFilePresent(fileName, alsoExcludedFiles, onlySelfFiles))
            return versioned;
        return VolatileFiles is { } own && own._IsFilePresent(fileName) ? own : null;
    }

    /// <summary>Returns the map for files of a category.</summary>
    public IFilesMap? GetFilesMap(IFileCategory category)
    {
        if (StandaloneFilesMap is { } versioned && versioned._HandleCategory(category))
            return versioned;
        if (VolatileFiles is { } own && own._HandleCategory(category))
            return own;
        Logger.LogWarning(
            nameof(FileManager),
            "File category is not handled by the file manager, maybe you should at it to the static "
                + "list _handledCategories of the VersionedFileMap."
        );
        return null;
    }

    public bool IsFilePresent(string fileName, bool alsoExcludedFiles, bool onlySelfFiles) =>
        GetFilesMap(fileName, alsoExcludedFiles, onlySelfFiles) is not null;

    /// <summary>Returns whether a file is listed and not deleted.</summary>
    public bool IsFileAvailable(string fileName, bool alsoExcludedFiles) =>
        StandaloneFilesMap?._IsFileAvailable(fileName, alsoExcludedFiles) == true || VolatileFiles?._IsFileAvailable(fileName) == true;

    /// <summary>Returns the names of the server's files in a category.</summary>
    public List<string> GetVersionedFilesNameFromCategory(IFileCategory filesCategory, bool alsoExcludedFiles) =>
        StandaloneFilesMap?.GetFilesNameFromCategory(filesCategory, alsoExcludedFiles)
        ?? throw new InvalidOperationException(
            $"FileManager : There is no versioned files map for current platform {PlatformManager.Instance.CurrentPlatform} !"
        );

    /// <summary>Returns whether new ids from the server are higher than all ids in use.</summary>
    public bool CheckUniqueIdsValidity(params IReadOnlyList<int> UIDs) =>
        UIDs.Count == 0 || StandaloneFilesMap is not { } map || map.GetFiles().Count == 0 || map.GetMaxUniqueId() < UIDs.Min();

    public int GetVersionedFilesMaxUniqueId() => StandaloneFilesMap?.GetMaxUniqueId() ?? int.MinValue;

    public void AddFileToLoadedCache(IFile? file)
    {
        if (file is not null)
            _loadedFiles.Add(file);
    }

    public bool TryGetFileInLoadedCache(string fileName, out IFile? file)
    {
        file = _loadedFiles.FirstOrDefault(loaded => loaded.Name == fileName);
        return file is not null;
    }

    public bool TryUnloadFileFromLoadedCache(string fileName) =>
        TryGetFileInLoadedCache(fileName, out IFile? file) && _loadedFiles.Remove(file!);

    public bool TryUnloadFileFromLoadedCache(IFile file) => TryUnloadFileFromLoadedCache(file.Name);

    public void UnloadAllFilesFromLoadedCache() => _loadedFiles.Clear();

    /// <summary>Writes the map of the files created on this device. The other map ships with the game and is never written.</summary>
    public static void SaveFilesMap(IFilesMap? filesMap)
    {
        if (filesMap is not VolatileFilesMap || filesMap == null)
            return;
        try
        {
            IFilesMap.SaveToPersistentData(VolatileMapPath, filesMap);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(FileManager), $"The list of files can't be saved: {error.Message}", error);
        }
    }

    public void SaveAllFilesMaps() => SaveFilesMap(_volatileFiles);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        if (ReferenceEquals(TryGetInstance, this))
            FileUtils.CreateDirectory(GetPersistentDataFilePath(FilesFolder, ""));
    }

    protected override void OnFirstFrame()
    {
        if (StandaloneFilesMap is null)
            Logger.LogError(nameof(FileManager), "You need to assign a VersionedFilesMap in order to the file manager to work properly.");
    }

    protected override void OnDisable() => SaveAllFilesMaps();

    protected override void OnAppQuit() => SaveAllFilesMaps();

    protected override void OnAppPause(bool paused)
    {
        if (paused)
            SaveAllFilesMaps();
    }
}
