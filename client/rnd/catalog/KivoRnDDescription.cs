using Zorvik.Catalogs;
using Zorvik.Kivo.Tools;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>All parts with their costs and rewards, and the effect of stats on a car.</summary>
public sealed class KivoRnDDescription(int uniqueID = int.MaxValue) : StoredRecord, IUnique
{
    private const int Unknown = -1;

    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    [DtdSerializeField]
    internal RnDGeneralSettings _generalSettings = new();

    [DtdSerializeField]
    internal Dictionary<int, PerformancePartDescription> _performancePartDescs = [];

    // The index of an entry is the level to upgrade from.
    [DtdSerializeField]
    internal List<PerformancePartUpgradeLevel> _upgradeLevels = [];

    [DtdSerializeField]
    internal List<PerformancePartManufactureLevel> _manufactureLevel = [];

    [DtdSerializeField]
    internal PerformanceStatsBindings _defaultPerformanceStatsBindings = new();

    [DtdSerializeField]
    internal List<PerformanceStatsBindings> _customPerformanceStatsBindings = [];

    [DtdSerializeField]
    internal BlueprintDropsSettings _blueprintDropsSettings = new();

    [DtdSerializeField]
    internal RnDSlotsUnlockingSettings _socketsUnlockingSettings = new();

    [DtdSerializeField]
    internal ResearchFastTrackSettings _researchFastTrackSettings = new();

    /// <summary>Experience points for upgrading a part.</summary>
    [DtdSerializeField]
    internal Dictionary<PartRarity, int> _upgradeXpRewards = ForEachRarity(0);

    /// <summary>Price in tickets for recycling one copy. Negative if parts of this rarity can't be recycled.</summary>
    [DtdSerializeField]
    internal Dictionary<PartRarity, float> _recycleCreditsCosts = ForEachRarity(0f);

    /// <summary>Resource points that the player gets for recycling one copy.</summary>
    [DtdSerializeField]
    internal Dictionary<PartRarity, float> _recycleResourcePointsRewards = ForEachRarity(0f);

    public int UniqueID => _uniqueID;
    public RnDGeneralSettings GeneralSettings => _generalSettings;
    public IReadOnlyDictionary<int, PerformancePartDescription> PerformancePartDescs => _performancePartDescs;
    public IReadOnlyList<PerformancePartUpgradeLevel> UpgradeLevels => _upgradeLevels;
    public IReadOnlyList<PerformancePartManufactureLevel> ManufactureLevels => _manufactureLevel;
    public PerformanceStatsBindings DefaultPerformanceStatsBindings => _defaultPerformanceStatsBindings;
    public IReadOnlyList<PerformanceStatsBindings> CustomPerformanceStatsBindings => _customPerformanceStatsBindings;
    public BlueprintDropsSettings BlueprintDropsSettings => _blueprintDropsSettings;
    public RnDSlotsUnlockingSettings SocketsUnlockingSettings => _socketsUnlockingSettings;
    public ResearchFastTrackSettings ResearchFastTrackSettings => _researchFastTrackSettings;
    public IReadOnlyDictionary<PartRarity, int> UpgradeXpRewards => _upgradeXpRewards;
    public IReadOnlyDictionary<PartRarity, float> RecycleCreditsCosts => _recycleCreditsCosts;
    public IReadOnlyDictionary<PartRarity, float> RecycleResourcePointsRewards => _recycleResourcePointsRewards;

    /// <summary>Returns the bindings with this ID. If there are none, returns the default ones.</summary>
    public PerformanceStatsBindings GetCustomPerformanceStatsBindings(string id)
    {
        if (_customPerformanceStatsBindings.Find(bindings => bindings.ID == id) is { } found)
        {
            Logger.LogWarning(nameof(KivoRnDDescription), $"Performance stats bindings with ID \"{id}\" returned.");
            return found;
        }
        Logger.LogWarning(nameof(KivoRnDDescription), $"No custom performance stats bindings with ID \"{id}\" found : returning default.");
        return _defaultPerformanceStatsBindings;
    }

    /// <summary>Returns the league that unlocks a part, or -1 if there isn't exactly one.</summary>
    public int GetPerformancePartUnlockLeague(int performancePartUID)
    {
        if (!_performancePartDescs.ContainsKey(performancePartUID))
            return Refuse($"Unable to find part with UID = {performancePartUID}");
        int[] leagues = _blueprintDropsSettings
            ._blueprintPools.SelectMany(pool => pool._partDescUIDs.Where(part => part == performancePartUID).Select(_ => pool._leagueTier))
            .ToArray();
        return leagues switch
        {
            [int league] => league,
            [] => Refuse($"Performance part ({performancePartUID} is not set in any league !"),
            _ => Refuse($"Performance part ({performancePartUID} is set in multiple leagues !"),
        };

        static int Refuse(string reason)
        {
            Logger.LogError(nameof(KivoRnDDescription), reason);
            return Unknown;
        }
    }

    // The next two methods return JSON arrays for other services. The first value is -1. The index of any other value is the level after the upgrade.

    public string GetPartRarityCountsForUpgrade(PartRarity rarity) => Write(_upgradeLevels.Select(level => level.GetPartCount(rarity)));

    public string GetPartRarityUpgradePrices(PartRarity rarity) =>
        Write(_manufactureLevel.Select(level => level.GetResourcePoints(rarity)));

    /// <summary>Returns the number of unlocked deck slots per league, starting with the best league.</summary>
    public JSONArray GetSlotsCountPerLeague() =>
        new(
            Enumerable
                .Range(0, KivoConstants.TUTORIAL_LEAGUE + 1)
                .Select(league => (JSONNode)_socketsUnlockingSettings.ComputeUnlockedSlotsNb(league))
        );

    private static string Write(IEnumerable<int> steps) => $"[-1,{string.Join(',', steps)}]";

    private static Dictionary<PartRarity, T> ForEachRarity<T>(T value) =>
        new()
        {
            [PartRarity.Regular] = value,
            [PartRarity.Rare] = value,
            [PartRarity.Epic] = value,
            [PartRarity.Legendary] = value,
        };
}
