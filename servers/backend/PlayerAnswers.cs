using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>What players were answered lately. Who asks the same once more, since the answer was lost, gets it again.</summary>
internal static class PlayerAnswers
{
    /// <summary>30 days: a game may ask again in a later launch.</summary>
    private const long KeptMilliseconds = 30L * 24 * 60 * 60 * 1000;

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
    public static void Keep(BackendDatabase database, string account, string request, JsonObject answer, DateTimeOffset time)
    {
        long now = time.ToUnixTimeMilliseconds();
        database.Run("DELETE FROM answers WHERE account = @id AND given < @oldest", ("id", account), ("oldest", now - KeptMilliseconds));
        database.Run("INSERT INTO answers (account, request, answer, given) VALUES (@id, @request, @answer, @now)",
            ("id", account), ("request", request), ("answer", answer.ToJsonString()), ("now", now));
    }

    /// <summary>Whether a row of the table can be what was written.</summary>
    internal static bool IsSound(object[] row) =>
        row is [string { Length: > 0 }, string { Length: > 0 }, var answer, long] && Players.Parse(answer) is not null;
}
