using System.Collections.Concurrent;
using System.Net.Http;
using System.Text.Json.Nodes;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

/// <summary>Base of tests with a player who is signed in to the real services. Each test class provides its own rules.</summary>
public abstract class SignedInTest : NetTest
{
    private readonly HttpMessageHandler _network = WebTransfer.DefaultHandler;
    private readonly ConcurrentBag<Exception> _failures = [];

    protected SignedInTest(GameRules rules)
    {
        Manager.RequestRetryCount = 0;
        Manager.TimeBetweenRequestRetriesInSeconds = 0.1f;
        var database = new BackendDatabase(Path.Combine(DataFolder, "server", "backend.db"));
        Host.Ended += database.Dispose;
        Host.Failed += (_, error) => _failures.Add(error);
        Service = new BackendService(
            database,
            new GameFiles(Path.Combine(DataFolder, "server", "files")),
            rules,
            Time,
            forDevelopers: true
        );
        Service.AddTo(Host);
        new CareerService(Service, database, rules, Time, Path.Combine(DataFolder, "server", "ghosts")).AddTo(Host);
        WebTransfer.DefaultHandler = new GameServices(Host, new HttpClientHandler()).Handler;
        Backend = new SceneObject("Backend").AddComponent<GSManager>();
        Backend.StartBackend(new BackendServerSettings());
        StepUntil(() => Backend.IsConnected);
        Player = new KivoPlayerProfile { AuthLogin = "driver" };
        Backend.AddRequest(new GSAuthenticateRequest(Player, "", ""));
        StepUntil(Player.IsSigned);
    }

    protected ServiceHost Host { get; } = new();
    protected GSManager Backend { get; }
    protected BackendService Service { get; }
    protected KivoPlayerProfile Player { get; }

    /// <summary>The services' clock.</summary>
    protected TestTime Time { get; } = new();

    /// <summary>Checks that the services had no errors. Errors of the game are expected, for example after refused requests.</summary>
    public override void Dispose()
    {
        ClearErrors();
        base.Dispose();
        WebTransfer.DefaultHandler = _network;
        Host.Dispose();
        Assert.Empty(_failures);
    }

    /// <summary>Sends the request, waits for its end, and returns whether it succeeded.</summary>
    protected bool SendRequest(IGSRequest request)
    {
        Backend.AddRequest(request);
        StepUntil(() => request.IsOver);
        Backend.PauseRequestsExecuter(false);
        return request.IsSuccess;
    }

    /// <summary>Changes the player's data on the server, and makes the game fetch it again.</summary>
    protected void Change(Action<JsonObject> change)
    {
        Service.Change([Player.ServerUID], players => change(players[0].Data));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
    }

    protected sealed class TestTime : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2026, 7, 1, 12, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
