using Purchase;

namespace Store;

/// <summary>An item of the game's store, with the data that screens display.</summary>
public interface IQuorStoreItem
{
    /// <summary>Id of the item that the player can buy.</summary>
    string Id { get; }
    QuorStoreType StoreType { get; }
    string Name { get; }
    string LocalizedPriceString { get; }
    string LocalizedTitle { get; }
    string LocalizedDescription { get; }

    /// <summary>Currency of the price: an ISO code, or the name of one of the game's currencies.</summary>
    string IsoCurrencySymbol { get; }
    decimal PriceInLocalCurrency { get; }

    /// <summary>The same id as <see cref="Id"/>. If there is no item, this is an error message.</summary>
    string LocalId { get; }

    /// <summary>The rewards for the purchase.</summary>
    IReadOnlyList<Reward> Rewards { get; }

    /// <summary>Whether the offer replaces the same item at its usual price.</summary>
    bool IsDiscounted { get; }
    PurchaseType InGamePurchaseType { get; }
    bool ShowInCashShop { get; }

    /// <summary>The item that the player can buy.</summary>
    IPurchasable? Purchasable { get; set; }

    /// <summary>Paths of images among the game's resources.</summary>
    string[] ImagePaths { get; set; }
    Color BackgroundColor { get; set; }

    /// <summary>The same item at its usual price.</summary>
    IQuorStoreItem? DiscountReplaceItem { get; set; }

    /// <summary>Returns the current prices in the game's own currencies.</summary>
    IReadOnlyDictionary<Consumable, float> GetPrices();

    /// <summary>Updates the displayed price after prices have changed.</summary>
    void UpdatePrice();
}
