using Database;

/// <summary>Marks what can be looked up in the catalog database.</summary>
public interface IBaseCatalog;

/// <summary>
/// The game's data of one kind: races, seasons, settings, texts. The catalog database fills it at start-up; after that it follows the
/// game-data files that change.
/// </summary>
public abstract partial class ICatalog : DataAsset, IBaseCatalog
{
    private bool _isCatalogLoaded;

    public enum LoadingType
    {
        Full = 0,
        Incremental = 1,
    }

    /// <summary>The catalog is complete and usable.</summary>
    public bool IsCatalogLoaded
    {
        get => _isCatalogLoaded;
        set => _isCatalogLoaded = value;
    }

    /// <summary>The content as the catalog database stores it.</summary>
    public abstract IDatabaseData GetDatabaseData();

    /// <summary>Takes over content of its own kind. Anything else is refused, and the catalog keeps what it has.</summary>
    public abstract void SetDatabaseData(IDatabaseData data);

    /// <summary>Drops the content.</summary>
    public abstract void Clear();

    /// <summary>The kinds of game-data files that it is made of.</summary>
    public abstract IFileCategory[] GetFileCategories();
}
