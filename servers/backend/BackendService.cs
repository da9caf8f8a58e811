using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Signs players in, stores their data and handles the events of their games.</summary>
public sealed partial class BackendService
{
    private const int MaxConcurrentLogins = 2;

    private static readonly ServiceReply _tooLong = new([], Status: 413);
    private static readonly ServiceReply _notSignedIn = new([], Status: 401);
    private static readonly ServiceReply _closed = new([], Status: 503);
    private static readonly ServiceReply _tooMany = new([], Status: 429);

    private readonly TimeProvider _time;
    private readonly bool _forDevelopers;
    private readonly BackendDatabase _database;
    private readonly GameFiles _files;
    private readonly Accounts _accounts;
    private readonly RegistrationLimit _registrationLimit;
    private readonly Wallets _wallets;
    private readonly Rewards _rewards;
    private readonly LeagueEvents _leagues;
    private readonly Blueprints _blueprints;
    private readonly Sessions _sessions = new();

    /// <summary>Updates a player's data to the current day.</summary>
    private readonly Action<PlayerChange> _refreshPlayer;
    private ServiceHost? _host;

    /// <summary>The accounts that were already notified of a database repair, with the time of the repair.</summary>
    private readonly ConcurrentDictionary<(string Account, DateTimeOffset Repaired), bool> _notifiedOfRepair = [];
    private volatile bool _isClosing;

    // Limits how many passwords are checked at once. Each check occupies a processor core, which the host's own race needs.
    private readonly SemaphoreSlim _loginSemaphore = new(MaxConcurrentLogins);

    /// <param name="forDevelopers">Whether players may use the developers' shortcuts, such as unlocking everything or shifting their clock.</param>
    public BackendService(BackendDatabase database, GameFiles files, GameRules rules, TimeProvider time, bool forDevelopers = false)
    {
        _time = time;
        _database = database;
        _files = files;
        _forDevelopers = forDevelopers;
        _accounts = new Accounts(database, time);
        _registrationLimit = new RegistrationLimit(time);
        Club = new Club(database, rules.Identity, time);
        _rewards = new Rewards(rules);
        _wallets = new Wallets(_rewards);
        _leagues = new LeagueEvents(rules, _rewards);
        _blueprints = new Blueprints(rules.Research);
        _leagues.AddTo(this);
        var progress = new ProgressEvents(rules, _wallets, _rewards);
        IServiceArea[] areas = IServiceArea.MakeAll();
        On(Keys.Time.GetServerTimeEventKey, TellTime, tellsPlayer: false);
        _refreshPlayer = player =>
        {
            Timestamps.LimitToNow(player);
            Shop.RefreshDaily(player, rules);
            progress.Refresh(player);
            if (rules.Duels is { } duels)
                LeagueLadder.EnsureMinCups(duels, player);
            _leagues.UpdateSeason(player);
        };
        On(Keys.Player.GetPlayerDataEventKey, request =>
        {
            _refreshPlayer(request);
            foreach (IServiceArea area in areas)
                area.Refresh(request);
            return TellTime(request);
        });
        On(Keys.Player.GetPublicPlayerDataEventKey, TellOfOthers, tellsPlayer: false);
        progress.AddTo(this);
        new ResearchEvents(rules, _rewards).AddTo(this, forDevelopers);
        new ShopEvents(rules, _rewards).AddTo(this);
        new DriveEvents(rules, _wallets).AddTo(this);
        var identity = new IdentityEvents(rules.Identity);
        identity.AddTo(this);
        On(BackendProtocol.NameChange, identity.ChangeNickname);
        On(BackendProtocol.Leaderboard, WriteBoard);
        if (forDevelopers)
            DeveloperEvents.AddTo(this, rules, _rewards);
        var parts = new ServiceParts(rules, _wallets, _rewards, _leagues, Club, forDevelopers);
        foreach (IServiceArea area in areas)
            area.AddTo(this, parts);

        static JsonObject TellOfOthers(PlayerEvent request) =>
            request.FindPublicProfile(Text(request.Attributes, Keys.UID.Value)) is { } profile
                ? new JsonObject { [Keys.JsonKey.Value] = profile }
                : request.Refuse(Keys.UID.Value);

        // Games apply a developer's clock offset themselves.
        JsonObject TellTime(PlayerEvent request) => new() { [Keys.Time.ServerTime.Value] = _time.GetUtcNow().ToUnixTimeMilliseconds() };
    }

    internal Club Club { get; }

    /// <summary>Called when the player of the game that runs these services signs in.</summary>
    internal Action<PlayerChange>? OwnPlayerSignedIn { get; set; }

    /// <summary>Provides the time at which the services close.</summary>
    public DirectoryService? Directory { get; init; }

    /// <summary>Returns the account of a session, for the other services of this host.</summary>
    internal string? FindAccount(string session) => _sessions.Find(session) is { IsEnded: false } found ? found.Account.Id : null;

    /// <summary>Returns the version of a player's game, or an empty text if it is unknown.</summary>
    internal string FindGameVersion(string account) => _sessions.FindLatest(account)?.GameVersion ?? "";

    /// <summary>Gives the player a blueprint as the reward for a duel. Returns its rarity, or -1 if there is no free slot.</summary>
    /// <param name="box">Null for the next blueprint in the player's sequence.</param>
    internal int GiveBlueprint(PlayerChange player, DuelBox? box)
    {
        DateTimeOffset time = TimeOf(player.Data);
        if (box is null)
            return _blueprints.Drop(player, time);
        return Blueprints.AddBlueprint(player, box.Rarity, box.Parts, time) is null ? Blueprints.NoRarity : box.Rarity;
    }

    /// <summary>Updates the player's level, league season and deck slots after a duel.</summary>
    internal void UpdateProgress(PlayerChange player, int experience)
    {
        _rewards.UpdateLevel(player, experience);
        _leagues.UpdateSeason(player);
        _rewards.Save(player.Data, new PlayerParts(player.Data));
    }

    /// <summary>Logs the line in the background, because listeners must not be called while the database is locked.</summary>
    internal void LogLine(string line) => Task.Run(() => _host?.LogLine(line));

    public void AddTo(ServiceHost host)
    {
        _host = host;
        host.Add(BackendProtocol.Path, HandleRequest).Add(BackendProtocol.MessagesPath, SendMessages);
        host.GuestTest = HasGuests;
        host.Closing += () =>
        {
            _isClosing = true;
            _sessions.SignalAll();
        };
        On(
            Keys.Debug.UploadRequestExceptionEventKey,
            request =>
            {
                string requestName = Short(Text(request.Attributes, Keys.Name.Value));
                string error = Short(Text(request.Attributes, Keys.Type.Value));
                // Listeners must not be called while the database is locked.
                Task.Run(() => host.LogError(new InvalidOperationException($"A game's {requestName} threw {error}")));
                return [];
            },
            tellsPlayer: false
        );

        static string Short(string name) => string.Concat(name.Where(char.IsLetterOrDigit).Take(MaxIdLength));
    }

    private async Task<ServiceReply> HandleRequest(ServiceRequest request, CancellationToken abort)
    {
        if (request.Fields[BackendProtocol.Field].Length > RequestLimits.MaxFieldLength)
            return _tooLong;
        JsonObject body = JsonValues.Parse(request.Fields[BackendProtocol.Field])!.AsObject();
        string kind = Text(body, BackendProtocol.Kind);
        if (request.IsOwn || kind is not (BackendProtocol.Authentication or BackendProtocol.Registration))
            return HandleRequest(kind, body, request.IsOwn);
        if (kind == BackendProtocol.Registration && !_registrationLimit.TryRegister(request.From))
            return _tooMany;
        await _loginSemaphore.WaitAsync(abort);
        try
        {
            return HandleRequest(kind, body, isOwn: false);
        }
        finally
        {
            _loginSemaphore.Release();
        }
    }

    private ServiceReply HandleRequest(string kind, JsonObject request, bool isOwn) =>
        ServiceReply.Json(
            kind switch
            {
                BackendProtocol.Hello => [],
                BackendProtocol.Authentication => SignIn(request, isOwn),
                BackendProtocol.Registration => Register(request, isOwn),
                BackendProtocol.Event => HandleEvent(request),
                BackendProtocol.Download => FindDownload(request),
                BackendProtocol.NameChange => ChangeName(request),
                BackendProtocol.SocialDisconnection => EndLink(request),
                BackendProtocol.Leaderboard => HandleEventAs(BackendProtocol.Leaderboard, request),
                // Push notifications aren't supported, so there is nothing to store.
                BackendProtocol.PushRegistration => FindPlayer(request) is null ? CreateNotAuthorized() : [],
                _ => CreateError(BackendProtocol.Kind, "UNKNOWN"),
            }
        );

    private JsonObject ChangeName(JsonObject request)
    {
        request[BackendProtocol.Attributes] = new JsonObject { [Keys.Player.Nickname.Value] = Text(request, BackendProtocol.DisplayName) };
        return HandleEventAs(BackendProtocol.NameChange, request);
    }

    private JsonObject EndLink(JsonObject request)
    {
        request[BackendProtocol.Attributes] = new JsonObject { [BackendProtocol.SystemId] = Text(request, BackendProtocol.SystemId) };
        return HandleEventAs(BackendProtocol.SocialDisconnection, request);
    }

    private JsonObject HandleEventAs(string eventKey, JsonObject request)
    {
        request[BackendProtocol.EventKey] = eventKey;
        return HandleEvent(request);
    }

    private static JsonObject WriteBoard(PlayerEvent request) =>
        request.Boards.GetRows(
            JsonValues.Text(request.Attributes[BackendProtocol.ShortCode]),
            request.Account,
            JsonValues.Int(request.Attributes[BackendProtocol.EntryCount]),
            JsonValues.Int(request.Attributes[BackendProtocol.IncludeFirst]),
            JsonValues.Int(request.Attributes[BackendProtocol.IncludeLast])
        );

    private JsonObject SignIn(JsonObject request, bool isOwn)
    {
        string login = Text(request, BackendProtocol.UserName);
        string password = Text(request, BackendProtocol.Password);
        string? error = _accounts.SignIn(login, password, out Account? account);
        if (isOwn && (error is BackendProtocol.Unrecognised or BackendProtocol.Locked) && _accounts.RepairLogin(login, password))
            error = _accounts.SignIn(login, password, out account);
        JsonObject answer = error is null ? [] : CreateError(BackendProtocol.Details, error);
        if (account is null)
            return answer;
        // A new day or a new league season may have begun since the last login.
        if (error is null)
        {
            Change([account.Id], players =>
            {
                if (isOwn)
                    OwnPlayerSignedIn?.Invoke(players[0]);
                _refreshPlayer(players[0]);
            });
        }
        answer[BackendProtocol.ScriptData] = new JsonObject
        {
            [Keys.JsonKey.Value] = WritePlayer(
                _database.Transact(database => LinkEvents.AddMember(database, account.Id, Players.Read(database, account.Id))),
                account,
                login
            ),
            [Keys.Time.ServerTime.Value] = _time.GetUtcNow().ToUnixTimeMilliseconds(),
        };
        AddChangedFiles(request, (JsonObject)answer[BackendProtocol.ScriptData]!);
        if (error is not null)
            return answer;
        if (isOwn)
        {
            _accounts.StoreOwner(account.Id);
            _accounts.DeleteUnused();
            _database.Transact(database => StoredResponses.DeleteOld(database, _time.GetUtcNow()));
        }
        answer[BackendProtocol.UserId] = account.Id;
        string game = Text(request, BackendProtocol.Game);
        Session session = _sessions.Open(account, game.Length > MaxIdLength ? "" : game, JsonValues.Int(request[BackendProtocol.Turn]));
        session.GameVersion = JsonValues.Text((request[BackendProtocol.ScriptData] as JsonObject)?[Keys.Debug.ClientVersion.Value]);
        answer[BackendProtocol.Session] = session.Token;
        if (_database.RepairedAt is { } repaired && _notifiedOfRepair.TryAdd((account.Id, repaired), true))
            Change([account.Id], static players => players[0].AddMessage(BackendProtocol.Restored, []));
        return answer;
    }

    private JsonObject WritePlayer(JsonObject player, Account account, string? login = null)
    {
        if (!_forDevelopers)
            player.Remove(Keys.Offset.Value);
        player[Keys.Login.NextMaintenanceDate.Value] = Directory?.ClosingTime?.ToUnixTimeMilliseconds() ?? 0;
        return Players.AddAccountData(player, account, login);
    }

    /// <summary>Returns the player's time, which developers can shift.</summary>
    private DateTimeOffset TimeOf(JsonObject player) =>
        _time.GetUtcNow().AddMilliseconds(_forDevelopers ? JsonValues.Long(player[Keys.Offset.Value]) : 0);

    private JsonObject Register(JsonObject request, bool isOwn)
    {
        string login = Text(request, BackendProtocol.UserName);
        string password = Text(request, BackendProtocol.Password);
        string? id = isOwn && Text(request, BackendProtocol.HasLostLogin) == "true" ? _accounts.ReplaceOwnerLogin(login, password) : null;
        JsonObject player = Players.CreateNew();
        DriveEvents.Begin(player, _time.GetUtcNow());
        return id is not null || _accounts.Register(login, password, player.ToJsonString(), out id)
            ? new JsonObject { [BackendProtocol.UserId] = id, [BackendProtocol.NewPlayer] = true }
            : CreateError(BackendProtocol.UserNameError, BackendProtocol.Taken);
    }

    /// <summary>Adds a list of the game files that have changed since the version on the player's device.</summary>
    private void AddChangedFiles(JsonObject request, JsonObject answer)
    {
        int version = JsonValues.Int((request[BackendProtocol.ScriptData] as JsonObject)?[Keys.NFIs.Version.Value]);
        GameFile[] files = [.. _files.ChangedSince(version)];
        Add(Keys.NFIs.UIDs, static file => file.Id);
        Add(Keys.NFIs.Names, static file => file.Name);
        Add(Keys.NFIs.Versions, static file => file.Version);
        Add(Keys.NFIs.Categories, static file => file.Category);
        Add(Keys.NFIs.DeletedArray, static file => file.IsDeleted);

        void Add(Server.Parameter key, Func<GameFile, JsonNode> value) => answer[key.Value] = new JsonArray([.. files.Select(value)]);
    }

    private JsonObject FindDownload(JsonObject request)
    {
        if (FindPlayer(request) is null)
            return CreateNotAuthorized();
        return int.TryParse(Text(request, BackendProtocol.ShortCode), CultureInfo.InvariantCulture, out int id) && _files.Has(id)
            ? new JsonObject { [BackendProtocol.Url] = GameFilesService.AddressOf(id) }
            : CreateError(BackendProtocol.ShortCode, "INVALID");
    }

    private Session? FindPlayer(JsonObject request) =>
        _sessions.Find(Text(request, BackendProtocol.Session)) is { IsEnded: false } session ? session : null;

    private static JsonObject CreateNotAuthorized() => CreateError(BackendProtocol.Authentication, BackendProtocol.NotAuthorized);

    private static string Text(JsonObject request, string key) => JsonValues.Text(request[key]);

    private static JsonObject CreateError(string key, string value) =>
        new() { [BackendProtocol.Errors] = new JsonObject { [key] = value } };
}
