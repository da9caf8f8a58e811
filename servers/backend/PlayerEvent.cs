using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>A player to whom something happens. What is changed here is kept together, or not at all.</summary>
public class PlayerChange(string account, JsonObject data)
{
    internal List<PlayerMessage> Messages { get; } = [];
    internal List<(string Board, long? Points)> Scores { get; } = [];

    /// <summary>The boards as they were before.</summary>
    internal Boards Boards { get; init; } = null!;
    internal Links Links { get; init; } = null!;

    public string Account => account;

    /// <summary>All that is kept of the player, as the game reads it.</summary>
    public JsonObject Data => data;

    public DateTimeOffset Time { get; init; }
    public Random RandomSource { get; init; } = Random.Shared;

    /// <summary>The player has so many points on a board now.</summary>
    public void Post(string board, long points) => Scores.Add((board, points));

    /// <summary>The player competes with others now.</summary>
    public void Leave(string board) => Scores.Add((board, null));

    /// <summary>Reaches the player's game now, or when it comes back.</summary>
    /// <param name="lifetime">After this nobody cares any more.</param>
    public void AddMessage(string extensionCode, JsonObject data, TimeSpan? lifetime = null) =>
        Messages.Add(new PlayerMessage(extensionCode, data, lifetime ?? PlayerMessage.NeverExpires));
}

/// <summary>What the player's own game asks, with all that an answer may depend on.</summary>
public sealed class PlayerEvent(string account, JsonObject data, JsonObject attributes) : PlayerChange(account, data)
{
    public JsonObject Attributes => attributes;

    /// <summary>Finds the data of another player, who stays as they are.</summary>
    internal Func<string, JsonObject?> Find { get; init; } = static _ => null;

    internal JsonObject? Refusal { get; private set; }

    /// <summary>The answer is never written down. Who asks again gets another, as good as the first.</summary>
    internal bool HasSecretResponse { get; set; }

    /// <summary>What others may see of a player; null when there is no such player.</summary>
    public JsonObject? FindPublicProfile(string player) => Find(player) is { } found ? PublicProfile.Create(player, found, Time) : null;

    /// <summary>For handlers to return: a rule of the game says no. Nothing changes then.</summary>
    /// <param name="rule">The name by which the game knows it.</param>
    public JsonObject Refuse(string rule) => Refusal = new JsonObject { [rule] = true };
}

/// <summary>Computes the answer to a player's event. It may run twice on fresh data, so it changes nothing else.</summary>
public delegate JsonObject PlayerEventHandler(PlayerEvent asked);

/// <summary>Something that the backend says unasked.</summary>
public sealed record PlayerMessage(string ExtensionCode, JsonObject Data, TimeSpan Lifetime)
{
    public static readonly TimeSpan NeverExpires = TimeSpan.FromDays(100 * 365);
}
