using Purchase;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Common.Player;

// What the player has bought and earned, as the world map's services tell it and as this device saves it.
public abstract partial class IPlayerProfile
{
    private Listeners<Action> _purchasedContextsModified;

    public event Action PurchasedContextsModified
    {
        add => _purchasedContextsModified.Add(value);
        remove => _purchasedContextsModified.Remove(value);
    }

    /// <summary>Rewards that wait to be handed over.</summary>
    public List<RewardList> Rewards { get; set; } = [];

    /// <summary>What was bought, and how, the oldest first.</summary>
    public List<QuorPurchasedContextProfile> PurchasedContexts { get; } = [];

    public virtual bool SetWalletsFromJSON(JSONNode? walletsJson) => WalletProfile.SetFromJSON(walletsJson);

    public int GetNewRewardUniqueId() => Rewards.Select(static list => list.UniqueId).Append(0).Max() + 1;

    /// <summary>What was consumed already isn't taken in twice.</summary>
    public virtual void AddReward(RewardList reward)
    {
        if (!reward.AlreadyConsumed || !ContainsReward(reward.UniqueId)) Rewards.Add(reward);
    }

    public bool ContainsReward(int rewardId) => Rewards.Exists(list => list.UniqueId == rewardId);

    /// <param name="additive">Keeps the rewards that are there. The device's own always stay.</param>
    public virtual bool SetRewardsFromJSON(JSONNode? rewardsJson, bool additive)
    {
        if (!additive) Rewards.RemoveAll(static list => !list.IsLocal);
        bool isRead = true;
        foreach (JSONNode? node in rewardsJson.AsArray)
        {
            if (node is not null && RewardListFactory.InstantiateFromJson(node) is { } list && list.SetFromJSON(node)) Rewards.Add(list);
            else isRead = false;
        }
        return isRead;
    }

    public void AddPurchasedContext(QuorPurchasedContextProfile contextProfile)
    {
        PurchasedContexts.Add(contextProfile);
        _purchasedContextsModified.Alive?.Invoke();
    }

    /// <summary>Each takes the place of the same purchase as it was told before.</summary>
    public void ReplaceSimilarPurchaseContexts(params IEnumerable<QuorPurchasedContextProfile> contextProfiles)
    {
        foreach (QuorPurchasedContextProfile context in contextProfiles)
        {
            PurchasedContexts.RemoveAll(context.IsSimilar);
            PurchasedContexts.Add(context);
        }
        _purchasedContextsModified.Alive?.Invoke();
    }

    /// <param name="mostRecentOnly">Leaves the earlier purchases of each context.</param>
    public void RemovePurchasedContexts(IEnumerable<string> contexts, bool mostRecentOnly)
    {
        int count = PurchasedContexts.Count;
        foreach (string context in contexts)
        {
            if (mostRecentOnly) PurchasedContexts.RemoveLast(bought => bought.Context == context);
            else PurchasedContexts.RemoveAll(bought => bought.Context == context);
        }
        if (PurchasedContexts.Count == count) return;
        SortPurchaseContextsByDate();
        _purchasedContextsModified.Alive?.Invoke();
    }

    public void SortPurchaseContextsByDate() => PurchasedContexts.Sort(static (a, b) => a.Date.CompareTo(b.Date));

    public QuorPurchasedContextProfile? GetPurchaseContext(string context) => PurchasedContexts.FindLast(bought => bought.Context == context);

    /// <summary>Null unless all can be read.</summary>
    public static List<QuorPurchasedContextProfile>? ReadPurchasedContextsFromJSON(JSONNode? contextsJson)
    {
        if (contextsJson?[Keys.Contexts.Value] is not { } told) return null;
        var contexts = new List<QuorPurchasedContextProfile>();
        foreach (JSONNode? node in told.AsArray)
        {
            var context = new QuorPurchasedContextProfile();
            if (!context.SetFromJSON(node)) return null;
            contexts.Add(context);
        }
        return contexts;
    }

    public void IntegratePurchasedContexts(List<QuorPurchasedContextProfile> contexts, bool clear)
    {
        if (clear) PurchasedContexts.Clear();
        ReplaceSimilarPurchaseContexts(contexts);
        SortPurchaseContextsByDate();
    }

    /// <summary>What is there stays, whatever is asked: servers tell only what is new.</summary>
    public virtual bool SetPurchasedContextsFromJSON(JSONNode? contextsJson, bool clear)
    {
        if (ReadPurchasedContextsFromJSON(contextsJson) is not { } contexts) return false;
        IntegratePurchasedContexts(contexts, clear: false);
        return true;
    }
}
