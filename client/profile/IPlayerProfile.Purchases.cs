using Purchase;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Common.Player;

// The player's wallets, rewards and purchases. Their JSON comes from the world map's services or from a save game.
public abstract partial class IPlayerProfile
{
    private Listeners<Action> _purchasedContextsModified;

    public event Action PurchasedContextsModified
    {
        add => _purchasedContextsModified.Add(value);
        remove => _purchasedContextsModified.Remove(value);
    }

    /// <summary>Rewards that the player hasn't collected yet.</summary>
    public List<RewardList> Rewards { get; set; } = [];

    /// <summary>Records of the player's purchases, the oldest first.</summary>
    public List<QuorPurchasedContextProfile> PurchasedContexts { get; } = [];

    public virtual bool SetWalletsFromJSON(JSONNode? walletsJson) => WalletProfile.SetFromJSON(walletsJson);

    public int GetNewRewardUniqueId() => Rewards.Select(static list => list.UniqueId).Append(0).Max() + 1;

    /// <summary>Adds a reward, unless it is consumed and in the list already.</summary>
    public virtual void AddReward(RewardList reward)
    {
        if (!reward.AlreadyConsumed || !ContainsReward(reward.UniqueId))
            Rewards.Add(reward);
    }

    public bool ContainsReward(int rewardId) => Rewards.Exists(list => list.UniqueId == rewardId);

    /// <param name="additive">Whether to keep the existing rewards. Local rewards are always kept.</param>
    public virtual bool SetRewardsFromJSON(JSONNode? rewardsJson, bool additive)
    {
        if (!additive)
            Rewards.RemoveAll(static list => !list.IsLocal);
        bool isRead = true;
        foreach (JSONNode? node in rewardsJson.AsArray)
        {
            if (node is not null && RewardListFactory.InstantiateFromJson(node) is { } list && list.SetFromJSON(node))
                Rewards.Add(list);
            else
                isRead = false;
        }
        return isRead;
    }

    public void AddPurchasedContext(QuorPurchasedContextProfile contextProfile)
    {
        PurchasedContexts.Add(contextProfile);
        _purchasedContextsModified.Alive?.Invoke();
    }

    /// <summary>Adds purchases. Each replaces its earlier version.</summary>
    public void ReplaceSimilarPurchaseContexts(params IEnumerable<QuorPurchasedContextProfile> contextProfiles)
    {
        foreach (QuorPurchasedContextProfile context in contextProfiles)
        {
            PurchasedContexts.RemoveAll(context.IsSimilar);
            PurchasedContexts.Add(context);
        }
        _purchasedContextsModified.Alive?.Invoke();
    }

    /// <param name="mostRecentOnly">Whether to remove only the latest purchase of each item.</param>
    public void RemovePurchasedContexts(IEnumerable<string> contexts, bool mostRecentOnly)
    {
        int count = PurchasedContexts.Count;
        foreach (string context in contexts)
        {
            if (mostRecentOnly)
                PurchasedContexts.RemoveLast(bought => bought.Context == context);
            else
                PurchasedContexts.RemoveAll(bought => bought.Context == context);
        }
        if (PurchasedContexts.Count == count)
            return;
        SortPurchaseContextsByDate();
        _purchasedContextsModified.Alive?.Invoke();
    }

    public void SortPurchaseContextsByDate() => PurchasedContexts.Sort(static (a, b) => a.Date.CompareTo(b.Date));

    public QuorPurchasedContextProfile? GetPurchaseContext(string context) =>
        PurchasedContexts.FindLast(bought => bought.Context == context);

    /// <summary>Reads purchases. Returns null unless all can be read.</summary>
    public static List<QuorPurchasedContextProfile>? ReadPurchasedContextsFromJSON(JSONNode? contextsJson)
    {
        if (contextsJson?[Keys.Contexts.Value] is not { } entries)
            return null;
        var contexts = new List<QuorPurchasedContextProfile>();
        foreach (JSONNode? node in entries.AsArray)
        {
            var context = new QuorPurchasedContextProfile();
            if (!context.SetFromJSON(node))
                return null;
            contexts.Add(context);
        }
        return contexts;
    }

    public void IntegratePurchasedContexts(List<QuorPurchasedContextProfile> contexts, bool clear)
    {
        if (clear)
            PurchasedContexts.Clear();
        ReplaceSimilarPurchaseContexts(contexts);
        SortPurchaseContextsByDate();
    }

    /// <summary>Reads purchases. The existing ones are always kept, because servers send only new ones.</summary>
    public virtual bool SetPurchasedContextsFromJSON(JSONNode? contextsJson, bool clear)
    {
        if (ReadPurchasedContextsFromJSON(contextsJson) is not { } contexts)
            return false;
        IntegratePurchasedContexts(contexts, clear: false);
        return true;
    }
}
