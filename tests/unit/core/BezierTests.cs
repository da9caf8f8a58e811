/*
 * Checks positions, lengths, frames, curvature and nearest points on Bezier curves, and the radii
 * of an ellipse, against values that follow from simple geometry. The two static curves are shared
 * by the tests and only read.
 */
namespace Zorvik.Tests.Core;

public class BezierTests
{
    /// <summary>
    /// Evenly spaced control points make x equal to 3t, so expected positions and times can be read
    /// off directly.
    /// </summary>
    private static readonly Bezier Straight = new(Vector3.Zero, Vector3.Right, Vector3.Right * 2f, Vector3.Right * 3f);

    /// <summary>Starts along +z and bends to the left.</summary>
    private static readonly Bezier LeftBend = new(Vector3.Zero, Vector3.Forward, new Vector3(-1f, 0f, 2f), new Vector3(-2f, 0f, 2f));

    [Fact]
    public void BezierComputesPositionsLengthAndOrientation()
    {
        Assert.Equal(new Vector3(1.5f, 0f, 0f), Straight.GetPosition(0.5f));
        // GetPosition doesn't clamp the time: 2 continues the line to x = 6.
        Assert.Equal(new Vector3(6f, 0f, 0f), Straight.GetPosition(2f));
        Assert.Equal(3f, Straight.ComputeLength(7), 1e-5f);

        Matrix4x4 frame = LeftBend.GetTransform(1f);
        Assert.Equal(Vector3.Forward, frame.GetRight());
        Assert.Equal(Vector3.Up, frame.GetUp());
        Assert.Equal(Vector3.Left, frame.GetForward());
        Assert.Equal(LeftBend.P4, frame.GetPosition());
    }

    /// <summary>
    /// At time 0 the first derivative is 3 along +z and the second 6 along -x, so the radius is 27
    /// / 18 = 1.5. A straight line has no curvature, hence infinity.
    /// </summary>
    [Fact]
    public void BezierCurvatureRadiusIsPositiveInALeftBend()
    {
        Assert.Equal(1.5f, LeftBend.GetCurvatureRadiusXZ(0f), 1e-5f);
        Assert.Equal(2.3864854f, LeftBend.GetCurvatureRadiusXZ(0.5f), 1e-5f);
        Assert.Equal(float.PositiveInfinity, Straight.GetCurvatureRadiusXZ(0.5f));
    }

    /// <summary>
    /// Unlike GetPosition, the search stays on the curve: x = 5 lies 2 past the end, giving time 1
    /// and squared distance 4.
    /// </summary>
    [Theory]
    [InlineData(1.5f, 1f, 0.5f, 1f)]
    [InlineData(5f, 0f, 1f, 4f)]
    [InlineData(-1f, 0f, 0f, 1f)]
    public void NearestTimeOnABezierIsBetweenZeroAndOne(float x, float y, float time, float squaredDistance)
    {
        Assert.Equal(time, Straight.ComputeNearestTime(new Vector3(x, y, 0f), out float found, 4), 1e-6f);
        Assert.Equal(squaredDistance, found, 1e-5f);
    }

    [Fact]
    public void NearestTimeIsZeroOnClosedAndEmptyBezierCurves()
    {
        Assert.Equal(0f, default(Bezier).ComputeNearestTime(Vector3.Up * 3f, out float found, 5));
        Assert.Equal(9f, found);
        // Both ends lie at zero and are equally near, and the tie goes to time 0.
        var loop = new Bezier(Vector3.Zero, Vector3.Right * 4f, Vector3.Right * 4f, Vector3.Zero);
        Assert.Equal(0f, loop.ComputeNearestTime(Vector3.Left, out found, 2));
        Assert.Equal(1f, found);
    }

    [Fact]
    public void EllipseGivesRadiiByAngleAndPoint()
    {
        var ellipse = new Ellipse(4f, 2f);
        Assert.Equal(3.4641016f, ellipse.Focus, 1e-6f);
        Assert.Equal(4f, ellipse.GetRadiusFromAngle(0f));
        // Only the direction of the point counts, not its distance of 5. Zero has no direction and
        // gives -1.
        Assert.Equal(2f, ellipse.GetRadiusFromPoint(new Vector2(0f, -5f)), 1e-6f);
        Assert.Equal(-1f, ellipse.GetRadiusFromPoint(Vector2.Zero));
    }
}
