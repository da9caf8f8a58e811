using System.Collections;
using Analytics;
using RaceData;
using Vehicle;
using Zorvik.Ai;
using Zorvik.Brenik.Race;
using Zorvik.Kivo.Ai;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Vehicle;

namespace Zorvik.Race;

/// <summary>The player alone on a circuit, against the clock and the ghost of the best run.</summary>
public sealed class TimeAttackMode : IRaceMode
{
    /// <summary>The template for the ghosts' cars. Without it there are no ghosts.</summary>
    [Authored]
    internal Actor? _ghostTemplate;

    private const float WreckViewSeconds = 3f;

    private BestRun? _bestRun;
    private Routine? _wreckRoutine;

    public override RaceModeType RaceType => RaceModeType.TimeAttack;
    public override RaceSegment Mission => RaceSegment.Qualifying;
    public override OpponentsMode Opponents => OpponentsMode.Ghosts;

    /// <summary>False, because this mode is also used for test drives, which may have no event.</summary>
    protected override bool HasEvents => false;

    public override bool AllowEndAsStart() => true;

    public override IRacePermissions? GetPermissions() => RacePermissions.AllFree();

    public override void BeginRace()
    {
        base.BeginRace();
        _bestRun?.Begin(IsRewindAllowed());
        foreach (Racer racer in Racers)
            if (racer.Actor is { HasDynamics: true } car)
                racer.Progression?.SetRaceZeroTime(car.Dynamics.Time);
    }

    /// <summary>Ends the race, and saves the run if it was the best. The AI then drives the car while the player reads the results.</summary>
    public override void FinishRace(FinishState state)
    {
        SaveRecords();
        VehicleManager vehicles = VehicleManager.Instance;
        bool isComplete = state == FinishState.RaceComplete && vehicles.TryComputeFinalRaceRanking();
        base.FinishRace(state);
        if (!isComplete)
            return;
        BestRun.Save();
        if (MainRacer?.Actor is { } player)
            player.IsAutomatic = true;
    }

    public override void OnRetry()
    {
        base.OnRetry();
        SaveRecords();
        if (MainRacer?.Actor is { } player)
            player.IsAutomatic = false;
        if (_bestRun is { } best)
            StartRoutine(best.LoadRoutine());
        Retry();
    }

    public override void OnQuit()
    {
        base.OnQuit();
        SaveRecords();
        if (IsChosenOnMap)
            GameManager.Instance.PopCurrentGameMode();
        else
            ReturnToMainMenu();
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        CreateAiManager();
        base.OnGameModePreStart(gameModeRequiredOperations);
        // Ghosts don't count as rivals, so the services reward the run as one without opponents.
        OpponentCount = 0;
        if (RaceModeData?.Modifier == RaceModeModifier.VsFriends)
            GhostRequestMode = GhostsRequestMode.Friends;
        if (_ghostTemplate == null)
            return;
        _bestRun = new BestRun(this, _ghostTemplate);
        gameModeRequiredOperations.AddOperation(new IAsyncOperation { Name = "LoadBestRun", Enumerator = _bestRun.LoadRoutine() });
    }

    protected override void OnPreStartOperationsComplete(IAsyncOperation operation)
    {
        base.OnPreStartOperationsComplete(operation);
        AddDriverModel();
        if (MainRacer?.Actor is not { HasDynamics: true } car)
            return;
        car.Dynamics.EventHandler += HandleDynamicsEvent;
        // The player's parts affect how the car drives in a time attack.
        if (RnDHelpers.GetRnDProfile() is { } research)
            car.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(research);
    }

    protected override void CreateAiManager()
    {
        AiManager = new KivoAiManager();
        AiManager.Initialize();
    }

    protected override void PlaceVehiclesOnGrid(int seed) =>
        StartVehiclePlacement(RoutineManager.Start(StartingPlacer!.SpawnRacersInStaggeredRowsRoutine()));

    protected override void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        base.OnSequenceChanged(sequence, eventType);
        if (sequence is IRunSequence && eventType == Sequencer.SequenceEventType.Started)
            BeginRace();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (IsRaceStarted)
            _bestRun?.Update();
    }

    protected override void OnGameModeStop()
    {
        if (MainRacer?.Actor is { HasDynamics: true } car)
            car.Dynamics.EventHandler -= HandleDynamicsEvent;
        base.OnGameModeStop();
        VehicleManager.Instance.Clear();
    }

    /// <summary>Restarts the run when the car has lost a wheel.</summary>
    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.BrokenWheel)
            _wreckRoutine ??= StartRoutine(EndWreckView());
    }

    private IEnumerator EndWreckView()
    {
        for (float time = 0f; time < WreckViewSeconds; time += IsGamePaused ? 0f : Clock.FrameTime)
            yield return null;
        _wreckRoutine = null;
        if (Sequencer is { CurrentSequence: IRunSequence } && MainRacer?.Actor is { HasDynamics: true, Dynamics.HasBrokenPart: true })
            OnRetry();
    }

    /// <summary>Puts the player's driver with the chosen helmet into the car.</summary>
    private void AddDriverModel()
    {
        if (MainRacer is not { Actor: not null } racer)
            return;
        var seat = racer.Transform.SceneObject.AddComponent<RacerModelInitializer>();
        seat.Initialize(racer);
        if (
            KivoPlayerProfile.Current is { } player
            && DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(player.Helmet) is { } helmet
        )
            seat.SetPilotHelmet(helmet);
    }
}
