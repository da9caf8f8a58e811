using System.Diagnostics;
using System.Net.Http;
using System.Net.WebSockets;
using System.Text.Json.Nodes;
using Zorvik.Assets.Catalogs;
using Zorvik.Common;
using Zorvik.Network;
using Zorvik.Servers;
using static Zorvik.Network.GSRTServer;

namespace Zorvik.Tests.Duels;

/// <summary>Tests the services for players on other machines, over real encrypted connections.</summary>
public sealed class OpenServerTests : IAsyncDisposable
{
    private const long Second = TimeSpan.TicksPerSecond;

    private readonly string _folder = Directory.CreateTempSubdirectory("kivo-open-").FullName;
    private readonly ServiceHost _host;
    private readonly OpenServer _server;
    private readonly ServerInvitation _invitation;
    private readonly List<Exception> _failures = [];
    private readonly Clock _clock = new();

    private sealed class Clock : TimeProvider
    {
        public TimeSpan Ahead { get; set; }

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Ahead;
    }

    public OpenServerTests()
    {
        DuelRules rules = DuelRecords.Build();
        rules = rules with
        {
            DuelConfiguration = rules.DuelConfiguration with { SynchronizationTimeAllowedMS = 100, TimeBeforeStartMS = 100 },
        };
        _host = GameServices.CreateHost(_folder, new GameRules { Duels = rules }, time: _clock);
        _host.Failed += (_, error) => _failures.Add(error);
        _server = OpenServer.Start(_host, _folder, 0);
        _invitation = _server.Invitation with { Host = "localhost" };
    }

    /// <param name="hours">Hours by which the host's clock is corrected during the duel.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(-2)]
    public void InvalidMessagesAndClockChangesDontDisturbADuel(int hours)
    {
        Assert.True(ServerInvitation.TryParse($" {_server.Invitation}\n", out ServerInvitation? read));
        Assert.Equal(_server.Invitation, read);
        SecondPlayer ada = Join("ada");
        SecondPlayer ben = Join("ben");
        ada.Search();
        ben.Search();
        Await(() => ada.Received.Count > 0 && ben.Received.Count > 0);
        Assert.Equal(ada.Received[0], ben.Received[0]);
        Await(() => ada.Received.Contains("130") && ben.Received.Contains("130"));
        _clock.Ahead = TimeSpan.FromHours(hours);
        Thread.Sleep(200);

        // Invalid messages don't affect any duel.
        var chance = new Random(3);
        for (int i = 0; i < 10_000; i++)
        {
            byte[] noise = new byte[chance.Next(40)];
            chance.NextBytes(noise);
            if (noise.Length > 4)
            {
                noise[1] = 0;
                noise[2] = 0;
                noise[3] = 0;
            }
            if (noise.Length > 0 && noise[0] is 21 or 22 or 23)
                noise[0] = 1;
            ada.SendRaw(noise);
        }
        Await(() =>
        {
            // Updates of a car may be dropped while many messages are queued.
            ada.SendBytes(7, 8, 9);
            return ben.Payloads.Exists(static payload => payload is [7, 8, 9]);
        });
        ada.Finish(ada.PeerId, 260 * Second);
        ben.Finish(ben.PeerId, 261 * Second);
        Await(() => HasRewards(ada) && HasRewards(ben));
        Assert.Equal((30, 0), (CupsOf(ada), CupsOf(ben)));
        Assert.Empty(_failures);

        static bool HasRewards(SecondPlayer player) => player.Received.Exists(static line => line.StartsWith("240"));
        static int CupsOf(SecondPlayer player) => (int)player.SignIn()["ranking"]!["cupsPoints"]!;

        void Await(Func<bool> isTrue)
        {
            long start = Stopwatch.GetTimestamp();
            while (!isTrue())
            {
                Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds < 30, $"Waited in vain; {string.Join(" | ", ada.Received)}");
                ada.Step();
                ben.Step();
                Thread.Sleep(1);
            }
        }
    }

    /// <summary>Each message arrives once and in order, even if the connection breaks again and again.</summary>
    [Theory]
    [InlineData("arrives")]
    [InlineData("leaves")]
    public async Task MessagesArriveOnceAndInOrderOverABreakingConnection(string rival)
    {
        string folder = Directory.CreateDirectory(Path.Combine(_folder, "breaking")).FullName;
        DuelRules rules = DuelRecords.Build();
        // Start the race immediately, because players can only reconnect after the lights have gone out.
        rules = rules with
        {
            DuelConfiguration = rules.DuelConfiguration with
            {
                SynchronizationTimeAllowedMS = 100,
                TimeBeforeStartMS = -8000,
                DisconnectionToleranceMS = 60_000,
            },
        };
        using ServiceHost host = GameServices.CreateHost(folder, new GameRules { Duels = rules });
        await using OpenServer server = OpenServer.Start(host, folder, 0);
        ServerInvitation invitation = server.Invitation with { Host = "localhost" };
        using var line = new BreakableProxy(invitation.Port);
        SecondPlayer ada = Join("ada", invitation.Port);
        SecondPlayer ben = Join("ben", line.Port);
        ada.Search();
        ben.Search();
        Await(() => ada.Received.Contains("130") && ben.Received.Contains("130"));
        // Some connections break while they are being made.
        int connections = 0;
        var chance = new Random(7);
        line.GetMaxBytes = () =>
        {
            connections++;
            return chance.Next(6000);
        };
        line.Break();
        line.Repair();
        const int words = 100;
        for (int word = 0; word < words; word++)
        {
            foreach (SecondPlayer player in new[] { ada, ben })
                player.Send(OPCodes.DeckSelection, new RTData().SetInt(DataKeys.DeckIndex, word));
            // Send a few at a time. Otherwise all of them would fit between two breaks.
            if (word % 5 == 4)
                Await(() => ben.Received.Contains($"30 {word}"));
        }
        Await(() => ada.Received.Contains($"30 {words - 1}"));
        string end;
        if (rival == "leaves")
        {
            ada.Send(OPCodes.PlayerQuit);
            end = $"150 {ada.PeerId} -{ben.PeerId} 1";
        }
        else
        {
            ada.Finish(ada.PeerId, 260 * Second);
            end = $"220 {ada.PeerId} {260 * Second}";
        }
        ben.Finish(ben.PeerId, 261 * Second);
        Await(() => ben.Received.Exists(static word => word.StartsWith("240")));
        Assert.InRange(connections, 5, int.MaxValue);
        string[] expected = [.. Enumerable.Range(0, words).Select(static word => $"30 {word}")];
        Assert.Equal(expected, ben.Received.Where(static word => word.StartsWith("30 ")));
        Assert.Equal(expected, ada.Received.Where(static word => word.StartsWith("30 ")));
        Assert.Equal(ben.Received.Count, ben.Received.Distinct().Count());
        Assert.Contains(end, ben.Received);
        Assert.Equal(rival == "leaves" ? 30 : 0, (int)ben.SignIn()["ranking"]!["cupsPoints"]!);

        SecondPlayer Join(string login, int port) =>
            new(login, new JoinedServer(invitation, new HttpClientHandler()), new WebSocketDuels(invitation with { Port = port }));

        void Await(Func<bool> isTrue) => StepUntil(isTrue, ada, ben);
    }

    /// <summary>Handles the messages of both players until the condition is true.</summary>
    private static void StepUntil(Func<bool> isTrue, SecondPlayer ada, SecondPlayer ben)
    {
        Assert.True(SpinWait.SpinUntil(Step, TimeSpan.FromSeconds(30)), string.Join(" | ", ben.Received.TakeLast(10)));

        bool Step()
        {
            ada.Step();
            ben.Step();
            return isTrue();
        }
    }

    /// <summary>A player with a slow connection has enough time to reconnect.</summary>
    [Fact]
    public void PlayerWithASlowConnectionReconnectsInTime()
    {
        using var line = new BreakableProxy(_invitation.Port) { RoundTripTime = TimeSpan.FromSeconds(0.3) };
        SecondPlayer ada = Join("ada");
        SecondPlayer ben = Join("ben", line.Port);
        ada.Search();
        ben.Search();
        Await(() => ada.Received.Contains("130") && ben.Received.Contains("130"));
        // Reconnecting isn't possible until the lights are out.
        Pass(6.5);
        line.Break();
        Pass(1.3);
        line.Repair();
        Await(() => !ben.IsReturning);
        Assert.True(ben.IsConnected);

        void Pass(double seconds)
        {
            long start = Stopwatch.GetTimestamp();
            Await(() => Stopwatch.GetElapsedTime(start).TotalSeconds >= seconds);
        }

        void Await(Func<bool> isTrue) => StepUntil(isTrue, ada, ben);
    }

    /// <summary>A broken connection is restored, but not to a host who has closed the game.</summary>
    [Fact]
    public async Task PlayersDontReconnectToAClosedHost()
    {
        SecondPlayer ada = Join("ada");
        SecondPlayer ben = Join("ben");
        ada.Search();
        ben.Search();
        Await(() => ada.IsConnected && ben.IsConnected);
        await _server.DisposeAsync();
        bool isReturning = false;
        Await(() =>
        {
            isReturning |= ada.IsReturning || ben.IsReturning;
            return !ada.IsConnected && !ben.IsConnected;
        });
        Assert.False(isReturning);

        void Await(Func<bool> isTrue) => StepUntil(isTrue, ada, ben);
    }

    /// <summary>The host's computer sleeps for an hour. The guest's game disconnects in the meantime.</summary>
    [Fact]
    public void GuestDoesntLoseADuelIfTheHostsComputerSlept()
    {
        SecondPlayer ada = Join("ada");
        SecondPlayer ben = Join("ben");
        ada.Search();
        ben.Search();
        Await(() => ada.Received.Contains("130") && ben.Received.Contains("130"));
        _clock.Ahead = TimeSpan.FromHours(1);
        Thread.Sleep(100);
        ben.Disconnect();
        Await(() => ada.Received.Contains($"{OPCodes.DisconnectPlayer} {ben.PeerId}"));
        Assert.Equal(0, (int)ben.SignIn()["ranking"]!["matchsCount"]!);

        void Await(Func<bool> isTrue) => StepUntil(isTrue, ada, ben);
    }

    /// <summary>A host whose certificate file is damaged keeps its fingerprint, so that old invitations stay valid.</summary>
    [Fact]
    public async Task HostKeepsItsFingerprintIfItsCertificateFileIsDamaged()
    {
        string folder = Directory.CreateDirectory(Path.Combine(_folder, "broken")).FullName;
        string file = Path.Combine(folder, "certificate.pfx");
        await File.WriteAllBytesAsync(file, []);
        using var host = new ServiceHost();
        string made = await Start();
        foreach (string damaged in new[] { file, $"{file}.copy", file })
        {
            byte[] whole = await File.ReadAllBytesAsync(damaged);
            await File.WriteAllBytesAsync(damaged, whole[..100]);
            Assert.Equal(made, await Start());
        }
        Assert.All(Directory.GetFiles(folder), static file =>
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file))
        );
        // The file can no longer be read.
        File.Delete(file);
        File.CreateSymbolicLink(file, "/proc/self/mem");
        Assert.Equal(made, await Start());

        async Task<string> Start()
        {
            await using OpenServer server = OpenServer.Start(host, folder, 0);
            return server.Invitation.Fingerprint;
        }
    }

    /// <summary>The server uses a different port if the wanted port is in use or reserved for the administrator.</summary>
    [Fact]
    public async Task ServerUsesAnotherPortIfTheRequestedOneIsUnavailable()
    {
        using var host = new ServiceHost();
        foreach (int port in new[] { _server.Invitation.Port, 1 })
        {
            await using OpenServer server = OpenServer.Start(host, _folder, port);
            Assert.NotEqual(_server.Invitation.Port, server.Invitation.Port);
        }
    }

    /// <summary>
    /// Carl misses two duels in a row. For the next ten minutes, Carl gets only AI rivals, so that the other players can meet each other.
    /// </summary>
    [Fact]
    public void PlayerWhoMissesDuelsGetsOnlyAiRivalsForAWhile()
    {
        SecondPlayer carl = Join("carl");
        SecondPlayer ada = Join("ada");
        SecondPlayer ben = Join("ben");
        SecondPlayer[] others = [Join("dora"), Join("emil")];
        foreach (SecondPlayer other in others)
        {
            carl.Search();
            other.Search();
            AwaitReady(other);
            Assert.EndsWith($" {other.PeerId};-{other.PeerId}", other.Received[0]);
            Await(() => carl.HasMatch);
        }
        carl.Search();
        AwaitReady(carl);
        carl.Search();
        ada.Search();
        ben.Search();
        AwaitReady(ada, ben);
        Assert.Equal(ada.Received[0], ben.Received[0]);

        SecondPlayer[] players = [carl, ada, ben, .. others];
        foreach (SecondPlayer player in players)
            player.Disconnect();
        Await(() => _host.LocalDuels!.Service.IsIdle);
        _clock.Ahead = TimeSpan.FromMinutes(11);
        Thread.Sleep(100);
        carl = Join("carl");
        ada = Join("ada");
        carl.Search();
        ada.Search();
        AwaitReady(carl, ada);
        Assert.Equal(ada.Received[0], carl.Received[0]);

        static void Await(Func<bool> isTrue) => Assert.True(SpinWait.SpinUntil(isTrue, TimeSpan.FromSeconds(30)));

        static void AwaitReady(params SecondPlayer[] players)
        {
            Await(AreReady);

            bool AreReady()
            {
                foreach (SecondPlayer player in players)
                    player.Step();
                return Array.TrueForAll(players, static player => player.Received.Contains($"{OPCodes.SyncClock}"));
            }
        }
    }

    /// <summary>Ben's duel with Ada ends twice while they load. They only meet again if he lost the connection, not if he left on purpose.</summary>
    [Theory]
    [InlineData("his line breaks", true)]
    [InlineData("he leaves", false)]
    public void RivalsAreMatchedAgainOnlyIfTheirConnectionWasLost(string what, bool isMet)
    {
        using var line = new BreakableProxy(_invitation.Port);
        SecondPlayer ada = Join("ada", isFast: false);
        SecondPlayer ben = Join("ben", line.Port, isFast: false);
        for (int search = 1; search <= 2; search++)
        {
            Race(search);
            if (what == "he leaves")
                ben.Disconnect();
            else
                line.Break();
            Await(() => CountHeard(ada, OPCodes.DisconnectPlayer) == search);
            line.Repair();
            ada.Disconnect();
            Await(() => _host.LocalDuels!.Service.IsIdle && ben is { IsConnected: false, IsReturning: false } && !ada.IsConnected);
        }
        Race(3);
        Assert.Equal(isMet, ben.Received[^1].EndsWith("2;3"));

        void Race(int search)
        {
            ada.Search();
            ben.Search();
            Await(() => CountHeard(ben, OPCodes.LoadScene) == search);
        }

        static int CountHeard(SecondPlayer player, int opCode) => player.Received.Count(line => line.StartsWith($"{opCode} "));

        void Await(Func<bool> isTrue) => StepUntil(isTrue, ada, ben);
    }

    /// <summary>A host who leaves notifies the guests, even a guest without an open request at that moment.</summary>
    [Theory]
    [InlineData("waits")]
    [InlineData("is between two questions")]
    [InlineData("has asked anew")]
    public async Task GuestsAreNotifiedWhenTheHostLeaves(string guest)
    {
        string folder = Directory.CreateDirectory(Path.Combine(_folder, "left")).FullName;
        using ServiceHost host = GameServices.CreateHost(folder, new GameRules());
        Task<JsonNode> news;
        await using (OpenServer server = OpenServer.Start(host, folder, 0))
        {
            var line = new BreakableLine
            {
                InnerHandler = new JoinedServer(server.Invitation with { Host = "localhost" }, new HttpClientHandler()),
            };
            var ada = new SecondPlayer("ada", line, new WebSocketDuels(server.Invitation));
            Assert.False(host.GuestTest());
            news = ada.Listen();
            Assert.True(SpinWait.SpinUntil(host.GuestTest, TimeSpan.FromSeconds(20)));
            if (guest == "has asked anew")
            {
                Task<JsonNode> lost = news;
                news = ada.Listen();
                await lost.WaitAsync(TimeSpan.FromSeconds(20));
            }
            else if (guest == "is between two questions")
            {
                line.Break();
                await Assert.ThrowsAnyAsync<Exception>(() => news);
                host.Closing += () => news = ada.Listen();
            }
        }
        JsonNode message = Assert.Single((await news).AsArray())!;
        Assert.Equal(BackendProtocol.HostClosing, (string?)message[BackendProtocol.ExtensionCode]);
        Assert.False(host.GuestTest());
    }

    private sealed class BreakableLine : DelegatingHandler
    {
        private CancellationTokenSource _break = new();

        public void Break()
        {
            _break.Cancel();
            _break = new CancellationTokenSource();
        }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort) =>
            base.SendAsync(request, _break.Token);
    }

    [Fact]
    public async Task InvalidCertificatesTokensAndRequestsAreRejected()
    {
        // The invitation names the certificate of another host.
        ServerInvitation wrong = _invitation with { Fingerprint = new string('0', _invitation.Fingerprint.Length) };
        using var client = new HttpMessageInvoker(new JoinedServer(wrong, new HttpClientHandler()));
        await Assert.ThrowsAsync<HttpRequestException>(() =>
            client.SendAsync(new HttpRequestMessage(HttpMethod.Get, ServiceAddress.Root + BackendProtocol.Path), CancellationToken.None)
        );

        // The token is invented.
        IDuelLink link = new WebSocketDuels(_invitation).Open();
        link.Connect("", 0, "invented");
        Assert.True(SpinWait.SpinUntil(() => link.State == DuelLinkState.Broken, TimeSpan.FromSeconds(20)));
        Assert.Empty(_failures);

        // Another machine sends invalid requests, some of them in the name of a connected player.
        SecondPlayer ada = Join("ada");
        string before = ada.SignIn().ToJsonString();
        var chance = new Random(5);
        for (int i = 0; i < 1000; i++)
            ada.SendInvalidRequest(chance);
        Assert.Equal(WithoutDate(before), WithoutDate(ada.SignIn().ToJsonString()));

        static string WithoutDate(string player)
        {
            JsonNode node = JsonNode.Parse(player)!;
            node["lastLoginDate"] = 0;
            return node.ToJsonString();
        }
    }

    /// <summary>Requests that expand to gigabytes and guests that don't read can't fill the host's memory.</summary>
    [Fact]
    public async Task HostileGuestsCantFillTheHostsMemory()
    {
        byte[] packed = Gzip.Compress(new byte[60 * 1024 * 1024]);
        var form = new MultipartFormDataContent();
        for (int i = 0; i < 40; i++)
            form.Add(new ByteArrayContent(packed), $"part{i}", $"part{i}");
        var request = new HttpRequestMessage(HttpMethod.Post, ServiceAddress.Root + BackendProtocol.Path) { Content = form };
        request.Headers.Add("Cookie", $"{Server.Parameters.Compressed.Value}=Fields");
        using var client = new HttpMessageInvoker(new GameServices(_host, new HttpClientHandler()).Handler);
        long before = GC.GetTotalAllocatedBytes();
        HttpResponseMessage response = await client.SendAsync(request, CancellationToken.None);
        Assert.Equal(400, (int)response.StatusCode);
        Assert.InRange(GC.GetTotalAllocatedBytes() - before, 0, 50_000_000);
        _failures.Clear();

        using WebSocket deaf = WebSocket.CreateFromStream(new SilentStream(), new WebSocketCreationOptions { IsServer = true });
        var connection = new PacketSocket(static _ => { });
        Task running = connection.Run(deaf, CancellationToken.None);
        before = GC.GetTotalAllocatedBytes();
        byte[] packet = new byte[4096];
        for (int i = 0; i < 100_000; i++)
            connection.Send(packet, DeliveryIntent.RELIABLE);
        Assert.InRange(GC.GetTotalAllocatedBytes() - before, 0, 50_000_000);
        await running.WaitAsync(TimeSpan.FromSeconds(20));
    }

    /// <summary>Accepts no data and never returns any.</summary>
    private sealed class SilentStream : MemoryStream
    {
        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken abort = default)
        {
            await Task.Delay(Timeout.Infinite, abort);
            return 0;
        }

        public override async ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken abort = default) =>
            await Task.Delay(Timeout.Infinite, abort);
    }

    [Theory]
    [InlineData("192.168.0.7:27750/00112233445566778899aabbccddeeff", true)]
    [InlineData("kivo.example:1/00112233445566778899AABBCCDDEEFF", true)]
    [InlineData("192.168.0.7:99999/00112233445566778899aabbccddeeff", false)]
    [InlineData("192.168.0.7:27750/0011", false)]
    [InlineData("a b:27750/00112233445566778899aabbccddeeff", false)]
    [InlineData("x@evil:27750/00112233445566778899aabbccddeeff", false)]
    [InlineData("", false)]
    public void InvalidInvitationsAreRejected(string text, bool isGood) => Assert.Equal(isGood, ServerInvitation.TryParse(text, out _));

    public async ValueTask DisposeAsync()
    {
        await _server.DisposeAsync();
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <param name="port">The port to which the player connects for duels. Defaults to the host's own.</param>
    private SecondPlayer Join(string login, int? port = null, bool isFast = true) =>
        new(
            login,
            new JoinedServer(_invitation, new HttpClientHandler()),
            new WebSocketDuels(_invitation with { Port = port ?? _invitation.Port })
        )
        {
            IsFast = isFast,
        };
}
