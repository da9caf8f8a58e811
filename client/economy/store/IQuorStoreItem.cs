using Purchase;

namespace Store;

/// <summary>Something of the game's store, with what screens show of it.</summary>
public interface IQuorStoreItem
{
    /// <summary>Id of what one buys with it.</summary>
    string Id { get; }
    QuorStoreType StoreType { get; }
    string Name { get; }
    string LocalizedPriceString { get; }
    string LocalizedTitle { get; }
    string LocalizedDescription { get; }

    /// <summary>Currency of the price: an ISO code, or the name of one of the game's currencies.</summary>
    string IsoCurrencySymbol { get; }
    decimal PriceInLocalCurrency { get; }

    /// <summary>For logs.</summary>
    string LocalId { get; }

    /// <summary>What buying it gives.</summary>
    IReadOnlyList<Reward> Rewards { get; }

    /// <summary>The offer stands in the place of the same thing at its usual price.</summary>
    bool IsDiscounted { get; }
    PurchaseType InGamePurchaseType { get; }
    bool ShowInCashShop { get; }

    /// <summary>What one buys with it.</summary>
    IPurchasable? Purchasable { get; set; }

    /// <summary>Pictures among the game's resources.</summary>
    string[] ImagePaths { get; set; }
    Color BackgroundColor { get; set; }

    /// <summary>The same thing at its usual price.</summary>
    IQuorStoreItem? DiscountReplaceItem { get; set; }

    /// <summary>In the game's own currencies, as they are today.</summary>
    IReadOnlyDictionary<Consumable, float> GetPrices();

    /// <summary>Something has changed what things cost.</summary>
    void UpdatePrice();
}
