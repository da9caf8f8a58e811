using Zorvik.UI;

/// <summary>A volume in the test scene that switches to its own camera when the player's car enters.</summary>
public sealed class CameraTrigger : Volume
{
    /// <summary>Increase of the field of view, in degrees per second.</summary>
    private const float ZoomSpeed = 10f;

    [Authored]
    internal Camera? _camera;

    [Authored]
    internal bool _lookAt;

    [Authored]
    internal bool _zoom;

    /// <summary>The field of view up to which the camera zooms out, in degrees.</summary>
    [Authored]
    internal float _minFov;

    protected override void OnWake()
    {
        if (_camera != null)
            _camera.Enabled = false;
    }

    protected override void OnBodyEnter(RigidBody body)
    {
        if (body.Tag == "Player" && _camera != null && TempSceneManager._currentCamera != _camera)
            TempSceneManager.SwitchCamera(_camera);
    }

    protected override void OnFrame()
    {
        if (_camera == null || !_camera.Enabled)
            return;
        if (_lookAt && TempSceneManager._carTransform is { } car)
            _camera.Transform.LookAt(car.Position);
        if (_zoom && _camera.FieldOfView < _minFov)
            _camera.FieldOfView += ZoomSpeed * Clock.FrameTime;
    }
}

/// <summary>A camera of the test scene that moves along beside the car.</summary>
public sealed class CameraTurnAround : Component
{
    private static readonly Vector3 _fromCar = new(-3f, 2f, 0f);

    protected override void OnFrame()
    {
        if (TempSceneManager._carTransform is not { } car)
            return;
        Transform.Position = car.Position + _fromCar;
        Transform.LookAt(car.Position);
    }
}
