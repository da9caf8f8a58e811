/*
 * Builds purchase contexts: a specific class for races, events, parts, paints and store items, and
 * the general QuorPurchaseContext for the rest. The plural methods call their singular counterpart
 * for each element, so a rule for one part or paint also holds for lists. PurchaseContextComparer
 * puts such contexts in order.
 */
using QuorProfile;
using Store;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Common.Player;

namespace Purchase;

/// <summary>Creates the usual purchases of each kind of item.</summary>
public static class PurchaseContextFactory
{
    public static QuorPurchaseContext GenerateContext(IPurchasable purchasable, IJobsOwnerProfile? ownerProfile) =>
        new(purchasable, count: 1, instantPurchase: true, ownerProfile);

    /// <summary>
    /// The race must also implement IPurchasable, otherwise the cast throws an
    /// InvalidCastException.
    /// </summary>
    public static QuorPurchaseContext GenerateContextRace(IRace race) => new QuorPurchaseContextRaceAccess((IPurchasable)race);

    public static QuorPurchaseContext GenerateContextEvent(IPurchasable eventPvP) => new QuorPurchaseContextEventPvP(eventPvP);

    /// <summary>Creates the purchase of a part. Cosmetic parts are delivered immediately.</summary>
    public static QuorPurchaseContext GenerateContextPart(
        QuorVehicleProfile vehicle,
        PartDescription part,
        IJobsOwnerProfile? ownerProfile
    ) => new QuorPurchaseContextPart(vehicle, part, part.PartCollection.PartType.IsCosmetic(), ownerProfile);

    /// <summary>
    /// Keeps the order of the list and allows mixed parts, since immediate delivery is decided for
    /// each one. An empty list gives an empty array.
    /// </summary>
    public static QuorPurchaseContext[] GenerateContextParts(
        QuorVehicleProfile vehicle,
        List<PartDescription> parts,
        IJobsOwnerProfile? ownerProfile
    ) => [.. parts.Select(part => GenerateContextPart(vehicle, part, ownerProfile))];

    public static QuorPurchaseContext GenerateContextPaint(PaintDescription paint, IJobsOwnerProfile? ownerProfile) =>
        new QuorPurchaseContextPaint(paint, ownerProfile);

    public static QuorPurchaseContext[] GenerateContextPaints(List<PaintDescription> paints, IJobsOwnerProfile? ownerProfile) =>
        [.. paints.Select(paint => GenerateContextPaint(paint, ownerProfile))];

    public static QuorPurchaseContext GenerateContextStore(StoreDescription offer) => new(offer);

    public static QuorPurchaseContext GenerateContextStore(IQuorStoreItem storeItem, params ReadOnlySpan<object?> customData) =>
        new QuorPurchaseContextStore(storeItem, customData);

    public static QuorPurchaseContext GenerateContextDailyEventReroll(DailyEventRerollDescription reroll) => new(reroll);
}

/// <summary>Sorts purchases by the level that they need, then by price.</summary>
public sealed class PurchaseContextComparer : IComparer<QuorPurchaseContext>
{
    /// <summary>
    /// Both contexts must be non-null, as the null-forgiving operators assert.
    /// </summary>
    public int Compare(QuorPurchaseContext? x, QuorPurchaseContext? y)
    {
        int order = x!.GetNeededLevel().CompareTo(y!.GetNeededLevel());
        // Prices count only between equal levels: a purchase that needs level 3 sorts before one
        // that needs level 5 even if it costs more. The prices are requested with the purchase
        // history taken into account.
        return order != 0 ? order : x.GetPrices(disregardPurchaseHistory: false).CompareTo(y.GetPrices(disregardPurchaseHistory: false));
    }
}
