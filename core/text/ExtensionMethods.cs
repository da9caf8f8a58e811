namespace Zorvik.Common;

public static class ExtensionMethods
{
    /// <summary>Returns whether a number is a power of two. Also true for 0.</summary>
    public static bool IsPowerOfTwo(this int x) => (x & (x - 1)) == 0;

    /// <summary>Returns x modulo m, which is never negative for a positive m. Returns x if m is 0.</summary>
    public static int Modulo(this int x, int m)
    {
        if (m is 0 or -1)
            return m == 0 ? x : 0;
        int remainder = x % m;
        return remainder < 0 ? remainder + m : remainder;
    }

    /// <summary>Empties a stream but keeps its buffer.</summary>
    public static void Clear(this MemoryStream memoryStream)
    {
        memoryStream.Position = 0;
        memoryStream.SetLength(0);
    }

    /// <summary>Returns the squared distance from a point to the farthest corner of a box.</summary>
    public static float FarthestSqrDistance(this Bounds bound, Vector3 point)
    {
        Vector3 toMin = bound.Min - point;
        Vector3 toMax = bound.Max - point;
        Vector3 farthest = Vector3.Max(toMin.Square(), toMax.Square());
        return farthest.X + farthest.Y + farthest.Z;
    }

    /// <summary>Returns whether one render texture can replace another.</summary>
    public static bool DescriptorEquals(this RenderTextureDescription descriptor, RenderTextureDescription other) => descriptor == other;
}
