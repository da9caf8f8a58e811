using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Recent responses to players. If a response is lost, the game repeats the request and gets the stored response.</summary>
internal static class StoredResponses
{
    /// <summary>30 days, because a game may repeat a request in a later launch.</summary>
    private const long LifetimeMilliseconds = 30L * 24 * 60 * 60 * 1000;

    /// <summary>Maximum number of stored responses per account, so that requests can't fill the disk.</summary>
    internal const int MaxResponses = 1000;

    public static JsonObject? Find(BackendDatabase database, string account, string request)
    {
        object[]? row = database.Row(
            "SELECT answer FROM answers WHERE account = @id AND request = @request",
            ("id", account),
            ("request", request)
        );
        if (row is null)
            return null;
        JsonObject answer = Players.Parse(row[0]) ?? throw new InvalidDataException($"Invalid stored response for {account}");
        if (!answer.ContainsKey(BackendProtocol.Errors))
            return answer;
        // Earlier versions also stored refusals. Delete the refusal, so that the request is handled again.
        database.Run("DELETE FROM answers WHERE account = @id AND request = @request", ("id", account), ("request", request));
        return null;
    }

    /// <summary>Stores a response, and deletes the oldest responses above the limit.</summary>
    public static void Store(BackendDatabase database, string account, string request, JsonObject answer, DateTimeOffset time)
    {
        // This response must count as the newest, even if the clock was set back.
        object[]? newest = database.Row("SELECT given FROM answers WHERE account = @id ORDER BY given DESC LIMIT 1", ("id", account));
        long last = newest is [long latest] ? latest : 0;
        database.Run(
            "INSERT INTO answers (account, request, answer, given) VALUES (@id, @request, @answer, @given)",
            ("id", account),
            ("request", request),
            ("answer", answer.ToJsonString()),
            ("given", Math.Max(time.ToUnixTimeMilliseconds(), last + 1))
        );
        DeleteSurplus(database, account);
    }

    /// <summary>
    /// Deletes responses that are older than 30 days. Keeps those of this machine's player, because their game may repeat a request even after
    /// months. Also applies the limit per account, which earlier versions didn't have.
    /// </summary>
    public static int DeleteOld(BackendDatabase database, DateTimeOffset time)
    {
        int forgotten = database.Run(
            "DELETE FROM answers WHERE given < @oldest AND account NOT IN (SELECT account FROM owner)",
            ("oldest", time.ToUnixTimeMilliseconds() - LifetimeMilliseconds)
        );
        return forgotten
            + database
                .Rows("SELECT account FROM answers GROUP BY account HAVING count(*) > @most", ("most", MaxResponses))
                .Sum(account => DeleteSurplus(database, (string)account[0]));
    }

    private static int DeleteSurplus(BackendDatabase database, string account) =>
        database.Run(
            "DELETE FROM answers WHERE account = @id AND given < (SELECT given FROM answers WHERE account = @id ORDER BY given DESC LIMIT 1 OFFSET @others)",
            ("id", account),
            ("others", MaxResponses - 1)
        );

    /// <summary>Returns whether a row of the database's table of responses is valid.</summary>
    internal static bool IsValidRow(object[] row) =>
        row is [string { Length: > 0 }, string { Length: > 0 }, var answer, long] && Players.Parse(answer) is not null;
}
