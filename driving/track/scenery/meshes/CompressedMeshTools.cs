/// <summary>
/// Helpers for compressed normals and tangents. The signs of some components are stored as one bit per vertex. The bits fill 32-bit words, starting
/// with the lowest bit.
/// </summary>
public static class CompressedMeshTools
{
    public const int BitSlotShift = 5;
    public const int BitSlotMask = 31;

    /// <summary>Converts 0..1 to a byte, rounded down to steps of 1/255.</summary>
    public static byte FloatToByte(float value) => (byte)(Maths.Clamp01(value) * byte.MaxValue);

    public static float ByteToFloat(byte value) => (float)value / byte.MaxValue;

    /// <summary>Returns the number of 32-bit words for one bit per vertex.</summary>
    public static int GetBitArrayLength(int length) => (length + BitSlotMask) >> BitSlotShift;

    public static bool GetBit(int index, ReadOnlySpan<uint> bits) => ((bits[index >> BitSlotShift] >> (index & BitSlotMask)) & 1) != 0;

    public static void SetBit(int index, Span<uint> bits) => bits[index >> BitSlotShift] |= 1u << (index & BitSlotMask);

    /// <summary>Returns a unit vector from two of its components and the sign of the third.</summary>
    internal static Vector3 Complete(float x, float y, bool isForward)
    {
        float z = MathF.Sqrt(1f - Maths.Clamp01(x * x + y * y));
        return new Vector3(x, y, isForward ? z : -z);
    }
}
