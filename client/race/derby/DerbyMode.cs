/*
 * Runs a derby from the grid to the finish. OnGameModePreStart sets up the AI and queues the
 * creation of the rivals, and the drivers are added when those operations are complete. StartRace
 * sets the cars' performance, and the start of the run sequence calls BeginRace, which subscribes
 * to lap and damage events. A broken wheel on a single player's car starts a delayed routine that
 * pushes the finish sequence. OnRetry and OnGameModeStop call StopListening, which removes the
 * subscriptions and stops that routine.
 */
using System.Collections;
using Analytics;
using RaceData;
using RaceSettings;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Brenik.Race;
using Zorvik.Kivo.Ai;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Vehicle;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Race;

/// <summary>A race in a pack against rivals of similar strength, for one player or for several on a split screen.</summary>
public sealed partial class DerbyMode : IRaceMode
{
    /// <summary>
    /// Unpaused time between a broken wheel and the finish sequence.
    /// </summary>
    private const float WreckViewSeconds = 5f;

    /// <summary>
    /// Not null while the wait after a broken wheel is running, which keeps a second broken wheel
    /// from starting another one.
    /// </summary>
    private Routine? _wreckRoutine;

    public override RaceModeType RaceType => RaceModeType.Derby;
    public override RaceSegment Mission => RaceSegment.Overtaking;
    public override OpponentsMode Opponents => OpponentsMode.AI;

    /// <summary>Always false, because a race of this mode may have no event.</summary>
    protected override bool HasEvents => false;

    /// <summary>
    /// Leaves the answer of RaceChrono.EndIsStart to the course: true for round trips and
    /// roundabout loops, and for a normal route only if it is closed.
    /// </summary>
    public override bool AllowEndAsStart() => true;

    public override bool IsRewindAllowed() => false;

    /// <summary>Returns what the player may do. Pausing is always allowed.</summary>
    public override IRacePermissions? GetPermissions()
    {
        if (IsLocalMultiplayer)
            return RacePermissions.AllFree();
        RacePermissions? permissions = RacePermissions.GeneratePermissions();
        permissions?.AddFlag(RaceModePermissions.AllowPause);
        return permissions;
    }

    public override void StartRace()
    {
        base.StartRace();
        SetStrengths();
    }

    public override void BeginRace()
    {
        base.BeginRace();
        // The event belongs to the class and not to one racer, so OnNewLap has to filter the laps
        // itself, and the subscription lasts until StopListening removes it.
        RacerProgression.NewLapEvent += OnNewLap;
        // Race time counts from each car's own simulation clock at this moment. A car without
        // dynamics has no clock to read.
        foreach (Racer racer in Racers)
            if (racer.Actor is { HasDynamics: true } car)
                racer.Progression?.SetRaceZeroTime(car.Dynamics.Time);
        // Only a single player's race can end by a wreck. StopListening removes this handler
        // through MainRacer, so MainRacer must still be the same racer then.
        if (!IsLocalMultiplayer && MainRacer?.Actor is { HasDynamics: true } player)
            player.Dynamics.EventHandler += HandleDynamicsEvent;
    }

    public override void FinishRace(FinishState state)
    {
        SaveRecords();
        base.FinishRace(state);
        // The AI takes over the players' cars only after a completed race, not after a finish with
        // another state such as CarBroken.
        if (state == FinishState.RaceComplete)
            SetAutomatic(true);
    }

    public override void OnRetry()
    {
        base.OnRetry();
        SaveRecords();
        // Has to happen before the new attempt, whose BeginRace subscribes again. Otherwise
        // OnNewLap would be called twice for each lap, and a wait left from the old attempt could
        // end the new one.
        StopListening();
        // Gives the players back the control that the AI took at the finish.
        SetAutomatic(false);
        Retry();
    }

    /// <summary>Returns to where the race was chosen.</summary>
    public override void OnQuit()
    {
        base.OnQuit();
        SaveRecords();
        if (IsLocalMultiplayer)
            ReturnToMainMenu();
        else
            GameManager.Instance.PopCurrentGameMode();
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        CreateAiManager();
        // On a split screen, the other players would have to wait for a car that has lost a wheel. Therefore no parts break off.
        if (IsLocalMultiplayer)
            RaceModeData?.SetParameterState(RaceModeDataParameters.NoBreakPart, true);
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = true;
        // The override has to be in place before CreateOpponentsOperation is called below.
        ChooseDailyEventRivals();
        base.OnGameModePreStart(gameModeRequiredOperations);
        // Without a race the count is 0, and no rivals are queued.
        OpponentCount = GetRace()?.OpponentCount ?? 0;
        if (OpponentCount > 0 && CreateOpponentsOperation() is { } rivals)
            gameModeRequiredOperations.AddOperation(rivals);
    }

    /// <summary>Chooses the rivals of a daily event. Rarer events have better rivals, and each attempt has the same rivals.</summary>
    private void ChooseDailyEventRivals()
    {
        // The race keeps its own AI setup unless it is a MapRace of a solo daily event and the
        // catalog returns a profile.
        if (
            RaceModeData is { Event: DailyEventSolo today, Race: MapRace race }
            && DatabaseManager
                .TryGetInstance?.GetCatalog<RaceSettingsCatalog>()
                ?.Description?.GetRandomOpponentProfileFilteredByRarity(today.Rarity, today.Seed)
                is { } rivals
        )
            race.SetOverride(MapRace.OverrideTarget.AiSetup, rivals.DerbyAiSetup);
    }

    protected override void OnPreStartOperationsComplete(IAsyncOperation operation)
    {
        base.OnPreStartOperationsComplete(operation);
        AddDriverModels();
    }

    protected override void CreateAiManager()
    {
        AiManager = new KivoAiManager();
        AiManager.Initialize();
    }

    /// <summary>Places the players behind their rivals on the grid before the main racer is selected.</summary>
    protected override Racer? SelectMainRacer()
    {
        IReadOnlyList<Actor> rivals = VehicleManager.Instance.AIVehicleActors;
        // False sorts before true, so rivals come first. Players are then sorted by their part of
        // the screen, and rivals without a view by their place in the vehicle manager's list. With
        // 5 rivals and 2 players, the rivals get places 0 to 4 and the players 5 and 6.
        Racer[] grid = Racers
            .OrderBy(static racer => racer.Type == ActorType.RacePlayer)
            .ThenBy(racer => racer.View?.SplitIndex ?? IndexOf(racer.Actor))
            .ToArray();
        // ToArray has already run the query. A lazy query would read Racers only after this call
        // and find it empty.
        Racers.Clear();
        Racers.AddRange(grid);
        return base.SelectMainRacer();

        int IndexOf(Actor? car)
        {
            for (int i = 0; i < rivals.Count; i++)
                if (ReferenceEquals(rivals[i], car))
                    return i;
            // A car that isn't in the list sorts after all listed rivals.
            return rivals.Count;
        }
    }

    protected override void PlaceVehiclesOnGrid(int seed)
    {
        // The rank is the position in Racers, so the order made by SelectMainRacer decides the
        // grid. The ranks are registered before the spawn routine starts.
        for (int i = 0; i < Racers.Count; i++)
            StartingPlacer!.AddRacerInitialRank(Racers[i], i);
        StartVehiclePlacement(RoutineManager.Start(StartingPlacer!.SpawnRacersFromStartingLocationsRoutine()));
    }

    protected override void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        base.OnSequenceChanged(sequence, eventType);
        if (sequence is IRunSequence && eventType == Sequencer.SequenceEventType.Started)
            BeginRace();
    }

    protected override void OnGameModeStop()
    {
        // Comes before the vehicles are cleared, because it reaches the player's dynamics through
        // MainRacer.
        StopListening();
        _drivers.Clear();
        base.OnGameModeStop();
        VehicleManager.Instance.Clear();
    }

    /// <summary>
    /// Gives all players' cars the same performance, so that skill decides. The rivals' cars have 85 to 100% of it, unless the race's limits require
    /// more or less.
    /// </summary>
    private void SetStrengths()
    {
        if (RnDHelpers.GetRnDProfile() is not { } research || GetRace() is not { } race)
            return;
        // Computed once from the research profile and then given to each player's car that has
        // dynamics.
        RuntimePerformanceStats own = RnDHelpers.ComputeCarStats(research);
        foreach (Racer racer in RetrieveRacers(ActorType.RacePlayer))
            if (racer.Actor is { HasDynamics: true } car)
                car.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(own);
        float least = 0f;
        float most = float.MaxValue;
        // The limits count only for a single player, and only if the minimum isn't negative and
        // the maximum is above 0. Otherwise the range stays open.
        if (race is { OpponentsMinIP: >= 0, OpponentsMaxIP: > 0 } && !IsLocalMultiplayer)
        {
            least = race.OpponentsMinIP;
            most = race.OpponentsMaxIP;
        }
        // With a player's value of 1000 and no limits, rivals get 850 to 1000. With limits of 900
        // and 950, the strongest is 950; 85% of that is 807.5, below the minimum, so the range
        // becomes 900 to 950. A player at 500 with limits of 600 and 800 meets rivals at exactly
        // 600. The inner Min keeps the lower bound from exceeding the upper one.
        float strongest = Maths.Clamp(own.VehiclePI, least, most);
        SingleRaceModeAiDifficultyComputer.SetAiPi(
            Racers,
            new Vector2(MathF.Max(MathF.Min(least, strongest), strongest * 0.85f), strongest)
        );
    }

    private void SetAutomatic(bool isAutomatic)
    {
        foreach (Racer racer in Racers)
            if (racer is { Type: ActorType.RacePlayer, Actor: { } car })
                car.IsAutomatic = isAutomatic;
    }

    /// <summary>Lets the AI drive a player's car after the finish, so that it doesn't block the others.</summary>
    private void OnNewLap(RacerProgression.LapData data)
    {
        if (data.IsEnd && data.Racer is { Type: ActorType.RacePlayer, Actor: { } car })
            car.IsAutomatic = true;
    }

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        // Further wheels that break during the wait change nothing, because the routine is already
        // set.
        if (eventType == EventType.BrokenWheel)
            _wreckRoutine ??= StartRoutine(EndWreckView());
    }

    private IEnumerator EndWreckView()
    {
        // A paused frame adds 0, so the wait stands still while the game is paused.
        for (float time = 0f; time < WreckViewSeconds; time += IsGamePaused ? 0f : Clock.FrameTime)
            yield return null;
        // Cleared before the check below can leave the routine, so that StopListening doesn't try
        // to stop a routine that has ended.
        _wreckRoutine = null;
        // The race may have left the run sequence during the wait, for example by a normal finish.
        // Then no second finish may be pushed.
        if (Sequencer is not { CurrentSequence: IRunSequence } || GetSequence(RaceModeSequence.Finish) is not { } finish)
            yield break;
        ((IFinishSequence)finish).Initialize(FinishState.CarBroken);
        Sequencer.PushSequence(finish);
    }

    private void StopListening()
    {
        RacerProgression.NewLapEvent -= OnNewLap;
        if (MainRacer?.Actor is { HasDynamics: true } player)
            player.Dynamics.EventHandler -= HandleDynamicsEvent;
        if (_wreckRoutine is not null)
            StopRoutine(_wreckRoutine);
        _wreckRoutine = null;
    }
}
