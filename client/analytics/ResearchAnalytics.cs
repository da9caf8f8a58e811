/*
 * Turns actions on parts and blueprints into calls to the shop, user or main menu analytics
 * service. Nothing is stored here: a report looks up its service and the player's data at the
 * moment of the call. If the lookup gives null, the null-conditional call skips the report
 * together with its arguments, so no player data is fetched and no price is computed.
 */
using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Analytics;

/// <summary>Reports what players do with parts and blueprints, if they allow it.</summary>
internal static class ResearchAnalytics
{
    private static PlayerData Player => IPlayerProfileGameContext.GetAnalyticsPlayerData();
    private static KivoShopService? Shop => KivoShopService.Get();
    private static UserService? User => AnalyticsManager.TryGetInstance?.GetService<UserService>();

    // Products that the player considers buying, can't afford, or has bought.
    public static void ReportPurchaseIntent(string product, CurrencyType currency, float price) =>
        Shop?.PurchaseIntent(Player, new PurchaseData(product, currency, price));

    public static void ReportMissingCurrency(string product, CurrencyType currency, float price) =>
        Shop?.NotEnoughCurrency(Player, new PurchaseData(product, currency, price));

    public static void Confirm(string product, CurrencyType currency, float price) =>
        Shop?.PurchaseConfirm(Player, new PurchaseData(product, currency, price));

    public static void ReportPartEquipped(PerformancePart part) =>
        User?.EquipPart(Player, new RnDPartParameters { partID = part.UniqueID, partRarity = $"{part.Rarity}" });

    /// <summary>
    /// Call this after the part's level has been raised, because the level before the upgrade is
    /// derived by subtracting 1. A part that has just gone from level 4 to 5 is reported with
    /// levelAfterUpgrade 5 and the price that GetUpgradePrice gives for level 4.
    /// </summary>
    public static void ReportPartUpgraded(PerformancePart part) =>
        User?.UpgradePart(
            Player,
            new RnDPartUpgradedParameters
            {
                partID = part.UniqueID,
                partRarity = $"{part.Rarity}",
                levelAfterUpgrade = part.Level,
                resourcePointsSpent = RnDHelpers.GetUpgradePrice(part, part.Level - 1),
            }
        );

    /// <summary>
    /// The ID here is the part's PartDescUID, while equipping and upgrading report its UniqueID.
    /// Cost and yield are both computed from the same count and rarity, so count must be the number
    /// of parts recycled.
    /// </summary>
    public static void Recycle(PerformancePart part, int count) =>
        User?.RecyclePart(
            Player,
            new RnDPartRecycledParameters
            {
                partID = part.PartDescUID,
                partRarity = $"{part.Rarity}",
                partsCountSpent = count,
                kivoCreditsSpent = RnDHelpers.GetRecyclePrice(count, part.Rarity),
                resourcePointsEarned = RnDHelpers.GetRecycleResourcePoints(count, part.Rarity),
            }
        );

    public static void Visit(VisitRnDData visit) => KivoMainMenuService.Get()?.VisitRnD(Player, visit);

    /// <summary>
    /// Boxes reported here count as opened without fast-tracking and at a cost of 0.
    /// </summary>
    public static void ReportBlueprintCollected(IReadOnlyList<PerformancePartDescription> parts) =>
        KivoMainMenuService.Get()?.LootBoxCollect(Player, parts, fasttracked: false, kivoCreditsSpent: 0);

    public static void ReportParallelResearch() => KivoMainMenuService.Get()?.LaunchParallelResearch(Player);
}
