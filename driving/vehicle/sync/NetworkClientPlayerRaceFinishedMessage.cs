/*
 * Carries the race time of a vehicle that has finished, as one float after the base class's
 * fields, and is sent as reliable.
 */
using Zorvik.Network;
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Reports that a vehicle has crossed the finish line.</summary>
public sealed class NetworkClientPlayerRaceFinishedMessage(int id, bool isTemporary)
    : ClientPlayerMessage((byte)NetworkClientPlayerMessageType.RaceFinished, id, isReliable: true, isTemporary, DataBufferSize)
{
    public new const int DataBufferSize = ClientPlayerMessage.DataBufferSize + sizeof(float);

    /// <summary>
    /// For a sender that knows the time. With the primary constructor alone, RaceTime stays 0 until
    /// Deserialize sets it, as its setter is private.
    /// </summary>
    public NetworkClientPlayerRaceFinishedMessage(int id, float raceTime, bool isTemporary)
        : this(id, isTemporary) => RaceTime = raceTime;

    /// <summary>In seconds.</summary>
    public float RaceTime { get; private set; }

    protected override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        writer.Write(RaceTime);
    }

    protected override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        RaceTime = reader.ReadNumber();
    }
}
