namespace Zorvik.Serialization;

/// <summary>Writes and reads its own content in a compact stream; no code or length surrounds it.</summary>
public interface IOwnedDataSerializable
{
    void SerializeOwnedData(SerializationWriter writer, object? context);
    void DeserializeOwnedData(SerializationReader reader, object? context);
}

/// <summary>Marks a class that the reader may create with its constructor without parameters.</summary>
public interface IOwnedDataSerializableAndRecreatable : IOwnedDataSerializable;

/// <summary>
/// Teaches the compact stream types that it doesn't know: <see cref="SerializationWriter.TypeSurrogates"/> lists them,
/// and <see cref="StreamTypes"/> has to know the types by name.
/// </summary>
public interface IFastSerializationTypeSurrogate
{
    bool SupportsType(Type type);
    void Serialize(SerializationWriter writer, object value);
    object? Deserialize(SerializationReader reader, Type type);
}
