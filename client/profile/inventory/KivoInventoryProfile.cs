using Purchase;
using Store;
using Zorvik.Common.Player;
using Zorvik.Common.Tools;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>
/// The items that a player owns, and their quantities. Contains the backend's list and everything that follows from it, for example the contents of
/// bundles. The items are grouped by category. Most categories are named after a <see cref="PurchaseType"/>.
/// </summary>
public sealed partial class KivoInventoryProfile : IInventoryProfile
{
    /// <summary>The category of offers that were bought with real money. The IDs in it begin with <see cref="StorePrefix"/>.</summary>
    public const string REAL_PURCHASES_CATEGORY = "Purchases";

    private const string StorePrefix = "com.zorvik.kivo.";

    private static readonly BasicLogger _logger = new(nameof(KivoInventoryProfile), debugMode: false);

    private JSONClass _serverInventory = [];
    private Listeners<Action> _changed;
    private Dictionary<PurchaseType, Dictionary<string, int>> _ownedItemsByPurchaseType = [];
    private Dictionary<string, Dictionary<string, int>> _ownedItemsByCategory = [];

    /// <summary>
    /// The value of <see cref="Offers"/> with which the owned items were computed. If the game data changes, they are computed again.
    /// </summary>
    private PurchaseDescription? _offers;

    /// <summary>Everything that can be bought; null until the catalogs are loaded.</summary>
    private static PurchaseDescription? Offers => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    /// <summary>Raised when the inventory was read or cleared.</summary>
    public event Action Changed
    {
        add => _changed.Add(value);
        remove => _changed.Remove(value);
    }

    public override bool IsItemOwned(string uniqueId, string inCategory = "")
    {
        if (inCategory.Length > 0 && Enum.TryParse(inCategory, out PurchaseType type))
            return IsItemOwned(uniqueId, type);
        CompareOffers();
        return Count(inCategory.Length == 0 ? _ownedItems : _ownedItemsByCategory.GetValueOrDefault(inCategory), uniqueId) > 0;
    }

    public bool IsItemOwned(string uniqueId, PurchaseType purchaseType)
    {
        CompareOffers();
        return Count(_ownedItemsByPurchaseType.GetValueOrDefault(purchaseType), uniqueId) > 0;
    }

    /// <summary>Returns the listed items, even those with a quantity of 0.</summary>
    public List<string> GetOwnedItemUids(PurchaseType purchaseType)
    {
        CompareOffers();
        return [.. _ownedItemsByPurchaseType.GetValueOrDefault(purchaseType)?.Keys ?? Enumerable.Empty<string>()];
    }

    public List<string> GetOwnedItemUids(string category)
    {
        CompareOffers();
        return [.. _ownedItemsByCategory.GetValueOrDefault(category)?.Keys ?? Enumerable.Empty<string>()];
    }

    /// <summary>Returns the offers that the player owns. Omits those that the store doesn't contain.</summary>
    public List<IQuorStoreItem> GetOwnedStoreItems()
    {
        QuorStoreManager? store = QuorStoreManager.TryGetInstance;
        return GetOwnedItemUids(PurchaseType.Store)
            .Where(offer => IsItemOwned(offer, PurchaseType.Store))
            .Select(offer => store?.GetStoreItem(offer))
            .OfType<IQuorStoreItem>()
            .ToList();
    }

    /// <summary>Returns how much the player has paid with real money, in US dollars. Offers that came with other items aren't counted.</summary>
    public float GetTotalRealCurrencySpent()
    {
        if (Offers is not { } offers)
        {
            _logger.Error("PurchaseCatalog is null when calling GetTotalRealCurrencySpent !)");
            return 0f;
        }
        Dictionary<string, int> bought = ReadPurchases();
        return offers.StoreDescriptions.Sum(offer => Count(bought, offer.UniqueID) * offer.Price);
    }

    public int GetRealPurchasesCount() => ReadPurchases().Values.Sum();

    public void Clear()
    {
        _serverInventory = [];
        Build();
        Utils.InvokeEach(_changed.Alive, static handler => handler());
    }

    /// <summary>Reads the inventory. Unreadable data doesn't remove anything.</summary>
    public override bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.Inventory.Value] is not { } json)
            return false;
        if (json is JSONClass inventory)
            _serverInventory = RemoveInvalidItems(inventory);
        else
            _logger.Error($"The inventory is invalid : {json}");
        Build();
        Utils.InvokeEach(_changed.Alive, static handler => handler());
        return true;
    }

    /// <summary>Writes the inventory, including the items that the player owns because of other items.</summary>
    public override JSONNode ToJSONString(bool ignoreDirty)
    {
        CompareOffers();
        var inventory = new JSONClass();
        foreach ((PurchaseType type, Dictionary<string, int> items) in _ownedItemsByPurchaseType)
            inventory[$"{type}"] = List(items);
        foreach ((string category, Dictionary<string, int> items) in _ownedItemsByCategory)
            inventory[category] = List(items);
        return inventory;

        static JSONArray List(Dictionary<string, int> items) => new(items.Select(static item => new JSONClass { [item.Key] = item.Value }));
    }

    private static int Count(Dictionary<string, int>? items, string uniqueId) => items?.GetValueOrDefault(uniqueId) ?? 0;

    private JSONClass RemoveInvalidItems(JSONClass inventory)
    {
        var sound = new JSONClass();
        foreach ((string category, JSONNode? items) in inventory)
        {
            sound[category] = items;
            if (items is JSONArray list && list.All(static item => TryRead(item, out _, out _)))
                continue;
            _logger.Error($"Some items of {category} are invalid : {items}");
            sound[category] = new JSONArray(
                items.AsArray.Concat(_serverInventory[category].AsArray).Where(static item => TryRead(item, out _, out _))
            );
        }
        return sound;
    }

    private Dictionary<string, int> ReadPurchases()
    {
        var bought = new Dictionary<string, int>();
        foreach ((string category, JSONNode? items) in _serverInventory)
        {
            if (!Enum.TryParse(category, out PurchaseType type) || type != PurchaseType.Store)
                continue;
            foreach (JSONNode? item in items.AsArray)
                if (TryRead(item, out string uniqueId, out int count))
                    bought.TryAdd(uniqueId, count);
        }
        return bought;
    }
}
