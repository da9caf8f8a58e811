using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>A question about a career, with all that its answer may depend on. What is changed here is kept together, or not at all.</summary>
internal sealed class CareerEvent(BackendDatabase database, PlayerChange player, JsonObject parameters)
{
    private readonly Dictionary<string, JsonObject> _careers = [];

    public BackendDatabase Database => database;

    /// <summary>Who asks.</summary>
    public PlayerChange Player => player;
    public JsonObject Parameters => parameters;
    public IReadOnlyDictionary<string, PostedFile> Files { get; init; } = new Dictionary<string, PostedFile>();
    public DateTimeOffset Time => player.Time;

    /// <summary>Finds another player, who may be changed too. Null when there is none.</summary>
    public Func<string, PlayerChange?> FindPlayer { get; init; } = static _ => null;

    /// <summary>Why the answer is no; 0 when it isn't.</summary>
    public uint Refusal { get; private set; }

    /// <summary>Stakes have gone back, since their time was over. That stays so, also when the answer is no.</summary>
    public bool HasRefundedStakes { get; set; }

    /// <summary>All that is kept of the player's career.</summary>
    public JsonObject Career => CareerOf(player.Account);

    public JsonObject CareerOf(string account) =>
        _careers.TryGetValue(account, out JsonObject? known) ? known : _careers[account] = Careers.Read(database, account);

    /// <summary>A refusal for handlers to return. Nothing changes then.</summary>
    public JsonObject Refuse(uint code)
    {
        Refusal = code;
        return [];
    }

    /// <summary>What makes no sense in a question of our own game.</summary>
    public JsonObject Refuse() => Refuse(400);

    public int Int(Server.Parameter key) => JsonValues.Int(parameters[key.Value]);
    public string Text(Server.Parameter key) => JsonValues.Text(parameters[key.Value]);
    public JsonObject? Object(Server.Parameter key) => parameters[key.Value] as JsonObject;
    public JsonArray? Array(Server.Parameter key) => parameters[key.Value] as JsonArray;

    /// <summary>Answers whether anything was kept.</summary>
    public bool SaveChanges()
    {
        bool hasChanged = false;
        foreach ((string account, JsonObject career) in _careers) hasChanged |= Careers.Write(database, account, career);
        return hasChanged;
    }

    public static string Write(DateTimeOffset date) => date.UtcDateTime.ToString(CareerService.DateFormat, CultureInfo.InvariantCulture);
}

/// <summary>Computes the answer to a question about a career. It may run twice on fresh data, so it changes nothing else.</summary>
internal delegate JsonObject CareerHandler(CareerEvent asked);
