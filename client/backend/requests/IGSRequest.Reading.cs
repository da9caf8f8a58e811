using Purchase;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

// Reads what most responses contain: parts of the player's data, and rewards.
public abstract partial class IGSRequest
{
    /// <summary>Updates a part of the player's profile with the data from the response. Returns false if the data is invalid.</summary>
    protected bool Read(JSONNode data, string name, Func<JSONNode?, bool> part)
    {
        if (part(data[Keys.JsonKey.Value]))
            return true;
        Logger.LogError(GetType().Name, $"Failed to parse received {name} JSON");
        return false;
    }

    /// <summary>Reads the catalog IDs of the car parts that the player was given.</summary>
    protected bool ReadParts(JSONNode data, out int[] partsDescsUIDs)
    {
        partsDescsUIDs = [];
        if (data[Keys.JsonKey.Value]?[Keys.RnD.PerfsPartsDescsUIDs.Value] is not { } parts)
        {
            Logger.LogError(GetType().Name, "Failed to parse received PerfsPartsDescsUIDs from JSON");
            return false;
        }
        if (parts.AsArray.Any(static part => !int.TryParse(part.AsText, out _)))
        {
            Logger.LogError(GetType().Name, "Failed to parse received a part UID from JSON");
            return false;
        }
        partsDescsUIDs = [.. parts.AsArray.Select(static part => part.AsInt)];
        return true;
    }

    /// <summary>Reads lists of rewards. Skips invalid ones.</summary>
    /// <param name="owner">Contains the lists.</param>
    /// <param name="totals">All their rewards together, by currency.</param>
    /// <returns>Null if there are no lists.</returns>
    protected List<RewardList>? ReadRewards(JSONNode? owner, out ConsumablesDictionary totals)
    {
        totals = [];
        if (owner?[Keys.Rewards.Value] is not JSONArray lists)
            return null;
        var rewards = new List<RewardList>(lists.Count);
        foreach (JSONNode? entry in lists)
        {
            RewardList? list = entry is null ? null : RewardListFactory.InstantiateFromJson(entry);
            // An unknown type was logged already.
            if (entry is not null && list is null)
                continue;
            if (list?.SetFromJSON(entry!) != true)
            {
                Logger.LogWarning(GetType().Name, "Warning, unable to get a RewardList from the response JSON");
                continue;
            }
            rewards.Add(list);
            totals.BankConsumables(list.Rewards);
        }
        return rewards;
    }
}
