/*
 * Plays one race of the world map without a player and prints the outcome to the console. Build
 * starts the game and leaves a Guide object that survives scene changes; its routine Lead then
 * presses the same buttons a player would, waiting after each step until the next mode is open or
 * a fixed time has passed. Drive runs the race itself, and PrintLeaderboard follows only for a
 * championship. The static _isOver holds back the scene's own screenshot until Lead has finished.
 */
using System.Collections;
using System.Globalization;
using Network;
using Vehicle;
using Zorvik.Assets.Series;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Player;
using static GameManager;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>
/// Starts the complete game and drives a race from the world map automatically. Afterwards, the scene prints what the game and the services have
/// stored.
/// </summary>
public sealed class MapRace : VisualScene
{
    private static readonly string? _screenshotFolder = Environment.GetEnvironmentVariable("MAP_RACE_PICTURES");
    private static readonly bool _isDaily = Environment.GetEnvironmentVariable("MAP_RACE") == "daily";
    private static bool _isOver;

    public override string Shows => "an automatic race of the world map, with the stars, rewards and leaderboard that follow";
    public override string Variables => "MAP_RACE=daily: an event of the day\nMAP_RACE_PICTURES=FOLDER: saves screenshots there";
    public override bool NeedsContent => true;
    /// <summary>
    /// The time stays out of reach while the race runs and drops to 0 once Lead sets _isOver, so
    /// the picture is due right after the last step.
    /// </summary>
    public override float ScreenshotTime => _isOver ? 0f : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start(time: new PlayedTime());
        var guide = new SceneObject("Guide");
        Engine.EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    /// <summary>
    /// The services' clock, which follows the game time. If the race runs faster than real time, the services would otherwise reject its result.
    /// </summary>
    private sealed class PlayedTime : TimeProvider
    {
        /// <summary>
        /// Real time is read only once, here. After 90 s of unscaled game time the services see
        /// this moment plus 90 s, however long the run really took.
        /// </summary>
        private readonly DateTimeOffset _start = DateTimeOffset.UtcNow;

        public override DateTimeOffset GetUtcNow() => _start + TimeSpan.FromSeconds(Clock.UnscaledTime);
    }

    private sealed class Guide : Component
    {
        protected override void OnFirstFrame() => StartRoutine(Lead());

        private static IEnumerator Lead()
        {
            while (!WholeGame.IsOpen<Zorvik.Common.MainMenu.MainMenu>())
                yield return null;
            // The stars must be there before the map opens, because Lead picks an unlocked place
            // from it.
            if (_isDaily)
                yield return EarnStars();
            GameManager.Instance.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
            while (!WholeGame.IsOpen<Map.Map>())
                yield return null;
            yield return new WaitSeconds(3f);
            PrintState("On the map");
            yield return SaveScreenshot("map");
            // Takes the first unlocked place of the wanted type. The steps below rely on there
            // being one.
            Map.MapInfo place = Map.Map.Current!.MapInfoList.Find(static place =>
                !place.IsLocked && place.Type == (_isDaily ? Map.MapInfo.MapInfoType.DailyEvent : Map.MapInfo.MapInfoType.Championship)
            )!;
            place.DaridIcon!.ButtonPressed();
            // A championship first opens its list of races, so the second press goes to its first
            // race. A daily event has no such level, and the same place is pressed twice.
            yield return new WaitSeconds(7f);
            (_isDaily ? place : place.Childrens![0]).DaridIcon!.ButtonPressed();
            yield return new WaitSeconds(7f);
            yield return SaveScreenshot("choice");
            Map.Map.Current.ChooseRaceMenu!.ButtonGoPressed();
            while (!WholeGame.IsOpen<IRaceMode>())
                yield return null;
            var race = (IRaceMode)GameManager.Instance.CurrentGameMode!;
            yield return Drive(race);
            // Both numbers are read before OnQuit, while the race is still the current mode, and
            // are needed later for the leaderboard.
            int eventId = race.EventId;
            int raceId = race.RaceId;
            race.OnQuit();
            while (!WholeGame.IsOpen<Map.Map>())
                yield return null;
            yield return new WaitSeconds(4f);
            PrintState("Back on the map");
            // A daily event ends here without a leaderboard, so the flag must be set before the
            // routine breaks off. For a championship it stays false until the board is printed.
            _isOver = _isDaily;
            if (_isDaily)
                yield break;
            yield return PrintLeaderboard(eventId, raceId);
            _isOver = true;
        }

        /// <summary>Daily events need stars, and new players have none.</summary>
        private static IEnumerator EarnStars()
        {
            GameManager.Instance.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
            for (int i = 0; i < 3; i++)
                QuorPlayerProgressionHelper.SetRaceStars(SeriesIds.MapChampionships, SeriesIds.MapCareerRaces + i, 3);
            CareerConnection.WithCareer(static _ => { });
            // The pattern also matches null, so this waits both for the sign-in and until the nine
            // stars set above have been sent.
            while (CareerConnection.Signed is not { HasUnsentProgress: false })
                yield return null;
        }

        /// <summary>Lets an AI driver drive the whole race, and shows the result.</summary>
        private static IEnumerator Drive(IRaceMode race)
        {
            while (!race.IsRaceStarted)
                yield return null;
            yield return SaveScreenshot("start");
            race.MainRacer!.Actor!.IsAutomatic = true;
            // Don't draw most of the race.
            while (!race.IsFinished)
            {
                // Set again on every frame of the race, and taken back below so that the result is
                // visible in its screenshot.
                Camera.IsScreenCovered = true;
                yield return null;
            }
            Camera.IsScreenCovered = false;
            Console.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"Position {race.Ranking?.PlayerRank} of {race.OpponentCount + 1} in {race.RaceTime:0.0} s"
                )
            );
            yield return new WaitSeconds(4f);
            yield return SaveScreenshot("result");
        }

        private static IEnumerator PrintLeaderboard(int eventId, int raceId)
        {
            // DownloadBoard answers through the callback, which raises isAnswered; the loop below
            // turns that into a wait. A race without a board prints no rows.
            var board = new EventBoard(eventId, "", "", 300f, 0, 0f);
            bool isAnswered = false;
            board.DownloadBoard(new IBoardAsyncCallback((_, _, _, _) => isAnswered = true, null, null), isMultiplayer: false);
            while (!isAnswered)
                yield return null;
            foreach (RankField row in board.GetRaceLeaderBoard(raceId)?.RankFields ?? [])
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"Leaderboard: {row.Nickname}, {row.Value:0.0} s"));
        }

        private static void PrintState(string where) =>
            Console.WriteLine(
                $"{where}: {(CareerConnection.Signed is null ? "not " : "")}signed in, "
                    + $"{QuorPlayerProgressionHelper.GetProfile()?.Stars} stars, {KivoPlayerProfile.Current!.WalletProfile.ResourcePoints} resource points"
            );

        private static IEnumerator SaveScreenshot(string name)
        {
            // Without a folder the routine ends at once, so callers needn't check. Otherwise it
            // waits until the frame is complete before capturing it, and replaces a file of the
            // same name.
            if (_screenshotFolder is null)
                yield break;
            yield return WaitEndOfFrame.Instance;
            File.WriteAllBytes(Path.Combine(_screenshotFolder, $"{name}.png"), Screen.Capture().EncodePng());
        }
    }
}
