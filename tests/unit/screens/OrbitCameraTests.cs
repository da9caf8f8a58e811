using Zorvik.Common.Camera;

namespace Zorvik.Tests.Screens;

/// <summary>What moves the main menu's camera: presets, drags and idle time.</summary>
public sealed class OrbitCameraTests : EngineTest
{
    private readonly OrbitCameraConfig _home = new() { autoRotate = false };
    private readonly OrbitCameraConfig _turning = new()
    {
        angle = 350f,
        autoRotate = true,
        autoRotateSpeed = 2f,
        enableZoom = true,
        minZoomFov = 20f,
    };
    private readonly OrbitCamera _orbit;

    public OrbitCameraTests()
    {
        var holder = new SceneObject("Orbit");
        holder.SetActive(false);
        var eye = new SceneObject("Eye");
        eye.Transform.SetParent(holder.Transform, keepWorldPlace: false);
        _orbit = holder.AddComponent<OrbitCamera>();
        _orbit._camera = eye.AddComponent<Camera>();
        _orbit._target = new SceneObject("Target").Transform;
        _orbit._config = _home;
        _orbit._defaultConfig = _home;
        _orbit._navCustoConfig = _turning;
        holder.SetActive(true);
    }

    private float Yaw => _orbit.Transform.EulerAngles.Y;

    [Fact]
    public void CameraTurnsToAPresetViewTheShorterWayWithinASecond()
    {
        _orbit.SetDefaultConfig(keepOrientation: false);
        Run(1.1f);
        Assert.Equal((35f, 20f), (MathF.Round(Yaw, 2), MathF.Round(_orbit.Transform.EulerAngles.X, 2)));
        Assert.Equal(7f, Vector3.Distance(_orbit.Transform.Position, _orbit.Target!.Position), 0.01f);
        _turning.autoRotate = false;
        _orbit.SetCustoPosition(false);
        float least = 360f;
        for (int i = 0; i < 66; i++)
        {
            GameLoop.Step(1.0 / 60);
            least = MathF.Min(least, MathF.Abs(Maths.DeltaAngle(180f, Yaw)));
        }
        Assert.Equal(350f, Yaw, 0.01f);
        Assert.True(least > 100f);
        _orbit.SetDefaultConfig(keepOrientation: true);
        Run(1.1f);
        Assert.Equal(350f, Yaw, 0.01f);
    }

    /// <summary>The same drag turns the camera equally far at any frame rate. After the release, the camera keeps turning and slows down.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void DraggedCameraKeepsTurningAfterTheRelease(int rate)
    {
        _orbit.SetDefaultConfig(keepOrientation: false);
        Run(1.1f);
        Drag(rate, seconds: 0.5f, speed: 300f);
        float dragged = Yaw - 35f;
        Assert.Equal(150f * 5f * Maths.ToRadians, dragged, 1.5f);
        _orbit.DisableControl();
        Run(1f, rate);
        Assert.InRange(Yaw - 35f - dragged, 13f, 18f);
    }

    [Fact]
    public void CameraControlIsEnabledOnlyAfterTheCameraMoveEnds()
    {
        _orbit.SetDefaultConfig(keepOrientation: false);
        Run(0.2f);
        _orbit.EnableControl();
        Assert.False(_orbit.IsControlEnabled);
        _orbit.DisableControl();
        Run(1.2f);
        Assert.False(_orbit.IsControlEnabled);
        _orbit.SetDefaultConfig(keepOrientation: false);
        _orbit.EnableControl();
        Run(1.2f);
        Assert.True(_orbit.IsControlEnabled);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void IdleCameraTurnsEquallyFastAtAnyFrameRate(int rate)
    {
        _orbit.SetCustoPosition(false);
        Run(1.1f);
        _orbit.EnableControl();
        _orbit.DisableControl();
        Run(1.5f, rate);
        float resting = Yaw;
        Run(3f, rate);
        float before = Yaw;
        Assert.NotEqual(resting, before);
        Run(1f, rate);
        // The camera turns as fast as during a drag of 120 pixels per second.
        Assert.Equal(2f * 60f * 5f * Maths.ToRadians, MathF.Abs(Maths.DeltaAngle(before, Yaw)), 0.3f);
    }

    [Fact]
    public void MouseWheelZoomIsUndoneAfterAFewSeconds()
    {
        _orbit.SetCustoPosition(false);
        Run(1.1f);
        float wide = _orbit._camera.FieldOfView;
        InputDriver.Scroll(new Vector2(0f, 3f));
        Run(1f);
        Assert.True(_orbit._camera.FieldOfView < wide - 5f);
        Run(5f);
        Assert.Equal(wide, _orbit._camera.FieldOfView, 0.1f);
    }

    private static void Run(float seconds, int rate = 60)
    {
        for (int i = 0; i < seconds * rate; i++)
            GameLoop.Step(1.0 / rate);
    }

    private void Drag(int rate, float seconds, float speed)
    {
        float x = 100f;
        InputDriver.PutFinger(1, new Vector2(x, 100f));
        GameLoop.Step(1.0 / rate);
        _orbit.EnableControl();
        for (int i = 0; i < seconds * rate; i++)
        {
            InputDriver.MoveFinger(1, new Vector2(x += speed / rate, 100f));
            GameLoop.Step(1.0 / rate);
        }
        InputDriver.LiftFinger(1, new Vector2(x, 100f));
    }
}
