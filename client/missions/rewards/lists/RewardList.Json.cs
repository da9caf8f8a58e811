using System.Globalization;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

// Reads and writes lists of rewards as JSON.
public abstract partial class RewardList
{
    /// <summary>Reads the type from a number or a name.</summary>
    public static RewardDeliveryType GetDeliveryType(JSONNode json)
    {
        string type = json[Keys.RewardDeliveryType.Value].AsText;
        if (int.TryParse(type, CultureInfo.InvariantCulture, out int number))
            return (RewardDeliveryType)(byte)number;
        return Enum.TryParse(type, ignoreCase: true, out RewardDeliveryType named) ? named : RewardDeliveryType.Count;
    }

    /// <summary>Reads the rewards. Stops at the first invalid one and returns false.</summary>
    public static bool SetRewardsFromJSON(JSONNode? json, out List<Reward> rewards)
    {
        rewards = [];
        if (json is not JSONArray entries)
            return false;
        foreach (JSONNode? entry in entries)
        {
            var reward = new Reward();
            if (!reward.SetFromJSON(entry))
                return false;
            rewards.Add(reward);
        }
        return true;
    }

    public JSONNode SaveToJSON(Savegame.Param? param) => ToJSONString(ignoreDirty: true);

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => json is not null && SetFromJSON(json);

    /// <summary>Writes the list as JSON.</summary>
    /// <param name="ignoreDirty">Ignored.</param>
    public virtual JSONClass ToJSONString(bool ignoreDirty) =>
        new()
        {
            [Keys.UID.Value] = JSONNode.Text(UniqueId),
            [Keys.Rewards.Value] = Reward.ListToJSONArray(Rewards, ignoreEmpty: true),
            [Keys.Items.Value] = new JSONArray(Items.Select(static item => (JSONNode?)item)),
            [Keys.RewardDeliveryType.Value] = DeliveryType.ToString(),
            [Keys.IsRewardLocal.Value] = JSONNode.Text(IsLocal),
        };

    /// <summary>
    /// Reads the list. Returns false if the rewards or the delivery type are missing, or if a reward or item is invalid. Keeps the rewards before the
    /// first invalid one.
    /// </summary>
    public virtual bool SetFromJSON(JSONNode json)
    {
        if (!json.HasKey(Keys.Rewards.Value))
            return false;
        bool isWhole = json.HasKey(Keys.RewardDeliveryType.Value);
        if (isWhole)
            DeliveryType = GetDeliveryType(json);
        if (json[Keys.UID.Value] is { } id)
            UniqueId = id.AsInt;
        isWhole &= ReadContent(json);
        if (json[Keys.IsRewardLocal.Value] is { } isLocal)
            IsLocal = isLocal.AsBool;
        return isWhole;
    }

    /// <summary>Reads the items. The servers send objects with an id, while the device only stores the ids.</summary>
    public bool SetItemsFromJSON(JSONNode? json)
    {
        Items = [];
        if (json is null)
            return true;
        foreach (JSONNode? entry in json.AsArray)
        {
            JSONNode? id = entry is JSONClass ? entry[Keys.UID.Value] : entry;
            if (id.AsText is { Length: > 0 } item)
                Items.Add(item);
        }
        return json is JSONArray && Items.Count == json.Count;
    }

    /// <summary>Reads the rewards and items.</summary>
    protected bool ReadContent(JSONNode json)
    {
        bool isWhole = SetRewardsFromJSON(json[Keys.Rewards.Value], out List<Reward> rewards);
        Rewards = rewards;
        return SetItemsFromJSON(json[Keys.Items.Value]) && isWhole;
    }

    /// <summary>Returns whether an object has all of these keys.</summary>
    protected static bool HasKeys(JSONNode json, params ReadOnlySpan<Zorvik.Network.Server.Parameter> keys)
    {
        foreach (Zorvik.Network.Server.Parameter key in keys)
            if (!json.HasKey(key.Value))
                return false;
        return true;
    }
}
