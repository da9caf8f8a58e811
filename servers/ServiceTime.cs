using Microsoft.Data.Sqlite;

namespace Zorvik.Servers;

/// <summary>
/// The machine's clock. With an empty battery it begins in 1970 or 2020, and nobody's season or pass may end by that: until it makes sense
/// again, the time goes on from when the machine's owner last signed in.
/// </summary>
internal sealed class ServiceTime : TimeProvider
{
    /// <summary>When this game was made: no clock before that can be right. It stands here since players build the game themselves.</summary>
    internal static readonly DateTimeOffset Earliest = new(2026, 12, 27, 0, 0, 0, TimeSpan.Zero);

    private readonly TimeProvider _machine;
    private readonly DateTimeOffset _start;
    private readonly long _startStamp;

    public ServiceTime(TimeProvider machine, BackendDatabase database)
    {
        (_machine, _start, _startStamp) = (machine, machine.GetUtcNow(), machine.GetTimestamp());
        if (_start >= Earliest) return;
        _start = Earliest;
        try
        {
            if (Accounts.FindOwnersLastLogin(database) is { } last && last > Earliest) _start = last;
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // The first request meets the same, and tells it.
        }
    }

    public override DateTimeOffset GetUtcNow() => _machine.GetUtcNow() is var now && now >= Earliest ? now : _start + _machine.GetElapsedTime(_startStamp);
}
