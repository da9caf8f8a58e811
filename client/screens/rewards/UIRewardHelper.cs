/*
 * Builds UIReward objects from two sources. A grand prix reward already has its items split by
 * type, so only its card pack is looked up in the purchase catalog. A special event pack has one
 * mixed list of items, which is resolved and grouped by type here. Both take the card pack's
 * numbers through Describe.
 */
using Purchase;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.UI;

/// <summary>Converts reward data from the catalogs for display.</summary>
public static class UIRewardHelper
{
    private const string Tag = "[UIRewardHelper]";

    public static UIReward GetRewardFromGPEventReward(GPEventReward eventReward)
    {
        // A missing or empty ID, a missing manager, catalog or description, and an entry that
        // isn't a shop pack all end in null. The reward is then returned without a card pack.
        var pack = eventReward.CardPackID is { Length: > 0 } id
            ? DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetCustom(id) as IShopPackDescription
            : null;
        return new UIReward(
            eventReward.ResourcePoints,
            eventReward.KivoCredits,
            pack is null ? null : GetUICardPackFromShopPackDescription(pack),
            eventReward.LiveryUIDs,
            eventReward.StickersUIDs,
            eventReward.HelmetIDs,
            eventReward.CarIDs,
            eventReward.PhysicalRewardIDs
        );
    }

    /// <summary>Returns the rewards of a pack, with a separate list for each type of item.</summary>
    public static UIReward? GetRewardFromSpecialEventPackDescription(SpecialEventPackDescription? pack)
    {
        if (pack is null)
        {
            Logger.LogWarning(Tag, "specialEventDescrition should not be null");
            return null;
        }
        // IDs without a description are dropped by OfType. A lookup gives an empty sequence for a
        // type it doesn't contain, so the lists below are empty rather than null. Items of types
        // not listed below are left out.
        ILookup<PurchaseType, string> things = pack
            .Items.Select(Zorvik.Kivo.Rewards.RewardsHelper.GetItemDescription)
            .OfType<ItemDescription>()
            .ToLookup(static item => item.Type, static item => item.UniqueID);
        return new UIReward(
            pack.ResourcePoints,
            pack.KivoCredits,
            GetUICardPackFromSpecialEventPackDescription(pack),
            [.. things[PurchaseType.Livery]],
            [.. things[PurchaseType.KivoSticker]],
            [.. things[PurchaseType.OfficialHelmet]],
            [.. things[PurchaseType.Vehicle]],
            null
        );
    }

    public static UICardPackReward GetUICardPackFromShopPackDescription(IShopPackDescription shopPack) =>
        Describe(shopPack, shopPack.UniqueID);

    public static UICardPackReward GetUICardPackFromSpecialEventPackDescription(SpecialEventPackDescription pack) => Describe(pack, "");

    /// <summary>
    /// The arguments go by position, in runs of the same type. Two swapped counts or rates would
    /// still compile, so keep this order in step with the constructor of UICardPackReward.
    /// </summary>
    private static UICardPackReward Describe(IShopPackDescription pack, string id) =>
        new(
            id,
            pack.MinPartCount,
            pack.MaxPartCount,
            pack.GuaranteedRegularParts,
            pack.GuaranteedRareParts,
            pack.GuaranteedEpicParts,
            pack.GuaranteedLegendaryParts,
            pack.RegularPartsDropRate,
            pack.RarePartsDropRate,
            pack.EpicPartsDropRate,
            pack.LegendaryPartsDropRate
        );
}
