using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

// Each event is one transaction. Its response is stored, so that a repeated request doesn't change the player twice.
public sealed partial class BackendService
{
    private const int MaxIdLength = 64;

    /// <summary>Maximum time in seconds that a request for messages stays open. Longer requests are more likely to be interrupted.</summary>
    private const int MessagePollSeconds = 5;

    private readonly Dictionary<string, (PlayerEventHandler Answer, bool TellsPlayer)> _events = [];
    private long _lastMessage;

    /// <summary>Sessions of the players on other machines, by account.</summary>
    private readonly ConcurrentDictionary<string, Session> _guests = new();

    /// <summary>Registers the handler of a game event. Call this before the first request arrives.</summary>
    /// <param name="tellsPlayer">Whether the response also contains the player's updated data.</param>
    public void On(Server.Parameter eventKey, PlayerEventHandler answer, bool tellsPlayer = true) =>
        _events.Add(eventKey.Value, (answer, tellsPlayer));

    /// <summary>Registers the handler of a request that has its own type instead of an event key.</summary>
    internal void On(string kind, PlayerEventHandler answer) => _events.Add(kind, (answer, TellsPlayer: false));

    /// <summary>Changes several players in one transaction. The callback may run twice, so it must have no other effects.</summary>
    public void Change(IReadOnlyList<string> accounts, Action<IReadOnlyList<PlayerChange>> change)
    {
        _database.Transact(database =>
        {
            var boards = new Boards(database);
            PlayerChange[] players = accounts
                .Select(account =>
                {
                    JsonObject data = Players.Read(database, account);
                    return new PlayerChange(account, data) { Boards = boards, Time = TimeOf(data) };
                })
                .ToArray();
            change(players);
            foreach (PlayerChange player in players)
                SaveChange(database, player);
            return true;
        });
        foreach (string account in accounts)
            _sessions.SignalMessages(account);
    }

    /// <summary>Changes players and related data in one transaction. The callback may run twice, so it must have no other effects.</summary>
    /// <param name="work">Also returns whether to save the players.</param>
    /// <param name="remember">Called in the same transaction if anything has changed.</param>
    internal T RunTransaction<T>(
        Func<BackendDatabase, Func<string, PlayerChange?>, (T Result, bool IsDone)> work,
        Action<BackendDatabase, T>? remember = null
    )
    {
        (T done, string[] accounts) = _database.Transact(database =>
        {
            var players = new Dictionary<string, PlayerChange?>();
            var boards = new Boards(database);
            long changes = CountChanges(database);
            (T result, bool isDone) = work(database, Find);
            if (!isDone)
                return (result, System.Array.Empty<string>());
            PlayerChange[] changed = [.. players.Values.OfType<PlayerChange>()];
            foreach (PlayerChange player in changed)
                SaveChange(database, player);
            if (CountChanges(database) > changes)
                remember?.Invoke(database, result);
            return (result, [.. changed.Where(static player => player.Messages.Count > 0).Select(static player => player.Account)]);

            PlayerChange? Find(string account)
            {
                if (players.TryGetValue(account, out PlayerChange? player))
                    return player;
                return players[account] = Players.Find(database, account) is { } data
                    ? new PlayerChange(account, data)
                    {
                        Boards = boards,
                        Links = new Links(database),
                        Time = TimeOf(data),
                    }
                    : null;
            }
        });
        foreach (string account in accounts)
            _sessions.SignalMessages(account);
        return done;
    }

    private JsonObject HandleEvent(JsonObject request)
    {
        if (FindPlayer(request) is not { } session)
            return CreateNotAuthorized();
        if (!_events.TryGetValue(Text(request, BackendProtocol.EventKey), out var handler))
            return CreateError(BackendProtocol.EventKey, "UNKNOWN");
        string id = Text(request, BackendProtocol.RequestId);
        string account = session.Account.Id;
        if (id.Length is 0 or > MaxIdLength)
            return CreateError(BackendProtocol.RequestId, "INVALID");
        JsonObject attributes = request[BackendProtocol.Attributes] as JsonObject ?? [];
        (JsonObject? answer, JsonObject player, bool hasNews) = _database.Transact<(JsonObject?, JsonObject, bool)>(database =>
        {
            if (!Accounts.Has(database, account))
                return (null, [], false);
            JsonObject player = Players.Read(database, account);
            if (StoredResponses.Find(database, account, id) is { } given)
                return (given, player, false);
            var happening = new PlayerEvent(account, player, attributes)
            {
                Time = TimeOf(player),
                Find = other => Players.Find(database, other),
                Boards = new Boards(database),
                Links = new Links(database),
            };
            _blueprints.MarkFinished(happening);
            long changes = CountChanges(database);
            database.Run("SAVEPOINT handler");
            JsonObject data = handler.Answer(happening);
            // Refusals aren't stored: the request may be allowed next time.
            if (happening.Refusal is { } refusal)
            {
                database.Run("ROLLBACK TO handler");
                return (new JsonObject { [BackendProtocol.Errors] = refusal }, player, false);
            }
            var answer = new JsonObject { [BackendProtocol.ScriptData] = data };
            SaveChange(database, happening);
            if (CountChanges(database) > changes && !happening.HasSecretResponse)
                StoredResponses.Store(database, account, id, answer, _time.GetUtcNow());
            return (answer, player, happening.Messages.Count > 0);
        });
        if (answer is null)
        {
            _sessions.Close(session);
            return CreateNotAuthorized();
        }
        if (hasNews)
            _sessions.SignalMessages(account);
        if (handler.TellsPlayer && answer[BackendProtocol.ScriptData] is JsonObject scriptData)
            AddPlayer(scriptData, WritePlayer(player, session.Account));
        return answer;
    }

    /// <summary>Adds the player's data to the response. Values that are already in the response take precedence.</summary>
    private static void AddPlayer(JsonObject scriptData, JsonObject player)
    {
        foreach ((string key, JsonNode? value) in scriptData[Keys.JsonKey.Value] as JsonObject ?? [])
            player[key] = value?.DeepClone();
        scriptData[Keys.JsonKey.Value] = player;
    }

    private void SaveChange(BackendDatabase database, PlayerChange player)
    {
        Boards.Post(database, player.Account, player.Scores);
        PlayerMessages.Add(database, player.Account, player.Messages, _time.GetUtcNow(), ref _lastMessage);
        Players.Write(database, player.Account, player.Data);
    }

    /// <summary>Returns the number of rows that were changed since the database was opened, in all tables.</summary>
    private static long CountChanges(BackendDatabase database) => (long)database.Row("SELECT total_changes()")![0];

    private async Task<ServiceReply> SendMessages(ServiceRequest request, CancellationToken abort)
    {
        if (request.Fields[BackendProtocol.Field].Length > RequestLimits.MaxFieldLength)
            return _tooLong;
        JsonObject body = JsonValues.Parse(request.Fields[BackendProtocol.Field])!.AsObject();
        if (_sessions.Find(Text(body, BackendProtocol.Session)) is not { } session)
            return _notSignedIn;
        long received = JsonValues.Long(body[BackendProtocol.Number]);
        if (request.IsOwn)
            return await SendMessages(session, received, CancellationToken.None, abort);
        CancellationToken isReplaced = session.BeginRequest();
        if (!session.IsEnded)
            _guests[session.Account.Id] = session;
        try
        {
            return await SendMessages(session, received, isReplaced, abort);
        }
        finally
        {
            session.EndRequest();
        }
    }

    /// <summary>Returns whether any guest must still be notified that the host is closing.</summary>
    private bool HasGuests()
    {
        foreach ((string account, Session guest) in _guests)
        {
            if (!guest.IsPresent)
                _guests.TryRemove(account, out _);
            else if (guest.ClosingMessageNumber == 0)
                return true;
        }
        return false;
    }

    private async Task<ServiceReply> SendMessages(Session session, long received, CancellationToken isReplaced, CancellationToken abort)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(abort, isReplaced);
        patience.CancelAfter(TimeSpan.FromSeconds(MessagePollSeconds));
        while (!session.IsEnded)
        {
            if (_sessions.Find(session.Token) is null)
                return _notSignedIn;
            if (_isClosing)
            {
                // This message isn't stored, because the database may be busy. It is repeated until the game has received it.
                if (session.ClosingMessageNumber > 0 && received >= session.ClosingMessageNumber)
                    return _closed;
                session.ClosingMessageNumber = received + 1;
                return ServiceReply.Json(new JsonArray(PlayerMessages.Write(session.ClosingMessageNumber, BackendProtocol.HostClosing)));
            }
            JsonArray news = _database.Transact(database =>
                PlayerMessages.Read(database, session.Account.Id, received, _time.GetUtcNow(), ref _lastMessage)
            );
            if (Directory?.IsClosed == true && !session.WasNotifiedOfMaintenance)
            {
                session.WasNotifiedOfMaintenance = true;
                // This message isn't stored. Its number follows that of the last message.
                long last = (long?)news.LastOrDefault()?[BackendProtocol.Number] ?? received;
                news.Add((JsonNode)PlayerMessages.Write(last + 1, Keys.Login.MaintenanceTriggerExtensionCode.Value));
            }
            if (news.Count > 0)
                return ServiceReply.Json(news);
            try
            {
                await session.MessageSignal.WaitAsync(patience.Token);
            }
            catch (OperationCanceledException) when (!abort.IsCancellationRequested)
            {
                // No message has arrived. The game requests messages again after this empty response.
                return ServiceReply.Json(news);
            }
        }
        return ServiceReply.Json(new JsonArray(PlayerMessages.Write(received + 1, BackendProtocol.SessionTerminated)));
    }
}
