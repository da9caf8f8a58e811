using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>The duels of services inside the game's own process: packets go from hand to hand, and time is the game's.</summary>
internal sealed class LocalDuels(DuelService duels, SteppedTime time) : IDuelGate
{
    public IDuelLink Open() => new Link(duels);

    public void Step(double seconds)
    {
        time.Step(seconds);
        duels.Tick();
    }

    private sealed class Link(DuelService duels) : IDuelLink, IDuelConnection
    {
        private readonly Queue<byte[]> _received = new();
        private byte[] _sent = new byte[256];
        private string _token = "";

        public DuelLinkState State { get; private set; }

        public void Connect(string host, int port, string accessToken)
        {
            _token = accessToken;
            State = duels.Join(accessToken, this) ? DuelLinkState.Ready : DuelLinkState.Broken;
        }

        public void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent)
        {
            if (State != DuelLinkState.Ready) return;
            if (_sent.Length < packet.Length) _sent = new byte[packet.Length * 2];
            packet.CopyTo(_sent);
            duels.Receive(_token, this, _sent.AsMemory(0, packet.Length));
        }

        public bool TryReceive(out ReadOnlyMemory<byte> packet, out double secondsWaited)
        {
            secondsWaited = 0.0;
            bool hasCome = _received.TryDequeue(out byte[]? next);
            packet = next;
            return hasCome;
        }

        public void Disconnect()
        {
            State = DuelLinkState.Broken;
            duels.Leave(_token, this);
        }

        void IDuelConnection.Send(ReadOnlySpan<byte> packet, DeliveryIntent intent) => _received.Enqueue(packet.ToArray());

        void IDuelConnection.Close() => State = DuelLinkState.Broken;
    }
}

/// <summary>Universal time that somebody else moves on, once the first step was made.</summary>
internal sealed class SteppedTime : TimeProvider
{
    private DateTimeOffset? _now;

    public void Step(double seconds) => _now = GetUtcNow().AddSeconds(seconds);

    public override DateTimeOffset GetUtcNow() => _now ?? System.GetUtcNow();
}
