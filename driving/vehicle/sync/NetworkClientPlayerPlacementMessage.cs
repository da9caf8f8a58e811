/*
 * Carries the new motion of a vehicle that was placed somewhere instead of driving there, and is
 * sent as reliable. The abstract base class holds the payload and its serialization; the two
 * sealed classes differ just in the type byte they pass to it, so a receiver can tell a
 * reinitialized motion from a return to the track.
 */
using Zorvik.Network;
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Reports that a vehicle was moved directly to another position.</summary>
public abstract class NetworkClientPlayerPlacementMessage(NetworkClientPlayerMessageType type, int id)
    : ClientPlayerMessage((byte)type, id, isReliable: true, isTemporary: false, DataBufferSize)
{
    public new const int DataBufferSize = ClientPlayerMessage.DataBufferSize + LiteMotion.DataBufferOptimizedSize;

    public LiteMotion LiteMotion { get; } = new();

    protected override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        LiteMotion.SerializeOptimized(writer);
    }

    protected override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        LiteMotion.ReadOptimized(reader);
    }
}

public sealed class NetworkClientPlayerMotionReinitializedMessage(int id)
    : NetworkClientPlayerPlacementMessage(NetworkClientPlayerMessageType.MotionReinitialized, id);

public sealed class NetworkClientPlayerBackOnTrackMessage(int id)
    : NetworkClientPlayerPlacementMessage(NetworkClientPlayerMessageType.BackOnTrack, id);
