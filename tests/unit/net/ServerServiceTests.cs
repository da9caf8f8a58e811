/*
 * Checks what QuorServerService sends and how it treats good, incomplete and invalid replies. The
 * constructor registers one shared handler for several paths; it stores the request in
 * _lastRequest and answers with _reply. Most tests go through SendRequest, which sets the reply,
 * starts the request and waits until its callback adds a line to _results. The test then compares
 * that line and looks at _lastRequest for the fields that were sent.
 */
using Network;
using Zorvik.Network;
using Zorvik.Servers;
using Protection = Network.QuorHttpRestRequest.Security;

namespace Zorvik.Tests.Net;

public sealed class ServerServiceTests : NetTest
{
    private readonly List<string> _results = [];
    private ServiceRequest? _lastRequest;
    private ServiceReply _reply = ServiceReply.Text("{}");

    public ServerServiceTests()
    {
        string[] paths = ["/ServerInfo", "/ServerUrl", "/Profanity", "/UploadFile", "/PurchaseServlet", "/ping"];
        foreach (string path in paths)
        {
            // The handler reads _reply when a request arrives, so a test can change the answer
            // without registering the service again.
            Services.Add(path, request =>
            {
                _lastRequest = request;
                return _reply;
            });
        }
        // The service must exist before the tests use it, and the root server, the client and the
        // connection test must all point to the local Root, because the requests below take their
        // address from different settings.
        Manager.CreateService<QuorServerService>();
        Manager._defaultServerProfile.RootServerApiUrl = Root;
        Client.BaseEndPoint = Root;
        Manager._internetConnectionTestTarget = $"{Root}/ping";
    }

    private QuorServerService Service => Manager.GetService<QuorServerService>()!;

    private string SendRequest(string reply, Action ask)
    {
        _reply = ServiceReply.Text(reply);
        // The count is taken before the request starts, so a callback that runs at once is noticed
        // too. The action must lead to a callback that adds to _results, or the wait can't end as
        // intended.
        int count = _results.Count;
        ask();
        StepUntil(() => _results.Count > count);
        Assert.Empty(Service.PendingRequests);
        return _results[^1];
    }

    [Fact]
    public void RootServerProvidesTheServerStateAndAddress()
    {
        // All requests of this test share one state object, so each expected text also depends on
        // the replies before it.
        ServerRootState state = DataAsset.Create<ServerRootState>();
        void Note(bool isSuccess, ServerRootState server) => _results.Add($"{isSuccess} {server.State} {server.ServerUrl}");
        void Url() => Service.PerformGetServerUrl("1.2", state, Note);
        void State() => Service.PerformGetServerState("1.2", state, Note);

        // The text ends with a blank because no address is known yet. The lower-case "maintenance"
        // shows that the state is read without regard to case.
        Assert.Equal("True Maintenance ", SendRequest("""{"ServerState":"maintenance"}""", State));
        Assert.Equal("ServerUrl", _lastRequest!.Fields["Action"]);
        Assert.Equal("""{"ClientVersion":"1.2"}""", _lastRequest.Fields["Parameters"]);
        Assert.Equal("True Down https://a.example", SendRequest("""{"ServerState":"Down","URL":"https://a.example"}""", Url));

        // The first response contains an unencrypted address. The others are incomplete or invalid.
        (string Reply, Action Ask, string Expected)[] replies =
        [
            ("""{"ServerState":"Update","URL":"http://b.example"}""", Url, "False Down https://a.example"),
            ("""{"ServerState":"Update"}""", Url, "False Down https://a.example"),
            ("{}", State, "False Running https://a.example"),
            ("""{"ServerState":"sideways"}""", State, "False Running https://a.example"),
        ];
        // A rejected address reply leaves state and address alone, so Down stays. A rejected state
        // reply sets the state to Running but keeps the address. Each rejection is reported with
        // code 600.
        foreach ((string reply, Action ask, string expected) in replies)
        {
            Assert.Equal(expected, SendRequest(reply, ask));
            ExpectError(" : 600 : ");
        }
    }

    [Fact]
    public void InvalidServerTimeIsRejected()
    {
        void Time() => Service.PerformGetServerTime((isSuccess, time) => _results.Add($"{isSuccess} {time:yyyy-MM-dd HH:mm:ss.f}"));
        Assert.Equal("True 2020-07-14 09:30:00.5", SendRequest("""{"time":"14-07-2020 09:30:00.500"}""", Time));
        // A date in another format fails, and the callback then gets the greatest DateTime instead
        // of a time.
        Assert.Equal("False 9999-12-31 23:59:59.9", SendRequest("""{"time":"14.07.2020"}""", Time));
        ExpectError(" : 600 : ");

        ServerSettings settings = DataAsset.Create<ServerSettings>();
        void Settings() => Service.PerformGetServerSettings(settings, (_, isSuccess) => _results.Add($"{isSuccess}"));
        const string Reply = """
            {"ServerVersion":"7","ClientVersion":"1.2","LeaderBoardTimeOut":2.5,"LeaderBoardMinPlayerCount":3,"LeaderBoardLiveTime":4,
            "time":"TIME"}
            """;
        // TIME is not a valid time, while the other values are fine. The whole reply must be
        // refused, so ServerVersion is still 0.0 afterwards. The second request replaces TIME and
        // all values arrive.
        Assert.Equal("False", SendRequest(Reply, Settings));
        ExpectError(" : 600 : ");
        Assert.Equal("0.0", settings.ServerVersion);
        Assert.InRange(settings.ReferenceUtcTime, DateTime.UtcNow.AddMinutes(-1), DateTime.UtcNow);
        Assert.Equal("True", SendRequest(Reply.Replace("TIME", "14-07-2020 09:30:00.500"), Settings));
        Assert.Equal("7", settings.ServerVersion);
        Assert.Equal("1.2", settings.ClientVersion);
        Assert.Equal(2.5f, settings.LeaderBoardExpirationTimeInMinutes);
        Assert.Equal(3, settings.LeaderBoardMinPlayerCount);
        Assert.Equal(new DateTime(2020, 7, 14, 9, 30, 0, 500, DateTimeKind.Utc), settings.ReferenceUtcTime);
    }

    [Fact]
    public void CustomServerRequestsSendTheirParameters()
    {
        void Note(bool isSuccess, string text) => _results.Add($"{isSuccess} {text}");
        Assert.Equal(
            "True clean",
            SendRequest("clean", () => Service.PerformCustomServerRequest("/Profanity", "Check", "a \"b\"", Protection.None, Note))
        );
        Assert.Equal("Check", _lastRequest!.RemainingPath);
        // The text is sent as a JSON string, so it gains outer quotes and its inner quotes are
        // escaped.
        Assert.Equal("\"a \\\"b\\\"\"", _lastRequest.Fields["Parameters"]);
        Assert.Equal("Check", _lastRequest.Fields["Action"]);
        // This overload takes neither an action nor parameters. It sends the action Debug and
        // parameters of its own, whose length is checked here.
        SendRequest("", () => Service.PerformCustomServerRequest("/Profanity", post: true, Protection.None, Note));
        Assert.Equal("Debug", _lastRequest.RemainingPath);
        Assert.Equal(446, _lastRequest.Fields["Parameters"].Length);
        SendRequest("", () => Service.PerformCustomServerRequest(Root, "/Profanity/x", Protection.None, Note));
        Assert.Equal(("GET", "x"), (_lastRequest.Method, _lastRequest.RemainingPath));
        Action<bool> reached = isSuccess => _results.Add($"{isSuccess}");
        Assert.Equal("True", SendRequest("", () => Service.PerformPingRequest(reached)));
        // No service is registered for this path, so the answer is 404 and _lastRequest keeps the
        // earlier request.
        Assert.Equal("False", SendRequest("", () => Service.PerformServerAvailableRequest($"{Root}/none", reached)));
        ExpectError(" : 404 : ");

        Service.PerformUploadLogFile("today.log", "line");
        // The upload is given no callback, so SendRequest can't be used; an empty list of pending
        // requests marks its end.
        StepUntil(() => Service.PendingRequests.Count == 0);
        Assert.Equal("today.log", _lastRequest.Fields["file_name"]);
        Assert.Equal("160", _lastRequest.Fields["file_category_id"]);
        Assert.Equal("today.log", _lastRequest.Fields["file_unique_id"]);
        Assert.Equal("no", _lastRequest.Fields["update_version_number"]);
        Assert.Equal("today.log", _lastRequest.Files["file"].FileName);

        _reply = ServiceReply.Text("""{"value":"sale"}""");
        var shop = Service.CreateRequest<QuorGetStoreConfigurationRestRequest>();
        shop.ResponseEvent = isSuccess => _results.Add($"{isSuccess} {shop.Configuration}");
        shop.Perform(new DateTime(2020, 7, 14));
        // The previous result is "False", so this can't pass before the shop's own callback has
        // run.
        StepUntil(() => _results[^1] == "True sale");
        Assert.Equal("""{"time":"14-07-2020 00:00:00.000"}""", _lastRequest.Fields["Parameters"]);
    }
}
