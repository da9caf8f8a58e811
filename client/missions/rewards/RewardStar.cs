using Zorvik.Serialization;

/// <summary>What a race brings for each star. The first time is worth more.</summary>
public sealed class RewardStar : RewardBase
{
    /// <summary>Totals are multiples of it.</summary>
    public const float RewardRound = 5f;

    private const int MostStars = 3;

    /// <summary>For any star, by its coefficient.</summary>
    [DtdSerializeField] internal List<Reward> _rewardBaseList = [];

    /// <summary>Once for each star, from the first to the last.</summary>
    [DtdSerializeField] internal List<List<Reward>> _starList = [];

    public RewardStar() => _type = Type.RewardStar;

    public List<Reward> RewardBaseList => _rewardBaseList;
    public List<List<Reward>> StarList => _starList;

    /// <summary>What all stars bring together, in the order of the currencies.</summary>
    /// <param name="ownedStars">Those that the player has already.</param>
    public List<Reward> GetRewardsForFullStars(int ownedStars)
    {
        List<Reward> rewards = [];
        foreach (Consumable currency in Enum.GetValues<Consumable>())
        {
            int total = 0;
            for (int star = 1; star <= MostStars; star++) total += GetConsumableTotalForStar(currency, star, ownedStars);
            if (total > 0) rewards.Add(new Reward(currency, total));
        }
        return rewards;
    }

    public int GetConsumableTotalForStar(Consumable currency, int starNum, int ownedStars)
    {
        float total = Find(_rewardBaseList) * GetConsumableCoef(currency, starNum, ownedStars);
        if (starNum > ownedStars && starNum <= _starList.Count) total += Find(_starList[starNum - 1]);
        return (int)((int)(total / RewardRound) * RewardRound);

        int Find(List<Reward> list) => list.Find(reward => reward.Type == currency)?.Value ?? 0;
    }

    /// <summary>Only resource points grow with the stars.</summary>
    public static float GetConsumableCoef(Consumable currency, int starNum, int ownedStars)
    {
        if (currency != Consumable.ResourcePoint || GameManager.TryGetInstance?.ServerSettings?.RewardConfiguration is not { } rules) return 0f;
        float repeated = starNum > ownedStars ? 1f : rules.GetCoefficient(RewardStarConfiguration.RepeatedStar, currency);
        return repeated * rules.GetCoefficient(starNum, currency);
    }
}
