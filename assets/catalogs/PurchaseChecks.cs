using Purchase;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>Refuses a purchase catalog that would sell nothing, pay whoever buys, or ask what is no number.</summary>
internal static class PurchaseChecks
{
    /// <summary>How many of something players may buy at once: prices hold from one to so many.</summary>
    private const int MostUnits = 1000;

    public static void Check(PurchaseDescription catalog)
    {
        List<TaggedPurchasable> entries = catalog.GetPurchasableItems();
        foreach (IGrouping<string, TaggedPurchasable> same in entries.GroupBy(static entry => entry.UniqueID))
            if (same.Key.Length == 0 || same.Count() > 1) throw Fault(same.First(), "has no id of its own");
        foreach (TaggedPurchasable entry in entries)
        {
            IEnumerable<string> contents = entry switch { BundleDescription bundle => bundle.Items, StoreDescription offer => offer.Items, _ => [] };
            if (contents.FirstOrDefault(id => !catalog.ContainsPurchasable(id)) is { } missing) throw Fault(entry, $"holds {missing}, which isn't there");
            if (entry is StoreDescription { StorePrices: var asked } && !asked.Values.All(PriceSteps.IsPrice)) throw Fault(entry, "costs what nobody can pay");
            if (entry is ItemDescription item) CheckPrices(catalog, item);
        }
        foreach (IConsumableHardConversion conversion in catalog.ConsumableConversionDescription.ConsumableConversionRates)
            if (!(conversion.ToRules().Convert(MostUnits) is > 0f and < float.PositiveInfinity))
                throw new InvalidDataException($"Tickets can't pay for {conversion.Consumable}");
    }

    private static void CheckPrices(PurchaseDescription catalog, ItemDescription item)
    {
        PurchaseModifierDescription modifiers = catalog.PurchaseModifiersDescription;
        Price[] prices = [.. item._GetPrices(PurchaseArea.World)!.Select(static price => new Price((int)price.Key, price.Value))];
        if (!Array.TrueForAll(prices, static price => PriceSteps.IsPrice(price.Value))) throw Fault(item, "costs what nobody can pay");
        if (!modifiers.IsModified(item)) return;
        PriceModifier rules = modifiers.GetModifier(item).ToRules();
        for (int count = 1; count <= MostUnits; count++)
        {
            float price = rules.Modify(prices, count, out PriceFault fault).Value;
            if (fault != PriceFault.None || !PriceSteps.IsPrice(price)) throw Fault(item, $"costs {price} for {count} ({fault})");
        }
    }

    private static InvalidDataException Fault(TaggedPurchasable entry, string reason) => new($"{entry.Name} ({entry.UniqueID}) {reason}");
}
