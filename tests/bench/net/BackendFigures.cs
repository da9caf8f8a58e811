using System.Net.Http;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Measures how long the services take to answer a player. The services run in the same process, with a database on disk.</summary>
public sealed class BackendFigures : IMeasurement
{
    private HttpMessageInvoker _client = null!;

    public IEnumerable<Figure> Measure()
    {
        using ServiceHost host = GameServices.CreateHost(Path.Combine(Device.PersistentFolder, "servers"), new GameRules { Tracks = [7] });
        _client = new HttpMessageInvoker(new GameServices(host, new HttpClientHandler()).Handler);
        SendRequest(Login(BackendProtocol.Registration));
        string session = "";
        yield return new Figure("sign-in", Measuring.Milliseconds(SignIn, times: 20), "ms");
        yield return new Figure(
            "event that reads the player",
            Measuring.Milliseconds(() => AskEvent(Keys.Player.GetPlayerDataEventKey, [])),
            "ms"
        );
        yield return new Figure(
            "event that changes the player",
            Measuring.Milliseconds(() =>
                AskEvent(
                    Keys.Stats.UpdateTrackRecordsEventKey,
                    new JsonObject { [Keys.Stats.TrackUID.Value] = 7, [Keys.Stats.DistanceDrivenMeters.Value] = 5 }
                )
            ),
            "ms"
        );

        void SignIn() => session = (string)SendRequest(Login(BackendProtocol.Authentication))[BackendProtocol.Session]!;

        void AskEvent(Server.Parameter key, JsonObject attributes)
        {
            JsonNode answer = SendRequest(
                new JsonObject
                {
                    [BackendProtocol.Kind] = BackendProtocol.Event,
                    [BackendProtocol.Session] = session,
                    [BackendProtocol.EventKey] = key.Value,
                    [BackendProtocol.RequestId] = Guid.NewGuid().ToString("N"),
                    [BackendProtocol.Attributes] = attributes,
                }
            );
            if (answer[BackendProtocol.ScriptData] is null)
                throw new InvalidOperationException(answer.ToJsonString());
        }
    }

    private static JsonObject Login(string kind) =>
        new()
        {
            [BackendProtocol.Kind] = kind,
            [BackendProtocol.UserName] = "driver",
            [BackendProtocol.Password] = "driver",
        };

    private JsonNode SendRequest(JsonObject request)
    {
        var message = new HttpRequestMessage(HttpMethod.Post, ServiceAddress.Root + BackendProtocol.Path)
        {
            Content = new FormUrlEncodedContent([new(BackendProtocol.Field, request.ToJsonString())]),
        };
        using HttpResponseMessage answer = _client.SendAsync(message, CancellationToken.None).Result;
        return JsonNode.Parse(answer.Content.ReadAsStringAsync().Result)!;
    }
}
