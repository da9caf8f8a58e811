/*
 * Turns research enums and league tiers into text for the screen. Each enum's numeric value is the
 * index into a table of localization IDs, and Translate looks up the text for the ID found there.
 * The order of each table must therefore follow its enum, and a value outside the table throws.
 */
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment;

// Texts that players see.
public static partial class RnDHelpers
{
    private static readonly string[] PART_CATEGORY_LOC_IDS =
    [
        "R&D_AERO_CATEGORY",
        "R&D_CHASSIS_CATEGORY",
        "R&D_BRAKES_CATEGORY",
        "R&D_POWERTRAIN_CATEGORY",
    ];

    /// <summary>
    /// Same order as RnDPerformanceStat: Brakes is 3, so it reads the fourth entry.
    /// </summary>
    private static readonly string[] PERFORMANCE_STAT_LOC_IDS =
    [
        "R&D_POWER_STAT",
        "R&D_AERO_STAT",
        "R&D_LIGHTWEIGHT_STAT",
        "R&D_BRAKES_STAT",
        "R&D_HANDLING_STAT",
        "R&D_STARTER_STAT",
    ];

    private static readonly string[] PART_RARITY_LOC_IDS =
    [
        "R&D_RARITY_REGULAR",
        "R&D_RARITY_RARE",
        "R&D_RARITY_EPIC",
        "R&D_RARITY_LEGENDARY",
    ];

    public static string GetCategoryLocalization(PartCategory category) => Translate(PART_CATEGORY_LOC_IDS[(int)category]);

    public static string GetPerformanceStatLocalization(RnDPerformanceStat stat) => Translate(PERFORMANCE_STAT_LOC_IDS[(int)stat]);

    public static string GetRarityLocalization(PartRarity rarity) => Translate(PART_RARITY_LOC_IDS[(int)rarity]);

    /// <summary>Returns the league's number, or the icon of the elite league.</summary>
    public static string GetLeagueText(int leagueTier)
    {
        // Without a catalog or configuration the index is 0: tier 1 then gives "1" and tier 0 the
        // icon.
        int eliteLeague = DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Configuration?.EliteLeagueIndex ?? 0;
        return leagueTier > eliteLeague ? $"{leagueTier}" : TextIcon.ELITE_4;
    }

    private static string Translate(string id) => new LocalizedString(id).Text;
}
