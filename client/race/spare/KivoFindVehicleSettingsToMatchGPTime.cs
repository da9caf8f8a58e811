/*
 * Supplies the lap times that the base class searches settings for, taken from the time objectives
 * of grand prix sessions. `OnSessionStarted` calls `FetchUniqueTargetTimes` before
 * `InitializeData`, which sorts the times and makes one target of each, so their order here is
 * free.
 */
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Race.Sandbox;

namespace Zorvik.Kivo.Race.Sandbox;

/// <summary>Searches for cars and driver skills that match the target times of the grands prix on the current track.</summary>
public sealed class KivoFindVehicleSettingsToMatchGPTime : IFindVehicleSettingsToMatchTime
{
    private const int AnyEvent = -1;

    [Authored]
    internal int _eventIdFilter = AnyEvent;

    protected override void FetchUniqueTargetTimes(SandboxRaceMode raceMode)
    {
        TargetTimes.Clear();
        KivoRacesCatalog races = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        int? track = raceMode.GetRace()?.TrackUID;
        foreach (GPEventSessionDescription session in races.GPEventSessions.Values)
        {
            // A session whose race is not found yields a null track and is skipped while the
            // current track is known.
            if (
                session.Objectives is not { ObjectiveType: KivoEventObjectiveType.Time } objectives
                || races.FindRace(session.RaceUID)?.TrackUID != track
            )
                continue;
            if (_eventIdFilter != AnyEvent && (races.FindEventFromRace(session.RaceUID) as IUnique)?.UniqueID != _eventIdFilter)
                continue;
            // Only exactly equal times are merged; 90 and 90.01 stay two targets.
            foreach (GPEventObjectiveValue value in objectives.ObjectiveValues)
                if (!TargetTimes.Contains(value.Value))
                    TargetTimes.Add(value.Value);
        }
    }
}
