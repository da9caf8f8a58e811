using System.Globalization;
using Purchase;

namespace Zorvik.Common.Player;

/// <summary>The items a player owns and their quantities, in total and by category.</summary>
public abstract class IInventoryProfile
{
    protected Dictionary<string, int> _ownedItems = [];

    /// <param name="inCategory">Empty for any.</param>
    public abstract bool IsItemOwned(string uniqueId, string inCategory = "");

    public abstract bool SetFromJSON(JSONNode? playerJSON);

    /// <summary>Writes the items by category.</summary>
    public abstract JSONNode ToJSONString(bool ignoreDirty);

    /// <summary>Adds an offer of the cash shop to the owned items. Called if the player owns at least one item in the offer.</summary>
    protected abstract void ApplyRulesForInAppItem(string inAppId, int quantity);

    /// <summary>Adds the contents of owned bundles.</summary>
    protected abstract void ApplyRulesForBundleItems(PurchaseDescription offers);

    /// <summary>If the player owns a discounted offer, adds the same offer at its usual price, and vice versa.</summary>
    protected abstract void ApplyRulesForDiscountedItems(PurchaseDescription offers);

    /// <summary>Reads the items of a category. If an item is listed twice, its first entry counts.</summary>
    protected void ParseJsonIntoDictionary<T>(T category, JSONNode? jsonContent, Dictionary<T, Dictionary<string, int>> dictionary)
        where T : notnull
    {
        Dictionary<string, int> items = SafeCreateDictionaryEntry(category, dictionary);
        foreach (JSONNode? entry in jsonContent.AsArray)
        {
            if (!TryRead(entry, out string uniqueId, out int count))
                continue;
            _ownedItems.TryAdd(uniqueId, count);
            items.TryAdd(uniqueId, count);
        }
    }

    protected static Dictionary<string, int> SafeCreateDictionaryEntry<T>(T category, Dictionary<T, Dictionary<string, int>> dictionary)
        where T : notnull
    {
        return dictionary.TryGetValue(category, out Dictionary<string, int>? items) ? items : dictionary[category] = [];
    }

    /// <summary>Reads an item in the form {"ID": quantity}.</summary>
    protected static bool TryRead(JSONNode? item, out string uniqueId, out int count)
    {
        uniqueId = "";
        count = 0;
        if (item is not JSONClass members)
            return false;
        foreach ((string id, JSONNode? value) in members)
        {
            uniqueId = id;
            return int.TryParse(value.AsText, NumberStyles.Integer, CultureInfo.InvariantCulture, out count);
        }
        return false;
    }
}
