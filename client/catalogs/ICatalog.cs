using Database;

/// <summary>Marks types that can be looked up in the catalog database.</summary>
public interface IBaseCatalog;

/// <summary>Game data of one kind, such as races or settings. It is loaded at start-up, and updated when game-data files change.</summary>
public abstract partial class ICatalog : DataAsset, IBaseCatalog
{
    private bool _isCatalogLoaded;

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

    /// <summary>Returns the content in the form in which the catalog database stores it.</summary>
    public abstract IDatabaseData GetDatabaseData();

    /// <summary>Replaces the content. Data of another type is rejected, and the catalog keeps its content.</summary>
    public abstract void SetDatabaseData(IDatabaseData data);

    public abstract void Clear();

    /// <summary>Returns the categories of the game-data files that the catalog is built from.</summary>
    public abstract IFileCategory[] GetFileCategories();
}
