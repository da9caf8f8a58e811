/// <summary>Turns the camera slightly in random directions at very high speed.</summary>
[FrameOrder(110)]
public sealed class CameraShakeHighSpeed : ICameraShake
{
    // In km/h.
    [Authored]
    internal float _minSpeed = 160f;

    [Authored]
    internal float _maxSpeed = 350f;

    /// <summary>Amplitude at full speed, in degrees.</summary>
    [Authored]
    internal float _amplitude = 5f;

    // Seconds.
    [Authored]
    internal float _minTimeBeforeNextTarget = 0.05f;

    [Authored]
    internal float _maxTimeBeforeNextTarget = 0.1f;

    [Authored]
    internal float _smoothTime = 0.1f;

    private float _timeBeforeNextTarget;
    private float _currentTime;
    private Vector3 _angles;
    private Vector3 _angleVelocity;
    private Vector3 _target;
    private bool _active;
    private bool _paused;

    /// <summary>
    /// Chooses the angles that OnLateFrame applies. Without a car that has dynamics the speed is 0,
    /// which ends in the inactive branch.
    /// </summary>
    protected override void OnFrame()
    {
        if (_paused)
            return;
        float ratio = Maths.InverseLerp(_minSpeed, _maxSpeed, GetActorSpeed());
        if (ratio <= 0f)
        {
            if (_active)
            {
                // Resets everything at once, so the next burst starts from rest and not from old
                // angles or velocity.
                _active = false;
                _currentTime = 0f;
                _timeBeforeNextTarget = 0f;
                _angles = default;
                _angleVelocity = default;
                _target = default;
            }
            return;
        }
        _active = true;
        // Both values start at 0, so the first active frame picks no target and the second one
        // does.
        if (_currentTime > _timeBeforeNextTarget)
        {
            _timeBeforeNextTarget = SharedRandom.Range(_minTimeBeforeNextTarget, _maxTimeBeforeNextTarget);
            // Only pitch and yaw change, never roll. At 255 km/h the default limits give a ratio
            // of 0.5, so each angle stays within 2.5 degrees.
            _target = new Vector3(PickRandomFactor(), PickRandomFactor(), 0f) * (_amplitude * ratio);
            _currentTime = 0f;
        }
        _angles = Maths.SmoothDamp(_angles, _target, ref _angleVelocity, _smoothTime, Clock.FrameTime);
        _currentTime += Clock.FrameTime;
    }

    protected override void OnLateFrame()
    {
        // HotspotCameraRacing rewrites LocalRotation in its own late frame, which has a lower
        // frame order, so the angles don't add up from frame to frame.
        if (_active && !_paused)
            Transform.LocalRotation *= Quaternion.Euler(_angles);
    }

    protected override void OnGamePaused(bool isPaused) => _paused = isPaused;

    private static float PickRandomFactor()
    {
        // Eases the absolute value and then restores the sign. A sine ease-in-out turns 0.25 into
        // about 0.15 and 0.75 into about 0.85, which gathers the picks near 0 and near the two
        // extremes.
        float value = SharedRandom.Range(-1f, 1f);
        return Maths.Sign(value) * Easing.EaseInOut(MathF.Abs(value), EasingType.Sine);
    }
}
