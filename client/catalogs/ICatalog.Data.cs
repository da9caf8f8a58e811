/*
 * Connects a catalog to its typed content and to the static load functions of its builder. Loading
 * registers the caller's handler on the builder's CatalogLoadedEvent and then passes this catalog
 * on, while the database reads and replaces the content through _data.
 */
using Database;

/// <summary>A catalog with its own data class and builder.</summary>
public abstract class ICatalog<T_Catalog, T_Data, T_CatalogBuilder> : ICatalog
    where T_Catalog : ICatalog<T_Catalog, T_Data, T_CatalogBuilder>
    where T_Data : class, IDatabaseData, new()
    where T_CatalogBuilder : ICatalogBuilder<T_Catalog, T_CatalogBuilder>, new()
{
    /// <summary>
    /// Starts as an empty object, so GetDatabaseData has something to return before any load.
    /// </summary>
    private protected T_Data _data = new();

    public override void SelfBuild(Action<ICatalog>? loadedEvent, LoadingType loadingType, bool loadExcludedFiles)
    {
        // Added before the load starts, so a load that ends within the next call still reaches the
        // handler.
        ICatalogBuilder<T_Catalog, T_CatalogBuilder>.CatalogLoadedEvent += loadedEvent;
        // The cast requires that a subclass names itself as T_Catalog; naming a different catalog
        // fails at run time.
        ICatalogBuilder<T_Catalog, T_CatalogBuilder>.LoadCatalogFromFiles((T_Catalog)this, loadingType, loadExcludedFiles);
    }

    public override IAsyncOperation CreateLoadingOperation(Action<ICatalog>? loadedEvent, LoadingType loadingType)
    {
        ICatalogBuilder<T_Catalog, T_CatalogBuilder>.CatalogLoadedEvent += loadedEvent;
        return ICatalogBuilder<T_Catalog, T_CatalogBuilder>.CreateCatalogLoadingOperation((T_Catalog)this, loadingType);
    }

    public override void RaiseLoadedEvent() => ICatalogBuilder<T_Catalog, T_CatalogBuilder>.RaiseCatalogLoadedEvent((T_Catalog)this);

    /// <summary>
    /// Returns the live object, not a copy, so changes made to it change the catalog.
    /// </summary>
    public override IDatabaseData GetDatabaseData() => _data;

    public override void SetDatabaseData(IDatabaseData data)
    {
        // Null fails this test too, so it is logged and the old content stays.
        if (data is T_Data own)
            _data = own;
        else
            Logger.LogError(GetType().Name, $"Rejected content of the wrong type: {data?.GetType().Name}");
    }
}
