/*
 * Holds the catalog's adjustable values for research: durations, shop pack IDs, daily part prices,
 * base car stats, part values of the first research system, and display settings for stats and
 * deck categories. Most properties return a field unchanged, and three methods choose a value by
 * part rarity. The research duration and the V1 value come from the instance on which they are
 * called. The pack lookup is static instead: it finds the settings through the research catalog
 * and then searches the purchase catalog.
 */
using DeduzazovudIrad;
using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>
/// Values that depend on rarity have one field per rarity, so a new rarity needs its own fields and
/// properties as well as a case in the switches below.
/// </summary>
public sealed class RnDGeneralSettings : StoredRecord
{
    // In minutes.
    [DtdSerializeField]
    internal float _regularResearchDuration = 90f;

    /// <summary>
    /// 3 hours, twice the regular duration.
    /// </summary>
    [DtdSerializeField]
    internal float _rareResearchDuration = 180f;

    /// <summary>
    /// 6.5 hours.
    /// </summary>
    [DtdSerializeField]
    internal float _epicResearchDuration = 390f;

    /// <summary>
    /// 13 hours, twice the epic duration.
    /// </summary>
    [DtdSerializeField]
    internal float _legendaryResearchDuration = 780f;

    // IDs of the shop packs that contain blueprints.
    [DtdSerializeField]
    internal int _regularLootBoxShopUID = -1;

    [DtdSerializeField]
    internal int _rareLootBoxShopUID = -1;

    [DtdSerializeField]
    internal int _epicLootBoxShopUID = -1;

    [DtdSerializeField]
    internal int _legendaryLootBoxShopUID = -1;

    /// <summary>
    /// This constructor sets only the rarity. Count, base price and increment stay 0 and the price
    /// list stays empty until they are filled from elsewhere.
    /// </summary>
    [DtdSerializeField]
    internal PriceGrid _dailyPartRegularPrices = new(PartRarity.Regular);

    [DtdSerializeField]
    internal PriceGrid _dailyPartRarePrices = new(PartRarity.Rare);

    [DtdSerializeField]
    internal PriceGrid _dailyPartEpicPrices = new(PartRarity.Epic);

    [DtdSerializeField]
    internal PriceGrid _dailyPartLegendaryPrices = new(PartRarity.Legendary);

    // Weights for selecting the daily parts. Stored; nothing reads them.
    [DtdSerializeField]
    internal float _dailyPartAlgorithmBaseWeight;

    [DtdSerializeField]
    internal float _dailyPartAlgorithmOwnedWeight;

    [DtdSerializeField]
    internal float _dailyPartAlgorithmEquippedWeight;

    [DtdSerializeField]
    internal float _dailyPartAlgorithmPostDailyUpgradableWeight;

    /// <summary>
    /// A new record has 0 for each stat, so without stored values the base car contributes nothing.
    /// </summary>
    [DtdSerializeField]
    internal PerformanceStats _baseCarStats = new();

    // Value of one copy of a part in the game's first research system (V1).
    [DtdSerializeField]
    internal float _regularV1PartValue;

    [DtdSerializeField]
    internal float _rareV1PartValue;

    [DtdSerializeField]
    internal float _epicV1PartValue;

    [DtdSerializeField]
    internal float _deckChooseDuration = 5f;

    // Thresholds for a stat's share of all stats. Shares between them have the medium colour.
    [DtdSerializeField]
    internal float _highStatThreshold = 0.3f;

    /// <summary>
    /// Must stay below the high threshold to leave room for the medium colour. With the defaults, a
    /// stat of 40 out of a total of 100 is high, 20 is medium and 5 is low.
    /// </summary>
    [DtdSerializeField]
    internal float _lowStatThreshold = 0.1f;

    [DtdSerializeField]
    internal Color _highStatColor = new(0f, 1f, 0f);

    [DtdSerializeField]
    internal Color _mediumStatColor = new(1f, 1f, 1f);

    [DtdSerializeField]
    internal Color _lowStatColor = new(1f, 0f, 0f);

    [DtdSerializeField]
    internal string _balancedCategorySpritePath = "";

    /// <summary>
    /// With 0.2 and a higher score of 100, the other score may be up to 20 lower: 85 still counts
    /// as balanced, 75 doesn't.
    /// </summary>
    [DtdSerializeField]
    internal float _categoryIndicatorComparisonSeverity = 0.2f;

    [DtdSerializeField]
    internal List<DeckCategory> _deckCategories = [];

    public float RegularResearchDuration => _regularResearchDuration;
    public float RareResearchDuration => _rareResearchDuration;
    public float EpicResearchDuration => _epicResearchDuration;
    public float LegendaryResearchDuration => _legendaryResearchDuration;
    public int RegularLootBoxShopUID => _regularLootBoxShopUID;
    public int RareLootBoxShopUID => _rareLootBoxShopUID;
    public int EpicLootBoxShopUID => _epicLootBoxShopUID;
    public int LegendaryLootBoxShopUID => _legendaryLootBoxShopUID;
    public PriceGrid DailyPartRegularPrices => _dailyPartRegularPrices;
    public PriceGrid DailyPartRarePrices => _dailyPartRarePrices;
    public PriceGrid DailyPartEpicPrices => _dailyPartEpicPrices;
    public PriceGrid DailyPartLegendaryPrices => _dailyPartLegendaryPrices;
    public float DailyPartAlgorithmBaseWeight => _dailyPartAlgorithmBaseWeight;
    public float DailyPartAlgorithmOwnedWeight => _dailyPartAlgorithmOwnedWeight;
    public float DailyPartAlgorithmEquippedWeight => _dailyPartAlgorithmEquippedWeight;
    public float DailyPartAlgorithmPostDailyUpgradableWeight => _dailyPartAlgorithmPostDailyUpgradableWeight;

    /// <summary>The stats of a car without parts.</summary>
    public PerformanceStats BaseCarStats => _baseCarStats;
    public float RegularV1PartValue => _regularV1PartValue;
    public float RareV1PartValue => _rareV1PartValue;
    public float EpicV1PartValue => _epicV1PartValue;

    /// <summary>Time in seconds for choosing a deck before a race.</summary>
    public float DeckChooseDuration => _deckChooseDuration;
    public float HighStatThreshold => _highStatThreshold;
    public float LowStatThreshold => _lowStatThreshold;
    public Color HighStatColor => _highStatColor;
    public Color MediumStatColor => _mediumStatColor;
    public Color LowStatColor => _lowStatColor;

    /// <summary>Icon of balanced decks.</summary>
    public string BalancedCategorySpritePath => _balancedCategorySpritePath;

    /// <summary>How much two categories' scores may differ in a balanced deck, as a share of the higher score.</summary>
    public float CategoryIndicatorComparisonSeverity => _categoryIndicatorComparisonSeverity;
    /// <summary>
    /// Returns a read-only view of the stored list, not a copy, so later changes to the list show
    /// through it.
    /// </summary>
    public IReadOnlyList<DeckCategory> DeckCategories => _deckCategories;

    /// <summary>Returns the duration of a research in minutes.</summary>
    public float GetResearchDuration(PartRarity rarity) =>
        rarity switch
        {
            PartRarity.Regular => _regularResearchDuration,
            PartRarity.Rare => _rareResearchDuration,
            PartRarity.Epic => _epicResearchDuration,
            PartRarity.Legendary => _legendaryResearchDuration,
            _ => throw new NotImplementedException($"{rarity} parts can't be researched."),
        };

    /// <summary>
    /// Returns the value of a single copy, so a caller with several copies has to multiply.
    /// Legendary is rejected here, although GetResearchDuration accepts it, because it has no V1
    /// field. Check the rarity before the call, as the other values throw.
    /// </summary>
    public float GetV1PartValue(PartRarity rarity) =>
        rarity switch
        {
            PartRarity.Regular => _regularV1PartValue,
            PartRarity.Rare => _rareV1PartValue,
            PartRarity.Epic => _epicV1PartValue,
            _ => throw new NotImplementedException($"The old research had no {rarity} parts."),
        };

    /// <summary>Returns the shop pack that contains a blueprint of this rarity, or null if there is none.</summary>
    public static IShopPackDescription? GetPackDescriptionFormRarity(PartRarity rarity)
    {
        // Being static, the method can't use an instance's fields and takes the settings from the
        // current catalog. If any link of this chain is missing, settings is null and so is the ID
        // chosen below.
        RnDGeneralSettings? settings = RnDHelpers.Catalog?.Description?.GeneralSettings;
        // The null-conditional access turns each int field into an int?, which lets null stand for
        // both missing settings and a rarity without a pack, such as None.
        int? pack = rarity switch
        {
            PartRarity.Regular => settings?._regularLootBoxShopUID,
            PartRarity.Rare => settings?._rareLootBoxShopUID,
            PartRarity.Epic => settings?._epicLootBoxShopUID,
            PartRarity.Legendary => settings?._legendaryLootBoxShopUID,
            _ => null,
        };
        // The default ID of -1 is not null, so it passes this check and is looked up like any
        // other ID, under the key "-1".
        if (pack is { } uid)
        {
            // The key is the ID as text. A missing database or catalog, or a description of
            // another type, gives null without the error below.
            return DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.GetDescription()?.GetCustom($"{uid}")
                as IShopPackDescription;
        }
        // Reached only if no ID could be determined, not if the shop lookup itself came back
        // empty.
        Logger.LogError("[RnDHelpers]", $"Can't find IShopPackDescription for rarity {rarity}");
        return null;
    }
}
