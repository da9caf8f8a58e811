/*
 * Runs the whole game and plays a race for several players on a shared screen without anyone
 * touching it. Build starts the game and leaves a Director behind, which checks the state of the
 * game in each frame and takes the next step when it is possible. It plugs in pads, starts the
 * race from the main menu, hands the players' cars to the automatic driver and, if asked, ends the
 * race early. The words in the SHARED_RACE variable control this.
 */
using System.Globalization;
using Database;
using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs;
using static GameManager;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>A race of several players on one screen, whose cars drive automatically.</summary>
public sealed class SharedRace : VisualScene
{
    /// <summary>
    /// The order of the words matters: "cup" has to come first to choose a championship, the first
    /// other word is the number of players, and an end time has to come last. "cup 3 20" gives
    /// three players and 20 seconds.
    /// </summary>
    private static string[] Options => (Environment.GetEnvironmentVariable("SHARED_RACE") ?? "4").Split(' ');

    private static readonly float? _screenshotTime = float.TryParse(Environment.GetEnvironmentVariable("SHARED_RACE_TIME"), out float time)
        ? time
        : null;

    public override string Shows => "a race of two to four players on one screen, with rivals";
    public override string Variables =>
        """
            SHARED_RACE="cup 3 20": a championship race of three players that ends after 20 seconds
            SHARED_RACE="3 alone": without rivals
            SHARED_RACE_TIME=12: time of the screenshot in seconds
            """;
    public override bool NeedsContent => true;
    public override float ScreenshotTime => _screenshotTime ?? 30f;

    public override void Build()
    {
        WholeGame.Start();
        var director = new SceneObject("Director");
        // Starting the race changes the scene, and the Director must live on to follow it.
        EngineObject.KeepAcrossScenes(director);
        director.AddComponent<Director>()._scene = this;
    }

    private sealed class Director : Component
    {
        internal SharedRace _scene = null!;
        /// <summary>
        /// Counts from the start of the race, while _totalTime counts from the first frame. Both
        /// ignore the game's time scale.
        /// </summary>
        private float _time;
        private float _totalTime;
        private bool _isChosen;
        private bool _isOver;
        /// <summary>
        /// Number of pads plugged in so far; it keeps the loop in OnFrame from adding them again in
        /// later frames.
        /// </summary>
        private int _pads;

        protected override void OnFrame()
        {
            _totalTime += Clock.UnscaledFrameTime;
            // When screenshots are saved, the screen stays covered until one second before the
            // picture, which is 29 seconds by default.
            Camera.IsScreenCovered = SceneRunner.IsSavingScreenshots && _totalTime < _scene.ScreenshotTime - 1f;
            if (!GameManager.HasInstance || GameManager.Instance.CurrentGameLoopState != GameLoopState.Running)
                return;
            int count = int.Parse(Options.First(static word => word != "cup"), CultureInfo.InvariantCulture);
            // The devices are available some frames later.
            for (; _pads < count - 1; _pads++)
                InputDriver.PlugIn(_pads + 1);
            // Minimum and maximum are equal, so exactly the wanted number of players takes part.
            InputManager.SetMinMaxActiveDevices(count, count, true);
            if (
                !_isChosen
                && InputManager.ActiveDevices.Count == count
                && GameManager.Instance.CurrentGameMode is Zorvik.Common.MainMenu.MainMenu
            )
                Choose();
            if (GameManager.Instance.CurrentGameMode is not IRaceMode { IsRaceStarted: true } race)
                return;
            // Still zero only when the race has just started, so the cars are switched over once.
            if (_time == 0f)
                foreach (Racer player in race.RetrieveRacers(ActorType.RacePlayer))
                    player.Actor!.IsAutomatic = true;
            _time += Clock.UnscaledFrameTime;
            // With a single word, that word is the number of players and not a time. A last word
            // such as "alone" isn't a number and leaves the race running.
            if (_isOver || Options.Length < 2 || !float.TryParse(Options[^1], CultureInfo.InvariantCulture, out float end))
                return;
            // Times below 5 are ignored, because in "cup 3" the last word is the number of
            // players.
            if (end < 5f || _time < end)
                return;
            // Set before the sequence is pushed, so that later frames don't finish the race again.
            _isOver = true;
            IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
            ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
            race.Sequencer!.PushSequence(finish);
        }

        private void Choose()
        {
            // The menu can stay the current mode for some frames after the push; this keeps the
            // race from being started twice.
            _isChosen = true;
            var models = DatabaseManager.Instance.GetCatalog<Catalog>()!;
            // Each player gets a different car, counted back from the end of the catalog in steps
            // of three: with 20 models, numbers 18, 15, 12 and 9. Four players need at least 11
            // models.
            var data = new MainMenuData
            {
                PlayerInformations =
                [
                    .. InputManager.ActiveDevices.Select(
                        (device, i) =>
                            new MainMenuData.PlayerInformationsContainer
                            {
                                _inputdevice = device,
                                _vehicleProfile = models.Models.ElementAt(models.Models.Count() - 2 - i * 3).CreateDefaultProfile(false),
                            }
                    ),
                ],
            };
            KivoRacesCatalog races = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
            KivoTrack track = races.FindTrack("Larkmoor")!;
            // The race's data comes from the track's single-race entry, although the mode started
            // below is Derby. First throws if the track has no such entry.
            KivoRace race = races.Races.Values.First(race => race.TrackUID == track.UniqueID && race.GameMode == DunvikGameModes.Single);
            // "cup" counts only as the first word, "alone" in any place. Without a difficulty
            // there are no rivals.
            GameManager.Instance.PushGameMode(
                track.LevelName,
                DunvikGameModes.Derby,
                new RaceModeData(
                    null,
                    race,
                    Options[0] == "cup" ? RaceModeModifier.LocalMultiplayerChampionship : RaceModeModifier.LocalMultiplayerArcade,
                    RaceDataPresets.Default,
                    RaceModeData.NoWearDownPerBlock,
                    new RaceSettingsOverride(2, true, false, Options.Contains("alone") ? null : GameDifficulty.Medium),
                    data,
                    data.MakePlayerVehicles()
                )
            );
        }
    }
}
