/*
 * Calculates what a race pays for its stars, and copies and serializes the lists behind it.
 * GetRewardsForFullStars goes through the currencies and stars, GetConsumableTotalForStar works
 * out one star, and GetConsumableCoef supplies the factor for the base reward. That factor comes
 * from the server settings held by GameManager, so the same lists can give different totals when
 * the settings change. The extra rewards in _starList are found by position, so the lists must be
 * added in the order of the stars.
 */
using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards of a race for each star. They are higher when the player wins the star for the first time.</summary>
public sealed class RewardStar : RewardBase
{
    /// <summary>Totals are rounded down to multiples of this.</summary>
    public const float RewardRound = 5f;

    /// <summary>
    /// GetConsumableCoef has one table for each of these stars, so a higher number also needs a new
    /// case there.
    /// </summary>
    private const int MaxStars = 3;

    /// <summary>Rewards for every star, multiplied by the star's coefficient.</summary>
    [DtdSerializeField]
    internal SerializableRewardList _rewardBaseList = new();

    /// <summary>Additional rewards for winning each star for the first time, in the order of the stars.</summary>
    [DtdSerializeField]
    internal List<SerializableRewardList> _starList = [];

    public RewardStar() => _type = Type.RewardStar;

    /// <summary>The rewards for a star.</summary>
    public sealed class SerializableRewardList : StoredRecord
    {
        /// <summary>
        /// Only a label in this class: the calculation uses the position in _starList, and the JSON
        /// leaves this number out.
        /// </summary>
        [DtdSerializeField]
        internal int _star;

        [DtdSerializeField]
        internal List<Reward> _rewards = [];

        public SerializableRewardList() { }

        public SerializableRewardList(SerializableRewardList other) => Clone(other);

        public int Star
        {
            get => _star;
            set => _star = value;
        }

        public List<Reward> Rewards
        {
            get => _rewards;
            set => _rewards = value;
        }

        public int Count => _rewards.Count;

        public void Clone(SerializableRewardList other)
        {
            _star = other._star;
            _rewards = RewardRule.CloneRewardList(other._rewards);
        }

        public JSONArray ToJSONArray() => Reward.ListToJSONArray(_rewards, ignoreEmpty: false);
    }

    public SerializableRewardList RewardBaseList
    {
        get => _rewardBaseList;
        set => _rewardBaseList = value;
    }

    public List<SerializableRewardList> StarList
    {
        get => _starList;
        set => _starList = value;
    }

    /// <summary>
    /// Appends without sorting by star, so call it for star 1 first, then 2, then 3. The list is
    /// kept, not copied, and later changes by the caller show up here.
    /// </summary>
    public void AddRewardList(int star, List<Reward> rewards) =>
        _starList.Add(new SerializableRewardList { Star = star, Rewards = rewards });

    /// <summary>Returns the total rewards for all stars, in the order of the currencies.</summary>
    /// <param name="ownedStars">Number of stars that the player already has.</param>
    public List<Reward> GetRewardsForFullStars(int ownedStars)
    {
        List<Reward> rewards = [];
        foreach (Consumable currency in Enum.GetValues<Consumable>())
        {
            int total = 0;
            // Each star is rounded before it is added: three stars worth 12 each give 10 + 10 + 10
            // = 30, not 35.
            for (int star = 1; star <= MaxStars; star++)
                total += GetConsumableTotalForStar(currency, star, ownedStars);
            if (total > 0)
                rewards.Add(new Reward(currency, total));
        }
        return rewards;
    }

    /// <summary>
    /// With a base of 100, a star coefficient of 0.5 and an extra of 12, a new star gives 50 + 12 =
    /// 62, rounded to 60. If the star is already owned and the repeat coefficient is 0.25, it gives
    /// 100 * 0.25 * 0.5 = 12.5 without the extra, rounded to 10.
    /// </summary>
    public int GetConsumableTotalForStar(Consumable currency, int starNum, int ownedStars)
    {
        float total = 0f;
        if (_rewardBaseList._rewards.Find(reward => reward.Type == currency) is { } basis)
            total = basis.Value * GetConsumableCoef(currency, starNum, ownedStars);
        // Stars count from 1 and the list from 0. A star without a list simply gets no extra.
        if (starNum > ownedStars && starNum <= _starList.Count)
            total += GetRewardInRewardList(_starList[starNum - 1]._rewards, currency);
        return (int)((int)(total / RewardRound) * RewardRound);
    }

    /// <summary>Returns the coefficient of a star. Only resource points are supported.</summary>
    public static float GetConsumableCoef(Consumable currency, int starNum, int ownedStars)
    {
        // Stars outside 1 to 3 are rejected here too, so the last case of the switch below can
        // only mean star 3.
        if (currency != Consumable.ResourcePoint || starNum is < 1 or > MaxStars)
        {
            Logger.LogError(nameof(RewardStar), $"Dont know how to manage {currency} in reward base list");
            return 0f;
        }
        // Without server settings the base reward counts as 0, but the extras for new stars are
        // still paid.
        if (GameManager.TryGetInstance?.ServerSettings?.RewardConfiguration is not { } rules)
            return 0f;
        float repeated = starNum > ownedStars ? 1f : Read(rules.RepeatCoefficients);
        ConsumableDictionary earned = starNum switch
        {
            1 => rules.OneStarCoefficients,
            2 => rules.TwoStarsCoefficients,
            _ => rules.ThreeStarsCoefficients,
        };
        return repeated * Read(earned);

        // A currency missing from a table counts as 0, which makes the whole product 0.
        float Read(ConsumableDictionary coefficients) => coefficients.TryGetValue(currency, out float coefficient) ? coefficient : 0f;
    }

    /// <summary>
    /// The type is checked before anything is copied, so another kind of reward leaves this object
    /// unchanged. The star lists are rebuilt, so adding to one copy doesn't affect the other.
    /// </summary>
    public override void Clone(RewardBase other)
    {
        if (other is not RewardStar source)
            return;
        base.Clone(source);
        _rewardBaseList = new SerializableRewardList(source._rewardBaseList);
        _starList = source._starList.ConvertAll(static list => new SerializableRewardList(list));
    }

    /// <summary>
    /// Counts entries, not amounts. Without base rewards, filled lists for stars 1 and 2 aren't
    /// enough: a third is needed, and no list may be empty.
    /// </summary>
    public override bool HaveMinimumReward() =>
        _rewardBaseList.Count > 0 || (_starList.Count >= MaxStars && _starList.TrueForAll(static list => list.Count > 0));

    public override JSONNode ToJSONString()
    {
        JSONNode json = base.ToJSONString();
        json[Keys.Rewards.Value] = new JSONArray(_starList.Select(static list => list.ToJSONArray()));
        json[Keys.DefaultRewards.Value] = _rewardBaseList.ToJSONArray();
        return json;
    }

    protected override bool HasSameContent(StoredRecord other)
    {
        if (other is RewardStar)
            return base.HasSameContent(other);
        Logger.LogError("RewardStar Equals", "a championship solo reward is not a reward star !!");
        return false;
    }
}
