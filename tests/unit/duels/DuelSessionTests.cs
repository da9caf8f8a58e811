using System.Text.Json.Nodes;
using Database;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Network;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;
using static Zorvik.Network.GSRTServer;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Duels;

/// <summary>Tests duels of the shipped game from the search for a rival to the rewards, without driving the race.</summary>
public sealed class DuelSessionTests : ShippedGameTest
{
    private const long Second = TimeSpan.TicksPerSecond;

    private readonly List<string> _received = [];
    private DateTime _start;

    private static GSRTManager Session => GSRTManager.Instance;
    private static MatchMaker MatchMaker => MatchMaker.Instance;

    [Fact]
    public void TwoPlayersAreMatchedAndTheirDuelIsRewarded()
    {
        GoToMenu();
        var ada = new SecondPlayer("ada");
        MatchMaker.SearchOpponent();
        ada.Search();
        AwaitMatch(ada);
        GSRTSessionInfo info = Session.RTSessionInfo!;
        Assert.Equal(ada.PeerId, Assert.Single(info.OpponentsPeerIds));
        Assert.False(info.IsPlayingAlone);
        Assert.Equal("2;3", string.Join(';', info.SortedPhysicalPlayersPeerIds!));
        Assert.Equal($"{OPCodes.LoadScene} {MatchMaker.RaceUID} {info.RandomSeed} 2;3", ada.Received[0]);

        Session.SendIsReadyToServer();
        Await(ada, () => _start != default, "the start message");
        Assert.InRange((_start - ZorvikTime.UtcNow).TotalSeconds, 1.8, 2.1);
        Await(ada, () => ZorvikTime.UtcNow >= _start, "the start");

        // The services drop messages that a player sends in the name of the server or of the rival's car.
        Session.SendBytesArrayToAll(OPCodes.MultiplayerData, [1, 2, 3]);
        ada.SendBytes(0, 9);
        ada.SendBytes(4, 5);
        ada.Finish(info.PeerId, Second);
        for (int sector = 0; sector < 3; sector++)
        {
            Session.SendSectorPassedToServer(info.PeerId, sector, (20 + sector) * Second);
            // The rival reports the sector's time in each lap, and the best one counts.
            foreach (int seconds in new[] { 22, 21, 23 })
                ada.PassSector(ada.PeerId, sector, seconds * Second);
        }
        Session.SendRaceFinishedToServer(info.PeerId, 263 * Second, 1f, 1f, 1f);
        Run(ada, 1f);
        Assert.DoesNotContain(_received, static line => line.StartsWith($"{OPCodes.MainQuestRewards}"));
        ada.Finish(ada.PeerId, 264 * Second);
        Await(ada, () => _received.Exists(static line => line.StartsWith($"{OPCodes.SideQuestRewards}")), "the rewards");

        Assert.Equal([1, 2, 3], Assert.Single(ada.Payloads));
        Assert.Contains($"{OPCodes.MultiplayerData} from {ada.PeerId} 0405", _received);
        Assert.DoesNotContain(_received, static line => line.EndsWith("0009"));
        Assert.Contains($"{OPCodes.RaceData} {ada.PeerId} {264 * Second}", _received);
        string[] rewards = FindRewards();
        int cups = int.Parse(rewards[1]);
        int experience = int.Parse(rewards[5]);
        Assert.InRange(cups, 25, 35);
        Assert.True(experience > 0);
        // The player gets rewards for the sectors in which they were faster.
        Assert.Matches($"^{OPCodes.SideQuestRewards} [1-9][0-9]* 0 0$", _received[^1]);
        Assert.Equal((0, 1, 0), StandingOf(ada.SignIn()));

        // The services have stored the results that they sent to the game, and only once.
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal(cups, ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking.CupsPoints);
    }

    [Fact]
    public void SearchWithoutPlayersFindsAnAiRival()
    {
        GoToMenu();
        float duration = 0f;
        MatchMaker.SearchDurationUpdated += seconds => duration = seconds;
        MatchMaker.SearchOpponent();
        AwaitRival();
        Assert.Equal(9f, duration);
        GSRTSessionInfo info = Session.RTSessionInfo!;
        Assert.True(info.IsPlayingAlone);
        Assert.Equal(-info.PeerId, Assert.Single(info.OpponentsPeerIds));
        Assert.True(info.OpponentProfile!.IsAI);
        Assert.NotEmpty(MatchMaker.OpponentProfile!.Nickname);
        Session.SendIsReadyToServer();
        Await(null, () => _start != default && ZorvikTime.UtcNow >= _start, "the start");
        Session.SendRaceAbandonedToServer(-info.PeerId);
        Session.SendRaceFinishedToServer(info.PeerId, 263 * Second, 1f, 1f, 1f);
        Await(null, () => _received.Exists(static line => line.StartsWith($"{OPCodes.SideQuestRewards}")), "the rewards");
        Assert.Contains($"{OPCodes.RaceData} {-info.PeerId} -1", _received);
        Session.Disconnect("over", triggerError: false);
        Assert.Null(Session.RTSessionInfo);
    }

    [Fact]
    public void DisconnectedRivalLosesAndIsReplacedByAnAiDriver()
    {
        SecondPlayer ada = BeginDuel();
        ChangePlayer(static player => player["ranking"]!["cupsPoints"] = 300, (string)ada.SignIn()[Keys.UID.Value]!);
        AwaitRace(ada);
        ada.PassSector(ada.PeerId, 0, 19 * Second);
        Run(ada, 0.1f);
        GSRTSessionInfo info = Session.RTSessionInfo!;
        ada.Disconnect();
        Await(null, () => info.IsPlayingAlone, "the substitute");
        Assert.Equal(-info.PeerId, Assert.Single(info.OpponentsPeerIds));
        Assert.True(info.SwitchedFromHumanToAI);
        Assert.Contains($"lost {ada.PeerId}", _received);
        // The rival has lost, even though the car drives on and finishes first.
        Assert.Contains($"{OPCodes.RaceData} {ada.PeerId} -1", _received);
        Session.SendRaceFinishedToServer(-info.PeerId, 70 * Second, 0f, 0f, 0f);
        Session.SendRaceFinishedToServer(info.PeerId, 263 * Second, 1f, 1f, 1f);
        Await(null, () => _received.Exists(static line => line.StartsWith($"{OPCodes.SideQuestRewards}")), "the rewards");
        Assert.InRange(int.Parse(FindRewards()[1]), 25, 35);
        // When the rival signs in again, a message says what leaving has cost.
        (int cups, int duels, int won) = StandingOf(ada.SignIn());
        Assert.Equal((1, 0), (duels, won));
        JsonArray messages = ada.Listen().Result.AsArray();
        JsonNode news = messages.Single(static message => (string?)message![BackendProtocol.ExtensionCode] == BackendProtocol.DuelLeft)!;
        Assert.Equal(300 - cups, (int)news[BackendProtocol.Data]![Keys.Ranking.CupsPoints.Value]!);
        Assert.InRange(cups, 250, 299);
    }

    /// <summary>A player who arrives first, or whose rival quits, can't lose any more. Killing the game then costs nothing.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void KillingTheGameCostsNoCupsOnceTheDuelCantBeLost(bool hasArrived)
    {
        SecondPlayer ada = BeginDuel();
        AwaitRace(ada);
        ChangePlayer(static player => player["ranking"]!["cupsPoints"] = 300);
        if (hasArrived)
            Session.SendRaceFinishedToServer(Session.RTSessionInfo!.PeerId, 263 * Second, 1f, 1f, 1f);
        else
            ada.Send(OPCodes.PlayerQuit);
        Run(ada, 0.1f);
        Kill();
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal(300, KivoPlayerProfile.Current!.Ranking.CupsPoints);
    }

    /// <summary>A player whose car breaks down loses the duel. The loss is stored when they quit, even if the rival is still racing.</summary>
    [Fact]
    public void BrokenCarLosesTheDuelEvenIfThePlayerQuits()
    {
        SecondPlayer ada = BeginDuel();
        AwaitRace(ada);
        ChangePlayer(static player => player["ranking"]!["cupsPoints"] = 300);
        Session.SendRaceAbandonedToServer(Session.RTSessionInfo!.PeerId);
        Run(ada, 0.1f);
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.InRange(KivoPlayerProfile.Current!.Ranking.CupsPoints, 250, 299);
    }

    /// <summary>
    /// A player who has arrived may start the next duel before the rival arrives. The end of the first duel doesn't affect the next one.
    /// </summary>
    [Fact]
    public void LateEndOfThePreviousDuelDoesntAffectTheNext()
    {
        SecondPlayer ada = BeginDuel();
        Session.SendRaceFinishedToServer(Session.RTSessionInfo!.PeerId, 263 * Second, 1f, 1f, 1f);
        Session.Disconnect("in the menu", triggerError: false);
        _start = default;
        MatchMaker.SearchOpponent();
        AwaitRival();
        Session.SendIsReadyToServer();
        Await(ada, () => _start != default, "the next start");
        AwaitRace(ada);
        ChangePlayer(static player => player["ranking"]!["cupsPoints"] = 300);
        ada.Finish(ada.PeerId, 264 * Second);
        Run(ada, 0.1f);
        Kill();
        Launch();
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "what that has cost");
    }

    /// <summary>A duel sets the game's clock to the services' time. The machine's clock may have been corrected since the game started.</summary>
    [Fact]
    public void DuelSetsTheGameClockToTheTimeOfTheServices()
    {
        SetDate(2027, 1, 20);
        GoToMenu();
        SetDate(2027, 3, 20);
        var ada = new SecondPlayer("ada");
        MatchMaker.SearchOpponent();
        ada.Search();
        AwaitMatch(ada);
        Session.SendIsReadyToServer();
        Await(ada, () => _start != default, "the start message");
        Assert.Equal(2027, ZorvikTime.UtcNow.Year);
        Assert.Equal(3, ZorvikTime.UtcNow.Month);
        Assert.Equal(20, ZorvikTime.UtcNow.Day);
    }

    /// <summary>A player who cancels the search is no longer matched with other players.</summary>
    [Fact]
    public void PlayerWhoCancelledTheSearchIsNotMatched()
    {
        GoToMenu();
        var ada = new SecondPlayer("ada");
        bool isCancelled = false;
        MatchMaker.CancelSuccess += () => isCancelled = true;
        MatchMaker.SearchOpponentOnBoarding("group of two", -1);
        Run(null, 0.5f);
        MatchMaker.CancelOpponentSearch();
        Await(null, () => isCancelled, "the end of the search");
        Assert.Equal(MatchMakerStatus.Innactive, MatchMaker.Status);
        ada.Search("group of two");
        AwaitServiceMessage(
            () =>
            {
                ada.Step();
                return ada.Received.Count > 0;
            },
            "a rival for the other"
        );
        Assert.EndsWith(" 2;-2", ada.Received[0]);
        Assert.Null(Session.RTSessionInfo);
    }

    /// <summary>No circuit is picked twice in a row. This includes the circuit of the last tutorial duel.</summary>
    [Fact]
    public void DuelsNeverUseTheSameCircuitTwiceInARow()
    {
        GoToMenu();
        KivoRacesCatalog races = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        int last = 0;
        for (int i = 0; i < 8; i++)
        {
            if (i == 0)
                TutorialManager.Instance._tutorialRaceSelector!.SearchOnboardingDuel(2);
            else
                MatchMaker.SearchOpponent();
            AwaitRival();
            int circuit = races.FindRace(MatchMaker.RaceUID)!.TrackUID;
            Assert.NotEqual(last, circuit);
            last = circuit;
            Session.Disconnect("enough", triggerError: false);
            StepFrames(30);
        }
    }

    private static (int Cups, int Duels, int Won) StandingOf(JsonNode player)
    {
        JsonNode ranking = player[Keys.Player.Ranking.Value]!;
        return (
            (int)ranking[Keys.Ranking.CupsPoints.Value]!,
            (int)ranking[Keys.Ranking.MatchsCount.Value]!,
            (int?)ranking[Keys.Ranking.DuelsWon.Value] ?? 0
        );
    }

    private static void AwaitMatch(SecondPlayer other) =>
        AwaitServiceMessage(
            () =>
            {
                other.Step();
                return MatchMaker.Status == MatchMakerStatus.Found;
            },
            "the match"
        );

    private static void Await(SecondPlayer? other, Func<bool> isTrue, string what) =>
        Await(
            () =>
            {
                other?.Step();
                return isTrue();
            },
            what
        );

    private static void Run(SecondPlayer? other, float seconds)
    {
        float end = Clock.RealTime + seconds;
        Await(other, () => Clock.RealTime >= end, $"{seconds} s");
    }

    /// <summary>Waits until the lights are out and leaving means losing.</summary>
    private void AwaitRace(SecondPlayer other) => Await(other, () => ZorvikTime.UtcNow >= _start.AddSeconds(8.5), "the race");

    /// <summary>Starts a duel and returns the rival.</summary>
    private SecondPlayer BeginDuel()
    {
        GoToMenu();
        var ada = new SecondPlayer("ada");
        MatchMaker.SearchOpponent();
        ada.Search();
        AwaitMatch(ada);
        Session.SendIsReadyToServer();
        Await(ada, () => _start != default && ZorvikTime.UtcNow >= _start, "the start");
        return ada;
    }

    /// <summary>Returns the words of the message with the main rewards: its code, the cups, and other values.</summary>
    private string[] FindRewards() => _received.Find(static line => line.StartsWith($"{OPCodes.MainQuestRewards}"))!.Split(' ');

    private void GoToMenu()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Session.StartRaceSynchronized += start => _start = start;
        Session.PlayerDisconnected += peer => _received.Add($"lost {peer}");
        Session.PacketReceived += packet => _received.Add(Describe(packet));

        static string Describe(RTPacket packet)
        {
            if (packet.OpCode == OPCodes.MultiplayerData)
                return $"{packet.OpCode} from {packet.Sender} {Convert.ToHexString(packet.Payload.Span)}";
            IEnumerable<uint> keys = Enumerable.Range(1, 6).Select(static key => (uint)key).Where(packet.Data.Has);
            return $"{packet.OpCode} {string.Join(' ', keys.Select(packet.Data.GetLong))}";
        }
    }
}
