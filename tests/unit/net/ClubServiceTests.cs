using System.Diagnostics;
using System.Net.Http;
using System.Text;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Net;

/// <summary>Tests the club's services over the connection that other machines use.</summary>
public sealed class ClubServiceTests : IAsyncDisposable
{
    private const string Code = "ABCDEFGHJKLM";

    private static readonly byte[] _picture = [0x89, (byte)'P', (byte)'N', (byte)'G', 1, 2, 3];

    private readonly string _folder = Directory.CreateTempSubdirectory("kivo-club-").FullName;
    private ServiceHost _host = null!;
    private OpenServer _server = null!;
    private HttpMessageInvoker _client = null!;
    private int _lastRequest;
    private readonly Dictionary<string, string> _sessions = [];

    public ClubServiceTests() => Open();

    [Fact]
    public void ClubMembersSeeEachOthersNamesAndPictures()
    {
        string ada = Join(Code, "ADA", _picture);
        string ben = Join("BBBBBBBBBBBB", "<b>noob</b>", new byte[400_000]);
        JsonObject friend = Assert.Single(SendRequest(ben, "GET", "me/friends?limit=5000")["data"]!.AsArray())!.AsObject();
        Assert.Equal("ADA", (string?)friend["name"]);
        string link = (string)SendRequest(ben, "GET", $"{friend["id"]}/picture?type=square&redirect=false")["data"]!["url"]!;
        Assert.Equal(_picture, Send(new HttpRequestMessage(HttpMethod.Get, link)));
        Assert.StartsWith("Driver", (string)SendRequest(ada, "GET", "me/friends")["data"]![0]!["name"]!);
        Assert.Equal("true", SendRequest(ben, "GET", "me/picture")["data"]!["is_silhouette"]!.ToString());
        Assert.Equal("granted", (string?)SendRequest(ada, "GET", "me/permissions")["data"]![0]!["status"]);

        foreach (string token in new[] { "", ada[..^1] + "x", ada[..24], $"{friend["id"]}{ben[24..]}" })
            Assert.Equal(ClubProtocol.Unknown, (int)SendRequest(token, "GET", "me")[ClubProtocol.Error]![ClubProtocol.ErrorCode]!);
        foreach (string nonsense in new[] { "", "me/feed", "../../backend.db", "me/friends/all" })
            Assert.NotNull(SendRequest(ada, "GET", nonsense)[ClubProtocol.Error]);

        Leave(SessionOf("ADA"));
        Assert.Empty(SendRequest(ben, "GET", "me/friends")["data"]!.AsArray());
    }

    /// <summary>Only players of the host can be members. When a player registers again, the old membership ends.</summary>
    [Fact]
    public void PlayerOfTheHostCanHaveOnlyOneClubMembership()
    {
        string ada = SignIn(Code, "ADA", isNew: true, [])!;
        foreach (string session in new[] { "", "forged" })
        {
            JsonObject refusal = RequestLogin("CCCCCCCCCCCC", "EVE", isNew: true, _picture, session);
            // After this error, the game must keep its code, because the code may still be valid.
            Assert.Equal(ClubProtocol.NoAccount, (int)refusal[ClubProtocol.Error]![ClubProtocol.ErrorCode]!);
        }
        Assert.Empty(SendRequest(ada, "GET", "me/friends")["data"]!.AsArray());
        Join("BBBBBBBBBBBB", "BEN", []);
        Join("DDDDDDDDDDDD", "BEN", []);
        Assert.Equal("BEN", FriendOf(ada));
        Assert.Null(SignIn("BBBBBBBBBBBB", "BEN", isNew: false, []));
        Assert.NotNull(SignIn("DDDDDDDDDDDD", "BEN", isNew: false, []));
    }

    [Fact]
    public async Task WrongClubCodesDelayOnlyTheirSender()
    {
        SignIn(Code, "ADA", isNew: true, []);
        long start = Stopwatch.GetTimestamp();
        // The number of connections from one address is limited.
        await Parallel.ForAsync(0, 40, new ParallelOptions { MaxDegreeOfParallelism = 20 }, async (i, _) =>
            await Task.Run(() => Assert.Null(SignIn(i % 2 == 0 ? $"{i:000000000000}" : "short", "EVE", isNew: false, [])))
        );
        Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds > 4.0, "a guess costs time");
        start = Stopwatch.GetTimestamp();
        Assert.NotNull(SignIn(Code, "ADA", isNew: false, []));
        Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds < 2.0, "a member doesn't wait");
    }

    [Fact]
    public async Task ClubLoginSurvivesDatabaseDamage()
    {
        foreach (string login in new[] { "ada", "ben" })
            SendBackendRequest(new() { [BackendProtocol.Kind] = BackendProtocol.Registration }, login);
        (string ada, string adaId) = SignInPlayer("ada");
        (string ben, _) = SignInPlayer("ben");
        string member = SignIn(Code, "ADA", isNew: true, [])!;
        Assert.Equal(adaId, IdOf(Connect(ada, member, mode: 0)));
        string other = SignIn("BBBBBBBBBBBB", "EVE", isNew: true, [])!;

        // Ben enters Ada's code in his game. Ada's friends still see Ada.
        member = SignIn(Code, "BEN", isNew: false, [])!;
        JsonObject response = Connect(ben, member, mode: 0);
        Assert.Equal(adaId, IdOf(response));
        Assert.Equal("", (string?)response[Keys.JsonKey.Value]![Keys.Login.AuthLogin.Value]);
        Assert.Null(response[Keys.Socials.AuthLoginToUse.Value]);
        Assert.Equal("ADA", FriendOf(other));
        string login1 = (string)Connect(ben, member, mode: 1)[Keys.Socials.AuthLoginToUse.Value]!;
        Assert.Null(SendBackendRequest(Event(ben, "forged", mode: 1), "")[BackendProtocol.ScriptData]);

        // Each device has its own login. The database file doesn't reveal the logins.
        Assert.Equal((adaId, adaId), (SignInPlayer(login1).Id, SignInPlayer("ada").Id));
        await Close();
        string file = Path.Combine(_folder, "backend.db");
        string stored = Encoding.Latin1.GetString(File.ReadAllBytes(file));
        Assert.DoesNotContain(login1, stored);
        Assert.DoesNotContain(Code, stored);
        byte[] damaged = File.ReadAllBytes(file);
        damaged.AsSpan(0, 8192).Clear();
        File.WriteAllBytes(file, damaged);
        Open();
        Assert.Equal((adaId, adaId), (SignInPlayer(login1).Id, SignInPlayer("ada").Id));
        member = SignIn(Code, "ADA", isNew: false, [])!;
        (ben, string benId) = SignInPlayer("ben");
        Assert.Equal(adaId, IdOf(Connect(ben, member, mode: 0)));

        // Ben's account takes over the membership. Once Ben has disconnected from the club, Ada's account can use it again.
        member = SignIn(Code, "BEN", isNew: false, [])!;
        Assert.Equal(benId, IdOf(Connect(ben, member, mode: 2)));
        Assert.Equal("BEN", FriendOf(SignIn("BBBBBBBBBBBB", "EVE", isNew: false, [])!));
        (ada, _) = SignInPlayer("ada");
        Assert.Equal(benId, IdOf(Connect(ada, member, mode: 0)));
        Leave(ben);
        Assert.Equal(adaId, IdOf(Connect(ada, member, mode: 0)));
    }

    public async ValueTask DisposeAsync()
    {
        await Close();
        Directory.Delete(_folder, recursive: true);
    }

    private void Open()
    {
        _host = GameServices.CreateHost(
            _folder,
            new GameRules
            {
                Identity = new IdentityRules { MaxNicknameLength = 16, ForbiddenParts = ["NOOB"] },
            }
        );
        _server = OpenServer.Start(_host, _folder, 0);
        _client = new HttpMessageInvoker(new JoinedServer(_server.Invitation with { Host = "localhost" }, new HttpClientHandler()));
    }

    private async Task Close()
    {
        _client.Dispose();
        await _server.DisposeAsync();
        _host.Dispose();
        _sessions.Clear();
    }

    /// <summary>Creates a member and links it to the account with this name, as the game does.</summary>
    private string Join(string code, string name, byte[] picture)
    {
        string member = SignIn(code, name, isNew: true, picture)!;
        Connect(SessionOf(name), member, mode: 0);
        return member;
    }

    private void Leave(string session) =>
        SendBackendRequest(
            new JsonObject
            {
                [BackendProtocol.Kind] = BackendProtocol.SocialDisconnection,
                [BackendProtocol.Session] = session,
                [BackendProtocol.SystemId] = "FB",
            },
            ""
        );

    private string? SignIn(string code, string name, bool isNew, byte[] picture) =>
        (string?)RequestLogin(code, name, isNew, picture, SessionOf(name))[ClubProtocol.Token];

    /// <summary>Returns the session of the account with this name. The first call for a name registers the account.</summary>
    private string SessionOf(string name)
    {
        lock (_sessions)
        {
            if (_sessions.TryGetValue(name, out string? session))
                return session;
            SendBackendRequest(new() { [BackendProtocol.Kind] = BackendProtocol.Registration }, $"player {name}");
            return _sessions[name] = SignInPlayer($"player {name}").Session;
        }
    }

    private JsonObject RequestLogin(string code, string name, bool isNew, byte[] picture, string session)
    {
        var form = new WebForm();
        form.AddField(ClubProtocol.Code, code);
        form.AddField(ClubProtocol.Name, name);
        form.AddField(ClubProtocol.Session, session);
        if (isNew)
            form.AddField(ClubProtocol.IsNew, "true");
        if (picture.Length > 0)
            form.AddBinary(ClubProtocol.Picture, picture);
        return Post(ClubProtocol.Path, form);
    }

    private JsonObject SendRequest(string token, string method, string path)
    {
        var form = new WebForm();
        form.AddField(ClubProtocol.Token, token);
        form.AddField(ClubProtocol.Method, method);
        form.AddField(ClubProtocol.RequestPath, path);
        return Post(ClubProtocol.Path, form);
    }

    private string? FriendOf(string token) => (string?)Assert.Single(SendRequest(token, "GET", "me/friends")["data"]!.AsArray())!["name"];

    private (string Session, string Id) SignInPlayer(string login)
    {
        JsonObject answer = SendBackendRequest(new() { [BackendProtocol.Kind] = BackendProtocol.Authentication }, login);
        return ((string)answer[BackendProtocol.Session]!, (string)answer[BackendProtocol.UserId]!);
    }

    private JsonObject Connect(string session, string member, int mode) =>
        SendBackendRequest(Event(session, member, mode), "")[BackendProtocol.ScriptData]!.AsObject();

    private static string? IdOf(JsonObject answer) => (string?)answer[Keys.JsonKey.Value]![Keys.UID.Value];

    private JsonObject Event(string session, string member, int mode) =>
        new()
        {
            [BackendProtocol.Kind] = BackendProtocol.Event,
            [BackendProtocol.Session] = session,
            [BackendProtocol.EventKey] = Keys.Socials.SocialConnectEventKey.Value,
            [BackendProtocol.Attributes] = new JsonObject
            {
                [Keys.Socials.SocialType.Value] = "FB",
                [Keys.Socials.SwitchMode.Value] = mode,
                [Keys.Socials.AccessToken.Value] = member,
            },
        };

    private JsonObject SendBackendRequest(JsonObject request, string login)
    {
        request[BackendProtocol.RequestId] = $"{++_lastRequest}";
        if (login.Length > 0)
        {
            request[BackendProtocol.UserName] = login;
            request[BackendProtocol.Password] = login;
        }
        var form = new WebForm();
        form.AddField(BackendProtocol.Field, request.ToJsonString());
        return Post(BackendProtocol.Path, form);
    }

    private JsonObject Post(string path, WebForm form)
    {
        var request = new HttpRequestMessage(HttpMethod.Post, ServiceAddress.Root + path) { Content = new ByteArrayContent(form.Body) };
        foreach ((string name, string value) in form.Headers)
            request.Content.Headers.TryAddWithoutValidation(name, value);
        return JsonNode.Parse(Send(request))!.AsObject();
    }

    private byte[] Send(HttpRequestMessage request) =>
        _client.SendAsync(request, CancellationToken.None).GetAwaiter().GetResult().Content.ReadAsByteArrayAsync().GetAwaiter().GetResult();
}
