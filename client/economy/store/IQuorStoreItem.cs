using Purchase;

namespace Store;

/// <summary>An offer of the game's store.</summary>
public interface IQuorStoreItem
{
    /// <summary>What one buys with it.</summary>
    IPurchasable? Purchasable { get; set; }

    /// <summary>In the game's own currencies.</summary>
    IReadOnlyDictionary<Consumable, float> GetPrices();
}
