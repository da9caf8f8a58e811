using System.Text.Json.Nodes;

namespace Zorvik.Servers;

/// <summary>Stores each player's data for the career on the world map. Balances and names are stored by <see cref="Players"/>.</summary>
internal static class Careers
{
    /// <summary>Returns the player's career, or an empty object for players without one.</summary>
    public static JsonObject Read(BackendDatabase database, string account) =>
        database.Row("SELECT data FROM careers WHERE account = @id", ("id", account)) is not { } row
            ? []
            : Players.Parse(row[0]) ?? throw new InvalidDataException($"Invalid career of {account}");

    /// <summary>Stores the player's career. Returns false if nothing has changed.</summary>
    public static bool Write(BackendDatabase database, string account, JsonObject career) =>
        database.Run(
            """
            INSERT INTO careers (account, data) VALUES (@id, @data) ON CONFLICT (account) DO UPDATE SET data = @data WHERE data <> @data
            """,
            ("id", account),
            ("data", career.ToJsonString())
        ) > 0;

    /// <summary>Returns whether a row of the database's table of careers is valid.</summary>
    internal static bool IsValidRow(object[] row) => row is [string { Length: > 0 }, var data] && Players.Parse(data) is not null;
}
