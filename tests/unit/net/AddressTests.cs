using System.Net;
using System.Net.Http;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Network;
using Zorvik.Network;

namespace Zorvik.Tests.Net;

/// <summary>An address sent by a host can't lead the game or the player to another machine.</summary>
public sealed class AddressTests : GameTest
{
    private const string Services = "https://services.kivo.invalid/place";

    private static readonly string[] _elsewhere =
    [
        "https://example.com/place",
        "https://services.kivo.invalid@example.com/place",
        "http://192.168.0.1/",
        "http://services.kivo.invalid/place",
    ];

    private readonly HttpMessageHandler _network = WebTransfer.DefaultHandler;
    private readonly Wire _wire = new();

    public AddressTests() => WebTransfer.DefaultHandler = _wire;

    public override void Dispose()
    {
        base.Dispose();
        WebTransfer.DefaultHandler = _network;
    }

    [Fact]
    public void LogFilesAreOnlyUploadedToTheServices()
    {
        string[] addresses = [.. _elsewhere, Services];
        foreach (string address in addresses)
            new KivoRequestHelper_backend().PerformUploadLogFile("log", "secret", address);
        for (int i = 0; i < 300 && _wire.Requests.Count == 0; i++)
            StepFrames(1);
        StepFrames(30);
        Assert.Equal([Services], _wire.Requests);
    }

    [Fact]
    public void GameDataIsOnlyDownloadedFromTheServices()
    {
        GSManager backend = new SceneObject("Backend").AddComponent<GSManager>();
        backend.Link = new Link("http://192.168.0.1/");
        backend.StartBackend(new BackendServerSettings());
        bool isOver = false;
        var callback = new FileProcessAsyncCallback((_, _, _, _, _) => isOver = true);
        backend.AddRequest(
            new GSGetNFIRequest(new IFile { Name = "track", UniqueId = 5 }, unloadAfterward: false, isFileCreation: false, callback)
        );
        for (int i = 0; i < 300 && !isOver; i++)
            StepFrames(1);
        Assert.Empty(_wire.Requests);
        ClearErrors();
    }

    /// <summary>The game doesn't follow a host's redirects. They could lead to machines in the player's own network.</summary>
    [Fact]
    public async Task RedirectsOfAHostAreNotFollowed()
    {
        using var key = RSA.Create();
        using X509Certificate2 made = new CertificateRequest(
            "CN=host",
            key,
            HashAlgorithmName.SHA256,
            RSASignaturePadding.Pkcs1
        ).CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        using X509Certificate2 certificate = X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pfx), null);
        using TcpListener host = new(IPAddress.Loopback, 0);
        using TcpListener elsewhere = new(IPAddress.Loopback, 0);
        host.Start();
        elsewhere.Start();
        Task answer = Answer();
        using var client = new HttpMessageInvoker(
            new JoinedServer(
                new ServerInvitation("127.0.0.1", ((IPEndPoint)host.LocalEndpoint).Port, ServerInvitation.FingerprintOf(certificate)),
                _wire
            )
        );
        using HttpResponseMessage answered = await client
            .SendAsync(new HttpRequestMessage(HttpMethod.Get, Services), TestContext.Current.CancellationToken)
            .WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken);
        await answer;
        Assert.Equal(HttpStatusCode.TemporaryRedirect, answered.StatusCode);
        Assert.False(elsewhere.Pending());

        async Task Answer()
        {
            using TcpClient guest = await host.AcceptTcpClientAsync();
            using var line = new SslStream(guest.GetStream());
            await line.AuthenticateAsServerAsync(certificate);
            _ = await line.ReadAsync(new byte[4096]);
            await line.WriteAsync(
                Encoding.ASCII.GetBytes(
                    $"HTTP/1.1 307 Elsewhere\r\nLocation: https://{elsewhere.LocalEndpoint}/\r\nContent-Length: 0\r\n\r\n"
                )
            );
        }
    }

    /// <summary>Downloads never come from a host. The host's files may be for another version or platform.</summary>
    [Fact]
    public async Task DownloadsComeFromTheServicesAndNotFromTheJoinedHost()
    {
        const string version = $"{ServiceAddress.Root}{ServiceAddress.Downloads}/Release/DownloadableData/Linux/version.json";
        using var client = new HttpMessageInvoker(new JoinedServer(new ServerInvitation("127.0.0.1", 1, ""), _wire));
        using HttpResponseMessage answered = await client.SendAsync(
            new HttpRequestMessage(HttpMethod.Get, version),
            TestContext.Current.CancellationToken
        );
        Assert.Equal([version], _wire.Requests);
    }

    /// <summary>
    /// News from another player's host can only open pages of the game's services. News from the player's own services can open any page.
    /// </summary>
    [Fact]
    public void LinksInNewsFromAHostOnlyOpenPagesOfTheServices()
    {
        var opened = new List<string>();
        Device.LinkOpened = opened.Add;
        ServiceAddress.IsOwn = false;
        string[] addresses = [.. _elsewhere, Services];
        foreach (string address in addresses)
            WebAddress.OpenPage(address);
        Assert.Equal([Services], opened);
        ServiceAddress.IsOwn = true;
        Assert.True(WebAddress.OpenPage(_elsewhere[0]));
        ServiceAddress.IsOwn = false;
    }

    private sealed class Wire : HttpMessageHandler
    {
        public List<string> Requests { get; } = [];

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
        {
            lock (Requests)
                Requests.Add(request.RequestUri!.AbsoluteUri);
            return Task.FromResult(new HttpResponseMessage());
        }
    }

    /// <summary>A connection that returns the given address for every file.</summary>
    private sealed class Link(string place) : IRequestLink
    {
        public event Action<bool>? AvailabilityChanged;
        public event Action<string, JSONNode>? MessageReceived
        {
            add { }
            remove { }
        }

        public bool IsAuthenticated => true;

        public void Connect(string address) => AvailabilityChanged?.Invoke(true);

        public void Reconnect() => AvailabilityChanged?.Invoke(true);

        public void Disconnect() { }

        public void Send(JSONClass request, Action<JSONNode?> onAnswer) => onAnswer(new JSONClass { [BackendProtocol.Url] = place });
    }
}
