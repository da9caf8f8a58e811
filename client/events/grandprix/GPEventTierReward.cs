using System.Globalization;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>A tier of a season, a grand prix or a special event: its condition, quality and reward.</summary>
public abstract class GPEventTierReward : StoredRecord, IRewardWithCondition, IDeletable
{
    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal int _tier;

    [DtdSerializeField]
    internal RewardQuality _rewardQuality = RewardQuality.BRONZE;

    /// <summary>Number that distinguishes tiers of the same quality. Not shown below 1.</summary>
    [DtdSerializeField]
    internal int _rewardQualityNumber;

    [DtdSerializeField]
    internal GPEventValueCondition _gpEventValueCondition = new();

    /// <summary>The tier's name for developers.</summary>
    public string Name => _name;
    public int Tier => _tier;
    public RewardQuality RewardQuality => _rewardQuality;
    public int RewardQualityNumber => _rewardQualityNumber;
    public GPEventValueCondition.ConditionType RewardConditionType => _gpEventValueCondition.RewardConditionType;
    public int MinValue => _gpEventValueCondition.MinValue;
    public int MaxValue => _gpEventValueCondition.MaxValue;
    public int MaxPlayers => _gpEventValueCondition.MaxPlayers;
    public abstract GPEventReward? Reward { get; }
    public abstract List<GPEventReward> Rewards { get; }

    public bool IsValid(double points) => _gpEventValueCondition.IsValid(points);

    public string ComputeRewardQualityNumberText() =>
        _rewardQualityNumber >= 1 ? " " + _rewardQualityNumber.ToString(CultureInfo.InvariantCulture) : "";

    public string ComputeLocalizedRewardQuality() =>
        GPEventHelper.GetRewardQualityNameLocalized(_rewardQuality) + ComputeRewardQualityNumberText();

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.GPEvents.Tier.Value] = _tier,
            [Keys.Type.Value] = RewardConditionType.ToString(),
            [Keys.GPEvents.MinValue.Value] = MinValue,
            [Keys.GPEvents.MaxValue.Value] = MaxValue,
            [Keys.GPEvents.MaxPlayers.Value] = MaxPlayers,
            [Keys.Rewards.Value] = RewardsToJSON(),
        };

    public void Delete() { }

    private protected abstract JSONNode RewardsToJSON();
}

/// <summary>A tier with a separate reward for each league pool.</summary>
public sealed class GPEventRewardsWithCondition : GPEventTierReward
{
    [DtdSerializeField]
    internal List<GPEventReward> _rewards = [];

    public override GPEventReward? Reward => _rewards is [{ } first, ..] ? first : null;

    /// <summary>Rewards by league pool.</summary>
    public override List<GPEventReward> Rewards => _rewards;

    /// <summary>Returns the reward for a league pool. An index outside the list gets the nearest pool's reward.</summary>
    public GPEventReward? GetRewardForLeaguePool(int leagueIndex) =>
        _rewards.Count == 0 ? null : _rewards[Math.Clamp(leagueIndex, 0, _rewards.Count - 1)];

    private protected override JSONNode RewardsToJSON() => new JSONArray(_rewards.Select(static reward => reward.ToJSONString()));
}

/// <summary>A tier with the same reward for all players.</summary>
public sealed class GPEventRewardWithCondition : GPEventTierReward
{
    [DtdSerializeField]
    internal GPEventReward _reward = new();

    private List<GPEventReward>? _rewards;

    public override GPEventReward Reward => _reward;
    public override List<GPEventReward> Rewards => _rewards ??= [_reward];

    private protected override JSONNode RewardsToJSON() => _reward.ToJSONString();
}

/// <summary>Finds tiers by points or by number.</summary>
internal static class GPEventTierRewards
{
    private const int None = -1;

    public static int GetRewardTier<T>(this List<T> tiers, double points)
        where T : GPEventTierReward
    {
        return tiers.Find(tier => tier.IsValid(points))?.Tier ?? None;
    }

    public static int GetMinScoreForRewardTier<T>(this List<T> tiers, int tier)
        where T : GPEventTierReward
    {
        return tiers.GetRewardByTier(tier)?.MinValue ?? None;
    }

    /// <summary>Returns the entry for a tier, or null. Doesn't allocate, because each row of a leaderboard calls it.</summary>
    public static T? GetRewardByTier<T>(this List<T> tiers, int tier)
        where T : GPEventTierReward
    {
        foreach (T entry in tiers)
            if (entry.Tier == tier)
                return entry;
        return null;
    }
}
