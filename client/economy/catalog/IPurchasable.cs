namespace Purchase;

/// <summary>Anything that the player can buy or earn.</summary>
public interface IPurchasable
{
    string GetItemId();
    string GetName();
    PurchaseType GetPurchasableType();

    /// <summary>Returns whether the player gets the contents immediately, without a reward message.</summary>
    bool IsInstantRewards();

    ConsumableState GetConsumableState();
    bool PlaceInInventory();
}

/// <summary>A bundle or shop offer. The player buys it as a whole and gets all items in it.</summary>
public interface IContainer : IPurchasable;

public interface IUniqueStr
{
    string UniqueID { get; }
}

/// <summary>An action that the game performs after a purchase.</summary>
public interface IPurchaseAction
{
    JSONNode ToJSONString();
}
