using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards for each rank of a race or event.</summary>
public sealed class RewardPool : RewardBase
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

    /// <summary>Returns the index of the rule for a rank, or -1 for ranks after the last rule.</summary>
    public int GetRewardRuleIndexForRank(int rank) => _rewardRules.FindIndex(rule => rule._minRank >= rank);

    public RewardRule? GetRewardRuleForRank(int rank) => _rewardRules.Find(rule => rule._minRank >= rank);

    /// <summary>Returns the rewards of a rank. Ranks after the last rule get the default rewards, which aren't scaled.</summary>
    /// <param name="modifierInput">The player's position on the scaling curve.</param>
    public List<Reward> GetRewardsForRank(int rank, float modifierInput) =>
        GetRewardRuleForRank(rank) is { } rule ? GetModifiedRewards(rule, modifierInput) : _defaultRewards._rewards;

    public List<Reward> GetUnmodifiedRewardsForRank(int rank) =>
        RewardRule.CloneRewardList((GetRewardRuleForRank(rank) ?? _defaultRewards)._rewards);

    /// <summary>Returns the rewards of the first rank, or an empty list if there are no rules.</summary>
    /// <param name="modifierInput">The player's position on the scaling curve.</param>
    public List<Reward> GetFirstRankRewards(float modifierInput) =>
        _rewardRules.Count == 0 ? [] : GetModifiedRewards(_rewardRules[0], modifierInput);

    public Reward GetModifiedReward(Reward reward, float modifierInput) =>
        new(reward.Type, (int)BezierModifier.Round(BezierModifier.Compute(modifierInput) * reward.Value));

    public List<Reward> GetModifiedRewards(RewardRule rule, float modifierInput) =>
        rule._rewards.ConvertAll(reward => GetModifiedReward(reward, modifierInput));

    public RewardRule GetModifiedRewardRule(RewardRule rule, float modifierInput) =>
        new(rule) { Rewards = GetModifiedRewards(rule, modifierInput) };

    /// <summary>Returns the last rank before the ranks of a rule, or 0 for the first rule.</summary>
    /// <param name="ruleIndex">Index of the rule, or the number of rules for the default rewards.</param>
    public int GetPreviousRank(int ruleIndex) => ruleIndex == 0 ? 0 : _rewardRules[ruleIndex - 1]._minRank;

    /// <summary>Lists the rewards for all ranks.</summary>
    /// <param name="allRewards">
    /// Receives the rewards of each range of ranks. The default rewards come last if they apply to more than one rank.
    /// </param>
    /// <param name="ranges">Receives the first and last rank of each range.</param>
    /// <param name="fillRules">If false, nothing is added to <paramref name="ranges"/>.</param>
    /// <param name="defaultRewards">Receives the default rewards if they aren't in <paramref name="allRewards"/>.</param>
    public void GetAllRewards(
        List<List<Reward>> allRewards,
        List<(int First, int Last)>? ranges,
        int maxRank,
        bool fillRules,
        float modifierInput,
        List<Reward>? defaultRewards = null
    )
    {
        var rules = new List<RewardRule>();
        RewardRule? remaining = defaultRewards is null ? null : new RewardRule();
        GetAllRewards(rules, ranges, maxRank, fillRules, modifierInput, remaining);
        allRewards.AddRange(rules.Select(static rule => rule._rewards));
        defaultRewards?.AddRange(remaining!._rewards);
    }

    /// <summary>Lists the rules for all ranks.</summary>
    /// <param name="allRules">Receives the rule of each range of ranks. The default rule comes last if it applies to more than one rank.</param>
    /// <param name="ranges">Receives the first and last rank of each range.</param>
    /// <param name="fillRules">If false, nothing is added to <paramref name="ranges"/>.</param>
    /// <param name="defaultRule">Receives the default rule if it isn't in <paramref name="allRules"/>.</param>
    public void GetAllRewards(
        List<RewardRule> allRules,
        List<(int First, int Last)>? ranges,
        int maxRank,
        bool fillRules,
        float modifierInput,
        RewardRule? defaultRule = null
    )
    {
        for (int i = 0; i < _rewardRules.Count; i++)
            Append(_rewardRules[i], GetPreviousRank(i) + 1, _rewardRules[i]._minRank);
        int first = GetPreviousRank(_rewardRules.Count) + 1;
        if (first < maxRank)
            Append(_defaultRewards, first, maxRank);
        else if (defaultRule is not null)
        {
            RewardRule scaled = GetModifiedRewardRule(_defaultRewards, modifierInput);
            defaultRule._minRank = scaled._minRank;
            defaultRule._rewards = scaled._rewards;
            defaultRule._items = scaled._items;
        }

        void Append(RewardRule rule, int from, int to)
        {
            allRules.Add(GetModifiedRewardRule(rule, modifierInput));
            if (fillRules)
                ranges?.Add((from, to));
        }
    }

    /// <summary>
    /// Returns copies of an event's final and daily rewards, to be shown side by side. If possible, both copies have the same ranges of ranks.
    /// </summary>
    public static (RewardPool Final, RewardPool Daily) MakeComparable(RewardPool final, RewardPool daily)
    {
        (RewardPool Final, RewardPool Daily) made = (new RewardPool(), new RewardPool());
        if (final._rewardRules.Count == 0 || daily._rewardRules.Count == 0)
            made = (new RewardPool(final), new RewardPool(daily));
        else
            CollapseListRulers(final, daily, made.Final, made.Daily);
        made.Final.RemoveEmptyRewards();
        made.Daily.RemoveEmptyRewards();
        return made;
    }

    /// <summary>Copies two pools so that both copies have the same ranges of ranks. Ranks that only one pool covers are left out.</summary>
    /// <param name="outPool1">An empty pool that receives the copy of <paramref name="pool1"/>.</param>
    /// <param name="outPool2">An empty pool that receives the copy of <paramref name="pool2"/>.</param>
    public static void CollapseListRulers(RewardPool pool1, RewardPool pool2, RewardPool outPool1, RewardPool outPool2)
    {
        int i = 0;
        int j = 0;
        while (i < pool1._rewardRules.Count && j < pool2._rewardRules.Count)
        {
            RewardRule first = pool1._rewardRules[i];
            RewardRule second = pool2._rewardRules[j];
            int rank = Math.Min(first._minRank, second._minRank);
            outPool1._rewardRules.Add(new RewardRule(rank, first._rewards));
            outPool2._rewardRules.Add(new RewardRule(rank, second._rewards));
            if (first._minRank == rank)
                i++;
            if (second._minRank == rank)
                j++;
        }
        outPool1._defaultRewards = pool1._defaultRewards.Clone();
        outPool1._bezierModifier = pool1._bezierModifier;
        outPool2._defaultRewards = pool2._defaultRewards.Clone();
        outPool2._bezierModifier = pool2._bezierModifier;
    }

    public override JSONNode ToJSONString()
    {
        JSONNode json = base.ToJSONString();
        json[Keys.RewardRules.Value] = new JSONArray(_rewardRules.Select(static rule => rule.ToJSONString()));
        json[Keys.DefaultRewards.Value] = Reward.ListToJSONArray(_defaultRewards._rewards, ignoreEmpty: true);
        return json;
    }
}
