using System.Text.Json.Nodes;
using Network;
using Zorvik.Common.Player;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

public sealed class LoginTests : NetTest
{
    private static readonly string[] _members =
    [
        "authToken",
        "Player",
        "Vehicles",
        "jobProfile",
        "wallets",
        "rewards",
        "progression",
        "challenges",
        "purchasedContexts",
        "achievements",
        "abTests",
        "inventory",
        "lastRealTransaction",
        "seasonalContentProfiles",
    ];

    private readonly QuorPlayerProfile _profile = new()
    {
        AuthLogin = "me",
        _AuthPassword = "pass",
        NotificationToken = "push",
    };
    private ServiceRequest? _last;

    private static JsonObject Reply(params string[] without)
    {
        var json = new JsonObject();
        foreach (string member in _members.Except(without))
            json[member] = new JsonArray();
        if (json.ContainsKey("authToken"))
            json["authToken"] = "t0k";
        if (json.ContainsKey("wallets"))
            json["wallets"] = JsonNode.Parse("""{ "wallet": { "kivoTickets": 4, "resourcePoints": 5, "xp": 6 } }""");
        if (json.ContainsKey("purchasedContexts"))
            json["purchasedContexts"] = new JsonObject { ["contexts"] = new JsonArray() };
        if (json.ContainsKey("progression"))
        {
            json["progression"] = JsonNode.Parse(
                """[{ "UID": "1", "discovered": "True", "events": [{ "UID": "10", "races": [{ "UID": "101", "stars": "2" }, { "UID": "102", "stars": "1" }] }] }]"""
            );
        }
        if (json.ContainsKey("Player"))
        {
            json["Player"] = JsonNode.Parse(
                """
                { "authLogin": "me", "isInTutorial": "False", "lastSelectedCarId": "7", "validationDate": "", "countryCode": "FR", "language": "fra",
                  "creationDate": "", "modificationDate": "", "lastLoginDate": "", "flagCountryCode": "FR", "playerSettings": "0" }
                """
            );
        }
        if (json.ContainsKey("abTests"))
        {
            json["abTests"] = new JsonObject
            {
                ["context"] = "xpcurve",
                ["group"] = "B",
                ["value"] = "1.5",
            };
        }
        if (json.ContainsKey("lastRealTransaction"))
            json["lastRealTransaction"] = "05-03-2019 14:07:09.250";
        return json;
    }

    private (T Request, bool Success) Login<T>(Func<ServiceReply> reply, Action<T>? prepare = null)
        where T : QuorLoginRestRequest, new()
    {
        Services.Add("/Users/Login", request =>
        {
            _last = request;
            return reply();
        });
        Client.BaseEndPoint = Root;
        return Again(prepare);
    }

    private (T Request, bool Success) Again<T>(Action<T>? prepare = null)
        where T : QuorLoginRestRequest, new()
    {
        _profile._AuthSecret = Client.AuthSecret!;
        bool? success = null;
        T request = Manager.GetService<TestService>()!.CreateRequest<T>();
        request.LoginEvent = (_, isDone) => success = isDone;
        prepare?.Invoke(request);
        request.AttachPlayerProfile(_profile, null);
        request.Perform();
        StepUntil(() => success is not null);
        return (request, success!.Value);
    }

    [Fact]
    public void LoginResponseFillsThePlayerProfile()
    {
        ServiceReply reply = ServiceReply.Json(Reply()) with
        {
            Cookies = new() { ["authLogin"] = "server's", ["supportId"] = "s7" },
        };
        Assert.True(Login<QuorLoginRestRequest>(() => reply).Success);
        Assert.Equal("server's", Client.AuthLogin);
        Assert.Equal("t0k", Client.AuthToken);
        Assert.Equal("s7", Client.SupportId);
        Assert.Equal(_profile._AuthSecret, Client.AuthSecret);
        Assert.Equal(7, _profile.LastSelectedVehicleId);
        Assert.Equal("FR", _profile.CountryCode);
        Assert.Equal(4f, _profile.WalletProfile.KivoTickets);
        Assert.Equal(3, _profile.Stars);
        Assert.Equal(1.5f, _profile.ABTestProfile.GetRatio(ABTestContext.XPCurve));
        Assert.Equal(new DateTime(2019, 3, 5, 14, 7, 9, 250), _profile.InventoryProfile.LastRealTransactionDate);

        JSONNode sent = JSONNode.Parse(_last!.Fields["Parameters"])!;
        string[] members = ["authLogin", "authPassword", "authSecret", "notificationToken", "ClientVersion", "platform"];
        Assert.Equal(["me", "pass", _profile._AuthSecret, "push", "", $"{Device.Platform}"], members.Select(member => sent[member].AsText));
        Assert.Equal("Login", _last.Fields["Action"]);
        Assert.Equal(TimeZoneInfo.Local.GetUtcOffset(DateTime.Now).TotalHours, sent["utcOffset"].AsDouble);
        Assert.Matches(@"^\d\d-\d\d-\d{4} \d\d:\d\d:\d\d\.\d{3}$", sent["date"].AsText);
        Assert.Empty(_last.Cookies);
    }

    [Theory]
    [InlineData("abTests inventory challenges seasonalContentProfiles", null, null)]
    [InlineData("authToken", null, "600")]
    [InlineData("Player", null, "missing informations")]
    [InlineData("progression", null, "No progression find")]
    [InlineData("achievements", null, "No Achievements found")]
    [InlineData("", "Vehicles", "Json for vehicles sent by server is malformed!")]
    [InlineData("", "challenges", "Malformed Challenge JSON")]
    public void LoginFailsWithoutRequiredPartsOfTheProfile(string missing, string? unreadable, string? error)
    {
        JsonObject reply = Reply(missing.Split(' '));
        if (unreadable is not null)
            reply[unreadable] = new JsonArray(new JsonObject { ["UID"] = "3" });
        (QuorLoginRestRequest request, bool success) = Login<QuorLoginRestRequest>(() => ServiceReply.Json(reply));
        Assert.Equal(error is null, success);
        Assert.Equal(error is null ? 200u : 600u, request.Response.ErrorCode);
        if (error is null)
            return;
        ExpectError(error);
        if (error != "600")
            ExpectError("600");
        if (missing == "authToken")
        {
            Assert.Equal("", Client.AuthToken);
            Assert.Equal("me", Client.AuthLogin);
            Assert.Equal(0, _profile.Stars);
        }
        else if (missing != "Player")
            Assert.Equal(7, _profile.LastSelectedVehicleId);
    }

    [Fact]
    public void ClosedAccountStaysDeactivatedUntilTheNextLogin()
    {
        var replies = new Queue<ServiceReply>([ServiceReply.Refusal(1015), ServiceReply.Text("no JSON"), ServiceReply.Json(Reply())]);
        Assert.False(Login<QuorLoginRestRequest>(replies.Dequeue).Success);
        ExpectError("1015");
        Assert.True(_profile.IsDeactivated());
        Assert.False(Again<QuorLoginRestRequest>().Success);
        ExpectError("600");
        Assert.True(Again<QuorLoginRestRequest>().Success);
        Assert.False(_profile.IsDeactivated());
    }

    [Fact]
    public void ConsoleLoginSendsItsTokenAndReadsOnlyTheLeague()
    {
        JsonObject reply = Reply(_members[1..]);
        reply["availableEvents"] = JsonNode.Parse(
            """
            { "leagues": { "league": "pro", "active": "True", "totalGamePlayed": "3", "points": "1250", "maximumPoints": "1300", "variance": "1", "skillPoints": "2",
                "rank": "4", "count": "9" } }
            """
        );
        (QuorMultiplayerLoginRestRequest request, bool success) = Login<QuorMultiplayerLoginRestRequest>(
            () => ServiceReply.Json(reply),
            login => login.AuthToken = "abc"
        );
        Assert.True(success);
        Assert.Equal("abc", _last!.Headers["auth-token"]);
        Assert.Equal(1250.0, _profile.MapProfile.LeagueProfile.Points);
        Assert.Equal(0, _profile.LastSelectedVehicleId);
        Assert.Equal("Switch", JSONNode.Parse(_last.Fields["Parameters"])!["platform"].AsText);

        _last = null;
        (request, success) = Again<QuorMultiplayerLoginRestRequest>(login => login.AuthToken = "  ");
        Assert.Equal((false, 400u), (success, request.Response.ErrorCode));
        Assert.Null(_last);
    }

    [Fact]
    public void LogoutRequestIsSigned()
    {
        Services.Add("/Users/Logout", request =>
        {
            _last = request;
            return ServiceReply.Text("");
        });
        Client.BaseEndPoint = Root;
        bool? success = null;
        var request = Manager.GetService<TestService>()!.CreateRequest<QuorLogoutRestRequest>();
        request.AttachPlayerProfile(_profile);
        request.LogoutEvent = (_, isDone) => success = isDone;
        request.Perform();
        StepUntil(() => success is not null);
        Assert.True(success);
        Assert.Equal(["authSign", "authToken", "authLogin", "supportId", "authTimestamp"], _last!.Cookies.Keys);
        Assert.Equal(["Action"], _last.Fields.Keys);
    }
}
