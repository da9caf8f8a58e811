using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>What each rank of a race or an event brings.</summary>
public sealed partial class RewardPool : RewardBase
{
    /// <summary>Rules from the first ranks to the last.</summary>
    [DtdSerializeField] internal List<RewardRule> _rewardRules = [];

    /// <summary>Rewards for all ranks behind the rules.</summary>
    [DtdSerializeField] internal RewardRule _defaultRewards = new();

    public RewardPool() => _type = Type.RewardPool;

    public RewardPool(RewardPool source) : this() => Clone(source);

    public List<RewardRule> RewardRules { get => _rewardRules; set => _rewardRules = value; }
    public RewardRule DefaultRewards { get => _defaultRewards; set => _defaultRewards = value; }

    public override void Clone(RewardBase other)
    {
        if (other is not RewardPool source) return;
        base.Clone(source);
        _defaultRewards = source._defaultRewards.Clone();
        _rewardRules = source._rewardRules.ConvertAll(static rule => rule.Clone());
    }

    public override bool HaveMinimumReward() =>
        _defaultRewards._rewards.Count > 0 || _rewardRules.Exists(static rule => rule._minRank < 2 && rule._rewards.Count > 0);

    /// <summary>Nothing but 0 points for the winner.</summary>
    public void SetRewardsByDefault() => _rewardRules = [new RewardRule(1, [new Reward()])];

    public void RemoveEmptyRewards()
    {
        foreach (RewardRule rule in _rewardRules) RemoveEmptyRewards(rule._rewards);
        RemoveEmptyRewards(_defaultRewards._rewards);
    }

    public static void RemoveEmptyRewards(List<Reward> rewards) => rewards.RemoveAll(static reward => reward.Value < 1);

    public override JSONNode ToJSONString()
    {
        JSONNode json = base.ToJSONString();
        json[Keys.RewardRules.Value] = new JSONArray(_rewardRules.Select(static rule => rule.ToJSONString()));
        json[Keys.DefaultRewards.Value] = Reward.ListToJSONArray(_defaultRewards._rewards, ignoreEmpty: true);
        return json;
    }
}
