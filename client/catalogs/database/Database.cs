using GameSettings;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Database;

/// <summary>The game's catalogs, and a snapshot of their content. The snapshot is loaded from the file "Database.db" at start-up.</summary>
[Storable]
public sealed class Database
{
    /// <summary>The catalogs, one of each kind. Entries may be null.</summary>
    [Authored]
    internal List<ICatalog?> _catalogs = [];

    [DtdSerializeField]
    internal List<IDatabaseData?> _databaseData = [];

    [DtdSerializeField]
    internal DateTime _generationDate = DateTime.UtcNow;

    [DtdSerializeField]
    internal int _version;

    [DtdSerializeField]
    internal string _clientVersion = "";

    public List<ICatalog?> Catalogs
    {
        get => _catalogs;
        set => _catalogs = value;
    }

    /// <summary>The creation time of the snapshot, in UTC.</summary>
    public DateTime GenerationDate
    {
        get => _generationDate;
        set => _generationDate = value;
    }

    /// <summary>The version of the game-data files. The game sends it to the server, which reports the files that have changed since.</summary>
    public int Version
    {
        get => _version;
        set => _version = value;
    }

    /// <summary>The version of the game that wrote the snapshot.</summary>
    public string ClientVersion
    {
        get => _clientVersion;
        set => _clientVersion = value;
    }

    public LocalizationCatalog? LocalizationCatalog => GetCatalog<LocalizationCatalog>();
    public GameSettingsCatalog? GameSettingsCatalog => GetCatalog<GameSettingsCatalog>();
    public PurchaseCatalog? PurchaseCatalog => GetCatalog<PurchaseCatalog>();

    /// <summary>Returns the bytes of a new snapshot; null if a catalog isn't loaded.</summary>
    public static byte[]? Serialize(Database? database)
    {
        if (database is null || !database.AreAllCatalogsLoaded())
            return null;
        database.OnPreSerialize();
        return DtdTools.Serialize(database);
    }

    /// <summary>Reads a snapshot into the given catalogs. Returns null if the bytes contain something else.</summary>
    public static Database? _Deserialize(byte[] content, List<ICatalog?> catalogs)
    {
        if ((DatabasePreloader.TakeIfSame(content) ?? DtdTools.Deserialize<Database>(content)) is not { } database)
            return null;
        database._catalogs = catalogs;
        database.OnPostDeserialize();
        return database;
    }

    /// <summary>Returns the first catalog of this class or a derived one.</summary>
    public T? GetCatalog<T>()
        where T : class, IBaseCatalog
    {
        foreach (ICatalog? catalog in _catalogs)
            if (catalog is T match && catalog != null)
                return match;
        return null;
    }

    public bool IsLoaded() => AreAllCatalogsLoaded();

    public bool AreAllCatalogsLoaded()
    {
        foreach (ICatalog? catalog in _catalogs)
            if (catalog != null && !catalog.IsCatalogLoaded)
                return false;
        return true;
    }

    /// <summary>Marks all catalogs as not loaded. They keep their content until it is replaced.</summary>
    public void Unload()
    {
        foreach (ICatalog? catalog in _catalogs)
            if (catalog != null)
                catalog.IsCatalogLoaded = false;
    }

    public void OnPreSerialize()
    {
        _databaseData.Clear();
        foreach (ICatalog? catalog in _catalogs)
        {
            if (catalog == null || catalog.GetDatabaseData() is not { } data)
                continue;
            data.OnPreSerialize(catalog);
            _databaseData.Add(data);
        }
        _generationDate = ZorvikTime.UtcNow;
    }

    public void OnPostDeserialize()
    {
        foreach (IDatabaseData? data in _databaseData)
        {
            if (data is null)
                continue;
            Type type = data.GetCatalogType();
            foreach (ICatalog? catalog in _catalogs)
            {
                if (catalog == null || catalog.GetType() != type)
                    continue;
                catalog.SetDatabaseData(data);
                catalog.IsCatalogLoaded = true;
                data.OnPostDeserialize(catalog);
            }
        }
    }

    /// <summary>Starts loading the catalogs in parallel. An incremental load skips loaded catalogs whose files haven't changed.</summary>
    public void LoadCatalogAsync(ICatalog.LoadingType loadingType)
    {
        var loads = new ParallelAsyncOperations { AllowSceneActivation = true };
        foreach (ICatalog? catalog in _catalogs)
        {
            if (catalog == null)
            {
                Logger.LogError(nameof(Database), "A catalog is null when performing loading.");
                continue;
            }
            bool isUpdate = catalog.IsCatalogLoaded && loadingType == ICatalog.LoadingType.Incremental;
            if (isUpdate && !(FileManager.HasInstance && catalog.AreFilesUpdated(FileManager.Instance)))
                continue;
            catalog.IsCatalogLoaded = false;
            IAsyncOperation load = catalog.CreateLoadingOperation(null, loadingType);
            if (isUpdate)
                load.Done += _ => HandleFailedUpdate(catalog);
            loads.AddOperation(load);
        }
        loads.Execute();
    }

    /// <summary>Raises the loaded event of each catalog that is loaded.</summary>
    public void RaisePostLoadEvent()
    {
        foreach (ICatalog? catalog in _catalogs)
        {
            if (catalog == null)
                continue;
            if (catalog.IsCatalogLoaded)
                catalog.RaiseLoadedEvent();
            else
                Logger.LogError(nameof(Database), $"Cannot raise loaded event on a not loaded catalog : {catalog.GetType().Name}");
        }
    }

    internal bool IsAnyCatalogLoading()
    {
        foreach (ICatalog? catalog in _catalogs)
            if (catalog != null && catalog.IsLoading)
                return true;
        return false;
    }

    /// <summary>Returns the names of the missing catalogs, for the log.</summary>
    internal string ListMissingCatalogs() =>
        string.Join(
            ", ",
            _catalogs.Where(static catalog => catalog != null && !catalog.IsCatalogLoaded).Select(static catalog => catalog!.GetType().Name)
        );

    /// <summary>Counts a failed update. The catalog stays usable, since it still has its previous content.</summary>
    private static void HandleFailedUpdate(ICatalog catalog)
    {
        if (catalog.IsCatalogLoaded)
            return;
        CatalogFileFailures.Count++;
        catalog.IsCatalogLoaded = true;
    }
}
