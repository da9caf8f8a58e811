namespace Zorvik.Driving;

/// <summary>The choice of a car on the grid, with the camera circling around it.</summary>
[FrameOrder(100)]
public sealed class CarChoice : Component
{
    private const float TurnsPerSecond = 0.018f, Away = 6.6f, Height = 1.55f;

    [Authored] internal SceneObject _screen = null!;

    /// <summary>What one gets into: a race, or a drive alone.</summary>
    [Authored] internal SceneObject _raceTitle = null!, _testTitle = null!;
    [Authored] internal Label _name = null!;
    [Authored] internal Camera _camera = null!;

    private Transform? _car;
    private float _turn = 0.09f;

    public void Show(string name, Transform car, bool isRace)
    {
        _car = car;
        _name.Text = name.ToUpperInvariant();
        if (_screen.ActiveSelf) return;
        _raceTitle.SetActive(isRace);
        _testTitle.SetActive(!isRace);
        _screen.SetActive(true);
    }

    public void Hide()
    {
        _screen.SetActive(false);
        _car = null;
    }

    protected override void OnLateFrame()
    {
        if (_car == null) return;
        _turn += TurnsPerSecond * Clock.FrameTime;
        (float sin, float cos) = MathF.SinCos(_turn * MathF.Tau);
        Vector3 middle = _car!.Position + Vector3.Up * 0.45f;
        _camera.Transform.Position = middle + _car.Rotation * new Vector3(sin * Away, Height, cos * Away);
        // The car stands beside the menu, not behind it.
        _camera.Transform.LookAt(middle - _camera.Transform.Right * 1.1f);
        _camera.FieldOfView = 40f;
        _camera.NearPlane = 0.2f;
    }
}
