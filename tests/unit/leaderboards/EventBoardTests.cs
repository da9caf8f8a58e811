using Database;
using Network;
using Social;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using static IBoard;

namespace Zorvik.Tests.Leaderboards;

/// <summary>Boards of the world map, with services controlled by the test. Event 10 has the races 101 and 102. Event 20 is a league event.</summary>
public sealed class EventBoardTests : GameTest
{
    private readonly TestEventService _service;
    private readonly LeaderBoardManager _boards = new SceneObject("boards").AddComponent<LeaderBoardManager>();
    private readonly KivoPlayerProfile _player = new() { ServerUID = "p1", _State = SigninState.Signed };
    private readonly List<string> _received = [];

    public EventBoardTests()
    {
        _service = new SceneObject("network").AddComponent<TestEvents>().Service;
        ExpectError("No Http Client found in the scene");
        IPlayerProfileGameContext players = new SceneObject("game")
            .AddComponent<GameManager>()
            .GetGameContext<IPlayerProfileGameContext>()!;
        players.PlayerProfile = _player;
        MapElementCatalog map = DataAsset.Create<MapElementCatalog>();
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs.Add(map);
        map.AddElement(new ChampionshipSolo { _uniqueID = 10, BubblePlayerCount = 20 });
        map.AddElement(new EventRanked { _uniqueID = 20, BubblePlayerCount = 20 });
        players.OpenCareer().MapProfile.SetInstanceToEvent(20, "blue", createIfDoesNotExist: true);
    }

    private static JSONNode Parse(string json) => JSONNode.Parse(json.Replace('\'', '"'))!;

    private static string MakeResponse(string races, string more = "") =>
        $"{{'leaderBoards': [{races}], 'hasLimitDate': 'True', 'expiration': '01-01-2050 00:00:00.000'{more}}}";

    private static string Race(int id, params (string Player, float Time)[] rows)
    {
        return $"{{'race': {id}, 'leaderBoard': [{string.Join(',', rows.Select(MakeRow))}]}}";

        static string MakeRow((string Player, float Time) row) =>
            FormattableString.Invariant($"{{'authLogin': '{row.Player}', 'nickname': 'n', 'value': {row.Time}}}");
    }

    [Fact]
    public void EventBoardAddsUpRacePointsAndReportsALostRank()
    {
        var board = new EventBoard(10, "", "TimeAttack", 300f, 0, 0f);
        BoardLostRank += (lost, from, to) => _received.Add($"{((EventBoard)lost).EventId}: {from} to {to}");
        string first = Race(101, ("p1", 10f), ("p2", 12f), ("p3", 0f));
        string last = Race(102, ("p2", 9f), ("p1", 11f));
        Assert.True(board.SetFromJSON(Parse(MakeResponse($"{first}, {{'leaderBoard': []}}, {last}"))));
        Assert.Equal(36.41f, board.GetEventRankField("p1")!.Value, 0.01f);
        Assert.Equal(board.GetEventRankField("p2")!.Value, board.GetEventRankField("p1")!.Value);
        Assert.Equal(0f, board.GetEventRankField("p3")!.Value);
        Assert.Equal("p3", board.EventLeaderBoard.RankFields[2].Login);
        board.EventLeaderBoard.PlayerRank = 1;
        Assert.True(board.SetFromJSON(Parse(MakeResponse(Race(101, ("p1", 14f), ("p2", 12f), ("p3", 13f))))));
        Assert.Equal(["10: 1 to 3"], _received);
        board.IntegrateRank(101, new RankFieldRace { Login = "p1", Value = 11f });
        board.IntegrateRank(101, new RankFieldRace { Login = "p1", Value = 13f });
        Assert.Equal(1, board.GetRaceLeaderBoard(101)!.PlayerRank);
        Assert.Equal(11f, board.GetRaceRankField(101, "p1")!.Value);

        // One row is invalid: only that one is missing.
        Assert.False(
            board.SetFromJSON(Parse(MakeResponse("{'race': 101, 'leaderBoard': [{'nickname': 'Ada'}, {'nickname': 'Ben', 'value': 3}]}")))
        );
        ExpectError("Invalid JSON");
        Assert.Equal((1, State.Empty), (board.GetRaceLeaderBoard(101)!.Count, board.LoadingState));
        Assert.False(board.SetFromJSON(Parse("{'leaderBoards': []}")));
        ExpectError("missing informations");
    }

    /// <summary>Each caller gets one response, and only one request is sent at a time.</summary>
    [Fact]
    public void EventBoardRequestsAreAnsweredOneByOne()
    {
        Ask(10, BoardType.EventClassic);
        Ask(10, BoardType.GlobalLeague);
        Ask(10, BoardType.EventClassic);
        Ask(20, BoardType.EventLeague);
        Ask(10, BoardType.EventFriends, new Friend(SocialType.Dunvik, "", "p2", "Ben"));
        Assert.Equal(["event 10"], _service.Requests);
        _service.Answer(MakeResponse(Race(101, ("p1", 10f))));
        // The second request fails, because events have no such board. The third request reuses the loaded board.
        Assert.Equal(["10 True", "10 False", "10 True"], _received);
        Assert.Equal(["event 10", "event 20 blue"], _service.Requests);
        _service.Answer(null);
        Assert.Equal(["event 10", "event 20 blue", "friends of Ben"], _service.Requests);
        _service.Answer(MakeResponse(Race(101, ("p2", 9f))));
        Assert.Equal(["10 True", "10 False", "10 True", "20 False", "10 True"], _received);
        Assert.False(_boards.HasLoadingInProgress());

        // The board uses the latest list of friends, also after a failed request.
        _received.Clear();
        Ask(10, BoardType.EventFriends, new Friend(SocialType.Dunvik, "", "p3", "Cleo"));
        _service.Answer(null);
        Ask(10, BoardType.EventFriends);
        Assert.Equal(["friends of Cleo", "friends of Cleo"], _service.Requests[3..]);
        _service.Answer(MakeResponse(Race(101, ("p3", 9f))));
        Assert.Equal(["10 False", "10 True"], _received);

        // The board of a league event stays empty if the response doesn't contain the event's ranking.
        Ask(20, BoardType.EventLeague);
        _service.Answer(MakeResponse(Race(101, ("p1", 10f))));
        ExpectError("missing informations");
        Assert.Equal("20 False", _received[^1]);
        Assert.Equal(State.Empty, _boards.GetEventBoard(20)!.LoadingState);

        // A new time makes the board outdated, and so does waiting.
        _boards.DiscardLeaderboard(10, 101, new RankFieldRace { Login = "p1", Value = 8f });
        Assert.Equal(8f, _boards.GetEventBoard(10)!.GetRaceRankField(101, "p1")!.Value);
        Ask(10, BoardType.EventClassic);
        _service.Answer(MakeResponse(Race(101, ("p1", 8f))));
        for (int i = 0; i < 3100; i++)
            GameLoop.Step(0.1);
        Assert.Equal(State.Expired, _boards.GetEventBoard(10)!.LoadingState);

        void Ask(int eventId, BoardType type, params Friend[] friends) =>
            _boards.GetEventBoardAsync(
                eventId,
                "TimeAttack",
                new IBoardAsyncCallback((isSuccess, _, _, _) => _received.Add($"{eventId} {isSuccess}"), null, null),
                type,
                friends.Length > 0 ? friends : null
            );
    }

    [Fact]
    public void RankingBoardProvidesRanksBeforeEventBoardsAreLoaded()
    {
        RankingBoard? ranking = null;
        Ask();
        Assert.Equal(["ranking 10= 20=blue"], _service.Requests);
        _service.Answer(
            """
            {'rankingBoard': [{'event': 10, 'rank': 4, 'cacheID': 'c', 'expiration': '01-01-2050 00:00:00.000'}, {'event': 20, 'rank': 9},
             {'event': 20, 'rank': 7, 'cacheID': 'd', 'expiration': '01-01-2050 00:00:00.000'}]}
            """
        );
        Assert.True(ranking!.TryGetRank(20, out int rank));
        Assert.Equal(7, rank);
        Assert.Equal(State.Preloaded, _boards.GetEventBoard(10)!.LoadingState);
        Assert.Equal(4, _boards.GetEventBoard(10)!._GetEventRank());
        Assert.Equal("c", _boards.GetCacheId(10));
        ranking = null;
        Ask();
        Assert.True(ranking!.TryGetRank(10, out rank));
        Assert.Equal(4, rank);
        Assert.Single(_service.Requests);

        void Ask() => _boards.GetGlobalRankingBoardAsync([10, 20, 99], new RankingBoardAsyncCallback((_, found, _, _) => ranking = found));
    }

    [Theory]
    [InlineData("0-9 10-19", "0-19")]
    [InlineData("11-19 0-9", "0-9 11-19")]
    [InlineData("5-14 0-9", "0-14")]
    [InlineData("0-4 10-14 5-9", "0-14")]
    [InlineData("0-4 bad 10-14", "0-4 10-14")]
    public void LeagueBoardMergesAdjacentRankRanges(string ranges, string expected)
    {
        var board = new LeagueBoard(30f, isWithinLeague: true, LeagueLevel.Pro, isFriends: false, isSeasonHistory: false);
        string groups = string.Join(',', ranges.Split(' ').Select(MakeGroup));
        Assert.Equal(!ranges.Contains("bad"), board.SetFromJSON(Parse($"{{'groups': [{groups}]}}")));
        Assert.Equal(expected, string.Join(' ', board.Groups.Select(static group => $"{group.Range.StartIndex}-{group.Range.EndIndex}")));
        Assert.Equal(board.Groups.Sum(static group => group.Range.EndIndex - group.Range.StartIndex + 1), board.Count);
        Assert.Equal(2, board.GetPlayerRank("p2"));
        Assert.True(board.ContainsRequest(new LeagueBoardRangeRequest(4, 1)));
        Assert.False(board.ContainsRequest(new LeagueBoardRangeRequest(3, 40)));
        Assert.False(board.ContainsRequest(new LeagueBoardAroundPlayerRequest(3)));

        static string MakeGroup(string range)
        {
            if (range == "bad")
                return "{'start': 5}";
            int[] ends = [.. range.Split('-').Select(int.Parse)];
            IEnumerable<string> rows = Enumerable.Range(ends[0], ends[1] - ends[0] + 1).Select(MakeRow);
            return $"{{'start': {ends[0]}, 'end': {ends[1]}, 'leaderBoard': [{string.Join(',', rows)}]}}";
        }

        static string MakeRow(int rank) =>
            $"{{'authLogin': 'p{rank}', 'nickname': 'n', 'value': 5, 'league': 'Pro', 'maximumPoints': 5, 'rank': {rank}}}";
    }

    [Fact]
    public void GhostRequestsContainTheRace()
    {
        var race = new GhostRace(12, 3, null, GameManager.DunvikGameModes.TimeAttack, 2, 3, Platform.PC, null);
        Assert.Equal(
            """{"mode":"Bounded","count":"3","race":"3","event":"12","instance":"","gameMode":"TimeAttack","platform":"PC","cacheID":"","minScore":"0.5","maxScore":"100"}""",
            new QuorGhostRequestParamsBounded(race, 0.5f, 100f).ToJSONString().ToString()
        );
        var friends = new QuorGhostRequestParamsFriends(race, [new Friend(SocialType.Dunvik, "", "p2", "Ben")], 0f, 1f);
        Assert.Equal("Friends", friends.ToJSONString()["mode"].AsText);
        Assert.Equal("p2", friends.ToJSONString()["friends"].AsArray[0]!["userId"].AsText);
        Assert.Equal(5, friends.GhostsCount);
        var run = new QuorGhostInfo(
            playerLogin: "p1",
            playerNickname: "Ada",
            raceId: 3,
            eventId: 12,
            instance: "",
            GameManager.DunvikGameModes.TimeAttack,
            vehicleDescID: 5,
            vehicleIP: 1.5f,
            vehicleProfile: null,
            timeInSeconds: 61.25f,
            rank: 1,
            opponentsCount: 7,
            Platform.PC,
            autoGenerated: false,
            noInstantRewards: true,
            ghostFile: null,
            customInfo: null
        );
        Assert.Equal("61.25", run.ToJSONString()["time"].AsText);
        Assert.Equal("False", run.ToJSONString()["hasGhost"].AsText);
        Assert.Equal("", run.ToJSONString()["fileID"].AsText);
        Assert.Equal("True", run.ToJSONString()["dailyEvent"].AsText);
        Assert.False(run.ToLightJSONString().HasKey("user"));
    }
}
