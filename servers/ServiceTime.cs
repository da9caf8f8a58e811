using Microsoft.Data.Sqlite;

namespace Zorvik.Servers;

/// <summary>
/// The machine's clock. With an empty battery it begins in 1970 or 2020, and nobody's season or pass may end by that: until it makes sense
/// again, the time goes on from when the machine's owner last played. One that only has the wrong year still tells how long he was away.
/// </summary>
internal sealed class ServiceTime : TimeProvider
{
    /// <summary>When this game was made: no clock before that can be right. It stands here since players build the game themselves.</summary>
    internal static readonly DateTimeOffset MinTime = new(2026, 12, 27, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Between two starts. Nobody was away for the years by which a wrong clock is moved.</summary>
    private static readonly TimeSpan _maxAbsence = TimeSpan.FromDays(1);

    private readonly TimeProvider _machine;
    private readonly BackendDatabase _database;
    private readonly DateTimeOffset _start;
    private readonly long _startStamp;

    public ServiceTime(TimeProvider machine, BackendDatabase database)
    {
        (_machine, _database, _start, _startStamp) = (machine, database, machine.GetUtcNow(), machine.GetTimestamp());
        if (_start >= MinTime) return;
        _start = Try(FindStart, MinTime);
        // A game that crashes has taken its time, too.
        StoreTime();
    }

    public override DateTimeOffset GetUtcNow() => _machine.GetUtcNow() is var now && now >= MinTime ? now : _start + _machine.GetElapsedTime(_startStamp);

    /// <summary>The next start may have to go on from here.</summary>
    public void StoreTime() => Try(() => _database.Transact(database =>
    {
        database.Run("DELETE FROM clock");
        return database.Run("INSERT INTO clock (machine, services) VALUES (@machine, @services)",
            ("machine", _machine.GetUtcNow().ToUnixTimeMilliseconds()), ("services", GetUtcNow().ToUnixTimeMilliseconds()));
    }), 0);

    private DateTimeOffset FindStart()
    {
        DateTimeOffset start = Accounts.FindOwnersLastLogin(_database) is { } last && last > MinTime ? last : MinTime;
        if (_database.Transact(static database => database.Row("SELECT machine, services FROM clock")) is not [long machine, long services]) return start;
        TimeSpan absence = _machine.GetUtcNow() - DateTimeOffset.FromUnixTimeMilliseconds(machine);
        DateTimeOffset noted = DateTimeOffset.FromUnixTimeMilliseconds(services) + TimeSpan.FromTicks(Math.Clamp(absence.Ticks, 0, _maxAbsence.Ticks));
        return noted > start ? noted : start;
    }

    private static T Try<T>(Func<T> work, T otherwise)
    {
        try
        {
            return work();
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // The first request meets the same, and tells it.
            return otherwise;
        }
    }
}
