namespace Zorvik.Common;

public static class FloatExtensions
{
    /// <summary>Returns whether two values differ by at most `deviation`, as a fraction of the first value.</summary>
    public static bool AlmostEquals(this float value, float otherValue, float deviation)
    {
        if (value != 0f)
            return MathF.Abs((value - otherValue) / value) <= deviation;
        return otherValue == 0f || deviation >= 1f;
    }

    public static float Square(this float value) => value * value;

    /// <summary>Returns 1 / value, for values that aren't negative. For 0, returns the largest float instead of infinity.</summary>
    public static float GetFiniteInverse(this float value) => MathF.Min(1f / value, float.MaxValue);

    /// <summary>Returns the smoothstep function of shaders, which rises smoothly from 0 at a to 1 at b.</summary>
    public static float SmoothstepGPU(this float x, float a, float b)
    {
        float t = Maths.Clamp01((x - a) / (b - a));
        return t * t * (3f - 2f * t);
    }

    /// <summary>Rounds to the nearest multiple of a step. A step of 0 returns the value unchanged.</summary>
    public static float RoundWithDeviation(this float x, float deviation) =>
        deviation == 0f ? x : Maths.RoundToInt(x / deviation) * deviation;

    /// <summary>Rounds towards zero to a multiple of a step.</summary>
    public static float TruncateWithDeviation(this float x, float deviation) => deviation == 0f ? x : (int)(x / deviation) * deviation;

    public static float CeilWithDeviation(this float x, float deviation) =>
        deviation == 0f ? x : Maths.CeilToInt(x / deviation) * deviation;

    /// <summary>Returns a remainder that is never negative for positive m.</summary>
    public static float Modulo(this float x, float m)
    {
        float remainder = x % m;
        return remainder < 0f ? remainder + m : remainder;
    }
}
