/*
 * Lets the serializer handle two kinds of rows, RankField and RankFieldRace. It chooses by the
 * exact type and leaves the reading and writing of the values to the row itself.
 */
using Zorvik.Serialization;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Reads and writes leaderboard rows in compact streams.</summary>
public sealed class SerializationTypeSurrogate : IFastSerializationTypeSurrogate
{
    public bool SupportsType(Type type) => type == typeof(RankField) || type == typeof(RankFieldRace);

    public void Serialize(SerializationWriter writer, object value)
    {
        // Types are compared exactly, because a RankFieldRace is also a RankField and a test with
        // "is" could take it for the plain kind. For other types nothing is written.
        if (value.GetType() == typeof(RankFieldRace))
            SerializeRankFieldRace(writer, (RankFieldRace)value);
        else if (value.GetType() == typeof(RankField))
            SerializeRankField(writer, (RankField)value);
    }

    /// <summary>
    /// Gives null for the types that SupportsType refuses.
    /// </summary>
    public object? Deserialize(SerializationReader reader, Type type) =>
        type == typeof(RankFieldRace) ? DeserializeRankFieldRace(reader)
        : type == typeof(RankField) ? DeserializeRankField(reader)
        : null;

    private static void SerializeRankField(SerializationWriter writer, RankField row) => row.Serialize(writer);

    private static void SerializeRankFieldRace(SerializationWriter writer, RankFieldRace row) => row.Serialize(writer);

    private static RankField DeserializeRankField(SerializationReader reader)
    {
        // The row starts empty and fills itself, so its Deserialize has to match what its
        // Serialize wrote.
        var row = new RankField();
        row.Deserialize(reader);
        return row;
    }

    private static RankFieldRace DeserializeRankFieldRace(SerializationReader reader)
    {
        var row = new RankFieldRace();
        row.Deserialize(reader);
        return row;
    }
}
