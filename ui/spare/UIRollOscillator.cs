using Zorvik.Inputs;

namespace Zorvik.UI.Animation;

/// <summary>Makes an image sway as if it were hanging. The image follows the tilt of the device and never stops completely.</summary>
public sealed class UIRollOscillator : Component
{
    private const float RestTolerance = 0.01f;
    private const float KickAngle = 40f;

    // Per second.
    private const float SpringFactor = 10f;
    private const float Change = 4f;

    // In degrees.
    [Authored]
    internal float _minAngle = -10f;

    [Authored]
    internal float _maxAngle = 10f;

    /// <summary>In degrees per frame.</summary>
    [Authored]
    internal float _maxVelocity = 3f;

    private float _velocity;

    protected override void OnFrame()
    {
        float target = Math.Clamp(
            TouchDeviceInputManager.TryGetInstance is null ? 0f : TouchDeviceInputManager.GetDeviceRoll(),
            _minAngle,
            _maxAngle
        );
        float angle = Transform.LocalEulerAngles.Z;
        float away = target - (angle > 180f ? angle - 360f : angle);
        if (MathF.Abs(away) <= RestTolerance && MathF.Abs(_velocity) <= RestTolerance)
            away = _velocity < 0f ? -KickAngle : KickAngle;
        float targetVelocity = Maths.Lerp(_velocity, away, Clock.FrameTime * SpringFactor);
        _velocity = Maths.Lerp(_velocity, targetVelocity, Clock.FrameTime * Change * MathF.Max(1f, MathF.Abs(_velocity)));
        _velocity = Math.Clamp(_velocity, -_maxVelocity, _maxVelocity);
        Transform.Rotate(new Vector3(0f, 0f, _velocity));
    }
}
