/*
 * Receives the career requests of a service host, checks who sent them and passes them to the
 * handler registered for their path. The constructor creates the parts of the career, which
 * register their handlers through `On`; `AddTo` then adds the recordings' handlers and connects
 * all end points to the host. A sign-in opens a session with a secret that the game supplies, and
 * each later request must be signed with it. Handlers run in a transaction that also stores their
 * answer under the account and time stamp, which is how a repeated request finds it.
 */
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Handles requests about the career on the world map. A repeated request gets the same response, so that nothing is paid twice.</summary>
internal sealed class CareerService
{
    public const string DateFormat = "dd-MM-yyyy HH:mm:ss.fff";

    // Error codes that the game expects for refused requests.
    private const uint Unauthorized = 401;
    private const uint Closed = 1015;

    private const int MaxSecretLength = 64;
    /// <summary>
    /// Limits the time stamp, which becomes part of a stored response's ID. `ShortenPath` uses the
    /// same limit for paths in the log.
    /// </summary>
    private const int MaxTimestampLength = 64;
    private const int MaxConcurrentRequests = 2;

    private readonly BackendService _backend;
    private readonly Accounts _accounts;
    private readonly TimeProvider _time;
    private readonly CareerSessions _sessions = new();
    /// <summary>
    /// Handlers by path, as built by `PathOf`. Signing in and out have no entry, because
    /// `HandleRequest` treats them itself.
    /// </summary>
    private readonly Dictionary<string, CareerHandler> _handlers = [];

    // Limits how many passwords are checked at once. Each check occupies a processor core, which the host's own race may need.
    private readonly SemaphoreSlim _requestSemaphore = new(MaxConcurrentRequests);
    private readonly CareerProfiles _profiles;
    private readonly CareerGhosts _ghosts;
    /// <summary>
    /// Set by `AddTo`, before any end point is connected. `Refuse` needs it for logging, so no
    /// request may be handled earlier.
    /// </summary>
    private ServiceHost _host = null!;

    /// <param name="folder">Contains the recordings of runs.</param>
    public CareerService(BackendService backend, BackendDatabase database, GameRules rules, TimeProvider time, string folder)
    {
        _backend = backend;
        _accounts = new Accounts(database, time);
        _time = time;
        var career = rules.GetAreaRules<CareerRules>();
        var gifts = new Rewards(rules);
        var rewards = new WaitingRewards(career, gifts);
        var pilots = new CareerPilots(rules);
        var boards = new ContestBoards(career, pilots);
        var leagues = new CareerLeagues(career, pilots, boards);
        var daily = new DailyEvents(career, rewards);
        var contests = new CareerContests(career, daily, leagues, boards, new RunRewards(career, rewards));
        var challenges = new CareerChallenges(career, new Wallets(gifts), rewards);
        _ghosts = new CareerGhosts(folder, contests, challenges);
        _profiles = new CareerProfiles(career, leagues);
        // These calls fill `_handlers`. The recordings are missing here because they also need the
        // host, which is only known in `AddTo`.
        _profiles.AddTo(this);
        rewards.AddTo(this);
        leagues.AddTo(this);
        daily.AddTo(this);
        contests.AddTo(this);
        challenges.AddTo(this);
        new DeveloperRequests(rules.Experience, leagues).AddTo(this);
    }

    /// <param name="endPoint">One of <see cref="QuorServer.EndPoints"/>.</param>
    /// <param name="action">One of <see cref="QuorServer.Actions"/>; empty for an end point without actions.</param>
    public void On(string endPoint, string action, CareerHandler answer) => _handlers.Add(PathOf(endPoint, action), answer);

    public void AddTo(ServiceHost host)
    {
        _host = host;
        // Must come before the end points are collected, or those that only the recordings use
        // would be missing.
        _ghosts.AddTo(this, host);
        // Reduces each path to its first segment: "/a/b" splits into "", "a" and "b", which gives
        // "/a". Paths must therefore begin with a slash. Several actions of one end point give the
        // same result, which `Distinct` below reduces to one.
        IEnumerable<string> endPoints = _handlers.Keys.Select(static path => $"/{path.Split('/')[1]}");
        foreach (string endPoint in endPoints.Append(QuorServer.EndPoints.AuthLoginEndPoint).Distinct().ToArray())
            host.Add(endPoint, HandleRequest);
    }

    private static string PathOf(string endPoint, string action) => action.Length == 0 ? endPoint : $"{endPoint}/{action}";

    private async Task<ServiceReply> HandleRequest(ServiceRequest request, CancellationToken abort)
    {
        string path = request.Path.TrimEnd('/');
        // Comes before the search for a session, since a player who signs in doesn't have one yet.
        if (path == PathOf(QuorServer.EndPoints.AuthLoginEndPoint, QuorServer.Actions.AuthLoginAction))
            return await SignIn(request, abort);
        // Only a wrong signature is logged. A missing or unknown session gets the same error code
        // without a log line.
        if (FindSession(request, path, out bool isForged) is not { } session)
            return isForged ? Refuse(Unauthorized, $"{path} is signed with a wrong secret") : ServiceReply.Refusal(Unauthorized);
        if (path == PathOf(QuorServer.EndPoints.AuthLogoutEndPoint, QuorServer.Actions.AuthLogoutAction))
        {
            _sessions.Close(session);
            return ServiceReply.Json(new JsonObject());
        }
        if (!_handlers.TryGetValue(path, out CareerHandler? handler))
            return Refuse(404, $"The career has no request {ShortenPath(path)}");
        if (ReadParameters(request) is not { } parameters)
            return Refuse(400, $"{path} has invalid parameters");
        // The account comes from the session, not from the parameters, so a request can only act
        // for the player who signed it.
        ServiceReply reply = HandleRequest(
            handler,
            session.Account,
            request.Cookies.GetValueOrDefault(Keys.GeneralParamAuthTimeStamp.Value, ""),
            parameters,
            request.Files
        );
        // Replaces the reply only to log it; the game gets the same code. Other refusals by
        // handlers pass through without a log line.
        if (reply.ErrorCode == 400)
            return Refuse(400, $"{path} can't be carried out");
        return reply with { Cookies = new() { [Keys.LogAuthToken.Value] = session.Token } };
    }

    /// <summary>Handles a request in one transaction, which also stores the response.</summary>
    private ServiceReply HandleRequest(
        CareerHandler handler,
        string account,
        string stamp,
        JsonObject parameters,
        IReadOnlyDictionary<string, PostedFile> files
    )
    {
        // The time stamp is the request's identity: when the game repeats a request, it must send
        // the same stamp to get the stored answer.
        string id = $"career {stamp}";
        return _backend.RunTransaction(
            (database, find) =>
            {
                // Must come before the handler runs, or a repeated request would be carried out a
                // second time.
                if (StoredResponses.Find(database, account, id) is { } given)
                    return (ServiceReply.Json(given), false);
                if (find(account) is not { } player)
                    return (ServiceReply.Refusal(Unauthorized), false);
                var careerRequest = new CareerEvent(database, player, parameters) { Files = files, FindPlayer = find };
                JsonObject answer = handler(careerRequest);
                // A refused request normally leaves no changes. If stakes were refunded, however,
                // the changes have to be saved although the reply is still a refusal, or the
                // refund would be lost.
                if (careerRequest.Refusal != 0 && !careerRequest.HasRefundedStakes)
                    return (ServiceReply.Refusal(careerRequest.Refusal), false);
                careerRequest.SaveChanges();
                return (careerRequest.Refusal != 0 ? ServiceReply.Refusal(careerRequest.Refusal) : ServiceReply.Json(answer), true);
            },
            (database, reply) =>
            {
                // Refusals aren't stored, so a refused request is handled anew when it is repeated
                // with the same stamp.
                if (reply.ErrorCode == 0)
                    StoredResponses.Store(database, account, id, (JsonObject)JsonNode.Parse(reply.Body)!, _time.GetUtcNow());
            }
        );
    }

    /// <summary>
    /// Signs a player in with their secret login, which is in the password field. Later requests contain the public account ID instead.
    /// </summary>
    private async Task<ServiceReply> SignIn(ServiceRequest request, CancellationToken abort)
    {
        if (ReadParameters(request) is not { } parameters)
            return Refuse(400, "A career's sign-in has invalid parameters");
        string login = JsonValues.Text(parameters[Keys.LogAuthPassword.Value]);
        string secret = JsonValues.Text(parameters[Keys.LogAuthSecret.Value]);
        // Checked before waiting for the semaphore, so that incomplete sign-ins don't take up a
        // place.
        if (login.Length == 0 || secret.Length is 0 or > MaxSecretLength)
            return ServiceReply.Refusal(Unauthorized);
        string? error;
        Account? account;
        // Stands outside the `try`: if the wait is cancelled, no place was taken, and `finally`
        // must not release one. The host's own requests neither wait nor release.
        if (!request.IsOwn)
            await _requestSemaphore.WaitAsync(abort);
        try
        {
            // The secret login serves as both arguments, since the game sends no separate
            // password.
            error = _accounts.SignIn(login, login, out account);
        }
        finally
        {
            if (!request.IsOwn)
                _requestSemaphore.Release();
        }
        if (error == BackendProtocol.Banned)
            return ServiceReply.Refusal(Closed);
        string name = JsonValues.Text(parameters[Keys.LogAuthLogin.Value]);
        if (error is not null || account is null)
            return ServiceReply.Refusal(Unauthorized);
        // The public ID may be left out, but if it is given, it must belong to the account that
        // the secret login opened.
        if (name.Length > 0 && name != account.Id)
            return ServiceReply.Refusal(Unauthorized);
        CareerSession session = _sessions.Open(account.Id, secret);
        JsonObject answer = _backend.RunTransaction(
            (database, find) =>
            {
                var careerRequest = new CareerEvent(database, find(account.Id)!, parameters) { FindPlayer = find };
                JsonObject answer = _profiles.WriteCareer(careerRequest, account);
                careerRequest.SaveChanges();
                return (answer, true);
            }
        );
        answer[Keys.LogAuthToken.Value] = session.Token;
        return ServiceReply.Json(answer) with
        {
            Cookies = new()
            {
                [Keys.LogAuthLogin.Value] = account.Id,
                [Keys.SupportId.Value] = account.Id[..8],
                [Keys.LogAuthToken.Value] = session.Token,
            },
        };
    }

    /// <summary>
    /// Returns null both for a missing session and for a wrong signature; only `isForged` tells
    /// them apart. It stays false if the time stamp is missing or too long, or if no session
    /// matches the account and token.
    /// </summary>
    private CareerSession? FindSession(ServiceRequest request, string path, out bool isForged)
    {
        isForged = false;
        string account = request.Cookies.GetValueOrDefault(Keys.LogAuthLogin.Value, "");
        string token = request.Cookies.GetValueOrDefault(Keys.LogAuthToken.Value, "");
        if (
            request.Cookies.GetValueOrDefault(Keys.GeneralParamAuthTimeStamp.Value, "").Length is 0 or > MaxTimestampLength
            || _sessions.Find(account, token) is not { } session
        )
            return null;
        // The path is the one without trailing slashes, so the game has to sign it in that form.
        string sign = RestSignature.Compute(session.Secret, path, account, token, SignedData(request));
        // The comparison takes the same time wherever the bytes differ. Texts of different lengths
        // are unequal, so a missing signature counts as forged.
        isForged = !CryptographicOperations.FixedTimeEquals(
            Encoding.UTF8.GetBytes(sign),
            Encoding.UTF8.GetBytes(request.Cookies.GetValueOrDefault(Keys.GeneralParamAuthSign.Value, ""))
        );
        return isForged ? null : session;
    }

    /// <summary>Returns the signed data: the files, or the fields if there are no files.</summary>
    private static byte[] SignedData(ServiceRequest request)
    {
        if (request.Files.Count > 0)
        {
            IEnumerable<KeyValuePair<string, PostedFile>> files = request.Files.OrderBy(
                static file => file.Key,
                StringComparer.InvariantCulture
            );
            return [.. files.SelectMany(static file => file.Value.Content)];
        }
        // Only values are signed, so both sides must join them in the same order. The fields b=2
        // and a=1 give "12". The invariant culture puts "a" before "B", whereas an ordinal
        // comparison would do the opposite and break the signatures.
        IEnumerable<KeyValuePair<string, string>> fields = request.Fields.OrderBy(
            static field => field.Key,
            StringComparer.InvariantCulture
        );
        return Encoding.UTF8.GetBytes(string.Concat(fields.Select(static field => field.Value)));
    }

    private static JsonObject? ReadParameters(ServiceRequest request)
    {
        // A request without the field counts as one with no parameters. Null means that the text
        // is too long, isn't valid JSON or isn't an object; "[1]", for example, is valid but gives
        // null.
        string text = request.Fields.GetValueOrDefault(Keys.Parameter.Value, "{}");
        try
        {
            return text.Length > RequestLimits.MaxFieldLength ? null : JsonValues.Parse(text) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Refuses a request and logs the refusal, because games don't send such requests.</summary>
    private ServiceReply Refuse(uint code, string line, [CallerLineNumber] int place = 0)
    {
        // The compiler fills in `place` with the line of the call, so the log shows which check
        // refused the request. Callers must not pass it themselves.
        _host.LogLine(line, $"career {place}");
        return ServiceReply.Refusal(code);
    }

    /// <summary>
    /// Keeps the log readable whatever path was requested: "/a b/ü" becomes "/ab/". The limit
    /// counts only the characters that are kept.
    /// </summary>
    private static string ShortenPath(string path) =>
        string.Concat(path.Where(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '/').Take(MaxTimestampLength));
}
