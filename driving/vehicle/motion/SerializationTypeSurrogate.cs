/*
 * Connects `LinearMotionData` to the serialiser by passing the work to the data's own methods.
 * `Deserialize` tries the current format first and falls back to the outdated one only to move the
 * reader past the data.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Serialises <see cref="LinearMotionData"/> in compact streams.</summary>
public sealed class SerializationTypeSurrogate : IFastSerializationTypeSurrogate
{
    public bool SupportsType(Type type) => type == typeof(LinearMotionData);

    /// <summary>
    /// Writes nothing for null or a value of another type.
    /// </summary>
    public void Serialize(SerializationWriter writer, object value)
    {
        if (value is LinearMotionData data)
            SerializeLinearMotionData(writer, data);
    }

    /// <summary>Reads the data. Skips data in the outdated format and returns null.</summary>
    public object? Deserialize(SerializationReader reader, Type type)
    {
        if (!SupportsType(type))
            return null;
        // Remembered because a failed read can stop anywhere within the data. The outdated format
        // has to be read again from its start.
        int position = reader.PositionFromHeader;
        try
        {
            return DeserializeLinearMotionData(reader);
        }
        catch (Exception error)
        {
            global::Engine.MainThread.Post(() => Log.Warning($"SerializationTypeSurrogate.Deserialize exception: {error}"));
            reader.PositionFromHeader = position;
            // The result is dropped; only the reader's progress counts. An exception from this
            // second attempt reaches the caller.
            DeserializeOutdatedLinearMotionData(reader);
            return null;
        }
    }

    /// <summary>
    /// Unlike the fallback in `Deserialize`, this returns the outdated data that it reads.
    /// </summary>
    public object? DeserializeOutdatedData(SerializationReader reader, Type type) =>
        SupportsType(type) ? DeserializeOutdatedLinearMotionData(reader) : null;

    public static void SerializeLinearMotionData(SerializationWriter writer, LinearMotionData data) => data.Serialize(writer);

    public static LinearMotionData DeserializeLinearMotionData(SerializationReader reader)
    {
        var data = new LinearMotionData();
        data.Deserialize(reader);
        return data;
    }

    public static LinearMotionData DeserializeOutdatedLinearMotionData(SerializationReader reader)
    {
        var data = new LinearMotionData();
        data.DeserializeOutdatedData(reader);
        return data;
    }
}
