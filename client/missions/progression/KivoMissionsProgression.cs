using SeasonalContent;
using Zorvik.Missions;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Missions;

/// <summary>How far the player has come with the series' missions, as this device keeps it.</summary>
public sealed partial class KivoMissionsProgression : IMissionsProgression
{
    private const int None = -1;

    /// <summary>When the services last stored the missions. Another date there means that they know better.</summary>
    [DtdSerializeField] internal DateTime _synchronizationDate = DateTime.MinValue;

    /// <summary>The player whose missions they are: several may play on one device. Empty in files of former versions.</summary>
    [DtdSerializeField] internal string _playerUID = "";

    /// <summary>Missions in the order in which they were done.</summary>
    [DtdSerializeField] internal List<int> _completedOneTimeMissions = [];
    [DtdSerializeField] internal Dictionary<int, IMissionData> _dailyMissions = [];

    /// <summary>When each mission of the day was handed out.</summary>
    [DtdSerializeField] internal Dictionary<int, KivoCooldown> _dailyMissionsCooldown = [];

    // Where the pool stands whose missions come one after the other.
    [DtdSerializeField] internal int _dailyMissionsPoolLeague = None, _dailyMissionsPoolMissionIndex = None;

    /// <summary>The time of a mission of the day. It runs on the servers' clock, wherever the player is.</summary>
    public sealed class KivoCooldown : Cooldown
    {
        public KivoCooldown()
        {
        }

        public KivoCooldown(DateTime lastDate, long ticks) : base(lastDate, ticks)
        {
        }

        public override DateTime GetTimeUTCNow() => SeasonalManager.GetSeasonalUTCNow();
        public override DateTime GetTimeNow() => SeasonalManager.GetSeasonalUTCNow();

        /// <summary>The largest number stands for a time that never ends.</summary>
        public override TimeSpan GetRemainingTimeFromHours(int totalHours) =>
            totalHours == int.MaxValue ? TimeSpan.MaxValue : base.GetRemainingTimeFromHours(totalHours);

        /// <summary>One that begins now.</summary>
        public static KivoCooldown Start()
        {
            var cooldown = new KivoCooldown();
            cooldown.Set();
            return cooldown;
        }
    }

    public DateTime SynchronizationDate { get => _synchronizationDate; set => _synchronizationDate = value; }
    public List<int> CompletedOneTimeMissions => _completedOneTimeMissions;
    public Dictionary<int, IMissionData> DailyMissions => _dailyMissions;
    public Dictionary<int, KivoCooldown> DailyMissionsCooldown => _dailyMissionsCooldown;
    public int DailyMissionsPoolLeague { get => _dailyMissionsPoolLeague; set => _dailyMissionsPoolLeague = value; }
    public int DailyMissionsPoolMissionIndex { get => _dailyMissionsPoolMissionIndex; set => _dailyMissionsPoolMissionIndex = value; }

    /// <summary>What the player has done stays done.</summary>
    public override void Init()
    {
        base.Init();
        ClearDailyMissions();
    }

    public override void CompleteMission(IMission mission)
    {
        base.CompleteMission(mission);
        if (mission.MissionType == MissionType.Predefined) OnOneTimeMissionCompleted(mission.UniqueID);
    }

    public bool IsOneTimeMissionCompleted(int uid) => _completedOneTimeMissions.Contains(uid);

    public override bool IsMissionFinished(int missionUID) => IsOneTimeMissionCompleted(missionUID);

    public override bool IsSelectable(IMission mission) => !IsOneTimeMissionCompleted(mission.UniqueID);

    /// <summary>False when it was known.</summary>
    public bool OnOneTimeMissionCompleted(int uid)
    {
        if (IsOneTimeMissionCompleted(uid)) return false;
        _completedOneTimeMissions.Add(uid);
        return true;
    }

    /// <summary>Answers how many there were.</summary>
    public int ClearDailyMissions()
    {
        int count = _dailyMissions.Count;
        _dailyMissions.Clear();
        _dailyMissionsCooldown.Clear();
        return count;
    }

    /// <summary>Its time begins now.</summary>
    /// <param name="former">Gives up its place.</param>
    public void AddDailyMission(IMission mission, IMission? former)
    {
        KivoCooldown cooldown = former is null ? new KivoCooldown() : _dailyMissionsCooldown.GetValueOrDefault(former.UniqueID) ?? new KivoCooldown();
        if (former is not null) RemoveDailyMission(former.UniqueID);
        if (mission.Data is { } data) _dailyMissions[mission.UniqueID] = data;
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
        foreach (int uid in _dailyMissions.Keys.Union(_dailyMissionsCooldown.Keys).Where(uid => !ContainsMissions(uid, dailyMissions)).ToArray())
            RemoveDailyMission(uid);
    }

    public static bool ContainsMissions(int uid, IEnumerable<IMission?> missions) => missions.Any(mission => mission?.UniqueID == uid);

    public void CheckMissingCooldowns()
    {
        foreach (int uid in _dailyMissions.Keys) _dailyMissionsCooldown.TryAdd(uid, KivoCooldown.Start());
    }

    /// <summary>
    /// Takes over which missions the services know. How far the player is in them stays, unless it belongs to an earlier run. Of missions that
    /// are named twice the first counts, and a time that is missing begins now.
    /// </summary>
    public void UpdateFromMissionProfile(KivoMissionsProfile profile, KivoMissionsSettingsData settings)
    {
        _synchronizationDate = profile.SynchronizationDate;
        _completedOneTimeMissions = [.. profile.CompletedOneTimeMissionsIds];
        Dictionary<int, IMissionData> current = new(_currentMissions), daily = new(_dailyMissions);
        Dictionary<int, KivoCooldown> cooldowns = new(_dailyMissionsCooldown);
        _currentMissions.Clear();
        foreach (IMission mission in Find(profile.CurrentMissionIds, "current"))
            _currentMissions.TryAdd(mission.UniqueID, current.GetValueOrDefault(mission.UniqueID) ?? mission.MakeData());
        ClearDailyMissions();
        foreach (IMission mission in Find(profile.DailyMissionIds, "daily"))
        {
            KivoCooldown cooldown = profile.FindCooldown(mission.UniqueID) ?? KivoCooldown.Start();
            bool isSameRun = cooldowns.GetValueOrDefault(mission.UniqueID)?.LastDate == cooldown.LastDate;
            if (_dailyMissions.TryAdd(mission.UniqueID, (isSameRun ? daily.GetValueOrDefault(mission.UniqueID) : null) ?? mission.MakeData()))
                _dailyMissionsCooldown[mission.UniqueID] = cooldown;
        }
        (_dailyMissionsPoolLeague, _dailyMissionsPoolMissionIndex) = (profile.DailyMissionsPoolLeague, profile.DailyMissionsPoolMissionIndex);
        if (FindPersistentRaces(settings) is { } races)
        {
            if (profile.PersistentMissionFinishedRaces < races.FinishedRaces) races.Reset();
            // The services go on counting until the reward is collected.
            races.FinishedRaces = Math.Min(profile.PersistentMissionFinishedRaces, settings.PersistentMissions[0]!.StepCount);
        }

        IEnumerable<IMission> Find(List<int> ids, string kind)
        {
            foreach (int uid in ids)
            {
                if (settings.FindMissionByUID(uid) is { } mission) yield return mission;
                else Logger.LogWarning(nameof(KivoMissionsProgression), $"trying to update {kind} missions from profile but unable to find mission with UID {uid}");
            }
        }
    }

    /// <summary>How many races the player has driven for the mission that never ends. None while it counts something else.</summary>
    public FinishRaceData? FindPersistentRaces(KivoMissionsSettingsData? settings) =>
        settings?.PersistentMissions.FirstOrDefault() is { } persistent ? _currentMissions.GetValueOrDefault(persistent.UniqueID) as FinishRaceData : null;
}
