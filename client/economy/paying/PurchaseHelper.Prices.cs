using Analytics;
using Zorvik.Network;

namespace Purchase;

// The total price of several items, and how it can be paid.
public static partial class PurchaseHelper
{
    public const Consumable PremiumConsumable = Consumable.KivoTicket;

    /// <summary>The catalog's entry for a rewind; null before the catalogs are loaded.</summary>
    public static RewindUnitDescription? RewindUnit =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetCustom<RewindUnitDescription>();

    /// <summary>Returns how many units the wallet can pay for. The price of each unit is rounded separately.</summary>
    public static int CountAffordable(WalletProfile wallet, IPurchasable? unit)
    {
        if (unit is null)
            return 0;
        ConsumablesDictionary price = new QuorPurchaseContext(unit).GetPrices(disregardPurchaseHistory: true);
        return price.Count == 0
            ? int.MaxValue
            : price.Min(part => (int)(wallet.GetCurrency(part.Key) / Math.Max(1f, PriceSteps.RoundPrice(part.Value))));
    }

    public static ConsumablesDictionary GetTotalPrice(QuorPurchaseContext[] contexts) =>
        contexts.Aggregate(new ConsumablesDictionary(), static (sum, context) => sum + context.GetPrices(disregardPurchaseHistory: false));

    public static bool HasEnoughInWallet(WalletProfile wallet, ConsumablesDictionary price) => FindMissing(wallet, price) is null;

    /// <inheritdoc cref="ConvertMissingSoftToPremium(WalletProfile, ConsumablesDictionary, out bool, out ConsumablesDictionary)"/>
    public static ConsumablesDictionary ConvertMissingSoftToPremium(WalletProfile wallet, ConsumablesDictionary prices) =>
        ConvertMissingSoftToPremium(wallet, prices, out _, out _);

    /// <summary>Replaces missing amounts of other currencies with tickets, if the catalog has a rate for them.</summary>
    /// <param name="convertedCurrencies">The amounts that tickets replace.</param>
    public static ConsumablesDictionary ConvertMissingSoftToPremium(
        WalletProfile wallet,
        ConsumablesDictionary prices,
        out bool hasConversion,
        out ConsumablesDictionary convertedCurrencies
    ) => ConvertMissingSoftToPremium(wallet.GetCurrency, prices, out hasConversion, out convertedCurrencies);

    internal static ConsumablesDictionary ConvertMissingSoftToPremium(
        Func<Consumable, float> balance,
        ConsumablesDictionary prices,
        out bool hasConversion,
        out ConsumablesDictionary convertedCurrencies
    )
    {
        convertedCurrencies = [];
        hasConversion = false;
        if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } catalog)
        {
            Logger.LogError(nameof(PurchaseHelper), "Trying to ConvertMissingSoftToPremium, but we have no database/ no conversion desc !");
            return prices;
        }
        List<Price> payment = Payment.Convert(
            prices.Select(static price => new Price((int)price.Key, price.Value)),
            currency => balance((Consumable)currency),
            catalog.ConsumableConversionDescription.ConsumableConversionRates.ConvertAll(static conversion => conversion.ToRules()),
            ABTestingManager.GetRatio(ABTestContext.SoftToHardCurrency),
            out List<Price> missing
        );
        hasConversion = missing.Count > 0;
        convertedCurrencies = Read(missing);
        return Read(payment);

        static ConsumablesDictionary Read(List<Price> prices)
        {
            var read = new ConsumablesDictionary();
            foreach ((int currency, float value) in prices)
                read.BankConsumables((Consumable)currency, value);
            return read;
        }
    }

    /// <summary>Returns the first currency of which the wallet has too little.</summary>
    private static Consumable? FindMissing(WalletProfile wallet, ConsumablesDictionary price)
    {
        foreach ((Consumable currency, float amount) in price)
            if (wallet.GetCurrency(currency) < PriceSteps.RoundPrice(amount))
                return currency;
        return null;
    }
}
