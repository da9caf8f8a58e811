using System.Globalization;
using System.Runtime.CompilerServices;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>Rewards and items that are given together.</summary>
public abstract class RewardList : ISavable
{
    protected RewardList() { }

    /// <summary>Copies the rewards. The copy hasn't been consumed.</summary>
    protected RewardList(RewardList other)
    {
        UniqueId = other.UniqueId;
        DeliveryType = other.DeliveryType;
        IsLocal = other.IsLocal;
        Rewards = [.. other.Rewards];
        Items = [.. other.Items];
    }

    public int UniqueId { get; set; }
    public List<Reward> Rewards { get; set; } = [];

    /// <summary>Whether the player has received the rewards.</summary>
    public bool AlreadyConsumed { get; set; }

    /// <summary>Ids of the items.</summary>
    public List<string> Items { get; set; } = [];
    public RewardDeliveryType DeliveryType { get; set; } = RewardDeliveryType.Daily;

    /// <summary>Whether the list only exists on this device.</summary>
    public bool IsLocal { get; set; }

    public int Count => Rewards.Count;

    public Reward this[int index]
    {
        get => Rewards[index];
        set => Rewards[index] = value;
    }

    public void Add(Reward reward) => Rewards.Add(reward);

    /// <summary>Removes the first reward with the same currency and amount.</summary>
    public void Remove(Reward reward) => Rewards.Remove(reward);

    /// <summary>Removes the rewards and resets the id. Keeps the items.</summary>
    public void Clear()
    {
        Rewards.Clear();
        UniqueId = 0;
    }

    public List<Reward> GetRewardsByType(Consumable type) => Rewards.FindAll(reward => reward.Type == type);

    public void RemoveRewardsByType(Consumable type) => Rewards.RemoveAll(reward => reward.Type == type);

    public bool HasSubstantialRewards() => Rewards.Exists(static reward => reward.Value != 0);

    public void RemoveOwnedItems() => Items.RemoveAll(static item => InventoryHelper.IsAlreadyPossessed(item));

    /// <summary>
    /// Adds the currencies to the player's wallet, but not the items. If a currency isn't supported, throws before adding anything.
    /// </summary>
    /// <param name="silent">Doesn't update the displayed counters.</param>
    public void ApplyRewardsToProfile(IPlayerProfile profile, bool silent)
    {
        Dictionary<Consumable, float> totals = [];
        foreach (Reward reward in Rewards)
        {
            ThrowIfUnhandled(reward);
            totals[reward.Type] = totals.GetValueOrDefault(reward.Type) + reward.Value;
        }
        profile.WalletProfile.ApplyAdditiveCurrencies(totals, GetCurrencyProvider(), silent);
    }

    /// <summary>Adds one reward to the player's wallet.</summary>
    /// <param name="silent">Doesn't update the displayed counters.</param>
    public void ApplyRewardToProfile(Reward reward, IPlayerProfile profile, bool silent)
    {
        ThrowIfUnhandled(reward);
        profile.WalletProfile.ApplyAdditiveCurrency(reward.Type, reward.Value, GetCurrencyProvider(), silent);
    }

    public abstract CurrencyProvider GetCurrencyProvider();

    /// <summary>Returns the source to record in the inventory for the items.</summary>
    public virtual InventorySource GetInventorySource() => InventorySource.Reward;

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

    /// <summary>Returns whether the other object is a list of the same class with the same content. Doesn't compare the items.</summary>
    public sealed override bool Equals(object? obj) => obj is RewardList other && other.GetType() == GetType() && HasSameContent(other);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() =>
        $"UniqueId : {UniqueId}\nDeliveryType : {DeliveryType}\n[{string.Concat(Rewards.Select(static reward => $"{reward}, "))}]\n";

    /// <summary>Returns whether two lists have the same id, delivery type and rewards. Doesn't compare the items.</summary>
    /// <param name="other">A list of the same type.</param>
    protected virtual bool HasSameContent(RewardList other) =>
        other.UniqueId == UniqueId && other.DeliveryType == DeliveryType && Reward.ListEquals(Rewards, other.Rewards);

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

    private static void ThrowIfUnhandled(Reward reward)
    {
        if (reward.Type > Consumable.XP)
            throw new ArgumentException($"[RewardList] Trying to apply rewards of an unhandled type : {reward.Type}");
    }
}
