/*
 * Holds a snapshot of the player's missions that is filled from two sides: SetFromJSON reads the
 * backend's answer, and UpdateFromMissionProgression copies the local progression over it. Replace
 * then edits the snapshot when one mission gives way to the next. Daily missions and their
 * cooldowns are two parallel lists paired by index, so code that inserts, removes or reorders
 * entries in one must do the same in the other. FindCooldown relies on this pairing, and gives
 * null for an unknown mission because its index is -1.
 */
using System.Globalization;
using Zorvik.Missions;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using KivoCooldown = Zorvik.Kivo.Missions.KivoMissionsProgression.KivoCooldown;

namespace Zorvik.Kivo.Missions;

/// <summary>The backend's data about the player's missions.</summary>
public sealed class KivoMissionsProfile : IProfile
{
    /// <summary>
    /// Marks a missing value, both for the collected mission and for the daily pool's league and
    /// index until one of the two sources sets them.
    /// </summary>
    private const int None = -1;

    private int _collectedMissionUID = None;

    /// <summary>Whether the backend has sent the data.</summary>
    public bool IsValid { get; private set; }
    public DateTime SynchronizationDate { get; private set; } = DateTime.MinValue;
    public List<int> CurrentMissionIds { get; internal set; } = [];
    public List<int> DailyMissionIds { get; internal set; } = [];

    /// <summary>Cooldowns in the order of the daily missions.</summary>
    public List<KivoCooldown> DailyMissionsCooldown { get; internal set; } = [];

    /// <summary>One-time missions that the player has completed.</summary>
    public List<int> CompletedOneTimeMissionsIds { get; internal set; } = [];
    public int CompletedMissionsCount { get; private set; }
    public int DailyMissionsPoolLeague { get; internal set; } = None;
    public int DailyMissionsPoolMissionIndex { get; internal set; } = None;
    public int PersistentMissionFinishedRaces { get; private set; }

    /// <summary>The mission whose reward is being collected; -1 if there is none. Reading the property resets it to -1.</summary>
    public int CollectedMissionUID
    {
        // The value is handed out once: after setting 12, the first read gives 12 and the second
        // gives -1. A caller that needs it twice must keep it in a local variable.
        get
        {
            int collected = _collectedMissionUID;
            _collectedMissionUID = None;
            return collected;
        }
        set => _collectedMissionUID = value;
    }

    /// <summary>
    /// Looks at the completed one-time missions alone, so a profile with current or daily missions
    /// can still count as empty.
    /// </summary>
    public bool IsEmpty() => CompletedOneTimeMissionsIds.Count == 0;

    /// <summary>
    /// Resets the date and the lists. IsValid, the counters, the pool position and the collected
    /// mission keep their values.
    /// </summary>
    public void Clear()
    {
        SynchronizationDate = DateTime.MinValue;
        CurrentMissionIds = [];
        DailyMissionIds = [];
        DailyMissionsCooldown = [];
        CompletedOneTimeMissionsIds = [];
    }

    /// <summary>Returns the cooldown of a daily mission; null if there is none.</summary>
    public KivoCooldown? FindCooldown(int dailyMission) => DailyMissionsCooldown.ElementAtOrDefault(DailyMissionIds.IndexOf(dailyMission));

    /// <summary>Copies the local progression. The next request for a reward sends the copy to the backend.</summary>
    public void UpdateFromMissionProgression(KivoMissionsProgression progression)
    {
        // The spreads create new lists, so later edits by Replace don't reach into the
        // progression's own collections.
        CompletedOneTimeMissionsIds = [.. progression.CompletedOneTimeMissions];
        CurrentMissionIds = [.. progression.CurrentMissions.Keys];
        DailyMissionIds = [.. progression.DailyMissions.Keys];
        // Built from the IDs just copied, which gives one cooldown per daily mission in the same
        // order. A mission without a stored cooldown gets one that starts now, because a skipped
        // entry would shift all later pairs.
        DailyMissionsCooldown = DailyMissionIds
            .Select(uid => progression.DailyMissionsCooldown.GetValueOrDefault(uid) ?? KivoCooldown.Start())
            .ToList();
        DailyMissionsPoolLeague = progression.DailyMissionsPoolLeague;
        DailyMissionsPoolMissionIndex = progression.DailyMissionsPoolMissionIndex;
        // If no persistent races are found, the former count stays.
        if (progression.FindPersistentRaces(KivoMissionsManager.Instance?.MissionsSettingsData) is { } races)
            PersistentMissionFinishedRaces = races.FinishedRaces;
        _SetDirty();
    }

    /// <summary>Replaces a completed mission by the next one.</summary>
    public void Replace(IMission mission, IMission? next)
    {
        int uid = mission.UniqueID;
        if (mission.MissionType == MissionType.Predefined && !CompletedOneTimeMissionsIds.Contains(uid))
            CompletedOneTimeMissionsIds.Add(uid);
        // The count of races belongs to the permanent mission that has just ended, so the next one
        // starts from 0.
        if (mission.MissionType == MissionType.Permanent)
            PersistentMissionFinishedRaces = 0;
        // Both positions are looked up before anything is removed, because they also decide where
        // the next mission goes.
        int current = CurrentMissionIds.IndexOf(uid);
        int daily = DailyMissionIds.IndexOf(uid);
        if (current >= 0)
            CurrentMissionIds.RemoveAt(current);
        if (daily >= 0)
        {
            DailyMissionIds.RemoveAt(daily);
            DailyMissionsCooldown.RemoveAt(daily);
        }
        // The next mission takes the old position if it goes into the same list, otherwise it is
        // appended. With daily missions 7, 8, 9, replacing 8 by daily mission 20 gives 7, 20, 9.
        // If 8 was a current mission instead, daily is -1 and 20 goes to the end.
        if (next is { MissionType: MissionType.Daily })
        {
            DailyMissionIds.Insert(daily < 0 ? DailyMissionIds.Count : daily, next.UniqueID);
            DailyMissionsCooldown.Insert(daily < 0 ? DailyMissionsCooldown.Count : daily, KivoCooldown.Start());
        }
        else if (next is not null)
            CurrentMissionIds.Insert(current < 0 ? CurrentMissionIds.Count : current, next.UniqueID);
    }

    /// <summary>Returns the completed one-time missions as JSON.</summary>
    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.Missions.CompletedOneTimeMissions.Value] = new JSONArray(
                CompletedOneTimeMissionsIds.Select(static uid => (JSONNode)$"{uid}")
            ),
        };

    /// <summary>Reads the backend's data. Missing values stay unchanged.</summary>
    public override bool SetFromJSON(JSONNode? playerJSON)
    {
        // Without the missions node nothing is changed, and IsValid keeps its former value.
        if (playerJSON?[Keys.Player.MissionsProfile.Value] is not { } missions)
        {
            Logger.LogError(nameof(KivoMissionsProfile), "An error happened while trying to retrieve missions.");
            return false;
        }
        CompletedMissionsCount = Int(Keys.Missions.CompletedMissionsCount, CompletedMissionsCount);
        if (missions.HasKey(Keys.Date.Value))
            SynchronizationDate = GSExtensions.GetDate(missions, Keys.Date.Value);
        CompletedOneTimeMissionsIds = Ids(Keys.Missions.CompletedOneTimeMissions, CompletedOneTimeMissionsIds);
        KivoMissionsProgression.RemoveFalseMissionsUIDs(CompletedOneTimeMissionsIds);
        KivoMissionsProgression.RemoveDoubleMissionsUIDs(CompletedOneTimeMissionsIds);
        CurrentMissionIds = Ids(Keys.Missions.CurrentMissionsIds, CurrentMissionIds);
        DailyMissionIds = Ids(Keys.Missions.DailyMissionsIds, DailyMissionIds);
        // ReadCooldown returns a cooldown even for an unreadable entry, so the positions still
        // match those in the backend's array.
        if (missions[Keys.Missions.DailyMissionsCooldown.Value] is { } cooldowns)
            DailyMissionsCooldown = [.. cooldowns.AsArray.Select(ReadCooldown)];
        DailyMissionsPoolLeague = Int(Keys.Missions.DailyMissionsPoolLeague, DailyMissionsPoolLeague);
        DailyMissionsPoolMissionIndex = Int(Keys.Missions.DailyMissionsPoolMissionIndex, DailyMissionsPoolMissionIndex);
        PersistentMissionFinishedRaces = Int(Keys.Missions.PersistentMissionFinishedRaces, PersistentMissionFinishedRaces);
        IsValid = true;
        return true;

        int Int(Server.Parameter key, int former) => missions[key.Value] is { } value ? value.AsInt : former;

        List<int> Ids(Server.Parameter key, List<int> former) =>
            missions[key.Value] is { } ids ? [.. ids.AsArray.Select(static id => id.AsInt)] : former;
    }

    /// <summary>Reads a cooldown. If it is invalid, it starts now.</summary>
    private static KivoCooldown ReadCooldown(JSONNode? cooldown)
    {
        if (cooldown?[Keys.Missions.DailyMissionsCooldownTicks.Value] is not { } ticks)
            return KivoCooldown.Start();
        // The date is read as UTC whatever the device's culture and time zone. Text without an
        // offset counts as UTC, and 12:00+02:00 becomes 10:00.
        bool hasDate = DateTime.TryParse(
            cooldown[Keys.Missions.DailyMissionsCooldownDate.Value].AsText,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal,
            out DateTime date
        );
        return hasDate ? new KivoCooldown(date, ticks.AsLong) : KivoCooldown.Start();
    }
}
