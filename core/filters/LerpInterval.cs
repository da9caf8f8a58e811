namespace Zorvik.Common;

public static class LerpInterval
{
    /// <summary>Maps a value from one interval to another and clamps it. The source interval may be descending.</summary>
    public static float Lerp(float fval, float min_src, float max_src, float min_dst, float max_dst)
    {
        bool isRising = min_src < max_src;
        bool isBefore = isRising ? fval <= min_src : fval >= min_src;
        if (isBefore)
            return min_dst;
        bool isAfter = isRising ? fval >= max_src : fval <= max_src;
        if (isAfter || min_src == max_src || min_dst == max_dst)
            return max_dst;
        return (fval - min_src) * (max_dst - min_dst) / (max_src - min_src) + min_dst;
    }
}
