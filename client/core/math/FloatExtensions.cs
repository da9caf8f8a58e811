namespace Zorvik.Common;

public static class FloatExtensions
{
    /// <summary>Compares relative to the first value; beside zero everything else is a whole deviation away.</summary>
    public static bool AlmostEquals(this float value, float otherValue, float deviation)
    {
        if (value != 0f) return MathF.Abs((value - otherValue) / value) <= deviation;
        return otherValue == 0f || deviation >= 1f;
    }

    public static float Square(this float value) => value * value;

    /// <summary>One divided by a value above zero, held within what a number can be: the inverse of almost nothing times zero is zero.</summary>
    public static float GetFiniteInverse(this float value) => MathF.Min(1f / value, float.MaxValue);

    /// <summary>The smooth step of shaders, from 0 at a to 1 at b. It falls when a lies above b.</summary>
    public static float SmoothstepGPU(this float x, float a, float b)
    {
        float t = Maths.Clamp01((x - a) / (b - a));
        return t * t * (3f - 2f * t);
    }

    /// <summary>Rounds to the nearest multiple of a step; halves go to the even one. A step of 0 changes nothing, here and below.</summary>
    public static float RoundWithDeviation(this float x, float deviation) => deviation == 0f ? x : Maths.RoundToInt(x / deviation) * deviation;

    /// <summary>Rounds to the next multiple of a step on the way to zero.</summary>
    public static float TruncateWithDeviation(this float x, float deviation) => deviation == 0f ? x : (int)(x / deviation) * deviation;

    public static float CeilWithDeviation(this float x, float deviation) => deviation == 0f ? x : Maths.CeilToInt(x / deviation) * deviation;

    /// <summary>A remainder that is never negative for a positive m.</summary>
    public static float Modulo(this float x, float m)
    {
        float remainder = x % m;
        return remainder < 0f ? remainder + m : remainder;
    }
}
