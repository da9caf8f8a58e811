using System.Buffers.Binary;

/// <summary>Reads what older settings stored as raw bytes, and names the way they are stored.</summary>
public static class MarshallingTools
{
    /// <summary>Half of what the key for exports is made of.</summary>
    public static string Identifier => "q7Rv-2Lk";

    private const int KeySize = 4 * sizeof(float);

    /// <summary>The keys of a curve: time, value, incoming and outgoing tangent, each a little-endian float.</summary>
    public static List<Keyframe> ByteListToStructList(List<byte> bytes, int nbElements)
    {
        var keys = new List<Keyframe>(nbElements);
        for (int i = 0; i < nbElements; i++)
        {
            ReadOnlySpan<byte> key = bytes.GetRange(i * KeySize, KeySize).ToArray();
            keys.Add(new Keyframe(Read(key, 0), Read(key, 1), Read(key, 2), Read(key, 3)));
        }
        return keys;

        static float Read(ReadOnlySpan<byte> key, int field) => BinaryPrimitives.ReadSingleLittleEndian(key[(field * sizeof(float))..]);
    }
}
