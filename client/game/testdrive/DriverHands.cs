using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Turns the steering wheel and the driver's hands with the front wheels.</summary>
[FrameOrder(10)]
public sealed class DriverHands : Component
{
    private const string Turning = "wheelRotation";

    /// <summary>The wheel turns so much further than the road wheels, in degrees, but at most half around.</summary>
    private const float Ratio = 13.58f, Most = 180f;

    private Transform? _wheel;
    private Animator? _driver;
    private float _angle;

    public CarDynamics? Car { get; set; }

    protected override void OnFirstFrame()
    {
        _wheel = Transform.FindChildRecursively("SteeringWheel", false);
        _driver = GetComponentInChildren<Animator>();
    }

    protected override void OnFrame()
    {
        if (Car is null) return;
        float wanted = Maths.Clamp(Car.SteeringControl.AngleInDeg * Ratio, -Most, Most);
        _angle += (wanted - _angle) * (1f - MathF.Exp(-Clock.FrameTime / 0.04f));
        if (_wheel is not null)
        {
            Vector3 lean = _wheel.LocalEulerAngles;
            _wheel.LocalRotation = Quaternion.Euler(lean.X, 0f, 0f) * Quaternion.Euler(0f, 0f, -_angle);
        }
        if (_driver == null) return;
        _driver!.Speed = 0f;
        _driver.Play(Turning, normalizedTime: _angle / Most * 0.5f + 0.5f);
    }
}
