using System.Globalization;

namespace Zorvik.Kivo.Analytics;

public enum CurrencyType
{
    RealMoney = 0,

    /// <summary>Tickets.</summary>
    KivoCredits = 1,
    ResourcePoints = 2,
}

/// <summary>A price that was shown to the player or paid.</summary>
/// <param name="ISOCurrency">Only for real money.</param>
public readonly record struct PurchaseData(
    string ProductName,
    string ProductUID,
    CurrencyType CurrencyType,
    float Price,
    string ISOCurrency = ""
)
{
    /// <summary>Creates the data of a product that isn't in the shop. Its ID is computed from the name.</summary>
    public PurchaseData(string productName, CurrencyType currencyType, float price)
        : this(productName, NumberOf(productName), currencyType, price) { }

    private static string NumberOf(string name) =>
        name.Aggregate(17, static (number, letter) => unchecked(number * 31 + letter)).ToString(CultureInfo.InvariantCulture);
}

/// <summary>
/// The season pass that the player has chosen to buy, or the car or helmet that they have chosen as a free gift with their pass. A pass that the
/// player owns is a `Zorvik.Kivo.Shop.SeasonPassData`.
/// </summary>
public readonly record struct SeasonPassData(string ProductName, string ProductUID, string Year);
