using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>
/// Messages that are waiting for players. Each is stored until the player's game reports its number as received, or until it expires.
/// </summary>
internal static class PlayerMessages
{
    private const long NumbersPerMillisecond = 1000;

    /// <summary>
    /// Limit for the message numbers that games report, in years from now. Message numbers are based on the host's clock, which may have been wrong.
    /// </summary>
    private const int MaxYearsAhead = 10;

    /// <param name="lastNumber">
    /// The number of the last message. New numbers are based on the time, so that they keep growing after a restart of the services.
    /// </param>
    public static void Add(
        BackendDatabase database, string account, IEnumerable<PlayerMessage> messages, DateTimeOffset time, ref long lastNumber)
    {
        long now = time.ToUnixTimeMilliseconds();
        foreach (PlayerMessage message in messages)
        {
            lastNumber = Math.Max(now * NumbersPerMillisecond, lastNumber + 1);
            database.Run("INSERT INTO messages (account, number, code, data, expires) VALUES (@id, @number, @code, @data, @expires)",
                ("id", account), ("number", lastNumber), ("code", message.ExtensionCode), ("data", message.Data.ToJsonString()),
                ("expires", now + (long)message.Lifetime.TotalMilliseconds));
        }
    }

    /// <param name="received">The number of the last message that the game has received.</param>
    /// <param name="lastNumber">
    /// Raised to the highest number known, so that later messages get higher ones even if the clock was set back. Otherwise they would count as
    /// received.
    /// </param>
    public static JsonArray Read(BackendDatabase database, string account, long received, DateTimeOffset time, ref long lastNumber)
    {
        database.Run("DELETE FROM messages WHERE account = @id AND (number <= @received OR expires < @now)",
            ("id", account), ("received", received), ("now", time.ToUnixTimeMilliseconds()));
        List<object[]> rows = database.Rows("SELECT number, code, data FROM messages WHERE account = @id ORDER BY number", ("id", account));
        // Received messages are deleted. After a restart of the services, the last number may therefore be known only to the games of guests, which
        // keep running.
        long known = Math.Min(received, time.AddYears(MaxYearsAhead).ToUnixTimeMilliseconds() * NumbersPerMillisecond);
        lastNumber = Math.Max(lastNumber, rows.Count > 0 ? Math.Max(known, (long)rows[^1][0]) : known);
        return [.. rows.Select(static row => Write((long)row[0], (string)row[1], JsonNode.Parse((string)row[2])))];
    }

    public static JsonObject Write(long number, string code, JsonNode? data = null) => new()
    {
        [BackendProtocol.Number] = number, [BackendProtocol.ExtensionCode] = code, [BackendProtocol.Data] = data ?? new JsonObject(),
    };

    /// <summary>Returns whether a row of the database's table of messages is valid.</summary>
    internal static bool IsValidRow(object[] row) =>
        row is [string { Length: > 0 }, long, string { Length: > 0 }, var data, long] && Players.Parse(data) is not null;
}
