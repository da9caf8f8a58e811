/*
 * Pins down the sign, rounding and limit cases of the vector, intersection and number helpers. The
 * functions need no engine set-up, so the class has no base. Angles are compared in radians unless
 * they are multiplied by RadToDeg.
 */
namespace Zorvik.Tests.Core;

public class VectorTests
{
    [Fact]
    public void AnglesBetweenVectorsAreSigned()
    {
        // The second vector is slightly longer than 1, which can push a cosine above 1, where the
        // arc cosine is NaN. The angle must still be 0.
        Assert.Equal(0f, Vector3.Up.GetAngle(new Vector3(0f, 1.0000001f, 0f)));
        // The vectors are 150 degrees apart, but the smaller angle between their lines is
        // expected: 180 - 150 = 30.
        Assert.Equal(30f, At(150f).GetAbsoluteAngle(Vector3.Right) * Constants.RadToDeg, 1e-3f);

        Assert.True(Vector3.Right.TryGetAngle(Vector3.Forward, Vector3.Up, out float angle));
        Assert.Equal(-Constants.Pi_2, angle, 1e-6f);
        // A vector parallel to the axis has no direction around it, so the call fails with an
        // angle of 0.
        Assert.False(Vector3.Up.TryGetAngle(Vector3.Forward, Vector3.Up, out angle));
        Assert.Equal(0f, angle);

        Assert.True(new Vector3(0f, 0.5f, 0.8660254f).TryGetAngleFromPlane(Vector3.Up, out angle, out Vector3 axis));
        Assert.Equal(30f, angle * Constants.RadToDeg, 1e-3f);
        Assert.Equal(Vector3.Left, axis);
        // Straight down there is no single axis to turn around, hence false, yet the angle of -90
        // degrees is still valid.
        Assert.False(Vector3.Down.TryGetAngleFromPlane(Vector3.Up, out angle, out _));
        Assert.Equal(-Constants.Pi_2, angle);

        // The directions lie at about 179.94 and -179.94 degrees. Their difference isn't wrapped,
        // so it is not the short way of 0.115.
        Assert.Equal(-359.885f, new Vector2(-1f, 0.001f).GetSignedAngle(new Vector2(-1f, -0.001f)), 1e-2f);
    }

    [Fact]
    public void PointsAreProjectedOntoLinesAndPlanes()
    {
        Assert.True(new Vector3(1f, 0f, -1f).IsEqualTo(new Vector3(2f, 0f, 0f).OrbitAround(Vector3.Right, Vector3.Up, 90f), 1e-6f));
        var (a, b) = (Vector2.Zero, new Vector2(10f, 0f));
        // The projection is cut to whole numbers towards zero, 3.7 to 3 and -2.6 to -2, and may
        // lie outside the segment.
        Assert.Equal(new Vector2(3f, 0f), Vector2Extensions.GetProjectedPointOnLine(a, b, new Vector2(3.7f, 5f)));
        Assert.Equal(new Vector2(-2f, 0f), Vector2Extensions.GetProjectedPointOnLine(a, b, new Vector2(-2.6f, 1f)));
        // Past the end at (10, 0) the distance is taken to that end: sides 4 and 3 give 5.
        Assert.Equal(5f, Vector2Extensions.GetPointSegmentDistance(a, b, new Vector2(14f, 3f)));
        Assert.Equal(3f, Vector2Extensions.GetPointSegmentDistance(a, b, new Vector2(4f, 3f)));

        Assert.True(
            Intersection.TryIntersectLinePlane(Vector3.Up * 5f, Vector3.Up, Vector3.Zero, Vector3.Up, out Vector3 hit),
            "behind the start counts"
        );
        Assert.Equal(Vector3.Zero, hit);
        // A direction against the plane's normal yields no hit, and neither does one parallel to
        // the plane.
        Assert.False(Intersection.TryIntersectLinePlane(Vector3.Up * 5f, Vector3.Down * 2f, Vector3.Zero, Vector3.Up, out _));
        Assert.False(Intersection.TryIntersectLinePlane(Vector3.Up * 5f, Vector3.Right, Vector3.Zero, Vector3.Up, out _));

        Assert.Equal(new Vector3(1f, -2f, 3f), new Bounds(Vector3.Zero, new Vector3(2f, 4f, 6f)).GetCorners()[5]);
    }

    [Fact]
    public void NumbersAreWrappedAndRounded()
    {
        // The result takes the sign of the divisor, so 3 and -5 give -2. A divisor of 0 returns
        // the number itself, and int.MinValue with -1 gives 0, where the plain % operator would
        // throw.
        Assert.Equal(
            [4, 2, 3, 0, -2, 3, 0],
            new[] { (-1, 5), (7, 5), (-7, 5), (5, 5), (3, -5), (3, 0), (int.MinValue, -1) }.Select(pair =>
                MathHelper.PositiveModulo(pair.Item1, pair.Item2)
            )
        );
        Assert.Equal(4, (-1).Modulo(5));
        Assert.Equal(7, 7.Modulo(0));
        Assert.Equal(0, int.MinValue.Modulo(-1));
        // 1 - 1e-9 rounds to 1 as a float, so the result can equal the divisor.
        Assert.Equal((359f, 1f), ((-1f).Modulo(360f), (-1e-9f).Modulo(1f)));
        // Halves go to the even multiple: 1.5 and 2.5 steps of 5 both become 2 steps.
        Assert.Equal((10f, 10f), (7.5f.RoundWithDeviation(5f), 12.5f.RoundWithDeviation(5f)));
        Assert.Equal(-5f, (-7.5f).TruncateWithDeviation(5f));
        Assert.Equal(-5f, (-7.5f).CeilWithDeviation(5f));
        Assert.Equal(10f, 7.5f.CeilWithDeviation(5f));
        // The tolerance is relative to the first number: 10 exceeds 9.5 % of 100 but not of 110.
        Assert.False(100f.AlmostEquals(110f, 0.095f));
        Assert.True(110f.AlmostEquals(100f, 0.095f));
        // Channels are clamped to 0-1 first, and 127.5 is cut to 7F.
        Assert.Equal("FF7F00", ColorHelper.ColorToHexCode(new Color(2f, 0.5f, -1f)));
    }

    private static Vector3 At(float degrees) => Vector3.Right.Rotate(Vector3.Up, degrees);
}
