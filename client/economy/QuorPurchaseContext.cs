namespace Purchase;

/// <summary>One thing that the player buys, with what the buyer wants to travel along.</summary>
/// <param name="instantPurchase">It is the player's once he has paid, and not only when some work on it is done.</param>
public class QuorPurchaseContext(IPurchasable? purchasable = null, int count = 1, bool instantPurchase = true)
{
    private List<object>? _customData;

    public IPurchasable? Purchasable => purchasable;
    public int Count => count;
    public bool InstantPurchase => instantPurchase;

    /// <summary>Names this purchase to the services.</summary>
    public virtual string GenerateContext() => "";

    private static PurchaseDescription? PurchaseCatalog => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    /// <summary>What all of it costs now.</summary>
    /// <param name="disregardPurchaseHistory">Also for what the player owns, which costs him nothing. Nobody owns such a thing yet.</param>
    public ConsumablesDictionary GetPrices(bool disregardPurchaseHistory)
    {
        var prices = new ConsumablesDictionary();
        if (purchasable is null || PurchaseCatalog is null) return prices;
        foreach ((Consumable currency, float price) in PurchaseHelper.GetPrices(purchasable.GetItemId()))
            prices.BankConsumables(currency, price * count);
        return prices;
    }

    /// <summary>What buying it gives.</summary>
    /// <inheritdoc cref="GetPrices"/>
    public IReadOnlyList<Reward> GetRewards(bool disregardPurchaseHistory) =>
        purchasable is null || PurchaseCatalog?.GetPurchasable(purchasable.GetItemId()) is not ItemDescription item
            ? [] : [.. item.Rewards.Select(reward => new Reward(reward.Type, reward.Value * count))];

    /// <summary>Nothing is added for null.</summary>
    public QuorPurchaseContext AddCustomData(object? customData)
    {
        if (customData is not null) (_customData ??= []).Add(customData);
        return this;
    }

    /// <summary>The first of the objects that is of this type.</summary>
    public T? GetCustomData<T>() where T : class => _customData?.OfType<T>().FirstOrDefault();
}
