using Microsoft.Data.Sqlite;

namespace Zorvik.Servers;

/// <summary>Accounts and players in one file. Whatever belongs together is written together or not at all.</summary>
public sealed class BackendDatabase(string file) : IDisposable
{
    private const string Tables = """
        CREATE TABLE IF NOT EXISTS accounts (
            id TEXT PRIMARY KEY, user_name TEXT NOT NULL UNIQUE, password TEXT NOT NULL, is_banned INTEGER NOT NULL DEFAULT 0,
            failures INTEGER NOT NULL DEFAULT 0, created BIGINT NOT NULL, last_login BIGINT NOT NULL DEFAULT 0);
        CREATE TABLE IF NOT EXISTS players (account TEXT PRIMARY KEY REFERENCES accounts (id), data TEXT NOT NULL);
        """;

    // SQLite's codes for content that it can't read.
    private const int Corrupt = 11, NoDatabase = 26;

    private readonly Lock _lock = new();
    private SqliteConnection? _connection;
    private bool _isClosed;

    /// <summary>Runs work as one transaction. It must not call the outside.</summary>
    public T Transact<T>(Func<BackendDatabase, T> work)
    {
        lock (_lock)
        {
            if (_connection is null) Open();
            using SqliteTransaction transaction = _connection!.BeginTransaction();
            T result = work(this);
            transaction.Commit();
            return result;
        }
    }

    public void Run(string sql, params ReadOnlySpan<(string Name, object Value)> values)
    {
        using SqliteCommand command = Command(sql, values);
        command.ExecuteNonQuery();
    }

    /// <summary>The first row, or null.</summary>
    public object[]? Row(string sql, params ReadOnlySpan<(string Name, object Value)> values)
    {
        using SqliteCommand command = Command(sql, values);
        using SqliteDataReader reader = command.ExecuteReader();
        if (!reader.Read()) return null;
        object[] row = new object[reader.FieldCount];
        reader.GetValues(row);
        return row;
    }

    public void Dispose()
    {
        lock (_lock)
        {
            _isClosed = true;
            _connection?.Dispose();
        }
    }

    /// <summary>Comes with the first work: a disk that is full now may have room then.</summary>
    private void Open()
    {
        ObjectDisposedException.ThrowIf(_isClosed, this);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            _connection.Open();
            Run("PRAGMA journal_mode = WAL");
            Run(Tables);
        }
        catch (SqliteException error)
        {
            _connection.Dispose();
            _connection = null;
            if (error.SqliteErrorCode is Corrupt or NoDatabase) SetAside();
            throw;
        }
    }

    /// <summary>Whoever asks again begins with a new file. What was not yet written into the old one belongs to it.</summary>
    private void SetAside()
    {
        string damaged = $"{file}.{DateTime.UtcNow:yyyyMMddHHmmss}.damaged";
        foreach (string part in new[] { "", "-wal", "-shm" })
            if (File.Exists(file + part)) File.Move(file + part, damaged + part, overwrite: true);
    }

    private SqliteCommand Command(string sql, ReadOnlySpan<(string Name, object Value)> values)
    {
        SqliteCommand command = _connection!.CreateCommand();
        command.CommandText = sql;
        foreach ((string name, object value) in values) command.Parameters.AddWithValue($"@{name}", value);
        return command;
    }
}
