/*
 * Starts the whole game and steers it to one screen of the league, chosen by LEAGUE_STEP. The
 * Guide's Lead routine waits for the main menu, opens the map and then takes one of three ways.
 * "contest" stops on the map, the steps about the board continue in ShowBoard, and the others
 * queue made-up rewards and press through their screens. ShowDays and ShowTimes carry on inside
 * the league menu that ShowBoard has opened. All ways end by setting _isReady, which releases the
 * screenshot.
 */
using System.Collections;
using System.Net.Http;
using Zorvik.UI;
using static GameManager;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>The screens of the world map's league.</summary>
public sealed class EarlierLeague : VisualScene
{
    /// <summary>
    /// A word that no branch knows ends up at the default season's end, without any presses.
    /// </summary>
    private static readonly string _step = Environment.GetEnvironmentVariable("LEAGUE_STEP") ?? "result";
    private static bool _isReady;

    public override string Shows => "the end of a competition of the world map's league, then of a season. Press the buttons to continue";
    public override string Variables =>
        """
            LEAGUE_STEP=contest, result, season, up, prize, down or legend: the first screen
            LEAGUE_STEP=new: the league before the player has joined
            LEAGUE_STEP=board: the leaderboard around the player; wait shows it while it loads
            LEAGUE_STEP=pieces: the end of the best hundred, which are loaded separately
            LEAGUE_STEP=days or times: the competitions of the league, or one of them
            """;
    public override bool NeedsContent => true;
    public override float ScreenshotTime => _isReady ? 0f : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start();
        var guide = new SceneObject("Guide");
        // The routine has to survive the change from the main menu to the map.
        Engine.EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    private sealed class Guide : Component
    {
        protected override void OnFirstFrame() => StartRoutine(Lead());

        private static IEnumerator Lead()
        {
            while (!WholeGame.IsOpen<Zorvik.Common.MainMenu.MainMenu>())
                yield return null;
            if (_step == "contest")
            {
                // The reward goes into the career before the map is opened, so it is already
                // waiting when the map starts.
                GameManager
                    .Instance.GetGameContext<Zorvik.GameManagement.IPlayerProfileGameContext>()!
                    .OpenCareer()
                    .Rewards.Add(LeagueResults.EndCompetition(Assets.Series.SeriesIds.MapContests, isLocal: true));
            }
            if (_step is "new" or "board" or "pieces" or "wait" or "days" or "times")
                WholeGame.OpenWholeMap();
            GameManager.Instance.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
            while (!WholeGame.IsOpen<Map.Map>())
                yield return null;
            yield return new WaitSeconds(2f);
            // For "contest" nothing is left to do, since its reward was stored before the map
            // opened.
            _isReady = _step == "contest";
            if (_isReady)
                yield break;
            LeagueManager league = LeagueManager.Instance;
            if (_step is "new" or "board" or "pieces" or "wait" or "days" or "times")
            {
                // The nested routine runs to its end before the next line, so the screenshot can't
                // come while the menu is still being prepared.
                yield return ShowBoard(league);
                _isReady = true;
                yield break;
            }
            // Only "result" queues a competition's end, and it does so ahead of the season's end
            // that follows for all steps here.
            if (_step == "result")
                league.EnqueueReward(LeagueResults.EndCompetition());
            // "result", "season", "up" and "prize" share the last arm, a promotion from Rookie to
            // Amateur. They differ only in the wait and the presses below.
            league.EnqueueReward(
                _step switch
                {
                    "down" => LeagueResults.EndSeason("Amateur", "Rookie", 31),
                    "legend" => LeagueResults.EndSeason("Legend", "Legend", 412),
                    _ => LeagueResults.EndSeason("Rookie", "Amateur", 143),
                }
            );
            league.ShowRewards();
            // Either menu may come first: the competition's for "result", the season's for the
            // others.
            while (league.SeasonEndMenu is null && league.CompetitionEndMenu is null)
                yield return null;
            yield return new WaitSeconds(_step == "result" ? 6f : 1f);
            // The number of times the season's menu is continued before the picture: once for the
            // move up or down, twice for the prize. These steps queue only a season's end, so
            // SeasonEndMenu is the menu the wait above has found.
            int presses = _step switch
            {
                "up" or "down" => 1,
                "prize" => 2,
                _ => 0,
            };
            for (; presses > 0; presses--)
            {
                league.SeasonEndMenu!.Continue();
                yield return new WaitSeconds(1f);
            }
            _isReady = true;
        }

        /// <summary>Opens the league, joins it and fills it with other players. If LEAGUE_STEP is "new", the player doesn't join.</summary>
        private static IEnumerator ShowBoard(LeagueManager league)
        {
            // The same call opens and closes the menu. It opens it here, closes it after joining,
            // and opens it again once the league is filled, and each time the loop after it waits
            // for the change.
            league.DisplayLeagueMenu();
            while (league.LeagueMenu is null)
                yield return null;
            if (_step == "new")
            {
                yield return new WaitSeconds(3f);
                yield break;
            }
            league.ActivateLeague();
            yield return new WaitSeconds(2f);
            league.DisplayLeagueMenu();
            while (league.LeagueMenu is not null)
                yield return null;
            // The other players are added while the menu is closed. The cached board has to be
            // flushed as well, or the reopened menu could show the league without them.
            WholeGame.ChangeServices(MadeUpLeague.Fill);
            LeaderBoardManager.Instance._FlushLeagueBoardCache();
            league.DisplayLeagueMenu();
            while (league.LeagueMenu is null)
                yield return null;
            yield return new WaitSeconds(3f);
            UILeagueLeaderboard board = league.LeagueMenu.GetComponentInChildren<UILeagueLeaderboard>()!;
            // Scroll to the end of the best hundred, where the lower ranks start.
            if (_step == "pieces")
                board.ScrollRect.GoToItem(101, useTween: false);
            if (_step == "days")
                yield return ShowDays(league.LeagueMenu);
            if (_step == "times")
                yield return ShowTimes(league.LeagueMenu);
            // Only "wait" goes on from here. The other steps leave the menu as it now stands.
            if (_step != "wait")
                yield break;
            // With an empty cache the board has to ask the service again, and the silent handler
            // never answers, so the board stays in its loading state for the picture. The handler
            // must be replaced before the board is initialised.
            LeaderBoardManager.Instance._FlushLeagueBoardCache();
            WebTransfer.DefaultHandler = new Silence();
            board.InitializeLeaderboard();
            yield return new WaitSeconds(1f);
        }
    }

    /// <summary>Shows the competitions with made-up results of the player.</summary>
    private static IEnumerator ShowDays(UILeagueMenu menu)
    {
        menu._tabs[(int)UILeagueMenu.PanelType.Season]!.IsOn = true;
        yield return new WaitSeconds(2f);
        // Competitions that haven't begun are left out, as there can be no result of the player
        // yet.
        foreach (LeagueCompetitionTile tile in menu.GetComponentsInChildren<LeagueCompetitionTile>().Where(static tile => tile.HasBegun))
        {
            // A tile has separate fields for a finished and a running competition, so the right
            // set must be filled.
            LeagueCompetitionTile.PlayerInfos own = (tile.IsFinished ? tile._finishedPlayerInfos : tile._activePlayerInfos)!;
            own.SetupInfos(new Kivo.Leaderboards.RankFieldLeagueCompetition(), rank: 12, showDeltaRank: true, deltaRank: 3);
            own.LeaguePointsText!.Text = Kivo.Leaderboards.RankFieldLeagueCompetition.FormatDeltaLeaguePoints(18d);
            own.LeaguePointsGroup!.SetActive(true);
        }
    }

    private static IEnumerator ShowTimes(UILeagueMenu menu)
    {
        menu._tabs[(int)UILeagueMenu.PanelType.Season]!.IsOn = true;
        yield return new WaitSeconds(2f);
        // Opens the first competition that is still running, and throws if there is none.
        menu.GetComponentsInChildren<LeagueCompetitionTile>().First(static tile => tile.HasBegun && !tile.IsFinished).OnTileClicked();
        yield return new WaitSeconds(2f);
        menu.EventPanel!.ShowRewardsPanel();
        yield return new WaitSeconds(1f);
    }

    /// <summary>A handler that never responds to a request.</summary>
    private sealed class Silence : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
        {
            // The delay ends only through cancellation, and then throws by itself. The line after
            // it is there because the method has no reply to return.
            await Task.Delay(Timeout.Infinite, abort);
            throw new OperationCanceledException(abort);
        }
    }
}
