using Zorvik.Network;

namespace Zorvik.Vehicle;

/// <summary>Reports that a packet of a player wasn't received.</summary>
public sealed class NetworkClientPlayerLostPacketMessage(int id, bool isTemporary) : ClientPlayerMessage(
    (byte)NetworkClientPlayerMessageType.LostPacket, id, isReliable: true, isTemporary, DataBufferSize)
{
    /// <summary>Seconds between two received packets. Not sent.</summary>
    public float TimeIntervalBetweenPackets { get; set; }
}
