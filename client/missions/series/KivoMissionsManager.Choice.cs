using Zorvik.Graphics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tools;
using Zorvik.Missions;

namespace Zorvik.Kivo.Missions;

// Chooses the next mission.
public sealed partial class KivoMissionsManager
{
    /// <summary>Maximum number of random draws. If none of them finds a pickable mission, the last drawn mission is used.</summary>
    private const int MaxPicks = 10;

    /// <summary>Returns whether the device is too slow for duels with opponents on the track. Only qualifying is possible then.</summary>
    public bool AreDuelsRestrictedToQualifying() =>
        GraphicsQualityManager.TryGetInstance?.CurrentGraphicsQualityMode == GraphicsQualityMode.Low;

    public int GetOneTimeMissionIndex(IMission mission) => MissionsSettingsData?.PredefinedMissions.IndexOf(mission) ?? -1;

    public bool IsMissionEligibleForLowDevices(IMission? mission)
    {
        if (!AreDuelsRestrictedToQualifying())
            return true;
        return mission switch
        {
            KivoWinDuelMission duel => !HasOpponents(duel._segment),
            KivoPerfectStartMission start => start.RaceMode != RaceModeType.Duel,
            KivoCompleteRandomSegmentDuelMission drawn => !HasOpponents(drawn.TypedData?.SegmentType ?? SegmentType.NoSegment)
                && IKivoCompleteRandomSegmentMission.FindAvailableSegments().Contains(SegmentType.Qualifying),
            _ => true,
        };
    }

    public bool IsDailyMissionActive(int uid) => TryGetDailyMissionIndex(uid) >= 0;

    /// <inheritdoc cref="IsDailyMissionPickable(IMission)"/>
    public bool IsDailyMissionPickable(int uid) =>
        MissionsSettingsData?.FindMissionByUID(uid) is { } mission && IsDailyMissionPickable(mission);

    /// <summary>Returns whether a daily mission suits the device and differs in type from all active and upcoming missions.</summary>
    public bool IsDailyMissionPickable(IMission mission) =>
        IsMissionEligibleForLowDevices(mission)
        && !IsDailyMissionActive(mission.UniqueID)
        && !CurrentMissions
            .Concat(_dailyMissions)
            .Concat(_pendingRewards.Select(static each => each.Next))
            .Any(active => active?.GetType() == mission.GetType());

    private static bool HasOpponents(SegmentType segment) => segment is SegmentType.RaceStart or SegmentType.Overtaking;

    private IMission? PickPersistentMission() => MissionsSettingsData?.PersistentMissions.FirstOrDefault();

    /// <summary>
    /// Returns the next one-time mission, or null. If a mission for reaching a league isn't available yet, later missions wait for it.
    /// </summary>
    /// <param name="leaving">The mission that is being replaced.</param>
    private IMission? GetFirstUncompletedOneTimeMission(IMission? leaving)
    {
        IMission? next = MissionsSettingsData?.PredefinedMissions.Find(mission =>
            mission is not null
            && mission != leaving
            && !IsCurrentMission(mission)
            && !IsNextMission(mission)
            && Progression?.IsOneTimeMissionCompleted(mission.UniqueID) == false
            && IsMissionEligibleForLowDevices(mission)
        );
        bool mustWait =
            next is KivoReachLeagueMission { LeagueToReach: < KivoConstants.TUTORIAL_LEAGUE - 1 } reach
            && !IsReachLeagueMissionAvailable(reach.LeagueToReach, leaving);
        return mustWait ? null : next;
    }

    /// <summary>Returns whether the player has most of the required cups, and no other mission for reaching a league is active.</summary>
    private bool IsReachLeagueMissionAvailable(int league, IMission? leaving)
    {
        if (CurrentMissions.Exists(mission => mission != leaving && mission?.GetType() == typeof(KivoReachLeagueMission)))
            return false;
        if (
            KivoPlayerProfile.Current?.Ranking is not { } ranking
            || Leagues?.Description is not { } ladder
            || MissionsSettingsData is not { } settings
        )
            return false;
        int foot = ladder.GetLeague(league + 1, clampLeagueIndex: true)?.MinCupsPoints ?? 0;
        int top = ladder.GetLeague(league, clampLeagueIndex: true)?.MinCupsPoints ?? 0;
        return ranking.CupsPoints >= MathF.Floor(foot + (top - foot) * settings.ReachLeagueMissionCupCoef);
    }

    /// <summary>Returns the next daily mission, or null if there is none, for example in the tutorial league.</summary>
    /// <param name="former">The mission that is being replaced. It isn't picked again immediately.</param>
    private IMission? PickNextDailyMission(IMission? former)
    {
        if (KivoPlayerProfile.Current is not { } player || MissionsSettingsData is not { } settings)
            return null;
        int league = Math.Max(player.Ranking.LeagueTier, 1);
        if (league == KivoConstants.TUTORIAL_LEAGUE || settings.GetDailyMissionsPool(league) is not { MissionsPool.Count: > 0 } pool)
            return null;
        int? uid = pool.IsOrdered ? GetNextOrderedPoolMission(pool, league, former) : GetNextRandomMission(pool, former);
        return uid is { } found ? settings.FindMissionByUID(found) : null;
    }

    /// <summary>
    /// Returns the next mission in the pool's order, and stores its position. Prefers missions that differ in type from the active missions.
    /// </summary>
    private int? GetNextOrderedPoolMission(KivoMissionsPool pool, int league, IMission? former)
    {
        KivoMissionsProgression progression = Progression!;
        int index =
            league == progression.DailyMissionsPoolLeague
                ? pool.GetNextMissionIndex(progression.DailyMissionsPoolMissionIndex)
                : pool.GetFirstMissionIndex();
        int? chosen = null;
        int? any = null;
        for (int step = 0; step < pool.MissionsPool.Count && chosen is null; step++)
        {
            if (MissionsSettingsData!.FindMissionByUID(pool.GetMissionUID(index)) is { } mission && CanFollow(mission, former))
            {
                any ??= index;
                if (IsDailyMissionPickable(mission))
                    chosen = index;
            }
            index = pool.GetNextMissionIndex(index);
        }
        if ((chosen ?? any) is not { } found)
            return null;
        progression.DailyMissionsPoolLeague = league;
        progression.DailyMissionsPoolMissionIndex = found;
        return pool.GetMissionUID(found);
    }

    private int? GetNextRandomMission(KivoMissionsPool pool, IMission? former)
    {
        List<KivoPooledMissionData> others = pool.MissionsPool.FindAll(entry =>
            MissionsSettingsData!.FindMissionByUID(entry.MissionUID) is { } mission && CanFollow(mission, former)
        );
        List<KivoPooledMissionData> weighted = others.FindAll(static entry => entry.MissionWeight > 0f);
        for (int draws = 1; weighted.Count > 0; draws++)
        {
            KivoPooledMissionData drawn = PickRandom(weighted);
            if (draws >= MaxPicks || IsDailyMissionPickable(MissionsSettingsData!.FindMissionByUID(drawn.MissionUID)!))
                return drawn.MissionUID;
        }
        // No mission has a weight, so all suitable missions are equally likely.
        others.RemoveAll(entry => !IsDailyMissionPickable(MissionsSettingsData!.FindMissionByUID(entry.MissionUID)!));
        return others.Count == 0 ? null : others[SharedRandom.Range(0, others.Count)].MissionUID;
    }

    private static KivoPooledMissionData PickRandom(List<KivoPooledMissionData> entries)
    {
        float left = SharedRandom.Range(0f, entries.Sum(static entry => entry.MissionWeight));
        foreach (KivoPooledMissionData entry in entries)
        {
            left -= entry.MissionWeight;
            if (left < 0f)
                return entry;
        }
        return entries[^1];
    }

    private bool CanFollow(IMission mission, IMission? former) =>
        mission != former
        && !IsNextMission(mission)
        && !IsDailyMissionActive(mission.UniqueID)
        && !IsCurrentMission(mission)
        && IsMissionEligibleForLowDevices(mission);
}
