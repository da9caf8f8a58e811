using Purchase;
using Vehicle;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Kivo.Shop;

/// <summary>What the shop can sell, asked by screens.</summary>
public static class ShopHelpers
{
    /// <summary>The cars of the season's teams, in the season's order. The academy's belong to everybody.</summary>
    public static List<IPurchasable> GetAllCarStoreItems()
    {
        var cars = new List<IPurchasable>();
        if (DatabaseManager.TryGetInstance is not { } database || database.GetCatalog<Catalog>() is not { } catalog
            || database.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonData() is not { } season) return cars;
        foreach (int id in season.TeamsOrder)
        {
            if (season.Teams.TryGetValue(id, out KivoTeam? team) && !team.IsGenericTeam
                && catalog.FindDescriptionFromModelId(team.PurchasableCarModelDescriptionUID) is { } car) cars.Add(car);
        }
        return cars;
    }

    /// <summary>Everything that can be had and has all of the tags.</summary>
    /// <param name="matchExactly">It has no others.</param>
    public static List<TaggedPurchasable> GetItemsByTags(ServerTag[] tags, bool matchExactly = false) =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } catalog ? []
            : [.. catalog.GetPurchasableItems().Where(entry => entry.HasTags(tags, hasAll: !matchExactly, hasExactly: matchExactly))];
}
