namespace Database;

// Loading the catalogs from their files, side by side.
public sealed partial class Database
{
    /// <summary>Returns at once. An incremental load leaves out the catalogs whose files haven't changed.</summary>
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
            bool wasLoaded = catalog.IsCatalogLoaded;
            if (loadingType == ICatalog.LoadingType.Incremental && wasLoaded
                && !(FileManager.HasInstance && catalog.AreFilesUpdated(FileManager.Instance))) continue;
            catalog.IsCatalogLoaded = false;
            IAsyncOperation load = catalog.CreateLoadingOperation(null, loadingType);
            if (wasLoaded && loadingType == ICatalog.LoadingType.Incremental) load.Done += _ => CountLoadFailure(catalog);
            loads.AddOperation(load);
        }
        loads.Execute();
    }

    /// <summary>Tells whoever waits for a catalog.</summary>
    public void RaisePostLoadEvent()
    {
        foreach (ICatalog? catalog in _catalogs)
        {
            if (catalog == null) continue;
            if (catalog.IsCatalogLoaded) catalog.RaiseLoadedEvent();
            else Logger.LogError(nameof(Database), $"Cannot raise loaded event on a not loaded catalog : {catalog.GetType().Name}");
        }
    }

    internal bool IsAnyCatalogLoading()
    {
        foreach (ICatalog? catalog in _catalogs)
            if (catalog != null && catalog.IsLoading) return true;
        return false;
    }

    /// <summary>Lists the catalogs that are missing, for the log.</summary>
    internal string ListMissingCatalogs() => string.Join(", ",
        _catalogs.Where(static catalog => catalog != null && !catalog.IsCatalogLoaded).Select(static catalog => catalog!.GetType().Name));

    /// <summary>A change that could not be applied leaves a usable catalog behind.</summary>
    private static void CountLoadFailure(ICatalog catalog)
    {
        if (catalog.IsCatalogLoaded) return;
        CatalogFileFailures.Count++;
        catalog.IsCatalogLoaded = true;
    }
}
