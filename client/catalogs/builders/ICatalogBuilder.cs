/// <summary>Fills the catalogs of one kind from game-data files.</summary>
public abstract partial class ICatalogBuilder;

public abstract class ICatalogBuilder<T_Catalog> : ICatalogBuilder where T_Catalog : ICatalog;

/// <summary>What all builders share. A builder of its own says only which kinds of files there are, and how their records get in and out.</summary>
public abstract partial class ICatalogBuilder<T_Catalog, T_CatalogBuilder> : ICatalogBuilder<T_Catalog>
    where T_Catalog : ICatalog
    where T_CatalogBuilder : ICatalogBuilder<T_Catalog, T_CatalogBuilder>, new()
{
    private static Action<ICatalog>? _catalogLoadedEvent;

    static ICatalogBuilder() => GameLoop.Ended += static () => _catalogLoadedEvent = null;

    /// <summary>Raised when a load has ended, well or not. It forgets its listeners each time.</summary>
    public static event Action<ICatalog> CatalogLoadedEvent
    {
        add => _catalogLoadedEvent = _catalogLoadedEvent - value + value;
        remove => _catalogLoadedEvent -= value;
    }

    public static void RaiseCatalogLoadedEvent(T_Catalog catalog)
    {
        if (!Utils.IsActionValid(ref _catalogLoadedEvent)) return;
        Action<ICatalog> listeners = _catalogLoadedEvent;
        _catalogLoadedEvent = null;
        listeners(catalog);
    }
}
