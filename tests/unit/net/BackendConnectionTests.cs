using System.Net.Http;
using System.Text.Json.Nodes;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Net;

/// <summary>Tests the game with its real services. The connection breaks, or the services restart.</summary>
public sealed class BackendConnectionTests : NetTest
{
    private const int MinLapMS = 60_000;

    private readonly HttpMessageHandler _network = WebTransfer.DefaultHandler;
    private readonly Line _line;
    private readonly GSManager _backend;
    private BackendService _service = null!;
    private ServiceHost _host;
    private KivoPlayerProfile _player = null!;

    public BackendConnectionTests()
    {
        Manager.RequestRetryCount = 1;
        Manager.RequestTimeOutShort = 10f;
        Manager.TimeBetweenRequestRetriesInSeconds = 0.1f;
        _line = new Line();
        _host = StartServices();
        WebTransfer.DefaultHandler = _line;
        _backend = new SceneObject("Backend").AddComponent<GSManager>();
        _backend.StartBackend(new BackendServerSettings());
        StepUntil(() => _backend.IsConnected);
        SignIn();
    }

    public override void Dispose()
    {
        ClearErrors();
        base.Dispose();
        WebTransfer.DefaultHandler = _network;
        _host.Dispose();
    }

    [Fact]
    public void RequestRepeatedAfterALostResponseIsExecutedOnce()
    {
        _line.LostResponses = 2;
        Assert.Equal(500, Drive(500));
        Assert.Equal(700, Drive(200));
        Assert.True(_backend.IsConnected);
    }

    [Fact]
    public void RestartedServicesDoNotExecuteARepeatedRequestTwice()
    {
        Assert.Equal(500, Drive(500));
        _line.ResponseSent = () =>
        {
            _host.Dispose();
            _host = StartServices();
        };
        _line.LostResponses = 1;
        // Reconnecting doesn't count as a sign-in from another device.
        _backend.DisconnectionHandler += () => _backend.Reboot(clearRequestPool: false);
        Assert.Equal(700, Drive(200));
        Assert.DoesNotContain(Errors, static error => error.Contains("Another account"));
    }

    /// <summary>After a reconnection, an unanswered request is sent again without waiting for its timeout.</summary>
    [Fact]
    public void ReconnectionResendsUnansweredRequests()
    {
        Manager.RequestTimeOutShort = 1000f;
        Connect();
        _line.UnansweredRequests = 1;
        bool isDone = false;
        _backend.AddRequest(new GSUpdateTrackRecordsRequest(7, 0, 100, 500, (isSuccess, _) => isDone = isSuccess));
        StepUntil(() => _line.UnansweredRequests == 0);
        Connect();
        StepUntil(() => isDone);

        void Connect()
        {
            _backend.Reboot(clearRequestPool: false);
            StepUntil(() => !_backend.IsConnected);
            StepUntil(() => _backend.IsConnected);
        }
    }

    /// <summary>The services have lost all accounts. The game connects again, and the player has to sign in.</summary>
    [Fact]
    public void PlayerMustSignInAgainIfTheServicesLostAllAccounts()
    {
        _host.Dispose();
        Directory.Delete(Path.Combine(DataFolder, "server"), recursive: true);
        _host = StartServices();
        _backend.Reboot(clearRequestPool: false);
        StepUntil(() => Errors.Any(static error => error.Contains("has to sign in again", StringComparison.Ordinal)));
        Assert.True(_backend.IsConnected);
    }

    /// <summary>The services lose the player's account during the game. The next request reports the loss instead of timing out.</summary>
    [Fact]
    public void NextRequestReportsThatTheServicesLostTheAccount()
    {
        _backend.DisconnectionHandler += () => _backend.Reboot(clearRequestPool: false);
        using (var database = new BackendDatabase(Path.Combine(DataFolder, "server", "backend.db")))
            database.Transact(static opened => opened.Run("DELETE FROM players") + opened.Run("DELETE FROM accounts"));
        _backend.AddRequest(new GSUpdateTrackRecordsRequest(7, 0, 100, 500, null));
        StepUntil(() => Errors.Any(static error => error.Contains("has to sign in again", StringComparison.Ordinal)));
        Assert.DoesNotContain(Errors, static error => error.Contains("Timeout", StringComparison.Ordinal));
    }

    /// <summary>The services reject an impossible lap time for good. The game doesn't send the lap again.</summary>
    [Fact]
    public void ImpossibleLapTimeIsRejected()
    {
        var lap = new GSUpdateTrackRecordsRequest(7, MinLapMS - 1, 100, 500, null);
        _backend.AddRequest(lap);
        StepUntil(() => lap.IsOver);
        Assert.True(lap.IsRejected);
    }

    [Fact]
    public void MessagesFromTheServicesArriveOnceAndInOrder()
    {
        List<int> heard = [];
        _backend.SetMessageHandler("count", data => heard.Add(data["n"].AsInt));
        string account = "";
        _service.On(new Server.Parameter("TEST_Count"), request =>
        {
            account = request.Account;
            for (int i = 1; i <= 3; i++)
                request.AddMessage("count", new JsonObject { ["n"] = i });
            return [];
        });
        _backend.AddRequest(new Count());
        StepUntil(() => heard.Count == 3);

        _line.LostResponses = 1;
        _service.Change([account], static players => players[0].AddMessage("count", new JsonObject { ["n"] = 4 }));
        StepUntil(() => heard.Count == 4);

        // Messages that are sent while the game is offline are kept, unless they expire.
        _backend.Disconnect(clearRequestPool: true);
        _service.Change([account], static players =>
        {
            players[0].AddMessage("count", new JsonObject { ["n"] = 5 }, TimeSpan.Zero);
            players[0].AddMessage("count", new JsonObject { ["n"] = 6 });
        });
        Thread.Sleep(5);
        _backend.StartBackend(new BackendServerSettings());
        StepUntil(() => _backend.IsConnected);
        SignIn();
        StepUntil(() => heard.Count == 5);
        Assert.Equal([1, 2, 3, 4, 6], heard);
    }

    /// <summary>Players see each other's profiles, but not the login names. A login name is also the password.</summary>
    [Fact]
    public void PublicProfileDoesNotRevealThePlayersLogin()
    {
        PublicPlayerProfile? seen = Look(_player.ServerUID);
        Assert.Equal(_player.Car.ModelDescriptionUID, Assert.IsType<KivoPublicPlayerProfile>(seen).Car.ModelDescriptionUID);
        Assert.DoesNotContain("driver", _line.LastResponse);
        Assert.Null(Look("nobody"));
        Assert.True(_backend.IsConnected);

        PublicPlayerProfile? Look(string id)
        {
            bool isOver = false;
            PublicPlayerProfile? found = null;
            _backend.AddRequest(new GSGetKivoPublicPlayerDataRequest(id, profile =>
                {
                    isOver = true;
                    found = profile;
                }));
            StepUntil(() => isOver);
            return found;
        }
    }

    [Fact]
    public void ExceptionInARequestOfTheGameIsReportedToTheServices()
    {
        string message = "";
        _host.Failed += (_, error) => message = error.Message;
        _backend.AddRequest(new Count { Throws = true });
        StepUntil(() => message.Length > 0);
        Assert.Equal("A game's Count threw NotSupportedException", message);
    }

    [Fact]
    public void SignInOnAnotherDeviceEndsTheSession()
    {
        var other = new WebRequestLink();
        other.Connect(ServiceAddress.Root);
        bool isIn = false;
        other.Send(
            new JSONClass
            {
                [BackendProtocol.Kind] = BackendProtocol.Authentication,
                [BackendProtocol.UserName] = "driver",
                [BackendProtocol.Password] = "driver",
            },
            _ => isIn = true
        );
        StepUntil(() => isIn && Errors.Any(static error => error.Contains("just logged in", StringComparison.Ordinal)));
        ExpectError("Another account with same credentials just logged in");
    }

    private ServiceHost StartServices()
    {
        var host = new ServiceHost();
        var database = new BackendDatabase(Path.Combine(DataFolder, "server", "backend.db"));
        host.Ended += database.Dispose;
        _service = new BackendService(
            database,
            new GameFiles(Path.Combine(DataFolder, "server", "files")),
            new GameRules
            {
                Tracks = [7],
                MinLapMS = new() { [7] = MinLapMS },
            },
            TimeProvider.System
        );
        _service.AddTo(host);
        _line.Connect(new HttpMessageInvoker(new GameServices(host, new HttpClientHandler()).Handler));
        return host;
    }

    private void SignIn()
    {
        _player = new KivoPlayerProfile { AuthLogin = "driver" };
        _backend.AddRequest(new GSAuthenticateRequest(_player, "", ""));
        StepUntil(_player.IsSigned);
    }

    /// <summary>Reports a driven distance to the services. Returns the player's total distance, or -1 after a failure.</summary>
    private int Drive(int metres)
    {
        int? all = null;
        _backend.AddRequest(
            new GSUpdateTrackRecordsRequest(7, 0, 100, metres, (isSuccess, player) =>
                all = isSuccess ? player![Keys.Player.Stats.Value]![Keys.Stats.TotalDistanceDrivenMeters.Value].AsInt : -1
            )
        );
        StepUntil(() => all is not null);
        return all!.Value;
    }

    private sealed class Count : IGSRequest
    {
        public override Network.HttpTimeOut Timeout => Network.HttpTimeOut.Short;

        public bool Throws { get; init; }

        protected override void SendRequest() => SendEvent(Throws ? throw new NotSupportedException("no reason") : "TEST_Count");
    }

    /// <summary>A connection that can lose responses after the services have processed the requests.</summary>
    private sealed class Line : HttpMessageHandler
    {
        private TaskCompletionSource<HttpResponseMessage> _end = new();
        private HttpMessageInvoker _services = null!;

        public int LostResponses { get; set; }

        /// <summary>Number of requests that never get a response.</summary>
        public int UnansweredRequests { get; set; }
        public string LastResponse { get; private set; } = "";
        public Action? ResponseSent { get; set; }

        public void Connect(HttpMessageInvoker services)
        {
            _end.TrySetException(new HttpRequestException("The services have ended"));
            _end = new TaskCompletionSource<HttpResponseMessage>();
            _services = services;
        }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
        {
            HttpResponseMessage answer = await await Task.WhenAny(_services.SendAsync(request, abort), _end.Task);
            LastResponse = await answer.Content.ReadAsStringAsync(abort);
            if (UnansweredRequests > 0)
            {
                UnansweredRequests--;
                await Task.Delay(Timeout.Infinite, abort);
            }
            if (LostResponses == 0)
                return answer;
            LostResponses--;
            ResponseSent?.Invoke();
            throw new HttpRequestException("The connection was lost");
        }
    }
}
