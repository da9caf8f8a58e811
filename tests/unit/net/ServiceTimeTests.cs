/*
 * Checks that ServiceTime gives a plausible time when the machine's clock is wrong, and that it
 * goes on from there after a restart. Machine replaces the system clock and its timestamps, and a
 * temporary database keeps what must outlast one ServiceTime. Creating another ServiceTime with
 * the same machine and database plays the part of starting the game again.
 */
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

/// <summary>Tests the time of the services when the machine's clock is wrong, for example after its battery was empty.</summary>
public sealed class ServiceTimeTests : IDisposable
{
    private static readonly DateTimeOffset _lastEvening = ServiceTime.MinTime.AddDays(40);

    private readonly string _folder = Directory.CreateTempSubdirectory("kivo-time-").FullName;
    private readonly BackendDatabase _database;
    private readonly Machine _machine = new();

    public ServiceTimeTests() => _database = new BackendDatabase(Path.Combine(_folder, "backend.db"));

    [Theory]
    [InlineData(1970, true)]
    [InlineData(2020, true)]
    [InlineData(2020, false)]
    public void ServiceTimeStartsAtTheLastSignInIfTheClockIsWrong(int year, bool hasPlayed)
    {
        var accounts = new Accounts(_database, _machine);
        foreach ((string player, int days) in hasPlayed ? [("owner", 0), ("guest", 3)] : Array.Empty<(string, int)>())
        {
            // The guest signs in three days after the owner, yet the expected start is the owner's
            // sign-in, so a guest must not move the time forward.
            _machine.Now = _lastEvening.AddDays(days);
            Assert.True(accounts.Register(player, "password", "{}", out string id));
            Assert.Null(accounts.SignIn(player, "password", out _));
            if (player == "owner")
                accounts.StoreOwner(id);
        }
        _machine.Now = new DateTimeOffset(year, 1, 1, 0, 0, 0, TimeSpan.Zero);
        var time = new ServiceTime(_machine, _database);
        DateTimeOffset start = hasPlayed ? _lastEvening : ServiceTime.MinTime;
        Assert.Equal(start, time.GetUtcNow());
        _machine.Pass(TimeSpan.FromHours(2));
        Assert.Equal(start.AddHours(2), time.GetUtcNow());

        // Only the clock is set here, no time passes. Once it shows a plausible later time, the
        // service follows it.
        _machine.Now = _lastEvening.AddDays(7);
        Assert.Equal(_machine.Now, time.GetUtcNow());
    }

    /// <summary>The machine's clock is set to a wrong year, but keeps running while the game is closed.</summary>
    [Fact]
    public void ServiceTimeAdvancesWhileTheGameIsClosedAndNeverGoesBack()
    {
        var wrong = new DateTimeOffset(2026, 1, 5, 20, 0, 0, TimeSpan.Zero);
        _machine.Now = wrong;
        DateTimeOffset expected = ServiceTime.MinTime;
        // Hours played, whether the game ended properly, the machine's time at the next start, and the hours that count in between.
        (double Played, bool IsNoted, DateTimeOffset Next, double Away)[] cases =
        [
            (2, true, wrong.AddHours(22), 20),
            (2, false, wrong.AddHours(28), 4),
            (0, false, wrong.AddHours(28), 0),
            (0, true, wrong.AddHours(28), 0),
            (3, true, wrong.AddYears(-6), 0),
            (3, true, wrong, 24),
            (1, true, _lastEvening, (_lastEvening - ServiceTime.MinTime).TotalHours - 59),
            (1, true, wrong, 0),
        ];
        // Case 2 starts at hour 22 of the wrong clock and isn't noted at its end; the next start
        // is at hour 28, so 2 played and 4 away hours still count. In case 6 the clock jumps ahead
        // by almost six years, but only 24 hours count. By case 7 the sum is 59 hours, which its
        // formula subtracts so that the time lands exactly on _lastEvening. A clock that jumps
        // back adds nothing.
        foreach ((double played, bool isNoted, DateTimeOffset next, double away) in cases)
        {
            var time = new ServiceTime(_machine, _database);
            Assert.Equal(expected, time.GetUtcNow());
            _machine.Pass(TimeSpan.FromHours(played));
            if (isNoted)
                time.StoreTime();
            _machine.Now = next;
            expected = expected.AddHours(played + away);
        }
        Assert.Equal(expected, new ServiceTime(_machine, _database).GetUtcNow());
    }

    public void Dispose()
    {
        // The database must be closed first, because an open file can keep the folder from being
        // deleted.
        _database.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private sealed class Machine : TimeProvider
    {
        /// <summary>
        /// Ticks that really passed. Pass moves both this and Now, while setting Now alone acts
        /// like someone changing the clock. TimestampFrequency must match the unit, or elapsed
        /// times would be converted wrongly.
        /// </summary>
        private long _ran;

        public DateTimeOffset Now { get; set; }

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public void Pass(TimeSpan duration)
        {
            Now += duration;
            _ran += duration.Ticks;
        }

        public override DateTimeOffset GetUtcNow() => Now;

        public override long GetTimestamp() => _ran;
    }
}
