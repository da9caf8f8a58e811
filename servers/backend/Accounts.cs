using System.Security.Cryptography;
using System.Text;
using Zorvik.Network;

namespace Zorvik.Servers;

public sealed record Account(string Id, long Created, long LastLogin);

/// <summary>Signs players in. Their logins are secret, so only hashes are stored.</summary>
public sealed class Accounts(BackendDatabase database, TimeProvider time)
{
    private const int MaxFailures = 10;
    private const int SaltSize = 16;
    private const int KeySize = 32;
    private const int HashIterations = 100_000;

    /// <summary>Age at which unused accounts are deleted. Games sign in right after registering.</summary>
    private static readonly TimeSpan _maxUnusedAge = TimeSpan.FromDays(7);

    /// <summary>Returns whether a row of the database's table of accounts is valid.</summary>
    internal static bool IsValidRow(object[] row) =>
        row is [string { Length: > 0 } id, string name, string key, long, long, long, long] && IsValidLoginRow([name, key, id]);

    /// <summary>Returns whether a row of an account's additional logins is valid.</summary>
    internal static bool IsValidLoginRow(object[] row) =>
        row is [string { Length: 2 * SHA256.HashSizeInBytes } name, string key, string { Length: > 0 }]
        && IsHex(name)
        && key.Split(':') is [{ Length: 2 * SaltSize } salt, { Length: 2 * KeySize } derived]
        && IsHex(salt)
        && IsHex(derived);

    /// <summary>Returns whether the account exists. A damaged disk may have lost the account of a signed-in player.</summary>
    internal static bool Has(BackendDatabase database, string account) =>
        database.Row("SELECT id FROM accounts WHERE id = @id", ("id", account)) is not null;

    /// <summary>Adds a login for another device to an account and returns it. Existing logins stay valid.</summary>
    internal static string AddLogin(BackendDatabase database, string account)
    {
        string login = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(KeySize));
        database.Run(
            "INSERT INTO logins (user_name, password, account) VALUES (@name, @key, @id)",
            ("name", HashLogin(login)),
            ("key", HashPassword(login)),
            ("id", account)
        );
        return login;
    }

    /// <summary>Returns when this machine's player last signed in, or null if they have no account.</summary>
    internal static DateTimeOffset? FindOwnersLastLogin(BackendDatabase database) =>
        database.Transact(static database =>
            database.Row("SELECT last_login FROM accounts WHERE id IN (SELECT account FROM owner)") is [long last]
                ? DateTimeOffset.FromUnixTimeMilliseconds(last)
                : (DateTimeOffset?)null
        );

    /// <summary>Signs the player in. Returns null, or an error text if that isn't possible.</summary>
    public string? SignIn(string userName, string password, out Account? account)
    {
        account = null;
        string name = HashLogin(userName);
        object[]? row = database.Transact(database => Find(database, name));
        if (row is null)
            return BackendProtocol.Unrecognised;
        if (IsLocked(row))
            return BackendProtocol.Locked;
        // Check the password outside the transaction: this takes long and would block the database.
        bool isRight = Matches(password, (string)row[2]);
        (string? error, account) = database.Transact<(string?, Account?)>(database =>
        {
            if (Find(database, name) is not { } row)
                return (BackendProtocol.Unrecognised, null);
            var found = new Account((string)row[0], (long)row[5], (long)row[6]);
            if (IsLocked(row))
                return (BackendProtocol.Locked, null);
            if (!isRight)
            {
                database.Run("UPDATE accounts SET failures = failures + 1 WHERE id = @id", ("id", found.Id));
                return (BackendProtocol.Unrecognised, null);
            }
            if ((long)row[3] != 0)
                return (BackendProtocol.Banned, found);
            database.Run("UPDATE accounts SET failures = 0, last_login = @now WHERE id = @id", ("now", Now()), ("id", found.Id));
            return (null, found);
        });
        return error;
    }

    /// <summary>
    /// Creates an account. Returns false if the login is taken. A repeated request gets the same account until the player has signed in.
    /// </summary>
    /// <param name="player">The player's initial data.</param>
    public bool Register(string userName, string password, string player, out string id)
    {
        string hidden = HashLogin(userName);
        if (database.Transact(database => Find(database, hidden)) is { } existing)
        {
            id = (string)existing[0];
            return (long)existing[6] == 0 && Matches(password, (string)existing[2]);
        }
        string newId = id = Guid.NewGuid().ToString("N")[..24];
        string key = HashPassword(password);
        return database.Transact(database =>
        {
            // The same request may have arrived twice at once.
            if (Find(database, hidden) is not null)
                return false;
            database.Run(
                "INSERT INTO accounts (id, user_name, password, created) VALUES (@id, @name, @key, @now)",
                ("id", newId),
                ("name", hidden),
                ("key", key),
                ("now", Now())
            );
            database.Run("INSERT INTO players (account, data) VALUES (@id, @player)", ("id", newId), ("player", player));
            return true;
        });
    }

    /// <summary>Stores which account belongs to this machine's player.</summary>
    public void StoreOwner(string account) =>
        database.Transact(database =>
        {
            if (FindOwner(database) == account)
                return 0;
            database.Run("DELETE FROM owner");
            return database.Run("INSERT INTO owner (account) VALUES (@id)", ("id", account));
        });

    /// <summary>Deletes old accounts that were never used to sign in.</summary>
    public void DeleteUnused() =>
        database.Transact(database =>
        {
            const string unused =
                "SELECT id FROM accounts WHERE last_login = 0 AND created < @time AND id NOT IN (SELECT account FROM logins)";
            long time = Now() - (long)_maxUnusedAge.TotalMilliseconds;
            database.Run($"DELETE FROM players WHERE account IN ({unused})", ("time", time));
            return database.Run($"DELETE FROM accounts WHERE id IN ({unused})", ("time", time));
        });

    /// <summary>
    /// Gives the owner's account a new login after the old login was lost. Returns the account's ID, or null if this isn't possible.
    /// </summary>
    public string? ReplaceOwnerLogin(string userName, string password)
    {
        string hidden = HashLogin(userName);
        string key = HashPassword(password);
        return database.Transact(database =>
        {
            if (FindOwner(database) is not { } owner)
                return null;
            if (Find(database, hidden) is { } existing)
                return (string)existing[0] == owner ? owner : null;
            database.Run(
                "UPDATE accounts SET user_name = @name, password = @key, failures = 0 WHERE id = @id",
                ("name", hidden),
                ("key", key),
                ("id", owner)
            );
            return owner;
        });
    }

    /// <summary>Repairs the owner's login after disk damage. Either the name or the password must still match.</summary>
    public bool RepairLogin(string userName, string password)
    {
        string name = HashLogin(userName);
        List<object[]> logins = database.Transact(static database =>
            database.Rows(
                """
                SELECT user_name, password FROM accounts WHERE id IN (SELECT account FROM owner)
                UNION ALL SELECT user_name, password FROM logins WHERE account IN (SELECT account FROM owner)
                """
            )
        );
        if (
            (logins.Find(login => (string)login[0] == name) ?? logins.Find(login => Matches(password, (string)login[1]))) is not { } damaged
        )
            return false;
        string key = HashPassword(password);
        return database.Transact(database =>
        {
            foreach (string table in new[] { "accounts", "logins" })
            {
                database.Run(
                    $"UPDATE {table} SET user_name = @name, password = @key WHERE user_name = @damaged",
                    ("name", name),
                    ("key", key),
                    ("damaged", damaged[0])
                );
            }
            return database.Run("UPDATE accounts SET failures = 0 WHERE id IN (SELECT account FROM owner)") > 0;
        });
    }

    private static string? FindOwner(BackendDatabase database) =>
        (string?)database.Row("SELECT id FROM accounts WHERE id IN (SELECT account FROM owner)")?[0];

    private static object[]? Find(BackendDatabase database, string hiddenName)
    {
        object[]? row = database.Row(
            "SELECT id, user_name, password, is_banned, failures, created, last_login FROM accounts WHERE user_name = @name",
            ("name", hiddenName)
        )
            ?? database.Row(
                """
                SELECT id, logins.user_name, logins.password, is_banned, failures, created, last_login
                FROM logins JOIN accounts ON id = account WHERE logins.user_name = @name
                """,
                ("name", hiddenName)
            );
        return row is null || IsValidRow(row) ? row : throw new InvalidDataException("The account is invalid");
    }

    private static bool IsLocked(object[] row) => (long)row[4] >= MaxFailures;

    private static bool IsHex(string text) => text.All(char.IsAsciiHexDigit);

    private long Now() => time.GetUtcNow().ToUnixTimeMilliseconds();

    private static string HashLogin(string userName) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(userName)));

    private static string HashPassword(string password)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(SaltSize);
        return $"{Convert.ToHexString(salt)}:{Convert.ToHexString(DeriveKey(password, salt))}";
    }

    private static bool Matches(string password, string locked)
    {
        string[] parts = locked.Split(':');
        return CryptographicOperations.FixedTimeEquals(
            DeriveKey(password, Convert.FromHexString(parts[0])),
            Convert.FromHexString(parts[1])
        );
    }

    private static byte[] DeriveKey(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, HashIterations, HashAlgorithmName.SHA256, KeySize);
}
