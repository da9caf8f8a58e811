using Zorvik.Network;

namespace Zorvik.Vehicle;

/// <summary>Reports that a packet from a player was probably lost. Only raised as an event on the receiving device, never sent.</summary>
public sealed class NetworkClientPlayerLostPacketMessage(int id, bool isTemporary)
    : ClientPlayerMessage((byte)NetworkClientPlayerMessageType.LostPacket, id, isReliable: true, isTemporary, DataBufferSize)
{
    /// <summary>Seconds between the sending of the packets before and after the lost one.</summary>
    public float TimeIntervalBetweenPackets { get; set; }
}
