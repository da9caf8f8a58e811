using Zorvik.Network;

namespace Zorvik.Vehicle;

/// <summary>Something that a player sent has not arrived.</summary>
public sealed class NetworkClientPlayerLostPacketMessage(int id, bool isTemporary) : ClientPlayerMessage(
    (byte)NetworkClientPlayerMessageType.LostPacket, id, isReliable: true, isTemporary, DataBufferSize)
{
    /// <summary>The time between two packets, in seconds; only known here.</summary>
    public float TimeIntervalBetweenPackets { get; set; }
}
