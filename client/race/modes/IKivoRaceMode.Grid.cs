using RaceSettings;
using Vehicle;

namespace Zorvik.Kivo.Race;

// The order of the grid, and the placement of the cars.
public abstract partial class IKivoRaceMode
{
    private static RaceModesGlobalSettings.RollingStartSettings? RollingStart =>
        DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.RaceModesGlobalSettings?.RollingStart;

    protected float RaceStartTime => Race is { MarkerTimes: [var first, ..] } ? first : 0f;
    protected float LapLength => Track?.LengthMeters ?? 0f;

    protected virtual void SortRacers() => Racers.Sort(new RacerStartGridPositionComparer());

    protected override void PlaceVehiclesOnGrid(int seed)
    {
        SortRacers();
        RoutineEx? routine = null;
        switch (Placement)
        {
            case StartingPlacement.Staggered:
                routine = RoutineManager.Start(StartingPlacer!.SpawnRacersFromStartingLocationsRoutine());
                break;
            case StartingPlacement.Stacked:
                StartingPlacer!.SpawnRacersBehindGrid();
                break;
            case StartingPlacement.Rolling:
                PlaceVehiclesOnGridRolling(seed, null);
                break;
            case StartingPlacement.StackedRolling:
                routine = RoutineManager.Start(
                    StartingPlacer!.SpawnRacersRollingRoutine(ComputeStartTime(), RaceStartTime, GetMainRacerIndex(), LapLength, -1, 0f, 0f)
                );
                break;
            default:
                throw new NotImplementedException($"Unknown placement {Placement}.");
        }
        StartVehiclePlacement(routine);
        MainRacerPilot = FindPilot(MainRacer, "Main racer not found in racer pilots array");
        RivalRacerPilot = RivalRacer is null ? null : FindPilot(RivalRacer, null);
    }

    protected virtual void PlaceVehiclesOnGridRolling(int seed, RoutineEx? routine)
    {
        if (RollingStart is not { } settings)
            return;
        float factor = IsOnboardingRace ? settings.TutorialDistanceFactor : 1f;
        RoutineManager.Start(
            StartingPlacer!.SpawnRacersRollingRoutine(
                ComputeStartTime(),
                RaceStartTime,
                GetMainRacerIndex(),
                LapLength,
                seed,
                factor * settings.MinDistanceBetweenCars,
                factor * settings.MaxDistanceBetweenCars
            )
        );
    }

    /// <summary>Returns the racer directly ahead of the player on the grid. If the player starts first, returns the racer behind them.</summary>
    protected virtual Racer? GetClosestOpponent(List<Racer> racers)
    {
        if (racers.Count < 2)
            return racers.FirstOrDefault();
        if (racers[0].Type == ActorType.RacePlayer)
            return racers[1];
        int player = racers.FindIndex(static racer => racer.Type == ActorType.RacePlayer);
        if (player > 0)
            return racers[player - 1];
        Logger.LogError(GetType().Name, "No closest opponent found : this is not supposed to happen.");
        return null;
    }

    protected void RaiseRacersSorted()
    {
        for (int i = 0; i < Racers.Count; i++)
            StartingPlacer?.AddRacerInitialRank(Racers[i], i);
        WereRacersSorted = true;
        _onRacersSorted.Alive?.Invoke();
    }

    protected float ComputeStartTime() =>
        Race is { OverrideRollingStartTime: true } race ? race.RollingStartTime : Track?.RollingStartTime ?? 0f;

    private int GetMainRacerIndex() => Racers.FindLastIndex(racer => racer == MainRacer);

    private KivoRacerPilot? FindPilot(Racer? racer, string? error)
    {
        if (_racerPilots.Length == 0)
            Logger.LogError(GetType().Name, "Racer pilots array is null or empty");
        else if (Array.Find(_racerPilots, pilot => pilot?.Racer is not null && pilot.Racer == racer) is { } found)
            return found;
        else if (error is not null)
            Logger.LogError(GetType().Name, error);
        return null;
    }
}
