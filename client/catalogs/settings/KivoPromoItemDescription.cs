using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>The single offer that a discount is for.</summary>
public sealed class KivoPromoItemDescription : StoredRecord
{
    [DtdSerializeField]
    internal string _itemDescriptionUID = "";

    public KivoPromoItemDescription(StoreDescription? storeDescription) => SetItemUIDFromDescription(storeDescription);

    public string DescriptionUID
    {
        get => _itemDescriptionUID;
        set => _itemDescriptionUID = value;
    }

    public void SetItemUIDFromDescription(StoreDescription? storeDescription) => _itemDescriptionUID = storeDescription?.GetItemId() ?? "";

    /// <summary>Returns the offer; null if it isn't in the purchase catalog.</summary>
    public TaggedPurchasable? GetItemDescription()
    {
        if (
            string.IsNullOrEmpty(_itemDescriptionUID)
            || DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } offers
        )
            return null;
        TaggedPurchasable? found = offers.GetBundle(_itemDescriptionUID);
        found ??= offers.GetCustom(_itemDescriptionUID);
        found ??= offers.GetConsumable(_itemDescriptionUID);
        found ??= offers.GetStore(_itemDescriptionUID);
        return found;
    }

    /// <summary>Returns the offer's name for content authors; empty if the offer is unknown.</summary>
    public string GetName() =>
        GetItemDescription() switch
        {
            null => "",
            StoreDescription offer => offer.UniqueID,
            var item => $"{item.GetName()} - {item.UniqueID}",
        };
}
