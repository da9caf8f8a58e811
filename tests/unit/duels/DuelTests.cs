using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Assets.Catalogs;
using Zorvik.Network;
using Zorvik.Servers;
using static Zorvik.Network.GSRTServer;

namespace Zorvik.Tests.Duels;

/// <summary>Tests the services' part of duels without a game: the messages to the players and the results.</summary>
public sealed class DuelTests : IDuelOutput
{
    private const long Second = TimeSpan.TicksPerSecond;

    private static readonly DuelConfiguration _times = new()
    {
        SendLoadTimeAllowedMS = 3000,
        LoadingTimeAllowedMS = 60_000,
        SynchronizationTimeAllowedMS = 3000,
        TimeBeforeStartMS = 2000,
        DisconnectionToleranceMS = 2000,
        ClockRepeaterIntervalMS = 1000,
        KivoTicketsCumulativeProbabilities = [],
        ResourcePointsPerSector = 10,
        BadRaceSafenessThreshold = 0.3f,
        GoodRaceSafenessThreshold = 0.6f,
    };

    private static readonly DuelRules _rules = new()
    {
        DuelConfiguration = _times,
        Thresholds = [],
        Races = [],
        OnBoardingRaces = [],
        Pilots = [],
        EliteLeagues = [new(5000, 2f)],
        MaxCupsPointsAllowed = 9999,
        DuelParticipationXP = 30,
        AICupsPointsOffset = 0,
        BoostPercentage = 2f,
        Leagues = [new(0, 0f, 2f, 20f, 40f, -20f, -40f, 0f, 5f, 10f)],
    };

    private readonly List<string> _sent = [];
    private readonly List<int> _saved = [];
    private readonly List<int> _released = [];
    private readonly RTPacket _packet = new();
    private readonly RTPacket _read = new();
    private readonly Duel _duel;
    private readonly DuelSeat _ada = new(2, "ada", []);
    private readonly DuelSeat _ben = new(3, "ben", []);
    private DateTimeOffset _time = DateTimeOffset.UnixEpoch;
    private DateTimeOffset _diskFullUntil;
    private DateTimeOffset _disconnectedUntil;

    public DuelTests() =>
        _duel = new Duel(_times, [_ada, _ben], 7, 42, new JsonObject { ["UID"] = "" }, this, _time, new MinDuelTimes(50 * Second, 0));

    /// <summary>Ben's race ends in each possible way, while Ada always finishes.</summary>
    [Theory]
    [InlineData("slower", nameof(DuelFinish.RaceComplete), 1, 0)]
    [InlineData("faster", nameof(DuelFinish.RaceComplete), 0, 1)]
    [InlineData("is faster than any car", nameof(DuelFinish.CarBroken), 1, 0)]
    [InlineData("breaks down", nameof(DuelFinish.CarBroken), 1, 0)]
    [InlineData("breaks down silently", nameof(DuelFinish.CarBroken), 1, 0)]
    [InlineData("gives up", nameof(DuelFinish.PlayerGaveUp), 1, 0)]
    [InlineData("quits", nameof(DuelFinish.RageQuit), 1, 0)]
    [InlineData("is lost", nameof(DuelFinish.Drop), 1, 0)]
    [InlineData("never comes", nameof(DuelFinish.Timeout), 1, 0)]
    [InlineData("has a bad connection", nameof(DuelFinish.RaceComplete), 1, 0)]
    public void PlayerLosesTheDuelByDroppingOutOrFinishingLater(string what, string expected, int wonByAda, int wonByBen)
    {
        Start();
        Run(80);
        End(_ben, what);
        Assert.Equal(what is not ("slower" or "faster" or "never comes" or "has a bad connection"), _sent.Contains("2 <- 220 3 -1"));
        bool isAlone = _ada.Rival is null;
        Assert.Equal(what is "gives up" or "quits" or "is lost", isAlone);
        // Messages from a car that another game has taken over are no longer passed on.
        _sent.Clear();
        SendMessage(_ben, OPCodes.MultiplayerData, payload: [1]);
        Assert.Equal(!isAlone, _sent.Contains("2 <- 200"));

        // Ada's game now drives Ben's car. Ben has lost even if his car is faster.
        if (isAlone)
            Finish(_ada, -2, 70);
        Finish(_ada, 2, what == "has a bad connection" ? 65 : 80);
        if (!isAlone)
            Finish(_ada, 3, 90);
        // A player who has given up may stay and watch.
        if (what == "gives up")
            Assert.Contains($"3 <- 220 2 {80 * Second}", _sent);
        if (what is "slower" or "faster" or "has a bad connection")
            Finish(_ben, 3, what == "slower" ? 81 : 79);
        if (_ben.Rival is null)
            Finish(_ben, -3, 95);
        Run(100);
        Assert.Equal(expected, $"{_ben.Finish}");
        Assert.Equal((wonByAda, wonByBen), (WinsOf(_ada), WinsOf(_ben)));
        Assert.Equal([2, 3], _saved.Order());
        Assert.Single(_sent, static line => line.StartsWith("2 <- 230"));

        static int WinsOf(DuelSeat seat) => Math.Max(0, seat.Rewards!.Outcome);
    }

    public static MatrixTheoryData<string, string, int> Ends =>
        new(
            ["arrives", "breaks down", "gives up", "quits", "is lost"],
            ["arrives", "breaks down", "gives up", "quits", "is lost", "does nothing"],
            [5, 100]
        );

    /// <summary>Ben's race ends first. If he finishes, he can't lose any more. If he drops out, Ada can't lose any more.</summary>
    [Theory]
    [MemberData(nameof(Ends))]
    public void OnlyOnePlayerLosesHoweverTheDuelEnds(string ben, string ada, int later)
    {
        Start();
        Run(60);
        End(_ben, ben);
        Assert.Equal(ben == "arrives" ? 3 : 2, Assert.Single(_released));
        Run(later);
        End(_ada, ada);
        Run(1800);
        Assert.Equal(ben == "arrives" ? (1, -1) : (-1, ada == "arrives" ? 1 : 0), (_ben.Rewards?.Outcome, _ada.Rewards?.Outcome));
        Assert.Equal([2, 3], _saved.Order());
    }

    /// <summary>A full disk delays the result until it can be stored.</summary>
    [Fact]
    public void FullDiskDelaysStoringTheDuelResult()
    {
        Start();
        Run(80);
        _diskFullUntil = _time.AddSeconds(6);
        Finish(_ada, 2, 80);
        Finish(_ben, 3, 81);
        Run(5);
        Assert.Empty(_saved);
        Run(2);
        Assert.Equal([2, 3], _saved.Order());
        Assert.Single(_sent, static line => line.StartsWith("2 <- 230"));
    }

    /// <summary>The services limit the data per second, so that a player can't flood the rival's connection.</summary>
    [Fact]
    public void ServicesLimitTheMessagesAPlayerSendsPerSecond()
    {
        Start();
        for (int second = 0; second < 2; second++)
        {
            Run(1);
            _sent.Clear();
            for (int i = 0; i < 1000; i++)
                SendMessage(_ben, OPCodes.MultiplayerData, payload: [.. Enumerable.Repeat((byte)1, 4000)]);
            Assert.InRange(_sent.Count(static line => line == "2 <- 200"), 10, 20);
        }
    }

    /// <summary>The winner gets the result while the slower player drives on.</summary>
    /// <param name="rival">Seconds that the slower player's game reports. This time is too short if the game was suspended.</param>
    [Theory]
    [InlineData(82)]
    [InlineData(65)]
    public void WinnerGetsTheResultBeforeTheSlowerPlayerFinishes(int rival)
    {
        Start();
        Run(66);
        Finish(_ada, 2, 66);
        Run(16);
        Assert.Equal((1, null), (_ada.Rewards?.Outcome, _ben.Finish));
        Finish(_ben, 3, rival);
        Assert.Equal((-1, DuelFinish.RaceComplete), (_ben.Rewards?.Outcome, _ben.Finish));
        Assert.Contains(_sent, static line => line.StartsWith("2 <- 220 3 82"));
        Assert.Equal([2, 3], _saved);
    }

    /// <summary>Right after the start, Ben reports a time of 130 s. Ada still has these 130 s and another 90 s to finish.</summary>
    [Fact]
    public void PlayerCanFinishUntilNinetySecondsAfterTheRivalsTime()
    {
        Start();
        Finish(_ben, 3, 130);
        Run(210);
        Assert.Null(_ada.Finish);
        Run(15);
        Assert.Equal(DuelFinish.Timeout, _ada.Finish);
    }

    /// <summary>Players can pause tutorial duels.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyTutorialDuelsHaveNoTimeLimit(bool isTutorial)
    {
        var player = new DuelSeat(2, "ada", []) { Box = isTutorial ? new DuelBox(0, []) : null };
        var duel = new Duel(_times, [player], 7, 42, [], this, _time);
        duel.Connect(player);
        player.SetReady();
        for (int seconds = 0; seconds < 2000; seconds++)
            duel.Tick(_time = _time.AddSeconds(1));
        Assert.Equal(isTutorial, player.Finish is null);
    }

    /// <summary>A player whose car breaks down is certain to lose, so the result is stored as soon as they leave.</summary>
    [Fact]
    public void DefeatByABrokenCarIsStoredWhenThePlayerLeaves()
    {
        Start();
        SendMessage(_ben, OPCodes.RaceAbandoned);
        Run(1);
        Assert.Empty(_saved);
        _duel.Disconnect(_ben, _time);
        Run(1);
        Assert.Equal([3], _saved);
    }

    /// <summary>The host's machine hangs, and Ben's connection is lost. He only loses the duel if the connection is lost much later.</summary>
    /// <param name="lostAfter">Seconds from the last hang until the connection is lost; -1 if the connection is lost before the hangs.</param>
    /// <param name="car">The time of Ben's car in seconds. Ada needs 100 s.</param>
    /// <param name="cups">The cups that Ada wins: 27 for a victory.</param>
    [Theory]
    [InlineData(-1, false, 101, 27)]
    [InlineData(1, false, 99, 0)]
    [InlineData(30, true, 99, 27)]
    public void PlayerDisconnectedWhileTheHostHangsDoesntLose(int lostAfter, bool hasResult, int car, int cups)
    {
        Start();
        Run(20);
        if (lostAfter < 0)
            _duel.Disconnect(_ben, _time);
        for (int i = 0; i < 2; i++)
        {
            _time = _time.AddSeconds(7);
            Run(1);
        }
        Run(Math.Max(0, lostAfter));
        _duel.Disconnect(_ben, _time);
        Run(3);
        Assert.Equal(hasResult ? [3] : [], _saved);
        Finish(_ada, 2, 100);
        Finish(_ada, -2, car);
        Run(100);
        Assert.Equal(cups, _ada.Rewards?.Cups);
        _duel.Disconnect(_ada, _time);
        Run(3);
        Assert.True(_duel.IsOver);
        // A player who isn't released would lose the duel at the next login.
        Assert.Equal(!hasResult, _released.Contains(3));
    }

    /// <summary>The host's machine sleeps for an hour. Later, both players lose the connection, but neither loses the duel.</summary>
    [Fact]
    public void PlayersDisconnectedAfterTheHostSleptDontLose()
    {
        Start();
        Run(20);
        _time = _time.AddHours(1);
        Run(50);
        Assert.Empty(_saved);
        _duel.Disconnect(_ada, _time);
        Run(1);
        _duel.Disconnect(_ben, _time);
        Run(3);
        Assert.Empty(_saved);
        Assert.True(_duel.IsOver);
    }

    /// <summary>The host loses the network during the race. The slower player has only lost if the rival finished before that.</summary>
    [Theory]
    [InlineData(3, -1)]
    [InlineData(0, null)]
    public void SlowerPlayerLosesIfTheHostGoesOfflineAfterTheRivalFinished(int heardAfter, int? outcome)
    {
        Start();
        Run(70);
        if (heardAfter == 0)
            _disconnectedUntil = _time.AddSeconds(60);
        Run(1);
        Finish(_ada, 2, 70);
        Run(heardAfter);
        _disconnectedUntil = _time.AddSeconds(60);
        Run(6);
        _duel.Disconnect(_ben, _time);
        Run(3);
        Assert.Equal((1, outcome), (_ada.Rewards?.Outcome, _ben.Rewards?.Outcome));
    }

    /// <summary>A host who is behind can't win by cutting their own connection.</summary>
    /// <param name="closes">Whether the host's system closes the connection immediately.</param>
    [Theory]
    [InlineData(5, false)]
    [InlineData(12, false)]
    [InlineData(5, true)]
    [InlineData(12, true)]
    public void HostCantWinByCuttingTheConnection(int arrival, bool closes)
    {
        _ada.IsOwn = true;
        Start();
        Run(60);
        _disconnectedUntil = _time.AddSeconds(60);
        for (int second = 0; second < 30; second++)
        {
            if (second == 2)
                Finish(_ada, 3, 70);
            if (second == (closes ? 0 : 8))
                _duel.Disconnect(_ben, _time, closes ? static () => true : null);
            if (second == arrival)
                Finish(_ada, 2, 75);
            Run(1);
        }
        Assert.Equal((0, null), (_ada.Rewards?.Outcome, _ben.Rewards));
    }

    /// <summary>A player who disconnects, returns and disconnects again has lost. The host's network worked in between.</summary>
    [Fact]
    public void PlayerWhoDisconnectsTwiceLosesTheDuel()
    {
        _ada.IsOwn = true;
        Start();
        Run(60);
        for (int i = 0; i < 2; i++)
        {
            _duel.Disconnect(_ben, _time);
            _disconnectedUntil = _time.AddSeconds(2.5);
            Run(2);
            _duel.Connect(_ben);
            Run(1);
        }
        _duel.Disconnect(_ben, _time);
        Run(3);
        Assert.Equal(-1, _ben.Rewards?.Outcome);
    }

    /// <summary>
    /// A player who leaves before the race has no result. The other player can win cups against the remaining car, but can't lose any.
    /// </summary>
    /// <param name="loadedFor">
    /// Seconds from the end of loading until the player leaves; 0 if the player leaves during loading. The lights go out after 11 s. Players who
    /// disconnect up to 2 s later still count as having left before the race.
    /// </param>
    [Theory]
    [InlineData(0, "is lost", 70, 0)]
    [InlineData(0, "quits", 90, 30)]
    [InlineData(2, "is lost", 90, 30)]
    [InlineData(4, "gives up", 70, 0)]
    [InlineData(10, "quits", 70, 0)]
    [InlineData(10, "gives up", 90, 30)]
    [InlineData(12, "is lost", 70, 0)]
    public void PlayerWhoLeavesBeforeTheRaceDoesntLose(int loadedFor, string how, int car, int cups)
    {
        _duel.Connect(_ada);
        _duel.Connect(_ben);
        Run(5);
        if (loadedFor > 0)
            foreach (DuelSeat player in new[] { _ada, _ben })
                SendMessage(player, OPCodes.PlayerReady);
        Run(loadedFor);
        Assert.DoesNotContain(_sent, static line => line.EndsWith("race"));
        End(_ben, how);
        Run(3);
        SendMessage(_ada, OPCodes.PlayerReady);
        Run(14);
        Assert.Contains(_sent, static line => line.EndsWith("race"));
        // If Ada weren't released, she might lose by closing her game.
        Assert.Contains(2, _released);
        Finish(_ada, -2, car);
        Finish(_ada, 2, 80);
        Run(100);
        Assert.Equal((null, cups), (_ben.Rewards, _ada.Rewards?.Cups));
    }

    /// <summary>
    /// If the rival drops out just after the start, no player is recorded as being in the race. The other player can then close the game without
    /// losing.
    /// </summary>
    [Theory]
    [InlineData("quits")]
    [InlineData("gives up")]
    [InlineData("breaks down")]
    public void PlayerCantLoseIfTheRivalDropsOutAtTheStart(string how)
    {
        Start();
        Run(6);
        End(_ben, how);
        Run(5);
        Assert.Contains(_sent, static line => line == " in the race");
    }

    /// <summary>
    /// A player who disconnects before the lights go out is replaced immediately. Duels have a rolling start, so the player's car is already moving.
    /// </summary>
    [Fact]
    public void PlayerWhoDisconnectsBeforeTheStartIsReplacedAtOnce()
    {
        Start();
        _duel.Disconnect(_ben, _time);
        Run(1);
        Assert.Contains("2 <- 150 3 -2 1", _sent);
    }

    /// <summary>
    /// A player whose car breaks down after the rival's game was killed doesn't lose. The services only notice the killed game some seconds later.
    /// </summary>
    /// <param name="raced">Seconds until the game is killed. The lights go out after five seconds.</param>
    [Theory]
    [InlineData(5)]
    [InlineData(60)]
    public void PlayerDoesntLoseByBreakdownAfterTheRivalsGameWasKilled(int raced)
    {
        Start();
        Run(raced);
        _duel.Disconnect(_ben, _time);
        Run(1);
        SendMessage(_ada, OPCodes.RaceAbandoned);
        Run(20);
        Assert.Equal(0, _ada.Rewards?.Outcome);
    }

    /// <summary>The result waits at most 15 s for an AI rival. The rival's time is sent when the rival finishes.</summary>
    [Theory]
    [InlineData(true, 1, 82)]
    [InlineData(false, -1, 45)]
    public void AiRivalsTimeIsSentEvenIfItFinishesAfterTheResult(bool hasFinished, int outcome, int rival)
    {
        _duel.Connect(_ada);
        Run(4);
        SendMessage(_ada, OPCodes.PlayerReady);
        Run(76);
        if (hasFinished)
            Finish(_ada, 2, 66);
        else
            SendMessage(_ada, OPCodes.RaceAbandoned);
        Run(16);
        Assert.Equal(outcome, _ada.Rewards?.Outcome);
        Assert.DoesNotContain(_sent, static line => line.StartsWith("2 <- 220 -2"));
        Finish(_ada, -2, rival);
        Run(1);
        Assert.Equal($"2 <- 220 -2 {rival * Second}", _sent[^1]);
        Assert.Equal([2], _saved);
    }

    /// <summary>Ada gets her reward as soon as she quits, because the services may end with her game.</summary>
    /// <param name="seconds">The time that Ada's game reports. 130 s haven't passed yet, so this time earns nothing.</param>
    [Theory]
    [InlineData(66, 1)]
    [InlineData(130, null)]
    public void WinnerAgainstAnAiRivalIsRewardedOnQuitting(int seconds, int? outcome)
    {
        _duel.Connect(_ada);
        Run(4);
        SendMessage(_ada, OPCodes.PlayerReady);
        Run(76);
        Finish(_ada, 2, seconds);
        Assert.Empty(_saved);
        End(_ada, "quits");
        Assert.Equal(outcome, _ada.Rewards?.Outcome);
    }

    /// <summary>
    /// A player who never connects is replaced by an AI rival with a negative ID. The ID must not contain the Swedish minus sign, which games can't
    /// parse.
    /// </summary>
    [Fact]
    public void PlayerWhoNeverConnectsIsReplacedByAnAiRival()
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("sv-SE");
        _duel.Connect(_ada);
        Run(4);
        Assert.Equal("2 <- 100 7 42 2;-2", Assert.Single(_sent));

        // No other player waits for Ada, so she may take any time to load.
        Run(600);
        SendMessage(_ada, OPCodes.PlayerReady);
        Run(1);
        Assert.Null(_ada.Finish);
        Assert.Contains("2 <- 120", _sent);
        _duel.Disconnect(_ada, _time);
        Run(3);
        Assert.True(_duel.IsOver);
    }

    /// <summary>Players have a minute to load, because they may have to download the circuit.</summary>
    [Fact]
    public void PlayerWhoLoadsForOverAMinuteIsReplaced()
    {
        _duel.Connect(_ada);
        _duel.Connect(_ben);
        Run(1);
        SendMessage(_ada, OPCodes.PlayerReady);
        Run(61);
        Assert.Equal(["2 <- 140 3", "2 <- 150 3 -2 1", "3 <- 140 3", "3 closed", "2 <- 120"], _sent[2..7]);
        Run(4);
        Assert.Contains(_sent, static line => line.StartsWith("2 <- 130"));
    }

    [Fact]
    public void BeatingARivalWithMoreCupsWinsMoreCups()
    {
        Assert.True(CupsFor(1000, 2000) > CupsFor(1000, 1000) && CupsFor(1000, 1000) > CupsFor(2000, 1000));
        Assert.InRange(CupsFor(1000, 3000), 38, 40);
        // The number of cups never falls below 0.
        Assert.Equal(-5, CupsFor(5, 5, hasWon: false));
        Assert.InRange(CupsFor(3000, 1000, hasWon: false), -40, -38);

        static int CupsFor(int own, int rival, bool hasWon = true)
        {
            var player = new DuelSeat(2, "ada", [])
            {
                Finish = DuelFinish.RaceComplete,
                OwnTimes = { Chrono = hasWon ? 5 : 7 },
                Rival = new DuelSeat(3, "ben", new JsonObject { ["ranking"] = new JsonObject { ["cupsPoints"] = rival } })
                {
                    OwnTimes = { Chrono = 6 },
                },
            };
            return DuelRewards.Compute(_rules, player, own, 0, new Random(1)).Cups;
        }
    }

    /// <summary>The points for winning a sector depend on the player's league, and in league 0 also on their cups.</summary>
    [Theory]
    [InlineData(4999, 1, 56)]
    [InlineData(5000, 0, 60)]
    [InlineData(6000, 0, 65)]
    [InlineData(7200, 0, 70)]
    [InlineData(9999, 0, 75)]
    public void PointsForAWonSectorDependOnLeagueAndCups(int cups, int league, int points)
    {
        var player = new DuelSeat(2, "ada", []) { Finish = DuelFinish.RaceComplete };
        player.OwnTimes.Sectors[1] = 5;
        player.SubstituteTimes.Sectors[1] = 6;
        Assert.Equal([0, points, 0], DuelRewards.Compute(DuelRecords.Build(), player, cups, league, new Random(1)).SectorPoints);
    }

    /// <summary>The stored account after some duels in a row, as the game reads it.</summary>
    [Fact]
    public void DuelResultsUpdateCupsLeagueAndWinStreak()
    {
        DuelRules rules = _rules with
        {
            Leagues =
            [
                new(300, 0f, 1f, 150f, 150f, -150f, -150f, 0f, 0f, 0f),
                new(100, 0f, 1f, 150f, 150f, -150f, -150f, 0f, 0f, 0f),
                new(0, 0f, 1f, 150f, 150f, -150f, -150f, 0f, 0f, 0f),
            ],
        };
        JsonObject data = Players.CreateNew();
        data["ranking"]!["leagueTier"] = 2;
        data["ranking"]!["highestLeagueReached"] = 2;
        data["adsProfile"]!["mainMenuAd"]!["duelsCount"] = 2;
        var account = new PlayerChange("ada", data);
        Assert.Equal("150 1 1", Race(hasWon: true));
        Assert.Equal("300 0 2", Race(hasWon: true));
        Assert.Equal("150 1 -1", Race(hasWon: false));
        // No player becomes a beginner again, or falls to a beginner's cups.
        Assert.Equal("100 1 -2", Race(hasWon: false));
        Assert.Equal(
            ["2 1 True", "1 0 True", "0 1 False"],
            account
                .Messages.Where(static message => message.ExtensionCode == "leagueChangedExtensionCode")
                .Select(static message =>
                    $"{message.Data["previousLeagueTier"]} {message.Data["nextLeagueTier"]} {(bool)message.Data["newHighestLeague"]!}"
                )
        );
        JsonObject tier = Assert
            .Single(account.Messages, static message => message.ExtensionCode == "eliteLeagueChangedExtensionCode")
            .Data;
        Assert.Equal("0 True", $"{tier["nextLeagueTier"]} {(bool)tier["newHighestLeague"]!}");
        Assert.Equal(
            "300 4 2 120 0",
            $"{data["ranking"]!["maxCupsPoints"]} {data["ranking"]!["matchsCount"]} {data["ranking"]!["duelsWon"]} "
                + $"{data["wallet"]!["xp"]} {data["adsProfile"]!["mainMenuAd"]!["duelsCount"]}"
        );

        string Race(bool hasWon)
        {
            var player = new DuelSeat(2, "ada", [])
            {
                Finish = DuelFinish.RaceComplete,
                OwnTimes = { Chrono = 5 },
                SubstituteTimes = { Chrono = hasWon ? 6 : 4 },
            };
            JsonNode ranking = data["ranking"]!;
            DuelRewards
                .Compute(rules, player, (int)ranking["cupsPoints"]!, (int)ranking["leagueTier"]!, new Random(1))
                .Apply(rules, account);
            return $"{ranking["cupsPoints"]} {ranking["leagueTier"]} {ranking["winLoseStreak"]}";
        }
    }

    [Fact]
    public void RewardDoesntOverflowAFullWallet()
    {
        JsonObject data = Players.CreateNew();
        data["wallet"]!["resourcePoints"] = int.MaxValue;
        new DuelRewards(1, 0, 0, -1, 0, 50, [10, 0, 0]).Apply(_rules, new PlayerChange("ada", data));
        Assert.Equal(int.MaxValue, (int)data["wallet"]!["resourcePoints"]!);
    }

    void IDuelOutput.Send(int peerId, ReadOnlySpan<byte> packet, DeliveryIntent intent)
    {
        Assert.True(_read.TryRead(packet.ToArray()));
        RTData data = _read.Data;
        if (_read.OpCode is OPCodes.ClockRepeater or OPCodes.RepeatedClockSynchronization)
            return;
        _sent.Add(
            _read.OpCode == OPCodes.LoadScene
                ? $"{peerId} <- 100 {data.GetInt(2)} {data.GetInt(3)} {data.GetString(4)}"
                : $"{peerId} <- {_read.OpCode} {string.Join(' ', Enumerable.Range(1, 6).Where(key => data.Has((uint)key)).Select(key => data.GetLong((uint)key)))}".Trim()
        );
    }

    void IDuelOutput.Close(int peerId)
    {
        _sent.Add($"{peerId} closed");
        _duel.Disconnect(_duel.Find(peerId)!, _time);
    }

    void IDuelOutput.Begin(IReadOnlyList<DuelSeat> players) =>
        _sent.Add($"{string.Join(' ', players.Select(static player => player.PeerId))} in the race");

    void IDuelOutput.Release(DuelSeat player) => _released.Add(player.PeerId);

    void IDuelOutput.SaveResults(IReadOnlyList<DuelSeat> players)
    {
        if (_time < _diskFullUntil)
            throw new IOException("No space left on device");
        foreach (DuelSeat player in players)
        {
            _saved.Add(player.PeerId);
            player.Rewards = DuelRewards.Compute(_rules, player, 100, 0, new Random(1));
        }
    }

    DuelRewards IDuelOutput.Boost(DuelSeat player) => player.Rewards!.Boost(2f);

    private void Start()
    {
        _duel.Connect(_ada);
        _duel.Connect(_ben);
        Run(1);
        SendMessage(_ada, OPCodes.PlayerReady);
        SendMessage(_ben, OPCodes.PlayerReady);
        Run(6);
    }

    private void Run(int seconds)
    {
        for (int i = 0; i < seconds * 10; i++)
        {
            _time = _time.AddSeconds(0.1);
            // Once a second, each connected game answers the clock message of the services.
            if (i % 10 == 0 && _time >= _disconnectedUntil)
                foreach (DuelSeat player in new[] { _ada, _ben })
                    if (player.IsConnected)
                        SendMessage(player, OPCodes.RepeatedClockSynchronization, new RTData().SetLong(DataKeys.ClientTime, 0));
            _duel.Tick(_time);
        }
    }

    private void End(DuelSeat player, string how)
    {
        switch (how)
        {
            case "arrives":
                Finish(player, player.PeerId, (int)(_time - DateTimeOffset.UnixEpoch).TotalSeconds - 7);
                break;
            case "is faster than any car":
                Finish(player, player.PeerId, 1);
                break;
            case "breaks down":
                SendMessage(player, OPCodes.RaceAbandoned, new RTData().SetInt(DataKeys.PlayerPeerID, player.PeerId));
                break;
            case "breaks down silently":
                SendMessage(player, OPCodes.RaceAbandoned);
                break;
            case "gives up":
                SendMessage(player, OPCodes.PlayerGiveUp);
                break;
            case "quits":
                SendMessage(player, OPCodes.PlayerQuit);
                break;
            case "is lost":
                _duel.Disconnect(player, _time);
                Run(3);
                break;
            case "has a bad connection":
                SendMessage(player, OPCodes.BadConnection);
                break;
        }
    }

    private void Finish(DuelSeat player, int car, int seconds) =>
        SendMessage(
            player,
            OPCodes.RaceFinished,
            new RTData()
                .SetInt(DataKeys.PlayerPeerID, car)
                .SetLong(DataKeys.ChronoTicks, seconds * Second)
                .SetFloat(DataKeys.RaceSafenessValue, 1f)
        );

    private void SendMessage(DuelSeat player, int opCode, RTData? data = null, byte[]? payload = null)
    {
        // Don't read into _read, because the duel's responses overwrite it.
        var said = new RTPacket();
        said.TryRead(
            (
                payload is null
                    ? _packet.Write(opCode, 0, DeliveryIntent.RELIABLE, [0], data ?? new RTData())
                    : _packet.Write(opCode, 0, DeliveryIntent.RELIABLE, [0], payload)
            ).ToArray()
        );
        _duel.Receive(player, said, _time);
    }
}
