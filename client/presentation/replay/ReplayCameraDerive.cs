using Zorvik.Common;

/// <summary>Turns the camera slightly away from its target, as if it were held by hand.</summary>
public sealed class ReplayCameraDerive : Component
{
    /// <summary>In degrees.</summary>
    [Authored]
    internal float _amplitude = 1f;

    // In seconds.
    [Authored]
    internal float _timeToReachTarget = 1f;

    [Authored]
    internal float _smoothTime;

    // In degrees per second. _currentSpeed is an acceleration, in degrees per second squared.
    private Vector3 _currentSpeed;
    private Vector3 _dampedTargetSpeed;
    private Vector3 _currentTargetSpeed;

    private Vector3 _oldTargetToReach;
    private float _timeUp = 2f;
    private float _anglePitch;
    private float _angleYaw;

    /// <summary>Turns the camera a little. Called once per frame, after the camera was aimed.</summary>
    public void UpdateCameraDerive(float deltaTime)
    {
        if (_timeUp > _timeToReachTarget)
            PickRandomTarget();
        _dampedTargetSpeed = Maths.SmoothDamp(_dampedTargetSpeed, _currentTargetSpeed, ref _currentSpeed, _smoothTime, deltaTime);
        _anglePitch += _dampedTargetSpeed.X * deltaTime;
        _angleYaw += _dampedTargetSpeed.Y * deltaTime;
        Transform.LocalRotation *= Quaternion.Euler(_anglePitch, _angleYaw, 0f);
        _timeUp += deltaTime;
    }

    private void PickRandomTarget()
    {
        var target = new Vector3(PickRandomAngle(), PickRandomAngle(), 0f);
        if (_timeToReachTarget > 0f)
            _currentTargetSpeed = (target - _oldTargetToReach) / _timeToReachTarget;
        _oldTargetToReach = target;
        _timeUp = 0f;
    }

    private float PickRandomAngle()
    {
        float drawn = SharedRandom.Range(-1f, 1f);
        float eased = Easing.EaseInOut(MathF.Abs(drawn), EasingType.Sine);
        return _amplitude * (drawn < 0f ? eased : 1f - eased);
    }
}
