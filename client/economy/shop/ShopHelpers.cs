using Purchase;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;
using Zorvik.Network;

namespace Zorvik.Kivo.Shop;

/// <summary>What the shop can sell, asked by screens.</summary>
public static partial class ShopHelpers
{
    public static PurchaseDescription? PurchaseDesc => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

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
        PurchaseDesc is not { } catalog ? [] : [.. catalog.GetPurchasableItems().Where(entry => entry.HasTags(tags, hasAll: !matchExactly, hasExactly: matchExactly))];

    /// <summary>The first bundle of an offer that has a car in it. Nobody looks behind an id that is no bundle's.</summary>
    public static BundleDescription? RetrieveVehicleBundleFromStoreDesc(StoreDescription desc) => PurchaseDesc is not { } catalog ? null
        : desc.Items.Select(catalog.GetBundle).TakeWhile(static bundle => bundle is not null).FirstOrDefault(static bundle => PurchaseHelper.IsVehicleBundle(bundle!));

    public static void ClaimDailyPart(KivoPlayerProfile profile, int slotIndex, Action<bool, RnDProfile?, KivoShopProfile?, ShopDailySlot?>? callback) =>
        GSManager.Instance.AddRequest(new GSClaimDailyPartRequest(profile, slotIndex, callback));

    /// <summary>Turns over the cards of what was bought. The player has the parts already.</summary>
    public static void RevealParts(IEnumerable<RewardList> rewards)
    {
        List<PerformancePartDescription> parts = [];
        foreach (string id in rewards.SelectMany(static list => list.Items))
        {
            if (int.TryParse(id, out int uid) && RnDHelpers.FindPartDesc(uid) is { } part) parts.Add(part);
            else Logger.LogError(nameof(ShopHelpers), "One of the received reward UIDs was not an integer and could not be given to the player");
        }
        if (parts.Count > 0) KivoRewardFeedbackManager.TryGetInstance?.DisplayPartsFeedback(parts, null, haveNext: false);
        RnDHelpers.RefreshMainMenuPartNotifications();
    }
}
