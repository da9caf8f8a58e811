using Zorvik.Common;

namespace Zorvik.Missions;

// Chooses the next missions, and restores those of the last session.
public sealed partial class MissionsManager
{
    private static readonly MissionDuration[] _durations = Enum.GetValues<MissionDuration>();

    /// <summary>
    /// Draws the duration of the next mission. This depends on the sum of the current durations, which count from 1 (very short) to 4 (long). The
    /// higher the sum, the more likely is a short mission. If the sum is below 2 or above 7, all durations are equally likely.
    /// </summary>
    public MissionDuration DrawMissionDuration()
    {
        int[] weights = CurrentMissions.Sum(static mission => (int)(mission?.Duration ?? 0)) switch
        {
            2 or 3 => [1, 2, 3, 2],
            4 or 5 => [2, 3, 2, 1],
            6 or 7 => [1, 1, 0, 0],
            _ => [1, 1, 1, 1],
        };
        var draw = new WeightedList();
        draw.SetWeights(weights);
        return _durations[draw.DrawIndex()];
    }

    /// <summary>Returns whether the mission can be picked. Two missions of the same type are never active at the same time.</summary>
    public bool IsMissionPickable(IMission mission) =>
        !CurrentMissions.Append(DailyMission).Any(other => other?.GetType() == mission.GetType())
        && _progression?.IsSelectable(mission) == true
        && mission.IsValid();

    public IMission? PickNextDailyMission()
    {
        IMission? mission = PickRandom(MissionsSettingsData?.DailyMissions.OfType<IMission>() ?? []);
        if (mission is null)
            Logger.LogError("MissionManager", "No daily mission available, that should not happen.");
        return mission;
    }

    protected override IMission? TryPickNextMissionOnMissionEnd(int slotIndex) => PickNextMission(DrawMissionDuration());

    /// <summary>Returns the next one-time mission or, if there is none, a random mission.</summary>
    /// <param name="data">The preferred duration. Others are used if there is no such mission.</param>
    protected override IMission? PickNextMission(object? data)
    {
        if (MissionsSettingsData?.PredefinedMissions.Find(mission => mission is not null && IsMissionPickable(mission)) is { } first)
            return first;
        foreach (MissionDuration duration in _durations.OrderByDescending(duration => duration.Equals(data)))
            if (PickRandom(_proceduralMissions.GetValueOrDefault(duration) ?? []) is { } mission)
                return mission;
        Logger.LogError(
            nameof(MissionsManager),
            "There are no mission on any duration available in the procedural mission list. This should never happen, "
                + "and it means that the MissionSettings is not correctly setup..."
        );
        return null;
    }

    protected override IMissionsProgression CreateMissionsProgression() => new MissionsProgression();

    protected override void CleanObsoleteMissionsFromProgression()
    {
        foreach (IMission mission in MissionsSettingsData?.PredefinedMissions.OfType<IMission>() ?? [])
            if (mission.IsAlreadyFinished())
                _progression!.CompleteMission(mission);
    }

    protected override void ChooseMissionsOnProgressionInit()
    {
        SortProceduralMissions();
        for (int i = 0; i < MissionsSettingsData?.SimultaneousMissionCount; i++)
            if (PickNextMission(i == 0 ? MissionDuration.Medium : DrawMissionDuration()) is { } mission)
                CurrentMissions.Add(Begin(mission));
        _progression!.SetCurrentMissions(CurrentMissions);
        if (PickNextDailyMission() is { } daily)
            BeginDailyMission(daily);
        else
            Logger.LogError(nameof(MissionsManager), "No daily mission could be found. The missions settings may be corrupt.");
    }

    protected override bool TryLoadProgression()
    {
        MissionsProgression? progression = null;
        bool isLoaded = IMissionsProgression.Load(ref progression, ProgressionPath) && progression is not null;
        if (isLoaded)
            _progression = progression;
        return isLoaded;
    }

    protected override void SaveProgression(SaveProgressionOrigin origin) => Progression?.Save<MissionsProgression>(ProgressionPath);

    protected override void OnPreLoadProgression()
    {
        SortProceduralMissions();
        EnableSkipMission(Progression!.SkipCooldown.HasOneDayPassed());
    }

    protected override void OnProgressionLoaded()
    {
        int count = MissionsSettingsData?.SimultaneousMissionCount ?? 0;
        while (CurrentMissions.Count < count)
            CurrentMissions.Add(null);
        while (CurrentMissions.Count > count)
        {
            if (CurrentMissions[^1] is { } left)
                DeactivateMission(left);
            CurrentMissions.RemoveAt(CurrentMissions.Count - 1);
        }
    }

    protected override bool ReplaceObsoleteMissionsOnProgressionLoaded() => FillEmptySlots();

    protected override bool CheckMissionsOnProgressionLoaded()
    {
        bool hasChanged = LoadDailyMission(Progression!);
        return base.CheckMissionsOnProgressionLoaded() || hasChanged;
    }

    /// <summary>Restores the daily mission, or starts a new one if necessary. Returns whether a new mission was started.</summary>
    private bool LoadDailyMission(MissionsProgression progression)
    {
        if (DailyMission is { } former)
            DeactivateMission(former);
        DailyMission = null;
        if (progression.DailyMissionUID != 0 && MissionsSettingsData?.FindMissionByUID(progression.DailyMissionUID) is { } stored)
        {
            if (progression.DailyMissionData is { } data)
                stored.LoadData(data);
            DailyMission = stored;
            ActivateMission(stored);
            return false;
        }
        if (progression.DailyMissionUID == 0 && !progression.DailyMissionCooldown.HasOneDayPassed())
            return false;
        if (PickNextDailyMission() is not { } mission)
        {
            Logger.LogError(nameof(MissionsManager), "Daily mission was null, but we could not find a new one to replace it.");
            return false;
        }
        // If the stored mission no longer exists, its cooldown may still be running. Setting a new mission would then log an error.
        progression.DailyMissionCooldown.Reset();
        BeginDailyMission(mission);
        return true;
    }

    /// <summary>Assigns missions to the empty slots. Returns whether there were any empty slots.</summary>
    private bool FillEmptySlots()
    {
        bool wasAny = false;
        for (int i = 0; i < CurrentMissions.Count; i++)
        {
            if (CurrentMissions[i] is not null)
                continue;
            wasAny = true;
            if (PickNextMission(DrawMissionDuration()) is { } mission)
                CurrentMissions[i] = Begin(mission);
        }
        return wasAny;
    }

    private IMission Begin(IMission mission)
    {
        ActivateMission(mission);
        mission.StartProgression();
        return mission;
    }

    private void SortProceduralMissions()
    {
        foreach (MissionDuration duration in _durations)
        {
            _proceduralMissions[duration] =
            [
                .. MissionsSettingsData?.ProceduralMissions.OfType<IMission>().Where(mission => mission.Duration == duration) ?? [],
            ];
        }
    }

    private IMission? PickRandom(IEnumerable<IMission> missions) =>
        missions.Where(IsMissionPickable).ToArray() is { Length: > 0 } pickable ? pickable[SharedRandom.Range(0, pickable.Length)] : null;
}
