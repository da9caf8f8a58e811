using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>
/// Reads the values of vehicle descriptions, replays and other players' messages. They come from elsewhere: what no vehicle could drive
/// with throws, and the whole counts as unreadable.
/// </summary>
internal static class DescriptionReading
{
    public static float ReadFinite(this SerializationReader reader)
    {
        float value = reader.ReadSingle();
        return float.IsFinite(value) ? value : throw new InvalidDataException($"Data with the number {value}");
    }

    public static Vector3 ReadFiniteVector3(this SerializationReader reader)
    {
        var value = (Vector3)reader.ReadObject()!;
        return value.IsFinite() ? value : throw new InvalidDataException($"Data with the vector {value}");
    }

    /// <summary>A number that picks one thing out of some, the last included.</summary>
    public static byte ReadId(this SerializationReader reader, int lastId)
    {
        byte id = reader.ReadByte();
        return id <= lastId ? id : throw new InvalidDataException($"Data with the id {id} above {lastId}");
    }

    public static AnimationCurve ReadCurve(this SerializationReader reader)
    {
        if (reader.ReadObject() is not AnimationCurve curve)
            throw new InvalidDataException("Data without one of its curves");
        foreach (Keyframe key in curve.Keys)
        {
            if (!float.IsFinite(key.Time) || !float.IsFinite(key.Value))
                throw new InvalidDataException("Data with an endless curve");
        }
        return curve;
    }

    /// <summary>A missing array counts as too short.</summary>
    public static float[] ReadFiniteArray(this SerializationReader reader, int minLength)
    {
        float[] values = reader.ReadSingleArray() ?? [];
        if (values.Length < minLength)
            throw new InvalidDataException($"Data with {values.Length} instead of {minLength} numbers");
        foreach (float value in values)
            if (!float.IsFinite(value)) throw new InvalidDataException($"Data with the number {value}");
        return values;
    }
}
