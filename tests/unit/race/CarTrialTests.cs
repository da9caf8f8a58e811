/*
 * Starts the whole game and drives real cars in test drives, time attacks and sandbox sessions.
 * FindRace launches the game and picks a race, and the test then waits for the mode it started,
 * because loading takes many frames. Cars are driven by giving their dynamics an input source,
 * which a LineDriver has to refresh while the test waits. Races are ended by pushing the finish
 * sequence or, in the sandbox, by a rule object, so no test has to drive a full race.
 */
using System.Globalization;
using System.Text;
using Database;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Race;
using Zorvik.Race.Sandbox;
using Zorvik.Race.UI;
using Zorvik.Tests.Game;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Race;

/// <summary>Races that aren't started from the menu of races.</summary>
public sealed class CarTrialTests : ShippedGameTest
{
    [Fact]
    public void TestDriveHasOneCarAndCanBeRewound()
    {
        KivoRace race = FindRace();
        TestDriveHelper.LaunchTestDrive(new VehicleProfileGeneratorSettings().GenerateProfile()!, race);
        AwaitMode(DunvikGameModes.TimeAttack);
        var mode = (IRaceMode)Manager.CurrentGameMode!;
        Assert.Equal(RaceData.RaceModeModifier.TestDrive, mode.RaceModeData!.Modifier);
        // Conditions are evaluated against the race that is running, so they are only meaningful
        // once the mode has started.
        var isTrial = new RaceCondition
        {
            _validationType = RaceCondition.ValidationType.CurrentRaceModifier,
            _raceModeModifier = RaceData.RaceModeModifier.TestDrive,
        };
        Assert.True(isTrial.Evaluate() && new RaceCondition { _raceModeType = RaceModeType.TimeAttack }.Evaluate());
        Assert.False(new RaceCondition { _raceModeType = RaceModeType.Single }.Evaluate());
        Assert.True(mode.RaceModeData.GetParameterState(RaceData.RaceModeDataParameters.PracticeMode | RaceData.RaceDataPresets.Default));
        Racer driver = Assert.Single(mode.Racers);
        var line = new LineDriver((CarDynamics)driver.Actor!.Dynamics);
        driver.Actor.Dynamics.Inputs = line;
        // The driver computes its inputs only when asked, so they are refreshed with each check.
        // The car needs some speed so that there is a movement to rewind.
        Await(
            () =>
            {
                line.UpdateInputs();
                return driver.Actor.Dynamics.LongitudinalVelocity > 20f;
            },
            "a fast car"
        );

        Rewind rewind = mode.SceneObject.AddComponent<Rewind>();
        // The race ignores a rewind component that is added after the start. The test handles the event instead.
        rewind.RewindStartEndEvent += static (started, _, _) =>
        {
            // The event is raised at the start and at the end of a rewind. Only the end has to be
            // passed on, first as ending and then as ended.
            if (started)
                return;
            VehicleManager.Instance.OnRewindEnding();
            VehicleManager.Instance.OnRewindEnded();
        };
        rewind.StartRewind();
        Assert.True(VehicleManager.Instance.IsRewinding);
        // The vehicles switch to rewinding at once, but the component does so only after its panel
        // is ready.
        Await(() => rewind.IsRewinding, "the panel");
        Assert.True(rewind.RewindUI!.ContainedMenu!.Slider.SceneObject.ActiveInHierarchy);
        rewind.CancelRewind();
        Await(() => !rewind.IsActive, "the race");
        Assert.False(VehicleManager.Instance.IsRewinding);
        float speed = driver.Actor.Dynamics.LongitudinalVelocity;
        StepFrames(60);
        // The car must keep accelerating with its last inputs after the rewind. The upper bound
        // catches a speed that has become absurd.
        Assert.InRange(driver.Actor.Dynamics.LongitudinalVelocity, speed + 1f, 100f);
    }

    /// <summary>In the second run, a ghost repeats the first run, and checkpoints show the time difference.</summary>
    [Fact]
    public void TimeAttackComparesWithTheGhostOfTheBestRun()
    {
        KivoRace race = FindRace();
        TestDriveHelper.LaunchTestDrive(new VehicleProfileGeneratorSettings().GenerateProfile()!, race);
        AwaitMode(DunvikGameModes.TimeAttack);
        var mode = (TimeAttackMode)Manager.CurrentGameMode!;
        UICheckpoint checkpoint = Scenes.FindComponent<UICheckpoint>()!;
        TimeAttackModeUI result = Scenes.FindComponent<TimeAttackModeUI>()!;
        var car = (CarDynamics)mode.MainRacer!.Actor!.Dynamics;
        // The first run is driven at a lower speed, so that the second, at full speed, is certain
        // to get ahead of the ghost.
        var line = new LineDriver(car) { SpeedShare = 0.7f };
        Drive(() => checkpoint._deltaTime.Text.Length > 0);
        // There is no run to compare with yet, so the text has no sign.
        Assert.Matches(@"^\d\d:\d\d\.\d\d$", checkpoint._deltaTime.Text);

        var finish = (IFinishSequence)mode.GetSequence(RaceModeSequence.Finish)!;
        finish.Initialize(FinishState.RaceComplete);
        // Ends the run early. The sequence must know its finish state before it is pushed.
        mode.Sequencer!.PushSequence((ISequence)finish);
        Drive(() => result._screen.ActiveSelf);
        result.DriveAgain();
        // The closed screen isn't enough. The ghost starts moving with the race, so the test waits
        // for both.
        Drive(() => !result._screen.ActiveSelf && mode.IsRaceStarted);
        GhostReader ghost = Assert.Single(VehicleManager.Instance.GhostReaders);
        Assert.True(ghost.IsStarted);
        // Remembered in order to show below that the ghost really drives and doesn't just stand at
        // the start.
        Vector3 start = ghost.VehicleActor!.Transform.Position;
        line.SpeedShare = 1f;
        // A leading minus means that the player is ahead of the best run.
        Drive(() => checkpoint._deltaTime.Text.StartsWith('-'));
        Assert.Equal(checkpoint._betterTimeColor, checkpoint._background.Color);
        // The ghost is behind now. The row beside the clock shows the time difference at the last point that both cars have passed.
        UILapTimes times = Scenes.FindComponent<UILapTimes>()!;
        Assert.True(times._gapRow.ActiveSelf);
        Assert.StartsWith("-", times._gap.Text);
        // The ghost passed that point more recently than the checkpoint, so the lead there may be
        // smaller, but not larger. Seconds drops the sign, which makes both values positive.
        Assert.InRange(Seconds(times._gap), Seconds(checkpoint._deltaTime) * 0.6f, Seconds(checkpoint._deltaTime));
        Assert.True(Vector3.Distance(start, ghost.VehicleActor.Transform.Position) > 100f);
        // The ghost's name is above its car, where long names are cut short.
        Assert.StartsWith(ghost.VehicleActor.GetComponent<UINickNameDisplay>()!.Text!.Text.TrimEnd('.'), ghost.Nickname);
        // Two empty texts would also pass the comparison above.
        Assert.NotEmpty(ghost.Nickname);

        // Takes the part after the last colon, so "-00:01.25" gives 1.25. Minutes are dropped, so
        // this works only for differences below a minute.
        static float Seconds(Label label) => float.Parse(label.Text.Split('-', ':')[^1], CultureInfo.InvariantCulture);

        // Waits for a condition and drives the car meanwhile. Before the start and between the
        // runs it only checks the condition.
        void Drive(Func<bool> until) =>
            Await(
                () =>
                {
                    if (!mode.IsRaceStarted)
                        return until();
                    // Set again at each check, so that the driver is also in control after the
                    // restart.
                    car.Inputs = line;
                    line.UpdateInputs();
                    return until();
                },
                "the next moment"
            );
    }

    /// <summary>The next drive shows a ghost of the stored best run. A file that was cut in half isn't used.</summary>
    [Fact]
    public void BestRunIsStoredAndReturnsAsGhost()
    {
        TimeAttackMode mode = StartSoloDrive("Valdoro");
        // Nothing has been stored yet, so the first drive must be without a ghost.
        Assert.Empty(VehicleManager.Instance.GhostReaders);
        string login = Manager.PlayerProfile!.AuthLogin;
        mode.MainRacer!.Actor!.Dynamics.Inputs = new Zorvik.Tests.Vehicle.Driver { Throttle = 1f };
        // Gives the run some distance to record before it is ended.
        StepFrames(200);
        var finish = (IFinishSequence)mode.GetSequence(RaceModeSequence.Finish)!;
        finish.Initialize(FinishState.RaceComplete);
        mode.Sequencer!.PushSequence((ISequence)finish);
        TimeAttackModeUI result = Scenes.FindComponent<TimeAttackModeUI>()!;
        Await(() => result._screen.ActiveSelf, "the result");

        StartSoloDrive("Valdoro");
        GhostReader ghost = Assert.Single(VehicleManager.Instance.GhostReaders);
        Assert.True(ghost.IsStarted);
        string file = Assert.Single(
            Directory.GetFiles(Path.Combine(DataFolder, "VersionedFiles", "Ghosts"), "*", SearchOption.AllDirectories)
        );
        // A login is enough to use the account, so the file must not contain it.
        byte[] content = File.ReadAllBytes(file);
        // The bytes are searched in both common encodings of strings, because a binary file may
        // hold text in either. The file's path is checked too.
        Assert.False(
            Encoding.UTF8.GetString(content).Contains(login) || Encoding.Unicode.GetString(content).Contains(login) || file.Contains(login)
        );

        // The file still exists and begins correctly, so the reader has to notice that the end is
        // missing. The drive must then start without a ghost.
        File.WriteAllBytes(file, content[..(content.Length / 2)]);
        StartSoloDrive("Valdoro");
        Assert.Empty(VehicleManager.Instance.GhostReaders);
    }

    /// <summary>A session of two races, with the main menu between them.</summary>
    [Fact]
    public void SandboxSessionRunsItsRacesOneAfterAnother()
    {
        var rules = DataAsset.Create<StandingCar>();
        var sessions = DataAsset.Create<SandboxSessionsContainer>();
        // The disabled session must be skipped. Only the second one names a race.
        sessions._sessions = [new SandboxSession { Enabled = false }, new SandboxSession { RaceId = FindRace().UniqueID }];
        sessions._vehiclesPlacer = rules;
        sessions._gameModeQuitListener = rules;
        sessions._gameModeSequenceChangedListener = rules;
        // The same object hears about the session start and each race end, and is also asked
        // whether the session is over. It must therefore be in all three lists.
        var repeat = DataAsset.Create<RepeatSandboxRace>();
        sessions._raceEndConditions = [rules];
        sessions._raceEndListeners = [repeat, rules];
        sessions._sessionStartListeners = [repeat, rules];
        sessions._sessionEndConditions = [repeat];
        var sequence = DataAsset.Create<SandboxSequence>();
        sequence._sessionsContainers = [sessions];
        var player = DataAsset.Create<SandboxPlayer>();
        player._sequences = [sequence];
        player._playSingleSession = true;
        player.StartSandboxRaceMode();
        Await(() => !player.IsRunning, "the end of the session");
        // One session start and the steps 0 and 1 show that the enabled session ran exactly two
        // races.
        Assert.Equal(["session", "0", "1"], rules.Received);
    }

    /// <summary>
    /// Launches the game and waits for the main menu before it asks for the catalogue. It returns
    /// the first race on the track and throws if there is none.
    /// </summary>
    private KivoRace FindRace()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        KivoTrack track = catalog.FindTrack("PortLanterne")!;
        return catalog.Races.Values.First(race => race.TrackUID == track.UniqueID);
    }

    /// <summary>
    /// Fills every role that a sandbox session needs, with cars that are never driven. A race
    /// counts as finished as soon as it has started, and the calls are recorded in order.
    /// </summary>
    private sealed class StandingCar
        : DataAsset,
            ISandboxVehiclesPlacer,
            ISandboxModeQuitListener,
            ISandboxRaceFinishCondition,
            ISandboxRaceEndListener,
            ISandboxSessionStartListener,
            ISandboxModeSequenceChangedListener
    {
        public List<string> Received { get; } = [];

        public void PlaceVehiclesOnGrid(SandboxRaceMode raceMode, int seed) =>
            raceMode.PlaceVehicles(RoutineManager.Start(raceMode.StartingPlacer!.SpawnRacersFromStartingLocationsRoutine()));

        public void OnSequenceChanged(SandboxRaceMode raceMode, ISequence sequence, Sequencer.SequenceEventType eventType)
        {
            // The race has to be begun here. Otherwise IsRaceStarted would stay false and the race
            // would never count as finished.
            if (sequence is IRunSequence && eventType == Sequencer.SequenceEventType.Started)
                raceMode.BeginRace();
        }

        /// <summary>
        /// Goes back to the main menu, from which the next race of the session is started.
        /// </summary>
        public void OnQuit(SandboxRaceMode raceMode) =>
            GameManager.Instance.PopToSpecificMode(SceneNames.MainMenu, DunvikGameModes.MainMenu);

        public bool IsRaceFinished(SandboxRaceMode raceMode) => raceMode.IsRaceStarted;

        public void OnRaceEnded(SandboxRaceMode raceMode, int sessionStep) => Received.Add($"{sessionStep}");

        public void OnSessionStarted(SandboxRaceMode raceMode) => Received.Add("session");
    }
}
