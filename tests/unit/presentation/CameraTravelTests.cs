/*
 * Moves two kinds of camera through simulated frames and compares their positions with worked
 * values. One test drags a finger to pull a spline camera along its path. The other sends a camera
 * from place to place and collects its events in a list, so that their order and number can be
 * checked too. Sixty frames make one second, which is how frame counts turn into times here.
 */
using Zorvik.TrackCommon;

namespace Zorvik.Tests.Presentation;

/// <summary>Cameras that travel along a spline or from place to place.</summary>
public sealed class CameraTravelTests : GameTest
{
    /// <summary>The path leads 40 m along x, in two segments.</summary>
    [Fact]
    public void DragMovesTheSplineCameraWithInertia()
    {
        new SceneObject("Fingers").AddComponent<TouchDeviceInputManager>();
        Spline way = new SceneObject("Way").AddComponent<Spline>();
        // The turned first vertex makes local forward point along x, so the later vertices lie at
        // x = 10 and x = 10 + 30 = 40.
        way.AddVertex().Transform(Matrix4x4.Rotate(Quaternion.Euler(0f, 90f, 0f)));
        way.InsertVertex(1, new SplineVertex { InitialLocalForwardPosition = 10f });
        way.InsertVertex(2, new SplineVertex { InitialLocalForwardPosition = 30f });
        var holder = new SceneObject("Eye");
        // The camera gets its path and its starting place while it is inactive, so both are there
        // when it is activated.
        holder.SetActive(false);
        var camera = holder.AddComponent<CameraSpline>();
        camera._spline = way;
        camera._touchSensitivity = 100f;
        camera.PutClosestTo(new Vector3(25f, 4f, 3f));
        holder.SetActive(true);
        Assert.Equal(25f, camera.Distance, 0.1f);
        Assert.Equal(25f, camera.Transform.Position.X, 0.1f);

        InputDriver.PutFinger(1, new Vector2(600f, 300f));
        StepFrames(1);
        for (int i = 1; i <= 8; i++)
        {
            InputDriver.MoveFinger(1, new Vector2(600f + i * 10f, 300f));
            StepFrames(1);
        }
        // A drag to the right moves the camera back along the path, by 100 m for the whole width of the screen.
        float pulled = camera.Distance;
        Assert.Equal(25f - 80f * 100f / Screen.Width, pulled, 1f);
        InputDriver.LiftFinger(1, new Vector2(680f, 300f));
        StepFrames(60);
        // The camera must run on by at least another metre in the direction of the drag, but not
        // past the start of the path.
        Assert.InRange(camera.Distance, 0f, pulled - 1f);

        camera.PutAtSplinePosition(100f);
        Assert.Equal(40f, camera.Distance, 0.1f);
    }

    // The distance of a flight, and the camera's height halfway, in metres.
    [Theory]
    [InlineData(20f, 0f)]
    [InlineData(35f, 5f)]
    [InlineData(50f, 10f)]
    [InlineData(300f, 10f)]
    public void CameraFlightsOverLongDistancesFollowAnArc(float way, float height)
    {
        CameraTravelParabolic flight = AddFlight();
        List<string> events = [];
        flight.TravelNearEndedEvent += () => events.Add("near");
        flight.TravelEnded += () => events.Add("there");
        flight.Travel(Vector3.Zero, Quaternion.Identity, new Vector3(0f, 0f, way), Quaternion.Identity, 1f);
        StepFrames(30);
        // The height grows evenly between 20 m and 50 m: (35 - 20) / (50 - 20) * 10 m = 5 m.
        Assert.Equal(height, flight.Transform.Position.Y, 0.1f);
        // One frame covers 1/60 of the way, about 1.7%, so this tolerance forgives a single frame.
        Assert.Equal(way / 2f, flight.Transform.Position.Z, way * 0.02f);
        Assert.Empty(events);
        StepFrames(40);
        Assert.Equal(["near", "there"], events);
        Assert.Equal((new Vector3(0f, 0f, way), false), (flight.Transform.Position, flight.IsTravelling));

        // A flight with a duration of 0 ends immediately.
        flight.Travel(Vector3.Up, Quaternion.Identity, 0f);
        Assert.Equal(Vector3.Up, flight.Transform.Position);
        Assert.Equal("there", events[^1]);
        // The third event is the second "there". A flight that ends at once raises no "near".
        Assert.Equal(3, events.Count);
    }

    private static CameraTravelParabolic AddFlight()
    {
        var flight = new SceneObject("Flight").AddComponent<CameraTravelParabolic>();
        flight._speedCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        flight._parabolicHeight = 10f;
        flight._parabolicCurve = AnimationCurve.Linear((0f, 0f), (0.5f, 1f), (1f, 0f));
        return flight;
    }
}
