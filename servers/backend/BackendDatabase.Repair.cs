using System.Data;
using Microsoft.Data.Sqlite;

namespace Zorvik.Servers;

// A damaged file is set aside. The last good copy takes its place, with whatever only the damaged file has and can still be read.
public sealed partial class BackendDatabase
{
    // SQLite's codes for content that it can't read.
    private const int Corrupt = 11, NoDatabase = 26;

    // Damage as well, but only where our own statements can't be to blame.
    private const int Error = 1, ReadOnly = 8;

    private static readonly string[] _parts = ["", "-wal", "-shm"];

    private static readonly Table[] _tables =
    [
        new("accounts", "id, user_name, password, is_banned, failures, created, last_login", "VALUES (@0, @1, @2, @3, @4, @5, @6)", Accounts.IsSound),
        new("owner", "account", "SELECT @0 WHERE @0 IN (SELECT id FROM accounts)", static row => row is [string { Length: > 0 }]),
        new("players", "account, data", "SELECT @0, @1 WHERE @0 IN (SELECT id FROM accounts)", Players.IsSound),
        new("answers", "account, request, answer, given", "VALUES (@0, @1, @2, @3)", PlayerAnswers.IsSound),
        new("messages", "account, number, code, data, expires", "VALUES (@0, @1, @2, @3, @4)", PlayerMessages.IsSound),
        new("scores", "board, account, points", "VALUES (@0, @1, @2)", Boards.IsSound),
        new("logins", "user_name, password, account", "SELECT @0, @1, @2 WHERE @2 IN (SELECT id FROM accounts)", Accounts.IsLoginSound),
        new("links", "network, member, account", "SELECT @0, @1, @2 WHERE @2 IN (SELECT id FROM accounts)", Links.IsSound),
        new("members", "id, code, name, picture, seen", "VALUES (@0, @1, @2, @3, @4)", Club.IsSound),
        new("careers", "account, data", "VALUES (@0, @1)", Careers.IsSound),
        new("runs", "event, week, race, account, seconds, info, ghost, ghost_version", "VALUES (@0, @1, @2, @3, @4, @5, @6, @7)", Runs.IsSound),
        new("challenges", "id, sender, receiver, data, ends", "VALUES (@0, @1, @2, @3, @4)", CareerChallenges.IsSound),
    ];

    /// <summary>When players have lost something, or may have.</summary>
    public DateTimeOffset? Repaired { get; private set; }

    private string CopyFile => $"{file}.copy";

    private static bool IsDamage(Exception error) =>
        error is InvalidDataException or SqliteException { SqliteErrorCode: Corrupt or NoDatabase };

    private static bool MayBeDamage(SqliteException error) => error.SqliteErrorCode is Error or ReadOnly;

    private bool IsSound()
    {
        try
        {
            // Some damage shows only to whoever writes.
            Run("DELETE FROM owner WHERE false");
            return Row("PRAGMA integrity_check(1)") is ["ok"]
                && _tables.All(table => Row($"SELECT {table.Columns} FROM {table.Name} LIMIT 0") is null)
                && _tables.All(table => Read(_connection!, table, "ASC", table.IsSound))
                && Row("SELECT id FROM accounts WHERE id NOT IN (SELECT account FROM players)") is null;
        }
        catch (SqliteException error) when (IsDamage(error) || MayBeDamage(error))
        {
            return false;
        }
    }

    /// <summary>Where the disk is full the last copy stays, and whoever changes something next hears of the disk.</summary>
    private void KeepCopy()
    {
        string made = $"{CopyFile}.new";
        try
        {
            File.Delete(made);
            Run("VACUUM INTO @file", ("file", made));
            File.Move(made, CopyFile, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException)
        {
            if (File.Exists(made)) File.Delete(made);
        }
    }

    private void Repair()
    {
        Close();
        string damaged = $"{file}.{DateTime.UtcNow:yyyyMMddHHmmss}.damaged";
        foreach (string part in _parts)
            if (File.Exists(file + part)) File.Move(file + part, damaged + part, overwrite: true);
        if (File.Exists(CopyFile)) File.Copy(CopyFile, file);
        Connect();
        if (File.Exists(damaged)) Commit(_ => Salvage(damaged));
        Repaired = DateTimeOffset.UtcNow;
    }

    private int Salvage(string damaged)
    {
        using SqliteConnection source = ConnectionTo(damaged);
        foreach (Table table in _tables)
        {
            // What lies behind a damaged place is found from the other end.
            if (!Read(source, table, "ASC", Take)) Read(source, table, "DESC", Take);

            bool Take(object[] row)
            {
                if (table.IsSound(row))
                    Run($"INSERT OR IGNORE INTO {table.Name} {table.Insertion}", [.. row.Select((value, i) => ($"{i}", value))]);
                return true;
            }
        }
        return Run("INSERT INTO players SELECT id, @player FROM accounts WHERE id NOT IN (SELECT account FROM players)",
            ("player", Players.Newcomer().ToJsonString()));
    }

    /// <summary>Answers false when not all rows could be read, or one wasn't taken.</summary>
    private static bool Read(SqliteConnection source, Table table, string order, Func<object[], bool> take)
    {
        try
        {
            if (source.State != ConnectionState.Open) source.Open();
            using SqliteCommand command = source.CreateCommand();
            command.CommandText = $"SELECT * FROM {table.Name} NOT INDEXED ORDER BY rowid {order}";
            using SqliteDataReader reader = command.ExecuteReader();
            while (reader.Read())
                if (!take(ValuesOf(reader))) return false;
            return true;
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    /// <param name="Insertion">How a row's values go in.</param>
    private sealed record Table(string Name, string Columns, string Insertion, Func<object[], bool> IsSound);
}
