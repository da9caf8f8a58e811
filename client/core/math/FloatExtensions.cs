namespace Zorvik.Common;

public static class FloatExtensions
{
    /// <summary>
    /// Returns whether two values are almost equal. Compares their difference, relative to the first value, with the deviation. If only the first
    /// value is zero, the relative difference counts as 1.
    /// </summary>
    public static bool AlmostEquals(this float value, float otherValue, float deviation)
    {
        if (value != 0f) return MathF.Abs((value - otherValue) / value) <= deviation;
        return otherValue == 0f || deviation >= 1f;
    }

    public static float Square(this float value) => value * value;

    /// <summary>
    /// Returns the inverse of a value that isn't negative. The inverse of 0 is the largest float, because infinity times zero would be NaN.
    /// </summary>
    public static float GetFiniteInverse(this float value) => MathF.Min(1f / value, float.MaxValue);

    /// <summary>The smoothstep function of shaders, from 0 at a to 1 at b. It falls if a is greater than b.</summary>
    public static float SmoothstepGPU(this float x, float a, float b)
    {
        float t = Maths.Clamp01((x - a) / (b - a));
        return t * t * (3f - 2f * t);
    }

    /// <summary>
    /// Rounds to the nearest multiple of a step. A value halfway between two multiples is rounded to the even one. Here and in the next two methods,
    /// a step of 0 returns the value unchanged.
    /// </summary>
    public static float RoundWithDeviation(this float x, float deviation) => deviation == 0f ? x : Maths.RoundToInt(x / deviation) * deviation;

    /// <summary>Rounds towards zero to a multiple of a step.</summary>
    public static float TruncateWithDeviation(this float x, float deviation) => deviation == 0f ? x : (int)(x / deviation) * deviation;

    public static float CeilWithDeviation(this float x, float deviation) => deviation == 0f ? x : Maths.CeilToInt(x / deviation) * deviation;

    /// <summary>Returns a remainder that is never negative for positive m.</summary>
    public static float Modulo(this float x, float m)
    {
        float remainder = x % m;
        return remainder < 0f ? remainder + m : remainder;
    }
}
