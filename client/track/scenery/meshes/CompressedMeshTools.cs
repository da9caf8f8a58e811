/// <summary>
/// The small arithmetic of compressed vectors. Flags of vertices lie in 32-bit words, the first vertex in the lowest bit.
/// </summary>
public static class CompressedMeshTools
{
    public const int BitSlotShift = 5;
    public const int BitSlotMask = 31;

    /// <summary>0 to 1, rounded down to a step of 1/255.</summary>
    public static byte FloatToByte(float value) => (byte)(Maths.Clamp01(value) * byte.MaxValue);

    public static float ByteToFloat(byte value) => (float)value / byte.MaxValue;

    /// <summary>Words that hold one flag for each vertex.</summary>
    public static int GetBitArrayLength(int length) => (length + BitSlotMask) >> BitSlotShift;

    public static bool GetBit(int index, ReadOnlySpan<uint> bits) => (bits[index >> BitSlotShift] >> (index & BitSlotMask) & 1) != 0;

    public static void SetBit(int index, Span<uint> bits) => bits[index >> BitSlotShift] |= 1u << (index & BitSlotMask);

    /// <summary>The whole of a unit vector from two of its parts and the sign of the third.</summary>
    internal static Vector3 Complete(float x, float y, bool isForward)
    {
        float z = MathF.Sqrt(1f - Maths.Clamp01(x * x + y * y));
        return new Vector3(x, y, isForward ? z : -z);
    }
}
