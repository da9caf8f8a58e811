using System.Collections.Concurrent;
using System.Diagnostics;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Runs duels inside the game's own process. The game reaches them without a network.</summary>
internal sealed class LocalDuels(DuelService duels, SteppedTime time) : IDuelConnector
{
    private static readonly TimeSpan _tick = TimeSpan.FromMilliseconds(20);

    private bool _isOpen;

    public DuelService Service => duels;

    public IDuelLink Open() => new Link(duels);

    public void Step(double seconds)
    {
        if (_isOpen)
            return;
        // While no duel is running, follow the machine's clock again: it may have been corrected.
        if (duels.IsIdle)
            time.Release();
        else
            time.Step(seconds);
        duels.Tick();
    }

    /// <summary>Runs all duels in real time, so that players on other machines can take part.</summary>
    public async Task RunInRealTime(CancellationToken end)
    {
        _isOpen = true;
        time.Run();
        duels.Open();
        using var timer = new PeriodicTimer(_tick);
        while (await timer.WaitForNextTickAsync(end))
        {
            // Adopt the machine's time only between duels or after a suspension. A corrected clock would disturb a running duel.
            if (duels.IsIdle || time.WasSuspended)
                time.Run();
            duels.Tick();
        }
    }

    private sealed class Link(DuelService duels) : IDuelLink, IDuelConnection
    {
        private readonly ConcurrentQueue<(byte[] Packet, long Arrival)> _received = new();
        private byte[] _sent = new byte[256];
        private string _token = "";
        private volatile DuelLinkState _state;

        public DuelLinkState State => _state;

        bool IDuelConnection.IsOwn => true;

        public void Connect(string host, int port, string accessToken)
        {
            _token = accessToken;
            _state = duels.Join(accessToken, this) is null ? DuelLinkState.Broken : DuelLinkState.Ready;
        }

        public void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent)
        {
            if (_state != DuelLinkState.Ready)
                return;
            if (_sent.Length < packet.Length)
                _sent = new byte[packet.Length * 2];
            packet.CopyTo(_sent);
            duels.Receive(_token, this, _sent.AsMemory(0, packet.Length));
        }

        public bool TryReceive(out ReadOnlyMemory<byte> packet, out double secondsWaited)
        {
            bool hasCome = _received.TryDequeue(out (byte[] Packet, long Arrival) next);
            packet = next.Packet;
            secondsWaited = hasCome ? Stopwatch.GetElapsedTime(next.Arrival).TotalSeconds : 0.0;
            return hasCome;
        }

        public void Disconnect()
        {
            _state = DuelLinkState.Broken;
            duels.Leave(_token, this);
        }

        void IDuelConnection.Send(ReadOnlySpan<byte> packet, DeliveryIntent intent) =>
            _received.Enqueue((packet.ToArray(), Stopwatch.GetTimestamp()));

        void IDuelConnection.Close() => _state = DuelLinkState.Broken;
    }
}

/// <summary>The services' time. After the first step it only advances by steps, until <see cref="Release"/> or <see cref="Run"/> is called.</summary>
internal sealed class SteppedTime(TimeProvider services) : TimeProvider
{
    /// <summary>
    /// Suspensions up to this long are ignored, because games stay connected. If the services are silent for longer, games disconnect.
    /// </summary>
    private static readonly TimeSpan _maxSilence = TimeSpan.FromSeconds(5);

    private DateTimeOffset? _now;
    private volatile Start? _start;

    /// <summary>Whether this time is far behind the machine's clock, because the machine was suspended or its clock was set forward.</summary>
    public bool WasSuspended => services.GetUtcNow() - GetUtcNow() > _maxSilence;

    public void Step(double seconds) => _now = GetUtcNow().AddSeconds(seconds);

    public void Release() => _now = null;

    /// <summary>
    /// Lets the time run by itself, beginning with the machine's current time. Later changes of the machine's clock have no effect.
    /// </summary>
    public void Run()
    {
        _now = null;
        _start = new Start(services.GetUtcNow(), Stopwatch.GetTimestamp());
    }

    public override DateTimeOffset GetUtcNow() =>
        _now ?? (_start is { } start ? start.Time + Stopwatch.GetElapsedTime(start.Stamp) : services.GetUtcNow());

    private sealed record Start(DateTimeOffset Time, long Stamp);
}
