using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>A leaderboard, identified by its name in the database.</summary>
/// <param name="Drivers">AI drivers on the board, sorted by descending points.</param>
internal sealed record Board(string Name, IReadOnlyList<BoardDriver> Drivers)
{
    /// <summary>Adds to a player's row the values that only this kind of board shows.</summary>
    public Action<JsonObject, JsonObject>? AddDetails { get; init; }

    public static implicit operator Board(string name) => new(name, []);
}

/// <summary>Ranks players by their points, on any number of boards. Players with equal points share a rank.</summary>
internal sealed class Boards(BackendDatabase database)
{
    private const int RowCount = 20;
    private const int MaxRows = 100;

    public static void Post(BackendDatabase database, string account, IEnumerable<(string Board, long? Points)> scores)
    {
        foreach ((string board, long? points) in scores)
        {
            if (points is not { } reached)
                database.Run("DELETE FROM scores WHERE board = @board AND account = @id", ("board", board), ("id", account));
            else
            {
                database.Run(
                    "INSERT INTO scores (board, account, points) VALUES (@board, @id, @points) ON CONFLICT (board, account) DO UPDATE SET points = @points WHERE points <> @points",
                    ("board", board),
                    ("id", account),
                    ("points", reached)
                );
            }
        }
    }

    /// <summary>Returns the player's rank, starting at 1, or 0 if the player isn't on the board.</summary>
    public int FindRank(Board board, string account) => FindPoints(board, account) is { } points ? CountAbove(board, points) + 1 : 0;

    public JsonArray GetTopRows(Board board) => GetRows(board, skipped: 0, RowCount);

    /// <summary>Returns the top rows whose points are in this range, including both ends.</summary>
    public JsonArray GetRowsBetween(Board board, long least, long most)
    {
        int skipped = CountAbove(board, most);
        return GetRows(board, skipped, Math.Min(RowCount, CountAbove(board, least - 1) - skipped));
    }

    /// <summary>Returns the rows around the player, or the top rows if the player isn't on the board.</summary>
    public JsonArray GetRowsAround(Board board, string account, int count = RowCount)
    {
        if (FindPoints(board, account) is not { } points)
            return GetRows(board, skipped: 0, count);
        int equals = Count(
            "board = @board AND points = @points AND account < @id",
            ("board", board.Name),
            ("points", points),
            ("id", account)
        );
        return GetRows(board, Math.Max(0, CountAbove(board, points) + equals - count / 2), count);
    }

    /// <summary>Returns the rows around the player, the first rows and the last rows of the board.</summary>
    public JsonObject GetRows(string board, string account, int around, int first, int last)
    {
        int length = Count("board = @board", ("board", board));
        around = Limit(around);
        first = Limit(first);
        last = Limit(last);
        return new JsonObject
        {
            [Keys.Leaderboard.Value] = GetRowsAround(board, account, around),
            [BackendProtocol.IncludeFirst] = GetRows(board, 0, first),
            [BackendProtocol.IncludeLast] = GetRows(board, length - last, last),
        };

        int Limit(int count) => Math.Clamp(count, 0, Math.Min(length, MaxRows));
    }

    public int CountAbove(Board board, long points) =>
        Count("board = @board AND points > @points", ("board", board.Name), ("points", points))
        + board.Drivers.Count(driver => driver.Points > points);

    /// <summary>Returns whether a row of the database's table of scores is valid.</summary>
    internal static bool IsValidRow(object[] row) => row is [string { Length: > 0 }, string { Length: > 0 }, long];

    /// <summary>Creates a player's row. Other players see this row, so it must not contain private data.</summary>
    internal static JsonObject GetRows(string account, JsonObject player, long points, int rank) =>
        new()
        {
            [Keys.UID.Value] = account,
            [Keys.Value.Value] = points,
            [Keys.Player.Ranking.Value] = rank,
            [Keys.Player.Nickname.Value] = PlayerNameFilter.Clean(JsonValues.Text(player[Keys.Player.Nickname.Value])),
            [Keys.Player.FlagCountryCode.Value] = JsonValues.Text(player[Keys.Player.FlagCountryCode.Value]),
            [Keys.Player.Helmet.Value] = JsonValues.Int(player[Keys.Player.Helmet.Value]),
            [Keys.GPEvents.CarUID.Value] = JsonValues.Int(player[Keys.Player.Vehicle.Value]?[Keys.Vehicle.ModelDescUID.Value]),
            [Keys.Wallet.XP.Value] = JsonValues.Int(player[Keys.Player.Wallet.Value]?[Keys.Wallet.XP.Value]),
            [Keys.DuelsCount.Value] = JsonValues.Int(player[Keys.Player.Ranking.Value]?[Keys.Ranking.MatchsCount.Value]),
        };

    private long? FindPoints(Board board, string account)
    {
        const string query = "SELECT points FROM scores WHERE board = @board AND account = @id";
        return database.Row(query, ("board", board.Name), ("id", account)) is [long points] ? points : null;
    }

    private int Count(string condition, params (string, object)[] values) =>
        (int)(long)database.Row($"SELECT COUNT(*) FROM scores WHERE {condition}", values)![0];

    private JsonArray GetRows(Board board, int skipped, int count)
    {
        var rows = new JsonArray();
        int rank = 0;
        long last = long.MinValue;
        foreach ((string? account, long points, BoardDriver? driver) in Merge(board, skipped, count))
        {
            JsonObject? player = account is null ? null : Players.Find(database, account);
            if (driver is null && player is null)
                continue;
            if (rows.Count == 0)
                rank = CountAbove(board, points) + 1;
            else if (points != last)
                rank = skipped + rows.Count + 1;
            last = points;
            rows.Add((JsonNode)(driver?.Write(rank) ?? Describe(board, account!, player!, points, rank)));
        }
        return rows;
    }

    private static JsonObject Describe(Board board, string account, JsonObject player, long points, int rank)
    {
        JsonObject row = GetRows(account, player, points, rank);
        board.AddDetails?.Invoke(row, player);
        return row;
    }

    /// <summary>Merges players and drivers by points. Players come first when points are equal.</summary>
    private List<(string? Account, long Points, BoardDriver? Driver)> Merge(Board board, int skipped, int count)
    {
        // At least this many players rank above the first returned row.
        int before = Math.Max(0, skipped - board.Drivers.Count);
        List<object[]> players = database
            .Rows(
                "SELECT account, points FROM scores WHERE board = @board ORDER BY points DESC, account LIMIT @count OFFSET @skipped",
                ("board", board.Name),
                ("count", Math.Max(count, 0) + board.Drivers.Count),
                ("skipped", before)
            )
            .ToList();
        int next = before > 0 && players is [[_, long best], ..] ? board.Drivers.Count(driver => driver.Points > best) : 0;
        int place = before + next;
        var rows = new List<(string?, long, BoardDriver?)>();
        if (before > 0 && players.Count == 0)
            return rows;
        for (int player = 0; rows.Count < count && (player < players.Count || next < board.Drivers.Count); place++)
        {
            bool isPlayer =
                player < players.Count && (next == board.Drivers.Count || (long)players[player][1] >= board.Drivers[next].Points);
            (string?, long, BoardDriver?) row = isPlayer
                ? ((string)players[player][0], (long)players[player][1], null)
                : (null, board.Drivers[next].Points, board.Drivers[next]);
            if (isPlayer)
                player++;
            else
                next++;
            if (place >= skipped)
                rows.Add(row);
        }
        return rows;
    }
}
