namespace Zorvik.Network;

/// <summary>
/// Stores the last reliable packets that were sent, so that lost ones can be sent again when a broken connection is restored. Ignores unreliable
/// packets.
/// </summary>
public sealed class ResendBuffer
{
    /// <summary>Maximum number of stored packets: far more than are ever in transit.</summary>
    private const int MaxStored = 4096;

    private readonly Queue<byte[]> _sent = new();
    private int _sentCount;

    /// <summary>The number of packets received from the other end.</summary>
    public int ReceivedCount { get; private set; }

    public void AddSent(ReadOnlySpan<byte> packet)
    {
        if (!RTPacket.IsReliable(packet))
            return;
        if (_sent.Count == MaxStored)
            _sent.Dequeue();
        _sent.Enqueue(packet.ToArray());
        _sentCount++;
    }

    public void AddReceived(ReadOnlySpan<byte> packet)
    {
        if (RTPacket.IsReliable(packet))
            ReceivedCount++;
    }

    /// <param name="received">The number of packets that the other end has received.</param>
    /// <returns>Null if the number is impossible, or the packets are no longer stored.</returns>
    public IEnumerable<byte[]>? GetMissedPackets(int received)
    {
        int missed = _sentCount - received;
        return received >= 0 && missed >= 0 && missed <= _sent.Count ? _sent.Skip(_sent.Count - missed) : null;
    }
}
