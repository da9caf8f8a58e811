using Purchase;

namespace Zorvik.Kivo.Player;

// What a player owns because of something else that he owns. The order counts: what only came in a bundle makes no pack his own.
public sealed partial class KivoInventoryProfile
{
    private void CompareOffers()
    {
        if (!ReferenceEquals(_offers, Offers)) Build();
    }

    private void Build()
    {
        (_ownedItems, _ownedItemsByPurchaseType, _ownedItemsByCategory) = ([], [], []);
        foreach ((string category, JSONNode? items) in _told)
        {
            if (Enum.TryParse(category, out PurchaseType type)) ParseJsonIntoDictionary(type, items, _ownedItemsByPurchaseType);
            else ParseJsonIntoDictionary(category, items, _ownedItemsByCategory);
        }
        _offers = Offers;
        if (_offers is null) return;
        foreach ((string offer, int count) in Of(PurchaseType.Store)) Of(REAL_PURCHASES_CATEGORY).TryAdd(StorePrefix + offer, count);
        AddPacks(_offers);
        ApplyRulesForBundleItems(_offers);
        ApplyRulesForDiscountedItems(_offers);
    }

    /// <summary>Who has any of its contents has the pack. Packs of teams are never his that way.</summary>
    private void AddPacks(PurchaseDescription offers)
    {
        foreach (StoreDescription offer in offers.StoreDescriptions)
        {
            if (offer.HasTag(ServerTag.Team) || Count(_ownedItems, offer.UniqueID) > 0) continue;
            if (offer.Items.Find(item => Count(_ownedItems, item) > 0) is not { } owned) continue;
            int count = _ownedItems[owned];
            _ownedItems[offer.UniqueID] = count;
            if (Count(Of(PurchaseType.Store), offer.UniqueID) == 0) Of(PurchaseType.Store)[offer.UniqueID] = count;
        }
    }

    /// <summary>Who has a bundle has what is in it, and in the bundles in it.</summary>
    protected override void ApplyRulesForBundleItems(PurchaseDescription offers)
    {
        var opened = new HashSet<string>();
        var waiting = new Stack<string>(Of(PurchaseType.Bundle).Keys);
        while (waiting.TryPop(out string? uniqueId))
        {
            if (!opened.Add(uniqueId)) continue;
            if (offers.GetBundle(uniqueId) is { } bundle) bundle.Items.ForEach(waiting.Push);
            else if (offers.GetItem(uniqueId) is { } item)
            {
                _ownedItems.TryAdd(uniqueId, 1);
                if (Count(Of(item.Type), uniqueId) == 0) Of(item.Type)[uniqueId] = 1;
            }
            else _logger.Error($"ApplyRulesForBundleItems : {uniqueId} not found as an ItemDescription !");
        }
    }

    protected override void ApplyRulesForDiscountedItems(PurchaseDescription offers)
    {
        Dictionary<string, int> bought = Of(PurchaseType.Store);
        foreach (StoreDescription offer in offers.StoreDescriptions)
        {
            if (offer.PromotedIAP.Length == 0) continue;
            if (bought.ContainsKey(offer.UniqueID)) _ownedItems.TryAdd(offer.PromotedIAP, 1);
            if (bought.ContainsKey(offer.PromotedIAP)) _ownedItems.TryAdd(offer.UniqueID, 1);
        }
    }

    private Dictionary<string, int> Of(PurchaseType type) => SafeCreateDictionaryEntry(type, _ownedItemsByPurchaseType);
    private Dictionary<string, int> Of(string category) => SafeCreateDictionaryEntry(category, _ownedItemsByCategory);
}
