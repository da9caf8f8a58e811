using Purchase;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Where things of the map learn how they are sold.</summary>
internal static class MapPurchasables
{
    /// <summary>None for tools, which have no shop. A game without one is told in the log.</summary>
    public static PurchaseDescription? Find(IPurchasable sold)
    {
        if (!GameLoop.IsRunning || DatabaseManager.TryGetInstance is not { } database) return null;
        PurchaseDescription? description = database.GetCatalog<PurchaseCatalog>()?.Description;
        if (description is null) Logger.LogError(sold.GetType().Name, "Purchase catalog is null!");
        return description;
    }
}
