/*
 * Adapts a purchasable from the catalog to the interface that screens read. Id, name, type,
 * rewards and prices are computed from Purchasable at each access, so assigning another one
 * changes them at once. The price and the localized texts are placeholders that subclasses can
 * override.
 */
using Purchase;

namespace Store;

/// <summary>A store item for an entry of the purchase catalog.</summary>
public class QuorBaseStoreItem(IPurchasable? purchasable, bool showInCashShop, string[] imagesPath, Color backgroundColor) : IQuorStoreItem
{
    private protected const string NoCurrency = "No Currency Set";

    public QuorBaseStoreItem(IPurchasable? purchasable, bool showInCashShop, string[] imagesPath)
        : this(purchasable, showInCashShop, imagesPath, Color.White) { }

    public string Id => Purchasable?.GetItemId() ?? "";
    public virtual QuorStoreType StoreType => QuorStoreType.InGame;
    public string Name => Purchasable?.GetName() ?? "No-Name";
    public virtual string LocalizedPriceString => NoCurrency;
    public virtual string LocalizedTitle => "No Title For In Game items";
    public virtual string LocalizedDescription => "No Description For In Game items";
    public virtual string IsoCurrencySymbol => "No Iso Currency For In Game items";
    public virtual decimal PriceInLocalCurrency => 0.0m;
    /// <summary>
    /// Differs from Id only without a purchasable: Id is then empty, while this returns a message.
    /// </summary>
    public string LocalId => Purchasable?.GetItemId() ?? "No Purchasable To Get Id";
    public virtual IReadOnlyList<Reward> Rewards => Context?.GetRewards(disregardPurchaseHistory: false) ?? [];
    public bool IsDiscounted => DiscountReplaceItem is not null;
    public PurchaseType InGamePurchaseType => Purchasable?.GetPurchasableType() ?? PurchaseType.Default;
    public bool ShowInCashShop => showInCashShop;
    public IPurchasable? Purchasable { get; set; } = purchasable;
    public string[] ImagePaths { get; set; } = imagesPath;
    public Color BackgroundColor { get; set; } = backgroundColor;
    public IQuorStoreItem? DiscountReplaceItem { get; set; }

    /// <summary>
    /// Generated at each access, and null without a purchasable, which leaves Rewards and GetPrices
    /// empty. Both ask for the purchase history to be considered, so their results can change after
    /// a purchase.
    /// </summary>
    private QuorPurchaseContext? Context => Purchasable is { } thing ? PurchaseContextFactory.GenerateContext(thing, null) : null;

    public IReadOnlyDictionary<Consumable, float> GetPrices() => Context?.GetPrices(disregardPurchaseHistory: false) ?? [];

    /// <summary>
    /// Nothing to refresh here, because the price is the constant 0.
    /// </summary>
    public virtual void UpdatePrice() { }
}
