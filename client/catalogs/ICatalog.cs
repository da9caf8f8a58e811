using System.Collections;
using System.Diagnostics;
using Database;

/// <summary>Marks types that can be looked up in the catalog database.</summary>
public interface IBaseCatalog;

/// <summary>Game data of one kind, such as races or settings. It is loaded at start-up, and updated when game-data files change.</summary>
public abstract class ICatalog : DataAsset, IBaseCatalog
{
    /// <summary>Seconds after which an unfinished load counts as failed.</summary>
    internal const float LoadTimeout = 60f;

    private bool _isCatalogLoaded;
    private bool _isLoading;
    private bool _areExcludedFilesLoaded;

    /// <summary>Whether all files of a catalog are loaded, or only the changed ones.</summary>
    public enum LoadingType
    {
        Full = 0,
        Incremental = 1,
    }

    /// <summary>Whether the catalog is complete and usable.</summary>
    public bool IsCatalogLoaded
    {
        get => _isCatalogLoaded;
        set => _isCatalogLoaded = value;
    }

    public bool IsLoading => _isLoading;

    /// <summary>Whether the last successful load included the files that the game normally excludes.</summary>
    public bool AreExcludedFilesLoaded => _areExcludedFilesLoaded;

    /// <summary>Returns the content in the form in which the catalog database stores it.</summary>
    public abstract IDatabaseData GetDatabaseData();

    /// <summary>Replaces the content. Data of another type is rejected, and the catalog keeps its content.</summary>
    public abstract void SetDatabaseData(IDatabaseData data);

    public abstract void Clear();

    /// <summary>Returns the categories of the game-data files that the catalog is built from.</summary>
    public abstract IFileCategory[] GetFileCategories();

    /// <summary>Starts loading the catalog. The callback is called at the end, even if files couldn't be read.</summary>
    public abstract void SelfBuild(Action<ICatalog>? loadedEvent, LoadingType loadingType, bool loadExcludedFiles);

    /// <summary>Returns the operation that loads the catalog, not started yet.</summary>
    public abstract IAsyncOperation CreateLoadingOperation(Action<ICatalog>? loadedEvent, LoadingType loadingType);

    public abstract void RaiseLoadedEvent();

    /// <summary>Returns whether the server has changed or deleted any of this catalog's files.</summary>
    public bool AreFilesUpdated(FileManager fileManager) =>
        Array.Exists(GetFileCategories(), category =>
            fileManager.FilesUpdated.ContainsKey(category) || fileManager.FilesDeleted.ContainsKey(category)
        );

    public Dictionary<IFileCategory, HashSet<IFile>> GetFilesUpdated(FileManager fileManager) => Select(fileManager.FilesUpdated);

    public Dictionary<IFileCategory, List<MetaFile>> GetFilesDeleted(FileManager fileManager) => Select(fileManager.FilesDeleted);

    /// <summary>Loads a catalog. All loads use this routine.</summary>
    /// <param name="loadFilesAction">Reads the files, or starts reading them.</param>
    public static IEnumerator _PerformLoadCatalogOperation(
        ICatalog catalog,
        LoadingType loadingType,
        Action<FileManager, ICatalog, LoadingType, bool>? loadFilesAction,
        bool loadExcludedFiles
    )
    {
        string name = catalog.GetType().Name;
        if (catalog._isLoading)
        {
            Logger.LogError(name, "Catalog is already loading");
            yield break;
        }
        if (FileManager.TryGetInstance is not { } fileManager || loadFilesAction is null)
        {
            Logger.LogWarning(name, $"Cannot load {name} without a file manager in the scene or with a load file callback null.");
            yield break;
        }
        long start = Stopwatch.GetTimestamp();
        catalog._isLoading = true;
        while (fileManager.State == FileManagerState.NotReady)
            yield return null;
        DatabaseManager.LogDebug(name, $"{name} needs to be loaded : ({loadingType})");
        if (loadingType == LoadingType.Full)
            catalog.Clear();

        bool isSuccess = TryLoadFiles(catalog, loadingType, loadFilesAction, loadExcludedFiles, fileManager);
        for (float timer = 0f; isSuccess && fileManager.HasLoadingFiles; timer += GetFrameTime())
        {
            if (timer > LoadTimeout)
            {
                Logger.LogError(name, $"The files were not read within {LoadTimeout} seconds");
                isSuccess = false;
            }
            else
                yield return null;
        }
        if (isSuccess)
        {
            catalog.IsCatalogLoaded = true;
            catalog._areExcludedFilesLoaded = loadExcludedFiles;
        }
        catalog._isLoading = false;
        DatabaseManager.LogDebug(
            name,
            isSuccess ? $"{name} loaded in {Stopwatch.GetElapsedTime(start)}" : $"{name} : an error occurred while loading the files."
        );
        catalog.RaiseLoadedEvent();
    }

    /// <summary>Returns the duration of the last frame, limited so that one long frame can't cause a timeout.</summary>
    internal static float GetFrameTime() => Math.Clamp(Clock.UnscaledFrameTime, 0f, ZorvikTime.MAX_FRAME_DURATION_CLAMPING_FOR_TIMERS);

    private static bool TryLoadFiles(
        ICatalog catalog,
        LoadingType loadingType,
        Action<FileManager, ICatalog, LoadingType, bool> loadFilesAction,
        bool loadExcludedFiles,
        FileManager fileManager
    )
    {
        try
        {
            loadFilesAction(fileManager, catalog, loadingType, loadExcludedFiles);
            return true;
        }
        catch (Exception error)
        {
            string name = catalog.GetType().Name;
            Logger.LogWarning(name, $"An exception occurred while loading catalog {name} : Exception = {error}");
            return false;
        }
    }

    private Dictionary<IFileCategory, T> Select<T>(IReadOnlyDictionary<IFileCategory, T> files)
    {
        var own = new Dictionary<IFileCategory, T>();
        foreach (IFileCategory category in GetFileCategories())
            if (files.TryGetValue(category, out T? found))
                own[category] = found;
        return own;
    }
}
