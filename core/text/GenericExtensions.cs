namespace Zorvik.Common;

public static class GenericExtensions
{
    public static float Clamp(this float val, float min, float max) => Maths.Clamp(val, min, max);

    /// <summary>Returns whether a value is in a range, including both ends. True for NaN.</summary>
    public static bool IsContained(this float value, float min, float max) => !(value < min) && !(value > max);
}
