using System.Globalization;

namespace Zorvik.Kivo.Analytics;

public enum CurrencyType
{
    RealMoney = 0,

    /// <summary>Tickets.</summary>
    KivoCredits = 1,
    ResourcePoints = 2,
}

/// <summary>A price that the player is shown, or has paid.</summary>
/// <param name="ISOCurrency">Of real money only.</param>
public readonly record struct PurchaseData(string ProductName, string ProductUID, CurrencyType CurrencyType, float Price, string ISOCurrency = "")
{
    /// <summary>Something that isn't in the shop: its number follows from its name.</summary>
    public PurchaseData(string productName, CurrencyType currencyType, float price) : this(productName, NumberOf(productName), currencyType, price)
    {
    }

    private static string NumberOf(string name) => name.Aggregate(17, static (number, letter) => unchecked(number * 31 + letter)).ToString(CultureInfo.InvariantCulture);
}

/// <summary>A gift that the player has chosen with a season's pass. The pass itself is another one, in `economy/shop`.</summary>
public readonly record struct SeasonPassData(string ProductName, string ProductUID, string Year);
