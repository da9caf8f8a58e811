using Purchase;

namespace Zorvik.Kivo.Player;

// Adds what a player owns because of other items. A player who owns an item also owns the packs that contain it, unless the item comes from a bundle.
// Packs are therefore added before the contents of bundles.
public sealed partial class KivoInventoryProfile
{
    private void CompareOffers()
    {
        if (!ReferenceEquals(_offers, Offers))
            Build();
    }

    private void Build()
    {
        _ownedItems = [];
        _ownedItemsByPurchaseType = [];
        _ownedItemsByCategory = [];
        foreach ((string category, JSONNode? items) in _serverInventory)
        {
            if (Enum.TryParse(category, out PurchaseType type))
                ParseJsonIntoDictionary(type, items, _ownedItemsByPurchaseType);
            else
                ParseJsonIntoDictionary(category, items, _ownedItemsByCategory);
        }
        _offers = Offers;
        if (_offers is null)
            return;
        foreach ((string offer, int count) in GetOwnedItems(PurchaseType.Store))
            GetOwnedItems(REAL_PURCHASES_CATEGORY).TryAdd(StorePrefix + offer, count);
        AddPacks(_offers);
        ApplyRulesForBundleItems(_offers);
        ApplyRulesForDiscountedItems(_offers);
    }

    /// <summary>Adds the packs of which the player owns any item, except packs of teams.</summary>
    private void AddPacks(PurchaseDescription purchaseDescription)
    {
        foreach (StoreDescription offer in purchaseDescription.StoreDescriptions)
        {
            if (offer.HasTag(ServerTag.Team) || Count(_ownedItems, offer.UniqueID) > 0)
                continue;
            if (offer.Items.Find(item => Count(_ownedItems, item) > 0) is not { } owned)
                continue;
            ApplyRulesForInAppItem(offer.UniqueID, _ownedItems[owned]);
        }
    }

    protected override void ApplyRulesForInAppItem(string inAppId, int quantity) => TryAddOwnedItem(inAppId, quantity, PurchaseType.Store);

    /// <summary>Adds the contents of owned bundles, and of the bundles in them.</summary>
    protected override void ApplyRulesForBundleItems(PurchaseDescription purchaseDescription)
    {
        var opened = new HashSet<string>();
        var waiting = new Stack<string>(GetOwnedItems(PurchaseType.Bundle).Keys);
        while (waiting.TryPop(out string? uniqueId))
        {
            if (!opened.Add(uniqueId))
                continue;
            if (purchaseDescription.GetBundle(uniqueId) is { } bundle)
                bundle.Items.ForEach(waiting.Push);
            else if (purchaseDescription.GetItem(uniqueId) is { } item)
                TryAddOwnedItem(uniqueId, 1, item.Type);
            else
                _logger.Error($"ApplyRulesForBundleItems : {uniqueId} not found as an ItemDescription !");
        }
    }

    protected override void ApplyRulesForDiscountedItems(PurchaseDescription purchaseDescription)
    {
        Dictionary<string, int> bought = GetOwnedItems(PurchaseType.Store);
        foreach (StoreDescription offer in purchaseDescription.StoreDescriptions)
        {
            if (offer.PromotedIAP.Length == 0)
                continue;
            if (bought.ContainsKey(offer.UniqueID))
                TryAddOwnedItem(offer.PromotedIAP, 1);
            if (bought.ContainsKey(offer.PromotedIAP))
                TryAddOwnedItem(offer.UniqueID, 1);
        }
    }

    /// <summary>Adds an item, unless the player has it already.</summary>
    /// <param name="purchaseType">The default adds it without a type.</param>
    private void TryAddOwnedItem(string itemId, int quantity, PurchaseType purchaseType = PurchaseType.Default)
    {
        if (Count(_ownedItems, itemId) == 0)
            _ownedItems[itemId] = quantity;
        if (purchaseType != PurchaseType.Default && Count(GetOwnedItems(purchaseType), itemId) == 0)
            GetOwnedItems(purchaseType)[itemId] = quantity;
    }

    private Dictionary<string, int> GetOwnedItems(PurchaseType type) => SafeCreateDictionaryEntry(type, _ownedItemsByPurchaseType);

    private Dictionary<string, int> GetOwnedItems(string category) => SafeCreateDictionaryEntry(category, _ownedItemsByCategory);
}
