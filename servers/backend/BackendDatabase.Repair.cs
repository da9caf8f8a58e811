using System.Data;
using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace Zorvik.Servers;

// A damaged file is mended from itself, and where it can't be read from the last copy. Both are set aside.
public sealed partial class BackendDatabase
{
    // SQLite's codes for content that it can't read.
    private const int Corrupt = 11, NoDatabase = 26;

    // Windows' answer while somebody looks into a file, such as a virus scanner. Whoever asks again a little later gets through.
    private const int SharingViolation = unchecked((int)0x80070020);

    // Damage as well, but only where our own statements can't be to blame.
    private const int Error = 1, ReadOnly = 8, Unreadable = 10;

    /// <summary>All of them, or they are lost when the file is mended. Those that others name come first.</summary>
    private static readonly Table[] _tables =
    [
        new("accounts", "id, user_name, password, is_banned, failures, created, last_login", Keys: 1, Accounts.IsValidRow, IsPermanent: true),
        new("owner", "account", Keys: 1, static row => row is [string { Length: > 0 }], "@0 IN (SELECT id FROM accounts) AND NOT EXISTS (SELECT 1 FROM owner)"),
        new("players", "account, data", Keys: 1, Players.IsValidRow, "@0 IN (SELECT id FROM accounts)", IsPermanent: true),
        new("answers", "account, request, answer, given", Keys: 2, StoredResponses.IsValidRow),
        new("messages", "account, number, code, data, expires", Keys: 2, PlayerMessages.IsValidRow),
        new("scores", "board, account, points", Keys: 2, Boards.IsValidRow),
        new("logins", "user_name, password, account", Keys: 1, Accounts.IsValidLoginRow, "@2 IN (SELECT id FROM accounts)", IsPermanent: true),
        new("links", "network, member, account", Keys: 2, Links.IsValidRow, "@2 IN (SELECT id FROM accounts)"),
        new("members", "id, code, name, picture, seen", Keys: 1, Club.IsValidRow),
        new("careers", "account, data", Keys: 1, Careers.IsValidRow, IsPermanent: true),
        new("runs", "event, week, race, account, seconds, info, ghost, ghost_version", Keys: 4, Runs.IsValidRow, IsPermanent: true),
        new("challenges", "id, sender, receiver, data, ends", Keys: 1, CareerChallenges.IsValidRow),
        new("clock", "machine, services", Keys: 1, static row => row is [long, long]),
    ];

    /// <summary>When players have lost something, or may have.</summary>
    public DateTimeOffset? RepairedAt { get; private set; }

    private string BackupFile => $"{file}.copy";

    /// <summary>When the file was written last, and what it and its copy were then. Both say the same when the game ends.</summary>
    private string ChecksumFile => $"{file}.seal";

    /// <summary>Whoever writes to the file changes it, and a disk that damages it doesn't.</summary>
    private string LastWrite => $"{File.GetLastWriteTimeUtc(file).Ticks}";

    /// <summary>Ends the name of what is set aside.</summary>
    private static string DamagedSuffix => $"{DateTime.UtcNow:yyyyMMddHHmmss}.damaged";

    private static bool IsCorruption(Exception error) =>
        error is InvalidDataException or SqliteException { SqliteErrorCode: Corrupt or NoDatabase };

    private static bool MayBeCorruption(Exception error) => error is IOException { HResult: not SharingViolation } or SqliteException { SqliteErrorCode: Error or ReadOnly or Unreadable };

    private bool IsIntact()
    {
        try
        {
            // Some damage shows only to whoever writes.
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

    /// <summary>
    /// A letter that the disk has made another looks as sound as before, and may cost a player all he has. Only the seal tells, and which of both
    /// files still is as it was.
    /// </summary>
    private void CheckChecksums()
    {
        if (!File.Exists(ChecksumFile)) return;
        // Another game has the file open, or one ended before all was written to it.
        bool isInUse = File.Exists($"{file}-wal");
        if (!isInUse && File.Exists(BackupFile) && ReadChecksums() is [var written, var own, var copied]
            && written == LastWrite && DigestOf(file) != own && DigestOf(BackupFile) == copied)
        {
            string made = $"{file}.new";
            File.Copy(BackupFile, made, overwrite: true);
            File.Replace(made, file, $"{file}.{DamagedSuffix}");
        }
        File.Delete(ChecksumFile);
    }

    /// <summary>One that can't be read says nothing: its place on the disk is bad, or another user has started the game once.</summary>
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
            // Half a seal says nothing.
        }
    }

    private static string DigestOf(string path)
    {
        using FileStream content = File.OpenRead(path);
        return Convert.ToHexString(SHA256.HashData(content));
    }

    /// <summary>Answers false where the disk is full. The last copy stays then, and whoever changes something next hears of the disk.</summary>
    private bool TryCreateBackup()
    {
        string made = $"{BackupFile}.new";
        try
        {
            File.Delete(made);
            Run("VACUUM INTO @file", ("file", made));
            using (FileStream copy = File.OpenWrite(made)) copy.Flush(flushToDisk: true);
            File.Move(made, BackupFile, overwrite: true);
            // What has gone leaves its place behind.
            if ((long)Row("PRAGMA freelist_count")![0] > (long)Row("PRAGMA page_count")![0] / 2) Run("VACUUM");
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException)
        {
            TryDelete(made);
            return false;
        }
    }

    /// <summary>What stays only takes room: the next copy begins without it.</summary>
    private static void TryDelete(string copy)
    {
        try
        {
            File.Delete(copy);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Somebody looks into it, or the disk can't be written at all.
        }
    }

    /// <summary>The file stays where it is until a sound one can take its place.</summary>
    private void Repair()
    {
        Close();
        string made = $"{file}.new", damaged = DamagedSuffix;
        Delete(made);
        Connect(made);
        try
        {
            Commit(_ => RecoverRows());
            // Closing wouldn't say that the disk is full.
            Run("PRAGMA wal_checkpoint(TRUNCATE)");
        }
        catch
        {
            // Nobody goes on with half a file.
            Close();
            Delete(made);
            throw;
        }
        Close();
        // The old parts would be taken for the new file's.
        foreach (string part in (string[])["-wal", "-shm"])
            if (File.Exists(file + part)) File.Move(file + part, $"{file}.{damaged}{part}", overwrite: true);
        if (File.Exists(file)) File.Replace(made, file, $"{file}.{damaged}");
        else File.Move(made, file);
        if (File.Exists(BackupFile)) File.Move(BackupFile, $"{BackupFile}.{damaged}", overwrite: true);
        Connect(file);
        TryCreateBackup();
        RepairedAt = DateTimeOffset.UtcNow;
    }

    private static void Delete(string path)
    {
        foreach (string part in (string[])["", "-wal", "-shm"]) File.Delete(path + part);
    }

    private int RecoverRows()
    {
        using SqliteConnection damaged = ConnectionTo(file, SqliteOpenMode.ReadWrite), copy = ConnectionTo(BackupFile, SqliteOpenMode.ReadWrite);
        foreach (Table table in _tables)
        {
            HashSet<string> copied = [], lost = [];
            var others = new List<object[]>();
            ReadAll(copy, table, row => copied.Add(table.KeyOf(row)));
            bool isWhole = ReadAll(damaged, table, row =>
            {
                if (!table.IsValidRow(row)) lost.Add(table.KeyOf(row));
                else if (copied.Contains(table.KeyOf(row))) Insert(table, row);
                else others.Add(row);
            });
            // Whatever has been deleted since stays so, unless nobody can tell what was there.
            bool takesAll = table.IsPermanent || !isWhole || !lost.IsSubsetOf(copied);
            ReadAll(copy, table, row =>
            {
                if (table.IsValidRow(row) && (takesAll || lost.Contains(table.KeyOf(row)))) Insert(table, row);
            });
            // They are new, or have another letter in their key and would take the right one's place.
            foreach (object[] row in others) Insert(table, row);
        }
        return Run("INSERT INTO players SELECT id, @player FROM accounts WHERE id NOT IN (SELECT account FROM players)",
            ("player", Players.CreateNew().ToJsonString()));
    }

    /// <summary>What is there already stays.</summary>
    private void Insert(Table table, object[] row) => Run(
        $"INSERT OR IGNORE INTO {table.Name} ({table.Columns}) SELECT {string.Join(", ", row.Select(static (_, i) => $"@{i}"))} WHERE {table.Condition}",
        [.. row.Select(static (value, i) => ($"{i}", value))]);

    /// <summary>Answers false when not all rows could be read. Some may come twice then: what lies behind a damaged place is found from the other end.</summary>
    private static bool ReadAll(SqliteConnection source, Table table, Action<object[]> take)
    {
        return Read(source, table, "ASC", Take) || (Read(source, table, "DESC", Take) && false);

        bool Take(object[] row)
        {
            take(row);
            return true;
        }
    }

    /// <summary>Answers false when not all rows could be read, or one wasn't taken.</summary>
    private static bool Read(SqliteConnection source, Table table, string order, Func<object[], bool> take)
    {
        bool isTaking = false;
        try
        {
            if (source.State != ConnectionState.Open) source.Open();
            using SqliteCommand command = source.CreateCommand();
            command.CommandText = $"SELECT * FROM {table.Name} NOT INDEXED ORDER BY rowid {order}";
            using SqliteDataReader reader = command.ExecuteReader();
            while (reader.Read())
            {
                object[] row = ValuesOf(reader);
                isTaking = true;
                if (!take(row)) return false;
                isTaking = false;
            }
            return true;
        }
        // Whoever takes the rows may find the disk full.
        catch (SqliteException) when (!isTaking)
        {
            return false;
        }
    }

    /// <param name="Keys">So many of the first columns tell a row from all others.</param>
    /// <param name="Condition">For a row to be of use, with its values as @0, @1 and so on.</param>
    /// <param name="IsPermanent">Nobody's row is ever deleted: one that only the copy has was lost.</param>
    private sealed record Table(string Name, string Columns, int Keys, Func<object[], bool> IsValidRow, string Condition = "true", bool IsPermanent = false)
    {
        public string KeyOf(object[] row) => string.Join('\n', row.Take(Keys));
    }
}
