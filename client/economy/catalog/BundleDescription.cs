/*
 * Adds a list of item ids to a catalog entry, while price and rewards stay those of the bundle as
 * a whole. The ids are plain strings and are resolved only on request against a catalog. Once
 * entries have left that catalog, the consistency check drops their ids from the list.
 */
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>Several catalog entries that are sold for one price.</summary>
public sealed class BundleDescription : ItemDescription, IContainer
{
    [DtdSerializeField]
    internal List<string> _items = [];

    public BundleDescription() => _type = PurchaseType.Bundle;

    /// <summary>Ids of the items in the bundle. An id may occur more than once.</summary>
    public List<string> Items
    {
        get => _items;
        set => _items = value;
    }

    public void AddItem(string itemId) => _items.Add(itemId);

    /// <summary>
    /// Removes only the first occurrence, so an id that was added twice is still contained
    /// afterwards.
    /// </summary>
    public void RemoveItem(string itemId) => _items.Remove(itemId);

    public bool ContainsItem(string itemId) => _items.Contains(itemId);

    public void ClearItems() => _items.Clear();

    public static bool ContainsItem(string itemId, PurchaseDescription description) => GetItem(itemId, description) is not null;

    /// <summary>
    /// The order decides which entry wins if an id is known in several places: bundles first, then
    /// consumables, then other items.
    /// </summary>
    public static ItemDescription? GetItem(string itemId, PurchaseDescription description) =>
        description.GetBundle(itemId) ?? description.GetConsumable(itemId) ?? description.GetItem(itemId);

    /// <summary>Removes items that the catalog no longer contains.</summary>
    public void CheckItemsConsistency(PurchaseDescription description) =>
        ContainedItems.DropUnknown(_items, id => ContainsItem(id, description), nameof(BundleDescription));

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.Items.Value] = new JSONArray(_items.Select(static id => (JSONNode?)id));
        return json;
    }
}

internal static class ContainedItems
{
    public static void DropUnknown(List<string> items, Predicate<string> isKnown, string owner)
    {
        // FindAll returns a separate list, so removing from items inside the loop is allowed.
        // Repeated ids are found repeatedly: with "a" unknown, a, b, a gives two passes and leaves
        // b.
        foreach (string id in items.FindAll(id => !isKnown(id)))
        {
            Logger.Log(owner, $"Remove Item {id} as it has disappear from catalog");
            items.Remove(id);
        }
    }
}
