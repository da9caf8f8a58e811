using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Signs players in, keeps what is theirs, and answers the events of their game.</summary>
public sealed partial class BackendService
{
    private const int MostAtTheDoor = 2;

    private static readonly ServiceReply _tooLong = new([], Status: 413), _notSignedIn = new([], Status: 401), _closed = new([], Status: 503),
        _tooMany = new([], Status: 429);

    private readonly TimeProvider _time;
    private readonly bool _forDevelopers;
    private readonly BackendDatabase _database;
    private readonly GameFiles _files;
    private readonly Accounts _accounts;
    private readonly Newcomers _newcomers;
    private readonly Wallets _wallets;
    private readonly Rewards _rewards;
    private readonly LeagueEvents _leagues;
    private readonly Blueprints _blueprints;
    private readonly Sessions _sessions = new();
    /// <summary>Brings a player's data to the present day.</summary>
    private readonly Action<PlayerChange> _renew;
    private ServiceHost? _host;

    /// <summary>Who has heard of which repair. Dates don't tell: the machine's clock may have lost its time with the disk.</summary>
    private readonly ConcurrentDictionary<(string Account, DateTimeOffset Repaired), bool> _toldOfRepair = [];
    private volatile bool _isLeaving;

    // Checking a password keeps a processor busy, and the host wants to race.
    private readonly SemaphoreSlim _door = new(MostAtTheDoor);

    /// <param name="forDevelopers">Players may give themselves what they want.</param>
    public BackendService(BackendDatabase database, GameFiles files, GameRules rules, TimeProvider time, bool forDevelopers = false)
    {
        (_time, _database, _files, _forDevelopers) = (time, database, files, forDevelopers);
        (_accounts, _newcomers) = (new Accounts(database, time), new Newcomers(time));
        Club = new Club(database, rules.Identity, time);
        _rewards = new Rewards(rules);
        _wallets = new Wallets(_rewards);
        _leagues = new LeagueEvents(rules, _rewards);
        _blueprints = new Blueprints(rules.Research);
        _leagues.AddTo(this);
        var progress = new ProgressEvents(rules, _wallets, _rewards);
        IServiceArea[] areas = IServiceArea.MakeAll();
        On(Keys.Time.GetServerTimeEventKey, TellTime, tellsPlayer: false);
        _renew = player =>
        {
            Stamps.PutRight(player);
            Shop.Renew(player, rules);
            progress.Renew(player);
            if (rules.Duels is { } duels) LeagueLadder.GiveFirstCups(duels, player);
            _leagues.Follow(player);
        };
        On(Keys.Player.GetPlayerDataEventKey, asked =>
        {
            _renew(asked);
            foreach (IServiceArea area in areas) area.Renew(asked);
            return TellTime(asked);
        });
        On(Keys.Player.GetPublicPlayerDataEventKey, TellOfOthers, tellsPlayer: false);
        progress.AddTo(this);
        new ResearchEvents(rules, _rewards).AddTo(this, forDevelopers);
        new ShopEvents(rules, _rewards).AddTo(this);
        new DriveEvents(rules, _wallets).AddTo(this);
        var identity = new IdentityEvents(rules.Identity);
        identity.AddTo(this);
        On(BackendProtocol.NameChange, identity.ChangeNickname);
        On(BackendProtocol.Leaderboard, TellBoard);
        if (forDevelopers) DeveloperEvents.AddTo(this, rules, _rewards);
        var parts = new ServiceParts(rules, _wallets, _rewards, _leagues, Club, forDevelopers);
        foreach (IServiceArea area in areas) area.AddTo(this, parts);

        static JsonObject TellOfOthers(PlayerEvent asked) =>
            asked.FindPublicProfile(Text(asked.Attributes, Keys.UID.Value)) is { } profile
                ? new JsonObject { [Keys.JsonKey.Value] = profile } : asked.Refuse(Keys.UID.Value);

        // Games know by themselves how far a developer has moved their clock.
        JsonObject TellTime(PlayerEvent asked) => new() { [Keys.Time.ServerTime.Value] = _time.GetUtcNow().ToUnixTimeMilliseconds() };
    }

    internal Club Club { get; }

    /// <summary>Called when the game that these services belong to signs its player in.</summary>
    internal Action<PlayerChange>? OwnPlayerComes { get; set; }

    /// <summary>Knows when the services close.</summary>
    public DirectoryService? Directory { get; init; }

    /// <summary>Other services of this host know by his session who asks them.</summary>
    internal string? FindAccount(string session) => _sessions.Find(session) is { IsEnded: false } found ? found.Account.Id : null;

    /// <summary>For a duel. Answers the blueprint's rarity; -1 when there is no room for one.</summary>
    /// <param name="box">Null for whatever comes next.</param>
    internal int GiveBlueprint(PlayerChange player, DuelBox? box)
    {
        DateTimeOffset time = TimeOf(player.Data);
        if (box is null) return _blueprints.Drop(player, time);
        return Blueprints.Put(player, box.Rarity, box.Parts, time) is null ? Blueprints.NoRarity : box.Rarity;
    }

    /// <summary>What follows from experience and cups that a player has just had.</summary>
    internal void Follow(PlayerChange player, int experience)
    {
        _rewards.LiftLevel(player, experience);
        _leagues.Follow(player);
        _rewards.Save(player.Data, new PlayerParts(player.Data));
    }

    /// <summary>Whoever listens isn't called while the database is held.</summary>
    internal void Note(string line) => Task.Run(() => _host?.Note(line));

    public void AddTo(ServiceHost host)
    {
        _host = host;
        host.Add(BackendProtocol.Path, Answer).Add(BackendProtocol.MessagesPath, TellNews);
        host.GuestTest = HasGuests;
        host.Leaving += () =>
        {
            _isLeaving = true;
            _sessions.WakeAll();
        };
        On(Keys.Debug.UploadRequestExceptionEventKey, asked =>
        {
            string request = Short(Text(asked.Attributes, Keys.Name.Value)), error = Short(Text(asked.Attributes, Keys.Type.Value));
            // Whoever listens isn't called while the database is held.
            Task.Run(() => host.Report(new InvalidOperationException($"A game's {request} threw {error}")));
            return [];
        }, tellsPlayer: false);

        static string Short(string name) => string.Concat(name.Where(char.IsLetterOrDigit).Take(LongestId));
    }

    private async Task<ServiceReply> Answer(ServiceRequest request, CancellationToken abort)
    {
        if (request.Fields[BackendProtocol.Field].Length > RequestLimits.QuestionLength) return _tooLong;
        JsonObject asked = Told.Parse(request.Fields[BackendProtocol.Field])!.AsObject();
        string kind = Text(asked, BackendProtocol.Kind);
        if (request.IsOwn || kind is not (BackendProtocol.Authentication or BackendProtocol.Registration)) return Answer(kind, asked, request.IsOwn);
        if (kind == BackendProtocol.Registration && !_newcomers.MayCome(request.From)) return _tooMany;
        await _door.WaitAsync(abort);
        try
        {
            return Answer(kind, asked, isOwn: false);
        }
        finally
        {
            _door.Release();
        }
    }

    private ServiceReply Answer(string kind, JsonObject asked, bool isOwn) => ServiceReply.Json(kind switch
    {
        BackendProtocol.Hello => [],
        BackendProtocol.Authentication => SignIn(asked, isOwn),
        BackendProtocol.Registration => Register(asked, isOwn),
        BackendProtocol.Event => AnswerEvent(asked),
        BackendProtocol.Download => FindDownload(asked),
        BackendProtocol.NameChange => ChangeName(asked),
        BackendProtocol.SocialDisconnection => EndLink(asked),
        BackendProtocol.Leaderboard => AnswerAs(BackendProtocol.Leaderboard, asked),
        // Nothing is pushed, so nothing is kept.
        BackendProtocol.PushRegistration => FindPlayer(asked) is null ? RefuseStranger() : [],
        _ => Refuse(BackendProtocol.Kind, "UNKNOWN"),
    });

    private JsonObject ChangeName(JsonObject asked)
    {
        asked[BackendProtocol.Attributes] = new JsonObject { [Keys.Player.Nickname.Value] = Text(asked, BackendProtocol.DisplayName) };
        return AnswerAs(BackendProtocol.NameChange, asked);
    }

    private JsonObject EndLink(JsonObject asked)
    {
        asked[BackendProtocol.Attributes] = new JsonObject { [BackendProtocol.SystemId] = Text(asked, BackendProtocol.SystemId) };
        return AnswerAs(BackendProtocol.SocialDisconnection, asked);
    }

    private JsonObject AnswerAs(string eventKey, JsonObject asked)
    {
        asked[BackendProtocol.EventKey] = eventKey;
        return AnswerEvent(asked);
    }

    private static JsonObject TellBoard(PlayerEvent asked) => asked.Boards.Show(Told.Text(asked.Attributes[BackendProtocol.ShortCode]), asked.Account,
        Told.Int(asked.Attributes[BackendProtocol.EntryCount]), Told.Int(asked.Attributes[BackendProtocol.IncludeFirst]),
        Told.Int(asked.Attributes[BackendProtocol.IncludeLast]));

    private JsonObject SignIn(JsonObject asked, bool isOwn)
    {
        (string login, string password) = (Text(asked, BackendProtocol.UserName), Text(asked, BackendProtocol.Password));
        string? error = _accounts.SignIn(login, password, out Account? account);
        if (isOwn && error is BackendProtocol.Unrecognised or BackendProtocol.Locked && _accounts.MendLogin(login, password))
            error = _accounts.SignIn(login, password, out account);
        JsonObject answer = error is null ? [] : Refuse(BackendProtocol.Details, error);
        if (account is null) return answer;
        // Another day has other things, and a season of the best league may have ended meanwhile.
        if (error is null)
            Change([account.Id], players =>
            {
                if (isOwn) OwnPlayerComes?.Invoke(players[0]);
                _renew(players[0]);
            });
        answer[BackendProtocol.ScriptData] = new JsonObject
        {
            [Keys.JsonKey.Value] = Show(_database.Transact(database => LinkEvents.AddMember(database, account.Id, Players.Read(database, account.Id))), account, login),
            [Keys.Time.ServerTime.Value] = _time.GetUtcNow().ToUnixTimeMilliseconds(),
        };
        AddChangedFiles(asked, (JsonObject)answer[BackendProtocol.ScriptData]!);
        if (error is not null) return answer;
        if (isOwn)
        {
            _accounts.NoteOwner(account.Id);
            _accounts.ForgetUnused();
            _database.Transact(database => PlayerAnswers.ForgetOld(database, _time.GetUtcNow()));
        }
        answer[BackendProtocol.UserId] = account.Id;
        string game = Text(asked, BackendProtocol.Game);
        answer[BackendProtocol.Session] = _sessions.Open(account, game.Length > LongestId ? "" : game, Told.Int(asked[BackendProtocol.Turn])).Token;
        if (_database.Repaired is { } repaired && _toldOfRepair.TryAdd((account.Id, repaired), true))
            Change([account.Id], static players => players[0].Tell(BackendProtocol.Restored, []));
        return answer;
    }

    private JsonObject Show(JsonObject player, Account account, string? login = null)
    {
        if (!_forDevelopers) player.Remove(Keys.Offset.Value);
        player[Keys.Login.NextMaintenanceDate.Value] = Directory?.ClosingTime?.ToUnixTimeMilliseconds() ?? 0;
        return Players.Show(player, account, login);
    }

    /// <summary>Developers see other days than players.</summary>
    private DateTimeOffset TimeOf(JsonObject player) =>
        _time.GetUtcNow().AddMilliseconds(_forDevelopers ? Told.Long(player[Keys.Offset.Value]) : 0);

    private JsonObject Register(JsonObject asked, bool isOwn)
    {
        (string login, string password) = (Text(asked, BackendProtocol.UserName), Text(asked, BackendProtocol.Password));
        string? id = isOwn && Text(asked, BackendProtocol.HasLostLogin) == "true" ? _accounts.Recover(login, password) : null;
        JsonObject player = Players.Newcomer();
        DriveEvents.Begin(player, _time.GetUtcNow());
        return id is not null || _accounts.Register(login, password, player.ToJsonString(), out id)
            ? new JsonObject { [BackendProtocol.UserId] = id, [BackendProtocol.NewPlayer] = true }
            : Refuse(BackendProtocol.UserNameError, BackendProtocol.Taken);
    }

    /// <summary>What has changed since the game data that the player's device has.</summary>
    private void AddChangedFiles(JsonObject asked, JsonObject answer)
    {
        int version = Told.Int((asked[BackendProtocol.ScriptData] as JsonObject)?[Keys.NFIs.Version.Value]);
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
        if (FindPlayer(asked) is null) return RefuseStranger();
        return int.TryParse(Text(asked, BackendProtocol.ShortCode), CultureInfo.InvariantCulture, out int id) && _files.Has(id)
            ? new JsonObject { [BackendProtocol.Url] = GameFilesService.AddressOf(id) } : Refuse(BackendProtocol.ShortCode, "INVALID");
    }

    private Session? FindPlayer(JsonObject asked) =>
        _sessions.Find(Text(asked, BackendProtocol.Session)) is { IsEnded: false } session ? session : null;

    private static JsonObject RefuseStranger() => Refuse(BackendProtocol.Authentication, BackendProtocol.NotAuthorized);

    private static string Text(JsonObject asked, string key) => Told.Text(asked[key]);

    private static JsonObject Refuse(string key, string value) =>
        new() { [BackendProtocol.Errors] = new JsonObject { [key] = value } };
}
