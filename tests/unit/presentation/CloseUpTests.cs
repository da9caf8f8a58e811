/*
 * Tests a camera that orbits a car, and the curved outlines that bound its distance and bearing.
 * The first tests build outlines from a square and compare their limits with worked numbers. The
 * others open the camera on a target at the origin, send it touches, scrolling and keys, and check
 * its position after some frames. Shape, Open and Drag do this setting up. Drag leaves the finger
 * down, so a test that needs a release sends the Ended phase itself.
 */
using DeduzazovudIrad;

namespace Zorvik.Tests.Presentation;

/// <summary>The camera that shows a car from close by, and the shapes that limit it.</summary>
public sealed class CloseUpTests : GameTest
{
    /// <summary>
    /// The corners run in order around the square, so neighbours in the list are joined by a side.
    /// </summary>
    private static readonly Vector3[] _square = [new(-5f, 0f, 5f), new(5f, 0f, 5f), new(5f, 0f, -5f), new(-5f, 0f, -5f)];

    // The square's sides bulge: the middle of a side is 6.875 m from the centre instead of 5 m.
    [Theory]
    [InlineData(0f, 6.875f)]
    [InlineData(90f, 6.875f)]
    [InlineData(-90f, 6.875f)]
    [InlineData(180f, 6.875f)]
    public void OuterLimitsGiveTheCamerasMaximumDistanceByBearing(float bearing, float expected)
    {
        // The value 6.875 fits a cubic curve between corners at 5 m whose tangents end at 7.5 m:
        // (5 + 3 * 7.5 + 3 * 7.5 + 5) / 8 = 6.875.
        var shape = Shape<OrbitalCamLimitsExtern>(_square);
        Vector3 way = Quaternion.Euler(0f, bearing, 0f) * Vector3.Forward;
        Assert.Equal(expected, shape.GetLimitedMaxDistance(Vector3.Zero, way * 100f), 1e-3f);
        Assert.Equal(expected, shape.GetMaxDistance(way), 1e-3f);
        // Only the horizontal distance is limited: 9 m becomes 2 m, while the height of 3 m stays.
        Assert.Equal(new Vector3(0f, 3f, 2f), OrbitalCamLimitsExtern.GetLimitedPosition(new Vector3(0f, 3f, 9f), 2f, Vector3.Zero));
        // A single corner has no sides, so it sets no limit.
        Assert.Equal(float.MaxValue, Shape<OrbitalCamLimitsExtern>([Vector3.Zero]).GetLimitedMaxDistance(Vector3.Zero, way));
    }

    /// <summary>
    /// The limit falls evenly from the outline's 6.875 m at pitch 0 to 2 m at pitch 90, and pitches
    /// outside this range count as its nearest end. At 45 degrees it is (6.875 + 2) / 2 = 4.4375.
    /// </summary>
    [Theory]
    [InlineData(-10f, 6.875f)]
    [InlineData(45f, 4.4375f)]
    [InlineData(90f, 2f)]
    [InlineData(120f, 2f)]
    public void CameraMayComeCloserFromAboveThanFromTheSide(float pitch, float expected) =>
        Assert.Equal(
            expected,
            Shape<OrbitalCamLimitsIntern>(_square).GetLimitedMinDistance(Vector3.Zero, Vector3.Right * 100f, pitch),
            1e-3f
        );

    // Bearings in degrees, from the x axis towards the z axis. The camera is at the bearing "from" and wants to move to the bearing "to".
    [Theory]
    [InlineData(30f, 150f, 100f, 20f, 30f)]
    [InlineData(30f, 150f, 100f, 170f, 150f)]
    [InlineData(30f, 150f, 100f, 60f, 60f)]
    [InlineData(30f, 150f, 100f, 260f, 260f)]
    [InlineData(40f, 38f, 39f, 38.5f, 39f)]
    public void CameraYawIsClampedToItsLimits(float lowest, float highest, float from, float to, float expected)
    {
        // Two cases go beyond a plain clamp. The bearing 260 lies outside the limits of 30 and 150
        // but is returned unchanged. With a lowest limit of 40 above a highest limit of 38, the
        // camera stays at its bearing of 39.
        var shape = Shape<OrbitalCamLimitsExtern>(_square);
        shape.YawLimitMin = lowest;
        shape.YawLimitMax = highest;
        Vector3 clamped = shape.ClampYaw(Vector3.Zero, At(from), At(to));
        Assert.True(Vector3.Distance(At(expected), clamped) < 1e-3f, $"{clamped}");

        static Vector3 At(float bearing) => new(MathF.Cos(bearing * Maths.ToRadians) * 4f, 1f, MathF.Sin(bearing * Maths.ToRadians) * 4f);
    }

    // Number of drawn lines. Each of the four sides has ten lines for its curve and two for its tangents. The outer shape adds two yaw limits. The
    // inner shape draws each curve twice.
    [Theory]
    [InlineData(true, 50)]
    [InlineData(false, 88)]
    public void CameraLimitsAreDrawnAsGizmos(bool isOuter, int pieces)
    {
        OrbitalCamLimits shape = isOuter ? Shape<OrbitalCamLimitsExtern>(_square) : Shape<OrbitalCamLimitsIntern>(_square);
        if (shape is OrbitalCamLimitsExtern outer)
        {
            outer.UseYawLimits = true;
            outer.YawLimitMax = 90f;
        }
        Mesh drawn = Gizmos.Show("Shape", shape.Transform, shape.DrawLimits).GetComponent<MeshFilter>()!.SharedMesh!;
        // A line is drawn as a box, so the vertex count divided by that of one box gives the
        // number of lines: 4 * 12 + 2 = 50 and 4 * 22 = 88.
        Assert.Equal(pieces, drawn.VertexCount / Shapes.Box().VertexCount);
        // The curves reach only 6.875 m. The ends of the tangents make the drawing 7.5 m wide to
        // each side, and the tolerance leaves room for the thickness of the lines.
        Assert.Equal(7.5f, drawn.Bounds.Max.X, 0.2f);
        Assert.Equal(Vector3.Zero, shape.ComputeCenter());
    }

    [Fact]
    public void DragTurnsTheCameraWithInertia()
    {
        CameraCloseUp camera = Open();
        Vector3 first = camera.Transform.Position;
        Drag(camera, new Vector2(Screen.Width / 100f, 0f), frames: 10);
        // Ten frames of a hundredth of the screen's width make a tenth of the width, which is 300
        // / 10 = 30 degrees. Flat removes the height so that the angle is a pure change of
        // bearing, which works because the car stands at the origin.
        float dragged = Vector3.Angle(Flat(first), Flat(camera.Transform.Position));
        // From far away a drag across the screen turns the camera by 300 degrees.
        Assert.Equal(30f, dragged, 0.5f);
        camera.OnTouch(default, default, TouchPhase.Ended);
        StepFrames(60);
        float ranOn = Vector3.Angle(Flat(first), Flat(camera.Transform.Position)) - dragged;
        Assert.InRange(ranOn, 5f, 60f);
        Vector3 rest = camera.Transform.Position;
        StepFrames(30);
        Assert.Equal(0f, Vector3.Distance(rest, camera.Transform.Position), 1e-2f);

        // A finger that is held in place stops the camera.
        Drag(camera, new Vector2(Screen.Width / 100f, 0f), frames: 5);
        // No touches are sent during these frames, which stands for a finger at rest. The speed of
        // the drag has to be gone before the finger is lifted.
        StepFrames(30);
        camera.OnTouch(default, default, TouchPhase.Ended);
        rest = camera.Transform.Position;
        StepFrames(30);
        Assert.Equal(0f, Vector3.Distance(rest, camera.Transform.Position), 1e-2f);
    }

    [Fact]
    public void CameraNeverEntersTheCarOrTheFloor()
    {
        CameraCloseUp camera = Open();
        // The scaled corners lie at 1.5 m, so the middle of a side is 6.875 * 0.3 = 2.06 m from
        // the centre. From above the camera may come closer.
        camera.SetCamLimitsIntern(Shape<OrbitalCamLimitsIntern>([.. _square.Select(static corner => corner * 0.3f)]));
        for (int i = 0; i < 400; i++)
        {
            // The first 200 frames zoom in and the rest zoom out, while the vertical drag changes
            // direction after 50 frames. This pushes the camera against its limits in many
            // combinations.
            InputDriver.Scroll(new Vector2(0f, i < 200 ? 3f : -3f));
            Drag(camera, new Vector2(7f, i / 50 % 2 == 0 ? -60f : 60f), frames: 1);
            Assert.InRange(camera.Transform.Position.Y, 0f, 10f);
            Assert.InRange(camera.CurrentDistance, 1.4f, 4.001f);
            Assert.Equal(1f, Vector3.Dot(camera.Transform.Forward, (camera.TargetPosition - camera.Transform.Position).Normalized), 1e-3f);
        }
        Assert.True(camera.IsAtMaxDistance);
        // The request takes the camera from its farthest to its nearest distance, over several
        // frames.
        camera.OnGamepadRequestChangeZoom();
        StepFrames(45);
        Assert.Equal(camera.CurrentMinDistance, camera.CurrentDistance, 1e-2f);
    }

    /// <summary>A collider on the clearance layer keeps the camera away. A camera that can't move still reports slides of the finger.</summary>
    [Fact]
    public void ObstacleAndMovePreventerLimitTheCamera()
    {
        var box = new SceneObject("Box") { Layer = Zorvik.Graphics.SceneLayers.Clearance }.AddComponent<BoxCollider>();
        box.Size = Vector3.One * 3f;
        CameraCloseUp camera = Open();
        StepFrames(2);
        // The faces of the box are 1.5 m from the centre, so the camera keeps some room between
        // itself and the obstacle.
        Assert.InRange(camera.CurrentMinDistance, 1.9f, 2.5f);

        var slides = new List<Vector2>();
        camera.Slide += slides.Add;
        camera.AddMovePreventer(this);
        Vector3 rest = camera.Transform.Position;
        Drag(camera, new Vector2(20f, 0f), frames: 3);
        Assert.Equal(rest, camera.Transform.Position);
        Assert.Equal(3, slides.Count);
    }

    [Fact]
    public void CameraPlacerCyclesThroughSavedPositions()
    {
        CameraCloseUp camera = Open();
        var placer = new SceneObject("Placer").AddComponent<CameraPlacer>();
        placer._camera = camera;
        Vector3[] places = [new(0f, 1f, 3f), new(3f, 1f, 0f), new(0f, 2f, -3f)];
        // With Shift held, C saves the camera's current position. Shift stays down for the arrow
        // keys as well.
        InputDriver.Press(Key.LeftShift);
        foreach (Vector3 place in places)
        {
            camera.Transform.LocalPosition = place;
            Tap(Key.C);
        }
        // The steps wrap around at both ends: the first step to the left reaches the last
        // position, and the last step to the right reaches the first. Select is lazy, so the keys
        // are tapped while the assertion reads the sequence.
        Assert.Equal(
            [places[2], places[1], places[2], places[0]],
            new[] { Key.LeftArrow, Key.LeftArrow, Key.RightArrow, Key.RightArrow }.Select(GoOn)
        );
        placer._cameraPositions[1].delete = true;
        placer.CleanPositions();
        // The camera was at the first position. With the middle one deleted, the next to the right
        // is the former third.
        Assert.Equal(places[2], GoOn(Key.RightArrow));

        Vector3 GoOn(Key key)
        {
            Tap(key);
            return camera.Transform.LocalPosition;
        }

        static void Tap(Key key)
        {
            InputDriver.Press(key);
            StepFrames(1);
            InputDriver.Release(key);
            // The frame after the release lets the next tap of the same key count as a new press.
            StepFrames(1);
        }
    }

    private static CameraCloseUp Open()
    {
        var camera = new SceneObject("Eye").AddComponent<CameraCloseUp>();
        camera.LookAtTarget(new SceneObject("Car").Transform, Vector3.Forward, distanceRatio: 1f);
        StepFrames(1);
        return camera;
    }

    private static void Drag(CameraCloseUp camera, Vector2 motion, int frames)
    {
        camera.OnTouch(default, default, TouchPhase.Began);
        for (int i = 0; i < frames; i++)
        {
            camera.OnTouch(default, motion, TouchPhase.Moved);
            StepFrames(1);
        }
    }

    private static Vector3 Flat(Vector3 position) => position with { Y = 0f };

    private static T Shape<T>(Vector3[] corners)
        where T : OrbitalCamLimits, new()
    {
        var holder = new SceneObject("Shape");
        holder.SetActive(false);
        var shape = holder.AddComponent<T>();
        shape._vertexList.AddRange(corners.Select(static corner => new OrbitalCamLimitsVertex { Pos = corner }));
        // The curves are computed from the corners, so the corners must be in the list first. The
        // shape is activated only once both are complete.
        shape.ComputeBezierList(shape.BezierList);
        holder.SetActive(true);
        return shape;
    }
}
