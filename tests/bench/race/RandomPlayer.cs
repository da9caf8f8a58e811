/*
 * Plays from the menu into a race and back with random choices, and steps the game loop itself, so
 * its clock counts simulated time. Play repeats the cycle: wait for the menu, measure memory, let
 * Begin start something, wait for the race and hand it to Race. Waits and key presses pass through
 * Run, which advances the clock and regularly checks the cars and the camera. Faults found here
 * are written to the log, where RecordError counts them together with the errors of the game. A
 * wait that fails sets the end time to 0, which stops further play.
 */
using System.Globalization;
using Database;
using Vehicle;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Single.UI;
using Zorvik.Race;
using Zorvik.Tests;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>Plays the game at random and records faults.</summary>
internal sealed class RandomPlayer : IDisposable
{
    /// <summary>The longest acceptable wait in seconds. Longer ones are faults.</summary>
    private const double MaxWaitSeconds = 90.0;

    /// <summary>
    /// Bounds the answers to popups, so one that keeps coming back can't hold up Begin forever.
    /// </summary>
    private const int MaxAnswers = 30;

    private static readonly Key[] _drivingKeys = [Key.W, Key.S, Key.A, Key.D, Key.F, Key.R, Key.C, Key.B, Key.E, Key.Space];

    private readonly Random _random;
    /// <summary>
    /// One entry per visit to the menu, with the number of races started by then.
    /// </summary>
    private readonly List<(int Races, long Bytes)> _memory = [];
    /// <summary>
    /// Simulated seconds, advanced only by Run.
    /// </summary>
    private double _time;
    /// <summary>
    /// On the scale of _time. Await sets it to 0 to give up.
    /// </summary>
    private double _endTime;
    /// <summary>
    /// Kept even when actions aren't printed, because the report of a fault names it.
    /// </summary>
    private string _currentAction = "";

    public RandomPlayer(int seed)
    {
        // The same seed goes to the shared generator below, so the choices made here and those
        // drawn from it both follow from one number.
        _random = new Random(seed);
        SharedRandom.Seed(seed);
        Log.Written += RecordError;
        // Changes the catalog's own entries, so a session of a grand prix takes a single lap.
        foreach (GPEventSessionDescription each in Races.GPEventSessions.Values)
            each._lapCount = 1;
    }

    /// <summary>Raised when a race has loaded.</summary>
    public event Action? RaceLoaded;

    public int Started { get; private set; }
    public int Finished { get; private set; }
    public int Faults { get; private set; }

    private static GameManager Game => GameManager.Instance;
    private static KivoRacesCatalog Races => DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
    /// <summary>
    /// Null while the game loads or a transition runs. Callers read null as "busy", not as "no
    /// game".
    /// </summary>
    private static IGameMode? Mode
    {
        get
        {
            bool isLoaded = Game.CurrentGameLoopState is GameLoopState.Running or GameLoopState.Paused;
            return isLoaded && !Transitions.TransitionManager.Instance.IsInTransition ? Game.CurrentGameMode : null;
        }
    }

    /// <summary>
    /// The argument is a point on the clock, not a duration, though both are the same on a first
    /// call. It is compared only between races, so a race under way at the end is still played out.
    /// </summary>
    public void Play(double seconds)
    {
        _endTime = seconds;
        while (_time < _endTime)
        {
            if (!Await("the menu", static () => Mode is Common.MainMenu.MainMenu))
                return;
            Measure();
            Run(1 + _random.Next(3));
            // Nothing was started, for instance because a search was cancelled, so the loop
            // returns to waiting for the menu.
            if (!Begin())
                continue;
            if (!Await("the race", static () => Mode is IRaceMode))
                return;
            Started++;
            var race = (IRaceMode)Game.CurrentGameMode!;
            LogAction($"{race.GetType().Name} {race.GetRace()?.TrackUID} {race.RaceModeData?.SegmentType}");
            RaceLoaded?.Invoke();
            Race(race);
        }
    }

    /// <summary>Plays one race and returns to the menu.</summary>
    public void PlayOnce()
    {
        int begun = Started;
        // One pass of Play takes at least 1 s, so an end 0.01 s ahead allows exactly one attempt.
        // Attempts repeat until a race has loaded. If an earlier wait failed, the end time is 0
        // and none is made.
        while (Started == begun && _endTime > 0.0)
            Play(_time + 0.01);
        Await("the menu", static () => Mode is Common.MainMenu.MainMenu);
        Run(2.0);
    }

    /// <summary>Returns the growth of memory in kB per race. Ignores the first third of the measurements, because caches still fill then.</summary>
    public double GetGrowth()
    {
        // Compares the last third with the third before it, pair by pair. With 9 entries, numbers
        // 8, 7 and 6 are set against 5, 4 and 3, and entries 0 to 2 are ignored. Fewer than three
        // entries give 0.
        int third = _memory.Count / 3;
        if (third == 0)
            return 0.0;
        double races = 0.0;
        double bytes = 0.0;
        for (int i = 0; i < third; i++)
        {
            (int Races, long Bytes) late = _memory[^(i + 1)];
            (int Races, long Bytes) early = _memory[^(i + 1 + third)];
            races += late.Races - early.Races;
            bytes += late.Bytes - early.Bytes;
        }
        return bytes / races / 1024.0;
    }

    public void Dispose() => Log.Written -= RecordError;

    private bool Begin()
    {
        // Popups cover the pages until they are answered.
        for (int i = 0; i < MaxAnswers && PopupManager.TryGetInstance is { CurrentPopupWidget: not null }; i++)
            PressSomething();
        // A random answer to a popup may itself have led out of the menu.
        if (Mode is not Common.MainMenu.MainMenu)
            return false;
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        // Of ten choices, 0 is a duel, 1 a grand prix, 2 a test drive and the other seven a single
        // race.
        int choice = _random.Next(10);
        if (choice == 0)
            return FindDuel();
        menu.OpenPage(MainMenuPage.Single);
        Run(0.5);
        if (Scenes.FindComponent<SinglePlayerMenuPanel>() is not { } page)
        {
            string? top = MenuContext.MenuContextManager.GetLastContext()?.Handler?.Name;
            MainMenuPage? chosen = MainMenuNavigator.Instance.FocusedButton?.Page;
            return Fail($"The page of single races is missing: {menu.CurrentPanel?.Name} is open, {top} on top, {chosen} chosen");
        }
        MultiStateToggleButton[] toggles = [page._tracksToggle, page._raceTypeToggle, page._difficultyToggle];
        foreach (MultiStateToggleButton toggle in toggles)
        {
            // Each toggle moves on by 0 to 3 states.
            for (int i = _random.Next(4); i > 0; i--)
                toggle.ActivateNextState(1);
        }
        page.OnCurrentLapsNumberChanged(_random.Next(2));
        Run(0.2);
        if (choice == 1)
        {
            page.RaceGrandPrix();
            // Presses on through the pages of the grand prix, at most five times, and stops as
            // soon as the menu is gone or loading has begun.
            for (int i = 0; i < 5 && Mode is Common.MainMenu.MainMenu; i++)
            {
                NextSession.PressNext();
                Run(0.5);
            }
        }
        else if (choice == 2)
        {
            KivoRace[] races = [.. Races.Races.Values.Where(static race => race.GameMode == DunvikGameModes.Single)];
            TestDriveHelper.LaunchTestDrive(new VehicleProfileGeneratorSettings().GenerateProfile()!, races[_random.Next(races.Length)]);
        }
        else
            page.OnPlayButtonClicked();
        // Only says that a start was requested. Play waits for the race itself.
        return true;
    }

    /// <summary>Searches for a rival and starts the duel, but sometimes cancels the search. Returns whether a duel was started.</summary>
    private bool FindDuel()
    {
        MatchMaker search = MatchMaker.Instance;
        search.SearchOpponent();
        // A third of the searches are cancelled after up to 1 s.
        if (_random.Next(3) == 0)
        {
            Run(_random.NextDouble());
            // A rival may have turned up during the wait, in which case the duel can still start
            // below.
            if (search.IsCancellable())
            {
                search.CancelOpponentSearch();
                Await("the end of the search", () => search.Status is not (MatchMakerStatus.Searching or MatchMakerStatus.Cancelling));
            }
        }
        else
            Await("a rival", () => search.Status != MatchMakerStatus.Searching);
        // Decides for both branches, which is why the results of the waits above aren't needed.
        if (search.Status != MatchMakerStatus.Found)
            return false;
        MainMenuRaceSelector.Instance.StartDuelMode(search.RaceUID);
        return true;
    }

    /// <summary>
    /// Acts until another mode has replaced this race. A null mode keeps the loop going, because
    /// loading or a transition may lead back to the same race.
    /// </summary>
    private void Race(IRaceMode race)
    {
        double start = _time;
        bool wasFinished = false;
        while (Mode == race || Mode is null)
        {
            // 20 simulated minutes.
            if (_time - start > 1200.0)
            {
                Fail("The race never ends");
                race.OnQuit();
                return;
            }
            if (Mode is null)
            {
                if (!Await("whatever loads", static () => Mode is not null))
                    return;
                continue;
            }
            // Counts the change to finished, not each round of the loop spent on the results.
            if (race.IsFinished && !wasFinished)
                Finished++;
            wasFinished = race.IsFinished;
            // Some requests stay open until the end of the race, so steps can't wait for requests before that.
            WebTransfers.StepsWait = race.IsFinished;
            if (Game.IsPaused() || race.IsFinished)
                PressSomething();
            else if (!race.IsRaceStarted)
                Wait(race);
            else
                Drive(race);
        }
        // In the menus, steps may wait for requests again.
        WebTransfers.StepsWait = true;
    }

    /// <summary>Acts at random during the intro of the grid and the countdown.</summary>
    private void Wait(IRaceMode race)
    {
        Run(_random.NextDouble() * 4.0);
        // Five in twelve press Escape, one each minimises, holds F or leaves, and the remaining
        // four do nothing.
        switch (_random.Next(12))
        {
            case < 5:
                Tap(Key.Escape);
                break;
            case 5:
                Minimise();
                break;
            case 6:
                Hold(Key.F, 2.0);
                break;
            case 7:
                Leave(race);
                break;
        }
    }

    private void Drive(IRaceMode race)
    {
        // In one round of four the control stays as it was, so a car taken over by DriveWildly may
        // go on without the autopilot.
        if (race.MainRacer?.Actor is { } car && _random.Next(4) != 0)
            car.IsAutomatic = true;
        Run(_random.NextDouble() * 30.0);
        // The race may have ended or been left during those up to 30 s.
        if (Mode != race || !race.IsRaceStarted)
            return;
        // 48 of the 60 numbers do nothing, so most rounds simply drive on.
        switch (_random.Next(60))
        {
            case < 4:
                Tap(Key.Escape);
                break;
            case 4:
                Minimise();
                break;
            case 5:
                Leave(race);
                break;
            case < 12:
                DriveWildly(race);
                break;
        }
    }

    private void DriveWildly(IRaceMode race)
    {
        if (race.MainRacer?.Actor is { } car)
            car.IsAutomatic = false;
        // Holds 0 to 11 keys in turn, each for up to 2 s. The autopilot stays off until a later
        // round of Drive turns it on.
        for (int i = _random.Next(12); i > 0; i--)
            Hold(_drivingKeys[_random.Next(_drivingKeys.Length)], _random.NextDouble() * 2.0);
    }

    private void Leave(IRaceMode race)
    {
        LogAction("leaves");
        // Race notices the change of mode by itself and ends its loop.
        race.OnQuit();
        Run(0.1);
    }

    private void Minimise()
    {
        LogAction("minimises");
        GameLoop.SetPaused(true);
        Run(_random.NextDouble() * 3.0);
        GameLoop.SetPaused(false);
        Run(0.5);
    }

    /// <summary>Presses a random visible button, or Escape or Return.</summary>
    private void PressSomething()
    {
        Run(0.3 + _random.NextDouble());
        // Looks only below the topmost menu context, so buttons of covered pages aren't pressed.
        SceneObject? shown = MenuContext.MenuContextManager.GetLastContext()?.Handler?.SceneObject;
        Button[] buttons = [];
        if (shown != null)
            buttons = Array.FindAll(shown.GetComponentsInChildren<Button>(), static button =>
                button.IsActiveAndEnabled && button.IsInteractable()
            );
        // Keys are the way out when there is no usable button, and one press in five otherwise.
        if (buttons.Length == 0 || _random.Next(5) == 0)
        {
            Tap(_random.Next(2) == 0 ? Key.Escape : Key.Return);
            return;
        }
        Button chosen = buttons[_random.Next(buttons.Length)];
        LogAction($"presses {chosen.GetComponentInChildren<Label>()?.Text ?? chosen.Name} of {shown!.Name}");
        Span<Vector3> corners = stackalloc Vector3[4];
        ((UiRect)chosen.Transform).GetWorldCorners(corners);
        // The mean of two opposite corners is the centre: (100, 50) and (300, 90) give (200, 70).
        Vector2 place = (corners[0] + corners[2]) * 0.5f;
        InputDriver.MoveMouse(place);
        // Lets the game see the pointer in its new place before the click.
        Run(0.05);
        InputDriver.Click(place);
        Run(0.2);
    }

    private void Tap(Key key)
    {
        LogAction($"taps {key}");
        Hold(key, 0.07);
        Run(0.3);
    }

    private void Hold(Key key, double seconds)
    {
        InputDriver.Press(key);
        Run(seconds);
        InputDriver.Release(key);
        // Lets the game see the release before the same key can go down again.
        Run(0.05);
    }

    /// <summary>
    /// Tests the condition every 0.1 s of simulated time, and at once on entry, so a condition
    /// already met costs no step. A timeout records a fault and ends Play.
    /// </summary>
    private bool Await(string what, Func<bool> isTrue)
    {
        double start = _time;
        while (!isTrue())
        {
            if (_time - start >= MaxWaitSeconds)
            {
                _endTime = 0.0;
                return Fail($"Waited in vain for {what}: {Game.CurrentGameMode} {Game.CurrentGameLoopState}");
            }
            Run(0.1);
        }
        return true;
    }

    private void Run(double seconds)
    {
        // Zero seconds run no step, and any longer time at least one.
        for (double end = _time + seconds; _time < end; _time += 1.0 / Clock.StepsPerSecond)
        {
            GameLoop.Step();
            // Sleeping and checking on each frame would slow the run, so both happen on every
            // tenth. While the game is loading the sleep is 1 ms, otherwise it only yields.
            if (Clock.FrameCount % 10 != 0)
                continue;
            // Give background threads time for files and services.
            if (!WebTransfers.StepsWait || Mode is null)
                Thread.Sleep(Mode is null ? 1 : 0);
            Check();
        }
    }

    /// <summary>Records a fault if a position, velocity or time isn't finite.</summary>
    private void Check()
    {
        if (Mode is not IRaceMode race)
            return;
        foreach (Racer racer in race.Racers)
        {
            if (racer.Actor is not { HasDynamics: true, Dynamics: { } car })
                continue;
            bool hasFiniteMotion = car.Position.IsFinite() && car.Velocity.IsFinite() && car.AngularVelocity.IsFinite();
            bool hasFiniteTime = racer.Progression is not { } progression || float.IsFinite(progression.TotalTimeInSeconds);
            // A value that stays bad is a new fault at each check, so one broken car can raise the
            // count many times.
            if (!hasFiniteMotion || !hasFiniteTime || !float.IsFinite(car.RacingLineDistance))
                Fail($"{racer.Actor.Nickname} is at {car.Position} with {car.Velocity}, {car.AngularVelocity}");
        }
        if (CameraManager.MainFrameCurrentCameraTransform is { } eye && (!eye.Position.IsFinite() || !eye.Forward.IsFinite()))
            Fail($"The camera is at {eye.Position}");
    }

    private void Measure()
    {
        // Collects garbage first, so the number shows what is still held and not what merely
        // awaits collection.
        long bytes = GC.GetTotalMemory(forceFullCollection: true);
        _memory.Add((Started, bytes));
        LogAction(
            string.Create(
                CultureInfo.InvariantCulture,
                $"in the menu: {bytes / 1048576.0:0.0} MB, {Scenes.FindComponents<Engine.Component>().Count} components"
            )
        );
    }

    /// <summary>
    /// Counting is left to RecordError, which listens to the log. The constant false lets callers
    /// report and return in one statement.
    /// </summary>
    private bool Fail(string fault)
    {
        Log.Error(fault);
        return false;
    }

    private void LogAction(string what)
    {
        _currentAction = what;
        // The presence of the variable matters, not its value, so 0 prints as well.
        if (Environment.GetEnvironmentVariable("BY_CHANCE_TOLD") is not null)
            Console.WriteLine($"  {_time / 60.0:0.00} min: {what}");
    }

    private void RecordError(string message, string stackTrace, LogLevel level)
    {
        // Lower levels, such as warnings, are no faults.
        if (level is not (LogLevel.Error or LogLevel.Exception or LogLevel.Assert))
            return;
        Faults++;
        Console.WriteLine($"  fault after {_time / 60.0:0.00} minutes ({_currentAction}): {message}\n{stackTrace}");
    }
}
