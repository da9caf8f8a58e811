using Zorvik.Serialization;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Lets compact streams hold rows of leaderboards.</summary>
public sealed class SerializationTypeSurrogate : IFastSerializationTypeSurrogate
{
    public bool SupportsType(Type type) => type == typeof(RankField) || type == typeof(RankFieldRace);

    public void Serialize(SerializationWriter writer, object value)
    {
        if (SupportsType(value.GetType())) ((RankField)value).Serialize(writer);
    }

    public object? Deserialize(SerializationReader reader, Type type)
    {
        RankField? row = type == typeof(RankField) ? new RankField() : type == typeof(RankFieldRace) ? new RankFieldRace() : null;
        row?.Deserialize(reader);
        return row;
    }
}
