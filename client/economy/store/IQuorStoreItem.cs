namespace Store;

/// <summary>An offer of the game's store.</summary>
public interface IQuorStoreItem
{
    /// <summary>In the game's own currencies.</summary>
    IReadOnlyDictionary<Consumable, float> GetPrices();
}
