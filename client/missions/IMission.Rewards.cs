using Purchase;
using Zorvik.Kivo.Player;
using Zorvik.Serialization;

namespace Zorvik.Missions;

// What a mission pays is a consumable of the purchase catalog, and depends on the player's league.
public abstract partial class IMission
{
    [DtdSerializeField] internal Dictionary<int, string>? _leagueRewardUIDs = [];

    /// <summary>Where the league has none.</summary>
    [DtdSerializeField] internal string _rewardUID = "";

    public string GlobalRewardUID => _rewardUID;
    public Dictionary<int, string>? LeagueRewardUIDs => _leagueRewardUIDs;

    /// <summary>Leagues that a short table doesn't name take the next better one that it does.</summary>
    public string GetCurrentRewardUID()
    {
        int league = Math.Max(KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0, 1);
        if (_leagueRewardUIDs is not { } table) return _rewardUID;
        int last = table.ContainsKey(league) || league >= table.Count ? league : 1;
        for (; league >= last; league--)
            if (table.GetValueOrDefault(league) is { Length: > 0 } reward) return reward;
        return _rewardUID;
    }

    /// <summary>None without a reward that somebody sells.</summary>
    public virtual QuorPurchaseContext? GetPurchaseContext() =>
        GetCurrentRewardUID() is var id && !string.IsNullOrWhiteSpace(id)
            && DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetConsumable(id) is { } reward
                ? new QuorPurchaseContextMission(this, reward) : null;

    public IReadOnlyList<Reward>? GetRewards() => GetPurchaseContext()?.GetRewards(disregardPurchaseHistory: false);
}
