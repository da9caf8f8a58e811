using Purchase;

/// <summary>How an item came into the inventory.</summary>
public enum InventorySource
{
    Default = 0,
    Purchase = 10,
    PurchaseSeasonalContent = 15,
    LoyaltyProgram = 20,
    Rirodud = 30,
    DLC = 35,
    Store = 40,
    Reward = 50,
    ESportsReward = 60,
    Invalid = 70,
}

public static class InventorySourceExtensions
{
    /// <summary>Returns whether the item was bought. Purchases in seasonal events count, too.</summary>
    public static bool IsHandledByPurchaseManager(this InventorySource source) =>
        source is InventorySource.Purchase or InventorySource.PurchaseSeasonalContent;
}

/// <summary>An item that a player owns in the career on the world map, and how it was obtained.</summary>
public sealed class QuorInventoryItem
{
    public QuorInventoryItem() { }

    public QuorInventoryItem(string uniqueId, string context, PurchaseType type, InventorySource source, string parentUniqueId)
    {
        UniqueId = uniqueId;
        Context = context;
        Type = type;
        Source = source;
        ParentUniqueId = parentUniqueId;
    }

    public QuorInventoryItem(QuorPurchaseContext bought, InventorySource source, string parentUniqueId)
        : this(bought.Purchasable!.GetItemId(), bought.GenerateContext(), bought.Purchasable.GetPurchasableType(), source, parentUniqueId)
    { }

    public string UniqueId { get; set; } = "";

    /// <summary>The item that contained this one.</summary>
    public string ParentUniqueId { get; set; } = "";
    public string Context { get; set; } = "";
    public PurchaseType Type { get; set; }
    public InventorySource Source { get; set; } = InventorySource.Invalid;

    /// <summary>Whether the servers haven't received the item yet.</summary>
    public bool IsDirty { get; set; } = true;
}
