using Purchase;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Shop;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>The services' rules for the entries of the purchase catalog: prices, contents and restrictions.</summary>
internal static class GoodsRecords
{
    /// <summary>How often a player can buy the same pack of tickets for points.</summary>
    private const int TicketOffersPerDay = 3;

    private const int MaxMinutes = 1000;

    /// <summary>How often a player can replace the daily events.</summary>
    private const int RerollsPerDay = 10;

    /// <summary>How long after a promotion its price is still accepted. The player may be confirming a purchase when the promotion ends.</summary>
    private static readonly TimeSpan _timeToConfirm = TimeSpan.FromMinutes(5);

    /// <summary>Returns the rules for all entries that have a price, and for the rewards of social actions and car events.</summary>
    public static Dictionary<string, GoodsRules> Build(PurchaseDescription catalog, KivoShopPromoSettingsDescription promotions) =>
        catalog
            .GetPurchasableItems()
            .Where(static entry => PricesOf(entry).Count > 0 || entry is SocialActionDescription or TierDescription)
            .ToDictionary(static entry => entry.UniqueID, entry => Describe(catalog, entry, promotions));

    /// <summary>Returns the complete content of an entry.</summary>
    public static RewardPack Open(PurchaseDescription catalog, string id) => Open(catalog, id, []).Aggregate(new RewardPack(), Join);

    private static GoodsRules Describe(PurchaseDescription catalog, TaggedPurchasable entry, KivoShopPromoSettingsDescription promotions)
    {
        PurchaseModifierDescription modifiers = catalog.PurchaseModifiersDescription;
        bool isOnce = entry.GetConsumableState() is ConsumableState.BoughtOnce or ConsumableState.PaidOnce;
        IShopPackDescription? parts = Packs(catalog, entry).FirstOrDefault(static pack => GetDropChances(pack) is not null);
        CarEventTerms? races = CarEventRecords.FindTerms(entry.UniqueID);
        List<SaleTime>? openTimes = races is null ? null : [races.Open];
        int league = entry
            .ServerTags.Select(static tag => (int)tag - (int)ServerTag.League0)
            .FirstOrDefault(static league => league is >= 0 and <= GoodsRules.LastLeague, -1);
        return new GoodsRules
        {
            Prices = [.. PricesOf(entry).Select(static price => new Price((int)price.Key, price.Value))],
            Modifier = modifiers.IsModified(entry) ? modifiers.GetModifier(entry).ToRules() : null,
            Category = entry.PlaceInInventory() ? entry.Type.ToString() : "",
            EquivalentItems = catalog
                .StoreDescriptions.Where(offer => offer.PromotedIAP == entry.UniqueID)
                .Select(static offer => offer.UniqueID)
                .Concat(entry is StoreDescription { PromotedIAP: { Length: > 0 } usual } ? [usual] : [])
                .ToList(),
            MaxOwned = isOnce ? 1 : 0,
            MaxPerDay = entry switch
            {
                StoreDescription when entry.HasTag(ServerTag.KivoTickets) && !isOnce => TicketOffersPerDay,
                // In effect no limit. The backend only counts purchases of items that have one, and the career's services only accept counted retries.
                DailyEventRetryDescription => int.MaxValue,
                DailyEventRerollDescription => RerollsPerDay,
                _ => 0,
            },
            MaxAtOnce = entry is TimeUnitDescription or DailyEventRetryDescription ? MaxMinutes : 1,
            League = league < 0 ? null : league,
            IsForMembers = entry is SocialActionDescription,
            IsLeagueOffer = entry is StoreDescription && league >= 0,
            Times = entry.IsPromo ? ListSales(promotions, entry) : openTimes,
            Content = Open(catalog, entry.UniqueID),
            HelmetPrices = entry is StoreDescription pack ? ShopHelpers.GetHelmetPrices(catalog, pack) : [],
            Draws = parts is null
                ? null
                : new PartDraws(
                    parts.MinPartCount - GetGuaranteedCounts(parts).Sum(),
                    parts.MaxPartCount - GetGuaranteedCounts(parts).Sum(),
                    GetDropChances(parts)!
                ),
            VIPDays = entry.UniqueID == PurchaseRecords.VIPWeek ? PurchaseRecords.VIPDays : 0,
            CarEvent = races,
            IsEventPass = entry.UniqueID == PurchaseRecords.EventPass,
            Pass =
                entry.UniqueID == ShopHelpers.NewSeasonOffer ? ShopHelpers.NEW_SEASON_OFFER_BUNDLE_ID
                : Packs(catalog, entry).OfType<SeasonPassPackDescription>().FirstOrDefault() is { } pass ? $"{pass.SeasonYear}"
                : "",
            PassKind = entry.UniqueID == ShopHelpers.NewSeasonOffer ? IPassData.CarOwners : "",
        };
    }

    private static IReadOnlyDictionary<Consumable, float> PricesOf(TaggedPurchasable entry) =>
        entry is StoreDescription offer ? offer.StorePrices : ((ItemDescription)entry)._GetPrices(PurchaseArea.World)!;

    private static List<SaleTime> ListSales(KivoShopPromoSettingsDescription promotions, TaggedPurchasable entry)
    {
        IEnumerable<KivoDateBasedPromoDescription> sales = promotions.DateBasedPromoDescription.Where(promotion => IsFor(promotion, entry));
        return [.. sales.Select(static promotion => new SaleTime(promotion.StartDate, promotion.EndDate + _timeToConfirm))];
    }

    /// <summary>Returns whether a promotion applies to an entry, either by its ID or by its type.</summary>
    private static bool IsFor(KivoDateBasedPromoDescription promotion, TaggedPurchasable entry)
    {
        if (!promotion.IsGrouped)
            return promotion.KivoPromoItemDescription?.DescriptionUID == entry.UniqueID;
        ShopContentType type = entry switch
        {
            IShopPackDescription => ShopContentType.PerformancePartsPack,
            StoreDescription when entry.HasTag(ServerTag.Team) => ShopContentType.TeamPack,
            StoreDescription when entry.HasTag(ServerTag.Car) => ShopContentType.CarPack,
            StoreDescription => ShopContentType.CreditPack,
            _ => ShopContentType.ResourcePack,
        };
        return promotion.ShopContentType == type;
    }

    private static IEnumerable<IShopPackDescription> Packs(PurchaseDescription catalog, TaggedPurchasable entry) =>
        entry is StoreDescription offer ? offer.Items.Select(catalog.GetCustom).OfType<IShopPackDescription>()
        : entry is IShopPackDescription pack ? [pack]
        : [];

    /// <summary>
    /// Returns the contents of an entry and of all entries in it. Each entry is opened only once, in case a bundle contains itself.
    /// </summary>
    private static IEnumerable<RewardPack> Open(PurchaseDescription catalog, string id, HashSet<string> opened)
    {
        if (!opened.Add(id))
            yield break;
        TaggedPurchasable entry = catalog.GetTaggedPurchasable(id)!;
        IReadOnlyList<Reward> rewards = entry is StoreDescription offer ? offer.Rewards : ((ItemDescription)entry).Rewards;
        yield return new RewardPack
        {
            KivoTickets = Sum(Consumable.KivoTicket),
            ResourcePoints = Sum(Consumable.ResourcePoint),
            Experience = Sum(Consumable.XP),
            // Players don't own packs as items. The exception is the new season's pack, because the game checks later whether the player has it.
            Items =
                entry is ItemDescription and not (BundleDescription or ConsumableDescription or CustomDescription)
                || id == ShopHelpers.NEW_SEASON_OFFER_BUNDLE_ID
                    ? new() { [$"{entry.Type}"] = [id] }
                    : [],
        };
        if (entry is IShopPackDescription pack)
            yield return Open(pack);
        List<string> items = entry switch
        {
            BundleDescription bundle => bundle.Items,
            StoreDescription sold => sold.Items,
            SpecializedPackDescription { PackType: SpecializedPackType.Item } special => [special.ItemUID, .. special.Items],
            SpecialEventPackDescription special => special.Items,
            _ => [],
        };
        foreach (RewardPack inner in items.SelectMany(item => Open(catalog, item, opened)))
            yield return inner;

        int Sum(Consumable currency) => rewards.Where(reward => reward.Type == currency).Sum(static reward => reward.Value);
    }

    private static RewardPack Open(IShopPackDescription pack)
    {
        int[] parts = pack is SpecializedPackDescription exact
            ? [exact.RegularPartsCount, exact.RarePartsCount, exact.EpicPartsCount, exact.LegendaryPartsCount]
            : GetGuaranteedCounts(pack);
        int any = 0;
        // Without drop rates, the remaining parts are regular. In an event's pack they can be any parts that the league allows.
        int others = GetDropChances(pack) is null ? Math.Max(0, pack.MaxPartCount - parts.Sum()) : 0;
        if (pack is SpecialEventPackDescription)
            any = others;
        else
            parts[0] += others;
        (int tickets, int points, int experience) = pack switch
        {
            LeaguePackDescription league => (league.KivoCredits, league.ResourcePoints, 0),
            SpecialEventPackDescription special => (special.KivoCredits, special.ResourcePoints, special.XP),
            _ => default,
        };
        return new RewardPack
        {
            KivoTickets = tickets,
            ResourcePoints = points,
            Experience = experience,
            Parts = any,
            PartsByRarity = parts.Sum() > 0 ? [.. parts] : [],
        };
    }

    private static int[] GetGuaranteedCounts(IShopPackDescription pack) =>
        [pack.GuaranteedRegularParts, pack.GuaranteedRareParts, pack.GuaranteedEpicParts, pack.GuaranteedLegendaryParts];

    /// <summary>Returns the drop chance of each rarity, or null for a pack with fixed parts.</summary>
    private static List<float>? GetDropChances(IShopPackDescription pack) =>
        pack.MinPartCount == pack.MaxPartCount && GetDropRates(pack).Sum() == 0f ? null : GetDropRates(pack);

    private static List<float> GetDropRates(IShopPackDescription pack) =>
        [pack.RegularPartsDropRate, pack.RarePartsDropRate, pack.EpicPartsDropRate, pack.LegendaryPartsDropRate];

    private static RewardPack Join(RewardPack a, RewardPack b) =>
        new()
        {
            KivoTickets = a.KivoTickets + b.KivoTickets,
            ResourcePoints = a.ResourcePoints + b.ResourcePoints,
            Experience = a.Experience + b.Experience,
            Parts = a.Parts + b.Parts,
            PartsByRarity = Enumerable
                .Range(0, Math.Max(a.PartsByRarity.Count, b.PartsByRarity.Count))
                .Select(rarity => a.PartsByRarity.ElementAtOrDefault(rarity) + b.PartsByRarity.ElementAtOrDefault(rarity))
                .ToList(),
            Items = a
                .Items.Concat(b.Items)
                .GroupBy(static items => items.Key)
                .ToDictionary(static items => items.Key, static items => items.SelectMany(static each => each.Value).Distinct().ToList()),
        };
}
