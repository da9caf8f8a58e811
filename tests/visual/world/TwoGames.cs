/*
 * Runs the same scene in two processes, whose roles depend on whether an invitation is in the
 * environment. The host creates the services and a server, then starts the guest, which connects
 * through that invitation. In both, a Director survives the scene changes and polls the game in
 * each frame: it searches for a duel, drives the car and writes observations. The processes
 * exchange these through files that share one base path, and the host compares them and prints the
 * outcome. When the host's game loop ends, it stops the guest before it takes down the services.
 */
using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Text.Json.Nodes;
using Database;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Series;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.Vehicle;
using static GameManager;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>
/// Starts two whole games on this machine, which race a duel automatically. Afterwards, the scene prints how well both games agreed.
/// </summary>
public sealed class TwoGames : VisualScene
{
    // Environment variables of the second game: the invitation to join, and the file for its observations.
    private const string Invitation = "TWO_GAMES_JOIN";
    /// <summary>
    /// The value is a base path: the guest writes the positions it sees to this very file, and each
    /// game adds its milestones to a file with its side as the extension.
    /// </summary>
    private const string Notes = "TWO_GAMES_NOTES";

    /// <summary>
    /// Null in the host, which sets it only for the process it starts. The guest inherits the other
    /// variables, so both games see the same options.
    /// </summary>
    private static readonly string? _invitation = Environment.GetEnvironmentVariable(Invitation);

    private static readonly string? _screenshotFolder = Environment.GetEnvironmentVariable("TWO_GAMES_PICTURES");

    private static readonly string? _circuit = Environment.GetEnvironmentVariable("TWO_GAMES_CIRCUIT");

    private static readonly string? _wreck = Environment.GetEnvironmentVariable("TWO_GAMES_WRECK");

    private static readonly string? _break = Environment.GetEnvironmentVariable("TWO_GAMES_BREAK");

    /// <summary>
    /// Exists only in a guest that has connection breaks to perform, so it also decides whether
    /// BreakLine runs.
    /// </summary>
    private static BreakableProxy? _line;

    /// <summary>
    /// The guest gets the path from its environment, whereas the host replaces this value in Host.
    /// </summary>
    private static string _notes = Environment.GetEnvironmentVariable(Notes) ?? "";

    public override string Shows => "a duel between two games on this machine, and how well they agree";
    public override string Variables =>
        """
            TWO_GAMES_PICTURES=FOLDER: both games save screenshots there, race one lap and exit
            TWO_GAMES_LINE=25: latency to the services in milliseconds, with 1% packet loss
            TWO_GAMES_CIRCUIT=Skarfjall: a circuit that both games have to download
            TWO_GAMES_WRECK=20: seconds after the start at which the guest's car loses a wheel
            TWO_GAMES_BREAK=30:0.5: interrupts the guest's connection 30 seconds after both games have agreed on the start, for 0.5 seconds. Separate several with commas. The lights go out after 8 seconds
            """;
    public override bool NeedsContent => true;

    public override void Build()
    {
        Learner.SkipTermsAndTutorials();
        // Without this, a circuit from an earlier run could be used and the download wouldn't be
        // tested.
        if (_circuit is not null)
            Downloaded.ClearCache();
        // This must come before the slow line, which wraps the connector that Host or Join has
        // just assigned.
        Action end = _invitation is null ? Host() : Join(_invitation);
        if (Environment.GetEnvironmentVariable("TWO_GAMES_LINE") is { } milliseconds)
        {
            // The latency is passed in seconds, so 25 becomes 0.025, and 0.01 is the loss of 1%.
            BackendRTComponent.DuelConnector = new SlowLine(
                BackendRTComponent.DuelConnector!,
                double.Parse(milliseconds, CultureInfo.InvariantCulture) / 1000.0,
                0.01
            );
        }
        GameLoop.Ended += End;
        Scenes.Load(SceneNames.PreStart);
        var director = new SceneObject("Director");
        // The director has to outlive the change from the menu to the race, because its flags and
        // recorded positions span both.
        Engine.EngineObject.KeepAcrossScenes(director);
        director.AddComponent<Director>();

        void End()
        {
            GameLoop.Ended -= End;
            // The static connections are replaced before the role's own cleanup disposes of the
            // services behind them.
            WebTransfer.DefaultHandler = WebTransfer.CreateNetwork();
            BackendRTComponent.DuelConnector = null;
            end();
        }
    }

    /// <summary>
    /// Starts the services, then the guest, and returns the action that takes everything down. The
    /// server must run first, because the guest's environment contains its invitation.
    /// </summary>
    private static Action Host()
    {
        string data = Directory.CreateTempSubdirectory("kivo-duel-").FullName;
        _notes = Path.Combine(data, "notes");
        var rules = GameRules.Read(Device.ReadOnlyFolder);
        if (_circuit is not null)
        {
            // Single throws if the name matches no circuit, so a misspelled variable stops the
            // scene here. The resulting race is the only one in the rules, so both players get it.
            int race = SeriesIds.DuelRaces + SeriesCircuits.All.Single(static plan => plan.LevelName == _circuit).Id;
            rules = rules with { Duels = rules.Duels! with { Races = [new DuelRaces(int.MaxValue, [race])] } };
        }
        // The race is shortened for screenshots, so remove the minimum times.
        if (_screenshotFolder is not null)
            rules = rules with { Duels = rules.Duels! with { MinTimes = new Dictionary<int, MinDuelTimes>() } };
        ServiceHost host = GameServices.CreateHost(data, rules);
        var services = new GameServices(host, WebTransfer.CreateNetwork());
        // Port 0 lets the operating system choose a free port.
        OpenServer server = OpenServer.Start(host, data, port: 0);
        // The host's own game reaches the services directly through their handler, and only the
        // guest goes through the server.
        WebTransfer.DefaultHandler = services.Handler;
        BackendRTComponent.DuelConnector = services.Duels;
        // The guest runs the same program with the same arguments, without the first, which is the
        // program itself. Its data folder is separate from the host's but inside the temporary
        // folder, so it is removed with it.
        Process guest = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, [.. Environment.GetCommandLineArgs().Skip(1)])
            {
                Environment =
                {
                    [Invitation] = $"{server.Invitation}",
                    [Notes] = _notes,
                    [SceneRunner.DataVariable] = Path.Combine(data, "guest"),
                },
            }
        )!;
        // The order matters: the guest has files open in the data folder and uses the server, so
        // it must have exited first. The services are disposed before their database is read, and
        // the folder is deleted last.
        return () =>
        {
            guest.Kill();
            guest.WaitForExit();
            server.DisposeAsync().AsTask().GetAwaiter().GetResult();
            services.Dispose();
            PrintAccounts(data);
            Directory.Delete(data, recursive: true);
        };
    }

    /// <summary>Prints what the services have stored.</summary>
    private static void PrintAccounts(string data)
    {
        // Closed on return, because the caller deletes the folder with this file right afterwards.
        using var database = new BackendDatabase(Path.Combine(data, "backend.db"));
        foreach (object[] row in database.Transact(static all => all.Rows("SELECT data FROM players")))
        {
            JsonNode player = JsonNode.Parse((string)row[0])!;
            Console.WriteLine(
                $"Stored: {player["ranking"]!["matchsCount"]} duel, {player["ranking"]!["duelsWon"]} won, "
                    + $"{player["ranking"]!["cupsPoints"]} cups, {player["wallet"]!["xp"]} XP, {player["wallet"]!["resourcePoints"]} research points"
            );
        }
    }

    private static Action Join(string invitation)
    {
        if (!ServerInvitation.TryParse(invitation, out ServerInvitation? server))
            throw new InvalidOperationException("The invitation is invalid");
        // The proxy takes the server's place in the invitation, so both the web requests and the
        // duel connection below pass through it and break together.
        if (_break is not null)
            server = server with { Host = "localhost", Port = (_line = new BreakableProxy(server.Port)).Port };
        WebTransfer.DefaultHandler = new JoinedServer(
            server,
            ContentService.CreateHandler(Device.ReadOnlyFolder, WebTransfer.CreateNetwork())
        );
        BackendRTComponent.DuelConnector = new WebSocketDuels(server);
        // The guest has nothing to take down, because the host ends its process.
        return static () => { };
    }

    private sealed class Director : Component
    {
        private const int DrawnFrameInterval = 60;

        /// <summary>For this many seconds after the rival has left the race, all frames are drawn, to show the message.</summary>
        private const float SecondsToRead = 2f;

        /// <summary>
        /// Positions of the host's own car, in order of time because one is added per frame.
        /// FindPlace relies on this order.
        /// </summary>
        private readonly List<(long Time, Vector3 Place)> _way = [];
        private StreamWriter? _sightings;
        private LineDriver? _driver;
        private bool _isCut;
        private bool _isPainted;
        private bool _isSearching;
        private bool _isFound;
        private bool _isCompared;
        private bool _isOnGrid;
        private bool _isStarted;
        private bool _isAlone;
        private bool _hasResult;
        private float _alone;

        private static string Side => _invitation is null ? "host" : "guest";

        /// <summary>
        /// Works as a sequence of steps that are checked in each frame. Every step waits by
        /// returning early, and the flags keep those that may happen only once from repeating.
        /// </summary>
        protected override void OnFrame()
        {
            if (!GameManager.HasInstance || GameManager.Instance.CurrentGameLoopState != GameLoopState.Running)
                return;
            if (GameManager.Instance.CurrentGameMode is Zorvik.Common.MainMenu.MainMenu && !_isFound)
                Find();
            if (GameManager.Instance.CurrentGameMode is not DuelRaceMode { MainRacer.Actor.Dynamics: CarDynamics car } race)
                return;
            // A time of 0 counts as not yet known. This is checked before the returns below,
            // because the result may arrive when the race no longer counts as started.
            if (race.DuelRewards is { MainQuestRewardsApplied: true, PlayerChronoTicks: not 0, OpponentChronoTicks: not 0 } result)
                WriteResult(result);
            // The minimum date means that no start time has been agreed yet.
            if (!_isOnGrid && race.GetStartRaceTime() != DateTime.MinValue)
            {
                // Take this screenshot before the race. During the race, a screenshot would stop the car on the other player's screen.
                _isOnGrid = true;
                StartRoutine(SaveScreenshot("grid"));
                if (_line is not null)
                    StartRoutine(BreakLine(race.GetStartRaceTime(), _line));
            }
            // Draw the result when the player's race has ended.
            if (_isStarted && !race.IsRaceStarted)
                Camera.IsScreenCovered = false;
            if (!race.IsRaceStarted || race.RivalRacer?.Actor is not { HasDynamics: true } rival)
                return;
            // The rival has left, although the car is still there.
            if (race.ActiveRival is null && !_isAlone)
            {
                _isAlone = true;
                _alone = Clock.RealTime;
                StartRoutine(SaveScreenshot("alone"));
            }
            // Skip drawing most frames, because both games must run in real time.
            bool isRead = _isCut || (_isAlone && Clock.RealTime - _alone < SecondsToRead);
            // With a screenshot folder, the race is covered completely except during a cut, after
            // the rival has left and after the finish. Otherwise, one frame in 60 is drawn.
            Camera.IsScreenCovered =
                !race.IsFinished && !isRead && (_screenshotFolder is not null || Clock.FrameCount % DrawnFrameInterval != 0);
            if (!_isStarted)
            {
                _isStarted = true;
                // Close the menu's news, which is still open.
                FullscreenMessageManager.TryGetInstance?.CloseMessage();
                // This has to be the first line of the file, because Close reads the timestamp
                // from there.
                WriteNote($"start {Stopwatch.GetTimestamp()}");
                if (_wreck is not null && _invitation is not null)
                    StartRoutine(LoseWheel(car));
            }
            if (_driver is null)
            {
                _driver = new LineDriver(car);
                car.Inputs = _driver;
            }
            // The inputs are renewed even after the finish, so the car is still driven while the
            // results come in.
            _driver.UpdateInputs();
            if (race.IsFinished)
                CompareSightings();
            else if (_invitation is null)
                _way.Add((Stopwatch.GetTimestamp(), car.Position));
            else
                Note(rival.Dynamics.Position);
        }

        protected override void OnDestroy() => _sightings?.Dispose();

        /// <summary>Gives this game's car a livery that the rival's game should show, and searches for a rival.</summary>
        private void Find()
        {
            // The steps spread over several frames: paint the car once, wait until the profile has
            // no unsent changes, start the search once, then wait for a rival.
            KivoPlayerCustomizationProfile paint = KivoPlayerProfile.Current!.CustomizationProfile;
            if (!_isPainted)
            {
                _isPainted = true;
                // The two games choose different liveries, so a car that shows the wrong player's
                // paint is noticeable.
                PaintedLivery livery = PaintedLivery.All[_invitation is null ? 2 : 3];
                KivoPlayerVehicleCustomization look = paint.GetSelectedVehicleCustomization()!;
                look.UpdateMasterLiveryId(livery.UniqueID);
                look.SetColorsIds([.. livery.Colors]);
                paint._SetDirty();
                paint.SendChanges();
            }
            // Searching earlier could show the rival the old livery.
            if (paint.IsDirty())
                return;
            if (!_isSearching)
                Zorvik.Common.MainMenu.MainMenu.Current!.UIMainMenu!.StartDuel();
            _isSearching = true;
            if (MatchMaker.Instance.Status != MatchMakerStatus.Found)
                return;
            _isFound = true;
            StartRoutine(SaveRivalScreenshot());
            // Both games shorten the race, since the guest inherits the folder variable. Host
            // removes the minimum times for the same case.
            if (_screenshotFolder is not null)
                DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindRace(MatchMaker.Instance.RaceUID)!.LapCount = 1;
        }

        private void Note(Vector3 place)
        {
            // Each line is flushed at once, because the host reads the file while this writer is
            // still open.
            _sightings ??= new StreamWriter(_notes) { AutoFlush = true };
            // The four fields are separated by spaces and formatted without regard to the system's
            // language, as CompareSightings expects. The timestamps can be compared because both
            // processes run on one machine.
            _sightings.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Stopwatch.GetTimestamp()} {place.X} {place.Y} {place.Z}"));
        }

        private void CompareSightings()
        {
            // Only the host knows where its car really was, and one comparison is enough although
            // this is called in each frame after the finish.
            if (_isCompared || _invitation is not null)
                return;
            _isCompared = true;
            if (!File.Exists(_notes))
                return;
            // Sharing for writing is needed, because the guest may still have the file open.
            using var notes = new StreamReader(new FileStream(_notes, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            List<float> errors = [];
            // Reading ends at the end of the file or at the first line without exactly four
            // fields. Times outside the host's own recording are left out.
            while (notes.ReadLine()?.Split(' ') is [var time, var x, var y, var z])
                if (FindPlace(long.Parse(time, CultureInfo.InvariantCulture)) is { } own)
                    errors.Add((own - new Vector3(Read(x), Read(y), Read(z))).Length);
            errors.Sort();
            if (errors.Count == 0)
                return;
            // The sorted list gives both figures by index: of 200 errors, number 100 is the median
            // and number 180 the 90th percentile. An empty list has no such entries, hence the
            // return above.
            Console.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"The host's car in the guest's game was off by {errors[errors.Count / 2]:0.0} m (median), {errors[errors.Count * 9 / 10]:0.0} m (90th percentile)"
                )
            );

            static float Read(string text) => float.Parse(text, CultureInfo.InvariantCulture);
        }

        private static IEnumerator LoseWheel(CarDynamics car)
        {
            yield return new WaitSeconds(float.Parse(_wreck!, CultureInfo.InvariantCulture), real: true);
            car.TryRaiseEvent(EventType.BrokenWheel, isEventRaisedOnMainThread: true);
        }

        private IEnumerator BreakLine(DateTime start, BreakableProxy line)
        {
            // Each entry is a start and a duration. All starts count from the race's start time,
            // not from the previous cut, so "30:0.5,60:2" cuts at 30 and 60 seconds. An entry
            // whose time has passed begins at once, so they should be in ascending order.
            foreach (string cut in _break!.Split(','))
            {
                float[] seconds = [.. cut.Split(':').Select(static text => float.Parse(text, CultureInfo.InvariantCulture))];
                while (ZorvikTime.UtcNow < start.AddSeconds(seconds[0]))
                    yield return null;
                line.Break();
                // While this is set, OnFrame draws all frames.
                _isCut = true;
                StartRoutine(SaveScreenshot("cut"));
                yield return new WaitSeconds(seconds[1], real: true);
                line.Repair();
                _isCut = false;
            }
        }

        /// <summary>
        /// Close depends on the order of these lines, which is start, result, sectors and end, and
        /// on the plain line feed after each.
        /// </summary>
        private static void WriteNote(string line) => File.AppendAllText($"{_notes}.{Side}", line + "\n");

        private void WriteResult(DuelRewardsHolder result)
        {
            if (_hasResult)
                return;
            _hasResult = true;
            // Ticks last 100 nanoseconds, so 812345678 ticks become 81.235 s.
            WriteNote(
                $"result {(result.IsPlayerWinner ? "won" : "lost")} in {result.PlayerChronoTicks / 1e7:0.000} s against "
                    + $"{result.OpponentChronoTicks / 1e7:0.000} s, {result.DeltaCupsPoints} cups, {result.XP} XP"
            );
            StartRoutine(Close());
        }

        private IEnumerator Close()
        {
            yield return new WaitSeconds(8f, real: true);
            WriteNote(ReadSectors());
            yield return SaveScreenshot("end");
            // Written only after the screenshot, because the host takes this line as the sign that
            // the guest is done and may then end its process.
            WriteNote("end");
            if (_invitation is not null)
                yield break;
            // The guest's file may not exist yet or may lack its last lines, so the host checks
            // again in each frame.
            while (!File.Exists($"{_notes}.guest") || !File.ReadAllText($"{_notes}.guest").Contains("end\n"))
                yield return null;
            string[] host = File.ReadAllLines($"{_notes}.host");
            string[] guest = File.ReadAllLines($"{_notes}.guest");
            // Skipping six characters removes "start " and leaves the timestamp. The difference is
            // negative if the guest started first.
            double apart = Stopwatch
                .GetElapsedTime(
                    long.Parse(host[0][6..], CultureInfo.InvariantCulture),
                    long.Parse(guest[0][6..], CultureInfo.InvariantCulture)
                )
                .TotalMilliseconds;
            Console.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"The guest started {apart:0} ms after the host\nHost:  {host[1]}\n       {host[2]}\nGuest: {guest[1]}\n       {guest[2]}"
                )
            );
            // Without screenshots, the games stay open after the report.
            if (_screenshotFolder is not null)
                GameLoop.Quit();
        }

        /// <summary>Returns the sector times on the race display.</summary>
        private static string ReadSectors()
        {
            // The panel in use is the one that has a race mode, and it may already be hidden.
            List<UIKivoSectorPanelItem> sectors = Scenes
                .FindComponents<UIKivoSectorPanel>(includeInactive: true)
                .Find(static panel => panel.RaceMode is not null)!
                ._sectors;
            return $"sectors own{string.Concat(sectors.Select(static sector => sector._playerChronoText.Text))}, "
                + $"rival's{string.Concat(sectors.Select(static sector => sector._rivalChronoText.Text))}";
        }

        /// <summary>Saves a screenshot of the rival's car in the menu, once its livery has loaded.</summary>
        private static IEnumerator SaveRivalScreenshot()
        {
            // Also ends if there is no garage, so the screenshot doesn't wait forever for a car.
            while (Scenes.FindComponent<MatchMakerRivalGarage>() is { IsCarLoaded: false })
                yield return null;
            yield return SaveScreenshot("found");
        }

        private static IEnumerator SaveScreenshot(string name)
        {
            if (_screenshotFolder is null)
                yield break;
            // Wait until the game has faded in.
            yield return new WaitSeconds(1f, real: true);
            // Most frames of the race aren't drawn, so wait for one that is.
            do yield return WaitEndOfFrame.Instance;
            while (Camera.IsScreenCovered);
            // The side is part of the name, because both games write to the same folder.
            File.WriteAllBytes(Path.Combine(_screenshotFolder, $"{Side}-{name}.png"), Screen.Capture().EncodePng());
        }

        /// <summary>Returns the position of this game's car at the given time, or null if the recorded positions don't include that time.</summary>
        private Vector3? FindPlace(long time)
        {
            // An index of -1 means that the time is after the last record, and 0 that no record
            // precedes it. In both cases, there are no two positions to interpolate between.
            int next = _way.FindIndex(at => at.Time >= time);
            if (next <= 0)
                return null;
            (long start, Vector3 before) = _way[next - 1];
            (long end, Vector3 after) = _way[next];
            // For records at 1000 and 1200, a time of 1050 gives 0.25. The divisor can't be 0,
            // because the earlier record is before the given time and the later one isn't.
            return Vector3.Lerp(before, after, (time - start) / (float)(end - start));
        }
    }
}
