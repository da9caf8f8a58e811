/*
 * Adds, changes, removes and checks the entries of the purchase description, and writes them as
 * JSON. Entries are keyed by id, and adding an id that its collection already contains leaves the
 * existing entry as it is. The longer overloads of AddItem and AddStore build on this: they first
 * make sure that the entry exists, then overwrite its fields. CheckPriceCoherency is more than a
 * query, because it also cleans up the bundles when the prices pass.
 */
using Purchase;
using Zorvik.Catalogs;
using Keys = Zorvik.Network.QuorServer.Parameters;

// For maintaining the catalog.
public sealed partial class PurchaseDescription
{
    /// <summary>
    /// The key and the entry's _uniqueID must be the same id, because callers look entries up by
    /// the id that the entry reports.
    /// </summary>
    public void AddItem(string itemId) => _itemDescriptionsDico.TryAdd(itemId, new ItemDescription { _uniqueID = itemId });

    /// <summary>Adds an item, or changes the existing one.</summary>
    public void AddItem(
        string itemId,
        string name,
        PurchaseType type,
        Consumable consumable,
        float price,
        IReadOnlyList<Reward> rewards,
        uint neededLevel,
        ConsumableState consumableState,
        bool placeInInventory
    )
    {
        // Afterwards the id is present, whether it was new or not, so the indexer below can't
        // throw.
        AddItem(itemId);
        ItemDescription item = _itemDescriptionsDico[itemId];
        item.Name = name;
        item.Type = type;
        item.LevelNeeded = neededLevel;
        item.ConsumableStateItem = consumableState;
        item.PlaceInInventoryProp = placeInInventory;
        item.SetDefaultPrice(consumable, price);
        // The given rewards replace the old ones. Without this step, a reward whose currency is
        // missing from the new list would stay.
        item.ClearRewards();
        foreach (Reward reward in rewards)
            item.AddReward(reward.Type, reward.Value);
    }

    public void AddBundle(string bundleId)
    {
        // The bundle is complete before TryAdd, with a name made from its id and a price of 0
        // resource points. If the id is taken, this new bundle is discarded and the existing one
        // keeps its name and prices.
        var bundle = new BundleDescription { _uniqueID = bundleId, _name = $"Bundle[{bundleId}]" };
        bundle.SetDefaultPrice(Consumable.ResourcePoint, 0f);
        _bundleDescriptionsDico.TryAdd(bundleId, bundle);
    }

    public void AddConsumable(string consumableId) =>
        _consumableDescriptionsDico.TryAdd(
            consumableId,
            new ConsumableDescription
            {
                _uniqueID = consumableId,
                _name = $"Consumable[{consumableId}]",
                _placeInInventory = false,
            }
        );

    public void AddStore(string storeId) => _storeDescriptionsDico.TryAdd(storeId, new StoreDescription { _uniqueID = storeId });

    /// <summary>Adds an offer, or changes the existing one.</summary>
    public void AddStore(string storeId, string name, PurchaseType type, IReadOnlyList<Reward> rewards, uint neededLevel)
    {
        AddStore(storeId);
        StoreDescription offer = _storeDescriptionsDico[storeId];
        offer.Name = name;
        offer.Type = type;
        offer.LevelNeeded = neededLevel;
        // AddReward sets the amount for each currency and doesn't add amounts up: 50 and then 30
        // of one currency leaves 30. The rewards parameter must not be the offer's own Rewards,
        // since that is the same list that is emptied here.
        offer.ClearRewards();
        foreach (Reward reward in rewards)
            offer.AddReward(reward.Type, reward.Value);
    }

    /// <summary>
    /// An unknown id changes nothing. Bundles and offers refer to items by id and keep the id of a
    /// removed item until their own consistency check drops it.
    /// </summary>
    public void RemoveItem(string id) => _itemDescriptionsDico.Remove(id);

    public void RemoveBundle(string id) => _bundleDescriptionsDico.Remove(id);

    public void RemoveConsumable(string id) => _consumableDescriptionsDico.Remove(id);

    public void RemoveStore(string id) => _storeDescriptionsDico.Remove(id);

    /// <summary>Returns whether an entry of this type can be added. Some types can only exist once.</summary>
    public bool CanCreateCustom(CustomPurchaseType customType) =>
        customType != CustomPurchaseType.Default && !(CustomDescriptionFactory.IsUnique(customType) && ContainsCustom(customType));

    public void AddCustom(CustomPurchaseType customType, string customId)
    {
        // A list would accept the same id twice, so this check does what TryAdd does for the
        // dictionaries. Whether a second entry of the type is allowed is a separate question,
        // which CanCreateCustom answers.
        if (ContainsCustom(customId))
            return;
        CustomDescription custom = CustomDescriptionFactory.InstantiateFromType(customType);
        custom.UniqueID = customId;
        custom.Name = $"Custom[{customId}]";
        custom.PlaceInInventoryProp = false;
        _customDescriptions.Add(custom);
    }

    public void AddCustom(CustomDescription custom)
    {
        if (!ContainsCustom(custom.UniqueID))
            _customDescriptions.Add(custom);
    }

    public void RemoveCustom(string customId) => _customDescriptions.RemoveAll(custom => custom.UniqueID == customId);

    /// <summary>
    /// The lookups read a property of each entry they visit, so they would throw on a null entry.
    /// </summary>
    public void ClearNullCustomDescriptions() => _customDescriptions.RemoveAll(static custom => custom is null);

    /// <summary>Sorts the items by name.</summary>
    public void Sort() =>
        _itemDescriptionsDico = _itemDescriptionsDico
            .OrderBy(static item => item.Value.Name, StringComparer.CurrentCulture)
            .ToDictionary(static item => item.Key, static item => item.Value);

    public void AddUploadableType(PurchaseType type)
    {
        // Keeps each type in the list at most once, so that a single Remove is enough to take it
        // out.
        if (!_itemTypesToUpload.Contains(type))
            _itemTypesToUpload.Add(type);
    }

    public void RemoveUploadableType(PurchaseType type) => _itemTypesToUpload.Remove(type);

    /// <summary>
    /// Returns whether the prices of all items and currency packs are complete. If so, also removes unknown items from the bundles.
    /// </summary>
    public bool CheckPriceCoherency()
    {
        const string mistake = "has incorrect price coherency. Some rules may be missing currencies.";
        // Stops at the first mistake: with three wrong items, only one is logged per call. Items
        // are checked before consumable packs.
        if (_itemDescriptionsDico.Values.FirstOrDefault(static item => !item.CheckPricesCoherency()) is { } item)
        {
            Logger.LogError(nameof(PurchaseDescription), $"{item.Type}.{item.Name}[{item.UniqueID}] {mistake}");
            return false;
        }
        if (_consumableDescriptionsDico.Values.FirstOrDefault(static pack => !pack.CheckPricesCoherency()) is { } pack)
        {
            Logger.LogError(nameof(PurchaseDescription), $"consumablePack[{pack.UniqueID}] {mistake}");
            return false;
        }
        // Reached only if all prices passed, so a failed check leaves the bundles unchanged.
        foreach (BundleDescription bundle in _bundleDescriptionsDico.Values)
            bundle.CheckItemsConsistency(this);
        return true;
    }

    /// <summary>
    /// Bundles and offers get arrays of their own. The other three kinds share the purchasables
    /// array, in the order custom entries, consumable packs, items: one custom entry, two packs and
    /// three items give six elements with the custom entry first.
    /// </summary>
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.Modifiers.Value] = _purchaseModifiersDescription.ToJSONString(),
            [Keys.ConversionRates.Value] = _consumableConversionDescription.ToJSONString(),
            [Keys.Bundles.Value] = new JSONArray(_bundleDescriptionsDico.Values.Select(static bundle => bundle.ToJSONString())),
            [Keys.Stores.Value] = new JSONArray(_storeDescriptionsDico.Values.Select(static offer => offer.ToJSONString())),
            [Keys.Purchasables.Value] = new JSONArray(
                _customDescriptions
                    .Concat<ItemDescription>(_consumableDescriptionsDico.Values)
                    .Concat(_itemDescriptionsDico.Values)
                    .Select(static item => item.ToJSONString())
            ),
        };

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_itemTypesToUpload));
}
