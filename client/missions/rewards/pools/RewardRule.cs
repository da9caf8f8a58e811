using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards for a range of ranks. The range begins after the last rank of the previous rule.</summary>
public sealed class RewardRule : StoredRecord
{
    /// <summary>The last rank to which the rule applies.</summary>
    [DtdSerializeField]
    internal int _minRank = 1;

    [DtdSerializeField]
    internal List<Reward> _rewards = [];

    [DtdSerializeField]
    internal List<string> _items = [];

    public RewardRule() { }

    public RewardRule(RewardRule other)
        : this(other._minRank, other._rewards) => _items = [.. other._items];

    public RewardRule(int minRank, IEnumerable<Reward> rewards) => (_minRank, _rewards) = (minRank, CloneRewardList(rewards));

    public int MinRank
    {
        get => _minRank;
        set => _minRank = value;
    }

    public List<Reward> Rewards
    {
        get => _rewards;
        set => _rewards = value;
    }

    /// <summary>Ids of the items. An item that is given several times is repeated.</summary>
    public List<string> Items
    {
        get => _items;
        set => _items = value;
    }

    public RewardRule Clone() => new(this);

    public void AddItem(string id) => _items.Add(id);

    public void RemoveItem(string id) => _items.Remove(id);

    public bool ContainsItem(string id) => _items.Contains(id);

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.Rank.Value] = JSONNode.Text(_minRank),
            [Keys.Rewards.Value] = Reward.ListToJSONArray(_rewards, ignoreEmpty: true),
            [Keys.Items.Value] = new JSONArray(_items.Select(static item => (JSONNode)item)),
        };

    public static List<Reward> CloneRewardList(IEnumerable<Reward> rewards) => Reward.CloneList(rewards, includeZeroRewards: true);

    public static bool ListEquals(List<RewardRule> a, List<RewardRule> b) => a.SequenceEqual(b);
}
