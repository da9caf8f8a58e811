using System.Text;
using System.Text.Json.Nodes;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

/// <summary>The services' database and its repair after damage.</summary>
public sealed class BackendDatabaseTests : IDisposable
{
    private const int Block = 4096;
    private const int PlayerCount = 30;

    private readonly string _folder = Directory.CreateTempSubdirectory("kivo-database-").FullName;

    private string Stored => Path.Combine(_folder, "backend.db");

    [Fact]
    public void OnlyDamagedRowsAreRestoredFromTheCopy()
    {
        using (var database = new BackendDatabase(Stored))
        {
            Fill(database);
            for (int sender = 0; sender < 3; sender++)
            {
                database.Transact(opened =>
                    opened.Run(
                        "INSERT INTO challenges (sender, receiver, data, ends) VALUES (@sender, 'other', '{}', 1)",
                        ("sender", $"player {sender}")
                    )
                );
            }
        }
        using (var database = new BackendDatabase(Stored))
        {
            // Only damaged rows are restored from the copy. Deleted and changed rows stay as they are.
            database.Transact(opened => opened.Run("DELETE FROM challenges WHERE id = 1"));
            Write(database, 4, "later");
            Write(database, 5, "later");
            database.Transact(static opened =>
                opened.Run(
                    "UPDATE careers SET data = substr(data, 3) WHERE account = 'player 5'; UPDATE challenges SET data = '{' WHERE id = 2"
                )
            );
            Assert.Equal("later", Read(database, 4));
            Assert.Equal("first", Read(database, 5));
            Assert.Equal("first", Read(database, 6));
            Assert.Equal(
                [2L, 3L],
                database.Transact(static opened => opened.Rows("SELECT id FROM challenges ORDER BY id")).Select(static row => (long)row[0])
            );
            Assert.NotNull(database.RepairedAt);
        }
        Assert.Single(Directory.GetFiles(_folder, "backend.db.2*.damaged"));
    }

    /// <summary>The file and its copy are both damaged. The database opens with the rows that can still be read.</summary>
    [Fact]
    public void DatabaseOpensIfTheFileAndItsCopyAreDamaged()
    {
        using (var database = new BackendDatabase(Stored))
            Fill(database);
        byte[] whole = File.ReadAllBytes(Stored);
        byte[] copy = File.ReadAllBytes($"{Stored}.copy");
        int[] places = [0, Block, Block * 2, whole.Length / 2 / Block * Block, whole.Length - Block];
        foreach (int place in places)
        {
            foreach (int other in places)
            {
                Damage(Stored, whole, place);
                Damage($"{Stored}.copy", copy, Math.Min(other, copy.Length - Block));
                using (var database = new BackendDatabase(Stored))
                {
                    Write(database, 1, "again");
                    Assert.NotNull(database.RepairedAt);
                    if (place != other && place > 0 && other > 0)
                    {
                        Assert.InRange(
                            Enumerable.Range(0, PlayerCount).Count(player => Read(database, player) is not null),
                            PlayerCount / 2,
                            PlayerCount
                        );
                    }
                }
                using var next = new BackendDatabase(Stored);
                Assert.Equal("again", Read(next, 1));
                Assert.Null(next.RepairedAt);
            }
        }

        static void Damage(string file, byte[] whole, int place)
        {
            byte[] damaged = [.. whole];
            damaged.AsSpan(place, Block).Fill((byte)'x');
            File.WriteAllBytes(file, damaged);
        }
    }

    /// <summary>The database stays readable when a single letter changes. Only the checksum detects the damage.</summary>
    [Fact]
    public void SingleChangedLetterIsRestoredFromTheCopy()
    {
        using (var database = new BackendDatabase(Stored))
            Fill(database);
        foreach (string text in new[] { "player 7", "first" })
        {
            DateTime written = File.GetLastWriteTimeUtc(Stored);
            byte[] damaged = File.ReadAllBytes(Stored);
            damaged[damaged.AsSpan().LastIndexOf(Encoding.ASCII.GetBytes(text)) + text.Length - 1]++;
            File.WriteAllBytes(Stored, damaged);
            File.SetLastWriteTimeUtc(Stored, written);
            using var database = new BackendDatabase(Stored);
            Assert.Equal(
                Enumerable.Repeat("first", PlayerCount),
                Enumerable.Range(0, PlayerCount).Select(player => Read(database, player))
            );
            Assert.Null(database.RepairedAt);
        }
    }

    /// <summary>The checksum file can't be read, but the database itself is undamaged.</summary>
    [Theory]
    [InlineData("/proc/self/mem")]
    [InlineData("/proc/sys/vm/compact_memory")]
    public void DatabaseOpensWithAnUnreadableChecksumFile(string unreadable)
    {
        string seal = $"{Stored}.seal";
        using (var database = new BackendDatabase(Stored))
            Fill(database);
        File.Delete(seal);
        File.CreateSymbolicLink(seal, unreadable);
        using (var database = new BackendDatabase(Stored))
        {
            Assert.Equal("first", Read(database, 7));
            Assert.Null(database.RepairedAt);
        }
        Assert.Equal(3, File.ReadAllLines(seal).Length);
    }

    /// <summary>On Windows, a virus scanner can lock a file for a moment. The database must not treat this as damage.</summary>
    [Fact]
    public void LockedDatabaseFileIsNotTreatedAsDamaged()
    {
        Assert.SkipUnless(OperatingSystem.IsWindows(), "Other systems let a file go while it is open.");
        using (var database = new BackendDatabase(Stored))
            Fill(database);
        using (var database = new BackendDatabase(Stored))
        {
            using (File.OpenRead($"{Stored}.seal"))
                Assert.Throws<IOException>(() => Read(database, 7));
            Assert.Equal("first", Read(database, 7));
            Assert.Null(database.RepairedAt);
        }
    }

    /// <summary>
    /// A player keeps their account even if its id is damaged in the file. After a crash, there is no checksum to detect the damage.
    /// </summary>
    [Fact]
    public void DamagedAccountIdIsRepaired()
    {
        string id = "";
        using (var database = new BackendDatabase(Stored))
        {
            Assert.True(new Accounts(database, TimeProvider.System).Register("ada", "ada", """{ "word": "kept" }""", out id));
            database.Transact(opened => Careers.Write(opened, id, new JsonObject { ["word"] = "kept" }));
        }
        byte[] whole = File.ReadAllBytes(Stored);
        byte[] copy = File.ReadAllBytes($"{Stored}.copy");
        byte[] name = Encoding.ASCII.GetBytes(id);
        int places = 0;
        for (int place = 0; whole.AsSpan(place).IndexOf(name) is >= 0 and int next; place += name.Length, places++)
        {
            place += next;
            byte[] damaged = [.. whole];
            damaged[place]++;
            File.WriteAllBytes(Stored, damaged);
            File.WriteAllBytes($"{Stored}.copy", copy);
            File.Delete($"{Stored}.seal");
            using var database = new BackendDatabase(Stored);
            Assert.Equal(
                ("kept", "kept"),
                database.Transact(opened => ((string?)Players.Read(opened, id)["word"], (string?)Careers.Read(opened, id)["word"]))
            );
            Assert.Null(new Accounts(database, TimeProvider.System).SignIn("ada", "ada", out Account? account));
            Assert.Equal(id, account!.Id);
        }
        Assert.InRange(places, 6, 20);
    }

    /// <summary>A player returns to this version from a later one, whose tables have more columns.</summary>
    [Fact]
    public void ColumnsOfALaterVersionAreNotTakenForDamage()
    {
        using (var database = new BackendDatabase(Stored))
        {
            Assert.True(new Accounts(database, TimeProvider.System).Register("ada", "ada", "{}", out _));
            Fill(database);
            database.Transact(static opened =>
                opened.Run(
                    """
                    ALTER TABLE accounts ADD COLUMN later TEXT NOT NULL DEFAULT '';
                    ALTER TABLE players ADD COLUMN later TEXT;
                    ALTER TABLE careers ADD COLUMN later TEXT;
                    CREATE TABLE later (id TEXT PRIMARY KEY);
                    """
                )
            );
        }
        using var next = new BackendDatabase(Stored);
        Assert.Null(new Accounts(next, TimeProvider.System).SignIn("ada", "ada", out _));
        Assert.Null(next.RepairedAt);
        // A repair also reads these tables.
        next.Transact(static opened => opened.Run("UPDATE careers SET data = '{' WHERE account = 'player 5'"));
        Assert.Equal("first", Read(next, 5));
        Assert.NotNull(next.RepairedAt);
        Assert.Null(new Accounts(next, TimeProvider.System).SignIn("ada", "ada", out _));
    }

    /// <summary>The player has restored the database from a backup. The game's own copy is newer, but must not replace the backup.</summary>
    [Fact]
    public void BackupRestoredByThePlayerIsNotReplacedByTheNewerCopy()
    {
        using (var database = new BackendDatabase(Stored))
            Fill(database);
        string backup = Path.Combine(_folder, "backup");
        File.Copy(Stored, backup);
        using (var database = new BackendDatabase(Stored))
            Write(database, 7, "later");
        File.Copy(backup, Stored, overwrite: true);
        using var next = new BackendDatabase(Stored);
        Assert.Equal("first", Read(next, 7));
    }

    /// <summary>The number of stored responses is limited for each player. Otherwise, a guest could fill the disk.</summary>
    [Fact]
    public void StoredResponsesAreLimitedPerPlayer()
    {
        const int requests = 3 * StoredResponses.MaxResponses;
        DateTimeOffset time = DateTimeOffset.UnixEpoch.AddYears(57);
        var answer = new JsonObject { ["rest"] = new string('r', 500) };
        using (var database = new BackendDatabase(Stored))
        {
            database.Transact(opened =>
            {
                StoredResponses.Store(opened, "ada", "first", answer, time);
                for (int i = 0; i < requests; i++)
                    StoredResponses.Store(opened, "eve", $"{i}", answer, time.AddMilliseconds(i));
                Assert.Equal(StoredResponses.MaxResponses, CountOf(opened, "eve"));
                Assert.NotNull(StoredResponses.Find(opened, "ada", "first"));
                Assert.NotNull(StoredResponses.Find(opened, "eve", $"{requests - StoredResponses.MaxResponses}"));
                StoredResponses.Store(opened, "eve", "with the clock put back", answer, time.AddYears(-1));
                Assert.NotNull(StoredResponses.Find(opened, "eve", "with the clock put back"));
                return opened.Run(
                    "INSERT INTO answers SELECT 'eve', request || '+' || number, answer, given FROM answers, (SELECT 1 AS number UNION SELECT 2 UNION SELECT 3) AS numbers"
                );
            });
        }
        long large = new FileInfo(Stored).Length;
        using (var database = new BackendDatabase(Stored))
        {
            database.Transact(opened => StoredResponses.DeleteOld(opened, time));
            Assert.Equal(
                (1, StoredResponses.MaxResponses),
                database.Transact(static opened => (CountOf(opened, "ada"), CountOf(opened, "eve")))
            );
        }
        Assert.InRange(new FileInfo(Stored).Length, 1, large / 2);
        // Responses to the machine's owner are kept, because the owner may repeat a request even after a month.
        using var later = new BackendDatabase(Stored);
        later.Transact(static opened => opened.Run("INSERT INTO owner VALUES ('ada')"));
        Assert.Equal(StoredResponses.MaxResponses, later.Transact(opened => StoredResponses.DeleteOld(opened, time.AddDays(31))));
        Assert.NotNull(later.Transact(static opened => StoredResponses.Find(opened, "ada", "first")));

        static int CountOf(BackendDatabase opened, string account) =>
            opened.Rows("SELECT given FROM answers WHERE account = @id", ("id", account)).Count;
    }

    /// <summary>Invalid data in a request doesn't start a repair of the database.</summary>
    [Fact]
    public void InvalidRequestDataDoesNotStartADatabaseRepair()
    {
        using var database = new BackendDatabase(Stored);
        Fill(database);
        for (int i = 0; i < 3; i++)
            Assert.Throws<InvalidDataException>(() => database.Transact<int>(static _ => throw new InvalidDataException()));
        Assert.Null(database.RepairedAt);
        Assert.Empty(Directory.GetFiles(_folder, "*.damaged"));
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private static void Fill(BackendDatabase database)
    {
        for (int player = 0; player < PlayerCount; player++)
            Write(database, player, "first");
    }

    private static void Write(BackendDatabase database, int player, string word) =>
        database.Transact(opened =>
            Careers.Write(opened, $"player {player}", new JsonObject { ["word"] = word, ["rest"] = new string('r', 900) })
        );

    private static string? Read(BackendDatabase database, int player) =>
        (string?)database.Transact(opened => Careers.Read(opened, $"player {player}"))["word"];
}
