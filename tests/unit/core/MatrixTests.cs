/*
 * Checks the matrix helpers for reading and setting rotation, for aligning axes to directions and
 * for multiplying points and vectors. Expected matrices are composed from position, rotation and
 * scale and compared through the Near overloads, which allow for rounding. Axes returns the right,
 * up and forward axes in this order.
 */
namespace Zorvik.Tests.Core;

public class MatrixTests
{
    /// <summary>
    /// Turns about all three axes, so that a mixed-up axis or order shows in the result.
    /// </summary>
    private static readonly Quaternion Turn = Quaternion.Euler(20f, 130f, -40f);

    [Fact]
    public void MatrixRotationIsReadAndSetWithoutScale()
    {
        Matrix4x4 matrix = Matrix4x4.Compose(new Vector3(1f, 2f, 3f), Turn, new Vector3(2f, 3f, 4f));
        Near(Turn, matrix.GetRotation());

        // A quaternion three times too long must give the same rotation. Setting it also resets
        // the scale to one and keeps the position.
        matrix.SetRotation(new Quaternion(Turn.X * 3f, Turn.Y * 3f, Turn.Z * 3f, Turn.W * 3f));
        Near(Matrix4x4.Compose(new Vector3(1f, 2f, 3f), Turn, Vector3.One), matrix);

        // The added turn is applied after the present one, so it stands on the left of the
        // product. The position doesn't turn with it.
        matrix.Rotate(Quaternion.AngleAxis(90f, Vector3.Up));
        Near(Matrix4x4.Compose(new Vector3(1f, 2f, 3f), Quaternion.AngleAxis(90f, Vector3.Up) * Turn, Vector3.One), matrix);

        Assert.Equal(Quaternion.Identity, default(Matrix4x4).GetRotation());
    }

    [Fact]
    public void MatrixAxesFollowTheGivenDirections()
    {
        Matrix4x4 matrix = Matrix4x4.Identity;
        // The first argument is a direction and the second a position: looking along +Z leaves the
        // axes unturned.
        matrix.SetLookAt(new Vector3(0f, 0f, 1f), new Vector3(4f, 5f, 6f));
        Near(Matrix4x4.Translate(new Vector3(4f, 5f, 6f)), matrix);

        matrix.SetForward(Vector3.Right, Vector3.Up);
        Assert.Equal((Vector3.Back, Vector3.Up, Vector3.Right), Axes(matrix));
        // With a zero up vector just the forward axis is written, so up and forward coincide
        // afterwards.
        matrix.SetForward(Vector3.Up, Vector3.Zero);
        Assert.Equal((Vector3.Back, Vector3.Up, Vector3.Up), Axes(matrix));

        // If up is parallel to forward, right can't be derived: the old right axis stays.
        matrix.SetForward(Vector3.Up, Vector3.Up);
        Assert.Equal((Vector3.Back, Vector3.Left, Vector3.Up), Axes(matrix));

        matrix = Matrix4x4.Identity;
        // Up is normalised and kept exactly, while forward gives way: (1, 1, 0) loses its part
        // along up and becomes (1, 0, 0). If both are parallel, as in the next call, the axes stay
        // as they were.
        matrix.SetExactUpIdealForward(new Vector3(0f, 2f, 0f), new Vector3(1f, 1f, 0f));
        Assert.Equal((Vector3.Back, Vector3.Up, Vector3.Right), Axes(matrix));
        matrix.SetExactUpIdealForward(Vector3.Up, Vector3.Up);
        Assert.Equal((Vector3.Back, Vector3.Up, Vector3.Right), Axes(matrix));
    }

    [Fact]
    public void PreMultiplicationReversesPostMultiplication()
    {
        Matrix4x4 matrix = Matrix4x4.Compose(new Vector3(1f, 2f, 3f), Turn, Vector3.One);
        var point = new Vector3(-4f, 0.5f, 7f);
        Near(point, matrix.PreMultiplyPoint3x4(matrix.PostMultiplyPoint3x4(point)));
        Near(point, matrix.PreMultiplyVector(matrix.PostMultiplyVector(point)));
        // The quaternion is half a turn about Y. Seen from the pivot (1, 0, 0), the point lies at
        // (1, 0, 0), turns to (-1, 0, 0) and so ends at the origin.
        Near(
            Vector3.Zero,
            Matrix4x4Extensions.RotateAround(Vector3.Right, new Quaternion(0f, 1f, 0f, 0f)).PostMultiplyPoint(new Vector3(2f, 0f, 0f))
        );
    }

    private static (Vector3, Vector3, Vector3) Axes(Matrix4x4 m) =>
        (m.GetAxis(Axis.Lateral), m.GetAxis(Axis.Vertical), m.GetAxis(Axis.Longitudinal));

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(expected.IsEqualTo(actual, 1e-5f), $"{actual} is not {expected}");

    private static void Near(Quaternion expected, Quaternion actual) =>
        Assert.True(Quaternion.Angle(expected, actual) < 0.1f, $"{actual} is not {expected}");

    private static void Near(Matrix4x4 expected, Matrix4x4 actual)
    {
        for (int i = 0; i < 4; i++)
            Assert.True((expected.GetColumn(i) - actual.GetColumn(i)).Length < 1e-5f, $"{actual} is not {expected}");
    }
}
