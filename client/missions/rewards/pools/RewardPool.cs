using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards for each rank of a race or event.</summary>
public sealed partial class RewardPool : RewardBase
{
    /// <summary>Rules in the order of the ranks.</summary>
    [DtdSerializeField]
    internal List<RewardRule> _rewardRules = [];

    /// <summary>Rewards for all ranks after the last rule.</summary>
    [DtdSerializeField]
    internal RewardRule _defaultRewards = new();

    public RewardPool() => _type = Type.RewardPool;

    public RewardPool(RewardPool source)
        : this() => Clone(source);

    public List<RewardRule> RewardRules
    {
        get => _rewardRules;
        set => _rewardRules = value;
    }

    public RewardRule DefaultRewards
    {
        get => _defaultRewards;
        set => _defaultRewards = value;
    }

    public override void Clone(RewardBase other)
    {
        if (other is not RewardPool source)
            return;
        base.Clone(source);
        _defaultRewards = source._defaultRewards.Clone();
        _rewardRules = source._rewardRules.ConvertAll(static rule => rule.Clone());
    }

    public override bool HaveMinimumReward() =>
        _defaultRewards._rewards.Count > 0 || _rewardRules.Exists(static rule => rule._minRank < 2 && rule._rewards.Count > 0);

    /// <summary>Resets the rules to a single empty reward for the winner.</summary>
    public void SetRewardsByDefault() => _rewardRules = [new RewardRule(1, [new Reward()])];

    public void RemoveEmptyRewards()
    {
        foreach (RewardRule rule in _rewardRules)
            RemoveEmptyRewards(rule._rewards);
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
