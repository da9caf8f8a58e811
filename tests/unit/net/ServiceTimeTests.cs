using Zorvik.Servers;

namespace Zorvik.Tests.Net;

/// <summary>The machine's clock may begin anew when its battery is empty.</summary>
public sealed class ServiceTimeTests : IDisposable
{
    private static readonly DateTimeOffset _lastEvening = ServiceTime.Earliest.AddDays(40);

    private readonly string _folder = Directory.CreateTempSubdirectory("kivo-time-").FullName;
    private readonly BackendDatabase _database;
    private readonly Machine _machine = new();

    public ServiceTimeTests() => _database = new BackendDatabase(Path.Combine(_folder, "backend.db"));

    [Theory]
    [InlineData(1970, true)]
    [InlineData(2020, true)]
    [InlineData(2020, false)]
    public void TimeGoesOnFromTheLastEveningUntilTheClockIsRight(int year, bool hasPlayed)
    {
        var accounts = new Accounts(_database, _machine);
        foreach ((string player, int days) in hasPlayed ? [("owner", 0), ("guest", 3)] : Array.Empty<(string, int)>())
        {
            _machine.Now = _lastEvening.AddDays(days);
            Assert.True(accounts.Register(player, "password", "{}", out string id));
            Assert.Null(accounts.SignIn(player, "password", out _));
            if (player == "owner") accounts.NoteOwner(id);
        }
        _machine.Now = new DateTimeOffset(year, 1, 1, 0, 0, 0, TimeSpan.Zero);
        var time = new ServiceTime(_machine, _database);
        DateTimeOffset start = hasPlayed ? _lastEvening : ServiceTime.Earliest;
        Assert.Equal(start, time.GetUtcNow());
        _machine.Pass(TimeSpan.FromHours(2));
        Assert.Equal(start.AddHours(2), time.GetUtcNow());

        _machine.Now = _lastEvening.AddDays(7);
        Assert.Equal(_machine.Now, time.GetUtcNow());
    }

    public void Dispose()
    {
        _database.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private sealed class Machine : TimeProvider
    {
        private long _ran;

        public DateTimeOffset Now { get; set; }

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public void Pass(TimeSpan duration) => (Now, _ran) = (Now + duration, _ran + duration.Ticks);

        public override DateTimeOffset GetUtcNow() => Now;

        public override long GetTimestamp() => _ran;
    }
}
