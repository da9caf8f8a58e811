using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Net.WebSockets;

namespace Zorvik.Network;

/// <summary>Connects to duels on another machine.</summary>
public sealed class WebSocketDuels(ServerInvitation server) : IDuelConnector
{
    public IDuelLink Open() => new Link(server);

    /// <summary>Does nothing, because the other machine updates its duels itself.</summary>
    public void Step(double seconds) { }

    private sealed class Link(ServerInvitation server) : IDuelLink
    {
        private static readonly TimeSpan _nextTry = TimeSpan.FromSeconds(0.1);

        private readonly ConcurrentQueue<(byte[] Packet, long Arrival)> _received = new();
        private readonly CancellationTokenSource _leaveSource = new();
        private readonly CancellationTokenSource _end = new();
        private readonly Lock _lock = new();
        private readonly ResendBuffer _resendBuffer = new();
        private volatile PacketSocket? _socket;
        private volatile DuelLinkState _state;

        public DuelLinkState State => _state;

        /// <param name="host">Ignored, like the port: the duels always run on the machine of the invitation.</param>
        public void Connect(string host, int port, string accessToken) => Task.Run(() => RunConnection(accessToken));

        public void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent)
        {
            lock (_lock)
            {
                _resendBuffer.AddSent(packet);
                _socket?.Send(packet, intent);
            }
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
            // Stops attempts to reconnect, but leaves a second for sending the queued packets.
            _ = _leaveSource.CancelAsync();
            _socket?.Close();
            _end.CancelAfter(TimeSpan.FromSeconds(1));
        }

        /// <summary>Keeps the connection open, and reconnects if it breaks. The duel keeps the player's seat for a while.</summary>
        private async Task RunConnection(string accessToken)
        {
            try
            {
                while (true)
                {
                    using ClientWebSocket socket = await ConnectSocket(accessToken);
                    int? received = ReadReceived(socket);
                    bool isBroken = await OpenPacketSocket(received ?? 0).Run(socket, _end.Token);
                    // An older host doesn't send the number of received packets, and doesn't let players reconnect.
                    if (!isBroken || received is null)
                        return;
                    _state = DuelLinkState.Connecting;
                }
            }
            catch (Exception error) when (error is WebSocketException or IOException or OperationCanceledException)
            {
                // The state becomes Broken, so callers notice that there is no connection.
            }
            finally
            {
                _state = DuelLinkState.Broken;
            }
        }

        /// <summary>
        /// Opens the connection. Joining is tried only once. Reconnecting is repeated until a time-out, unless the duel refuses it.
        /// </summary>
        private async Task<ClientWebSocket> ConnectSocket(string accessToken)
        {
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(_leaveSource.Token);
            patience.CancelAfter(PacketSocket.ReceiveTimeout);
            while (true)
            {
                var socket = new ClientWebSocket();
                socket.Options.SetRequestHeader(PacketSocket.TokenHeader, accessToken);
                socket.Options.SetRequestHeader(
                    PacketSocket.ReceivedHeader,
                    _resendBuffer.ReceivedCount.ToString(CultureInfo.InvariantCulture)
                );
                socket.Options.CollectHttpResponseDetails = true;
                socket.Options.RemoteCertificateValidationCallback = (_, certificate, _, _) => server.Matches(certificate);
                socket.Options.KeepAliveInterval = socket.Options.KeepAliveTimeout = PacketSocket.ReceiveTimeout / 2;
                try
                {
                    await socket.ConnectAsync(new Uri($"wss://{server.Host}:{server.Port}{PacketSocket.Path}"), patience.Token);
                    return socket;
                }
                catch (WebSocketException) when (_socket is not null && socket.HttpStatusCode == 0)
                {
                    await Task.Delay(_nextTry, patience.Token);
                }
            }
        }

        private static int? ReadReceived(ClientWebSocket socket)
        {
            if (socket.HttpResponseHeaders is not { } headers)
                return null;
            if (!headers.TryGetValue(PacketSocket.ReceivedHeader, out IEnumerable<string>? values))
                return null;
            return int.TryParse(values.First(), CultureInfo.InvariantCulture, out int received) ? received : null;
        }

        /// <param name="received">How many packets the duel has received from this game. The missing packets are sent first.</param>
        private PacketSocket OpenPacketSocket(int received)
        {
            var entered = new PacketSocket(packet =>
            {
                _resendBuffer.AddReceived(packet);
                _received.Enqueue((packet, Stopwatch.GetTimestamp()));
            });
            lock (_lock)
            {
                IEnumerable<byte[]> missed = _resendBuffer.GetMissedPackets(received)
                    ?? throw new IOException("The duel needs packets that aren't stored any more");
                foreach (byte[] packet in missed)
                    entered.Send(packet, DeliveryIntent.RELIABLE);
                _socket = entered;
            }
            _state = DuelLinkState.Ready;
            return entered;
        }
    }
}
