using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Stores the messages for players until their games have received them.</summary>
internal static class PlayerMessages
{
    private const long NumbersPerMillisecond = 1000;

    /// <summary>Message numbers are based on the time. A number that is more years ahead than this comes from a wrong clock.</summary>
    private const int MaxYearsAhead = 10;

    /// <param name="lastNumber">Number of the last message. New numbers are based on the time, so they keep growing after a restart.</param>
    public static void Add(
        BackendDatabase database,
        string account,
        IEnumerable<PlayerMessage> messages,
        DateTimeOffset time,
        ref long lastNumber
    )
    {
        long now = time.ToUnixTimeMilliseconds();
        foreach (PlayerMessage message in messages)
        {
            lastNumber = Math.Max(now * NumbersPerMillisecond, lastNumber + 1);
            database.Run(
                "INSERT INTO messages (account, number, code, data, expires) VALUES (@id, @number, @code, @data, @expires)",
                ("id", account),
                ("number", lastNumber),
                ("code", message.ExtensionCode),
                ("data", message.Data.ToJsonString()),
                ("expires", now + (long)message.Lifetime.TotalMilliseconds)
            );
        }
    }

    /// <param name="received">The number of the last message that the game has received.</param>
    /// <param name="lastNumber">
    /// Number of the last message. Raised if the game or the database knows a higher number, so that new messages don't count as received.
    /// </param>
    public static JsonArray Read(BackendDatabase database, string account, long received, DateTimeOffset time, ref long lastNumber)
    {
        database.Run(
            "DELETE FROM messages WHERE account = @id AND (number <= @received OR expires < @now)",
            ("id", account),
            ("received", received),
            ("now", time.ToUnixTimeMilliseconds())
        );
        List<object[]> rows = database.Rows("SELECT number, code, data FROM messages WHERE account = @id ORDER BY number", ("id", account));
        // Received messages are deleted. After a restart of the services, only the game may still know the last number.
        long lastReceived = Math.Min(received, time.AddYears(MaxYearsAhead).ToUnixTimeMilliseconds() * NumbersPerMillisecond);
        lastNumber = Math.Max(lastNumber, rows.Count > 0 ? Math.Max(lastReceived, (long)rows[^1][0]) : lastReceived);
        return [.. rows.Select(static row => Write((long)row[0], (string)row[1], JsonNode.Parse((string)row[2])))];
    }

    public static JsonObject Write(long number, string code, JsonNode? data = null) =>
        new()
        {
            [BackendProtocol.Number] = number,
            [BackendProtocol.ExtensionCode] = code,
            [BackendProtocol.Data] = data ?? new JsonObject(),
        };

    /// <summary>Returns whether a row of the database's table of messages is valid.</summary>
    internal static bool IsValidRow(object[] row) =>
        row is [string { Length: > 0 }, long, string { Length: > 0 }, var data, long] && Players.Parse(data) is not null;
}
