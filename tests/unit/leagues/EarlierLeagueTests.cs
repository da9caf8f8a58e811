/*
 * Checks the league's screens: reward list, event board, progress bar, competition tile, calendar,
 * league board, season panel and map board. The constructor builds the managers, the signed-in
 * player p1 and one league per level in the scene. A test then adds a competition with Hold if it
 * needs one, sets up a screen with just the parts it reads, and initializes it. Where the screen
 * requests a board, the test passes the response to the service's Answer and steps some frames
 * before it reads the rows. The order matters, because Answer only reaches a request that has
 * already been made.
 */
using System.Globalization;
using Database;
using Zorvik.Assets.Ui;
using Zorvik.Assets.WorldMap;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Tests.Leaderboards;
using Zorvik.Tests.Net;
using Zorvik.Tests.Ui;
using Zorvik.UI;
using Zorvik.UI.Animation;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Tests.Leagues;

/// <summary>
/// The screens of the world map's league. Players are promoted from 60 points on and demoted below 20. Event 20 is a competition of the league.
/// </summary>
public sealed class EarlierLeagueTests : UiTest
{
    private readonly TestEventService _service;
    private readonly MapElementCatalog _map = DataAsset.Create<MapElementCatalog>();
    private readonly QuorPlayerProfile _career;

    public EarlierLeagueTests()
    {
        StaticConstructorAttribute.Initialize();
        new SceneObject("devices").AddComponent<Inputs.ZorvikInputManager>();
        new SceneObject("names").AddComponent<NicknameManager>();
        new SceneObject("boards").AddComponent<LeaderBoardManager>();
        _service = new SceneObject("network").AddComponent<TestEvents>().Service;
        // The scene has no HTTP client, which is reported when the network manager is added. The
        // error is expected here so that it doesn't count against each test.
        ExpectError("No Http Client found in the scene");
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        // Only the contexts for the player's profile and for errors are kept. The screens in these
        // tests need no others.
        game._gameContexts.RemoveAll(static context => context is not (IPlayerProfileGameContext or IErrorGameContext));
        IPlayerProfileGameContext players = game.GetGameContext<IPlayerProfileGameContext>()!;
        // Boards mark a row as the player's own if its login is this id, so the responses below
        // use "p1" for the player.
        players.PlayerProfile = new KivoPlayerProfile
        {
            ServerUID = "p1",
            Nickname = "Ada",
            _State = SigninState.Signed,
        };
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs.Add(_map);
        foreach (LeagueLevel level in Enum.GetValues<LeagueLevel>())
            if (level < LeagueLevel.Count)
            {
                _map.AddElement(
                    new League
                    {
                        _uniqueID = 100 + (int)level,
                        _level = level,
                        _upPoints = 60f,
                        _downPoints = 20f,
                    }
                );
            }
        _career = players.OpenCareer();
    }

    private QuorLeagueProfile League => _career.MapProfile.LeagueProfile;

    /// <summary>
    /// Adds the competition to the map and the player's dates and registration to the league
    /// profile. The two belong together through id 20. As the id is fixed, a test can hold one
    /// competition. It has to be called before the screen is initialized.
    /// </summary>
    private EventRanked Hold(DateTime start, DateTime end, bool isRegistered = true)
    {
        var competition = new EventRanked { _uniqueID = 20, BubblePlayerCount = 20 };
        _map.AddElement(competition);
        League._AddEvent(new QuorEventProfile(20, start, end) { IsRegistered = isRegistered });
        return competition;
    }

    /// <summary>
    /// Response with an event's board, written with the single quotes that Answer replaces. Values
    /// fall from 100 by one per row, so the order of the arguments is the order of the ranks. The
    /// invariant format writes 3.4 with a point in every culture.
    /// </summary>
    private static string Board(params (string Player, double Change)[] rows) =>
        $"{{'leaderBoards': [], 'hasLimitDate': 'True', 'expiration': '01-01-2050 00:00:00.000', 'eventBoard': {{'leaderBoard': [{string.Join(',', rows.Select((row, i) =>
            FormattableString.Invariant($"{{'authLogin': '{row.Player}', 'nickname': 'n', 'value': {100 - i}, 'points': {row.Change}}}")))}]}}}}";

    /// <summary>The rules give rewards for rank 1, for ranks 2 and 3, and for ranks 4 to 10.</summary>
    [Theory]
    [InlineData(20, false, 3, "1, 2 - 3*, 4 - 10, 11 - 20", "50 100 350 500")]
    [InlineData(10, false, 12, "1, 2 - 3, 4 - 10, 10+", "50 100 350")]
    [InlineData(20, true, 11, "11 - 20*, 4 - 10, 2 - 3, 1", "500 350 100 50")]
    public void RewardPanelListsTheRewardOfEachRankRange(int players, bool lastComesFirst, int rank, string expected, string heights)
    {
        EventRanked competition = Hold(ZorvikTime.UtcNow.AddDays(-1), ZorvikTime.UtcNow.AddDays(3));
        competition.BubblePlayerCount = players;
        foreach (int last in new[] { 1, 3, 10 })
            competition.FinalRewards.RewardRules.Add(new RewardRule(last, [new Reward(Consumable.ResourcePoint, 100), new Reward()]));
        // The default reward applies after rank 10. With 20 players it becomes the range 11 - 20.
        // With 10 players no such range is left, and the fixed item shows it as "10+".
        competition.FinalRewards.DefaultRewards = new RewardRule(int.MaxValue, [new Reward(Consumable.XP, 5)]);
        var panel = Child(Canvas.Transform, 400f, 2000f).SceneObject.AddComponent<UIEventRewardListPanel>();
        panel._itemTemplate = MakeRow();
        panel._catchAllItem = MakeRow();
        panel._inverseDirection = lastComesFirst;
        // The player's rank isn't known yet (-1), so the panel asks for the board and marks the
        // row once the answer has arrived.
        panel.Init(competition, playerRank: -1, loadPlayerRank: true, loadItems: true);
        _service.Answer(Board([.. Enumerable.Range(1, 12).Select(place => (place == rank ? "p1" : $"other{place}", 0.0))]));

        // The search also finds the template and a fixed item that wasn't used. Neither has a
        // range, so the filter drops them.
        UIEventRewardListItem[] rows =
        [
            .. panel.GetComponentsInChildren<UIEventRewardListItem>(includeInactive: true).Where(static row => row.RewardRange is not null),
        ];
        // The fixed item was created before the listed rows, so it is moved to the end to match
        // the expected text.
        UIEventRewardListItem[] shown =
        [
            .. rows.Where(row => row != panel._catchAllItem),
            .. rows.Where(row => row == panel._catchAllItem),
        ];
        Assert.Equal(
            expected,
            string.Join(", ", shown.Select(static row => row._rangeText!.Text + (row._currentPlayerSwitchers[0]!.IsOn ? "*" : "")))
        );
        // A row is 50 high for each rank in its range: ranks 4 to 10 are seven ranks and give 350.
        // The fixed item has no such height and is left out.
        Assert.Equal(
            heights,
            string.Join(' ', shown.Where(row => row != panel._catchAllItem).Select(static row => row.GetSize(UiAxis.Vertical)))
        );
        // Rewards without a value have no counter.
        Assert.All(shown, static row =>
            Assert.Equal(
                (true, false),
                (row._finalRewardsTexts[0]!.SceneObject.ActiveSelf, row._finalRewardsTexts[1]!.SceneObject.ActiveSelf)
            )
        );

        UIEventRewardListItem MakeRow()
        {
            UiRect place = Child(panel.Transform, 400f, 50f);
            // The row is inactive while its parts are assigned, so it doesn't become active half
            // filled.
            place.SceneObject.SetActive(false);
            var row = place.SceneObject.AddComponent<UIEventRewardListItem>();
            row._rangeText = Child(place, 50f, 50f).SceneObject.AddComponent<Label>();
            row._finalRewardsTexts = [place.Counter(Consumable.XP), place.Counter(Consumable.XP)];
            row._currentPlayerSwitchers = [place.SceneObject.AddComponent<CanvasGroupAlphaSwitcher>()];
            return row;
        }
    }

    [Fact]
    public void EventLeaderboardShowsRankChanges()
    {
        UiRect place = Child(Canvas.Transform, 600f, 900f);
        var board = place.SceneObject.AddComponent<UIEventLeaderboard>();
        board._activeGroup = new SceneObject("active");
        board._inactiveGroup = new SceneObject("inactive");
        board._showDeltaRanks = true;
        board._scrollRect = UiKit.ItemList(place).Fill();
        var row = board._scrollRect.AddRowTemplate<UILeagueEventLeaderboardItem>(50f);
        board._leaderboardItemTemplate = row;
        row._potentialLeaguePointsText = Child(row.Transform, 50f, 50f).SceneObject.AddComponent<Label>();
        row._rankDeltaSwitcher = Child(row.Transform, 50f, 50f).SceneObject.AddComponent<RankDeltaSwitcher>();
        row._rankDeltaSwitcher._newPlayerObject = Child(row.Transform, 50f, 50f).SceneObject;
        // All three directions write to the same label, so Read can take the first entry whether
        // the player rose, fell or stayed.
        row._rankDeltaSwitcher._rankDeltaTexts =
        [
            .. Enumerable.Repeat(Child(row.Transform, 50f, 50f).SceneObject.AddComponent<Label>(), 3),
        ];

        // Loading also ends for a competition that doesn't exist on the map.
        board.InitializeLeaderboard(new QuorEventProfile(20, ZorvikTime.UtcNow, ZorvikTime.UtcNow));
        Assert.False(board._activeGroup.ActiveSelf);
        Assert.True(board._inactiveGroup.ActiveSelf);
        Assert.False(board.IsLoadingLeaderboard);
        // From here on the competition is on the map, and its board can be loaded.
        Hold(ZorvikTime.UtcNow.AddDays(-1), ZorvikTime.UtcNow.AddDays(3)).FinalRewards.RewardRules.Add(new RewardRule(2, []));
        // The first load has nothing to compare with, so no change of rank is shown. Points of 0
        // are hidden, and 3.4 is rounded to 3.
        Assert.Equal("p2, p3, p1 +3", Load(("p2", 0.0), ("p3", 0.0), ("p1", 3.4)));
        // Ranks are compared with the load before: p1 went from 3 to 1, which gives 2, and p2 went
        // from 1 to 2, which gives -1. p4 wasn't on the board and is new.
        Assert.Equal("p1 2 +6, p2 -1, p4 new", Load(("p1", 5.5), ("p2", 0.0), ("p4", 0.0)));

        string Load(params (string, double)[] rows)
        {
            // The cache is emptied so that the board is requested again and the answer below has a
            // request to respond to.
            LeaderBoardManager.Instance._FlushEventBoardCache();
            board.InitializeLeaderboard(20);
            _service.Answer(Board(rows));
            StepFrames(2);
            Assert.True(board.IsLeaderboardLoaded);
            return string.Join(
                ", ",
                board
                    .ScrollRect.ContentList.Select(static item => item.GetComponent<UILeagueEventLeaderboardItem>()!)
                    .OrderBy(static item => item.ItemIndex)
                    .Select(Read)
            );
        }

        static string Read(UILeagueEventLeaderboardItem item)
        {
            // Writes the login, then the change of rank and the points if they are visible. Only
            // the number before the first space of the points is used.
            RankDeltaSwitcher places = item._rankDeltaSwitcher!;
            string climbed =
                !places.SceneObject.ActiveSelf ? ""
                : places._newPlayerObject!.ActiveSelf ? " new"
                : $" {places._rankDeltaTexts[0]!.Text}";
            Label points = item._potentialLeaguePointsText!;
            return $"{item.CurrentRankField!.Login}{climbed}{(points.SceneObject.ActiveSelf ? $" {points.Text.Split(' ')[0]}" : "")}";
        }
    }

    /// <summary>The league's bar is 200 wide. The zones for demotion and promotion are 50 wide each.</summary>
    /// <param name="change">Points that a running competition would bring.</param>
    [Theory]
    [InlineData(LeagueLevel.Pro, 20, 0, 0f, 0f)]
    [InlineData(LeagueLevel.Pro, 40, 10, 100f, 50f)]
    [InlineData(LeagueLevel.Pro, 60, 0, 200f, 0f)]
    [InlineData(LeagueLevel.Pro, 64, 0, 225f, 0f)]
    [InlineData(LeagueLevel.Pro, 90, 0, 250f, 0f)]
    [InlineData(LeagueLevel.Pro, 16, 0, -25f, 0f)]
    [InlineData(LeagueLevel.Pro, 50, 40, 150f, 60f)]
    [InlineData(LeagueLevel.Pro, 30, -20, 50f, -60f)]
    [InlineData(LeagueLevel.Starter, 10, 0, 0f, 0f)]
    [InlineData(LeagueLevel.Legend, 80, 0, 200f, 0f)]
    public void ProgressBarPlacesPointsBetweenDemotionAndPromotion(
        LeagueLevel level,
        double points,
        double change,
        float mark,
        float potential
    )
    {
        // Between 20 and 60 points, a point is 5 wide: 40 points are 20 above the lower limit and
        // give 100. Four points beyond either limit fill half of a zone, so 64 gives 225 and 16
        // gives -25, and 90 stops at the outer end, 250. In Starter the mark stops at 0 and in
        // Legend at 200.
        UiRect box = Child(Canvas.Transform, 300f, 50f);
        var bar = box.SceneObject.AddComponent<LeagueSeasonPointsProgressBar>();
        bar._progressBar = Place(0f, 200f, "League").SceneObject.AddComponent<Image>();
        bar._progressBar.Kind = ImageKind.Filled;
        bar._demotionRectTransform = Place(-50f, 50f, "Down");
        bar._promotionRectTransform = Place(200f, 50f, "Up");
        bar._pointsMarkTransform = Place(0f, 0f, "Mark");
        bar._potentialPointsBar = Child(bar._pointsMarkTransform, 0f, 10f).SceneObject.AddComponent<Image>();
        League.LeagueLevel = level;
        League.Points = points;
        // The bar only needs a board if a competition is running. It has to be held before Init,
        // which looks for it.
        if (change != 0)
            Hold(ZorvikTime.UtcNow.AddDays(-1), ZorvikTime.UtcNow.AddDays(3));
        bar.Init(League);
        StepFrames(2);
        // A change of 10 points is 50 wide. Changes of 40 and -20 would be 200 and 100 wide, but
        // the bar is limited to 60.
        if (change != 0)
            _service.Answer(Board(("p2", 1.0), ("p1", change)));
        // The bar grows to the right from a pivot of 0 and to the left from any other. The sign of
        // the length tells the direction.
        float length = bar._potentialPointsBar.UiRect.Size.X * (bar._potentialPointsBar.UiRect.Pivot.X == 0f ? 1f : -1f);
        Assert.Equal(mark, MathF.Round(bar._pointsMarkTransform.AnchoredPosition.X, 2));
        // Adding 0 turns the negative zero of an empty bar that points left into a plain 0.
        Assert.Equal(potential, MathF.Round(length, 2) + 0f);

        // With the anchor and the pivot at the left middle, x is the distance from the left edge
        // of the box to the left edge of the part.
        UiRect Place(float x, float width, string name)
        {
            UiRect place = Child(box, width, 20f, name);
            place.Pivot = new Vector2(0f, 0.5f);
            place.Set(new Vector2(0f, 0.5f), new Vector2(0f, 0.5f), new Vector2(x, 0f), new Vector2(width, 20f));
            return place;
        }
    }

    /// <summary>
    /// 12.5 is rounded to the even 12. 0.4 is rounded to 0, which hides the points, and rank 0
    /// hides the rank.
    /// </summary>
    [Theory]
    [InlineData(12.5, 4, true, 2, "+12 4 2")]
    [InlineData(-3.0, 1, false, 0, "-3 1")]
    [InlineData(0.4, 0, true, 1, "")]
    public void CompetitionTileShowsThePlayersPointsAndRank(double change, int rank, bool showsPlaces, int places, string expected)
    {
        SceneObject points = new("points");
        SceneObject place = new("place");
        var infos = new LeagueCompetitionTile.PlayerInfos
        {
            _leaguePointsGroup = points,
            _playerRankGroup = place,
            _leaguePointsText = points.AddComponent<Label>(),
            _playerRankText = place.AddComponent<Label>(),
            _rankDeltaSwitcher = new SceneObject("change").AddComponent<RankDeltaSwitcher>(),
        };
        // One label serves all three directions, so the first entry has the text for each of them.
        infos._rankDeltaSwitcher._rankDeltaTexts = [.. Enumerable.Repeat(new SceneObject("places").AddComponent<Label>(), 3)];
        var row = new RankFieldLeagueCompetition();
        Assert.True(
            row.SetFromJSON(JSONNode.Parse(FormattableString.Invariant($"{{\"value\": 1, \"nickname\": \"Ada\", \"points\": {change}}}")))
        );
        infos.SetupInfos(row, rank, showsPlaces, places);
        // The points are cut at the first tag, and one character of the rank is read, so the ranks
        // above have one digit. The change of places is only read for a player with a rank.
        string[] shown =
        [
            points.ActiveSelf ? infos._leaguePointsText.Text.Split('<')[0] : "",
            place.ActiveSelf ? infos._playerRankText.Text[..1] : "",
            rank > 0 && infos._rankDeltaSwitcher.SceneObject.ActiveSelf ? infos._rankDeltaSwitcher._rankDeltaTexts[0]!.Text : "",
        ];
        Assert.Equal(expected, string.Join(' ', shown.Where(static part => part.Length > 0)));
    }

    /// <summary>Days are numbered from the start of the calendar. The numbering restarts on the first day of the season.</summary>
    [Theory]
    [InlineData(2, "1 2 1 2 3 4")]
    [InlineData(0, "1 2 3 4 5 6")]
    [InlineData(-3, "1 2 3 4 5 6")]
    public void CalendarNumbersTheDaysOfTheSeason(int seasonBegins, string expected)
    {
        // The competition began 4.5 days ago and lasts 5.2 days, so it is the current one and
        // still has 0.7 days to run. Its 5.2 days are spread over six day marks.
        DateTime first = ZorvikTime.UtcNow.AddDays(-4.5);
        League.SetFromJSON(
            new JSONClass
            {
                [Keys.League.Value] = "Pro",
                [Keys.Active.Value] = "True",
                [Keys.TotalGamePlayed.Value] = "0",
                [Keys.Points.Value] = "0",
                [Keys.MaximumPoints.Value] = "0",
                [Keys.SkillVariance.Value] = "0",
                [Keys.SkillPoints.Value] = "0",
                [Keys.Rank.Value] = "1",
                [Keys.Count.Value] = "1",
                [Keys.StartDate.Value] = Write(first.AddDays(seasonBegins)),
                [Keys.EndDate.Value] = Write(first.AddDays(9)),
            }
        );
        Hold(first, first.AddDays(5.2));
        UiRect view = Child(Canvas.Transform, 800f, 200f);
        UiRect content = Child(view, 0f, 200f);
        UiRect lanes = Child(view, 0f, 200f);
        UiRect tile = Child(view, 0f, 200f);
        UiRect day = Child(view, 50f, 20f);
        var calendar = view.SceneObject.AddComponent<LeagueSeasonCalendar>();
        var days = view.SceneObject.AddComponent<ScrollRectTiles>();
        calendar._tilesScrollRect = days;
        days.Viewport = view;
        days.Content = content;
        days.Vertical = false;
        days._tileGridTemplate = lanes.SceneObject.AddComponent<TileGrid>();
        days._tileGridTemplate._gridTransform = lanes;
        // One day is 100 wide, so 5.2 days are at most 520.
        days._tileGridTemplate._defaultTileAxisSize = 100f;
        var competition = tile.SceneObject.AddComponent<LeagueCompetitionTile>();
        // The tile has no texts or icons here. Empty lists take their place.
        competition._timedStateTexts = [];
        competition._competitionIcons = [];
        calendar._tileTemplate = competition;
        var mark = day.SceneObject.AddComponent<CalendarDayMark>();
        calendar._dayMarkTemplate = mark;
        mark._endDayObject = Child(day, 1f, 1f).SceneObject;
        mark._dayText = Child(day, 1f, 1f).SceneObject.AddComponent<LocalizedRichText>();
        calendar.Init(League);
        // The number is read from the text's replacement for the count, so the test doesn't depend
        // on a translation.
        Assert.Equal(expected, string.Join(' ', calendar.DayMarks.Select(static each => each.DayText!._replacementStrings["%%count%%"])));
        Assert.True(calendar.DayMarks[^1].EndDayObject.ActiveSelf);
        Assert.Equal(20, calendar.GetCurrentCompetitionTile()!.EventProfile!.UniqueID);
        // A competition ends slightly earlier for players than on the servers.
        Assert.InRange(calendar.GetCurrentCompetitionTile()!.RectTransform.Size.X, 515f, 520f);

        // Dates are written in the format of the services, whatever the culture of the machine.
        static string Write(DateTime date) => date.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// The board receives ranges of ranks. The player's rank is 43. In the expected rows, "." is a gap, and "own" is the player's row, which is added
    /// without a rank if no range contains it.
    /// </summary>
    [Theory]
    [InlineData("1-3 41-45", true, "1 2 3 . 41 42 43 44 45")]
    [InlineData("1-3 5-6", true, "1 2 3 . 5 6 . own")]
    [InlineData("", true, ". own")]
    [InlineData("", false, "")]
    [InlineData("1-150", false, "1 2 3 4 5")]
    public void LeagueLeaderboardShowsGapsBetweenRankRanges(string ranges, bool showsPlayer, string expected)
    {
        // 180 rows of 50 fit into this height, so rows aren't missing for lack of space.
        UiRect place = Child(Canvas.Transform, 600f, 9000f);
        var board = place.SceneObject.AddComponent<UILeagueLevelLeaderboard>();
        board._scrollRect = UiKit.ItemList(place).Fill();
        board._leaderboardItemTemplate = board._scrollRect.AddRowTemplate<UILeaderboardItem>(50f);
        board._listGapTemplate = board._scrollRect.AddRowTemplate<UILeaderboardItem>(50f);
        board._showPlayer = showsPlayer;
        // Limits each range to five rows: 1-150 is cut to 1 to 5, while 41-45 just fits.
        board._maxPlayersPerBoardGroup = 5;
        board._emptyLeaderboardGroup = new SceneObject("nobody");
        board.InitializeLeaderboard();
        // An empty text gives no groups at all. The board then shows the player's own row after a
        // gap, or the group for an empty board if the player isn't to be shown.
        string[] groups = ranges.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        _service.Answer($"{{'groups': [{string.Join(',', groups.Select(WriteGroup))}]}}");
        StepFrames(2);
        IEnumerable<UILeaderboardItem> items = board.ScrollRect.ContentList.Select(static item => item.GetComponent<UILeaderboardItem>()!);
        Assert.Equal(expected, string.Join(' ', items.OrderBy(static item => item.ItemIndex).Select(Describe)));
        Assert.Equal(expected.Length == 0, board._emptyLeaderboardGroup.ActiveSelf);

        static string WriteGroup(string range)
        {
            // "41-45" gives 41 and 45, both included, so five rows are written.
            int[] ends = [.. range.Split('-').Select(int.Parse)];
            IEnumerable<string> rows = Enumerable.Range(ends[0], ends[1] - ends[0] + 1).Select(WriteRow);
            return $"{{'start': {ends[0]}, 'end': {ends[1]}, 'leaderBoard': [{string.Join(',', rows)}]}}";
        }

        static string WriteRow(int rank)
        {
            // Rank 43 belongs to the signed-in player. The board finds the row by this login, and
            // adds an own row if it is missing.
            string login = rank == 43 ? "p1" : $"other{rank}";
            return $"{{'authLogin': '{login}', 'nickname': 'n', 'value': 5, 'league': 'Pro', 'maximumPoints': 5, 'rank': {rank}}}";
        }

        // A row without data is a gap. The player's own row has no rank if the player hasn't competed.
        static string Describe(UILeaderboardItem item)
        {
            if (item.CurrentRankField is not RankFieldLeague row)
                return ".";
            return row.Rank > 0 ? $"{row.Rank}" : "own";
        }
    }

    [Fact]
    public void BackReturnsFromThePreviousToTheCurrentSeason()
    {
        var panel = Child(Canvas.Transform, 100f, 100f).SceneObject.AddComponent<TopPlayersLeaguePanel>();
        panel._currentSeasonGroup = new SceneObject("now");
        panel._previousSeasonGroup = new SceneObject("before");
        panel.Init(League);
        panel.ShowPreviousSeason();
        Assert.False(panel._currentSeasonGroup.ActiveSelf);
        Assert.True(panel._previousSeasonGroup.ActiveSelf);
        Assert.False(panel.IsInCurrentSeason);
        // The result tells whether the panel used the back action. The first call returns to the
        // current season. The second has nothing left to go back to and gives false.
        Assert.True(panel.OnBack());
        Assert.True(panel._currentSeasonGroup.ActiveSelf);
        Assert.False(panel._previousSeasonGroup.ActiveSelf);
        Assert.True(panel.IsInCurrentSeason);
        Assert.False(panel.OnBack());
    }

    /// <summary>Tags in names are shown as text. The player's own name has a colour.</summary>
    [Fact]
    public void MapLeaderboardHighlightsThePlayersName()
    {
        UIMapLeaderboard board = MapBoard.Add(Canvas);
        ((UiRect)board.Transform).SetSize(new Vector2(700f, 400f));
        board.FirstInit(isRace: true, menu: null!, carPanel: null);
        StepFrames(2);
        // The second row has no nickname. It belongs to p1, so the name "Ada" comes from the
        // signed-in player's profile.
        board.FillLeaderboard(
            new LeaderBoardRace
            {
                RankFields =
                [
                    new RankFieldRace
                    {
                        Login = "p2",
                        Nickname = "<b>Ben",
                        Value = 61f,
                    },
                    new RankFieldRace { Login = "p1", Value = 62f },
                ],
            },
            null,
            null
        );
        StepFrames(2);
        // The angle brackets in Ben's name are replaced by similar characters, so the label can't
        // read them as a tag. The colour tag before Ada is added by the board and stays a real
        // tag.
        Assert.Equal(
            ["\u2039b\u203ABen", "<#F29B00>Ada"],
            Enumerable
                .Range(0, 2)
                .Select(i => board.Content.GetActiveChildById(i)!.GetComponent<UIChampionshipRankField>()!._textName!.Text)
        );
    }
}
