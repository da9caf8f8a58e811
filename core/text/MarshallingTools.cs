using System.Buffers.Binary;

/// <summary>Reads curves that older settings stored as raw bytes.</summary>
public static class MarshallingTools
{
    /// <summary>One of the two texts from which the class Crypto derives its key.</summary>
    public static string Identifier => "q7Rv-2Lk";

    private const int KeySize = 4 * sizeof(float);

    /// <summary>Reads the keys of a curve. Each key consists of four little-endian floats: time, value, in tangent and out tangent.</summary>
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
