using static CameraExtensions;

namespace Zorvik.Tests.Presentation;

/// <summary>Tests which things a camera sees, and where they appear on the screen.</summary>
public sealed class CameraViewTests : GameTest
{
    private readonly Camera _camera = new SceneObject("Eye").AddComponent<Camera>();

    public CameraViewTests()
    {
        _camera.FieldOfView = 90f;
        _camera.NearPlane = 1f;
        _camera.FarPlane = 100f;
        _camera.Aspect = 2f;
    }

    // At 10 m the view reaches 10 m up and down, and 20 m to each side.
    [Theory]
    [InlineData(0f, 0f, 10f, FrustumState.Inside)]
    [InlineData(0f, 0f, 1f, FrustumState.Intersects)]
    [InlineData(0f, 0f, 102f, FrustumState.Outside)]
    [InlineData(0f, 0f, -10f, FrustumState.Outside)]
    [InlineData(0f, 8f, 10f, FrustumState.Inside)]
    [InlineData(0f, 11f, 10f, FrustumState.Intersects)]
    [InlineData(0f, -12f, 10f, FrustumState.Outside)]
    [InlineData(17f, 0f, 10f, FrustumState.Inside)]
    [InlineData(-21f, 0f, 10f, FrustumState.Intersects)]
    [InlineData(23f, 0f, 10f, FrustumState.Outside)]
    public void FrustumTestClassifiesSpheres(float x, float y, float z, FrustumState expected) =>
        Assert.Equal(expected, _camera.IsSphereInFrustum(new Vector3(x, y, z), 1f));

    [Fact]
    public void MovedPointStaysInsideTheCamerasFrustum()
    {
        Vector3 start = new(0f, 0f, 10f);
        Assert.Equal(new Vector3(3f, 0f, 10f), _camera.KeepMoveInsideFrustum(start, new Vector3(3f, 0f, 0f), Vector3.Zero));
        // At the edge of the view, a move continues along the edge. This move points straight at the edge, so it stops there.
        Vector3 end = _camera.KeepMoveInsideFrustum(start, new Vector3(0f, 30f, 0f), Vector3.Forward);
        Assert.Equal(10f, end.Y, 0.01f);
        Assert.Equal(10f, end.Z, 0.01f);

        Assert.True(
            _camera.ScreenPointToPlanePoint(
                new Vector2(Screen.Width / 2f, Screen.Height / 2f),
                new Plane(Vector3.Back, start),
                out Vector3 point
            )
        );
        Assert.Equal(0f, Vector3.Distance(start, point), 0.01f);
    }

    // Positions are measured from the centre of the screen, as fractions of half its size.
    [Theory]
    [InlineData(0.5f, 0.5f, false, 0.5f, 0.5f)]
    [InlineData(1f, 0f, true, 0.5f, 0f)]
    [InlineData(0f, -1f, true, 0f, -0.5f)]
    [InlineData(1f, 0.7f, true, 0.5f, 0.35f)]
    [InlineData(0.9f, 1f, true, 0.45f, 0.5f)]
    public void PointsOutsideTheComfortZoneAreMovedTowardsTheCentre(float x, float y, bool isMoved, float expectedX, float expectedY)
    {
        _camera.ResetAspect();
        var half = new Vector2(Screen.Width / 2f, Screen.Height / 2f);
        Vector3 place = _camera.ScreenToWorldPoint(new Vector3(half.X * (1f + x), half.Y * (1f + y), 10f));
        Assert.Equal(isMoved, new CameraComfortZone().PutInComfortZone(_camera, place, out Vector3 screen));
        Assert.Equal(expectedX, screen.X / half.X - 1f, 0.01f);
        Assert.Equal(expectedY, screen.Y / half.Y - 1f, 0.01f);
    }
}
