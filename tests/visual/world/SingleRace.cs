using Database;
using RaceData;
using Vehicle;
using Zorvik.Driving;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Single.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.Race;
using Zorvik.Race.Sandbox;
using Zorvik.Tests;
using Zorvik.TrackNetwork;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;
using static GameManager;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>The whole game, which starts a race automatically.</summary>
public class SingleRace : VisualScene
{
    private const string Script = "SINGLE_RACE";

    /// <summary>When screenshots are saved, drawing starts this many seconds before the final one. Skipping earlier frames saves time.</summary>
    private const float DrawnSeconds = 1f;

    /// <summary>During these last seconds before the final screenshot, a session's result stays open.</summary>
    private const float ReadingSeconds = 30f;

    private string[] _script = [];
    private LineDriver? _driver;

    private static readonly float? _screenshotTime = float.TryParse(Environment.GetEnvironmentVariable("SINGLE_RACE_TIME"), out float time)
        ? time
        : null;

    public override string Shows => "an automatic single race from the grid, with the game's display and cameras";
    public override string Variables =>
        """
            SINGLE_RACE="Valdoro/1/Evening 12:v 20:r": circuit, laps and time of day, then actions with their times in seconds; PortLanterne also has "night"
                v, r, t   next view, look back, film from beside the track
                p, a, q   pause, restart, quit
                e, g      finish the race, give up
                z, o, u   rewind, autopilot, throw the other cars up
                b, c      break the front wing, show that collisions are off in a duel
                d, w, n   next state of DRS, wrong-way warning, all messages
                f, h, s   touch the screen, list the playing sounds, save a screenshot
            SINGLE_RACE=alone/Valdoro/1: a test drive without rivals; also "duel", and "sandbox", which measures AI drivers
            SINGLE_RACE=prix: a grand prix, session by session; prix/1 has one lap each
            SINGLE_RACE="menu 4:Garage 6:Take_this_car": stays in the menu and presses the buttons with these texts
            SINGLE_RACE_TIME=60: time of the screenshot in seconds
            SINGLE_RACE_PICTURES=FOLDER: the folder for screenshots with "s"
            SINGLE_RACE_CAR=5: index of the player's car in the catalog
            SINGLE_RACE_RIVALS=3: number of rivals
            SINGLE_RACE_SEGMENT=Qualifying: or Overtaking
            """;
    public override bool NeedsContent => true;
    public override float ScreenshotTime => _screenshotTime ?? 30f;

    /// <summary>The script that is used if the environment variable SINGLE_RACE isn't set.</summary>
    protected virtual string DefaultScript => "Larkmoor";

    public override void Build()
    {
        _script = (Environment.GetEnvironmentVariable(Script) ?? DefaultScript).Split(' ');
        WholeGame.Start();
        var director = new SceneObject("Director");
        Engine.EngineObject.KeepAcrossScenes(director);
        director.AddComponent<Director>()._scene = this;
    }

    /// <summary>Takes control of the player's car, once the race has started.</summary>
    protected virtual void TakeControl(CarDynamics car)
    {
        _driver = new LineDriver(car);
        car.Inputs = _driver;
    }

    /// <summary>Called every frame while the car is driven.</summary>
    protected virtual void Watch(CarDynamics car) => _driver?.UpdateInputs();

    private sealed class Director : Component
    {
        internal SingleRace _scene = null!;
        private bool _isDriven;
        private float _time;
        private float _totalTime;
        private int _next = 1;
        private bool _isChosen;
        private bool _isFound;

        private string[] _orders => _scene._script;
        private static GameManager Game => GameManager.Instance;
        private static readonly string? _screenshotFolder = Environment.GetEnvironmentVariable("SINGLE_RACE_PICTURES");

        /// <summary>Whether a screenshot follows soon. Reflections and effects need some frames before it.</summary>
        private bool IsScreenshotNear =>
            _orders.Any(order =>
                order.EndsWith(":s", StringComparison.Ordinal)
                && int.Parse(order[..^2], System.Globalization.CultureInfo.InvariantCulture) - _time is > -0.1f and < 0.4f
            );

        protected override void OnFrame()
        {
            _totalTime += Clock.UnscaledFrameTime;
            // Draw the frames even if the game is paused, because the last screenshot may show the pause menu.
            if (_totalTime >= _scene.ScreenshotTime - DrawnSeconds)
                Camera.IsScreenCovered = false;
            if (!GameManager.HasInstance || Game.CurrentGameLoopState != GameLoopState.Running)
                return;
            if (!_isChosen && Game.CurrentGameMode is Zorvik.Common.MainMenu.MainMenu)
                Choose();
            if (_isChosen && _orders[0] == "menu")
                Press();
            if (_isChosen && Game.CurrentGameMode is Zorvik.Common.MainMenu.MainMenu)
                NextSession.PressNext();
            if (_orders[0] == "duel" && !_isFound && MatchMaker.Instance.Status == MatchMakerStatus.Found)
            {
                _isFound = true;
                MainMenuRaceSelector.Instance.StartDuelMode(MatchMaker.Instance.RaceUID);
            }
            if (Game.CurrentGameMode is not IRaceMode { MainRacer.Actor.Dynamics: CarDynamics car } race)
                return;
            _time += Clock.UnscaledFrameTime;
            Camera.IsScreenCovered =
                SceneRunner.IsSavingScreenshots && _totalTime < _scene.ScreenshotTime - DrawnSeconds && !IsScreenshotNear;
            if (race.IsRaceStarted && !_isDriven)
            {
                _isDriven = true;
                _scene.TakeControl(car);
            }
            if (_isDriven)
                _scene.Watch(car);
            if (race is GrandPrixRaceMode { IsFinished: true } session && _isChosen)
                Continue(session);
            if (_next >= _orders.Length || !_orders[_next].StartsWith($"{(int)_time}:"))
                return;
            Execute(_orders[_next++][^1], race, car);
        }

        /// <param name="order">A letter that <see cref="Variables"/> explains.</param>
        private void Execute(char order, IRaceMode race, CarDynamics car)
        {
            switch (order)
            {
                case 's':
                    File.WriteAllBytes(
                        Path.Combine(_screenshotFolder ?? ".", $"{_orders[0].Replace('/', '-')}-{(int)_time}.png"),
                        Screen.Capture().EncodePng()
                    );
                    break;
                case 'h':
                    PrintSounds(car);
                    break;
                case 'd':
                    ShowNextDrag(Display(race).SpecialCommand!, race.MainRacer!.Actor!);
                    break;
                case 'w':
                    Display(race).GetComponentInChildren<UIWrongWay>(includeInactive: true)!.OnWrongWay(true);
                    break;
                case 'n':
                    ShowAllMessages(Display(race));
                    break;
                case 'v':
                    race.MainRacer!.View!.ChangeCamera();
                    break;
                case 'r':
                    race.MainRacer!.View!.ToggleRearCamera();
                    break;
                case 'p':
                    Game.PauseGame();
                    break;
                case 'z':
                    race.MainRacer!.View!.RaceHud!.StartRewind();
                    break;
                case 'a':
                    race.OnRetry();
                    break;
                case 'q':
                    race.OnQuit();
                    break;
                case 'f':
                    InputDriver.PutFinger(3, new Vector2(Screen.Width * 0.1f, Screen.Height * 0.45f));
                    break;
                case 't':
                    TracksideFilm.Start();
                    break;
                case 'e':
                    End(race, FinishState.RaceComplete);
                    break;
                case 'c':
                    (race as DuelRaceMode)?.OnIgnoreCollisionsStateChanged(true, null!, null!);
                    break;
                case 'g':
                    End(race, FinishState.PlayerGaveUp);
                    break;
                case 'b':
                    Break(race.MainRacer!.Actor!);
                    break;
                case 'o':
                    (race as IKivoRaceMode)?.ToggleAutoPilot();
                    break;
                case 'u':
                    (race as IKivoRaceMode)?.Pow();
                    break;
            }
        }

        private void PrintSounds(CarDynamics car)
        {
            Console.WriteLine($"{_time:0}s {car.LongitudinalVelocity * 3.6f:0} km/h, {car.Engine.Rpm:0} rpm:");
            IEnumerable<SoundSource> sources = Scenes.FindComponents<SoundSource>();
            foreach (SoundSource source in sources.Where(static source => source.IsPlaying && source.Volume > 0f))
                Console.WriteLine($"    {source.Name} ({source.Clip?.Name}) volume {source.Volume:0.00} pitch {source.Pitch:0.00}");
        }

        private static UIKivoHUD Display(IRaceMode race) => (UIKivoHUD)race.MainRacer!.View!.RaceHud!.SpecializedHud!;

        /// <summary>Shows the next state of DRS: the zone ahead, available, open.</summary>
        private static void ShowNextDrag(UIKivoSpecialCommand command, Actor player)
        {
            if (command.IsDRSAvailable)
                command.EngageDRS();
            else if (command._drsWaitingGo!.ActiveSelf)
                command.ShowAvailableDRS();
            else
            {
                command.ShowWaitingDRS(player);
                command._drsWaitingGoFill!.FillAmount = 0.6f;
            }
        }

        private static void ShowAllMessages(UIKivoHUD display)
        {
            var messages = display.GetComponentInChildren<HUDMessagesManager>(includeInactive: true)!;
            foreach (HUDMessageType type in Enum.GetValues<HUDMessageType>())
                messages.ShowMessage(type);
            display.GetComponentInChildren<UIEnginePenalty>(includeInactive: true)!.StartEnginePenalty();
        }

        /// <summary>Breaks a part of the front bumper and brakes the car, as after a crash.</summary>
        private static void Break(Actor player)
        {
            player.VehicleFx!.TryBreakFrontBumperPart(player.Dynamics.DamageablePartDynamicsByColliders!.Values.Last());
            player.Dynamics.IsBrakingControlForced = true;
        }

        /// <summary>Ends the race as if the player had finished it or given up.</summary>
        private static void End(IRaceMode race, FinishState state)
        {
            IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
            ((IFinishSequence)finish).Initialize(state);
            race.Sequencer!.PushSequence(finish);
        }

        private static QuorProfile.QuorVehicleProfile MakeCar()
        {
            var wish = new VehicleProfileGeneratorSettings();
            if (!int.TryParse(Environment.GetEnvironmentVariable("SINGLE_RACE_CAR"), out int car))
                return wish.GenerateProfile()!;
            wish._vehicleDescriptionChoice = DescriptionChoiceType.SpecificModel;
            wish._specificVehicle = DatabaseManager.Instance.GetCatalog<Catalog>()!.Models.ElementAt(car).UniqueID;
            return wish.GenerateRandomProfile()!;
        }

        private void ChooseGrandPrix()
        {
            var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
            if (_orders[0].EndsWith("/1", StringComparison.Ordinal))
                foreach (GPEventSessionDescription session in catalog.GPEventSessions.Values)
                    session._lapCount = 1;
            Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Single);
            Scenes.FindComponent<SinglePlayerMenuPanel>()!.RaceGrandPrix();
        }

        /// <summary>Continues with the next session, unless the screenshot should show this result.</summary>
        private void Continue(GrandPrixRaceMode session)
        {
            if (SceneRunner.IsSavingScreenshots && _totalTime > _scene.ScreenshotTime - ReadingSeconds)
                return;
            _isChosen = false;
            session.OnQuit();
        }

        /// <summary>Presses the next button or tab of the script when its time has come. Waits if the button or tab doesn't exist yet.</summary>
        private void Press()
        {
            Camera.IsScreenCovered = SceneRunner.IsSavingScreenshots && _totalTime < _scene.ScreenshotTime - 1f;
            _time += Clock.UnscaledFrameTime;
            if (_next >= _orders.Length || _orders[_next].Split(':') is not [var second, var name] || _time < float.Parse(second))
                return;
            name = name.Replace('_', ' ');
            Selectable? selectable = Scenes
                .FindComponents<Selectable>()
                .FirstOrDefault(control =>
                    control.Name == name || control.GetComponentsInChildren<Label>().Any(label => label.Text == name)
                );
            if (selectable is null)
                return;
            UiEvents.Execute(selectable.SceneObject, new EventData(EventSystem.Current), UiEvents.Submit);
            _next++;
        }

        private void Choose()
        {
            _isChosen = true;
            _isDriven = false;
            if (Environment.GetEnvironmentVariable("LOOK_LANGUAGE") is { } language)
                LanguageManager.Instance.ChangeLanguage(language, save: false);
            if (_orders[0] == "menu")
                return;
            if (_orders[0] == "sandbox")
            {
                Resources.Load<SandboxPlayer>(SandboxStarter.DefaultPlayerPath)!.StartSandboxRaceMode();
                return;
            }
            if (_orders[0] == "duel")
            {
                MatchMaker.Instance.SearchOpponent();
                return;
            }
            if (_orders[0].StartsWith("prix", StringComparison.Ordinal))
            {
                ChooseGrandPrix();
                return;
            }
            string[] wish = _orders[0].Split('/');
            bool isAlone = wish[0] == "alone";
            if (isAlone)
                wish = wish[1..];
            var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
            KivoTrack track = catalog.FindTrack(wish[0])!;
            KivoRace race = catalog.Races.Values.First(race => race.TrackUID == track.UniqueID && race.GameMode == DunvikGameModes.Single);
            if (wish.Length > 1)
                race.LapCount = int.Parse(wish[1], System.Globalization.CultureInfo.InvariantCulture);
            if (int.TryParse(Environment.GetEnvironmentVariable("SINGLE_RACE_RIVALS"), out int rivals))
                race._SetOpponentCount(rivals);
            if (wish.Length > 2 && Enum.TryParse(wish[2], out ClimateDayTimes time))
            {
                race.ClimateSettings!.Morning = time is ClimateDayTimes.Morning;
                race.ClimateSettings.Midday = time is ClimateDayTimes.Midday;
                race.ClimateSettings.Evening = time is ClimateDayTimes.Evening;
            }
            else if (wish.Length > 2)
                race._weather = KivoWeather.HalloweenEvent;
            if (isAlone)
            {
                TestDriveHelper.LaunchTestDrive(MakeCar(), race);
                return;
            }
            Enum.TryParse(Environment.GetEnvironmentVariable("SINGLE_RACE_SEGMENT") ?? $"{SegmentType.RaceStart}", out SegmentType segment);
            Game.PushGameMode(
                track.LevelName,
                DunvikGameModes.Single,
                new RaceModeData(null, race, segmentType: segment, playerVehicles: new PlayerVehicleData(MakeCar()))
            );
        }
    }
}
