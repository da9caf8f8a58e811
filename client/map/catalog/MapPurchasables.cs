using Purchase;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Finds out how elements of the map are sold.</summary>
internal static class MapPurchasables
{
    /// <summary>Returns all entries of the purchase catalog. Returns null if the game isn't running or the catalog isn't loaded.</summary>
    /// <param name="sold">The calling element, for the log.</param>
    public static PurchaseDescription? Find(IPurchasable sold)
    {
        if (!GameLoop.IsRunning || DatabaseManager.TryGetInstance is not { } database)
            return null;
        PurchaseDescription? description = database.GetCatalog<PurchaseCatalog>()?.Description;
        if (description is null)
            Logger.LogError(sold.GetType().Name, "Purchase catalog is null!");
        return description;
    }
}
