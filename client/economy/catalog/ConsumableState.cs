namespace Purchase;

/// <summary>Whether an item can be bought again. <see cref="PaidOnce"/> and <see cref="BoughtOnce"/> have the same effect.</summary>
public enum ConsumableState
{
    Consumable = 0,
    PaidOnce = 1,
    BoughtOnce = 2,
    Subscription = 3,
}
