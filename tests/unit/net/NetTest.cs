using System.Runtime.CompilerServices;
using Network;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

/// <summary>Base of tests with the game's HTTP client and a local server. Each test adds the services that it needs.</summary>
public abstract class NetTest : GameTest
{
    private LoopbackServer? _server;

    protected QuorHttpClient Client { get; }
    protected TestManager Manager { get; }
    protected ServiceHost Services { get; } = new();

    /// <summary>The server's address. The server starts on first use, so add all services before.</summary>
    protected string Root => (_server ??= LoopbackServer.Start(Services).GetAwaiter().GetResult()).Address;

    protected NetTest()
    {
        Services.Failed += (_, error) => Log.Error($"A service failed: {error}");
        Client = new SceneObject("Client").AddComponent<QuorHttpClient>();
        Manager = new SceneObject("Manager").AddComponent<TestManager>();
    }

    public override void Dispose()
    {
        Server.CompressParameters = false;
        base.Dispose();
        _server?.DisposeAsync().AsTask().Wait();
    }

    protected TestRequest Request(string path = "", TimeSpan? delay = null)
    {
        var request = Manager.GetService<TestService>()!.CreateRequest<TestRequest>(delay);
        request.BaseEndPoint = Root;
        request.EndPoint = path;
        return request;
    }

    /// <summary>Performs the request and steps frames until it has completed.</summary>
    protected TestRequest Finish(TestRequest request)
    {
        request.Perform();
        StepUntil(() => request.Completions > 0);
        return request;
    }

    /// <summary>
    /// Steps frames until the condition is true. Pauses between frames, so that the services can respond before a request times out.
    /// </summary>
    protected static void StepUntil(Func<bool> isOver, [CallerArgumentExpression(nameof(isOver))] string what = "") =>
        Await(isOver, what, pause: 5);

    protected sealed class TestService : HttpRequestManager;

    /// <summary>The network manager with a single test service, and with settings that tests can change.</summary>
    protected sealed class TestManager : QuorNetworkManager
    {
        public TestManager() => _networkServicesTypes = NetworkServiceType.ServerInfoService;

        protected override void CreateService(NetworkServiceType type) => CreateService<TestService>();
    }

    /// <summary>A request that counts its completions. Tests choose how it is protected.</summary>
    protected class TestRequest() : QuorHttpRestRequest(ReadState.Read, Security.None, HttpTimeOut.Short)
    {
        public int Completions { get; private set; }
        public uint Code => Response.ErrorCode;
        public Action<TestRequest>? Completed { get; set; }
        public Security Protection
        {
            set => _secureRequest = value;
        }

        public ReadState Does
        {
            set => _readWriteState = value;
        }

        public override void OnHttpUploadProgress(HttpRequest request, float progress) { }

        public override void OnHttpDownloadProgress(HttpRequest request, float progress) { }

        public override void _OnHttpComplete(HttpResponse httpResponse, bool httpSuccess)
        {
            Completions++;
            Completed?.Invoke(this);
        }
    }
}
