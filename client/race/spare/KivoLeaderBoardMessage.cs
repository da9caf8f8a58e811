/*
 * Carries a race's id and its players' ranks over the network as a reliable client message. The
 * static constructor registers the rank types with the serializer before the first message is
 * created, and `Serialize` and `Deserialize` must handle the same values in the same order.
 */
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>The positions of a race's players on its leaderboard.</summary>
public sealed class KivoLeaderBoardMessage : ClientPlayerMessage
{
    public new const int DataBufferSize = 1018;

    private const int NoCar = -1;
    private const int NoRace = -1;

    static KivoLeaderBoardMessage()
    {
        StreamTypes.Register<RankField>();
        StreamTypes.Register<RankFieldRace>();
        SerializationWriter.TypeSurrogates.Add(new Leaderboards.SerializationTypeSurrogate());
    }

    public KivoLeaderBoardMessage(bool isTemporary)
        : base((byte)KivoClientPlayerMessageType.LeaderBoard, NoCar, isReliable: true, isTemporary, DataBufferSize) { }

    /// <summary>Reads a received message.</summary>
    public KivoLeaderBoardMessage(ClientPlayerMessage message)
        : this(isTemporary: true) => Set(message);

    public int RaceUID { get; set; } = NoRace;
    public RankField[] RankFields { get; set; } = [];

    protected override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        writer.Write(RaceUID);
        writer.WriteObject(RankFields);
    }

    /// <summary>
    /// Mirrors `Serialize`: the base data first, then the id, then the ranks. A change to one needs
    /// the same change in the other.
    /// </summary>
    protected override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        RaceUID = reader.ReadInt32();
        // Null or an object of another type becomes an empty array, so `RankFields` is not null
        // after reading.
        RankFields = reader.ReadObject() as RankField[] ?? [];
    }
}
