/*
 * Tests a camera that looks down at a square of ground and is moved by touch, stick, TV remote or
 * a programmed journey. The constructor builds the ground and the camera and steps one frame,
 * after which the camera sees the origin from 7.5 m. The tests send input, step frames and compare
 * the aimed point and the distance, mostly through AssertSees. The last ones check calculations of
 * distance and attenuation that need no movement.
 */
using DeduzazovudIrad;
using Zorvik.Inputs;
using Machine = Engine.Platform;

namespace Zorvik.Tests.Presentation;

/// <summary>The camera that hovers over the ground.</summary>
public sealed class FreeRoamTests : GameTest
{
    /// <summary>
    /// Half the length of a side of the ground in metres, which is also where the aimed point has
    /// to stop.
    /// </summary>
    private const float Half = 50f;

    private readonly CameraFreeRoam _camera;

    public FreeRoamTests()
    {
        var ground = new SceneObject("Ground").AddComponent<MeshCollider>();
        ground.Mesh = new Mesh("Ground")
        {
            Vertices = [new(-Half, 0f, -Half), new(-Half, 0f, Half), new(Half, 0f, Half), new(Half, 0f, -Half)],
            Normals = [Vector3.Up, Vector3.Up, Vector3.Up, Vector3.Up],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        var eye = new SceneObject("Eye");
        // The ground and the pitches are set before the camera is activated, so it can use them
        // from its first frame.
        eye.SetActive(false);
        eye.AddComponent<Camera>();
        _camera = eye.AddComponent<CameraFreeRoam>();
        _camera._aimCollider = ground;
        _camera._pitchAtMinDistance = 30f;
        _camera._pitchAtMaxDistance = 60f;
        eye.SetActive(true);
        StepFrames(1);
    }

    [Fact]
    public void CameraPitchGrowsWithItsDistance()
    {
        // The distance of 7.5 m is halfway between 5 m and 10 m, so the pitch is halfway too: 30 +
        // (60 - 30) / 2 = 45 degrees.
        AssertSees(Vector3.Zero, 7.5f);
        Assert.Equal(45f, _camera.Transform.EulerAngles.X, 1e-3f);
        // This scrolls much further than needed, so the camera stops at its smallest distance.
        InputDriver.Scroll(new Vector2(0f, 100f));
        StepFrames(1);
        AssertSees(Vector3.Zero, 5f);
        Assert.Equal(30f, _camera.Transform.EulerAngles.X, 1e-3f);
    }

    [Fact]
    public void DraggedGroundStaysUnderTheFingerAndGlidesOnAfterwards()
    {
        // The camera's speed depends on the length of the previous frame. This step makes that frame as long as the next ones.
        GameLoop.Step();
        var finger = new Vector2(Screen.Width * 0.5f, Screen.Height * 0.4f);
        // This is the place on the ground under the finger. While the finger moves, the same place
        // has to stay under it to within 2 cm.
        Vector3 gripPoint = _camera.GetScreenPointToGripHit(finger).Point;
        _camera.OnTouch(finger, default, TouchPhase.Began);
        for (int i = 0; i < 10; i++)
        {
            finger += new Vector2(9f, 4f);
            _camera.OnTouch(finger, default, TouchPhase.Moved);
            GameLoop.Step();
            Assert.True(Vector3.Distance(gripPoint, _camera.GetScreenPointToGripHit(finger).Point) < 0.02f);
        }
        _camera.OnTouch(finger, default, TouchPhase.Ended);
        // The aimed point is taken at the moment of release, so the distance measured later comes
        // from gliding alone.
        Vector3 released = _camera.GetCurrentlyAimedPoint();
        Assert.True(_camera.Inertia);
        StepFrames(120);
        Assert.False(_camera.Inertia);
        Assert.True(Vector3.Distance(released, _camera.GetCurrentlyAimedPoint()) > 0.1f);
    }

    /// <summary>A stick can't move the camera beyond the edge of the ground. A motion preventer stops the camera immediately.</summary>
    [Fact]
    public void FreeRoamCameraCannotMoveBeyondTheEdgeOfTheGround()
    {
        var changes = new List<bool>();
        _camera.CanMoveChangeEvent += changes.Add;
        // Four seconds of full stick are more than enough to reach the edge, so the camera spends
        // the rest of the time pushing against it.
        for (int i = 0; i < 240; i++)
        {
            _camera.OnGamepadFreeMoveChange(Vector2.Up);
            StepFrames(1);
        }
        AssertSees(new Vector3(0f, 0f, Half), 7.5f);
        _camera.AddMotionPreventer(this, CameraFreeRoam.PreventedMotion.Zoom);
        Assert.True(_camera.CanMove && !_camera.CanZoom);
        _camera.AddMotionPreventer(this, CameraFreeRoam.PreventedMotion.Any);
        Assert.Equal((CameraFreeRoam.ControlType.None, false), (_camera.CurrentControl, _camera.Inertia));
        _camera.RemoveMotionPreventer(this, CameraFreeRoam.PreventedMotion.Any);
        // Preventing only the zoom raised no event. The two entries come from adding and removing
        // the preventer for any motion.
        Assert.Equal([false, true], changes);

        // The aimed point at z = 50 lies outside the new bounds. It moves to their centre, not to
        // the nearest edge at z = 5.
        _camera.SetBounds(new Vector3(-5f, 0f, -5f), new Vector3(5f, 0f, 5f), AimingPolicy.AimIfOutOfNewBounds, 0f, initDistance: false);
        AssertSees(Vector3.Zero, 7.5f);
        _camera.SetBounds(Vector3.Zero, Vector3.Zero, AimingPolicy.ForceAim, 0f, initDistance: false);
        // Bounds with two equal corners don't shrink to a point: a place 4 m away along both axes
        // still counts as inside.
        Assert.True(_camera.IsPointInBounds(new Vector3(4f, 0f, 4f)));
    }

    /// <summary>A finger on the touch surface of a TV remote moves the camera. When the finger stops, the camera comes to rest.</summary>
    [Fact]
    public void TvRemotesTouchSurfaceMovesTheCameraLikeAStick()
    {
        // The platform is shared by the whole process, so it is put back in the finally block even
        // if a check fails. Otherwise later tests would run as if on a TV.
        Machine before = Device.Platform;
        Device.Platform = Machine.tvOS;
        try
        {
            Assert.NotNull(ZorvikInputManager.Instance);
            StepFrames(2);
            InputManager.Reload();
            InputDevice remote = InputManager.GetDeviceManager<EngineInputDeviceManager>()!.DetectNewJoystickDevice(3, "Remote")!;
            InputManager.AttachDevice(remote);
            StepFrames(2);
            // The remote has to be attached and then activated, with frames in between, before the
            // input module reports it as the current device.
            remote.RequestActivation();
            StepFrames(2);
            Assert.True(ZorvikStandaloneInputModule.IsCurrentDeviceAnAppleTVRemote());

            _camera._siriRemoteSensitivityCurve = AnimationCurve.Constant(1f);
            var finger = new Vector2(300f, 300f);
            for (int i = 0; i < 30; i++, finger += new Vector2(0f, 12f))
            {
                _camera.OnRemoteTouch(finger, default, TouchPhase.Moved);
                StepFrames(1);
            }
            Vector3 led = _camera.GetCurrentlyAimedPoint();
            // The finger moved only upwards, so the camera should go forwards with hardly any
            // drift to the side.
            Assert.True(led.Z > 1f && MathF.Abs(led.X) < 0.1f, $"{led}");
            for (int i = 0; i < 120; i++)
            {
                _camera.OnRemoteTouch(finger, default, TouchPhase.Stationary);
                StepFrames(1);
            }
            Vector3 rested = _camera.GetCurrentlyAimedPoint();
            StepFrames(10);
            // The current distance is passed in, so this compares only the aimed point.
            AssertSees(rested, _camera.CurrentDistance);
        }
        finally
        {
            Device.Platform = before;
        }
    }

    [Fact]
    public void CameraTravelEndsAtItsTarget()
    {
        int ended = 0;
        _camera.TravelEnded += () => ended++;
        _camera.AimAt(new Vector3(10f, 0f, 10f), 5f, travelDuration: 0f);
        // With a duration of 0 the event is raised within the call, before another frame.
        Assert.Equal(1, ended);
        AssertSees(new Vector3(10f, 0f, 10f), 5f);
        _camera.AimAt(new Vector3(-10f, 0f, 0f), 10f, travelDuration: 0.5f);
        // The journey takes 30 frames. After 10 the camera is still under way and can't be moved
        // by the user, and after 40 it has arrived.
        StepFrames(10);
        Assert.Equal((CameraFreeRoam.ControlType.Travel, false), (_camera.CurrentControl, _camera.CanMove));
        StepFrames(30);
        Assert.Equal((2, true), (ended, _camera.CanMove));
        AssertSees(new Vector3(-10f, 0f, 0f), 10f);
    }

    // With a field of view of 60 degrees, 9.2376 m are visible from a distance of 8 m. The calculated distance is slightly inexact.
    [Fact]
    public void CameraDistanceFitsATargetSizeOrTwoSpheresInTheView()
    {
        // Equal values keep the field of view the same at any distance, so the visible size
        // depends on the distance alone: 2 * 8 * tan(30°) = 9.2376.
        _camera._fovAtMinDistance = 60f;
        _camera._fovAtMaxDistance = 60f;
        // The result is 5 + 5 * 77 / 128, which fits a search that halves the range from 5 m to 10
        // m seven times. The comparison is exact, so a different number of steps would change the
        // expected value.
        Assert.Equal(8.0078125f, _camera.GetDistanceForTargetSize(9.2376f, 9.2376f, 1f, usePitch: false));
        Vector3 one = new(-1f, 0f, 0f);
        Vector3 other = new(1f, 0f, 0f);
        Assert.True(
            CameraFreeRoamHelpers.GetIdealPositionForTwoSpheresInFrustum(
                _camera,
                one,
                other,
                0.5f,
                0.5f,
                0f,
                out Vector3 target,
                out float near,
                12
            )
        );
        // The helper only calculates a place and a distance. The camera itself hasn't moved.
        AssertSees(Vector3.Zero, 7.5f);
        Assert.True(target.Length < 1e-3f);
        Assert.True(
            CameraFreeRoamHelpers.GetIdealPositionForTwoSpheresInFrustum(
                _camera,
                one * 4f,
                other * 4f,
                1f,
                1f,
                0f,
                out _,
                out float far,
                12
            )
        );
        Assert.True(far > near, $"{far} {near}");
        // These spheres are 60 m apart. From 10 m the view is about 11.5 m high, so it would have
        // to be more than five times as wide as high.
        Assert.False(
            CameraFreeRoamHelpers.GetIdealPositionForTwoSpheresInFrustum(_camera, one * 30f, other * 30f, 1f, 1f, 0f, out _, out _, 12)
        );
    }

    [Theory]
    [InlineData(CameraFreeRoamIntentAttenuation.AttenuationFormula.Pow, 0.4f, 20f, 0.6256f)]
    [InlineData(CameraFreeRoamIntentAttenuation.AttenuationFormula.Linear, 0.5f, 30f, 0.6667f)]
    [InlineData(CameraFreeRoamIntentAttenuation.AttenuationFormula.Linear, 0.5f, 10f, 1f)]
    public void CameraMovementIsAttenuatedByDistance(
        CameraFreeRoamIntentAttenuation.AttenuationFormula formula,
        float parameter,
        float distance,
        float expected
    ) =>
        Assert.Equal(
            expected,
            new CameraFreeRoamIntentAttenuation { Formula = formula, FormulaParameter = parameter }
                .Attenuate(Vector3.Right, distance)
                .X,
            1e-4f
        );

    private void AssertSees(Vector3 point, float distance)
    {
        // The aimed point may be off by 1 cm, but the distance only by 1 mm.
        Assert.True(Vector3.Distance(point, _camera.GetCurrentlyAimedPoint()) < 0.01f, $"{_camera.GetCurrentlyAimedPoint()}");
        Assert.Equal(distance, _camera.CurrentDistance, 1e-3f);
    }
}
