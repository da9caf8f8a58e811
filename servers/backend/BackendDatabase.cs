using Microsoft.Data.Sqlite;

namespace Zorvik.Servers;

/// <summary>Stores the servers' data in one file. Damage to the file is repaired automatically.</summary>
public sealed partial class BackendDatabase(string file) : IDisposable
{
    private const string Tables = """
        CREATE TABLE IF NOT EXISTS accounts (
            id TEXT PRIMARY KEY, user_name TEXT NOT NULL UNIQUE, password TEXT NOT NULL, is_banned INTEGER NOT NULL DEFAULT 0,
            failures INTEGER NOT NULL DEFAULT 0, created BIGINT NOT NULL, last_login BIGINT NOT NULL DEFAULT 0);
        CREATE TABLE IF NOT EXISTS owner (account TEXT PRIMARY KEY);
        CREATE TABLE IF NOT EXISTS players (account TEXT PRIMARY KEY REFERENCES accounts (id), data TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS answers (
            account TEXT NOT NULL, request TEXT NOT NULL, answer TEXT NOT NULL, given BIGINT NOT NULL, PRIMARY KEY (account, request));
        CREATE INDEX IF NOT EXISTS answers_by_time ON answers (account, given);
        CREATE TABLE IF NOT EXISTS messages (
            account TEXT NOT NULL, number BIGINT NOT NULL, code TEXT NOT NULL, data TEXT NOT NULL, expires BIGINT NOT NULL,
            PRIMARY KEY (account, number));
        CREATE TABLE IF NOT EXISTS scores (board TEXT NOT NULL, account TEXT NOT NULL, points BIGINT NOT NULL, PRIMARY KEY (board, account));
        CREATE INDEX IF NOT EXISTS scores_by_points ON scores (board, points);
        CREATE TABLE IF NOT EXISTS logins (user_name TEXT PRIMARY KEY, password TEXT NOT NULL, account TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS links (network TEXT NOT NULL, member TEXT NOT NULL, account TEXT NOT NULL, PRIMARY KEY (network, member));
        CREATE TABLE IF NOT EXISTS members (
            id TEXT PRIMARY KEY, code TEXT NOT NULL UNIQUE, name TEXT NOT NULL, picture TEXT NOT NULL DEFAULT '', seen BIGINT NOT NULL DEFAULT 0);
        CREATE TABLE IF NOT EXISTS careers (account TEXT PRIMARY KEY, data TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS runs (
            event BIGINT NOT NULL, week BIGINT NOT NULL, race BIGINT NOT NULL, account TEXT NOT NULL, seconds DOUBLE PRECISION NOT NULL, info TEXT NOT NULL,
            ghost TEXT NOT NULL DEFAULT '', ghost_version BIGINT NOT NULL DEFAULT 0, PRIMARY KEY (event, week, race, account));
        CREATE TABLE IF NOT EXISTS challenges (id INTEGER PRIMARY KEY, sender TEXT NOT NULL, receiver TEXT NOT NULL, data TEXT NOT NULL, ends BIGINT NOT NULL);
        CREATE TABLE IF NOT EXISTS clock (machine BIGINT PRIMARY KEY, services BIGINT NOT NULL);
        """;

    private readonly Lock _lock = new();
    private SqliteConnection? _connection;
    private bool _isClosed;

    /// <summary>
    /// Runs the callback as one transaction, and again if the database had to be repaired. The callback must not call listeners, because the database
    /// is locked meanwhile.
    /// </summary>
    /// <param name="work">Must throw <see cref="InvalidDataException"/> if stored data is invalid, so that the database can be repaired.</param>
    public T Transact<T>(Func<BackendDatabase, T> work)
    {
        lock (_lock)
        {
            if (_connection is null)
                Open();
            try
            {
                return Commit(work);
            }
            catch (Exception error) when (IsCorruption(error))
            {
                // Don't repair an intact database: the exception has another cause, for example an unknown account.
                if (error is InvalidDataException && IsIntact())
                    throw;
                Repair();
                return Commit(work);
            }
        }
    }

    /// <summary>Executes a statement and returns the number of changed rows.</summary>
    public int Run(string sql, params ReadOnlySpan<(string Name, object Value)> values)
    {
        using SqliteCommand command = Command(sql, values);
        return command.ExecuteNonQuery();
    }

    /// <summary>Runs a query and returns the first row, or null.</summary>
    public object[]? Row(string sql, params ReadOnlySpan<(string Name, object Value)> values)
    {
        using SqliteCommand command = Command(sql, values);
        using SqliteDataReader reader = command.ExecuteReader();
        return reader.Read() ? ValuesOf(reader) : null;
    }

    public List<object[]> Rows(string sql, params ReadOnlySpan<(string Name, object Value)> values)
    {
        using SqliteCommand command = Command(sql, values);
        using SqliteDataReader reader = command.ExecuteReader();
        var rows = new List<object[]>();
        while (reader.Read())
            rows.Add(ValuesOf(reader));
        return rows;
    }

    public void Dispose()
    {
        lock (_lock)
        {
            _isClosed = true;
            bool isKept = _connection is not null && IsIntact() && TryCreateBackup();
            Close();
            if (isKept)
                WriteChecksums();
        }
    }

    private T Commit<T>(Func<BackendDatabase, T> work)
    {
        using SqliteTransaction transaction = _connection!.BeginTransaction();
        T result = work(this);
        transaction.Commit();
        return result;
    }

    /// <summary>Opens the database at the first transaction. If the disk is full, the next transaction tries again.</summary>
    private void Open()
    {
        ObjectDisposedException.ThrowIf(_isClosed, this);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        if (File.Exists(BackupFile) && new FileInfo(file) is not { Exists: true, Length: > 0 })
        {
            Repair();
            return;
        }
        try
        {
            RestoreIfChecksumDiffers();
            Connect(file);
            if (IsIntact())
                TryCreateBackup();
            else
                Repair();
        }
        catch (Exception error) when (IsCorruption(error) || MayBeCorruption(error))
        {
            Repair();
        }
    }

    private void Connect(string path)
    {
        _connection = ConnectionTo(path, SqliteOpenMode.ReadWriteCreate);
        try
        {
            _connection.Open();
            Run("PRAGMA journal_mode = WAL");
            Run(Tables);
        }
        catch
        {
            Close();
            throw;
        }
    }

    private void Close()
    {
        _connection?.Dispose();
        _connection = null;
    }

    private static SqliteConnection ConnectionTo(string path, SqliteOpenMode mode) =>
        new(
            new SqliteConnectionStringBuilder
            {
                DataSource = path,
                Mode = mode,
                Pooling = false,
            }.ToString()
        );

    private static object[] ValuesOf(SqliteDataReader reader)
    {
        object[] row = new object[reader.FieldCount];
        reader.GetValues(row);
        return row;
    }

    private SqliteCommand Command(string sql, ReadOnlySpan<(string Name, object Value)> values)
    {
        SqliteCommand command = _connection!.CreateCommand();
        command.CommandText = sql;
        foreach ((string name, object value) in values)
            command.Parameters.AddWithValue($"@{name}", value);
        return command;
    }
}
