using System.Net.Http;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Zorvik.Servers;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Plays against the real services without driving: the caller decides the result of each race.</summary>
internal sealed class CareerPlayer : IDisposable
{
    /// <summary>Value of a ticket in resource points, to compare prices.</summary>
    private const int TicketWorth = 100;

    private readonly ServiceHost _host = new();
    private readonly HttpMessageInvoker _client;
    private readonly BackendService _backend;
    private readonly DuelService _duels;
    private readonly CareerTime _time = new();

    /// <summary>IDs of goods that were bought or refused, so that they aren't tried again.</summary>
    private readonly HashSet<string> _handled = [];
    private readonly string _session;
    private readonly string _account;
    private DateTimeOffset _lastNewsTime;

    /// <param name="folder">Where the services store the player.</param>
    public CareerPlayer(string folder, GameRules rules)
    {
        Rules = rules;
        var database = new BackendDatabase(Path.Combine(folder, "backend.db"));
        _host.Ended += database.Dispose;
        _host.Failed += static (_, error) => Console.Error.WriteLine(error);
        _backend = new BackendService(database, new GameFiles(Path.Combine(folder, "files")), rules, _time);
        _backend.AddTo(_host);
        new CareerService(_backend, database, rules, _time, Path.Combine(folder, "ghosts")).AddTo(_host);
        _duels = new DuelService(_backend, rules.Duels!, _time, new Random(1));
        _client = new HttpMessageInvoker(new GameServices(_host, new HttpClientHandler()).Handler);
        SendRequest(Login(BackendProtocol.Registration));
        JsonNode signedIn = SendRequest(Login(BackendProtocol.Authentication));
        _session = (string)signedIn[BackendProtocol.Session]!;
        _account = (string)signedIn[BackendProtocol.UserId]!;
        Map = new CareerMap(_client, "driver", _account);
        SendEvent(Keys.Player.GetPlayerDataEventKey);
        _lastNewsTime = Now;
    }

    public GameRules Rules { get; }
    public CareerMap Map { get; }

    /// <summary>The player's data as last received from the services.</summary>
    public JsonObject Data { get; private set; } = [];

    public DateTimeOffset Now => _time.Now;
    public TimeSpan Played { get; private set; }

    /// <summary>The resource points and tickets that the player has earned in total.</summary>
    public (long Points, long Tickets) Earned { get; private set; }
    public (long Points, long Tickets) Spent { get; private set; }

    /// <summary>The longest playing time in which the player got nothing new.</summary>
    public TimeSpan MaxWait { get; private set; }

    public int League => (int)Data[Keys.Player.Ranking.Value]![Keys.Ranking.LeagueTier.Value]!;
    public int Cups => (int)Data[Keys.Player.Ranking.Value]![Keys.Ranking.CupsPoints.Value]!;
    public int Level => Rules.Experience.FindLevel(Balance(Keys.Wallet.XP));

    public long Balance(Server.Parameter currency) => (long?)Data[Keys.Player.Wallet.Value]?[currency.Value] ?? 0;

    /// <summary>Advances the time by a race, including the way through the menus.</summary>
    public void Play(TimeSpan duration)
    {
        _time.Now += duration;
        Played += duration;
    }

    /// <summary>Advances the time while the player isn't playing. It doesn't count towards <see cref="MaxWait"/>.</summary>
    public void SkipTime(TimeSpan duration)
    {
        _time.Now += duration;
        _lastNewsTime += duration;
    }

    /// <summary>Called when the player gets something new.</summary>
    public void RecordNews()
    {
        MaxWait = Now - _lastNewsTime > MaxWait ? Now - _lastNewsTime : MaxWait;
        _lastNewsTime = Now;
    }

    /// <summary>For each kind of purchase: the number of purchases and the playing time before the first one.</summary>
    public Dictionary<string, (int Count, TimeSpan First)> Bought { get; } = [];

    public void RecordPurchase(string thing) =>
        Bought[thing] = Bought.TryGetValue(thing, out (int Count, TimeSpan First) earlier)
            ? (earlier.Count + 1, earlier.First)
            : (1, Played);

    public bool CanPay(GoodsRules goods) =>
        goods.Prices.TrueForAll(price =>
            Balance(price.Currency == (int)Consumable.KivoTicket ? Keys.Wallet.KivoTickets : Keys.Wallet.ResourcePoints) >= price.Value
        );

    /// <summary>Buys an item. Returns false if the services refuse the purchase.</summary>
    /// <param name="wishes">Custom data sent with the purchase.</param>
    public bool Buy(string id, JsonObject? wishes = null) =>
        SendEvent(
            Keys.Purchase.PerformPurchaseEventKey,
            new JsonObject
            {
                [Keys.UID.Value] = id,
                [Keys.Purchase.Transaction.Value] = new JsonObject { [QuorServer.Parameters.CustomData.Value] = wishes },
            }
        );

    /// <summary>Buys the cheapest item of this kind that the player hasn't bought yet and can pay for. Returns false if there is none.</summary>
    public bool BuyNext(string kind, string name)
    {
        KeyValuePair<string, GoodsRules>[] offers =
        [
            .. Rules
                .Rewards.Goods.Where(entry => !_handled.Contains(entry.Key) && IsAlwaysSold(entry.Value) && IsOf(entry.Value, kind))
                .OrderBy(static entry => GetWorth(entry.Value)),
        ];
        foreach ((string id, GoodsRules goods) in offers)
        {
            if (!CanPay(goods))
                continue;
            _handled.Add(id);
            if (!Buy(id))
                continue;
            RecordPurchase(name);
            RecordNews();
            return true;
        }
        return false;
    }

    private static bool IsAlwaysSold(GoodsRules goods) => goods.Times is null && goods.League is null;

    /// <summary>Returns the price in resource points.</summary>
    private static float GetWorth(GoodsRules goods)
    {
        bool isInTickets = goods.Prices[0].Currency == (int)Consumable.KivoTicket;
        return goods.Prices[0].Value * (isInTickets ? TicketWorth : 1);
    }

    /// <summary>Returns whether an offer sells a single item of this kind. The item may come with performance parts.</summary>
    private static bool IsOf(GoodsRules goods, string kind)
    {
        if (goods.Category == kind)
            return true;
        bool hasOneItem = goods.Content.Items.TryGetValue(kind, out List<string>? things) && things.Count == 1;
        return hasOneItem && goods.Content.Items.Keys.All(each => each == kind || each == "PerformancePart");
    }

    /// <param name="sectorsWon">From 0 to 3.</param>
    /// <param name="lesson">The step of the tutorial, or -1.</param>
    public void RaceDuel(bool hasWon, int sectorsWon, int lesson = -1)
    {
        int league = League;
        int level = Level;
        var seat = new DuelSeat(2, _account, Data)
        {
            Finish = DuelFinish.RaceComplete,
            Safeness = 0.7f,
            OwnTimes = { Chrono = 90 },
            SubstituteTimes = { Chrono = hasWon ? 91 : 89 },
            Box = Rules.Duels!.OnBoardingBoxes.ElementAtOrDefault(lesson),
        };
        for (int i = 0; i < DuelTimes.SectorCount; i++)
        {
            seat.OwnTimes.Sectors[i] = 30;
            seat.SubstituteTimes.Sectors[i] = i < sectorsWon ? 31 : 29;
        }
        _duels.SaveResults([seat], "");
        SendEvent(Keys.Player.GetPlayerDataEventKey);
        if (League < league || Level > level)
            RecordNews();
    }

    /// <summary>Sends an event to the services. Returns false if they refuse it.</summary>
    public bool SendEvent(Server.Parameter eventKey, JsonObject? attributes = null)
    {
        JsonNode answer = SendRequest(
            new JsonObject
            {
                [BackendProtocol.Kind] = BackendProtocol.Event,
                [BackendProtocol.Session] = _session,
                [BackendProtocol.EventKey] = eventKey.Value,
                [BackendProtocol.RequestId] = Guid.NewGuid().ToString("N"),
                [BackendProtocol.Attributes] = attributes ?? [],
            }
        );
        if (answer[BackendProtocol.ScriptData] is not { } response)
            return false;
        if (response[Keys.JsonKey.Value] is not JsonObject player || !player.ContainsKey(Keys.Player.Wallet.Value))
            return true;
        // Some responses contain only the wallet.
        var merged = (JsonObject)Data.DeepClone();
        foreach ((string key, JsonNode? value) in player)
            merged[key] = value?.DeepClone();
        Read(merged);
        return true;
    }

    public void Dispose()
    {
        _client.Dispose();
        _host.Dispose();
    }

    private void Read(JsonObject player)
    {
        long points = Balance(Keys.Wallet.ResourcePoints);
        long tickets = Balance(Keys.Wallet.KivoTickets);
        Data = player;
        points = Balance(Keys.Wallet.ResourcePoints) - points;
        tickets = Balance(Keys.Wallet.KivoTickets) - tickets;
        Earned = (Earned.Points + Math.Max(0, points), Earned.Tickets + Math.Max(0, tickets));
        Spent = (Spent.Points - Math.Min(0, points), Spent.Tickets - Math.Min(0, tickets));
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
        using var message = new HttpRequestMessage(HttpMethod.Post, ServiceAddress.Root + BackendProtocol.Path)
        {
            Content = new FormUrlEncodedContent([new(BackendProtocol.Field, request.ToJsonString())]),
        };
        using HttpResponseMessage answer = _client.SendAsync(message, CancellationToken.None).Result;
        return JsonNode.Parse(answer.Content.ReadAsStringAsync().Result)!;
    }

    private sealed class CareerTime : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2027, 1, 6, 18, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
