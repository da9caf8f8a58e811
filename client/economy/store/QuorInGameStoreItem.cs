/*
 * Keeps one price and its currency for display, taken from GetPrices. The constructors and
 * UpdatePrice fill both fields through SetMainPrice, so the shown price stays as it was until
 * UpdatePrice is called, even if the prices or Purchasable change.
 */
using System.Globalization;
using Purchase;

namespace Store;

/// <summary>An item that is paid for with the game's own currencies.</summary>
public class QuorInGameStoreItem : QuorBaseStoreItem
{
    private string _isoCurrencySymbol = "";
    private decimal _priceInLocalCurrency;

    public QuorInGameStoreItem(IPurchasable? purchasable, string[] imagesPath, Color backgroundColor, bool showInCashShop = true)
        : base(purchasable, showInCashShop, imagesPath, backgroundColor) => SetMainPrice();

    /// <param name="itemDescription">The item's entry in the purchase catalog.</param>
    public QuorInGameStoreItem(IPurchasable? purchasable, ItemDescription itemDescription)
        : this(purchasable, itemDescription.ImagePaths, itemDescription.BackgroundColor) => ItemDescription = itemDescription;

    public ItemDescription? ItemDescription { get; }
    /// <summary>
    /// Contains the number without its currency, such as 1.5, or 1,5 in a German culture.
    /// </summary>
    public override string LocalizedPriceString =>
        Purchasable is null ? NoCurrency : _priceInLocalCurrency.ToString(CultureInfo.CurrentCulture);
    public override string LocalizedTitle => Name;
    public override string LocalizedDescription => Name;
    public override string IsoCurrencySymbol => _isoCurrencySymbol;
    public override decimal PriceInLocalCurrency => _priceInLocalCurrency;

    public override void UpdatePrice() => SetMainPrice();

    /// <summary>Sets the displayed price: the first one if there are several.</summary>
    private void SetMainPrice()
    {
        // These defaults stay if there are no prices or the first one isn't finite: the item then
        // shows 0 with ResourcePoint as its currency.
        Consumable currency = Consumable.ResourcePoint;
        decimal price = 0.0m;
        if (GetPrices() is { Count: > 0 } prices)
        {
            (Consumable first, float amount) = prices.First();
            // Casting NaN or infinity to decimal would throw an OverflowException.
            if (float.IsFinite(amount))
            {
                currency = first;
                price = (decimal)amount;
            }
        }
        _priceInLocalCurrency = price;
        _isoCurrencySymbol = currency.ToString();
    }
}
