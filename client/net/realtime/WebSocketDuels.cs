using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.WebSockets;

namespace Zorvik.Network;

/// <summary>The way to duels on another machine.</summary>
public sealed class WebSocketDuels(ServerInvitation server) : IDuelGate
{
    public IDuelLink Open() => new Link(server);

    /// <summary>Time passes there by itself.</summary>
    public void Step(double seconds)
    {
    }

    private sealed class Link(ServerInvitation server) : IDuelLink
    {
        private readonly ConcurrentQueue<(byte[] Packet, long Arrival)> _received = new();
        private readonly CancellationTokenSource _end = new();
        private volatile PacketSocket? _socket;
        private volatile DuelLinkState _state;

        public DuelLinkState State => _state;

        /// <param name="host">Not asked for: the duel is where the player's account is.</param>
        public void Connect(string host, int port, string accessToken) => Task.Run(() => Stay(accessToken));

        public void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent) => _socket?.Send(packet, intent);

        public bool TryReceive(out ReadOnlyMemory<byte> packet, out double secondsWaited)
        {
            bool hasCome = _received.TryDequeue(out (byte[] Packet, long Arrival) next);
            (packet, secondsWaited) = (next.Packet, hasCome ? Stopwatch.GetElapsedTime(next.Arrival).TotalSeconds : 0.0);
            return hasCome;
        }

        public void Disconnect()
        {
            _socket?.Close();
            // What was said last still goes out.
            _end.CancelAfter(TimeSpan.FromSeconds(1));
        }

        private async Task Stay(string accessToken)
        {
            try
            {
                using var socket = new ClientWebSocket();
                socket.Options.SetRequestHeader(PacketSocket.TokenHeader, accessToken);
                socket.Options.RemoteCertificateValidationCallback = (_, certificate, _, _) => server.IsMeant(certificate);
                socket.Options.KeepAliveInterval = socket.Options.KeepAliveTimeout = PacketSocket.Patience / 2;
                await socket.ConnectAsync(new Uri($"wss://{server.Host}:{server.Port}{PacketSocket.Path}"), _end.Token);
                _socket = new PacketSocket(socket, packet => _received.Enqueue((packet, Stopwatch.GetTimestamp())));
                _state = DuelLinkState.Ready;
                await _socket.Run(_end.Token);
            }
            catch (Exception error) when (error is WebSocketException or IOException or OperationCanceledException)
            {
                // Whoever waits for the duel is told by the state.
            }
            finally
            {
                _state = DuelLinkState.Broken;
            }
        }
    }
}
