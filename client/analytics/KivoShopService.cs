using System.Globalization;
using Analytics;

namespace Zorvik.Kivo.Analytics;

public enum CurrencyType
{
    RealMoney = 0,
    KivoCredits = 1,
    ResourcePoints = 2,
}

/// <param name="ISOCurrency">Of real money only.</param>
public sealed record PurchaseData(string ProductName, string ProductUID, CurrencyType CurrencyType, float Price, string ISOCurrency = "")
{
    /// <summary>Something that isn't in the shop: its number follows from its name.</summary>
    public PurchaseData(string productName, CurrencyType currencyType, float price) : this(productName, NumberOf(productName), currencyType, price)
    {
    }

    private static string NumberOf(string name) => name.Aggregate(17, static (number, letter) => unchecked(number * 31 + letter)).ToString(CultureInfo.InvariantCulture);
}

/// <summary>Counts what players want to buy, and what they do buy.</summary>
public abstract class KivoShopService
{
    /// <summary>None while nothing is counted.</summary>
    public static KivoShopService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoShopService>();

    public abstract void PurchaseIntent(PlayerData player, PurchaseData purchase);
    public abstract void PurchaseConfirm(PlayerData player, PurchaseData purchase);
    public abstract void NotEnoughCurrency(PlayerData player, PurchaseData purchase);
}
