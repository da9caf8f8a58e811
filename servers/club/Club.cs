using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <param name="Picture">A PNG file; empty without one.</param>
internal sealed record ClubMember(string Id, string Name, byte[] Picture)
{
    private static readonly byte[] _png = [0x89, (byte)'P', (byte)'N', (byte)'G'];

    /// <summary>Returns whether the file can be a member's picture.</summary>
    public static bool IsValidPicture(byte[] file) => file.Length <= ClubProtocol.MaxPictureBytes && file.AsSpan().StartsWith(_png);
}

/// <summary>The club for players of these services. All members are friends of each other.</summary>
internal sealed class Club(BackendDatabase database, IdentityRules rules, TimeProvider time)
{
    private const int HashIterations = 100_000;
    private const int KeySize = 32;
    private const int IdSize = 12;
    private const int TokenStart = 4 * IdSize;

    /// <summary>
    /// The links under this network name store which account each member belongs to. Unlike the links under <see cref="LinkEvents.ClubNetwork"/>,
    /// they stay when the player leaves the club. If the player returns as a new member, the former member is deleted.
    /// </summary>
    private const string HoldersNetwork = "club";

    private static readonly byte[] _salt = "Kivo Racing's club"u8.ToArray();

    /// <summary>Signs the members' tokens. The key is new after each start of the services, so all games sign in again.</summary>
    private readonly byte[] _key = RandomNumberGenerator.GetBytes(KeySize);

    /// <summary>
    /// The names and pictures that members reported at their last sign-in. They aren't stored until the player uses the member's account, because a
    /// player can sign in to the club while using another account.
    /// </summary>
    private readonly ConcurrentDictionary<string, (string Token, ClubMember Member)> _reportedMembers = new();

    /// <summary>Returns whether a row of the database's table of members is valid.</summary>
    internal static bool IsValidRow(object[] row) =>
        row is [string { Length: 2 * IdSize }, string { Length: 2 * KeySize }, string { Length: > 0 }, string picture, long]
        && IsBase64(picture);

    /// <summary>
    /// Signs a member in, or creates a new member. Returns a token, or null for an unknown code. Slow on purpose, because codes are short.
    /// </summary>
    /// <param name="account">The account of the player who signs in.</param>
    public string? SignIn(string code, bool isNew, string name, byte[] picture, string account)
    {
        string hidden = HashClubCode(code);
        string? id = database.Transact(database =>
        {
            if (database.Row("SELECT id FROM members WHERE code = @code", ("code", hidden)) is [string existing])
                return existing;
            if (!isNew)
                return null;
            string id = MakeId();
            database.Run("INSERT INTO members (id, code, name) VALUES (@id, @code, @name)", ("id", id), ("code", hidden), ("name", "-"));
            Write(new ClubMember(id, CleanName(name, id), picture), account);
            return id;
        });
        if (id is null)
            return null;
        string token = Sign(id + MakeId());
        _reportedMembers[id] = (token, new ClubMember(id, CleanName(name, id), picture));
        return token;
    }

    /// <summary>Returns the member to whom a token belongs, or null if it is invalid.</summary>
    public string? FindMember(string token) =>
        token.Length > TokenStart
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(token), Encoding.UTF8.GetBytes(Sign(token[..TokenStart])))
            ? token[..(2 * IdSize)]
            : null;

    /// <summary>Stores the name and picture that the member reported when they signed in with this token.</summary>
    /// <param name="account">The account that the player uses.</param>
    public void UpdateMember(string token, string account)
    {
        if (
            FindMember(token) is not { } id
            || !_reportedMembers.TryGetValue(id, out (string Token, ClubMember Member) report)
            || report.Token != token
        )
            return;
        Write(report.Member, account);
        _reportedMembers.TryRemove(KeyValuePair.Create(id, report));
    }

    public ClubMember? Find(string id) =>
        database.Transact(database =>
            database.Row("SELECT name, picture FROM members WHERE id = @id", ("id", id)) is [string name, string picture]
                ? new ClubMember(id, name, Convert.FromBase64String(picture))
                : null
        );

    /// <summary>Returns the other members who haven't left the club, the most recently seen first.</summary>
    public List<(string Id, string Name)> FindOtherMembers(string member, int most) =>
        database.Transact(database =>
            database
                .Rows(
                    "SELECT id, name FROM members WHERE id <> @id AND id IN (SELECT member FROM links WHERE network = @network) ORDER BY seen DESC LIMIT @most",
                    ("id", member),
                    ("network", LinkEvents.ClubNetwork),
                    ("most", most)
                )
                .ConvertAll(static row => ((string)row[0], (string)row[1]))
        );

    private static string MakeId() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(IdSize));

    private static string HashClubCode(string code) =>
        Convert.ToHexString(Rfc2898DeriveBytes.Pbkdf2(code, _salt, HashIterations, HashAlgorithmName.SHA256, KeySize));

    private static bool IsBase64(string text) => Convert.TryFromBase64String(text, new byte[text.Length], out _);

    private string Sign(string text) => $"{text}{Convert.ToHexStringLower(HMACSHA256.HashData(_key, Encoding.UTF8.GetBytes(text)))}";

    private void Write(ClubMember member, string account)
    {
        database.Run(
            "UPDATE members SET name = @name, picture = @picture, seen = @now WHERE id = @id",
            ("name", member.Name),
            ("picture", Convert.ToBase64String(member.Picture)),
            ("now", time.GetUtcNow().ToUnixTimeMilliseconds()),
            ("id", member.Id)
        );
        // An account can't have two members, or its friends would see it twice.
        var links = new Links(database);
        string former = links.FindMember(HoldersNetwork, account);
        links.Set(HoldersNetwork, member.Id, account);
        if (former.Length == 0 || former == member.Id)
            return;
        database.Run("DELETE FROM members WHERE id = @id", ("id", former));
        _reportedMembers.TryRemove(former, out _);
    }

    /// <summary>Applies the rules for nicknames, because others read the name.</summary>
    private string CleanName(string name, string id)
    {
        name = PlayerNameFilter.Clean(name).Trim();
        return name.Length <= ClubProtocol.MaxNameLength && rules.AllowsNickname(name.ToUpperInvariant()) ? name : $"Driver {id[..4]}";
    }
}
