/*
 * Sets up a race mode without opponents, permissions or saved records. OnGameModePreStart queues
 * the creation of one car per player profile and registers the cars with VehicleManager.
 * PlaceVehiclesOnGrid later starts the placement on the grid, and its VehiclePlacedEvent leads to
 * Begin, which starts the race.
 */
using Analytics;
using QuorProfile;
using Zorvik.Race;

/// <summary>Runs the players' cars alone on a circuit, without rules, to try a track or a car.</summary>
public sealed class RaceDebug : IRaceMode
{
    public override RaceModeType RaceType => RaceModeType.RaceDebug;
    public override OpponentsMode Opponents => OpponentsMode.None;
    public override RaceSegment Mission => RaceSegment.Pit;

    public override bool AllowEndAsStart() => true;

    public override IRacePermissions? GetPermissions() => null;

    /// <summary>Does nothing, because such a drive doesn't count.</summary>
    protected override void SaveRecords() { }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        QuorVehicleProfile?[] profiles = RetrievePlayersVehicleProfiles();
        var actors = new Vehicle.Actor[profiles.Length];
        for (int i = 0; i < profiles.Length; i++)
        {
            // The out argument fills actors[i] during this call, not when the queued operation
            // runs, so the array can be handed over right after the loop.
            gameModeRequiredOperations.AddOperation(
                CreatePlayerVehicleActorOperation(profiles[i], i, profiles.Length > 1, null, out actors[i])
            );
        }
        VehicleManager.Instance.SetPlayerVehicles(actors);
    }

    protected override void OnGameModeStart()
    {
        base.OnGameModeStart();
        EnableUIRace(true);
        foreach (Racer racer in Racers)
            racer.View?.ChooseCamera(RaceModeCameraType.Follow);
    }

    protected override void PlaceVehiclesOnGrid(int seed)
    {
        // Subscribed before the placement starts, so that its end can't be missed.
        VehiclePlacedEvent += Begin;
        StartVehiclePlacement(RoutineManager.Start(StartingPlacer!.SpawnRacersInStaggeredRowsRoutine()));
    }

    /// <summary>Begins the race without a countdown.</summary>
    private void Begin()
    {
        // The intro is started and stopped at once, so VehicleManager gets both calls although no
        // intro is shown.
        VehicleManager.Instance.OnStartIntroSequence();
        VehicleManager.Instance.OnStopIntroSequence();
        BeginRace();
    }
}
