using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>A request about a career, with the data for its response. All changes are stored together, or not at all.</summary>
internal sealed class CareerEvent(BackendDatabase database, PlayerChange player, JsonObject parameters)
{
    private readonly Dictionary<string, JsonObject> _careers = [];

    public BackendDatabase Database => database;

    /// <summary>The player who sent the request.</summary>
    public PlayerChange Player => player;
    public JsonObject Parameters => parameters;
    public IReadOnlyDictionary<string, PostedFile> Files { get; init; } = new Dictionary<string, PostedFile>();
    public DateTimeOffset Time => player.Time;

    /// <summary>Finds another player by their account, or returns null. The other player's data may be changed as well.</summary>
    public Func<string, PlayerChange?> FindPlayer { get; init; } = static _ => null;

    /// <summary>The code of a refusal, or 0.</summary>
    public uint Refusal { get; private set; }

    /// <summary>Whether the stakes of expired challenges were returned. If so, all changes are stored even if the request is refused.</summary>
    public bool HasRefundedStakes { get; set; }

    /// <summary>The stored data of the player's career.</summary>
    public JsonObject Career => CareerOf(player.Account);

    public JsonObject CareerOf(string account) =>
        _careers.TryGetValue(account, out JsonObject? career) ? career : _careers[account] = Careers.Read(database, account);

    /// <summary>Creates the response to a refused request. The changes are then stored only if <see cref="HasRefundedStakes"/> is true.</summary>
    public JsonObject Refuse(uint code)
    {
        Refusal = code;
        return [];
    }

    /// <summary>Refuses an invalid request.</summary>
    public JsonObject Refuse() => Refuse(400);

    public int Int(Server.Parameter key) => JsonValues.Int(parameters[key.Value]);

    public string Text(Server.Parameter key) => JsonValues.Text(parameters[key.Value]);

    public JsonObject? Object(Server.Parameter key) => parameters[key.Value] as JsonObject;

    public JsonArray? Array(Server.Parameter key) => parameters[key.Value] as JsonArray;

    /// <summary>Stores the careers that have changed. Returns whether there were any.</summary>
    public bool SaveChanges()
    {
        bool hasChanged = false;
        foreach ((string account, JsonObject career) in _careers)
            hasChanged |= Careers.Write(database, account, career);
        return hasChanged;
    }

    public static string Write(DateTimeOffset date) => date.UtcDateTime.ToString(CareerService.DateFormat, CultureInfo.InvariantCulture);
}

/// <summary>
/// Computes the response to a request about a career. A handler may run twice for one request, so it must change nothing outside the transaction.
/// </summary>
internal delegate JsonObject CareerHandler(CareerEvent request);
