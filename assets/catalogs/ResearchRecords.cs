using DeduzazovudIrad;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Localization;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the parts that players can find and their upgrade costs, both for the game and for the services.</summary>
internal static partial class ResearchRecords
{
    private const int CategoryCount = 4;
    private const int BottomLeague = 9;

    // From regular to legendary: the number of parts in each category, and the points that a part costs in a deck.
    private static readonly int[] _partsPerRarity = [4, 3, 2, 1];
    private static readonly int[] _costs = [2, 4, 7, 10];

    /// <summary>By rarity: the lowest league in which players find the first part. Each further part requires a better league.</summary>
    private static readonly int[] _leagues = [BottomLeague, 8, 6, 3];

    /// <summary>Points in each stat of a car without parts. Only the Starter stat has 0.</summary>
    private const int BasePoints = 25;

    /// <summary>Performance index of a car without research.</summary>
    public const int BaseIndex = 5 * BasePoints;

    // By rarity: the stat points of a new part, and the points that each further level adds. For legendary parts, the values are percentages. They
    // increase the points of the deck's regular, rare and epic parts.
    private static readonly int[] _partPoints = [16, 24, 34, 4];
    private static readonly int[] _levelPoints = [4, 5, 7, 2];

    /// <summary>The two stats that parts of each category improve. The first stat gets two thirds of a part's points, the second the rest.</summary>
    private static readonly Dictionary<PartCategory, (RnDPerformanceStat First, RnDPerformanceStat Second)> _kinds = new()
    {
        [PartCategory.Aero] = (RnDPerformanceStat.Aero, RnDPerformanceStat.Handling),
        [PartCategory.Chassis] = (RnDPerformanceStat.Lightweight, RnDPerformanceStat.Handling),
        [PartCategory.BrakesAndStart] = (RnDPerformanceStat.Brakes, RnDPerformanceStat.Starter),
        [PartCategory.PowerTrain] = (RnDPerformanceStat.Power, RnDPerformanceStat.Starter),
    };

    /// <summary>
    /// Costs of each upgrade, by rarity: copies and resource points. Levels start at 1, so the first entry isn't used. -1 means that the part has
    /// reached its last level.
    /// </summary>
    private static readonly (int[] Copies, int[] Points)[] _steps =
    [
        ([0, 0, 0, 0], [0, 0, 0, 0]),
        ([2, 2, 1, 1], [50, 150, 500, 2000]),
        ([3, 3, 2, 2], [120, 400, 1200, 5000]),
        ([6, 5, 4, 3], [300, 900, 3000, 12000]),
        ([12, 9, 7, -1], [700, 2000, 7000, 0]),
        ([24, 16, -1, -1], [1500, 4500, 0, 0]),
        ([48, -1, -1, -1], [3500, 0, 0, 0]),
    ];

    // By rarity: the experience for an upgrade, the tickets that players pay to recycle a copy, and the resource points that they get for the copy.
    // Tickets are rounded up.
    private static readonly int[] _upgradeExperience = [10, 20, 40, 80];
    private static readonly float[] _recyclingTickets = [0f, 0.5f, NotForSale, NotForSale];
    private static readonly float[] _recyclingPoints = [20f, 110f, 0f, 0f];
    private const float NotForSale = -1f;

    /// <summary>Research times in minutes, by rarity. They are short, so that players can use a new part on the same evening.</summary>
    private static readonly int[] _researchTimes = [2, 5, 12, 30];
    public const float TicketsPerMinute = 0.1f;

    /// <summary>Number of parts in a blueprint. One of them has the blueprint's rarity; the others are regular.</summary>
    public const int PartsPerBlueprint = 3;

    /// <summary>Slots that each league adds to a deck, starting with the lowest.</summary>
    private static readonly (int League, int Places)[] _places =
    [
        (9, ResearchRules.FirstDeckSlots),
        (8, 1),
        (7, 1),
        (6, 1),
        (5, 1),
        (4, 1),
        (3, 1),
        (1, 1),
    ];

    /// <summary>Shares of rare, epic and legendary blueprints by league, starting with the best.</summary>
    private static readonly (float Rare, float Epic, float Legendary)[] _drops =
    [
        (0.3f, 0.18f, 0.05f),
        (0.3f, 0.16f, 0.04f),
        (0.3f, 0.14f, 0.03f),
        (0.3f, 0.12f, 0.02f),
        (0.3f, 0.1f, 0f),
        (0.28f, 0.07f, 0f),
        (0.25f, 0.05f, 0f),
        (0.2f, 0f, 0f),
        (0.15f, 0f, 0f),
        (0f, 0f, 0f),
    ];

    /// <summary>Probabilities of regular, rare and epic parts, for the shop's first and second daily part.</summary>
    private static readonly float[][] _dailyChances =
    [
        [0.75f, 0.2f, 0.05f],
        [0.4f, 0.45f, 0.15f],
    ];

    /// <summary>By rarity: the price of a daily part's first copy in tickets, the increase for each further copy, and the number of copies.</summary>
    private static readonly (int First, int Further, int Count)[] _dailyPrices = [(2, 1, 5), (8, 2, 3), (25, 5, 2), (90, 0, 1)];

    public static KivoRnDCatalogData Build()
    {
        Dictionary<int, ResearchPart> parts = BuildParts();
        return new KivoRnDCatalogData
        {
            Description = new KivoRnDDescription(SeriesIds.Research)
            {
                _generalSettings = BuildSettings(),
                _performancePartDescs = parts.ToDictionary(static part => part.Key, static part => Describe(part.Key, part.Value)),
                _upgradeLevels = _steps
                    .Select(static step => new PerformancePartUpgradeLevel
                    {
                        _partCountRegular = step.Copies[0],
                        _partCountRare = step.Copies[1],
                        _partCountEpic = step.Copies[2],
                        _partCountLegendary = step.Copies[3],
                    })
                    .ToList(),
                _manufactureLevel = _steps
                    .Select(static step => new PerformancePartManufactureLevel
                    {
                        _resourcePointsRegular = step.Points[0],
                        _resourcePointsRare = step.Points[1],
                        _resourcePointsEpic = step.Points[2],
                        _resourcePointsLegendary = step.Points[3],
                    })
                    .ToList(),
                _defaultPerformanceStatsBindings = new PerformanceStatsBindings
                {
                    _bindings = _bindings,
                    _bindingRatios = _bindings.Keys.ToDictionary(static stat => stat, static _ => 1f / MaxPoints),
                },
                _blueprintDropsSettings = new BlueprintDropsSettings
                {
                    _blueprintPools = [.. Enumerable.Range(0, _drops.Length).Select(league => BuildPool(league, parts))],
                },
                _socketsUnlockingSettings = BuildPlaces(),
                _researchFastTrackSettings = new ResearchFastTrackSettings { _fastTrackPricePerMinute = TicketsPerMinute },
                _upgradeXpRewards = ByRarity(_upgradeExperience),
                _recycleCreditsCosts = ByRarity(_recyclingTickets),
                _recycleResourcePointsRewards = ByRarity(_recyclingPoints),
            },
        };
    }

    public static ResearchRules BuildRules()
    {
        Dictionary<int, ResearchPart> parts = BuildParts();
        RnDSlotsUnlockingSettings places = BuildPlaces();
        return new ResearchRules
        {
            Parts = parts,
            DeckSlotsPerLeague = [.. Enumerable.Range(0, _drops.Length).Select(places.ComputeUnlockedSlotsNb)],
            UpgradePartsCounts = [.. _steps.Select(static step => step.Copies.ToList())],
            UpgradeResourcePointsCosts = [.. _steps.Select(static step => step.Points.ToList())],
            UpgradeXpReward = [.. _upgradeExperience],
            RecycleCreditsCost = [.. _recyclingTickets],
            RecycleResourcePointsReward = [.. _recyclingPoints],
            DropSequences = Enumerable
                .Range(0, _drops.Length)
                .Select(league => BuildPool(league, parts).DropSequence.Select(static rarity => (int)rarity).ToList())
                .ToList(),
            ResearchTimeInMinutes = [.. _researchTimes],
            FastTrackPricePerMinute = TicketsPerMinute,
            PartsPerBlueprint = PartsPerBlueprint,
            DailyPartChances = [.. _dailyChances.Select(static chances => chances.ToList())],
            DailyPartCreditsCosts = Enumerable
                .Range(0, _dailyPrices.Length)
                .Select(static rarity => BuildPrices((PartRarity)rarity).Prices.ToList())
                .ToList(),
            VIPDailyParts = 3,
        };
    }

    private static RnDGeneralSettings BuildSettings() =>
        new()
        {
            _highStatColor = UiStyle.Good,
            _lowStatColor = UiStyle.AccentBright,
            _regularResearchDuration = _researchTimes[0],
            _rareResearchDuration = _researchTimes[1],
            _epicResearchDuration = _researchTimes[2],
            _legendaryResearchDuration = _researchTimes[3],
            _dailyPartRegularPrices = BuildPrices(PartRarity.Regular),
            _dailyPartRarePrices = BuildPrices(PartRarity.Rare),
            _dailyPartEpicPrices = BuildPrices(PartRarity.Epic),
            _dailyPartLegendaryPrices = BuildPrices(PartRarity.Legendary),
            _baseCarStats = new RuntimePerformanceStats(BasePoints, BasePoints, BasePoints, BasePoints, BasePoints, 0),
            _regularV1PartValue = 10f,
            _rareV1PartValue = 30f,
            _epicV1PartValue = 100f,
            _deckChooseDuration = 5f,
            _balancedCategorySpritePath = PartPictures.Balanced,
            // Each deck category adds up two stats. Without parts, both sums are equal, so the deck counts as balanced.
            _deckCategories =
            [
                new DeckCategory("Speed") { _statsWeight = [1f, 0f, 1f, 0f, 0f], _categoryIconPath = PartPictures.Speed },
                new DeckCategory("Downforce") { _statsWeight = [0f, 1f, 0f, 0f, 1f], _categoryIconPath = PartPictures.Downforce },
            ],
        };

    private static PriceGrid BuildPrices(PartRarity rarity)
    {
        (int first, int further, int count) = _dailyPrices[(int)rarity];
        return new PriceGrid(rarity, count, first, further) { _prices = [.. Enumerable.Range(0, count).Select(i => first + i * further)] };
    }

    private static RnDSlotsUnlockingSettings BuildPlaces() =>
        new()
        {
            _deckUnlocks = _places
                .Select(static place => new RnDSlotUnlock { _leagueTier = place.League, _unlockedSlotsNb = place.Places })
                .ToList(),
            _deckSlotCount = ResearchRules.DeckSlots,
        };

    private static LeagueBlueprintPool BuildPool(int league, Dictionary<int, ResearchPart> parts)
    {
        (float rare, float epic, float legendary) = _drops[league];
        var pool = new LeagueBlueprintPool
        {
            _leagueTier = league,
            _partDescUIDs = [.. parts.Where(part => part.Value.League == league).Select(static part => part.Key)],
            _averageDropRate = ByRarity([1f - rare - epic - legendary, rare, epic, legendary]),
            _dailyPartDropRatesSlot1 = ByRarity(_dailyChances[0]),
            _dailyPartDropRatesSlot2 = ByRarity(_dailyChances[1]),
        };
        pool.PopulateSequence();
        return pool;
    }

    private static Dictionary<PartRarity, T> ByRarity<T>(IReadOnlyList<T> values) =>
        Enumerable.Range(0, values.Count).ToDictionary(static rarity => (PartRarity)rarity, rarity => values[rarity]);

    /// <summary>
    /// All parts with their IDs, and their index within category and rarity. Players' records contain the IDs, so new parts must be added at the end.
    /// </summary>
    internal static IEnumerable<(int UID, int Category, int Rarity, int Place)> Places
    {
        get
        {
            int uid = SeriesIds.ResearchParts;
            for (int category = 0; category < CategoryCount; category++)
            {
                for (int rarity = 0; rarity < _partsPerRarity.Length; rarity++)
                {
                    for (int place = 0; place < _partsPerRarity[rarity]; place++)
                        yield return (uid++, category, rarity, place);
                }
            }
        }
    }

    public static int Rarities => _partsPerRarity.Length;

    /// <summary>
    /// Returns the parts that players win in a tutorial race. The first two races bring the same parts, so that players have enough copies for an
    /// upgrade.
    /// </summary>
    internal static List<int> FindTutorialParts(int step)
    {
        int[] first = [.. Places.Where(static part => part is { Rarity: 0, Place: 0 }).Select(static part => part.UID)];
        return step < 2 ? [first[^1], first[0], first[1]] : [first[^1], first[^1], first[2]];
    }

    private static Dictionary<int, ResearchPart> BuildParts() =>
        Places.ToDictionary(
            static part => part.UID,
            static part => new ResearchPart(
                part.Category,
                part.Rarity,
                Math.Max(0, _leagues[part.Rarity] - 2 * part.Place),
                _costs[part.Rarity]
            )
        );

    private static PerformancePartDescription Describe(int uid, ResearchPart part)
    {
        PartCategory category = (PartCategory)part.Category;
        PartRarity rarity = (PartRarity)part.Rarity;
        return new PerformancePartDescription(uid)
        {
            _workName = $"{category} {rarity}",
            _category = category,
            _rarity = rarity,
            _cost = part.Cost,
            _name = new LocalizedString(ResearchTexts.NameOf(uid)),
            _spriteBundlePath = PartPictures.PathOf(part.Category, Places.First(each => each.UID == uid).Place),
            _performanceStats = Share(category, _partPoints[part.Rarity]),
            _upgradeStats = [.. _steps.Select(_ => Share(category, _levelPoints[part.Rarity]))],
        };
    }

    private static PerformanceStats Share(PartCategory category, int points)
    {
        (RnDPerformanceStat first, RnDPerformanceStat second) = _kinds[category];
        int rest = points / 3;
        return new RuntimePerformanceStats { [first] = points - rest, [second] = rest };
    }
}
