/*
 * Checks how the client picks a backend server: it parses client versions, matches a version
 * against local settings and a downloaded server list, and honours a stored root address. The
 * constructor puts an in-memory Directory into the static WebTransfer.DefaultHandler, so downloads
 * end there and are recorded in Requests. Tests set List and Stamp first, then start a download
 * and wait for its callback. Dispose puts a network handler back for later tests.
 */
using System.Net;
using System.Net.Http;
using Zorvik.Kivo.Tools;
using Zorvik.Network;

namespace Zorvik.Tests.Net;

public sealed class ServerChoiceTests : GameTest
{
    private readonly GSRootServerSettings _settings = DataAsset.Create<GSRootServerSettings>();
    private readonly Directory _directory = new();

    public ServerChoiceTests()
    {
        WebTransfer.DefaultHandler = _directory;
        // Each version is allowed on one server only, so the chosen name shows which rule matched:
        // 1.0.0 gives Old until a downloaded list says otherwise.
        _settings._serversSettings =
        [
            new BackendServerSettings
            {
                _code = "old",
                _name = "Old",
                _allowedClientVersions = ["1.0.0"],
            },
            new BackendServerSettings
            {
                _code = "live",
                _name = "Live",
                _allowedClientVersions = ["1.1.0"],
            },
        ];
    }

    [Theory]
    [InlineData("1.2.10", 1, 2, 10)]
    [InlineData("v2.0.1-beta", 2, 0, 1)]
    [InlineData("1.2", 0, 0, 0)]
    [InlineData("", 0, 0, 0)]
    public void ClientVersionNeedsThreeNumbers(string text, int major, int minor, int patch)
    {
        var version = new ClientVersion();
        // The expected result is derived from major, so a row with a valid version needs a major
        // number above 0. A rejected text such as "1.2" must leave all three numbers at 0.
        Assert.Equal(major > 0, version.SetFromString(text));
        Assert.Equal(major, version.MajorVersion);
        Assert.Equal(minor, version.MinorVersion);
        Assert.Equal(patch, version.PatchNumber);
    }

    [Fact]
    public void ServerListAssignsAServerToTheClientVersion()
    {
        Assert.Equal("Old", _settings.GetServerSettingsToUse("1.0.0")!.Name);
        // The list moves 1.0.0 to live, gives it state 2 (Update) and names a server without local
        // settings, which must not make the download fail.
        _directory.List = """[{ "c": "live", "s": 2, "acv": ["1.0.0", "1.1.0"] }, { "c": "unknown", "s": 0, "acv": [] }]""";
        Assert.True(Download("https://root"));
        Assert.Equal("Live", _settings.GetServerSettingsToUse("1.0.0")!.Name);
        Assert.Equal(ServerRootState.ServerState.Update, _settings.ServersSettings[1].State);
        Assert.Null(_settings.GetServerSettingsToUse("0.9.0"));
        ExpectError("No matching server found");

        // The time stamp is unchanged, so the list isn't downloaded again.
        _directory.Requests.Clear();
        Assert.True(Download("https://root"));
        Assert.Single(_directory.Requests);

        foreach (string nonsense in new[] { "{}", """[{ "c": "live" }]""", "no list" })
        {
            // With the old stamp the list wouldn't be requested, and the download would succeed as
            // above without reading the nonsense.
            _directory.Stamp++;
            _directory.List = nonsense;
            Assert.False(Download("https://root"));
            ClearErrors();
        }
    }

    /// <summary>Stored settings can redirect the game, but only to its own hosts. If that fails, the game uses its normal address.</summary>
    [Theory]
    [InlineData("https://new.services.kivo.invalid/", "https://new.services.kivo.invalid")]
    [InlineData("http://new.services.kivo.invalid", ServiceAddress.Root)]
    [InlineData("https://services.kivo.invalid.example.com", ServiceAddress.Root)]
    [InlineData("https://example.com", ServiceAddress.Root)]
    [InlineData("https://lost.services.kivo.invalid", ServiceAddress.Root)]
    public void StoredServerAddressIsUsedOnlyForTheGamesOwnHosts(string stored, string expected)
    {
        _directory.List = "[]";
        StoredPrefsHelper.SetString(KivoConstants.OVERRIDDEN_ROOT_SERVER_ADDRESS, stored);
        var network = new SceneObject("network").AddComponent<KivoNetworkManager>();
        network._rootServerSettings = _settings;
        network._useRootServer = true;
        network._ignoreServerState = true;
        bool? isDone = null;
        network.GetAndApplyServer(DataAsset.Create<ServerSettings>(), (_, isSuccess) => isDone = isSuccess, startServerConnection: false);
        Await(() => isDone is not null, pause: 1);
        Assert.True(isDone);
        // The last request shows the address in use. The lost host throws before it is recorded,
        // so its row sees only the fallback. The added slash ends the host name, so a longer host
        // with the same beginning doesn't match.
        Assert.StartsWith(expected + "/", _directory.Requests[^1]);
        ClearErrors();
    }

    public override void Dispose()
    {
        base.Dispose();
        WebTransfer.DefaultHandler = WebTransfer.CreateNetwork();
    }

    private bool Download(string root)
    {
        // Null means that the callback hasn't run yet, which a plain bool couldn't tell from a
        // failed download.
        bool? isDone = null;
        RoutineManager.Start(_settings.DownloadFromRootServer(root, isSuccess => isDone = isSuccess));
        Await(() => isDone is not null, pause: 1);
        return isDone!.Value;
    }

    private sealed class Directory : HttpMessageHandler
    {
        public string List { get; set; } = "[]";
        public int Stamp { get; set; } = 7;
        public List<string> Requests { get; } = [];

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (request.RequestUri!.Host.StartsWith("lost"))
                throw new HttpRequestException("no such host");
            Requests.Add(request.RequestUri.ToString());
            // A path that ends with the date file's name gets the stamp; any other path gets the
            // list.
            string text = request.RequestUri.AbsolutePath.EndsWith(ServerDirectory.ROOT_SERVER_DATE_FILE_NAME) ? $"{Stamp}" : List;
            return Task.FromResult(
                new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent(text), RequestMessage = request }
            );
        }
    }
}
