using Purchase;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Finds out how elements of the map are sold.</summary>
internal static class MapPurchasables
{
    /// <summary>Returns the purchase catalog, or null in editor tools, which have no shop. A missing catalog in the game is logged.</summary>
    public static PurchaseDescription? Find(IPurchasable sold)
    {
        if (!GameLoop.IsRunning || DatabaseManager.TryGetInstance is not { } database) return null;
        PurchaseDescription? description = database.GetCatalog<PurchaseCatalog>()?.Description;
        if (description is null) Logger.LogError(sold.GetType().Name, "Purchase catalog is null!");
        return description;
    }
}
