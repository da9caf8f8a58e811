using SeasonalContent;
using Zorvik.Missions;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Missions;

/// <summary>The player's progress in the missions of <see cref="KivoMissionsManager"/>, as stored on this device.</summary>
public sealed partial class KivoMissionsProgression : IMissionsProgression
{
    private const int None = -1;

    /// <summary>
    /// Time at which the backend last stored the missions. If the backend has a different time, its missions replace the local ones.
    /// </summary>
    [DtdSerializeField]
    internal DateTime _synchronizationDate = DateTime.MinValue;

    /// <summary>Id of the player to whom the missions belong. Several players may use one device. Empty in files of older versions.</summary>
    [DtdSerializeField]
    internal string _playerUID = "";

    /// <summary>Completed missions in chronological order.</summary>
    [DtdSerializeField]
    internal List<int> _completedOneTimeMissions = [];

    [DtdSerializeField]
    internal Dictionary<int, IMissionData> _dailyMissions = [];

    /// <summary>Time at which each daily mission was assigned.</summary>
    [DtdSerializeField]
    internal Dictionary<int, KivoCooldown> _dailyMissionsCooldown = [];

    // League and index of the last daily mission that was taken from an ordered pool; -1 if there is none.
    [DtdSerializeField]
    internal int _dailyMissionsPoolLeague = None;

    [DtdSerializeField]
    internal int _dailyMissionsPoolMissionIndex = None;

    /// <summary>The cooldown of a daily mission. Uses the server time in UTC, regardless of the device's time zone.</summary>
    public sealed class KivoCooldown : Cooldown
    {
        public KivoCooldown() { }

        public KivoCooldown(DateTime lastDate, long ticks)
            : base(lastDate, ticks) { }

        public override DateTime GetTimeUTCNow() => SeasonalManager.GetSeasonalUTCNow();

        public override DateTime GetTimeNow() => SeasonalManager.GetSeasonalUTCNow();

        /// <summary>Returns the remaining time of the cooldown.</summary>
        /// <param name="totalHours">Length of the whole cooldown; int.MaxValue if it never ends.</param>
        public override TimeSpan GetRemainingTimeFromHours(int totalHours) =>
            totalHours == int.MaxValue ? TimeSpan.MaxValue : base.GetRemainingTimeFromHours(totalHours);

        /// <summary>Creates a cooldown that starts now.</summary>
        public static KivoCooldown Start()
        {
            var cooldown = new KivoCooldown();
            cooldown.Set();
            return cooldown;
        }
    }

    public DateTime SynchronizationDate
    {
        get => _synchronizationDate;
        set => _synchronizationDate = value;
    }

    public List<int> CompletedOneTimeMissions => _completedOneTimeMissions;
    public Dictionary<int, IMissionData> DailyMissions => _dailyMissions;
    public Dictionary<int, KivoCooldown> DailyMissionsCooldown => _dailyMissionsCooldown;
    public int DailyMissionsPoolLeague
    {
        get => _dailyMissionsPoolLeague;
        set => _dailyMissionsPoolLeague = value;
    }

    public int DailyMissionsPoolMissionIndex
    {
        get => _dailyMissionsPoolMissionIndex;
        set => _dailyMissionsPoolMissionIndex = value;
    }

    /// <summary>Removes the current and the daily missions, but keeps the list of completed ones.</summary>
    public override void Init()
    {
        base.Init();
        ClearDailyMissions();
    }

    public override void CompleteMission(IMission mission)
    {
        base.CompleteMission(mission);
        if (mission.MissionType == MissionType.Predefined)
            OnOneTimeMissionCompleted(mission.UniqueID);
    }

    public bool IsOneTimeMissionCompleted(int uid) => _completedOneTimeMissions.Contains(uid);

    public override bool IsMissionFinished(int missionUID) => IsOneTimeMissionCompleted(missionUID);

    public override bool IsSelectable(IMission mission) => !IsOneTimeMissionCompleted(mission.UniqueID);

    /// <summary>Adds a completed one-time mission. Returns false if the mission was already completed.</summary>
    public bool OnOneTimeMissionCompleted(int uid)
    {
        if (IsOneTimeMissionCompleted(uid))
            return false;
        _completedOneTimeMissions.Add(uid);
        return true;
    }

    /// <summary>Removes all daily missions and returns their number.</summary>
    public int ClearDailyMissions()
    {
        int count = _dailyMissions.Count;
        _dailyMissions.Clear();
        _dailyMissionsCooldown.Clear();
        return count;
    }

    /// <summary>Adds a daily mission and starts its cooldown.</summary>
    /// <param name="former">The mission that is replaced.</param>
    public void AddDailyMission(IMission mission, IMission? former)
    {
        KivoCooldown cooldown = former is null
            ? new KivoCooldown()
            : _dailyMissionsCooldown.GetValueOrDefault(former.UniqueID) ?? new KivoCooldown();
        if (former is not null)
            RemoveDailyMission(former.UniqueID);
        if (mission.Data is { } data)
            _dailyMissions[mission.UniqueID] = data;
        _dailyMissionsCooldown[mission.UniqueID] = cooldown;
        cooldown.Set();
    }

    public void RemoveDailyMission(int uid)
    {
        _dailyMissions.Remove(uid);
        _dailyMissionsCooldown.Remove(uid);
    }

    public void RemoveObsoleteDailyMissionData(IReadOnlyCollection<IMission?> dailyMissions)
    {
        IEnumerable<int> stored = _dailyMissions.Keys.Union(_dailyMissionsCooldown.Keys);
        int[] obsolete = [.. stored.Where(uid => !ContainsMissions(uid, dailyMissions))];
        foreach (int uid in obsolete)
            RemoveDailyMission(uid);
    }

    public static bool ContainsMissions(int uid, IEnumerable<IMission?> missions) => missions.Any(mission => mission?.UniqueID == uid);

    public void CheckMissingCooldowns()
    {
        foreach (int uid in _dailyMissions.Keys)
            _dailyMissionsCooldown.TryAdd(uid, KivoCooldown.Start());
    }

    /// <summary>
    /// Replaces the local missions with the backend's. Missions that are still active keep their local progress. Only the permanent mission takes its
    /// progress from the backend.
    /// </summary>
    public void UpdateFromMissionProfile(KivoMissionsProfile profile, KivoMissionsSettingsData settings)
    {
        _synchronizationDate = profile.SynchronizationDate;
        _completedOneTimeMissions = [.. profile.CompletedOneTimeMissionsIds];
        Dictionary<int, IMissionData> current = new(_currentMissions);
        Dictionary<int, IMissionData> daily = new(_dailyMissions);
        Dictionary<int, KivoCooldown> cooldowns = new(_dailyMissionsCooldown);
        _currentMissions.Clear();
        foreach (IMission mission in Find(profile.CurrentMissionIds, "current"))
            _currentMissions.TryAdd(mission.UniqueID, current.GetValueOrDefault(mission.UniqueID) ?? mission.MakeData());
        ClearDailyMissions();
        foreach (IMission mission in Find(profile.DailyMissionIds, "daily"))
        {
            KivoCooldown cooldown = profile.FindCooldown(mission.UniqueID) ?? KivoCooldown.Start();
            bool isSameRun = cooldowns.GetValueOrDefault(mission.UniqueID)?.LastDate == cooldown.LastDate;
            IMissionData? own = isSameRun ? daily.GetValueOrDefault(mission.UniqueID) : null;
            if (_dailyMissions.TryAdd(mission.UniqueID, own ?? mission.MakeData()))
                _dailyMissionsCooldown[mission.UniqueID] = cooldown;
        }
        _dailyMissionsPoolLeague = profile.DailyMissionsPoolLeague;
        _dailyMissionsPoolMissionIndex = profile.DailyMissionsPoolMissionIndex;
        if (FindPersistentRaces(settings) is { } races)
        {
            if (profile.PersistentMissionFinishedRaces < races.FinishedRaces)
                races.Reset();
            // The backend continues to count races until the reward is collected, so its number may exceed the goal.
            races.FinishedRaces = Math.Min(profile.PersistentMissionFinishedRaces, settings.PersistentMissions[0]!.StepCount);
        }

        IEnumerable<IMission> Find(List<int> ids, string kind)
        {
            foreach (int uid in ids)
            {
                if (settings.FindMissionByUID(uid) is { } mission)
                {
                    yield return mission;
                }
                else
                {
                    Logger.LogWarning(
                        nameof(KivoMissionsProgression),
                        $"trying to update {kind} missions from profile but unable to find mission with UID {uid}"
                    );
                }
            }
        }
    }

    /// <summary>Returns the permanent mission's data with the number of finished races, or null if there is none.</summary>
    public FinishRaceData? FindPersistentRaces(KivoMissionsSettingsData? settings) =>
        settings?.PersistentMissions.FirstOrDefault() is { } persistent
            ? _currentMissions.GetValueOrDefault(persistent.UniqueID) as FinishRaceData
            : null;
}
