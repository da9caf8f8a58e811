namespace Database;

// Loads the catalogs from their files in parallel.
public sealed partial class Database
{
    /// <summary>Starts loading and returns immediately. An incremental load skips loaded catalogs whose files haven't changed.</summary>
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
