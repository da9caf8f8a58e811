using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Missions;

namespace Zorvik.Kivo.Missions;

// Assigns the slots: one for the permanent mission, the others for one-time missions and daily missions.
public sealed partial class KivoMissionsManager
{
    /// <summary>Removes a daily mission. Returns false if the mission isn't one of the daily missions.</summary>
    public bool TryRemoveDailyMission(IMission mission) =>
        TryGetDailyMissionIndex(mission.UniqueID) is >= 0 and var index && RemoveDailyMissionAt(index);

    /// <summary>Replaces a daily mission. Returns false if the former mission isn't one of the daily missions.</summary>
    public bool TryReplaceDailyMission(IMission mission, IMission former)
    {
        int index = TryGetDailyMissionIndex(former.UniqueID);
        if (index < 0)
            return false;
        _dailyMissions[index] = mission;
        return true;
    }

    public void ClearDailyMissions()
    {
        for (int i = _dailyMissions.Count - 1; i >= 0; i--)
            EndDailyMission(_dailyMissions[i]);
    }

    protected override void ChooseMissionsOnProgressionInit()
    {
        AddMissingPersistentMission();
        TryAddOneTimeMissions();
        TryAddDailyMissions();
    }

    /// <summary>Loads the daily missions, then fills the slots that are still empty.</summary>
    protected override bool CheckMissionsOnProgressionLoaded()
    {
        bool hasChanged = base.CheckMissionsOnProgressionLoaded();
        CreateSlots();
        LoadDailyMissions();
        // Add the permanent mission first, so that no other mission takes its slot.
        hasChanged |= AddMissingPersistentMission();
        hasChanged |= TryAddOneTimeMissions();
        hasChanged |= TryAddDailyMissions();
        if (AreDuelsRestrictedToQualifying())
            CheckMissionsForLowDevices();
        return hasChanged;
    }

    /// <summary>Replaces missions that were completed on another device.</summary>
    protected override bool ReplaceObsoleteMissionsOnProgressionLoaded()
    {
        for (int i = Math.Min(CurrentMissions.Count, MAX_ACTIVE_REGULAR_MISSIONS_COUNT) - 1; i > PERSISTENT_MISSION_INDEX; i--)
            if (CurrentMissions[i] is { } mission && Progression!.IsOneTimeMissionCompleted(mission.UniqueID))
                EndMission(i, skipped: false);
        return false;
    }

    public override IMission? EndMission(int index, bool skipped)
    {
        if (CurrentMissions[index] is not { } ended)
            return null;
        if (skipped)
            SendMissionSkippedAnalytics(ended);
        return Replace(ended, FindSuccessor(ended));
    }

    protected override IMission? TryPickNextMissionOnMissionEnd(int slotIndex) =>
        PickNextMission(slotIndex == PERSISTENT_MISSION_INDEX ? MissionType.Permanent : MissionType.Predefined);

    protected override IMission? PickNextMission(object? data) =>
        data switch
        {
            MissionType.Predefined => GetFirstUncompletedOneTimeMission(leaving: null),
            MissionType.Permanent => PickPersistentMission(),
            _ => null,
        };

    /// <summary>
    /// Returns the next one-time mission, or a daily mission if there is none. After the permanent mission, returns the permanent mission again.
    /// </summary>
    private IMission? FindSuccessor(IMission leaving) =>
        leaving.MissionType == MissionType.Permanent
            ? PickPersistentMission()
            : GetFirstUncompletedOneTimeMission(leaving) ?? PickNextDailyMission(leaving);

    private bool AddMissingPersistentMission()
    {
        if (
            CurrentMissions.ElementAtOrDefault(PERSISTENT_MISSION_INDEX) is { } first
            && MissionsSettingsData?.PersistentMissions.Contains(first) == true
        )
            return false;
        if (PickPersistentMission() is not { } mission)
            return false;
        // Move the mission that has taken the permanent mission's slot to a free slot.
        IMission? former = CurrentMissions.ElementAtOrDefault(PERSISTENT_MISSION_INDEX);
        SetCurrentMission(PERSISTENT_MISSION_INDEX, mission);
        if (former is not null && CurrentMissions.IndexOf(null) is >= 0 and var free)
            CurrentMissions[free] = former;
        else if (former is not null)
            DeactivateMission(former);
        return true;
    }

    /// <summary>Fills the free slots with one-time missions. Returns whether there was a free slot.</summary>
    private bool TryAddOneTimeMissions()
    {
        if (GetTotalActiveMissionsCount() >= MAX_ACTIVE_REGULAR_MISSIONS_COUNT)
            return false;
        while (GetTotalActiveMissionsCount() < MAX_ACTIVE_REGULAR_MISSIONS_COUNT)
        {
            if (GetFirstUncompletedOneTimeMission(leaving: null) is not { } mission || !AddOneTimeMission(mission))
                break;
        }
        return true;
    }

    /// <summary>Fills the free slots with daily missions, or removes surplus ones. Returns whether there was a free slot.</summary>
    private bool TryAddDailyMissions()
    {
        int free = MAX_ACTIVE_REGULAR_MISSIONS_COUNT - GetTotalActiveMissionsCount();
        for (; free < 0 && _dailyMissions.Count > 0; free++)
        {
            IMission last = _dailyMissions[^1];
            RemoveDailyMissionAt(_dailyMissions.Count - 1);
            DeactivateMission(last);
            Progression?.RemoveDailyMission(last.UniqueID);
        }
        if (free <= 0)
            return false;
        for (; free > 0 && PickNextDailyMission(null) is { } mission; free--)
            AddDailyMission(mission, null);
        return true;
    }

    private void CreateSlots()
    {
        while (CurrentMissions.Count < MAX_ACTIVE_REGULAR_MISSIONS_COUNT)
            CurrentMissions.Add(null);
    }

    private void LoadDailyMissions()
    {
        _dailyMissions.Clear();
        foreach ((int uid, IMissionData data) in Progression!.DailyMissions)
        {
            if (MissionsSettingsData?.FindMissionByUID(uid) is not { } mission || IsCurrentMission(mission))
                continue;
            mission.LoadData(data);
            _dailyMissions.Add(mission);
            ActivateMission(mission);
        }
    }

    private void SetCurrentMission(int slot, IMission mission)
    {
        CreateSlots();
        mission.LoadData(null);
        ActivateMission(mission);
        mission.StartProgression();
        CurrentMissions[slot] = mission;
        Progression?.SetCurrentMissions(CurrentMissions);
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
    }

    /// <summary>Adds a one-time mission. Returns false if there is no free slot.</summary>
    private bool AddOneTimeMission(IMission mission)
    {
        CreateSlots();
        int free = CurrentMissions.IndexOf(null);
        if (free < 0)
            return false;
        SetCurrentMission(free, mission);
        return true;
    }

    /// <summary>Adds a daily mission and activates it.</summary>
    /// <param name="former">The mission that is being replaced.</param>
    private void AddDailyMission(IMission mission, IMission? former)
    {
        mission.LoadData(null);
        ActivateMission(mission);
        if (former is null || !TryReplaceDailyMission(mission, former))
            _dailyMissions.Add(mission);
        mission.StartProgression();
        Progression?.AddDailyMission(mission, former);
        Progression?.RemoveObsoleteDailyMissionData(_dailyMissions);
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
        FireNewMissionEvent(mission);
    }

    private bool RemoveDailyMissionAt(int index)
    {
        _dailyMissions.RemoveAt(index);
        return true;
    }

    private void EndDailyMission(IMission mission)
    {
        DeactivateMission(mission);
        Progression?.CompleteMission(mission);
        TryRemoveDailyMission(mission);
        Progression?.RemoveDailyMission(mission.UniqueID);
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
    }

    /// <summary>
    /// Replaces expired daily missions. Completed ones stay until the reward is collected, and one that the player is paying to skip stays until the
    /// payment has ended.
    /// </summary>
    private void CheckDailyMissionsCooldown()
    {
        if (Progression is not { } progression || IsGettingReward)
            return;
        RestartFutureCooldowns(progression);
        List<IMission>? expired = null;
        foreach (IMission mission in _dailyMissions)
            if (
                !mission.IsFinished()
                && progression.DailyMissionsCooldown.GetValueOrDefault(mission.UniqueID)?.HasHoursPassed(mission.MaxDuration) != false
                && !PendingSkip.Contains(mission)
            )
                (expired ??= []).Add(mission);
        if (expired is null)
            return;
        foreach (IMission former in expired)
        {
            if (!IsCurrentDailyMission(former))
                continue;

            IMission? next = OnDailyMissionCooldownExpired(former);
            _dailyMissionChangedEvent.Alive?.Invoke(former, next);
        }
    }

    /// <summary>Restarts cooldowns that start in the future because the clock was wrong. Otherwise, their missions would stay too long.</summary>
    private void RestartFutureCooldowns(KivoMissionsProgression progression)
    {
        KivoMissionsProgression.KivoCooldown[] ahead = progression
            .DailyMissionsCooldown.Values.Where(static cooldown => cooldown.LastDate > cooldown.GetTimeUTCNow())
            .ToArray();
        if (ahead.Length == 0)
            return;
        foreach (KivoMissionsProgression.KivoCooldown cooldown in ahead)
            cooldown.Set();
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
    }

    private IMission? OnDailyMissionCooldownExpired(IMission former)
    {
        IMission? next = Replace(former, FindSuccessor(former));
        SendMissionExpiredAnalytics(former);
        return next;
    }

    /// <summary>Ends a mission and starts the next one. Returns the started mission, or null.</summary>
    /// <param name="isDone">If false, the mission isn't recorded as completed and can be given again.</param>
    private IMission? Replace(IMission former, IMission? next, bool isDone = true)
    {
        int slot = CurrentMissions.IndexOf(former);
        DeactivateMission(former);
        if (isDone)
            Progression?.CompleteMission(former);
        else
            former.Data?.Reset();
        if (slot >= 0)
            CurrentMissions[slot] = null;
        if (next is { MissionType: MissionType.Daily })
        {
            Progression?.SetCurrentMissions(CurrentMissions);
            AddDailyMission(next, slot >= 0 ? null : former);
            return next;
        }
        if (slot < 0)
        {
            TryRemoveDailyMission(former);
            Progression?.RemoveDailyMission(former.UniqueID);
            slot = CurrentMissions.IndexOf(null);
        }
        if (next is null || slot < 0)
        {
            Progression?.SetCurrentMissions(CurrentMissions);
            Save(SaveProgressionOrigin.CurrentMissionsChanged);
            return null;
        }
        SetCurrentMission(slot, next);
        FireNewMissionEvent(next);
        return next;
    }

    /// <summary>Replaces a mission that isn't suitable for the device. Returns the next one.</summary>
    private IMission? ReplaceMission(IMission unfit) => Replace(unfit, FindSuccessor(unfit), isDone: false);

    private void CheckMissionsForLowDevices()
    {
        IEnumerable<IMission> missions = CurrentMissions.Skip(PERSISTENT_MISSION_INDEX + 1).OfType<IMission>().Concat(_dailyMissions);
        foreach (IMission mission in missions.Where(mission => !IsMissionEligibleForLowDevices(mission)).ToArray())
            ReplaceMission(mission);
    }
}
