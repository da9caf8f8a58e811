using Microsoft.Data.Sqlite;

namespace Zorvik.Servers;

/// <summary>The machine's clock. If this clock shows an impossible time, the services continue from the last known time.</summary>
internal sealed class ServiceTime : TimeProvider
{
    /// <summary>The release date. An earlier time on the machine's clock must be wrong.</summary>
    internal static readonly DateTimeOffset MinTime = new(2026, 12, 27, 0, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// If the machine's clock is wrong, the services' time advances by at most this much while the game is closed. A clock that has advanced further
    /// was probably changed.
    /// </summary>
    private static readonly TimeSpan _maxAbsence = TimeSpan.FromDays(1);

    private readonly TimeProvider _machine;
    private readonly BackendDatabase _database;
    private readonly DateTimeOffset _start;
    private readonly long _startStamp;

    public ServiceTime(TimeProvider machine, BackendDatabase database)
    {
        _machine = machine;
        _database = database;
        _start = machine.GetUtcNow();
        _startStamp = machine.GetTimestamp();
        if (_start >= MinTime)
            return;
        _start = Try(FindStart, MinTime);
        // Store the time now, in case the game crashes.
        StoreTime();
    }

    public override DateTimeOffset GetUtcNow() =>
        _machine.GetUtcNow() is var now && now >= MinTime ? now : _start + _machine.GetElapsedTime(_startStamp);

    /// <summary>Stores the current time, in case the clock is wrong at the next start.</summary>
    public void StoreTime() =>
        Try(
            () =>
                _database.Transact(database =>
                {
                    database.Run("DELETE FROM clock");
                    return database.Run(
                        "INSERT INTO clock (machine, services) VALUES (@machine, @services)",
                        ("machine", _machine.GetUtcNow().ToUnixTimeMilliseconds()),
                        ("services", GetUtcNow().ToUnixTimeMilliseconds())
                    );
                }),
            0
        );

    private DateTimeOffset FindStart()
    {
        DateTimeOffset start = Accounts.FindOwnersLastLogin(_database) is { } last && last > MinTime ? last : MinTime;
        if (_database.Transact(static database => database.Row("SELECT machine, services FROM clock")) is not [long machine, long services])
            return start;
        TimeSpan absence = _machine.GetUtcNow() - DateTimeOffset.FromUnixTimeMilliseconds(machine);
        DateTimeOffset noted =
            DateTimeOffset.FromUnixTimeMilliseconds(services) + TimeSpan.FromTicks(Math.Clamp(absence.Ticks, 0, _maxAbsence.Ticks));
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
            // Requests that use the database fail in the same way, and report the error.
            return otherwise;
        }
    }
}
