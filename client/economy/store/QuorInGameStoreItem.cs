using Purchase;

namespace Store;

/// <summary>Something that is sold where it is shown, for the game's own currencies.</summary>
public sealed class QuorInGameStoreItem(IPurchasable purchasable, ItemDescription itemDescription) : IQuorStoreItem
{
    public string Id => Purchasable?.GetItemId() ?? "";

    /// <summary>What the catalog says about it.</summary>
    public ItemDescription ItemDescription => itemDescription;
    public IPurchasable? Purchasable { get; set; } = purchasable;

    /// <summary>As they are today.</summary>
    public IReadOnlyDictionary<Consumable, float> GetPrices() => new Dictionary<Consumable, float>(new QuorPurchaseContext(Purchasable).GetPrices(disregardPurchaseHistory: true));
}
