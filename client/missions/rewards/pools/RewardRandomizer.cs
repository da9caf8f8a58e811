/*
 * Describes a pool of weighted rewards as data and turns it into JSON; no reward is drawn here.
 * RewardRandomizer holds the bounds for the number of picks and a list of RandomReward entries,
 * and its ToJSONString calls theirs. The setters store values without checks, and a list that is
 * passed in is kept, not copied.
 */
using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>A reward with its probability.</summary>
public sealed class RandomReward : StoredRecord
{
    /// <summary>
    /// Sent exactly as stored: it isn't scaled to the chances of the other entries in the pool.
    /// </summary>
    [DtdSerializeField]
    internal float _pickingChance = 0.1f;

    [DtdSerializeField]
    internal BezierModifier _rewardModifier = new("Modifier");

    [DtdSerializeField]
    internal Reward _reward = new();

    public float PickingChance
    {
        get => _pickingChance;
        set => _pickingChance = value;
    }

    public BezierModifier RewardModifier
    {
        get => _rewardModifier;
        set => _rewardModifier = value;
    }

    public Reward Reward
    {
        get => _reward;
        set => _reward = value;
    }

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.PickingChance.Value] = JSONNode.Text(_pickingChance),
            [Keys.Modifier.Value] = _rewardModifier.ToJSONString(),
            [Keys.Reward.Value] = _reward.ToJSONString(),
        };
}

/// <summary>Rewards from which the server picks some.</summary>
public sealed class RewardRandomizer : StoredRecord
{
    [DtdSerializeField]
    internal int _pickCountMin = 1;

    [DtdSerializeField]
    internal int _pickCountMax = 1;

    /// <summary>
    /// An empty list is the default and is written as an empty array, while a null entry would make
    /// ToJSONString throw.
    /// </summary>
    [DtdSerializeField]
    internal List<RandomReward> _rewards = [];

    public int PickCountMin
    {
        get => _pickCountMin;
        set => _pickCountMin = value;
    }

    public int PickCountMax
    {
        get => _pickCountMax;
        set => _pickCountMax = value;
    }

    public List<RandomReward> Rewards
    {
        get => _rewards;
        set => _rewards = value;
    }

    /// <summary>
    /// Entries keep their list order, and both bounds are written even if they are equal, as with
    /// the defaults of 1 and 1.
    /// </summary>
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.PickingCountMax.Value] = JSONNode.Text(_pickCountMax),
            [Keys.PickingCountMin.Value] = JSONNode.Text(_pickCountMin),
            [Keys.Rewards.Value] = new JSONArray(_rewards.Select(static reward => reward.ToJSONString())),
        };
}
