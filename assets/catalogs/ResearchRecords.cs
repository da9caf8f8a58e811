using Zorvik.Assets.Series;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Network;
using Zorvik.Vehicle;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes the parts that players find, and what it takes to have better ones.</summary>
internal static class ResearchRecords
{
    private const int CategoryCount = 4, LowestLeague = 9;

    // Of each category, the commonest first.
    private static readonly int[] _partsPerRarity = [4, 3, 2, 1], _costs = [2, 4, 7, 10];

    /// <summary>From which league up the parts of a rarity are found. Of several the last ones come later.</summary>
    private static readonly int[] _leagues = [LowestLeague, 8, 6, 3];

    /// <summary>Of a car without parts, evenly for all but the start. It is the car in which everybody begins.</summary>
    private const int BasePoints = 25;

    /// <summary>Points of one kind with which everything that they tune is at its best. The best decks reach less than half of that.</summary>
    private const float MostPoints = 300f;

    // Points of a part, and what each level adds. Those of legendary parts are percentages.
    private static readonly int[] _partPoints = [12, 18, 28, 4], _levelPoints = [2, 4, 6, 2];

    /// <summary>Two thirds of a part's points go to the first kind, the others to the second.</summary>
    private static readonly Dictionary<PartCategory, (RnDPerformanceStat First, RnDPerformanceStat Second)> _kinds = new()
    {
        [PartCategory.Aero] = (RnDPerformanceStat.Aero, RnDPerformanceStat.Handling),
        [PartCategory.Chassis] = (RnDPerformanceStat.Lightweight, RnDPerformanceStat.Handling),
        [PartCategory.BrakesAndStart] = (RnDPerformanceStat.Brakes, RnDPerformanceStat.Starter),
        [PartCategory.PowerTrain] = (RnDPerformanceStat.Power, RnDPerformanceStat.Starter),
    };

    private static readonly Dictionary<RnDPerformanceStat, List<DynamicSettingsLevelType>> _bindings = new()
    {
        [RnDPerformanceStat.Power] =
        [
            DynamicSettingsLevelType.EngineHighRpmTorqueCurve, DynamicSettingsLevelType.EngineLowRpmTorqueCurve, DynamicSettingsLevelType.EngineRpm,
            DynamicSettingsLevelType.Kers,
        ],
        [RnDPerformanceStat.Aero] =
        [
            DynamicSettingsLevelType.AeroLoad, DynamicSettingsLevelType.AeroGroundLoad, DynamicSettingsLevelType.AeroDamping,
            DynamicSettingsLevelType.AeroLateralDamping,
        ],
        [RnDPerformanceStat.Lightweight] = [DynamicSettingsLevelType.Mass, DynamicSettingsLevelType.InertiaTensorSize],
        [RnDPerformanceStat.Brakes] = [DynamicSettingsLevelType.Braking, DynamicSettingsLevelType.Wear],
        [RnDPerformanceStat.Handling] =
        [
            DynamicSettingsLevelType.LateralFriction, DynamicSettingsLevelType.DriftToLongitudinalBoost, DynamicSettingsLevelType.GearBoxRatio,
            DynamicSettingsLevelType.GearBoxEfficiency,
        ],
        [RnDPerformanceStat.Starter] = [DynamicSettingsLevelType.LongitudinalFriction, DynamicSettingsLevelType.GearBoxShifting],
    };

    public static KivoRnDCatalogData Build() => new()
    {
        Description = new KivoRnDDescription(SeriesIds.Research)
        {
            _generalSettings = new RnDGeneralSettings
            {
                _baseCarStats = new RuntimePerformanceStats(BasePoints, BasePoints, BasePoints, BasePoints, BasePoints, Starter: 0),
                // Nobody waits for a choice that no menu offers yet.
                _deckChooseDuration = 0f,
            },
            _performancePartDescs = BuildParts().ToDictionary(static part => part.Key, static part => Describe(part.Key, part.Value)),
            _defaultPerformanceStatsBindings = new PerformanceStatsBindings
            {
                _bindings = _bindings, _bindingRatios = _bindings.Keys.ToDictionary(static stat => stat, static _ => 1f / MostPoints),
            },
        },
    };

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

    private static PerformancePartDescription Describe(int uid, ResearchPart part)
    {
        (PartCategory category, PartRarity rarity) = ((PartCategory)part.Category, (PartRarity)part.Rarity);
        return new PerformancePartDescription(uid)
        {
            _workName = $"{category} {rarity}", _category = category, _rarity = rarity, _cost = part.Cost,
            _performanceStats = Share(category, _partPoints[part.Rarity]),
            _upgradeStats = [.. _steps.Select(_ => Share(category, _levelPoints[part.Rarity]))],
        };
    }

    private static PerformanceStats Share(PartCategory category, int points)
    {
        (RnDPerformanceStat first, RnDPerformanceStat second) = _kinds[category];
        int rest = points / 3;
        return new RuntimePerformanceStats(Of(RnDPerformanceStat.Power), Of(RnDPerformanceStat.Aero), Of(RnDPerformanceStat.Lightweight),
            Of(RnDPerformanceStat.Brakes), Of(RnDPerformanceStat.Handling), Of(RnDPerformanceStat.Starter));

        int Of(RnDPerformanceStat stat) => stat == first ? points - rest : stat == second ? rest : 0;
    }
}
