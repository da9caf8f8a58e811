using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>A player whose data is being changed. All changes are stored together, or not at all.</summary>
public class PlayerChange(string account, JsonObject data)
{
    internal List<PlayerMessage> Messages { get; } = [];
    internal List<(string Board, long? Points)> Scores { get; } = [];

    /// <summary>The boards before this change.</summary>
    internal Boards Boards { get; init; } = null!;
    internal Links Links { get; init; } = null!;

    public string Account => account;

    /// <summary>The player's stored data, in the format that the game reads.</summary>
    public JsonObject Data => data;

    public DateTimeOffset Time { get; init; }
    public Random RandomSource { get; init; } = Random.Shared;

    /// <summary>Sets the player's points on a board.</summary>
    public void Post(string board, long points) => Scores.Add((board, points));

    /// <summary>Removes the player from a board.</summary>
    public void Leave(string board) => Scores.Add((board, null));

    /// <summary>Sends a message to the player's game. It stays stored until the game has received it.</summary>
    /// <param name="lifetime">Time after which the message is dropped; null for never.</param>
    public void AddMessage(string extensionCode, JsonObject data, TimeSpan? lifetime = null) =>
        Messages.Add(new PlayerMessage(extensionCode, data, lifetime ?? PlayerMessage.NeverExpires));
}

/// <summary>A request of the player's own game, with everything that the response may depend on.</summary>
public sealed class PlayerEvent(string account, JsonObject data, JsonObject attributes) : PlayerChange(account, data)
{
    public JsonObject Attributes => attributes;

    /// <summary>Finds the data of another player. It must not be changed.</summary>
    internal Func<string, JsonObject?> Find { get; init; } = static _ => null;

    internal JsonObject? Refusal { get; private set; }

    /// <summary>Whether the response must not be stored, because it contains a secret.</summary>
    internal bool HasSecretResponse { get; set; }

    /// <summary>Returns the public data of a player, or null if there is no such player.</summary>
    public JsonObject? FindPublicProfile(string player) => Find(player) is { } found ? PublicProfile.Create(player, found, Time) : null;

    /// <summary>Refuses a request that breaks a rule of the game. The player's data and all tables stay unchanged.</summary>
    /// <param name="rule">The name by which the game knows the rule.</param>
    public JsonObject Refuse(string rule) => Refusal = new JsonObject { [rule] = true };
}

/// <summary>
/// Handles a player's event and returns the response. The handler must change only this player. If the database has to be repaired, these changes are
/// dropped and the handler runs again.
/// </summary>
public delegate JsonObject PlayerEventHandler(PlayerEvent request);

/// <summary>A message that the backend sends without a request.</summary>
public sealed record PlayerMessage(string ExtensionCode, JsonObject Data, TimeSpan Lifetime)
{
    public static readonly TimeSpan NeverExpires = TimeSpan.FromDays(100 * 365);
}
