using System.Globalization;
using Purchase;

namespace Zorvik.Common.Player;

/// <summary>What a player owns, and how many of each: all together, and by category.</summary>
public abstract class IInventoryProfile
{
    protected Dictionary<string, int> _ownedItems = [];

    /// <param name="inCategory">Empty for any.</param>
    public abstract bool IsItemOwned(string uniqueId, string inCategory = "");

    public abstract bool SetFromJSON(JSONNode? playerJSON);

    /// <summary>By category, as it is read.</summary>
    public abstract JSONNode ToJSONString(bool ignoreDirty);

    /// <summary>What is in an offer is owned, and so the offer is.</summary>
    protected abstract void ApplyRulesForInAppItem(string inAppId, int quantity);

    /// <summary>Who has a bundle has what is in it.</summary>
    protected abstract void ApplyRulesForBundleItems(PurchaseDescription offers);

    /// <summary>An offer and the same at its usual price are one.</summary>
    protected abstract void ApplyRulesForDiscountedItems(PurchaseDescription offers);

    /// <summary>An item that is listed twice counts as it is listed first.</summary>
    protected void ParseJsonIntoDictionary<T>(T category, JSONNode? jsonContent, Dictionary<T, Dictionary<string, int>> dictionary) where T : notnull
    {
        Dictionary<string, int> items = SafeCreateDictionaryEntry(category, dictionary);
        foreach (JSONNode? entry in jsonContent.AsArray)
        {
            if (!TryRead(entry, out string uniqueId, out int count)) continue;
            _ownedItems.TryAdd(uniqueId, count);
            items.TryAdd(uniqueId, count);
        }
    }

    protected static Dictionary<string, int> SafeCreateDictionaryEntry<T>(T category, Dictionary<T, Dictionary<string, int>> dictionary) where T : notnull =>
        dictionary.TryGetValue(category, out Dictionary<string, int>? items) ? items : dictionary[category] = [];

    /// <summary>Each item is an object with one member: its id, and how many there are.</summary>
    protected static bool TryRead(JSONNode? item, out string uniqueId, out int count)
    {
        (uniqueId, count) = ("", 0);
        if (item is not JSONClass members) return false;
        foreach ((string id, JSONNode? value) in members)
        {
            uniqueId = id;
            return int.TryParse(value.AsText, NumberStyles.Integer, CultureInfo.InvariantCulture, out count);
        }
        return false;
    }
}
