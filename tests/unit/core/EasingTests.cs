/*
 * Checks the easing curves, the mapping between intervals and the interpolator that chooses
 * between curve types. The tests for all types use symmetry rather than listed values, so a newly
 * added type is covered by the loop without further data.
 */
namespace Zorvik.Tests.Core;

public class EasingTests : EngineTest
{
    [Fact]
    public void EasingCurvesRunFromZeroToOne()
    {
        foreach (EasingType type in Enum.GetValues<EasingType>())
        {
            Func<float, EasingType, float>[] curves = [Easing.EaseIn, Easing.EaseOut, Easing.EaseInOut];
            foreach (Func<float, EasingType, float> ease in curves)
            {
                // Input outside 0 to 1 is clamped, so -3 and 7 give the exact ends of the curve.
                Assert.Equal(0f, ease(-3f, type), 1e-6f);
                Assert.Equal(1f, ease(7f, type), 1e-6f);
            }
            // Step has no middle value: it has already jumped to 1 at 0.5, so the mirror checks
            // below can't hold for it.
            Assert.Equal(type == EasingType.Step ? 1f : 0.5f, Easing.EaseInOut(0.5f, type), 1e-6f);

            // Both halves of the ease-in-out curve mirror each other, and ease-out mirrors ease-in.
            if (type == EasingType.Step)
                continue;
            Assert.Equal(1f, Easing.EaseInOut(0.3f, type) + Easing.EaseInOut(0.7f, type), 1e-5f);
            Assert.Equal(1f, Easing.EaseIn(0.3f, type) + Easing.EaseOut(0.7f, type), 1e-5f);
        }
        // A value that the enum doesn't define throws instead of falling back to some curve.
        Assert.Throws<NotImplementedException>(() => Easing.EaseInOut(0.5f, (EasingType)9));
    }

    /// <summary>
    /// The powers follow 1 - 0.5^n, such as 1 - 0.125 = 0.875 for Cubic. Elastic overshoots, so
    /// callers can't rely on results of at most 1.
    /// </summary>
    [Theory]
    [InlineData(EasingType.Sine, 0.70710677f)]
    [InlineData(EasingType.Quadratic, 0.75f)]
    [InlineData(EasingType.Cubic, 0.875f)]
    [InlineData(EasingType.Quartic, 0.9375f)]
    [InlineData(EasingType.Bounce, 0.765625f)]
    [InlineData(EasingType.Elastic, 1.015625f)]
    public void EaseOutHasTheExpectedValueHalfway(EasingType type, float expected) =>
        Assert.Equal(expected, Easing.EaseOut(0.5f, type), 1e-6f);

    /// <summary>
    /// Values outside the interval are clamped, also when it descends: 11 lies before the start of
    /// 10 to 0 and gives 100. In an interval without width, a value on it gives the start, and 2,
    /// below 3, gives the end.
    /// </summary>
    [Theory]
    [InlineData(5f, 0f, 10f, 150f)]
    [InlineData(5f, 10f, 0f, 150f)]
    [InlineData(-1f, 0f, 10f, 100f)]
    [InlineData(11f, 10f, 0f, 100f)]
    [InlineData(3f, 3f, 3f, 100f)]
    [InlineData(2f, 3f, 3f, 200f)]
    public void LerpIntervalMapsAscendingAndDescendingRanges(float value, float from, float to, float expected) =>
        Assert.Equal(expected, LerpInterval.Lerp(value, from, to, 100f, 200f));

    [Fact]
    public void InterpolatorUsesTheCurveOfItsType()
    {
        var interpolator = new Interpolator();
        Assert.Equal(0.25f, interpolator.GetInterpolatedValue(0.25f));
        // By default the value passes through unchanged but is limited to 0 to 1.
        Assert.Equal(1f, interpolator.GetInterpolatedValue(2f));
        Assert.Equal(0f, interpolator.GetInterpolatedValue(-1f));
        interpolator.Curve.AddKey(2f, 30f);
        interpolator.Type = Interpolator.InterpolatorType.Curve;
        // The curve type doesn't apply that limit: 2 reaches the key at time 2 and returns 30.
        Assert.Equal(30f, interpolator.GetInterpolatedValue(2f));
        interpolator.Type = Interpolator.InterpolatorType.Constants;
        Assert.Equal(2, interpolator.Curve.Length);
        // NaN is logged as an error and answered with 0, so it doesn't spread into later
        // calculations.
        Assert.Equal(0f, interpolator.GetInterpolatedValue(float.NaN));
        ExpectError("Incoming value is Nan");
    }
}
