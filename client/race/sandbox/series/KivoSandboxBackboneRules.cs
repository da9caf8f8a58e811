/*
 * Prepares a sandbox race according to its segment, which decides between a rolling and a standing
 * start. The pre-start callbacks have to come first: they store the race mode that Segment reads,
 * configure the shared vehicle manager and queue the creation of the rivals. The grid is then
 * filled either around a point on the lap or from the starting locations. When the intro sequence
 * starts, a rolling start sets the cars in motion; when the run sequence starts, the race begins
 * and, outside qualifying, the racers get a common zero time.
 */
using Vehicle;
using Zorvik.Ai;
using Zorvik.Kivo.Ai;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Race.Sandbox;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.Sandbox;

/// <summary>Sets up the drivers, the grid and the start of a sandbox race.</summary>
public sealed partial class KivoSandboxBackboneRules
    : DataAsset,
        ISandboxModePreStartListener,
        ISandboxModeSequenceChangedListener,
        ISandboxModeRetryListener,
        ISandboxModeQuitListener,
        ISandboxVehiclesPlacer,
        ISandboxMainRacerSelectedListener,
        ISandboxAiManagerCreator
{
    /// <summary>Which car the rivals drive.</summary>
    public enum CarModelPolicy
    {
        Generic = 0,
        Manual = 1,
    }

    [Authored]
    internal CarModelPolicy _carModelPolicy;

    [Authored]
    internal int _manualCarModelDescUID = -1;

    [Authored]
    internal bool _overrideSeason;

    [Authored]
    internal int _seasonYear;

    private SandboxRaceMode? _raceMode;

    /// <summary>
    /// Falls back to RaceStart while no race mode is stored or its data is missing, so code that
    /// runs before OnGameModePreStartPreBase sees a standing start.
    /// </summary>
    private SegmentType Segment => _raceMode?.RaceModeData?.SegmentType ?? SegmentType.RaceStart;

    public void OnGameModePreStartPreBase(SandboxRaceMode raceMode, QueuedAsyncOperations gameModeRequiredOperations)
    {
        _raceMode = raceMode;
        raceMode.MakeAiManager();
        DynamicsManager vehicles = DynamicsManager.Instance;
        vehicles.IsRewindModeEnabled = false;
        vehicles.BehaviourAnalyzerType = typeof(SafetyRating);
        vehicles.StartContextType = typeof(KivoStartContext);
        DunvikDebugManager.Instance.DebugSettings.ApplyTo(vehicles);
    }

    public void OnGameModePreStartPostBase(SandboxRaceMode raceMode, QueuedAsyncOperations gameModeRequiredOperations)
    {
        // The segment is applied before the rivals are queued. Their creation is handed over as an
        // operation, so they need not exist when this method returns.
        InitSegment(raceMode, Segment);
        gameModeRequiredOperations.AddOperation(CreateOpponents(raceMode));
    }

    public void CreateAiManager(SandboxRaceMode raceMode)
    {
        var manager = new KivoAiManager();
        raceMode.SetAiManager(manager);
        manager.Initialize();
    }

    public Racer? OnMainRacerSelected(SandboxRaceMode raceMode, Racer? mainRacer)
    {
        // Without a current profile the racer keeps the pilot it had. The same racer is returned
        // in either case, and null stays null.
        if (mainRacer is not null && KivoPlayerProfile.Current is { } player)
            mainRacer.Pilot = new KivoRacerPilot(player, 0) { Racer = mainRacer };
        return mainRacer;
    }

    public void PlaceVehiclesOnGrid(SandboxRaceMode raceMode, int seed)
    {
        Zorvik.Races.VehiclePlacer placer = raceMode.StartingPlacer!;
        // A rolling grid needs the course as well as the right segment. If the race or its track
        // can't be found, Qualifying and Overtaking fall through to the starting locations below,
        // after the error is logged.
        if ((Segment is SegmentType.Qualifying or SegmentType.Overtaking) && FindCourse(raceMode) is { } course)
        {
            bool isQualifying = Segment == SegmentType.Qualifying;
            // Qualifying leaves the gaps null, so both distances become 0, and it passes -1 as the
            // seed. Overtaking passes the given seed and the catalogue's distances, or 0 where the
            // settings are missing.
            RaceModesGlobalSettings.RollingStartSettings? gaps = isQualifying
                ? null
                : DatabaseManager
                    .Instance.GetCatalog<RaceSettings.RaceSettingsCatalog>()
                    ?.Description?.RaceModesGlobalSettings?.RollingStart;
            RoutineEx placement = RoutineManager.Start(
                placer.SpawnRacersRollingRoutine(
                    course.RollingStartTime,
                    course.StartTime,
                    0,
                    course.Length,
                    isQualifying ? -1 : seed,
                    gaps?.MinDistanceBetweenCars ?? 0f,
                    gaps?.MaxDistanceBetweenCars ?? 0f
                )
            );
            // The routine has been started in both cases, but PlaceVehicles receives it only for
            // qualifying.
            raceMode.PlaceVehicles(isQualifying ? placement : null);
            return;
        }
        if (Segment != SegmentType.RaceStart)
            Logger.LogError(nameof(KivoSandboxBackboneRules), $"Segment type not managed : {Segment}");
        // List order becomes grid order: the racer at index 0 gets rank 0, the next one rank 1.
        // The ranks are registered before the spawning routine starts.
        for (int i = 0; i < raceMode.Racers.Count; i++)
            placer.AddRacerInitialRank(raceMode.Racers[i], i);
        raceMode.PlaceVehicles(RoutineManager.Start(placer.SpawnRacersFromStartingLocationsRoutine()));
    }

    public void OnSequenceChanged(SandboxRaceMode raceMode, ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        if (eventType != Sequencer.SequenceEventType.Started)
            return;
        if (sequence is IIntroSequence && raceMode.RollingStartEnabled)
            BeginRolling(raceMode);
        if (sequence is not IRunSequence)
            return;
        raceMode.BeginRace();
        // In qualifying the drivers get no common zero time here, and their rolling starts end one
        // by one in OnStartLineCrossed.
        if (Segment == SegmentType.Qualifying)
            return;
        // The main racer's simulation clock sets the zero time for the whole field, so that race
        // times are comparable. If that clock shows 12.5, all racers with a progression get 12.5;
        // if the main racer has no dynamics, they get 0.
        float start = raceMode.MainRacer?.Actor is { HasDynamics: true } main ? main.Dynamics.Time : 0f;
        foreach (Racer racer in raceMode.Racers)
            racer.Progression?.SetRaceZeroTime(start);
        if (raceMode.RollingStartEnabled)
            raceMode.AiManager?.RaiseEvent((int)IAiManager.EventType.RollingStartEnd, null);
    }

    public void OnRetry(SandboxRaceMode raceMode) => raceMode.Retry();

    public void OnQuit(SandboxRaceMode raceMode)
    {
        RacerProgression.StartLineCrossedEvent -= OnStartLineCrossed;
        DynamicsManager vehicles = DynamicsManager.Instance;
        vehicles.BehaviourAnalyzerType = null;
        vehicles.StartContextType = null;
        GameManager.Instance.PopToSpecificMode(SceneNames.MainMenu, GameManager.DunvikGameModes.MainMenu);
    }

    private static void InitSegment(SandboxRaceMode raceMode, SegmentType segment)
    {
        // For these two segments the collision, rolling start and mini-game settings stay as they
        // are.
        if (segment is SegmentType.PitStop or SegmentType.RaceFinish)
            return;
        if (segment is not (SegmentType.Qualifying or SegmentType.RaceStart or SegmentType.Overtaking))
            Logger.LogWarning(nameof(KivoSandboxBackboneRules), "No segment was selected, use Race Start segment as default.");
        // Qualifying gives a rolling start without collisions, Overtaking a rolling start with
        // them. RaceStart and unknown segments give a standing start with collisions and the start
        // mini-game.
        bool isRolling = segment is SegmentType.Qualifying or SegmentType.Overtaking;
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = segment != SegmentType.Qualifying;
        raceMode.SetRollingStartEnabled(isRolling);
        raceMode.SetStartMiniGameEnabled(!isRolling);
    }

    /// <summary>Returns the positions of the rolling start and the start line, from 0 to 1, and the length of a lap in metres.</summary>
    private static (float RollingStartTime, float StartTime, float Length)? FindCourse(SandboxRaceMode raceMode)
    {
        if (
            raceMode.GetRace() is not KivoRace race
            || DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()?.FindTrack(race.TrackUID) is not KivoTrack track
        )
            return null;
        // The race's own rolling start position replaces the track's only if the override flag is
        // set. The start line is the race's first marker, or 0 if it has no markers.
        return (
            race.OverrideRollingStartTime ? race.RollingStartTime : track.RollingStartTime,
            race.MarkerTimes.FirstOrDefault(),
            track.LengthMeters
        );
    }

    private void BeginRolling(SandboxRaceMode raceMode)
    {
        if (raceMode.MainRacer?.Actor is { } player)
            player.IsAutomatic = true;
        foreach (Racer racer in raceMode.Racers)
        {
            if (racer.Actor is not { HasDynamics: true } car)
                continue;
            // A rolling start needs moving cars during the intro already, so the motion lock and
            // the simulation pause are both lifted here and not at the run sequence.
            car.IsMotionLocked = false;
            car.Dynamics.PauseSimulation(false);
        }
        raceMode.AiManager?.RaiseEvent((int)IAiManager.EventType.RollingStartBegin, null);
        // An overtaking start ends for the whole field at once, in OnSequenceChanged, and needs no
        // line crossings.
        if (Segment == SegmentType.Qualifying)
            RacerProgression.StartLineCrossedEvent += OnStartLineCrossed;
    }

    /// <summary>Ends a driver's rolling start in qualifying, when the car crosses the start line.</summary>
    private void OnStartLineCrossed(Racer racer)
    {
        // The event is static and so not tied to this race, which is why the race mode and segment
        // are checked again. Cars whose AI behaviour doesn't implement IStatesAiBehaviour are
        // ignored.
        if (
            _raceMode is { RollingStartEnabled: true }
            && Segment == SegmentType.Qualifying
            && racer.Actor is { HasDynamics: true, Dynamics.AiBehaviour: IStatesAiBehaviour behaviour }
        )
            behaviour.OnRollingStartEnd();
    }
}
