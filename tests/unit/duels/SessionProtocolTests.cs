using Zorvik.Network;
using static Zorvik.Network.GSRTServer;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Duels;

/// <summary>Tests the game's side of duels, with a backend and a duel that the test controls.</summary>
public sealed class SessionProtocolTests : GameTest, IDuelConnector
{
    private readonly Backend _backend = new();
    private readonly GSRTManager _session;
    private readonly List<string> _received = [];
    private DuelLink _duel = new();

    public SessionProtocolTests()
    {
        BackendRTComponent.DuelConnector = this;
        GSManager manager = new SceneObject("Backend").AddComponent<GSManager>();
        manager.Link = _backend;
        manager.StartBackend(new BackendServerSettings());
        _session = new SceneObject("Session").AddComponent<GSRTManager>();
        _session.PlayerDisconnected += peer => _received.Add($"lost {peer}");
        _session.PacketReceived += packet => _received.Add($"packet {packet.OpCode}");
        _session.StartRaceSynchronized += _ => _received.Add("start");
        StepFrames(3);
    }

    /// <summary>The match and the response to the search arrive over separate connections, so the match may arrive first.</summary>
    [Fact]
    public void DuelMatchIsAcceptedBeforeTheSearchIsConfirmed()
    {
        Search();
        SendMatch();
        Assert.NotNull(_session.RTSessionInfo);
        _backend.AnswerNext();
        Assert.Equal(["started True 5"], _received);
    }

    [Fact]
    public void DisconnectingStopsTheSearchForADuel()
    {
        Search();
        _backend.AnswerNext();
        _session.Disconnect("time-out", triggerError: false);
        StepFrames(2);
        Assert.Equal([Keys.Matchmaking.StartMatchmakingEventKey.Value, Keys.Matchmaking.StopMatchmakingEventKey.Value], _backend.Requests);
        SendMatch();
        Assert.Null(_session.RTSessionInfo);
        _backend.AnswerNext();

        // If the search was refused, the services may still find a match. The game ignores this match.
        _received.Clear();
        Search();
        _backend.AnswerNext(isRefused: true);
        StepFrames(2);
        Assert.Equal(["started False"], _received);
        SendMatch();
        Assert.Null(_session.RTSessionInfo);
        ClearErrors();
    }

    /// <summary>The rival was found while the player cancelled the search.</summary>
    [Fact]
    public void DuelFoundWhileCancellingTheSearchIsClosed()
    {
        Search();
        SendMatch();
        bool? isStopped = null;
        _session.StopMatchmaking(isSuccess => isStopped = isSuccess);
        Assert.True(_duel.IsClosed);
        SendMatch();
        Assert.Null(_session.RTSessionInfo);
        _backend.AnswerNext();
        _backend.AnswerNext();
        Assert.True(isStopped);
    }

    /// <summary>Setting the game's clock must not change the measured duration of pending requests.</summary>
    [Fact]
    public void GameClockIsSetToTheServerTimeInADuel()
    {
        var clock = new SceneObject("Clock").AddComponent<ZorvikTime>();
        Begin();
        _duel.Say(OPCodes.SyncClock);
        StepFrames(60);
        long[] requestTimes = [.. _duel.Requests];
        Assert.True(requestTimes.Length >= 3);
        DateTime server = new(2031, 5, 6, 7, 8, 9, DateTimeKind.Utc);
        foreach (long time in requestTimes)
        {
            _duel.Say(
                OPCodes.InitialClockSynchronization,
                new RTData()
                    .SetLong(DataKeys.ClientTime, time - 100 * TimeSpan.TicksPerMillisecond)
                    .SetLong(DataKeys.ServerClock, (server - DateTime.UnixEpoch).Ticks)
            );
        }
        StepFrames(1);
        Assert.InRange(_session.RTSessionInfo!.InitialSyncRttMS, 100, 5000);
        Assert.InRange((ZorvikTime.UtcNow - server).TotalMilliseconds, 50, 2600);
        Assert.True(clock.IsTimeValid);
    }

    /// <summary>During the race, the game leaves a duel after five seconds without a message, unless the result has already arrived.</summary>
    [Fact]
    public void DuelEndsAfterFiveSecondsWithoutAMessage()
    {
        for (int duel = 0; duel < 2; duel++)
        {
            Begin();
            _duel.Say(OPCodes.StartRace, new RTData().SetLong(DataKeys.StartRaceTime, 1));
            StepFrames(60 * 4);
            _duel.Say(OPCodes.ClockRepeater, new RTData().SetInt(DataKeys.ClockIndex, 7));
            StepFrames(60 * 4);
            Assert.NotNull(_session.RTSessionInfo);
            Assert.Contains(OPCodes.RepeatedClockSynchronization, _duel.Received);
            StepFrames(60 * 2);
            Assert.Null(_session.RTSessionInfo);
            Assert.True(_duel.IsClosed);
        }
        Begin();
        _duel.Say(OPCodes.StartRace, new RTData().SetLong(DataKeys.StartRaceTime, 1));
        _duel.Say(OPCodes.MainQuestRewards);
        StepFrames(60 * 8);
        Assert.NotNull(_session.RTSessionInfo);
        Assert.Equal(["start", "start", "start", "packet 230"], _received);
    }

    /// <summary>A banner is shown while the game reconnects, and disappears however that ends.</summary>
    [Theory]
    [InlineData("he is back")]
    [InlineData("it is in vain")]
    [InlineData("he leaves")]
    [InlineData("the game ends")]
    public void ReconnectionBannerIsShownOnlyWhileReconnecting(string end)
    {
        var banner = new SceneObject("Banners").AddComponent<GSReconnectionIndicator>();
        banner._canvas = banner.SceneObject.AddComponent<Canvas>();
        banner._reconnectionGraphics = banner.SceneObject.AddComponent<UiRect>();
        banner._maintenanceGraphics = new SceneObject("Rest").AddComponent<UiRect>();
        GSManager.Instance._reconnectionIndicator = banner;
        Begin();
        StepFrames(2);
        Assert.False(banner._canvas.Enabled);
        _duel.State = DuelLinkState.Connecting;
        StepFrames(30);
        Assert.True(banner._canvas.Enabled);
        Assert.NotNull(_session.RTSessionInfo);
        if (end == "he leaves")
            _session.Disconnect("leaves", triggerError: false);
        else if (end == "the game ends")
            EngineObject.Destroy(_session);
        else
            _duel.State = end == "he is back" ? DuelLinkState.Ready : DuelLinkState.Broken;
        StepFrames(60);
        Assert.False(banner._canvas.Enabled);
        Assert.Equal(end == "he is back", _session != null && _session.RTSessionInfo is not null);
        ClearErrors();
    }

    [Fact]
    public void EachDuelMessageIsAcknowledged()
    {
        Begin();
        _duel.Say(OPCodes.SyncClock);
        StepFrames(60 * 3);
        Assert.Equal(10, _duel.Received.Count(static code => code == OPCodes.InitialClockSynchronization));
        _duel.Received.RemoveAll(static code => code == OPCodes.InitialClockSynchronization);
        _duel.Say(OPCodes.DisconnectPlayer, new RTData().SetInt(DataKeys.PlayerPeerID, 3));
        _duel.Say(OPCodes.ChangePlayerPeerId, new RTData().SetInt(DataKeys.PlayerPeerID, 3).SetInt(DataKeys.NewPeerID, -2));
        _duel.Say(OPCodes.SectorData);
        _duel.Say(205);
        _duel.Say(OPCodes.StartRace);
        StepFrames(2);
        ExpectError("Packet op code not recognized (code = 205)");
        ExpectError("Packet ignored (code = 130)");
        Assert.Equal([OPCodes.SyncClockAck, OPCodes.DisconnectPlayerAck, OPCodes.ChangePlayerPeerIdAck], _duel.Received);
        Assert.Equal(["lost 3", "packet 210"], _received);
        Assert.True(_session.RTSessionInfo!.IsPlayingAlone);

        _duel.Say(OPCodes.DisconnectPlayer, new RTData().SetInt(DataKeys.PlayerPeerID, 2));
        StepFrames(2);
        Assert.Null(_session.RTSessionInfo);
        Assert.Equal(3, _duel.Received.Count);
    }

    /// <summary>Older hosts may write the minus sign of their system's language, for example Swedish or Persian.</summary>
    [Theory]
    [InlineData("2;-2")]
    [InlineData("2;\u22122")]
    [InlineData("2;\u200E\u22122")]
    public void NegativeIdsOfAiRivalsAreReadWithAnyMinusSign(string grid)
    {
        Begin();
        _duel.Say(
            OPCodes.LoadScene,
            new RTData()
                .SetString(DataKeys.PlayersPublicProfiles, """[{ "UID": "" }]""")
                .SetInt(DataKeys.SelectedRaceUID, 1)
                .SetInt(DataKeys.RandomSeed, 1)
                .SetString(DataKeys.SortedPeerIDs, grid)
        );
        StepFrames(2);
        Assert.Equal([2, -2], _session.RTSessionInfo!.SortedPhysicalPlayersPeerIds!);
        ClearErrors();
    }

    /// <summary>Any machine may host a duel, so its messages can't be trusted.</summary>
    [Fact]
    public void MessagesWithImpossibleValuesAreIgnored()
    {
        new SceneObject("Clock").AddComponent<ZorvikTime>();
        Begin();
        string[] grids = ["2;3;4;5;6;7;8;9;10;11;12;13;14;15;16;17;18;19;20;21;22;23;24", $"2;{int.MaxValue}", $"2;{int.MinValue}"];
        foreach (string grid in grids)
        {
            _duel.Say(
                OPCodes.LoadScene,
                new RTData()
                    .SetString(DataKeys.PlayersPublicProfiles, "[]")
                    .SetInt(DataKeys.SelectedRaceUID, 1)
                    .SetInt(DataKeys.RandomSeed, 1)
                    .SetString(DataKeys.SortedPeerIDs, grid)
            );
        }
        _duel.Say(OPCodes.ChangePlayerPeerId, new RTData().SetInt(DataKeys.PlayerPeerID, 3).SetInt(DataKeys.NewPeerID, int.MaxValue));
        foreach (long time in new[] { long.MaxValue, long.MinValue, DateTime.MaxValue.Ticks })
        {
            _duel.Say(OPCodes.StartRace, new RTData().SetLong(DataKeys.StartRaceTime, time));
            _duel.Say(
                OPCodes.InitialClockSynchronization,
                new RTData().SetLong(DataKeys.ClientTime, 1).SetLong(DataKeys.ServerClock, time)
            );
        }
        StepFrames(3);
        Assert.Equal(10, Errors.Count);
        Assert.All(Errors, static error => Assert.Contains("Packet ignored", error));
        ClearErrors();
        Assert.Empty(_received);
        Assert.Null(_session.RTSessionInfo!.SortedPhysicalPlayersPeerIds);
    }

    public override void Dispose()
    {
        BackendRTComponent.DuelConnector = null;
        base.Dispose();
    }

    IDuelLink IDuelConnector.Open() => _duel = new DuelLink();

    void IDuelConnector.Step(double seconds) { }

    private void Begin()
    {
        Search();
        SendMatch();
        _backend.AnswerNext();
        _received.RemoveAll(static line => line.StartsWith("started"));
    }

    private void Search()
    {
        _session.StartMatchmaking(
            (isSuccess, periods) => _received.Add($"started {isSuccess} {string.Join(' ', periods ?? [])}".Trim()),
            null,
            null,
            -1
        );
        StepFrames(3);
    }

    private void SendMatch()
    {
        _backend.Tell(
            MatchProtocol.MatchFound,
            """{"host":"","port":0,"accessToken":"t","participants":[{"id":"","peerId":2},{"id":"ada","peerId":3}]}"""
        );
        StepFrames(1);
    }

    private sealed class DuelLink : IDuelLink
    {
        private readonly Queue<byte[]> _packets = new();
        private readonly RTPacket _writer = new();
        private readonly RTPacket _reader = new();

        public List<int> Received { get; } = [];
        public List<long> Requests { get; } = [];
        public bool IsClosed { get; private set; }
        public DuelLinkState State { get; set; } = DuelLinkState.Ready;

        public void Say(int opCode, RTData? data = null) =>
            _packets.Enqueue(_writer.Write(opCode, 0, DeliveryIntent.RELIABLE, [], data ?? new RTData()).ToArray());

        public void Connect(string host, int port, string accessToken) => Assert.Equal("t", accessToken);

        public void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent)
        {
            Assert.True(_reader.TryRead(packet.ToArray()));
            Received.Add(_reader.OpCode);
            if (_reader.OpCode == OPCodes.InitialClockSynchronization)
                Requests.Add(_reader.Data.GetLong(DataKeys.ClientTime));
        }

        public bool TryReceive(out ReadOnlyMemory<byte> packet, out double secondsWaited)
        {
            bool hasCome = _packets.TryDequeue(out byte[]? next);
            secondsWaited = 0.0;
            packet = next;
            return hasCome;
        }

        public void Disconnect() => IsClosed = true;
    }

    private sealed class Backend : IRequestLink
    {
        private readonly Queue<Action<JSONNode?>> _waiting = new();

        public event Action<bool>? AvailabilityChanged;
        public event Action<string, JSONNode>? MessageReceived;

        public List<string> Requests { get; } = [];
        public bool IsAuthenticated => true;

        public void Connect(string address) => AvailabilityChanged?.Invoke(true);

        public void Reconnect() => AvailabilityChanged?.Invoke(true);

        public void Disconnect() { }

        public void Send(JSONClass request, Action<JSONNode?> onAnswer)
        {
            Requests.Add(request[BackendProtocol.EventKey].AsText);
            _waiting.Enqueue(onAnswer);
        }

        public void AnswerNext(bool isRefused = false)
        {
            _waiting.Dequeue()(
                JSONNode.Parse(
                    isRefused ? """{"error":{"why":"not"}}""" : """{"scriptData":{"matchConfiguration":{"thresholds":[{"period":5},{}]}}}"""
                )
            );
            StepFrames(3);
        }

        public void Tell(string code, string data) => MessageReceived?.Invoke(code, JSONNode.Parse(data)!);
    }
}
