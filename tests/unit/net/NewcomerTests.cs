/*
 * Checks the limits on registrations and open connections, the deletion of unused accounts, and
 * the outcome of two sign-ins that race each other. A clock set by hand replaces the system time,
 * so hours or days pass by assigning one property. xUnit creates an instance for each test case,
 * so each case has its own clock and temporary folder, and Dispose removes the folder afterwards.
 */
using System.Net;
using Microsoft.AspNetCore.Connections;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

/// <summary>Tests the registration and deletion of accounts, and simultaneous sign-ins.</summary>
public sealed class NewcomerTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("kivo-newcomers-").FullName;
    private readonly Clock _clock = new();

    /// <summary>
    /// Dates and timestamps both derive from Passed, so code that reads the date and code that
    /// measures intervals see the same time. The frequency must equal the ticks per second, because
    /// GetTimestamp returns plain ticks.
    /// </summary>
    private sealed class Clock : TimeProvider
    {
        public TimeSpan Passed { get; set; }

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddYears(50) + Passed;

        public override long GetTimestamp() => Passed.Ticks;
    }

    [Fact]
    public void RegistrationsFromOneIpAddressAreLimitedPerHour()
    {
        var newcomers = new RegistrationLimit(_clock);
        // The range leaves the exact limit open: any allowance from 50 to 100 passes.
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => MayCome("10.0.0.7")), 50, 100);
        // The addresses run from ::0 to ::3e7 and differ only in the last 64 bits. They must share
        // one allowance, or a single network could register without end.
        Assert.InRange(Enumerable.Range(0, 1000).Count(i => MayCome($"2001:db8:1:2::{i:x}")), 50, 100);
        Assert.False(MayCome("::ffff:10.0.0.7"));
        Assert.True(MayCome("10.0.0.8") && MayCome("::ffff:10.0.0.9") && MayCome("2001:db8:1:3::1"));
        _clock.Passed = TimeSpan.FromHours(1);
        Assert.True(MayCome("10.0.0.7"));

        bool MayCome(string address) => newcomers.TryRegister(IPAddress.Parse(address));
    }

    /// <summary>
    /// The 200 IPv4 addresses count separately, so each gets its connection. The IPv6 addresses
    /// share one 64-bit prefix and stop at the limit for a network.
    /// </summary>
    [Theory]
    [InlineData("10.0.0.{0}", 200)]
    [InlineData("2001:db8:1:2::{0}", RequestLimits.MaxConnectionsPerNetwork)]
    public void OpenConnectionsAreLimitedForEachNetwork(string addresses, int most)
    {
        var limit = new ConnectionLimit();
        int open = 0;
        for (int i = 1; i <= 200; i++)
        {
            var connection = new DefaultConnectionContext
            {
                RemoteEndPoint = new IPEndPoint(IPAddress.Parse(string.Format(addresses, i)), 1),
            };
            // The inner handler never finishes, so admitted connections stay open and keep
            // counting. Awaiting the result would hang the test.
            _ = limit.HandleConnection(connection, _ =>
            {
                open++;
                return Task.Delay(Timeout.Infinite);
            });
        }
        Assert.Equal(most, open);
    }

    [Fact]
    public void OnlyOldUnusedAccountsAreDeleted()
    {
        using var database = new BackendDatabase(Path.Combine(_folder, "backend.db"));
        var accounts = new Accounts(database, _clock);
        foreach (string name in new[] { "player", "nobody" })
            Assert.True(accounts.Register(name, name, "{}", out _));
        Assert.Null(accounts.SignIn("player", "player", out _));
        // "player" has signed in once and "nobody" never has. "new" is registered after the jump,
        // so it is unused but too young to be deleted.
        _clock.Passed = TimeSpan.FromDays(400);
        Assert.True(accounts.Register("new", "new", "{}", out _));
        accounts.DeleteUnused();
        Assert.Equal(
            [null, BackendProtocol.Unrecognised, null],
            ((string[])["player", "nobody", "new"]).Select(name => accounts.SignIn(name, name, out _))
        );
    }

    /// <summary>The services may handle two sign-ins of one game at the same time. Messages must reach the later session.</summary>
    [Fact]
    public void LaterOfTwoSimultaneousSignInsKeepsItsSession()
    {
        var account = new Account("player", 0, 0);
        for (int i = 0; i < 2_000; i++)
        {
            var sessions = new Sessions();
            // The barrier releases both threads together, so over 2,000 rounds either call to Open
            // can come first. Turn 2 must win in both orders.
            using var start = new Barrier(2);
            var former = Task.Run(() => Open(1));
            Session later = Open(2);
            former.Wait(TestContext.Current.CancellationToken);
            // Only the increase is compared, because the signal may already have a count from
            // opening the session.
            int before = later.MessageSignal.CurrentCount;
            sessions.SignalMessages(account.Id);
            Assert.Equal((false, before + 1), (later.IsEnded, later.MessageSignal.CurrentCount));

            Session Open(int turn)
            {
                start.SignalAndWait();
                return sessions.Open(account, "game", turn);
            }
        }
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
