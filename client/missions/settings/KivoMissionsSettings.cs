using Zorvik.Missions;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Missions;

/// <summary>The settings of <see cref="KivoMissionsManager"/>, as an asset of the start level.</summary>
public sealed class KivoMissionsSettings : IMissionsSettings
{
    protected override void DeserializeRawData() => Data = DtdTools.Deserialize<KivoMissionsSettingsData>(RawData!);

    protected override void OnAfterDeserialize(IMissionsSettingsData data) { }
}

/// <summary>
/// All missions of <see cref="KivoMissionsManager"/>. One-time missions have a fixed order; daily missions come from the pool of the player's league.
/// </summary>
public sealed class KivoMissionsSettingsData : IMissionsSettingsData
{
    /// <summary>The permanent missions. Only the first one is used.</summary>
    [DtdSerializeField]
    internal List<IMission?> _persistentMissions = [];

    /// <summary>Pools for certain leagues. Leagues without a pool of their own use the first pool.</summary>
    [DtdSerializeField]
    internal List<KivoMissionsPool> _dailyMissionsPools = [];

    /// <summary>
    /// The fraction of the cups between two leagues that players need before they get the mission to reach the next league. From 0 to 1.
    /// </summary>
    [DtdSerializeField]
    internal float _reachLeagueMissionCupCoef = 0.7f;

    /// <summary>The item to buy for skipping a daily mission.</summary>
    [DtdSerializeField]
    internal string _dailyMissionSkipItemId = "33090";

    /// <summary>The e-sport missions. Those that can't be skipped come first.</summary>
    [DtdSerializeField]
    internal List<IMission?> _esportMissions = [];

    [DtdSerializeField]
    internal int _oneTimeEsportMissionsCount = 1;

    public List<IMission?> PersistentMissions
    {
        get => _persistentMissions;
        set => _persistentMissions = value;
    }

    public List<IMission?> EsportMissions
    {
        get => _esportMissions;
        set => _esportMissions = value;
    }

    public float ReachLeagueMissionCupCoef => _reachLeagueMissionCupCoef;
    public string DailyMissionSkipItemId => _dailyMissionSkipItemId;
    public int OneTimeEsportMissionsCount => Math.Min(_esportMissions.Count, _oneTimeEsportMissionsCount);

    private IEnumerable<IMission> OneTimeEsportMissions => _esportMissions.Take(OneTimeEsportMissionsCount).OfType<IMission>();
    private IEnumerable<IMission> SkippableEsportMissions => _esportMissions.Skip(OneTimeEsportMissionsCount).OfType<IMission>();

    /// <summary>Finds a mission by its id. Doesn't search the e-sport missions.</summary>
    public override IMission? FindMissionByUID(int id) => base.FindMissionByUID(id) ?? FindMission(id, _persistentMissions);

    public IMission? GetEsportMission(int id) => _esportMissions.Find(mission => mission?.UniqueID == id);

    public bool IsOneTimeMissionId(int id) => _predefinedMissions.Exists(mission => mission?.UniqueID == id);

    public KivoMissionsPool? GetDailyMissionsPool(int league) =>
        _dailyMissionsPools.FindLast(pool => pool.IsUsedForLeague(league)) ?? _dailyMissionsPools.FirstOrDefault();

    // Lists of IDs for the servers. Each ID is a string that itself contains quotation marks: "\"12\"" in JSON.

    public JSONArray GetESportOneTimeMissionsUIDs() => ToQuotedArray(OneTimeEsportMissions, static mission => $"{mission.UniqueID}");

    public JSONArray GetESportOneTimeMissionsRewardsUIDs() =>
        ToQuotedArray(OneTimeEsportMissions, static mission => mission.GlobalRewardUID);

    public JSONArray GetESportSkippableMissionsUIDs() => ToQuotedArray(SkippableEsportMissions, static mission => $"{mission.UniqueID}");

    public JSONArray GetESportSkippableMissionsRewardsUIDs() =>
        ToQuotedArray(SkippableEsportMissions, static mission => mission.GlobalRewardUID);

    private static JSONArray ToQuotedArray(IEnumerable<IMission> missions, Func<IMission, string> tell) =>
        new(missions.Select(mission => (JSONNode)$"\"{tell(mission)}\""));
}

/// <summary>Daily missions for some leagues, in a fixed or random order.</summary>
public sealed class KivoMissionsPool
{
    [DtdSerializeField]
    internal List<int> _requiredLeagues = [];

    [DtdSerializeField]
    internal bool _isOrdered = true;

    [DtdSerializeField]
    internal List<KivoPooledMissionData> _missionsPool = [];

    public List<int> RequiredLeagues => _requiredLeagues;
    public bool IsOrdered => _isOrdered;
    public List<KivoPooledMissionData> MissionsPool => _missionsPool;

    public bool IsUsedForLeague(int league) => _requiredLeagues.Contains(league);

    public int GetMissionUID(int index) => _missionsPool[index].MissionUID;

    public int GetFirstMissionIndex() => _isOrdered ? 0 : SharedRandom.Range(0, _missionsPool.Count);

    /// <summary>Returns the index of the next mission, which differs from the previous one if possible.</summary>
    public int GetNextMissionIndex(int previousIndex)
    {
        int count = _missionsPool.Count;
        if (_isOrdered || count < 2)
            return (previousIndex + 1) % Math.Max(count, 1);
        return (previousIndex + 1 + SharedRandom.Range(0, count - 1)) % count;
    }
}

public sealed class KivoPooledMissionData
{
    [DtdSerializeField]
    internal int _missionUID;

    /// <summary>Relative probability of being drawn. Missions with 0 are only drawn if no available mission has a higher value.</summary>
    [DtdSerializeField]
    internal float _missionWeight;

    public KivoPooledMissionData() { }

    public KivoPooledMissionData(int missionUID, float missionWeight) => (_missionUID, _missionWeight) = (missionUID, missionWeight);

    public int MissionUID => _missionUID;
    public float MissionWeight => _missionWeight;
}
