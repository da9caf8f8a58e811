using System.Collections.Concurrent;
using Purchase;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Event;

namespace Zorvik.Assets.Catalogs;

/// <summary>Costs and rewards of grands prix. Players in better leagues pay more and receive more points.</summary>
internal sealed class GrandPrixPrizes : IPurchaseEntries
{
    public const float PassFactor = 2f;

    /// <summary>Bronze, silver and gold.</summary>
    private const int TierCount = 3;

    // Points between two tiers. The second value is for seasons, and is multiplied by the number of grands prix.
    private const int PointsPerTier = 15_000;
    private const int SeasonPointsPerTier = 10_700;

    private sealed record Prize(int Tickets, int Points, int Regular = 0, int Rare = 0, int Epic = 0)
    {
        /// <summary>ID of the pack that contains its parts.</summary>
        public string Pack => $"kivo.prix.{Regular}.{Rare}.{Epic}";
    }

    private static readonly Prize[] _events = [new(2, 100, Regular: 1), new(4, 200, Regular: 2), new(6, 300, Regular: 2, Rare: 1)];
    private static readonly Prize[] _seasons =
    [
        new(15, 500, Regular: 4, Rare: 1),
        new(30, 1000, Regular: 4, Rare: 3),
        new(50, 1500, Rare: 6, Epic: 2),
    ];

    private static readonly Prize _pass = new(0, 300, Regular: 2, Rare: 1);
    private static readonly Prize _finished = new(10, 250, Rare: 2);

    /// <summary>The reward tiers of every grand prix. Players receive the reward of a tier as soon as they have enough points.</summary>
    public static readonly List<GPEventRewardsWithCondition> OfEvent = DescribeTiers(_events, PointsPerTier, static place => place);

    public static readonly GPEventReward OfPass = Describe(_pass, league: SeriesLeagues.Count - 1);

    public static readonly List<EventPassPopupBulletData> PassBullets = new[] { "NOW", "ALL", "END" }
        .Select(static line => new EventPassPopupBulletData
        {
            BulletText = $"GP_PASS_{line}",
            BulletSubText = $"GP_PASS_{line}_MORE",
            BulletBundlePath = SeasonPictures.Prizes,
        })
        .ToList();

    private static readonly ConcurrentDictionary<(int Count, bool HasEnd), List<GPEventRewardsWithCondition>> _ofSeasons = [];
    private static readonly Dictionary<int, GPEventRewardWithCondition> _forFinishing = [];

    /// <summary>Returns the price for entering a grand prix, in tickets.</summary>
    public static int GetEntryCost(int league) =>
        league >= 7 ? 1
        : league >= 3 ? 2
        : 3;

    /// <summary>Returns the tiers of a season, the best tier first. The best tier has the number 0, not 3 as in a grand prix.</summary>
    /// <param name="count">Number of grands prix in the season.</param>
    /// <param name="hasEnd">Whether the season ends. The tiers of an endless season have no rewards.</param>
    public static List<GPEventRewardsWithCondition> OfSeason(int count, bool hasEnd) =>
        _ofSeasons.GetOrAdd((count, hasEnd), static season =>
        {
            const int step = 1000;
            int points = (season.Count * SeasonPointsPerTier + step / 2) / step * step;
            List<GPEventRewardsWithCondition> tiers = DescribeTiers(_seasons, points, static place => TierCount - place);
            if (!season.HasEnd)
                tiers.ForEach(static tier => tier._rewards = []);
            return tiers;
        });

    /// <summary>Returns the reward for finishing this number of grands prix.</summary>
    public static GPEventRewardWithCondition ForFinishing(int count)
    {
        lock (_forFinishing)
        {
            if (!_forFinishing.TryGetValue(count, out GPEventRewardWithCondition? tier))
            {
                tier = new GPEventRewardWithCondition
                {
                    _name = $"{count} finished",
                    _rewardQuality = RewardQuality.GOLD,
                    _reward = Describe(_finished, league: 0),
                    _gpEventValueCondition = new GPEventValueCondition
                    {
                        _conditionType = GPEventValueCondition.ConditionType.Points,
                        _minValue = count - 1,
                    },
                };
                _forFinishing[count] = tier;
            }
            return tier;
        }
    }

    public static void AddTo(PurchaseDescription catalog)
    {
        foreach (Prize prize in _events.Concat(_seasons).Append(_pass).Append(_finished).DistinctBy(static prize => prize.Pack))
        {
            var pack = new SpecialEventPackDescription
            {
                _uniqueID = prize.Pack,
                _name = $"Grand prix, {prize.Regular + prize.Rare + prize.Epic} parts",
                _isRewardOnly = true,
                _placeInInventory = false,
                _showInCashShop = false,
            };
            int parts = prize.Regular + prize.Rare + prize.Epic;
            pack.SetPackContent([], 0, 0, 0, parts, parts, prize.Regular, prize.Rare, prize.Epic, 0);
            catalog.AddCustom(pack);
        }
    }

    /// <summary>Returns the tiers, the best one first.</summary>
    /// <param name="number">Returns the tier's number for its rank, where 1 is the lowest.</param>
    private static List<GPEventRewardsWithCondition> DescribeTiers(Prize[] prizes, int pointsPerTier, Func<int, int> number) =>
        prizes
            .Select(
                (prize, i) =>
                    new GPEventRewardsWithCondition
                    {
                        _name = $"{(RewardQuality)i}",
                        _tier = number(i + 1),
                        _rewardQuality = (RewardQuality)i,
                        _gpEventValueCondition = new GPEventValueCondition
                        {
                            _conditionType = GPEventValueCondition.ConditionType.Points,
                            _minValue = PointsOf(i, pointsPerTier),
                            _maxValue = i + 1 < prizes.Length ? PointsOf(i + 1, pointsPerTier) : int.MaxValue,
                        },
                        _rewards = [.. Enumerable.Range(0, SeriesLeagues.Count).Select(league => Describe(prize, league))],
                    }
            )
            .Reverse()
            .ToList();

    private static int PointsOf(int tier, int pointsPerTier) => pointsPerTier * (tier + 1) - pointsPerTier / 2;

    private static GPEventReward Describe(Prize prize, int league) =>
        new()
        {
            _kivoCredits = prize.Tickets,
            _resourcePoints = prize.Points * (10 + SeriesLeagues.Count - 1 - league) / 10,
            _cardPackID = prize.Pack,
        };
}
