using System.Data;
using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace Zorvik.Servers;

// Repairs a damaged database. Rows that can't be read come from the last backup.
public sealed partial class BackendDatabase
{
    // SQLite's error codes for unreadable content.
    private const int Corrupt = 11;
    private const int NoDatabase = 26;

    // Windows' error code while another process uses the file. The file isn't damaged then.
    private const int SharingViolation = unchecked((int)0x80070020);

    // These codes also mean damage, but only where our own SQL can't be the cause.
    private const int Error = 1;
    private const int ReadOnly = 8;
    private const int Unreadable = 10;

    /// <summary>Time of the last repair, in which players may have lost data.</summary>
    public DateTimeOffset? RepairedAt { get; private set; }

    private string BackupFile => $"{file}.copy";

    /// <summary>File with the checksums of the database and its backup, written when the game ends.</summary>
    private string ChecksumFile => $"{file}.seal";

    /// <summary>Changes with every write to the file, but not when the disk damages it.</summary>
    private string LastWrite => $"{File.GetLastWriteTimeUtc(file).Ticks}";

    /// <summary>Suffix of damaged files that are kept.</summary>
    private static string DamagedSuffix => $"{DateTime.UtcNow:yyyyMMddHHmmss}.damaged";

    private static bool IsCorruption(Exception error) =>
        error is InvalidDataException or SqliteException { SqliteErrorCode: Corrupt or NoDatabase };

    private static bool MayBeCorruption(Exception error) =>
        error is IOException { HResult: not SharingViolation } or SqliteException { SqliteErrorCode: Error or ReadOnly or Unreadable };

    private bool IsIntact()
    {
        try
        {
            // Some damage shows only when writing.
            Run("DELETE FROM owner WHERE false");
            return Row("PRAGMA integrity_check(1)") is ["ok"]
                && _tables.All(table => Row($"SELECT {table.Columns} FROM {table.Name} LIMIT 0") is null)
                && _tables.All(table => Read(_connection!, table, "ASC", table.IsValidRow))
                && Row("SELECT id FROM accounts WHERE id NOT IN (SELECT account FROM players)") is null;
        }
        catch (SqliteException error) when (IsCorruption(error) || MayBeCorruption(error))
        {
            return false;
        }
    }

    /// <summary>Restores the backup if the checksums reveal damage. Other checks can miss a single changed character.</summary>
    private void RestoreIfChecksumDiffers()
    {
        if (!File.Exists(ChecksumFile))
            return;
        // The "-wal" file exists if another game uses the database, or if the last game crashed.
        bool isInUse = File.Exists($"{file}-wal");
        if (!isInUse && File.Exists(BackupFile) && IsOnlyBackupIntact())
        {
            string made = $"{file}.new";
            File.Copy(BackupFile, made, overwrite: true);
            File.Replace(made, file, $"{file}.{DamagedSuffix}");
        }
        File.Delete(ChecksumFile);
    }

    private bool IsOnlyBackupIntact() =>
        ReadChecksums() is [var written, var own, var copied]
        && written == LastWrite
        && DigestOf(file) != own
        && DigestOf(BackupFile) == copied;

    /// <summary>Returns the lines of the checksum file, or none if the file can't be read.</summary>
    private string[] ReadChecksums()
    {
        try
        {
            return File.ReadAllLines(ChecksumFile);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }

    private void WriteChecksums()
    {
        try
        {
            File.WriteAllLines(ChecksumFile, [LastWrite, DigestOf(file), DigestOf(BackupFile)]);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // An incomplete checksum file is ignored.
        }
    }

    private static string DigestOf(string path)
    {
        using FileStream content = File.OpenRead(path);
        return Convert.ToHexString(SHA256.HashData(content));
    }

    /// <summary>Backs up the database. Returns false if this fails, for example because the disk is full. The last backup is kept then.</summary>
    private bool TryCreateBackup()
    {
        string made = $"{BackupFile}.new";
        try
        {
            File.Delete(made);
            Run("VACUUM INTO @file", ("file", made));
            using (FileStream copy = File.OpenWrite(made))
                copy.Flush(flushToDisk: true);
            File.Move(made, BackupFile, overwrite: true);
            // Deleted rows leave free pages behind.
            if ((long)Row("PRAGMA freelist_count")![0] > (long)Row("PRAGMA page_count")![0] / 2)
                Run("VACUUM");
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException)
        {
            DeleteIncompleteBackup(made);
            return false;
        }
    }

    /// <summary>Deletes an incomplete backup. A failure is harmless, because the next backup tries again.</summary>
    private static void DeleteIncompleteBackup(string copy)
    {
        try
        {
            File.Delete(copy);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Another process has the file open, or the disk isn't writable.
        }
    }

    /// <summary>Rebuilds the database in a new file. The complete new file then replaces the damaged file.</summary>
    private void Repair()
    {
        Close();
        string made = $"{file}.new";
        string damaged = DamagedSuffix;
        Delete(made);
        Connect(made);
        try
        {
            Commit(_ => RecoverRows());
            // Write everything to the file now, because closing the connection wouldn't report a full disk.
            Run("PRAGMA wal_checkpoint(TRUNCATE)");
        }
        catch
        {
            // Never continue with an incomplete file.
            Close();
            Delete(made);
            throw;
        }
        Close();
        // SQLite would apply these files of the old database to the new database, so rename them.
        foreach (string part in new[] { "-wal", "-shm" })
            if (File.Exists(file + part))
                File.Move(file + part, $"{file}.{damaged}{part}", overwrite: true);
        if (File.Exists(file))
            File.Replace(made, file, $"{file}.{damaged}");
        else
            File.Move(made, file);
        if (File.Exists(BackupFile))
            File.Move(BackupFile, $"{BackupFile}.{damaged}", overwrite: true);
        Connect(file);
        TryCreateBackup();
        RepairedAt = DateTimeOffset.UtcNow;
    }

    private static void Delete(string path)
    {
        foreach (string part in new[] { "", "-wal", "-shm" })
            File.Delete(path + part);
    }

    private int RecoverRows()
    {
        using SqliteConnection damaged = ConnectionTo(file, SqliteOpenMode.ReadWrite);
        using SqliteConnection copy = ConnectionTo(BackupFile, SqliteOpenMode.ReadWrite);
        foreach (Table table in _tables)
        {
            HashSet<string> copied = [];
            HashSet<string> lost = [];
            var others = new List<object[]>();
            ReadAll(copy, table, row => copied.Add(table.KeyOf(row)));
            bool isWhole = ReadAll(damaged, table, row =>
            {
                if (!table.IsValidRow(row))
                    lost.Add(table.KeyOf(row));
                else if (copied.Contains(table.KeyOf(row)))
                    Insert(table, row);
                else
                    others.Add(row);
            });
            // Missing rows were either deleted by the game or lost by the damage. If this is unclear, restore them all.
            bool takesAll = table.IsPermanent || !isWhole || !lost.IsSubsetOf(copied);
            ReadAll(copy, table, row =>
            {
                if (table.IsValidRow(row) && (takesAll || lost.Contains(table.KeyOf(row))))
                    Insert(table, row);
            });
            // Rows that the backup doesn't contain may have a damaged key. Insert them last, so that intact rows from the backup take precedence.
            foreach (object[] row in others)
                Insert(table, row);
        }
        return Run(
            "INSERT INTO players (account, data) SELECT id, @player FROM accounts WHERE id NOT IN (SELECT account FROM players)",
            ("player", Players.CreateNew().ToJsonString())
        );
    }

    /// <summary>Inserts a row unless its key exists already or the table's condition rejects it.</summary>
    private void Insert(Table table, object[] row)
    {
        string parameters = string.Join(", ", row.Select(static (_, i) => $"@{i}"));
        Run(
            $"INSERT OR IGNORE INTO {table.Name} ({table.Columns}) SELECT {parameters} WHERE {table.Condition}",
            [.. row.Select(static (value, i) => ($"{i}", value))]
        );
    }

    /// <summary>
    /// Passes all readable rows of a table to the callback. Returns false if the table is damaged. Some rows may then be passed twice.
    /// </summary>
    private static bool ReadAll(SqliteConnection source, Table table, Action<object[]> take)
    {
        return Read(source, table, "ASC", Take) || (Read(source, table, "DESC", Take) && false);

        bool Take(object[] row)
        {
            take(row);
            return true;
        }
    }

    /// <summary>Passes rows to the callback in the given order. Stops and returns false at the first unreadable or rejected row.</summary>
    private static bool Read(SqliteConnection source, Table table, string order, Func<object[], bool> take)
    {
        bool isTaking = false;
        try
        {
            if (source.State != ConnectionState.Open)
                source.Open();
            using SqliteCommand command = source.CreateCommand();
            command.CommandText = $"SELECT {table.Columns} FROM {table.Name} NOT INDEXED ORDER BY rowid {order}";
            using SqliteDataReader reader = command.ExecuteReader();
            while (reader.Read())
            {
                object[] row = ValuesOf(reader);
                isTaking = true;
                if (!take(row))
                    return false;
                isTaking = false;
            }
            return true;
        }
        // Errors of the callback, such as a full disk, aren't caught.
        catch (SqliteException) when (!isTaking)
        {
            return false;
        }
    }
}
