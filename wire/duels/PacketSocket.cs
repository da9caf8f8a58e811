using System.Buffers;
using System.Net.WebSockets;
using System.Threading.Channels;

namespace Zorvik.Network;

/// <summary>Sends and receives a duel's packets over a WebSocket. Each packet is one message.</summary>
public sealed class PacketSocket(Action<byte[]> onPacket)
{
    /// <summary>The path of the duels below the services' address.</summary>
    public const string Path = "/duels";

    /// <summary>The header that identifies the duel and the player.</summary>
    public const string TokenHeader = "X-Access-Token";

    /// <summary>
    /// The header in which the game and the duel's host tell each other how many reliable packets they have received so far. Older versions don't
    /// send it.
    /// </summary>
    public const string ReceivedHeader = "X-Received";

    /// <summary>
    /// A game gives up a connection that is silent for this long. The services may take twice as long to notice that a connection is dead.
    /// </summary>
    public static readonly TimeSpan ReceiveTimeout = TimeSpan.FromSeconds(5);

    /// <summary>Maximum size of a packet. Profiles are the longest.</summary>
    private const int MaxPacketBytes = 256 * 1024;

    /// <summary>While this many packets are queued, new unreliable packets are dropped, because they would arrive too late.</summary>
    private const int MaxQueuedPackets = 32;

    // Maximum size of the queue in bytes, including an overhead for each packet. Players who exceed it are disconnected.
    private const int MaxQueuedBytes = 4 * 1024 * 1024;
    private const int PacketOverhead = 64;

    private readonly CancellationTokenSource _closeSource = new();
    private int _queuedBytes;

    private readonly Channel<(byte[] Bytes, int Length)> _outgoing = Channel.CreateUnbounded<(byte[], int)>();

    public void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent)
    {
        if (intent != DeliveryIntent.RELIABLE && _outgoing.Reader.Count >= MaxQueuedPackets)
            return;
        if (Volatile.Read(ref _queuedBytes) > MaxQueuedBytes)
        {
            _outgoing.Writer.TryComplete();
            _ = _closeSource.CancelAsync();
            return;
        }
        byte[] copy = ArrayPool<byte>.Shared.Rent(packet.Length);
        packet.CopyTo(copy);
        if (_outgoing.Writer.TryWrite((copy, packet.Length)))
            Interlocked.Add(ref _queuedBytes, packet.Length + PacketOverhead);
        else
            ArrayPool<byte>.Shared.Return(copy);
    }

    /// <summary>Closes the connection once everything has been sent.</summary>
    public void Close() => _outgoing.Writer.TryComplete();

    /// <summary>Sends and receives packets until the connection ends. Packets that were queued before this call are sent first.</summary>
    /// <returns>Whether the connection has broken.</returns>
    public async Task<bool> Run(WebSocket socket, CancellationToken abort)
    {
        bool isBroken = false;
        using var end = CancellationTokenSource.CreateLinkedTokenSource(abort, _closeSource.Token);
        Task sending = SendAll(socket, end.Token);
        try
        {
            await ReceiveAll(socket, end.Token);
        }
        catch (Exception error) when (error is WebSocketException or IOException or OperationCanceledException)
        {
            isBroken = !abort.IsCancellationRequested;
        }
        Close();
        end.CancelAfter(TimeSpan.FromSeconds(1));
        await sending.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        return isBroken;
    }

    private async Task SendAll(WebSocket socket, CancellationToken abort)
    {
        await foreach ((byte[] bytes, int length) in _outgoing.Reader.ReadAllAsync(abort))
        {
            await socket.SendAsync(bytes.AsMemory(0, length), WebSocketMessageType.Binary, endOfMessage: true, abort);
            Interlocked.Add(ref _queuedBytes, -length - PacketOverhead);
            ArrayPool<byte>.Shared.Return(bytes);
        }
        await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, abort);
    }

    private async Task ReceiveAll(WebSocket socket, CancellationToken abort)
    {
        byte[] buffer = new byte[1024];
        int length = 0;
        while (true)
        {
            ValueWebSocketReceiveResult part = await socket.ReceiveAsync(buffer.AsMemory(length), abort);
            if (part.MessageType == WebSocketMessageType.Close)
                return;
            length += part.Count;
            if (part.EndOfMessage)
            {
                onPacket(buffer.AsSpan(0, length).ToArray());
                length = 0;
            }
            else if (length == buffer.Length)
            {
                if (length >= MaxPacketBytes)
                    throw new IOException("A packet is too long");
                Array.Resize(ref buffer, length * 2);
            }
        }
    }
}
