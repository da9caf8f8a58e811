using System.Runtime.CompilerServices;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Savegame;

/// <summary>Rewards that are handed over together, with the items that come along.</summary>
public abstract partial class RewardList : ISavable
{
    protected RewardList()
    {
    }

    /// <summary>Holds the same rewards, and waits to be consumed.</summary>
    protected RewardList(RewardList other)
    {
        (UniqueId, DeliveryType, IsLocal) = (other.UniqueId, other.DeliveryType, other.IsLocal);
        (Rewards, Items) = ([.. other.Rewards], [.. other.Items]);
    }

    public int UniqueId { get; set; }
    public List<Reward> Rewards { get; set; } = [];

    /// <summary>The player has it, and the servers know.</summary>
    public bool AlreadyConsumed { get; set; }

    /// <summary>Ids of what the player is given.</summary>
    public List<string> Items { get; set; } = [];
    public RewardDeliveryType DeliveryType { get; set; } = RewardDeliveryType.Daily;

    /// <summary>Only this device knows of it.</summary>
    public bool IsLocal { get; set; }

    public int Count => Rewards.Count;

    public Reward this[int index] { get => Rewards[index]; set => Rewards[index] = value; }

    public void Add(Reward reward) => Rewards.Add(reward);

    /// <summary>The first of the same currency and amount.</summary>
    public void Remove(Reward reward) => Rewards.Remove(reward);

    /// <summary>Items stay.</summary>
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
    /// Pays the currencies into the player's wallet. Items are his already. Throws for a currency that no wallet holds, before anything is
    /// paid.
    /// </summary>
    /// <param name="silent">Counters need not move.</param>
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

    /// <param name="silent">Counters need not move.</param>
    public void ApplyRewardToProfile(Reward reward, IPlayerProfile profile, bool silent)
    {
        ThrowIfUnhandled(reward);
        profile.WalletProfile.ApplyAdditiveCurrency(reward.Type, reward.Value, GetCurrencyProvider(), silent);
    }

    public abstract CurrencyProvider GetCurrencyProvider();

    /// <summary>How the items come into the inventory.</summary>
    public virtual InventorySource GetInventorySource() => InventorySource.Reward;

    /// <summary>Items don't count.</summary>
    public sealed override bool Equals(object? obj) => obj is RewardList other && other.GetType() == GetType() && HasSameContent(other);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() =>
        $"UniqueId : {UniqueId}\nDeliveryType : {DeliveryType}\n[{string.Concat(Rewards.Select(static reward => $"{reward}, "))}]\n";

    /// <param name="other">Of the same kind.</param>
    protected virtual bool HasSameContent(RewardList other) =>
        other.UniqueId == UniqueId && other.DeliveryType == DeliveryType && Reward.ListEquals(Rewards, other.Rewards);

    private static void ThrowIfUnhandled(Reward reward)
    {
        if (reward.Type > Consumable.XP) throw new ArgumentException($"[RewardList] Trying to apply rewards of an unhandled type : {reward.Type}");
    }
}
