/*
 * Stores what can be bought: four dictionaries by id, a list of custom entries, and the modifiers
 * and conversion rates that go with them. If the kind of an entry is known, a lookup goes straight
 * to its collection. If only the id is known, Find tries items, bundles, consumables, custom
 * entries and offers in this order, and the first match wins. The methods for the terms of sale
 * start from that search, and the editing methods change the same collections.
 */
using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>All entries that can be bought, by id. Methods that return an entry return null for an unknown id.</summary>
public sealed partial class PurchaseDescription : StoredRecord, IUnique
{
    /// <summary>
    /// A new description has this id until one is set or read. PurchaseCatalog compares it with the
    /// given id before it removes the description.
    /// </summary>
    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    [DtdSerializeField]
    internal PurchaseModifierDescription _purchaseModifiersDescription = new();

    [DtdSerializeField]
    internal ConsumableHardConversionDescription _consumableConversionDescription = new();

    // The four dictionaries below replace these lists. The lists stay because the order of the fields is part of the file format.
    [DtdSerializeField, NotCompared]
    internal List<ItemDescription> _itemDescriptions = []; // Stored; nothing reads it.

    [DtdSerializeField, NotCompared]
    internal List<BundleDescription> _bundleDescriptions = []; // Stored; nothing reads it.

    [DtdSerializeField, NotCompared]
    internal List<ConsumableDescription> _consumableDescriptions = []; // Stored; nothing reads it.

    [DtdSerializeField, NotCompared]
    internal List<StoreDescription> _storeDescriptions = []; // Stored; nothing reads it.

    /// <summary>
    /// Each key equals the _uniqueID of its entry. Sort replaces the whole dictionary, so a
    /// reference to it must not be kept.
    /// </summary>
    [DtdSerializeField]
    internal Dictionary<string, ItemDescription> _itemDescriptionsDico = [];

    [DtdSerializeField]
    internal Dictionary<string, BundleDescription> _bundleDescriptionsDico = [];

    [DtdSerializeField]
    internal Dictionary<string, ConsumableDescription> _consumableDescriptionsDico = [];

    [DtdSerializeField]
    internal Dictionary<string, StoreDescription> _storeDescriptionsDico = [];

    /// <summary>
    /// A list and not a dictionary, so AddCustom has to keep the ids unique. The order matters,
    /// because lookups by type or class return the first match.
    /// </summary>
    [DtdSerializeField]
    internal List<CustomDescription> _customDescriptions = [];

    [DtdSerializeField]
    internal List<PurchaseType> _itemTypesToUpload = [];

    [DtdSerializeField]
    internal DailyPackSettings _dailyPackSettings = new();

    public int UniqueID
    {
        get => _uniqueID;
        set => _uniqueID = value;
    }

    /// <summary>
    /// Each read copies the values into a new list. Later additions don't show up in it, but its
    /// entries are the stored objects, so changes to them do. Read it once before a loop.
    /// </summary>
    public IReadOnlyList<ItemDescription> Items => [.. _itemDescriptionsDico.Values];
    public IReadOnlyList<BundleDescription> Bundles => [.. _bundleDescriptionsDico.Values];
    public IReadOnlyList<ConsumableDescription> Consumables => [.. _consumableDescriptionsDico.Values];
    public IReadOnlyList<StoreDescription> StoreDescriptions => [.. _storeDescriptionsDico.Values];
    /// <summary>
    /// Unlike the lists above, this is the stored list itself. Adding or removing a custom entry
    /// while enumerating it makes the enumeration throw.
    /// </summary>
    public IReadOnlyList<CustomDescription> CustomDescriptions => _customDescriptions;

    public PurchaseModifierDescription PurchaseModifiersDescription => _purchaseModifiersDescription;
    public ConsumableHardConversionDescription ConsumableConversionDescription => _consumableConversionDescription;
    public DailyPackSettings DailyPackSettings => _dailyPackSettings;

    /// <summary>
    /// A new set on each read, with each type once: three vehicles and one livery give two types.
    /// </summary>
    public HashSet<PurchaseType> ItemTypes => [.. _itemDescriptionsDico.Values.Select(static item => item.Type)];

    /// <summary>The types of items to upload. For maintaining the catalog.</summary>
    public List<PurchaseType> ItemTypesToUpload => _itemTypesToUpload;

    public bool ContainsItem(string id) => _itemDescriptionsDico.ContainsKey(id);

    public bool ContainsBundle(string id) => _bundleDescriptionsDico.ContainsKey(id);

    public bool ContainsConsumable(string id) => _consumableDescriptionsDico.ContainsKey(id);

    public bool ContainsStore(string id) => _storeDescriptionsDico.ContainsKey(id);

    public bool ContainsCustom(string customId) => GetCustom(customId) is not null;

    /// <summary>
    /// Uses the search that doesn't log, so asking about an unknown id is not reported as an error,
    /// as it would be with GetPurchasable.
    /// </summary>
    public bool ContainsPurchasable(string itemId) => Find(itemId) is not null;

    public ItemDescription? GetItem(string id) => _itemDescriptionsDico.GetValueOrDefault(id);

    public BundleDescription? GetBundle(string id) => _bundleDescriptionsDico.GetValueOrDefault(id);

    public ConsumableDescription? GetConsumable(string id) => _consumableDescriptionsDico.GetValueOrDefault(id);

    public StoreDescription? GetStore(string id) => _storeDescriptionsDico.GetValueOrDefault(id);

    public StoreDescription? GetStore(IPurchasable purchasable) => GetStore(purchasable.GetItemId());

    public ItemDescription? GetItemDescription(IPurchasable purchasable) => GetItem(purchasable.GetItemId());

    public CustomDescription? GetCustom(string customId) => _customDescriptions.Find(entry => entry.UniqueID == customId);

    /// <summary>Returns the first entry of exactly this class.</summary>
    public T? GetCustom<T>()
        where T : CustomDescription
    {
        return GetCustoms<T>().FirstOrDefault();
    }

    /// <summary>Returns the first entry of exactly this class that matches one of the flags.</summary>
    public T? GetCustom<T>(int segregationFlag)
        where T : CustomDescription
    {
        return GetCustoms<T>(segregationFlag).FirstOrDefault();
    }

    public T[] GetCustoms<T>()
        where T : CustomDescription
    {
        // Compares the runtime class, so entries of a class derived from T are left out, which
        // OfType would include. After this filter the cast can't fail.
        return [.. _customDescriptions.Where(static entry => entry.GetType() == typeof(T)).Cast<T>()];
    }

    public T[] GetCustoms<T>(int segregationFlag)
        where T : CustomDescription
    {
        // The class is checked first, so only entries of exactly class T are asked whether they
        // match the flag. The array is empty if none does.
        return Array.FindAll(GetCustoms<T>(), entry => entry.MatchSegregation(segregationFlag));
    }

    /// <summary>
    /// Searches by the entry's CustomType value, not by its class. If several entries have the
    /// type, this returns the first in the list and GetCustoms returns all of them.
    /// </summary>
    public CustomDescription? GetCustom(CustomPurchaseType customType) => _customDescriptions.Find(entry => entry.CustomType == customType);

    public CustomDescription[] GetCustoms(CustomPurchaseType customType) =>
        [.. _customDescriptions.Where(entry => entry.CustomType == customType)];

    public bool ContainsCustom(CustomPurchaseType customType) => GetCustom(customType) is not null;

    /// <summary>
    /// Builds a new list, grouped by kind. This order differs from the search order in Find, so it
    /// doesn't show which entry wins when two kinds share an id.
    /// </summary>
    public List<TaggedPurchasable> GetPurchasableItems() =>
        [
            .. _bundleDescriptionsDico.Values,
            .. _consumableDescriptionsDico.Values,
            .. _itemDescriptionsDico.Values,
            .. _storeDescriptionsDico.Values,
            .. _customDescriptions,
        ];

    /// <summary>Returns the entry with this id, regardless of its kind.</summary>
    public IPurchasable? GetPurchasable(string itemId) => GetTaggedPurchasable(itemId);

    /// <inheritdoc cref="GetPurchasable"/>
    public TaggedPurchasable? GetTaggedPurchasable(string itemId) => Find(itemId, "a bundle or an item");

    /// <summary>Returns the bundles that contain the item.</summary>
    public List<BundleDescription> GetBundleUseCases(string purchasableId) =>
        [.. _bundleDescriptionsDico.Values.Where(bundle => bundle.ContainsItem(purchasableId))];

    /// <summary>Returns the offers that grant the bundle.</summary>
    public List<StoreDescription> GetStoreDescsUsingBundle(string bundleUID) =>
        [.. _storeDescriptionsDico.Values.Where(offer => offer.ContainsItem(bundleUID))];

    /// <summary>Searches the entries of all kinds for this id.</summary>
    private TaggedPurchasable? Find(string itemId) =>
        GetItem(itemId) ?? GetBundle(itemId) ?? GetConsumable(itemId) ?? GetCustom(itemId) ?? (TaggedPurchasable?)GetStore(itemId);

    /// <summary>
    /// The kind only words the log message and doesn't narrow the search: FindItem passes "an
    /// item", yet it can get a bundle or an offer back.
    /// </summary>
    private TaggedPurchasable? Find(string itemId, string kind)
    {
        TaggedPurchasable? found = Find(itemId);
        if (found is null)
            Logger.LogError(nameof(PurchaseDescription), $"Cannot find {kind} with this id : {itemId}");
        return found;
    }
}
