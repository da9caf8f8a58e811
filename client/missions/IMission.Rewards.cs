using Purchase;
using Zorvik.Kivo.Player;
using Zorvik.Serialization;

namespace Zorvik.Missions;

// The reward of a mission is a consumable from the purchase catalog, and depends on the player's league.
public abstract partial class IMission
{
    [DtdSerializeField]
    internal Dictionary<int, string>? _leagueRewardUIDs = [];

    /// <summary>The default reward, used if <see cref="LeagueRewardUIDs"/> contains none for the player.</summary>
    [DtdSerializeField]
    internal string _rewardUID = "";

    public string GlobalRewardUID => _rewardUID;
    public Dictionary<int, string>? LeagueRewardUIDs => _leagueRewardUIDs;

    /// <summary>Returns the reward for the player's league. If there is none, returns the reward for a better league or the default reward.</summary>
    public string GetCurrentRewardUID()
    {
        int league = Math.Max(KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0, 1);
        if (_leagueRewardUIDs is not { } table)
            return _rewardUID;
        int last = table.ContainsKey(league) || league >= table.Count ? league : 1;
        for (; league >= last; league--)
            if (table.GetValueOrDefault(league) is { Length: > 0 } reward)
                return reward;
        return _rewardUID;
    }

    /// <summary>Returns the reward's purchase context, or null if the purchase catalog doesn't contain the reward.</summary>
    public virtual QuorPurchaseContext? GetPurchaseContext()
    {
        string id = GetCurrentRewardUID();
        if (string.IsNullOrWhiteSpace(id))
            return null;
        ConsumableDescription? reward = DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetConsumable(id);
        return reward is null ? null : new QuorPurchaseContextMission(this, reward);
    }

    public IReadOnlyList<Reward>? GetRewards() => GetPurchaseContext()?.GetRewards(disregardPurchaseHistory: false);
}
