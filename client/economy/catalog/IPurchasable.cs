namespace Purchase;

/// <summary>Anything that the player can buy or earn.</summary>
public interface IPurchasable
{
    string GetItemId();
    string GetName();
    PurchaseType GetPurchasableType();

    /// <summary>What it gives is the player's at once, without a reward message.</summary>
    bool IsInstantRewards();

    ConsumableState GetConsumableState();
    bool PlaceInInventory();
}
