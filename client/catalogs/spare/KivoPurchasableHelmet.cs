using Purchase;

namespace Zorvik.Kivo.Catalogs;

/// <summary>An official helmet as the store sells it.</summary>
public sealed class KivoPurchasableHelmet(int helmetUniqueID, string name) : IPurchasable
{
    public string GetItemId() => $"{helmetUniqueID}";

    public string GetName() => $"Helmet: {name}";

    public PurchaseType GetPurchasableType() => PurchaseType.OfficialHelmet;

    public bool IsInstantRewards() => true;

    public ConsumableState GetConsumableState() => ConsumableState.PaidOnce;

    public bool PlaceInInventory() => true;
}
