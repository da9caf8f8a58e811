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

/// <summary>Something that holds other things which are sold.</summary>
public interface IContainer : IPurchasable;

public interface IUniqueStr
{
    string UniqueID { get; }
}

/// <summary>What the game does once the player has bought something.</summary>
public interface IPurchaseAction
{
    JSONNode ToJSONString();
}
