using System.Numerics;

namespace Zorvik.Common;

public static class MemoryTools
{
    /// <summary>The largest vertex index of a merged mesh, for example 65535. 0 until the graphics manager has started.</summary>
    public static int MergeMeshMaxIndexSize { get; set; }

    /// <summary>
    /// Rounds a size up to a power of two, or to <see cref="MergeMeshMaxIndexSize"/> if that comes first: 40000 becomes 65535, not 65536.
    /// </summary>
    public static int NextPowerOfTwoMax(int size)
    {
        int power = (int)BitOperations.RoundUpToPowerOf2((uint)size);
        return power == MergeMeshMaxIndexSize + 1 && size <= MergeMeshMaxIndexSize ? MergeMeshMaxIndexSize : power;
    }
}
