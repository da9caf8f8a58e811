namespace Zorvik.Network;

/// <summary>
/// What one end of a duel's line remembers, so that a broken line can be made anew: each end says how many packets it has had, and then gets those
/// that it has missed, once and in their order. Only packets that must arrive count.
/// </summary>
public sealed class ResendBuffer
{
    /// <summary>Far more than are ever on their way.</summary>
    private const int MaxStored = 4096;

    private readonly Queue<byte[]> _sent = new();
    private int _sentCount;

    /// <summary>How many packets have come from the other end.</summary>
    public int ReceivedCount { get; private set; }

    public void AddSent(ReadOnlySpan<byte> packet)
    {
        if (!RTPacket.IsReliable(packet)) return;
        if (_sent.Count == MaxStored) _sent.Dequeue();
        _sent.Enqueue(packet.ToArray());
        _sentCount++;
    }

    public void AddReceived(ReadOnlySpan<byte> packet)
    {
        if (RTPacket.IsReliable(packet)) ReceivedCount++;
    }

    /// <param name="received">How many packets the other end has had.</param>
    /// <returns>Null when that can't be, or was too long ago.</returns>
    public IEnumerable<byte[]>? GetMissedPackets(int received)
    {
        int missed = _sentCount - received;
        return received >= 0 && missed >= 0 && missed <= _sent.Count ? _sent.Skip(_sent.Count - missed) : null;
    }
}
