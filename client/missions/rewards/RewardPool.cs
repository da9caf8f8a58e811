using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>What the ranks up to one bring.</summary>
public sealed class RewardRule : StoredRecord
{
    /// <summary>The last rank that this is for.</summary>
    [DtdSerializeField] internal int _minRank = 1;
    [DtdSerializeField] internal List<Reward> _rewards = [];
    [DtdSerializeField] internal List<string> _items = [];

    public int MinRank { get => _minRank; set => _minRank = value; }
    public List<Reward> Rewards { get => _rewards; set => _rewards = value; }

    /// <summary>Ids of things that come along.</summary>
    public List<string> Items { get => _items; set => _items = value; }

    public JSONNode ToJSONString() => new JSONClass
    {
        [Keys.Rank.Value] = JSONNode.Text(_minRank),
        [Keys.Rewards.Value] = Reward.ListToJSONArray(_rewards, ignoreEmpty: true),
        [Keys.Items.Value] = new JSONArray(_items.Select(static item => (JSONNode)item)),
    };
}

/// <summary>Holds rewards that a curve scales.</summary>
public abstract class RewardBase : StoredRecord
{
    [DtdSerializeField] internal Type _type;
    [DtdSerializeField] internal BezierModifier _bezierModifier = BezierModifier.One;

    public enum Type : byte
    {
        None = 0,
        RewardPool = 1,
        RewardStar = 2,
    }

    public Type RewardBaseType => _type;
    public BezierModifier BezierModifier { get => _bezierModifier; set => _bezierModifier = value; }

    public virtual JSONNode ToJSONString() => new JSONClass
    {
        [Keys.Type.Value] = _type.ToString(),
        [Keys.Modifier.Value] = _bezierModifier.ToJSONString(),
    };
}

/// <summary>What each rank of a race or an event brings.</summary>
public sealed class RewardPool : RewardBase
{
    /// <summary>From the first ranks to the last.</summary>
    [DtdSerializeField] internal List<RewardRule> _rewardRules = [];

    /// <summary>For all ranks behind them.</summary>
    [DtdSerializeField] internal RewardRule _defaultRewards = new();

    public RewardPool() => _type = Type.RewardPool;

    public List<RewardRule> RewardRules { get => _rewardRules; set => _rewardRules = value; }
    public RewardRule DefaultRewards { get => _defaultRewards; set => _defaultRewards = value; }

    /// <summary>None without a rule.</summary>
    /// <param name="modifierInput">Where on the curve the player stands.</param>
    public List<Reward> GetFirstRankRewards(float modifierInput) =>
        _rewardRules.Count == 0 ? [] : _rewardRules[0].Rewards.ConvertAll(reward => GetModifiedReward(reward, modifierInput));

    public Reward GetModifiedReward(Reward reward, float modifierInput) =>
        new(reward.Type, (int)BezierModifier.Round(BezierModifier.Compute(modifierInput) * reward.Value));

    public override JSONNode ToJSONString()
    {
        JSONNode json = base.ToJSONString();
        json[Keys.RewardRules.Value] = new JSONArray(_rewardRules.Select(static rule => rule.ToJSONString()));
        json[Keys.DefaultRewards.Value] = Reward.ListToJSONArray(_defaultRewards._rewards, ignoreEmpty: true);
        return json;
    }
}
