using Microsoft.Data.Sqlite;

namespace Zorvik.Servers;

/// <summary>Stores the servers' data in one file. Damage to the file is repaired automatically.</summary>
public sealed partial class BackendDatabase(string file) : IDisposable
{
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
            foreach (Table table in _tables)
                Run(table.Creation);
            Run(Indexes);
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
