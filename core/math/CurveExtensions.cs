namespace Zorvik.Common;

public static class CurveExtensions
{
    /// <summary>Returns the largest key value. The curve between the keys is ignored.</summary>
    public static float GetMaxValue(this AnimationCurve curve)
    {
        float max = float.MinValue;
        foreach (Keyframe key in curve.Keys)
            max = MathF.Max(max, key.Value);
        return max;
    }
}
