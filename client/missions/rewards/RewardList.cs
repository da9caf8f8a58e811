using System.Globalization;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>Rewards that are handed over together, with the items that come along.</summary>
public abstract class RewardList : ISavable
{
    public int UniqueId { get; set; }
    public List<Reward> Rewards { get; private set; } = [];

    /// <summary>The player has it, and the servers know.</summary>
    public bool AlreadyConsumed { get; set; }

    /// <summary>Ids of what the player is given.</summary>
    public List<string> Items { get; private set; } = [];
    public RewardDeliveryType DeliveryType { get; set; } = RewardDeliveryType.Daily;

    /// <summary>Only this device knows of it.</summary>
    public bool IsLocal { get; set; }

    /// <summary>Takes a number or a name.</summary>
    public static RewardDeliveryType GetDeliveryType(JSONNode json)
    {
        string type = json[Keys.RewardDeliveryType.Value].AsText;
        return int.TryParse(type, CultureInfo.InvariantCulture, out int number) ? (RewardDeliveryType)(byte)number
            : Enum.TryParse(type, ignoreCase: true, out RewardDeliveryType named) ? named : RewardDeliveryType.Count;
    }

    public JSONNode SaveToJSON(Savegame.Param? param) => ToJSONString();

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => json is not null && SetFromJSON(json);

    public virtual JSONClass ToJSONString() => new()
    {
        [Keys.UID.Value] = JSONNode.Text(UniqueId),
        [Keys.Rewards.Value] = Reward.ListToJSONArray(Rewards, ignoreEmpty: true),
        [Keys.Items.Value] = new JSONArray(Items.Select(static item => (JSONNode?)item)),
        [Keys.RewardDeliveryType.Value] = DeliveryType.ToString(),
        [Keys.IsRewardLocal.Value] = JSONNode.Text(IsLocal),
    };

    /// <summary>Answers false for a list that isn't whole. What could be read is taken all the same.</summary>
    public virtual bool SetFromJSON(JSONNode json)
    {
        if (!json.HasKey(Keys.Rewards.Value)) return false;
        bool isWhole = json.HasKey(Keys.RewardDeliveryType.Value);
        if (isWhole) DeliveryType = GetDeliveryType(json);
        if (json[Keys.UID.Value] is { } id) UniqueId = id.AsInt;
        isWhole &= ReadRewards(json[Keys.Rewards.Value]) & ReadItems(json[Keys.Items.Value]);
        if (json[Keys.IsRewardLocal.Value] is { } isLocal) IsLocal = isLocal.AsBool;
        return isWhole;
    }

    private bool ReadRewards(JSONNode? json)
    {
        Rewards = [];
        if (json is not JSONArray rewards) return false;
        foreach (JSONNode? entry in rewards)
        {
            var reward = new Reward();
            if (!reward.SetFromJSON(entry)) return false;
            Rewards.Add(reward);
        }
        return true;
    }

    /// <summary>The servers send objects with an id, a saved list holds the ids.</summary>
    private bool ReadItems(JSONNode? json)
    {
        Items = [];
        if (json is null) return true;
        foreach (JSONNode? entry in json.AsArray)
            if ((entry is JSONClass ? entry[Keys.UID.Value] : entry).AsText is { Length: > 0 } item) Items.Add(item);
        return json is JSONArray && Items.Count == json.Count;
    }
}
