using System.Numerics;

namespace Zorvik.Common;

public static class MemoryTools
{
    /// <summary>The largest vertex index of a merged mesh, one less than a power of two. 0 until the graphics manager has started.</summary>
    public static int MergeMeshMaxIndexSize { get; set; }

    /// <summary>Returns the next power of two, or the largest vertex index if that is just one less and still sufficient.</summary>
    public static int NextPowerOfTwoMax(int size)
    {
        int power = (int)BitOperations.RoundUpToPowerOf2((uint)size);
        return power == MergeMeshMaxIndexSize + 1 && size <= MergeMeshMaxIndexSize ? MergeMeshMaxIndexSize : power;
    }
}
