using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Ranks players by their points, on any number of boards. Who has as many as another shares the rank.</summary>
internal sealed class Boards(BackendDatabase database)
{
    private const int RowCount = 20, MostRows = 100;

    public static void Post(BackendDatabase database, string account, IEnumerable<(string Board, long Points)> scores)
    {
        foreach ((string board, long points) in scores)
        {
            database.Run("INSERT INTO scores (board, account, points) VALUES (@board, @id, @points) ON CONFLICT (board, account) DO UPDATE SET points = @points",
                ("board", board), ("id", account), ("points", points));
        }
    }

    /// <summary>From 1; 0 for who has no points there.</summary>
    public int FindRank(string board, string account) => database.Row("SELECT points FROM scores WHERE board = @board AND account = @id",
        ("board", board), ("id", account)) is not [long points] ? 0 : CountAbove(board, points) + 1;

    /// <summary>The best players.</summary>
    public JsonArray ShowTop(string board) => Show(board, skipped: 0, RowCount);

    /// <summary>The player among those who are about as good; the best ones for who has no rank.</summary>
    public JsonArray ShowAround(string board, string account, int count = RowCount) =>
        Show(board, Math.Max(0, FindRank(board, account) - count / 2), count);

    /// <summary>So many rows about the player, at the head of the board and at its foot.</summary>
    public JsonObject Show(string board, string account, int around, int first, int last)
    {
        int length = (int)(long)database.Row("SELECT COUNT(*) FROM scores WHERE board = @board", ("board", board))![0];
        (around, first, last) = (Limit(around), Limit(first), Limit(last));
        return new JsonObject
        {
            [Keys.Leaderboard.Value] = ShowAround(board, account, around), [BackendProtocol.IncludeFirst] = Show(board, 0, first),
            [BackendProtocol.IncludeLast] = Show(board, length - last, last),
        };

        int Limit(int asked) => Math.Clamp(asked, 0, Math.Min(length, MostRows));
    }

    /// <summary>Whether a row of the table can be what was written.</summary>
    internal static bool IsSound(object[] row) => row is [string { Length: > 0 }, string { Length: > 0 }, long];

    private int CountAbove(string board, long points) =>
        (int)(long)database.Row("SELECT COUNT(*) FROM scores WHERE board = @board AND points > @points", ("board", board), ("points", points))![0];

    private JsonArray Show(string board, int skipped, int count)
    {
        var rows = new JsonArray();
        (int rank, long last) = (0, long.MinValue);
        foreach (object[] score in database.Rows("SELECT account, points FROM scores WHERE board = @board ORDER BY points DESC, account LIMIT @count OFFSET @skipped",
            ("board", board), ("count", count), ("skipped", skipped)))
        {
            if (score is not [string account, long points] || Players.Find(database, account) is not { } player) continue;
            if (rows.Count == 0) rank = CountAbove(board, points) + 1;
            else if (points != last) rank = skipped + rows.Count + 1;
            last = points;
            rows.Add((JsonNode)Show(account, player, points, rank));
        }
        return rows;
    }

    /// <summary>What others may see: no login, and no mark-up in names.</summary>
    internal static JsonObject Show(string account, JsonObject player, long points, int rank) => new()
    {
        [Keys.UID.Value] = account,
        [Keys.Value.Value] = points,
        [Keys.Player.Ranking.Value] = rank,
        [Keys.Player.Nickname.Value] = PlayerNameLetters.Keep(Told.Text(player[Keys.Player.Nickname.Value])),
        [Keys.Player.FlagCountryCode.Value] = Told.Text(player[Keys.Player.FlagCountryCode.Value]),
        [Keys.Player.Helmet.Value] = Told.Int(player[Keys.Player.Helmet.Value]),
        [Keys.GPEvents.CarUID.Value] = Told.Int(player[Keys.Player.Vehicle.Value]?[Keys.Vehicle.ModelDescUID.Value]),
        [Keys.Wallet.XP.Value] = Told.Int(player[Keys.Player.Wallet.Value]?[Keys.Wallet.XP.Value]),
        [Keys.DuelsCount.Value] = Told.Int(player[Keys.Player.Ranking.Value]?[Keys.Ranking.MatchsCount.Value]),
    };
}
