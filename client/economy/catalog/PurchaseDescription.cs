using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>All that can be bought, by id. Entries that don't exist are null.</summary>
public sealed class PurchaseDescription : StoredRecord, IUnique
{
    [DtdSerializeField] internal int _uniqueID = int.MaxValue;
    [DtdSerializeField] internal Dictionary<string, ItemDescription> _itemDescriptionsDico = [];
    [DtdSerializeField] internal Dictionary<string, BundleDescription> _bundleDescriptionsDico = [];
    [DtdSerializeField] internal Dictionary<string, ConsumableDescription> _consumableDescriptionsDico = [];
    [DtdSerializeField] internal Dictionary<string, StoreDescription> _storeDescriptionsDico = [];
    [DtdSerializeField] internal List<CustomDescription> _customDescriptions = [];

    public int UniqueID => _uniqueID;

    /// <summary>All offers of the store, in order.</summary>
    public IReadOnlyCollection<StoreDescription> StoreDescriptions => _storeDescriptionsDico.Values;

    public ItemDescription? GetItem(string id) => _itemDescriptionsDico.GetValueOrDefault(id);
    public BundleDescription? GetBundle(string id) => _bundleDescriptionsDico.GetValueOrDefault(id);
    public ConsumableDescription? GetConsumable(string id) => _consumableDescriptionsDico.GetValueOrDefault(id);
    public StoreDescription? GetStore(string id) => _storeDescriptionsDico.GetValueOrDefault(id);
    public CustomDescription? GetCustom(string customId) => _customDescriptions.Find(entry => entry.UniqueID == customId);

    /// <summary>The first entry of exactly that class.</summary>
    public T? GetCustom<T>() where T : CustomDescription => (T?)_customDescriptions.Find(static entry => entry.GetType() == typeof(T));

    /// <summary>What shortens jobs of a kind.</summary>
    public TimeUnitDescription? GetTimeUnit(TimeUnitDescription.TimeUnitType type) =>
        _customDescriptions.OfType<TimeUnitDescription>().FirstOrDefault(unit => unit.MatchSegregation(type));

    /// <summary>The entry with this id, of whatever kind.</summary>
    public IPurchasable? GetPurchasable(string itemId) => Find(itemId, "a bundle or an item");

    // How a thing is sold that has its record in another catalog.

    public bool IsInstantRewards(string itemId) => FindItem(itemId)?.IsInstantRewards() ?? false;
    public ConsumableState GetConsumableState(string itemId) => FindItem(itemId)?.GetConsumableState() ?? ConsumableState.PaidOnce;
    public bool PlaceInInventory(string itemId) => FindItem(itemId)?.PlaceInInventory() ?? false;

    private TaggedPurchasable? FindItem(string itemId) => Find(itemId, "an item");

    private TaggedPurchasable? Find(string itemId, string wanted)
    {
        TaggedPurchasable? found = GetItem(itemId);
        found ??= GetBundle(itemId);
        found ??= GetConsumable(itemId);
        found ??= GetCustom(itemId);
        found ??= GetStore(itemId);
        if (found is null) Logger.LogError(nameof(PurchaseDescription), $"Cannot find {wanted} with this id : {itemId}");
        return found;
    }
}
