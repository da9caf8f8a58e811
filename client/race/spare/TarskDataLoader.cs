using Zorvik.Serialization;

namespace Zorvik.TarskData;

/// <summary>Reads the starting grid of a recorded race.</summary>
public static class TarskDataLoader
{
    private const int VehicleSize = sizeof(int) + sizeof(bool) + sizeof(int);

    /// <summary>Reads the start context. If the content is truncated, the last cars are missing.</summary>
    public static void ReadStartContext(out WayDataStartContext startContext, SerializationReader reader)
    {
        reader.ReadInt32();
        reader.ReadInt32();
        startContext = new WayDataStartContext(reader.ReadSingle(), reader.ReadBoolean());
        for (int left = reader.ReadInt32(); left > 0 && CountBytesLeft(reader) >= VehicleSize; left--)
            startContext.AddVehicleStartContext(reader.ReadInt32(), reader.ReadBoolean(), reader.ReadInt32());
    }

    /// <summary>
    /// Returns the number of bytes that can still be read. If the content is truncated, this is less than the length in its header suggests.
    /// </summary>
    internal static long CountBytesLeft(SerializationReader reader) =>
        reader.BytesRemaining == -1 ? reader.BytesLeft : Math.Min(reader.BytesRemaining, reader.BytesLeft);
}
