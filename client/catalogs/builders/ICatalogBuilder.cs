using System.Collections;
using Network;
using static ICatalog;

/// <summary>Fills the catalogs of one kind from game-data files.</summary>
public abstract class ICatalogBuilder
{
    /// <summary>Adds a binder for each category of files. The binder converts the files to records of the catalog.</summary>
    public abstract void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers);
}

public abstract class ICatalogBuilder<T_Catalog> : ICatalogBuilder
    where T_Catalog : ICatalog;

/// <summary>The base of all catalog builders. A derived builder defines which files belong to its catalog.</summary>
public abstract class ICatalogBuilder<T_Catalog, T_CatalogBuilder> : ICatalogBuilder<T_Catalog>
    where T_Catalog : ICatalog
    where T_CatalogBuilder : ICatalogBuilder<T_Catalog, T_CatalogBuilder>, new()
{
    private static readonly Action<FileManager, ICatalog, LoadingType, bool> _loadFilesAction = LoadCatalogFiles;

    private static T_CatalogBuilder? _singletonBuilder;
    private static T_Catalog? _boundCatalog;
    private static Dictionary<IFileCategory, ICatalogBuilderFileBinder> _handledFilesBinders = [];
    private static Listeners<Action<ICatalog>> _catalogLoadedEvent;

    static ICatalogBuilder() => GameLoop.Ended += static () => _catalogLoadedEvent = default;

    /// <summary>Raised when loading has ended, even if it has failed. All listeners are then removed.</summary>
    public static event Action<ICatalog>? CatalogLoadedEvent
    {
        add => _catalogLoadedEvent.Add(value);
        remove => _catalogLoadedEvent.Remove(value);
    }

    private static T_CatalogBuilder Builder => _singletonBuilder ??= new T_CatalogBuilder();

    /// <summary>The name of the loading operation, for log lines and run-time statistics.</summary>
    protected virtual string OperationName => $"Load {typeof(T_Catalog).Name} catalog";

    /// <summary>The log tag and message for a file that can't be read.</summary>
    protected virtual (string Tag, string Message) UnreadableFile => (typeof(T_Catalog).Name, "Unable to load the desc from file.");

    /// <summary>Returns the log tag and message for a file that can't be read. Overridden by builders with a message for each category.</summary>
    protected virtual (string Tag, string Message) DescribeUnreadableFile(IFileCategory category) => UnreadableFile;

    public static void RaiseCatalogLoadedEvent(T_Catalog catalog)
    {
        if (_catalogLoadedEvent.Alive is not { } listeners)
            return;
        _catalogLoadedEvent = default;
        listeners(catalog);
    }

    public static IEnumerator CreateCatalogLoadingRoutine(T_Catalog catalog, LoadingType loadingType, bool loadExcludedFiles) =>
        _PerformLoadCatalogOperation(catalog, loadingType, _loadFilesAction, loadExcludedFiles);

    public static IAsyncOperation CreateCatalogLoadingOperation(T_Catalog catalog, LoadingType loadingType) =>
        new(CreateCatalogLoadingRoutine(catalog, loadingType, loadExcludedFiles: false), Builder.OperationName)
        {
            AllowSceneActivation = true,
        };

    public static void LoadCatalogFromFiles(T_Catalog catalog, LoadingType loadingType, bool loadExcludedFiles) =>
        RoutineManager.Start(CreateCatalogLoadingRoutine(catalog, loadingType, loadExcludedFiles));

    public static void LoadCatalogFiles(FileManager fileManager, ICatalog catalog, LoadingType loadingType, bool loadExcludedFiles)
    {
        if (loadingType == LoadingType.Full)
            LoadCatalogFilesFull(fileManager, (T_Catalog)catalog, loadExcludedFiles);
        else
            LoadCatalogFilesIncremental(fileManager, (T_Catalog)catalog);
    }

    /// <summary>Starts reading all files of the catalog asynchronously.</summary>
    public static void LoadCatalogFilesFull(FileManager fileManager, T_Catalog catalog, bool loadExcludedFiles)
    {
        TryPopulateFileBinders(catalog);
        foreach (IFileCategory category in _handledFilesBinders.Keys)
        {
            var loaded = new FileProcessAsyncCallback(OnNetworkFileLoaded, null, category);
            foreach (string name in fileManager.GetVersionedFilesNameFromCategory(category, loadExcludedFiles))
                fileManager.Local.GetFileAsync(name, loaded, loadExcludedFiles);
        }
    }

    public static void LoadCatalogFilesIncremental(FileManager fileManager, T_Catalog catalog)
    {
        DeleteFilesIncremental(fileManager, catalog);
        UpdateFilesIncremental(fileManager, catalog);
    }

    public static void DeleteFilesIncremental(FileManager fileManager, T_Catalog catalog)
    {
        TryPopulateFileBinders(catalog);
        Dictionary<IFileCategory, List<MetaFile>> deleted = catalog.GetFilesDeleted(fileManager);
        foreach ((IFileCategory category, ICatalogBuilderFileBinder binder) in _handledFilesBinders)
            if (deleted.TryGetValue(category, out List<MetaFile>? files))
                binder.DeleteFilesIncremental(files);
    }

    public static void UpdateFilesIncremental(FileManager fileManager, T_Catalog catalog)
    {
        TryPopulateFileBinders(catalog);
        Dictionary<IFileCategory, HashSet<IFile>> updated = catalog.GetFilesUpdated(fileManager);
        foreach ((IFileCategory category, ICatalogBuilderFileBinder binder) in _handledFilesBinders)
            if (updated.TryGetValue(category, out HashSet<IFile>? files))
                binder.UpdateFilesIncremental(files);
    }

    /// <summary>Creates the binders for a catalog, unless they exist already. The game has one catalog of each kind.</summary>
    public static void TryPopulateFileBinders(T_Catalog catalog)
    {
        if (ReferenceEquals(_boundCatalog, catalog))
            return;
        _boundCatalog = catalog;
        _handledFilesBinders = [];
        Builder.PopulateHandledFileBinders(catalog, _handledFilesBinders);
    }

    private static void OnNetworkFileLoaded(
        IFile? fileLoaded,
        bool isSuccess,
        bool isFileCreation,
        FileProcessAsyncCallback? callback,
        object? customData
    )
    {
        if (
            fileLoaded is not null
            && isSuccess
            && _handledFilesBinders.TryGetValue(fileLoaded.Category, out ICatalogBuilderFileBinder? binder)
        )
        {
            binder.LoadFile(fileLoaded);
            return;
        }
        (string tag, string message) = customData is IFileCategory category
            ? Builder.DescribeUnreadableFile(category)
            : Builder.UnreadableFile;
        Logger.LogError(tag, message);
    }
}
