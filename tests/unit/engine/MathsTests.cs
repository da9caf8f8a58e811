namespace Zorvik.Tests.Engine;

public class MathsTests
{
    [Theory]
    [InlineData(2.5f, 2)]
    [InlineData(3.5f, 4)]
    [InlineData(-2.5f, -2)]
    [InlineData(1e20f, int.MaxValue)]
    [InlineData(-1e20f, int.MinValue)]
    public void RoundToIntRoundsHalvesToEvenAndClamps(float value, int expected) => Assert.Equal(expected, Maths.RoundToInt(value));

    [Fact]
    public void SignLerpRepeatAndNormalizedHandleEdgeCases()
    {
        Assert.Equal(1f, Maths.Sign(0f));
        Assert.True(float.IsNaN(Maths.Lerp(0f, 1f, float.NaN)));
        Assert.Equal(350f, Maths.Repeat(-10f, 360f));
        Assert.Equal(127, ((Color32)new Color(0.5f, 0f, 0f)).R);
        Assert.Equal(Vector3.Zero, new Vector3(1e-5f, 0f, 0f).Normalized);
        Assert.Equal(1f, new Vector3(1.1e-5f, 0f, 0f).Normalized.X);
        Assert.True(new Vector3(9e-6f, 0f, 0f) == Vector3.Zero);
        Assert.False(new Vector3(1.1e-5f, 0f, 0f) == Vector3.Zero);
        Assert.True(Maths.Approximately(1f, 1.0000005f));
        Assert.False(Maths.Approximately(0f, 1e-30f));
    }

    [Fact]
    public void RotationsTurnLeftHanded()
    {
        Near(Vector3.Back, Quaternion.AngleAxis(90f, new Vector3(0f, 5f, 0f)) * Vector3.Right);
        Quaternion look = Quaternion.LookRotation(Vector3.Right, new Vector3(1f, 1f, 0f));
        Near(Vector3.Right, look * Vector3.Forward);
        Near(Vector3.Up, look * Vector3.Up);

        Quaternion a = Quaternion.Euler(10f, 20f, 30f);
        Quaternion b = Quaternion.Euler(-70f, 5f, 120f);
        var point = new Vector3(1f, 2f, 3f);
        Near(a * (b * point), a * b * point);
        Near(point, a.Inverse * (a * point));
        Near(new Vector3(10f, 20f, 30f), a.EulerAngles);
    }

    [Theory]
    [InlineData(10f, 20f, 30f)]
    [InlineData(179f, 1f, 0f)]
    [InlineData(1f, 179f, 0f)]
    [InlineData(0f, 1f, 179f)]
    [InlineData(90f, 40f, 0f)]
    public void LookRotationRestoresARotationFromItsAxes(float x, float y, float z)
    {
        Quaternion rotation = Quaternion.Euler(x, y, z);
        Quaternion found = Quaternion.LookRotation(rotation * Vector3.Forward, rotation * Vector3.Up);
        Assert.Equal(1f, MathF.Abs(Quaternion.Dot(rotation, found)), 1e-6f);
        Assert.Equal(1f, Quaternion.Dot(found, found), 1e-6f);
    }

    [Fact]
    public void MatrixProductAppliesTheRightSideFirst()
    {
        Matrix4x4 a = Matrix4x4.Perspective(60f, 1.5f, 0.1f, 100f);
        Matrix4x4 b = Matrix4x4.Compose(Vector3.One, Quaternion.Euler(10f, 20f, 30f), new Vector3(1f, 2f, 3f));
        var point = new Vector4(1f, 2f, 3f, 1f);
        Assert.True((a * b * point - a * (b * point)).Length < 1e-4f);
    }

    [Fact]
    public void InverseUndoesAnyTransform()
    {
        Matrix4x4 matrix = Matrix4x4.Compose(new Vector3(5f, -6f, 7f), Quaternion.Euler(10f, 20f, 30f), new Vector3(2f, -3f, 0.5f));
        var point = new Vector3(1f, 2f, 3f);
        Near(point, matrix.Inverse.MultiplyPoint(matrix.MultiplyPoint(point)));
        Assert.Equal(-3f, matrix.Determinant, 1e-4f);
    }

    [Fact]
    public void PlaneRayCastReturnsTheDistance()
    {
        var floor = new Plane(Vector3.Up, 0f);
        Assert.True(floor.RayCast(new Ray(new Vector3(0f, 5f, 0f), Vector3.Down), out float distance));
        Assert.Equal(5f, distance);
        Assert.False(floor.RayCast(new Ray(new Vector3(0f, 5f, 0f), Vector3.Up), out distance));
        Assert.Equal(-5f, distance);
        Assert.False(floor.RayCast(new Ray(new Vector3(0f, 5f, 0f), Vector3.Right), out distance));
        Assert.Equal(0f, distance);
    }

    [Fact]
    public void AnimationCurveKeepsItsKeysInOrder()
    {
        var curve = new AnimationCurve(new Keyframe(1f, 10f), new Keyframe(0f, 0f), new Keyframe(2f, 0f));
        Assert.Equal(5f, curve.Evaluate(0.5f));
        Assert.Equal(0f, curve.Evaluate(9f));
        curve.PostWrapMode = WrapMode.Loop;
        Assert.Equal(5f, curve.Evaluate(4.5f));

        Assert.Equal(-1, curve.AddKey(1f, 3f));
        Assert.Equal(2, curve.MoveKey(0, new Keyframe(3f, 7f)));
        Assert.Equal(0, curve.MoveKey(0, new Keyframe(3f, 8f)));
        Assert.Equal([(1f, 8f), (2f, 0f), (3f, 7f)], curve.Keys.ToArray().Select(key => (key.Time, key.Value)));
    }

    [Fact]
    public void SharedRandomRepeatsAndStaysInRange()
    {
        SharedRandom.State before = SharedRandom.Current;
        SharedRandom.Seed(7);
        SharedRandom.State start = SharedRandom.Current;
        int[] first = Draw();
        Assert.Equal([0, 1, 2, 3, 4], first.Distinct().Order());
        SharedRandom.Current = start;
        Assert.Equal(first, Draw());
        SharedRandom.Current = before;

        static int[] Draw() => Enumerable.Range(0, 100).Select(_ => SharedRandom.Range(0, 5)).ToArray();
    }

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True((expected - actual).Length < 1e-4f, $"{actual} is not {expected}");
}
