using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>The rules of research, and its requests. The backend makes the final decisions.</summary>
public static partial class RnDHelpers
{
    public const int CURRENT_RND_VERSION = 3;

    public const int MAX_DECK_INDEX = ResearchRules.DeckCount - 1;

    public const float REAL_MAX_VEHICLE_PI = 5000f;
    public const float DEBUG_MAX_VEHICLE_PI = 7500f;

    // Maximum of a single stat.
    public const float REAL_MAX_STAT_VALUE = 1000f;
    public const float DEBUG_MAX_STAT_VALUE = 1500f;

    /// <summary>Number of stats, not counting <see cref="RnDPerformanceStat.Starter"/>.</summary>
    public const float STATS_COUNT = 5f;

    /// <summary>Returns the current player's research, or null.</summary>
    public static RnDProfile? GetRnDProfile() => KivoPlayerProfile.Current?.RndProfile;

    /// <summary>Returns the description of a part, or null if the part is unknown.</summary>
    public static PerformancePartDescription? FindPartDesc(int partUID) =>
        Catalog?.Description?.PerformancePartDescs.GetValueOrDefault(partUID);

    /// <summary>Returns the description of each part; null for unknown parts.</summary>
    public static PerformancePartDescription?[]? FindPartDescs(int[]? partsUIDs) =>
        partsUIDs is null ? null : Array.ConvertAll(partsUIDs, FindPartDesc);

    /// <summary>Converts a rarity from the services. A later version may have better ones, which count as the best known rarity.</summary>
    internal static PartRarity ReadRarity(int rarity) => (PartRarity)Math.Min(rarity, (int)PartRarity.Legendary);

    internal static KivoRnDCatalog? Catalog => DatabaseManager.TryGetInstance?.GetCatalog<KivoRnDCatalog>();

    public static void Log(string msg) => Logger.Log("R&D DEBUG", msg);

    public static void MigrationLog(string msg) => Logger.Log("MIGRATION", msg);

    // Requests to the backend, which may refuse them.

    public static void StartResearch(KivoPlayerProfile profile, int researchSlotUID, Action<bool, RnDProfile?>? callback) =>
        GSManager.Instance.AddRequest(new GSStartResearchRequest(profile, researchSlotUID, callback));

    public static void CompleteResearch(
        KivoPlayerProfile profile,
        int researchSlotUID,
        Action<bool, RnDProfile?, WalletProfile?, int[]?>? callback
    ) => GSManager.Instance.AddRequest(new GSCompleteResearchRequest(profile, researchSlotUID, callback));

    public static void UpgradePart(
        KivoPlayerProfile profile,
        int performancePartUID,
        Action<bool, PerformancePart?, WalletProfile?>? callback
    ) => GSManager.Instance.AddRequest(new GSUpgradePartRequest(profile, performancePartUID, callback));

    public static void RecyclePart(
        KivoPlayerProfile profile,
        int performancePartUID,
        Action<bool, PerformancePart?, WalletProfile?>? callback
    ) => GSManager.Instance.AddRequest(new GSRecyclePartRequest(profile, performancePartUID, callback));

    public static void UpdateDeck(KivoPlayerProfile profile, Action<bool, RnDProfile?>? callback) =>
        GSManager.Instance.AddRequest(new GSUpdateDecksRequest(profile, callback));

    /// <summary>Requests a blueprint (a loot box for research) with the given content. For developers.</summary>
    /// <param name="forcedContent">IDs of parts in the catalog; empty for any.</param>
    public static void PickServerLootBox_dbg(
        KivoPlayerProfile profile,
        Action<bool, RnDProfile?, PartRarity, int>? callback,
        PartRarity forcedRarity,
        int[] forcedContent
    ) => GSManager.Instance.AddRequest(new GSDropLootBoxRequest_dbg(profile, forcedRarity, forcedContent, callback));
}
