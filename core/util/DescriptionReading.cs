using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>
/// Reads values from vehicle descriptions, replays and messages from other players. This data is untrusted, so impossible values throw an exception.
/// </summary>
internal static class DescriptionReading
{
    /// <summary>The largest valid force, length or time. Products of larger values could become infinite.</summary>
    private const float MaxMagnitude = 1e9f;

    public static float ReadFinite(this SerializationReader reader) => RequireInRange(reader.ReadSingle(), -MaxMagnitude, MaxMagnitude);

    /// <summary>Reads a number within limits. For values that physics divides by or adds up.</summary>
    public static float ReadInRange(this SerializationReader reader, float least, float most) =>
        RequireInRange(reader.ReadSingle(), least, most);

    /// <summary>Reads a vector and checks each component against the limits.</summary>
    public static Vector3 ReadVector3InRange(this SerializationReader reader, float least, float most)
    {
        Vector3 value = reader.ReadFiniteVector3();
        for (int axis = 0; axis < 3; axis++)
            RequireInRange(value[axis], least, most);
        return value;
    }

    public static Vector3 ReadFiniteVector3(this SerializationReader reader)
    {
        var value = (Vector3)reader.ReadObject()!;
        return value.IsFinite() ? value : throw new InvalidDataException($"Invalid vector {value}");
    }

    /// <summary>Reads an ID from 0 to lastId.</summary>
    public static byte ReadId(this SerializationReader reader, int lastId)
    {
        byte id = reader.ReadByte();
        return id <= lastId ? id : throw new InvalidDataException($"The id {id} is greater than {lastId}");
    }

    public static AnimationCurve ReadCurve(this SerializationReader reader)
    {
        if (reader.ReadObject() is not AnimationCurve curve)
            throw new InvalidDataException("A curve is missing");
        foreach (Keyframe key in curve.Keys)
        {
            if (!float.IsFinite(key.Time) || !float.IsFinite(key.Value))
                throw new InvalidDataException("A curve has a key that is not finite");
        }
        return curve;
    }

    private static float RequireInRange(float value, float least, float most) =>
        value >= least && value <= most ? value : throw new InvalidDataException($"{value} is not between {least} and {most}");

    /// <summary>Reads an array of finite numbers. Throws if the array is shorter than minLength.</summary>
    public static float[] ReadFiniteArray(this SerializationReader reader, int minLength)
    {
        float[] values = reader.ReadSingleArray() ?? [];
        if (values.Length < minLength)
            throw new InvalidDataException($"An array has {values.Length} numbers instead of {minLength}");
        foreach (float value in values)
            if (!float.IsFinite(value))
                throw new InvalidDataException($"Invalid number {value}");
        return values;
    }
}
