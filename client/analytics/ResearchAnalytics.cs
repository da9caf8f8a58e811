using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Analytics;

/// <summary>A part that a player has fitted.</summary>
public record RnDPartParameters(int PartID, string PartRarity);

public sealed record RnDPartUpgradedParameters(int PartID, string PartRarity, int LevelAfterUpgrade, int ResourcePointsSpent) : RnDPartParameters(PartID, PartRarity);

public sealed record RnDPartRecycledParameters(int PartID, string PartRarity, int KivoCreditsSpent, int PartsCountSpent, int ResourcePointsEarned)
    : RnDPartParameters(PartID, PartRarity);

/// <summary>What a player has done with the parts of each category while he was on the page of research.</summary>
public sealed class VisitRnDData
{
    private readonly HashSet<PartCategory> _equipped = [], _unequipped = [], _upgraded = [];

    public IReadOnlySet<PartCategory> Equipped => _equipped;
    public IReadOnlySet<PartCategory> Unequipped => _unequipped;
    public IReadOnlySet<PartCategory> Upgraded => _upgraded;

    public void OnSnapped(EquipRnDPartState state, PerformancePartDescription part) => (state == EquipRnDPartState.Equiped ? _equipped : _unequipped).Add(part.Category);
    public void OnUpgraded(PerformancePartDescription part) => _upgraded.Add(part.Category);

    public void Clear()
    {
        _equipped.Clear();
        _unequipped.Clear();
        _upgraded.Clear();
    }
}

/// <summary>Tells of parts and blueprints, if anybody counts them.</summary>
internal static class ResearchAnalytics
{
    private static PlayerData Player => IPlayerProfileGameContext.GetAnalyticsPlayerData();
    private static KivoShopService? Shop => KivoShopService.Get();
    private static UserService? User => AnalyticsManager.TryGetInstance?.GetService<UserService>();

    // Something that a player could pay for.
    public static void Intend(string product, CurrencyType currency, float price) => Shop?.PurchaseIntent(Player, new PurchaseData(product, currency, price));
    public static void Lack(string product, CurrencyType currency, float price) => Shop?.NotEnoughCurrency(Player, new PurchaseData(product, currency, price));
    public static void Confirm(string product, CurrencyType currency, float price) => Shop?.PurchaseConfirm(Player, new PurchaseData(product, currency, price));

    public static void Equip(PerformancePart part) => User?.EquipPart(Player, new RnDPartParameters(part.UniqueID, $"{part.Rarity}"));

    public static void Upgrade(PerformancePart part) =>
        User?.UpgradePart(Player, new RnDPartUpgradedParameters(part.UniqueID, $"{part.Rarity}", part.Level, RnDHelpers.GetUpgradePrice(part, part.Level - 1)));

    public static void Recycle(PerformancePart part, int count) => User?.RecyclePart(Player, new RnDPartRecycledParameters(
        part.PartDescUID, $"{part.Rarity}", RnDHelpers.GetRecyclePrice(count, part.Rarity), count, RnDHelpers.GetRecycleResourcePoints(count, part.Rarity)));

    public static void Visit(VisitRnDData visit) => KivoMainMenuService.Get()?.VisitRnD(Player, visit);
    public static void CollectBlueprint(IReadOnlyList<PerformancePartDescription> parts) => KivoMainMenuService.Get()?.LootBoxCollect(Player, parts, fastTracked: false, creditsSpent: 0);
    public static void ResearchBesideAnother() => KivoMainMenuService.Get()?.LaunchParallelResearch(Player);
}
