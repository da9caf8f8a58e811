using Zorvik.Assets.Series;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes the parts that players find, and what it takes to have better ones.</summary>
internal static class ResearchRecords
{
    private const int CategoryCount = 4, LowestLeague = 9;

    // Of each category, the commonest first.
    private static readonly int[] _partsPerRarity = [4, 3, 2, 1], _costs = [2, 4, 7, 10];

    /// <summary>From which league up the parts of a rarity are found. Of several the last ones come later.</summary>
    private static readonly int[] _leagues = [LowestLeague, 8, 6, 3];

    public static ResearchRules BuildRules() => new()
    {
        Parts = BuildParts().ToDictionary(),
        DeckSlotsPerLeague = [10, 10, 9, 9, 8, 7, 6, 5, 4, ResearchRules.FirstDeckSlots],
        UpgradePartsCounts = [.. _steps.Select(static step => step.Copies.ToList())],
        UpgradeResourcePointsCosts = [.. _steps.Select(static step => step.Points.ToList())],
        UpgradeXpReward = [10, 20, 40, 80],
        RecycleCreditsCost = [0f, 0.5f],
        RecycleResourcePointsReward = [20f, 60f],
        ResearchTimeInMinutes = [90, 180, 390, 780],
        FastTrackPricePerMinute = 0.1f,
        PartsPerBlueprint = 3,
        DailyPartCreditsCosts = [[2, 3, 4, 5, 6], [8, 10, 12], [25, 30], [90]],
        VIPDailyParts = 3,
    };

    /// <summary>From each level to the next, by rarity. Nobody is at level 0.</summary>
    private static readonly (int[] Copies, int[] Points)[] _steps =
    [
        ([-1, -1, -1, -1], [0, 0, 0, 0]),
        ([2, 2, 2, 1], [50, 150, 500, 2000]),
        ([4, 4, 3, 2], [120, 400, 1200, 5000]),
        ([10, 8, 5, 3], [300, 900, 3000, 12000]),
        ([20, 14, 8, -1], [700, 2000, 7000, 0]),
        ([40, 25, -1, -1], [1500, 4500, 0, 0]),
        ([80, -1, -1, -1], [3500, 0, 0, 0]),
    ];

    private static IEnumerable<KeyValuePair<int, ResearchPart>> BuildParts()
    {
        int uid = SeriesIds.ResearchParts;
        for (int category = 0; category < CategoryCount; category++)
        {
            for (int rarity = 0; rarity < _partsPerRarity.Length; rarity++)
            {
                for (int i = 0; i < _partsPerRarity[rarity]; i++)
                    yield return new(uid++, new ResearchPart(category, rarity, Math.Max(0, _leagues[rarity] - 2 * i), _costs[rarity]));
            }
        }
    }
}
