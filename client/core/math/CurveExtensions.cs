namespace Zorvik.Common;

public static class CurveExtensions
{
    /// <summary>The largest key. What the curve does between its keys doesn't count.</summary>
    public static float GetMaxValue(this AnimationCurve curve)
    {
        float max = float.MinValue;
        foreach (Keyframe key in curve.Keys) max = MathF.Max(max, key.Value);
        return max;
    }
}
