using System.Net.Http;
using System.Text.Json.Nodes;
using Zorvik.Network;
using static Zorvik.Network.GSRTServer;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Duels;

/// <summary>A simulated player who signs in, searches for a rival and takes part in duels through the services, but drives no car.</summary>
internal sealed class SecondPlayer
{
    private readonly HttpMessageInvoker _client;
    private readonly IDuelConnector _gate;
    private readonly RTPacket _outgoing = new();
    private readonly RTPacket _incoming = new();
    private readonly string _login;
    private string _session = "";
    private IDuelLink? _link;
    private Task<JsonNode>? _match;
    private long _lastMessage;
    private int _requestCount;

    /// <param name="handler">Sends the player's requests. Defaults to the game's own.</param>
    /// <param name="gate">Connects the player to duels. Defaults to the game's own.</param>
    public SecondPlayer(string login, HttpMessageHandler? handler = null, IDuelConnector? gate = null)
    {
        _login = login;
        _gate = gate ?? BackendRTComponent.DuelConnector!;
        _client = new HttpMessageInvoker(handler ?? WebTransfer.DefaultHandler, disposeHandler: false);
        SendRequest(Account(BackendProtocol.Registration));
        SignIn();
    }

    /// <summary>Valid once the player has joined a duel.</summary>
    public int PeerId { get; private set; }
    public bool HasMatch => _match is { IsCompleted: true };
    public bool IsConnected => _link is { State: DuelLinkState.Ready };
    public bool IsReturning => _link is { State: DuelLinkState.Connecting };

    /// <summary>Whether the player is ready as soon as the race is known. Otherwise the player keeps loading.</summary>
    public bool IsFast { get; init; } = true;

    /// <summary>Received messages of the duel, except clock times and car data. Each begins with its operation code.</summary>
    public List<string> Received { get; } = [];

    public List<byte[]> Payloads { get; } = [];

    /// <summary>Signs in and returns the player's data as the services store it.</summary>
    public JsonNode SignIn()
    {
        JsonNode answer = SendRequest(Account(BackendProtocol.Authentication));
        _session = (string)answer[BackendProtocol.Session]!;
        return answer[BackendProtocol.ScriptData]![Keys.JsonKey.Value]!;
    }

    public void Search(string group = "defaultGroup")
    {
        SendEvent(Keys.Matchmaking.StartMatchmakingEventKey.Value, new JsonObject { [Keys.Matchmaking.MatchGroup.Value] = group });
        _match = Listen();
        // A player who has left a duel may join another one.
        if (!IsConnected)
            _link = null;
    }

    /// <summary>Waits for the next messages from the services. Replaces the previous wait.</summary>
    public Task<JsonNode> Listen()
    {
        int question = ++_requestCount;
        return Task.Run(() =>
        {
            JsonNode news;
            do
            {
                JsonObject request = new() { [BackendProtocol.Session] = _session, [BackendProtocol.Number] = _lastMessage };
                news = Post(BackendProtocol.MessagesPath, request);
            } while (news.AsArray().Count == 0 && question == _requestCount);
            if (news.AsArray().Count > 0)
                _lastMessage = (long)news[news.AsArray().Count - 1]![BackendProtocol.Number]!;
            return news;
        });
    }

    public void StopSearch() => SendEvent(Keys.Matchmaking.StopMatchmakingEventKey.Value, []);

    /// <summary>Joins as soon as there is a match, and handles new messages. Call this each frame.</summary>
    public void Step()
    {
        if (_link is null && HasMatch)
            Join(_match!.Result.AsArray()[^1]![BackendProtocol.Data]!);
        while (_link?.TryReceive(out ReadOnlyMemory<byte> packet, out _) == true)
        {
            Assert.True(_incoming.TryRead(packet));
            RTData data = _incoming.Data;
            switch (_incoming.OpCode)
            {
                case OPCodes.LoadScene:
                    int race = data.GetInt(DataKeys.SelectedRaceUID);
                    int seed = data.GetInt(DataKeys.RandomSeed);
                    Received.Add($"{OPCodes.LoadScene} {race} {seed} {data.GetString(DataKeys.SortedPeerIDs)}");
                    if (IsFast)
                        Send(OPCodes.PlayerReady);
                    break;
                case OPCodes.MultiplayerData:
                    Payloads.Add(_incoming.Payload.ToArray());
                    break;
                case OPCodes.ClockRepeater:
                    Send(
                        OPCodes.RepeatedClockSynchronization,
                        new RTData()
                            .SetLong(DataKeys.PlayerPeerID, PeerId)
                            .SetLong(DataKeys.ClientTime, 0)
                            .SetInt(DataKeys.ClockIndex, data.GetInt(DataKeys.ClockIndex))
                    );
                    break;
                case OPCodes.InitialClockSynchronization or OPCodes.RepeatedClockSynchronization:
                    break;
                case OPCodes.StartRace or OPCodes.SyncClock:
                    Received.Add($"{_incoming.OpCode}");
                    break;
                default:
                    IEnumerable<uint> keys = Enumerable.Range(1, 6).Select(static key => (uint)key).Where(data.Has);
                    Received.Add($"{_incoming.OpCode} {string.Join(' ', keys.Select(data.GetLong))}");
                    break;
            }
        }
    }

    public void Send(int opCode, RTData? data = null) =>
        _link!.Send(_outgoing.Write(opCode, 0, DeliveryIntent.RELIABLE, [PeerId], data ?? new RTData()), DeliveryIntent.RELIABLE);

    public void SendBytes(params byte[] bytes) =>
        _link!.Send(_outgoing.Write(OPCodes.MultiplayerData, 0, DeliveryIntent.UNRELIABLE, [], bytes), DeliveryIntent.UNRELIABLE);

    public void SendRaw(byte[] bytes) => _link!.Send(bytes, DeliveryIntent.RELIABLE);

    public void PassSector(int car, int sector, long ticks) =>
        Send(
            OPCodes.SectorPassed,
            new RTData().SetInt(DataKeys.PlayerPeerID, car).SetInt(DataKeys.SectorIndex, sector).SetLong(DataKeys.SectorTicks, ticks)
        );

    public void Finish(int car, long ticks) =>
        Send(
            OPCodes.RaceFinished,
            new RTData()
                .SetInt(DataKeys.PlayerPeerID, car)
                .SetLong(DataKeys.ChronoTicks, ticks)
                .SetFloat(DataKeys.SafetyRatingValue, 1f)
                .SetFloat(DataKeys.RaceSafenessValue, 1f)
                .SetFloat(DataKeys.RaceDifficultyFactor, 1f)
        );

    /// <summary>Sends a request with some characters changed.</summary>
    public void SendInvalidRequest(Random chance)
    {
        JsonObject request = new()
        {
            [BackendProtocol.Kind] = BackendProtocol.Event,
            [BackendProtocol.Session] = chance.Next(2) == 0 ? _session : "invented",
            [BackendProtocol.RequestId] = $"{chance.Next()}",
            [BackendProtocol.EventKey] = Keys.Matchmaking.StartMatchmakingEventKey.Value,
            [BackendProtocol.Attributes] = new JsonObject { [Keys.Matchmaking.MatchGroup.Value] = new JsonArray(7) },
        };
        char[] text = request.ToJsonString().ToCharArray();
        for (int i = 0; i < 3; i++)
            text[chance.Next(text.Length)] = (char)chance.Next(32, 127);
        PostText(BackendProtocol.Path, new string(text)).Dispose();
    }

    public void Disconnect() => _link!.Disconnect();

    private void Join(JsonNode match)
    {
        string id = (string)SignedAs()!;
        JsonArray participants = match[MatchProtocol.Participants]!.AsArray();
        PeerId = (int)participants.Single(player => (string?)player![MatchProtocol.Id] == id)![MatchProtocol.PeerId]!;
        _link = _gate.Open();
        _link.Connect("", 0, (string)match[MatchProtocol.AccessToken]!);
    }

    private JsonNode SignedAs() =>
        SendEvent(Keys.Player.GetPlayerDataEventKey.Value, [])[BackendProtocol.ScriptData]![Keys.JsonKey.Value]![Keys.UID.Value]!;

    private JsonObject Account(string kind) =>
        new()
        {
            [BackendProtocol.Kind] = kind,
            [BackendProtocol.UserName] = _login,
            [BackendProtocol.Password] = _login,
        };

    private JsonNode SendEvent(string key, JsonObject attributes) =>
        SendRequest(
            new JsonObject
            {
                [BackendProtocol.Kind] = BackendProtocol.Event,
                [BackendProtocol.Session] = _session,
                [BackendProtocol.RequestId] = Guid.NewGuid().ToString("N"),
                [BackendProtocol.EventKey] = key,
                [BackendProtocol.Attributes] = attributes,
            }
        );

    private JsonNode SendRequest(JsonObject request) => Post(BackendProtocol.Path, request);

    private JsonNode Post(string path, JsonObject request)
    {
        using HttpResponseMessage answer = PostText(path, request.ToJsonString());
        return JsonNode.Parse(answer.Content.ReadAsStringAsync().Result)!;
    }

    private HttpResponseMessage PostText(string path, string text)
    {
        var message = new HttpRequestMessage(HttpMethod.Post, ServiceAddress.Root + path)
        {
            Content = new FormUrlEncodedContent([new(BackendProtocol.Field, text)]),
        };
        return _client.SendAsync(message, CancellationToken.None).Result;
    }
}
