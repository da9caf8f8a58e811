using Network;
using Zorvik.Network;

namespace Zorvik.Tests.Game;

public sealed class ClockTests : GameTest
{
    private static readonly DateTime Reference = new(2020, 7, 5, 13, 10, 0, DateTimeKind.Utc);

    private readonly TimeServer _server = new();
    private readonly ZorvikTime _clock;

    public ClockTests()
    {
        RequestHelper.Implementation = _server;
        _clock = new SceneObject("clock").AddComponent<ZorvikTime>();
    }

    [Fact]
    public void ClockContinuesFromTheServersTime()
    {
        Assert.Equal(DateTime.UtcNow, ZorvikTime.UtcNow, TimeSpan.FromSeconds(5));
        Assert.Equal(DateTime.UtcNow, ZorvikTime.Now, TimeSpan.FromSeconds(5));
        // On a machine whose local time is UTC, the times are equal in any case. Therefore check the kind too.
        Assert.Equal(DateTimeKind.Utc, ZorvikTime.Now.Kind);
        Assert.False(_clock.IsTimeValid);

        int heard = 0;
        _clock.TimeRefreshedEvent += () => heard++;
        _clock._InitializeReference(Reference);
        GameLoop.Step(12.3456);
        Assert.Equal(Reference.AddMilliseconds(12345), ZorvikTime.UtcNow);
        Assert.Equal(ZorvikTime.UtcNow, ZorvikTime.Now);
        // A new connection may set the clock from this value. It must be the game's time, because the machine's clock may be wrong.
        Assert.Equal(ZorvikTime.UtcNow, DataAsset.Create<ServerSettings>().ReferenceUtcTime);
        Assert.True(_clock.IsTimeValid && heard == 1 && ZorvikTime.UtcNowInFrame >= ZorvikTime.UtcNow);
    }

    [Fact]
    public void ClockKeepsMillisecondPrecisionAfterDays()
    {
        GameLoop.Step(400_000.0);
        _clock._InitializeReference(Reference);
        GameLoop.Step(0.0175);
        Assert.Equal(Reference.AddMilliseconds(17), ZorvikTime.UtcNow);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TimeSpentInTheBackgroundIsAddedToTheClockOnce(bool answersAtOnce)
    {
        AddNetwork();
        _clock.AllowServerTimeUpdate(true);
        _clock._InitializeReference(Reference);
        GameLoop.Step(50.0);
        GameLoop.SetPaused(true);
        Assert.False(_clock.IsTimeValid);
        GameLoop.Step(100.0);

        _server.Response = answersAtOnce ? Reference.AddSeconds(150) : null;
        GameLoop.SetPaused(false);
        Assert.Equal(1, _server.Requests);
        Assert.Equal(answersAtOnce, _clock.IsTimeValid);
        Assert.Equal(50f, ZorvikTime.RealtimeSinceStartupMinusPause, 1e-3f);
        Assert.Equal(Reference.AddSeconds(150), ZorvikTime.UtcNow, TimeSpan.FromSeconds(answersAtOnce ? 0.0 : 100.1));

        _server.Reply(true, Reference.AddSeconds(151));
        Assert.True(_clock.IsTimeValid);
        Assert.Equal(NetworkResult.Success, _clock.LastUpdateNetworkResult);
        Assert.Equal(Reference.AddSeconds(151), ZorvikTime.UtcNow);
        _server.Reply(false, default);
        Assert.Equal(NetworkResult.Failed, _clock.LastUpdateNetworkResult);
        Assert.Equal(Reference.AddSeconds(151), ZorvikTime.UtcNow);
    }

    [Fact]
    public void ClockRequestsNoTimeWhileUpdatesAreDisabled()
    {
        AddNetwork();
        Assert.False(_clock.UpdateServerTimeOperation().MoveNext());
        Assert.Equal(0, _server.Requests);
        _clock.AllowServerTimeUpdate(true);
        Assert.True(_clock.UpdateServerTimeOperation().MoveNext());
        Assert.Equal(1, _server.Requests);
    }

    /// <summary>
    /// After the machine was asleep, the game requests the server's time, but not during a duel. A failed request is repeated once.
    /// </summary>
    [Fact]
    public void ClockRequestsTheServersTimeAfterSleep()
    {
        AddNetwork();
        var system = new SystemTime { Now = Reference };
        _clock.SystemTime = system;
        int jumps = 0;
        _clock.TimeJumpedEvent += () => jumps++;
        _clock._InitializeReference(Reference);
        _clock.AllowServerTimeUpdate(true);
        Pass(90);
        Assert.Equal((0, 0), (_server.Requests, jumps));

        _clock.AllowServerTimeUpdate(false);
        system.Now += TimeSpan.FromHours(9);
        Pass(5);
        Assert.Equal(0, _server.Requests);
        _clock.AllowServerTimeUpdate(true);
        Pass(2);
        Assert.Equal(1, _server.Requests);
        _server.Reply(false, default);
        Pass(2);
        Assert.Equal((2, 0), (_server.Requests, jumps));
        _server.Reply(true, system.Now.UtcDateTime);
        Assert.Equal((system.Now.UtcDateTime, 1), (ZorvikTime.UtcNow, jumps));

        // The player has set the clock back.
        system.Now -= TimeSpan.FromHours(3);
        Pass(2);
        for (int i = 0; i < 3; i++)
        {
            _server.Reply(false, default);
            Pass(2);
        }
        Assert.Equal((4, 1), (_server.Requests, jumps));

        void Pass(int seconds)
        {
            for (int i = 0; i < seconds; i++)
            {
                system.Now += TimeSpan.FromSeconds(1);
                GameLoop.Step(1.0);
            }
        }
    }

    [Theory]
    [InlineData(-1f, 100_000.0, false)]
    [InlineData(30f, 1800.0, false)]
    [InlineData(30f, 1800.1, true)]
    public void SessionExpiresAfterALongPause(float minutes, double seconds, bool expires)
    {
        var settings = DataAsset.Create<ServerSettings>();
        settings.SessionExpirationTimeInMinutes = minutes;
        // Only the manager's settings matter here.
        var holder = new SceneObject("game");
        holder.SetActive(false);
        GameManager game = holder.AddComponent<GameManager>();
        game.ServerSettings = settings;
        holder.SetActive(true);
        game.Enabled = false;
        game._gameContexts.Clear();
        _clock._enableBackTaskDurationCheck = true;
        var warnings = new List<string>();
        Log.LineHandler remember = (message, _, level) => warnings.AddRange(level is LogLevel.Warning ? [message] : []);
        Log.Written += remember;

        GameLoop.SetPaused(true);
        GameLoop.Step(seconds);
        GameLoop.SetPaused(false);
        Log.Written -= remember;
        Assert.Equal(
            expires,
            warnings.Exists(static line => line.Contains("Pause time (1800.10) is over allowed value (1800.00) : raising error"))
        );
    }

    private static void AddNetwork() => new SceneObject("network").AddComponent<Network>();

    private sealed class Network : INetworkManager
    {
        public override string RootServerApiUrl => "";

        public override string GetCurrentServerName() => "";

        protected override void CreateServices() { }

        protected override void CreateErrorHandler() { }

        protected override void CreateHttpClient() { }
    }

    private sealed class SystemTime : TimeProvider
    {
        public DateTimeOffset Now { get; set; }

        public override DateTimeOffset GetUtcNow() => Now;
    }

    private sealed class TimeServer() : ForwardingRequestHelper(null!), IRequestHelper
    {
        private Action<bool, DateTime>? _callback;

        public int Requests { get; private set; }

        /// <summary>The response to each request. If it is null, the test sends the response later.</summary>
        public DateTime? Response { get; set; }

        public void Reply(bool isSuccess, DateTime time) => _callback!(isSuccess, time);

        void IRequestHelper.PerformGetServerTime(Action<bool, DateTime>? callback)
        {
            Requests++;
            _callback = callback;
            if (Response is { } time)
                Reply(true, time);
        }
    }
}
