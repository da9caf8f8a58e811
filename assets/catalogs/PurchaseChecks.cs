/*
 * Validates a finished catalog and throws an `InvalidDataException` at the first error. `Check`
 * tests IDs, contents and prices entry by entry, with `CheckPrices` for the prices of items, and
 * then the conversion rates. `CheckExchanges` comes last because `FindMoney` follows the IDs of
 * contents without testing whether they exist. It compares what repeatable purchases cost with the
 * money that they return.
 */
using Purchase;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>Rejects a purchase catalog with errors, such as duplicate IDs, or with purchases that create money.</summary>
internal static class PurchaseChecks
{
    /// <summary>Maximum number of units per purchase. Prices are checked from one up to this number.</summary>
    private const int MaxUnits = 1000;

    public static void Check(PurchaseDescription catalog)
    {
        List<TaggedPurchasable> entries = catalog.GetPurchasableItems();
        // IDs must be unique across all kinds of entries, as bundles and offers refer to their
        // contents by ID alone.
        foreach (IGrouping<string, TaggedPurchasable> same in entries.GroupBy(static entry => entry.UniqueID))
            if (same.Key.Length == 0 || same.Count() > 1)
                throw MakeException(same.First(), "has no id of its own");
        foreach (TaggedPurchasable entry in entries)
        {
            IEnumerable<string> contents = entry switch
            {
                BundleDescription bundle => bundle.Items,
                StoreDescription offer => offer.Items,
                _ => [],
            };
            // `FirstOrDefault` returns null if the catalog contains every ID, so the pattern
            // matches only a missing one.
            if (contents.FirstOrDefault(id => !catalog.ContainsPurchasable(id)) is { } missing)
                throw MakeException(entry, $"holds {missing}, which isn't there");
            if (entry is StoreDescription { StorePrices: var prices } && !prices.Values.All(PriceSteps.IsPrice))
                throw MakeException(entry, "has a price that can't be paid");
            if (entry is ItemDescription item)
                CheckPrices(catalog, item);
        }
        // The pattern is negated so that it also rejects NaN, for which both comparisons are
        // false.
        foreach (IConsumableHardConversion conversion in catalog.ConsumableConversionDescription.ConsumableConversionRates)
            if (!(conversion.ToRules().Convert(MaxUnits) is > 0f and < float.PositiveInfinity))
                throw new InvalidDataException($"Tickets can't pay for {conversion.Consumable}");
        CheckExchanges(catalog, entries);
    }

    /// <summary>
    /// Checks that no series of purchases can create money. There must be an exchange rate between tickets and points at which no purchase is
    /// profitable.
    /// </summary>
    private static void CheckExchanges(PurchaseDescription catalog, List<TaggedPurchasable> entries)
    {
        (float Worth, TaggedPurchasable? Entry) least = (0f, null);
        (float Worth, TaggedPurchasable? Entry) most = (float.PositiveInfinity, null);
        // Only purchases that can be repeated matter here, since a series can't be built on an
        // offer that is available once.
        foreach (TaggedPurchasable entry in entries.Where(static entry => entry.GetConsumableState() == ConsumableState.Consumable))
        {
            IReadOnlyDictionary<Consumable, float> price = entry is StoreDescription offer
                ? offer.StorePrices
                : ((ItemDescription)entry)._GetPrices(PurchaseArea.World)!;
            // Entries without a price aren't exchanges. A bundle that merely contains 5 tickets
            // would otherwise count as selling them for 0 points, and push `most` down to 0.
            if (price.Count == 0)
                continue;
            Reward[] given = [.. FindMoney(catalog, entry)];
            // Net tickets paid and, below, net points received. The deal that costs 3000 points
            // and returns 20 tickets and 390 points gives -20 and -2610, which is 130.5 points per
            // ticket.
            float tickets = price.GetValueOrDefault(Consumable.KivoTicket) - Sum(Consumable.KivoTicket);
            float points = Sum(Consumable.ResourcePoint) - price.GetValueOrDefault(Consumable.ResourcePoint);
            if (tickets == 0f && points > 0f)
                throw MakeException(entry, "pays the player for buying it");
            // Buying points with tickets sets a lower bound for the worth of a ticket: 9100 points
            // for 100 tickets mean at least 91. Below that, the purchase would be profitable. The
            // highest such bound counts.
            if (tickets > 0f && points / tickets > least.Worth)
                least = (points / tickets, entry);
            // Buying tickets with points sets an upper bound, of which the lowest counts. Both
            // differences are negative here, so their quotient is positive.
            if (tickets < 0f && points / tickets < most.Worth)
                most = (points / tickets, entry);

            float Sum(Consumable currency) => given.Where(reward => reward.Type == currency).Sum(static reward => reward.Value);
        }
        // With bounds of 91 and 130.5, any worth in between makes every purchase unprofitable. If
        // the bounds cross, buying points with one entry and tickets with the other yields a gain.
        if (least.Worth > most.Worth)
            throw MakeException(least.Entry!, $"brings back more than {most.Entry!.UniqueID} costs");
    }

    /// <summary>
    /// Collects the rewards of an entry and, recursively, of its contents. For
    /// `kivo.offer.money.both` it follows the offer to its bundle and finds 20 tickets and 390
    /// points. Types without a case of their own must derive from `ItemDescription`, or the cast
    /// fails.
    /// </summary>
    private static IEnumerable<Reward> FindMoney(PurchaseDescription catalog, TaggedPurchasable entry) =>
        entry switch
        {
            StoreDescription offer =>
            [
                .. offer.Rewards,
                .. offer.Items.SelectMany(id => FindMoney(catalog, catalog.GetTaggedPurchasable(id)!)),
            ],
            BundleDescription bundle =>
            [
                .. bundle.Rewards,
                .. bundle.Items.SelectMany(id => FindMoney(catalog, catalog.GetTaggedPurchasable(id)!)),
            ],
            LeaguePackDescription pack =>
            [
                new(Consumable.KivoTicket, pack.KivoCredits),
                new(Consumable.ResourcePoint, pack.ResourcePoints),
            ],
            SpecialEventPackDescription pack =>
            [
                new(Consumable.KivoTicket, pack.KivoCredits),
                new(Consumable.ResourcePoint, pack.ResourcePoints),
            ],
            _ => ((ItemDescription)entry).Rewards,
        };

    private static void CheckPrices(PurchaseDescription catalog, ItemDescription item)
    {
        PurchaseModifierDescription modifiers = catalog.PurchaseModifiersDescription;
        Price[] prices = [.. item._GetPrices(PurchaseArea.World)!.Select(static price => new Price((int)price.Key, price.Value))];
        if (!Array.TrueForAll(prices, static price => PriceSteps.IsPrice(price.Value)))
            throw MakeException(item, "has a price that can't be paid");
        // Without a modifier, the price of a unit doesn't depend on the count, so the check above
        // is enough.
        if (!modifiers.IsModified(item))
            return;
        PriceModifier rules = modifiers.GetModifier(item).ToRules();
        // Tries every count, because a modifier can change its curve partway, as the one from
        // `MakeWaitPrices` does at 60 minutes. One valid price says nothing about the next.
        for (int count = 1; count <= MaxUnits; count++)
        {
            float price = rules.Modify(prices, count, out PriceFault fault).Value;
            if (fault != PriceFault.None || !PriceSteps.IsPrice(price))
                throw MakeException(item, $"costs {price} for {count} ({fault})");
        }
    }

    private static InvalidDataException MakeException(TaggedPurchasable entry, string reason) =>
        new($"{entry.Name} ({entry.UniqueID}) {reason}");
}
