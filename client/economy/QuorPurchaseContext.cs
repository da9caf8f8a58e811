namespace Purchase;

/// <summary>One thing that the player buys, with what the buyer wants to travel along.</summary>
public class QuorPurchaseContext(IPurchasable? purchasable = null, int count = 1)
{
    private List<object>? _customData;

    public IPurchasable? Purchasable => purchasable;
    public int Count => count;

    /// <summary>Nothing is added for null.</summary>
    public QuorPurchaseContext AddCustomData(object? customData)
    {
        if (customData is not null) (_customData ??= []).Add(customData);
        return this;
    }

    /// <summary>The first of the objects that is of this type.</summary>
    public T? GetCustomData<T>() where T : class => _customData?.OfType<T>().FirstOrDefault();
}
