using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Reads messages about remote vehicles. Throws if a value is impossible, so that the message is ignored.</summary>
internal static class MessageReading
{
    private const float MinLength = 0.5f;

    /// <summary>Limit for the numbers in a message, such as positions in metres and velocities in m/s.</summary>
    public const float MaxMagnitude = 1e6f;

    public static float ReadNumber(this SerializationReader reader)
    {
        float value = reader.ReadSingle();
        return MathF.Abs(value) <= MaxMagnitude ? value : throw new InvalidDataException($"Value out of range: {value}");
    }

    public static Vector3 ReadPoint(this SerializationReader reader) => new(reader.ReadNumber(), reader.ReadNumber(), reader.ReadNumber());

    public static Vector3 ReadDirection(this SerializationReader reader)
    {
        Vector3 direction = reader.ReadPoint();
        return direction.Length > MinLength ? direction.Normalized : throw new InvalidDataException($"Invalid direction: {direction}");
    }

    public static void ReadOptimized(this LiteMotion motion, SerializationReader reader)
    {
        motion.DeserializeOptimized(reader);
        if (
            !motion.IsValid()
            || motion.Position.Length > MaxMagnitude
            || motion.Velocity.Length > MaxMagnitude
            || motion.AngularVelocity.Length > MaxMagnitude
        )
            throw new InvalidDataException("Invalid motion");
    }

    public static void ReadLocked(this LockedMotion motion, SerializationReader reader)
    {
        motion.Deserialize(reader);
        if (!motion.IsValid())
            throw new InvalidDataException("Invalid controls");
    }
}
