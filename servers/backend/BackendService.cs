using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Computes the answer to a player's event.</summary>
public delegate JsonObject PlayerEvent(Session player, JsonObject attributes, DateTimeOffset time);

/// <summary>Signs players in, keeps what is theirs, and answers the events of their game.</summary>
public sealed class BackendService
{
    /// <summary>How long a player's question for news stays open. Seconds.</summary>
    private const int NewsSeconds = 25;

    private readonly TimeProvider _time;
    private readonly BackendDatabase _database;
    private readonly GameFiles _files;
    private readonly Accounts _accounts;
    private readonly Players _players;
    private readonly Sessions _sessions = new();
    private readonly Dictionary<string, PlayerEvent> _events = [];

    public BackendService(BackendDatabase database, GameFiles files, TimeProvider time)
    {
        (_time, _database, _files) = (time, database, files);
        (_accounts, _players) = (new Accounts(database, time), new Players(database));
        _events[Keys.Time.GetServerTimeEventKey.Value] =
            static (_, _, time) => new JsonObject { [Keys.Time.ServerTime.Value] = time.ToUnixTimeMilliseconds() };
        _events[Keys.Player.GetPlayerDataEventKey.Value] = (player, _, time) => new JsonObject
        {
            [Keys.JsonKey.Value] = _players.Read(player.Account, player.Login),
            [Keys.Time.ServerTime.Value] = time.ToUnixTimeMilliseconds(),
        };
        _events[Keys.Stats.UpdateTrackRecordsEventKey.Value] = (player, drive, _) =>
        {
            _players.AddDrive(player.Account, drive);
            return new JsonObject { [Keys.JsonKey.Value] = _players.Read(player.Account, player.Login) };
        };
    }

    public void AddTo(ServiceHost host) => host.Add(BackendProtocol.Path, Answer).Add(BackendProtocol.MessagesPath, TellNews);

    private ServiceReply Answer(ServiceRequest request)
    {
        JsonObject asked = JsonNode.Parse(request.Fields[BackendProtocol.Field])!.AsObject();
        return ServiceReply.Json((string?)asked[BackendProtocol.Kind] switch
        {
            BackendProtocol.Hello => [],
            BackendProtocol.Authentication => SignIn(asked),
            BackendProtocol.Registration => Register(asked),
            BackendProtocol.Event => AnswerEvent(asked),
            BackendProtocol.Download => FindDownload(asked),
            _ => Refuse(BackendProtocol.Kind, "UNKNOWN"),
        });
    }

    private JsonObject SignIn(JsonObject asked)
    {
        string login = Text(asked, BackendProtocol.UserName);
        string? error = _accounts.SignIn(login, Text(asked, BackendProtocol.Password), out Account? account);
        JsonObject answer = error is null ? [] : Refuse(BackendProtocol.Details, error);
        if (account is null) return answer;
        answer[BackendProtocol.ScriptData] = new JsonObject
        {
            [Keys.JsonKey.Value] = _players.Read(account, login),
            [Keys.Time.ServerTime.Value] = _time.GetUtcNow().ToUnixTimeMilliseconds(),
        };
        AddChangedFiles(asked, (JsonObject)answer[BackendProtocol.ScriptData]!);
        if (error is not null) return answer;
        answer[BackendProtocol.UserId] = account.Id;
        Session? ended = _sessions.Open(account, login, out Session session);
        answer[BackendProtocol.Session] = session.Token;
        ended?.Messages.Writer.TryWrite(BackendProtocol.SessionTerminated);
        if (_database.Repaired?.ToUnixTimeMilliseconds() > account.LastLogin) session.Messages.Writer.TryWrite(BackendProtocol.Restored);
        return answer;
    }

    private JsonObject Register(JsonObject asked) => _accounts.Register(
        Text(asked, BackendProtocol.UserName), Text(asked, BackendProtocol.Password), Players.Newcomer().ToJsonString(), out string id)
            ? new JsonObject { [BackendProtocol.UserId] = id, [BackendProtocol.NewPlayer] = true }
            : Refuse(BackendProtocol.UserNameError, BackendProtocol.Taken);

    private JsonObject AnswerEvent(JsonObject asked)
    {
        if (_sessions.Find((string?)asked[BackendProtocol.Session]) is not { } player) return Refuse("authentication", "NOTAUTHORIZED");
        if (!_events.TryGetValue(Text(asked, BackendProtocol.EventKey), out PlayerEvent? answer))
            return Refuse(BackendProtocol.EventKey, "UNKNOWN");
        JsonObject attributes = asked[BackendProtocol.Attributes] as JsonObject ?? [];
        return new JsonObject { [BackendProtocol.ScriptData] = answer(player, attributes, _time.GetUtcNow()) };
    }

    /// <summary>What has changed since the game data that the player's device has.</summary>
    private void AddChangedFiles(JsonObject asked, JsonObject answer)
    {
        int version = (int?)asked[BackendProtocol.ScriptData]?[Keys.NFIs.Version.Value] ?? 0;
        GameFile[] files = [.. _files.ChangedSince(version)];
        Add(Keys.NFIs.UIDs, static file => file.Id);
        Add(Keys.NFIs.Names, static file => file.Name);
        Add(Keys.NFIs.Versions, static file => file.Version);
        Add(Keys.NFIs.Categories, static file => file.Category);
        Add(Keys.NFIs.DeletedArray, static file => file.IsDeleted);

        void Add(Server.Parameter key, Func<GameFile, JsonNode> value) =>
            answer[key.Value] = new JsonArray([.. files.Select(value)]);
    }

    private JsonObject FindDownload(JsonObject asked)
    {
        if (_sessions.Find((string?)asked[BackendProtocol.Session]) is null) return Refuse("authentication", "NOTAUTHORIZED");
        return int.TryParse(Text(asked, BackendProtocol.ShortCode), CultureInfo.InvariantCulture, out int id) && _files.Has(id)
            ? new JsonObject { [BackendProtocol.Url] = GameFilesService.AddressOf(id) } : Refuse(BackendProtocol.ShortCode, "INVALID");
    }

    private async Task<ServiceReply> TellNews(ServiceRequest request, CancellationToken abort)
    {
        JsonNode? asked = JsonNode.Parse(request.Fields[BackendProtocol.Field]);
        var news = new JsonArray();
        if (_sessions.Find((string?)asked?[BackendProtocol.Session]) is not { } player) return new ServiceReply([], Status: 401);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(abort);
        patience.CancelAfter(TimeSpan.FromSeconds(NewsSeconds));
        try
        {
            await player.Messages.Reader.WaitToReadAsync(patience.Token);
        }
        catch (OperationCanceledException) when (!abort.IsCancellationRequested)
        {
            // No news; the game asks again.
        }
        while (player.Messages.Reader.TryRead(out string? message)) news.Add(message);
        return ServiceReply.Json(news);
    }

    private static string Text(JsonObject asked, string key) => (string?)asked[key] ?? "";

    private static JsonObject Refuse(string key, string value) =>
        new() { [BackendProtocol.Errors] = new JsonObject { [key] = value } };
}
