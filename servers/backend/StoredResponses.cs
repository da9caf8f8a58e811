using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>What players were answered lately. Who asks the same once more, since the answer was lost, gets it again.</summary>
internal static class StoredResponses
{
    /// <summary>30 days: a game may ask again in a later launch.</summary>
    private const long LifetimeMilliseconds = 30L * 24 * 60 * 60 * 1000;

    /// <summary>
    /// For each account, so that whoever asks without end fills no disk. A game repeats a question within minutes, or when it signs in next: far
    /// fewer lie in between.
    /// </summary>
    internal const int MaxResponses = 1000;

    public static JsonObject? Find(BackendDatabase database, string account, string request)
    {
        object[]? row = database.Row(
            "SELECT answer FROM answers WHERE account = @id AND request = @request", ("id", account), ("request", request));
        if (row is null) return null;
        JsonObject answer = Players.Parse(row[0]) ?? throw new InvalidDataException($"No sense in an answer to {account}");
        if (!answer.ContainsKey(BackendProtocol.Errors)) return answer;
        // Earlier services kept refusals too.
        database.Run("DELETE FROM answers WHERE account = @id AND request = @request", ("id", account), ("request", request));
        return null;
    }

    /// <summary>A game that asks something new has its answers before, but a late repetition may still be on its way.</summary>
    public static void Store(BackendDatabase database, string account, string request, JsonObject answer, DateTimeOffset time)
    {
        // The last one counts as the newest, also when the clock was put back meanwhile.
        long last = database.Row("SELECT given FROM answers WHERE account = @id ORDER BY given DESC LIMIT 1", ("id", account)) is [long latest] ? latest : 0;
        database.Run("INSERT INTO answers (account, request, answer, given) VALUES (@id, @request, @answer, @given)",
            ("id", account), ("request", request), ("answer", answer.ToJsonString()), ("given", Math.Max(time.ToUnixTimeMilliseconds(), last + 1)));
        DeleteOldest(database, account);
    }

    /// <summary>
    /// Also those of players who don't come any more, and what earlier services kept without end. The owner himself may just come back after
    /// months, with a question whose answer he never got.
    /// </summary>
    public static int DeleteOld(BackendDatabase database, DateTimeOffset time)
    {
        int forgotten = database.Run("DELETE FROM answers WHERE given < @oldest AND account NOT IN (SELECT account FROM owner)",
            ("oldest", time.ToUnixTimeMilliseconds() - LifetimeMilliseconds));
        return forgotten + database.Rows("SELECT account FROM answers GROUP BY account HAVING count(*) > @most", ("most", MaxResponses))
            .Sum(account => DeleteOldest(database, (string)account[0]));
    }

    private static int DeleteOldest(BackendDatabase database, string account) => database.Run(
        "DELETE FROM answers WHERE account = @id AND given < (SELECT given FROM answers WHERE account = @id ORDER BY given DESC LIMIT 1 OFFSET @others)",
        ("id", account), ("others", MaxResponses - 1));

    /// <summary>Whether a row of the table can be what was written.</summary>
    internal static bool IsValidRow(object[] row) =>
        row is [string { Length: > 0 }, string { Length: > 0 }, var answer, long] && Players.Parse(answer) is not null;
}
