using System.Net.Http;
using System.Text;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Net;

public sealed class BackendTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("kivo-backend-").FullName;
    private ServiceHost _host;
    private HttpMessageInvoker _client;

    public BackendTests() => (_host, _client) = Open();

    [Fact]
    public void APlayerIsRegisteredOnceAndKept()
    {
        Assert.Equal(BackendProtocol.Unrecognised, ErrorOf(SignIn("ada")));
        JsonObject registered = Ask(BackendProtocol.Registration, "ada", "secret");
        Assert.True((bool)registered[BackendProtocol.NewPlayer]!);
        JsonObject again = Ask(BackendProtocol.Registration, "ada", "other");
        Assert.Equal(BackendProtocol.Taken, (string?)again[BackendProtocol.Errors]![BackendProtocol.UserNameError]);

        _host.Dispose();
        (_host, _client) = Open();
        JsonObject signedIn = SignIn("ada");
        Assert.Equal((string?)registered[BackendProtocol.UserId], (string?)signedIn[BackendProtocol.UserId]);
        Assert.NotNull(signedIn[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.Player.Wallet.Value]);
        // Who reads the file learns no login: it is the password too.
        string stored = string.Concat(Directory.EnumerateFiles(_folder).Select(ReadShared));
        Assert.DoesNotContain("secret", stored);
        Assert.DoesNotContain("ada", stored);
    }

    [Fact]
    public void WhoGuessesIsLockedOut()
    {
        Ask(BackendProtocol.Registration, "ada", "secret");
        for (int i = 0; i < 10; i++)
            Assert.Equal(BackendProtocol.Unrecognised, ErrorOf(Ask(BackendProtocol.Authentication, "ada", $"guess {i}")));
        Assert.Equal(BackendProtocol.Locked, ErrorOf(SignIn("ada")));
    }

    [Fact]
    public void ASessionEndsWhereTheNextBegins()
    {
        Ask(BackendProtocol.Registration, "ada", "secret");
        string first = (string)SignIn("ada")[BackendProtocol.Session]!;
        Assert.NotNull(AskTime(first)[BackendProtocol.ScriptData]);
        string second = (string)SignIn("ada")[BackendProtocol.Session]!;
        Assert.NotNull(AskTime(first)[BackendProtocol.Errors]);
        Assert.NotNull(AskTime("nonsense")[BackendProtocol.Errors]);
        Assert.NotNull(AskTime(second)[BackendProtocol.ScriptData]);
    }

    /// <summary>A player whose file is damaged is told once, and can play again; the file is kept.</summary>
    [Fact]
    public void DamagedAccountsMakeRoomForNewOnes()
    {
        Ask(BackendProtocol.Registration, "ada", "secret");
        _host.Dispose();
        string file = Path.Combine(_folder, "backend.db");
        File.WriteAllBytes(file, Encoding.ASCII.GetBytes(new string('x', 4096)));
        (_host, _client) = Open();
        Assert.ThrowsAny<Exception>(() => SignIn("ada"));
        Assert.Equal(BackendProtocol.Unrecognised, ErrorOf(SignIn("ada")));
        Assert.Single(Directory.GetFiles(_folder, "*.damaged"));
    }

    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private (ServiceHost, HttpMessageInvoker) Open()
    {
        ServiceHost host = GameServices.CreateHost(_folder);
        return (host, new HttpMessageInvoker(new GameServices(host, new HttpClientHandler()).Handler));
    }

    private static string ReadShared(string file)
    {
        using var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        var content = new byte[stream.Length];
        stream.ReadExactly(content);
        return Encoding.Latin1.GetString(content);
    }

    private static string? ErrorOf(JsonObject answer) => (string?)answer[BackendProtocol.Errors]?[BackendProtocol.Details];

    private JsonObject SignIn(string login) => Ask(BackendProtocol.Authentication, login, "secret");

    private JsonObject Ask(string kind, string login, string password) => Ask(new JsonObject
    {
        [BackendProtocol.Kind] = kind, [BackendProtocol.UserName] = login, [BackendProtocol.Password] = password,
    });

    private JsonObject AskTime(string session) => Ask(new JsonObject
    {
        [BackendProtocol.Kind] = BackendProtocol.Event, [BackendProtocol.Session] = session,
        [BackendProtocol.EventKey] = Keys.Time.GetServerTimeEventKey.Value,
    });

    private JsonObject Ask(JsonObject request)
    {
        var message = new HttpRequestMessage(HttpMethod.Post, ServiceAddress.Root + BackendProtocol.Path)
        {
            Content = new FormUrlEncodedContent([new(BackendProtocol.Field, request.ToJsonString())]),
        };
        using HttpResponseMessage answer = _client.SendAsync(message, CancellationToken.None).Result;
        return JsonNode.Parse(answer.Content.ReadAsStringAsync().Result)!.AsObject();
    }
}
