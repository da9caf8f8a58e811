/*
 * Tests components that turn or move a transform each frame: one that looks at a target, a
 * billboard that follows the main camera, an orbiting camera and a free flying one. Each test sets
 * up its objects, advances frames and compares directions or positions with values worked out by
 * hand. Input comes from a driver that simulates the mouse and keyboard.
 */
using ZorvikCommon.Debug;

namespace Zorvik.Tests.Presentation;

/// <summary>Objects that look at others, and cameras that orbit a target or fly freely.</summary>
public sealed class LookingTests : GameTest
{
    [Fact]
    public void LookAtTransformFacesItsTargetWithTheOffset()
    {
        var target = new SceneObject("Target");
        target.Transform.SetPositionAndRotation(new Vector3(10f, 0f, 0f), Quaternion.Euler(0f, 90f, 0f));
        var looker = new SceneObject("Looker").AddComponent<LookAtTransform>();
        StepFrames(1);
        AssertSame(Vector3.Forward, looker.Transform.Forward);
        looker.Target = target.Transform;
        // The offset is in the target's own axes. The target is turned by 90 degrees, so its right
        // is world -Z: (10, 0, 0) + (0, 0, -10) = (10, 0, -10).
        looker.LocalTargetingOffset = new Vector3(10f, 0f, 0f);
        StepFrames(1);
        AssertSame(new Vector3(1f, 0f, -1f).Normalized, looker.Transform.Forward);
    }

    [Fact]
    public void BillboardFacesTheMainCameraAndRollsWithIt()
    {
        var manager = new SceneObject("Cameras").AddComponent<CameraManager>();
        StepFrames(1);
        Camera first = Eye(new Vector3(0f, 0f, -8f), 0f);
        Camera second = Eye(new Vector3(8f, 0f, 0f), 90f);
        manager.PushCamera(first, CameraTransition.Cut);
        var board = new SceneObject("Board").AddComponent<MainCameraBillboardRotation>();
        StepFrames(2);
        // The first camera is at Z = -8, so the board's forward axis points towards the camera and
        // not along its view.
        AssertSame(Vector3.Back, board.Transform.Forward);
        AssertSame(Vector3.Up, board.Transform.Up);

        manager.PushCamera(second, CameraTransition.Cut);
        StepFrames(2);
        AssertSame(Vector3.Right, board.Transform.Forward);
        AssertSame(second.Transform.Up, board.Transform.Up);
        // The second camera is rolled by 90 degrees, so its up axis lies flat.
        Assert.Equal(0f, board.Transform.Up.Y, 1e-4f);
    }

    [Fact]
    public void OrbitalCameraZoomsWithinItsLimitsAndOrbits()
    {
        var camera = new SceneObject("Orbit").AddComponent<OrbitalCamera>();
        // The camera has created this target itself, 5 units in front of its starting place.
        Transform target = Scenes.FindObject("Cam Target")!.Transform;
        Assert.Equal(new Vector3(0f, 0f, 5f), target.Position);
        for (int i = 0; i < 300; i++)
        {
            // Scrolling stops after 150 frames. The other 150 let the distance settle at its lower
            // limit of 0.6.
            InputDriver.Scroll(new Vector2(0f, i < 150 ? 20f : 0f));
            StepFrames(1);
        }
        Assert.Equal(0.6f, Vector3.Distance(camera.Transform.Position, target.Position), 0.01f);

        // With Alt pressed, dragging moves the camera around its target. The camera keeps looking at the target.
        InputDriver.Press(Key.LeftAlt);
        InputDriver.PressMouse(new Vector2(100f, 100f));
        for (int i = 0; i < 60; i++)
        {
            InputDriver.MoveMouse(new Vector2(100f + i * 5f, 100f));
            StepFrames(1);
        }
        Assert.True(Vector3.Angle(Vector3.Forward, camera.Transform.Forward) > 10f);
        Assert.Equal(1f, Vector3.Dot(camera.Transform.Forward, (target.Position - camera.Transform.Position).Normalized), 1e-3f);

        // 200 is cut to 80. 370 and -370 first lose a full turn and become 10 and -10, which are
        // within the limits.
        Assert.Equal([80f, 10f, -10f], new[] { 200f, 370f, -370f }.Select(static angle => OrbitalCamera.ClampAngle(angle, -80f, 80f)));
    }

    [Fact]
    public void FreeFlyCameraStartsWhereItWasRepositioned()
    {
        var camera = new SceneObject("Fly").AddComponent<FreeFlyCamera>();
        camera.Reposition(new Vector3(5f, 0f, 0f), Quaternion.Euler(0f, 90f, 0f));
        InputDriver.Press(Key.W);
        GameLoop.Step();
        // The first step after Reposition must not move the camera, although W is already pressed.
        AssertSame(new Vector3(5f, 0f, 0f), camera.Transform.Position);
        StepFrames(60);
        AssertSame(Vector3.Right, camera.Transform.Forward);
        // The camera has flown 10 units along its own forward axis, which is world X after the
        // turn.
        Assert.Equal(15f, camera.Transform.Position.X, 0.5f);
        Assert.True(Mouse.StaysInWindow);
        // Disabling the camera must release the mouse, or the pointer would stay captured.
        camera.Enabled = false;
        Assert.False(Mouse.StaysInWindow);
    }

    private static void AssertSame(Vector3 expected, Vector3 actual) => Assert.Equal(0f, Vector3.Distance(expected, actual), 1e-4f);

    private static Camera Eye(Vector3 position, float roll)
    {
        var eye = new SceneObject("Eye").AddComponent<Camera>();
        eye.Transform.Position = position;
        eye.Transform.LookAt(Vector3.Zero);
        // The roll is multiplied on the right, so it turns the camera around its own view axis and
        // keeps its aim. It must follow LookAt, which sets the whole rotation.
        eye.Transform.Rotation *= Quaternion.Euler(0f, 0f, roll);
        return eye;
    }
}
