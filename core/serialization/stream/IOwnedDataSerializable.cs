namespace Zorvik.Serialization;

/// <summary>Writes and reads its own content in a compact stream, without a type code or length.</summary>
public interface IOwnedDataSerializable
{
    void SerializeOwnedData(SerializationWriter writer, object? context);
    void DeserializeOwnedData(SerializationReader reader, object? context);
}

/// <summary>Marks a class that the reader can create with its parameterless constructor.</summary>
public interface IOwnedDataSerializableAndRecreatable : IOwnedDataSerializable;

/// <summary>
/// Lets compact streams contain further types. Add the surrogate to <see cref="SerializationWriter.TypeSurrogates"/>
/// and the types to <see cref="StreamTypes"/>.
/// </summary>
public interface IFastSerializationTypeSurrogate
{
    bool SupportsType(Type type);
    void Serialize(SerializationWriter writer, object value);
    object? Deserialize(SerializationReader reader, Type type);
}
