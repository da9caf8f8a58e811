/*
 * Turns impacts of the player's car into two fading oscillations of the camera, one of its
 * position and one of its roll. OnFx only stores the latest impact; OnLateFrame then hands it to
 * StartShake and advances both punches. Authored curves, read at the strength of the impact, set
 * the size, length and backswing of each punch.
 */
using Zorvik.Vehicle;

/// <summary>Shakes and rolls the camera in a collision.</summary>
[FrameOrder(110)]
public sealed class CameraShakeCollision : ICameraShake
{
    private const float MinStrength = 0.01f;

    [Authored]
    internal int _punchVibrato = 4;

    // Speeds in km/h.
    [Authored]
    internal float _minSpeed = 5f;

    [Authored]
    internal float _maxSpeed = 300f;

    [Authored]
    internal float _slowDownCoefficientForMinEffect = 0.1f;

    [Authored]
    internal float _slowDownCoefficientForMaxEffect = 0.7f;

    // Parameters of the shake, by the strength of the impact from 0 to 1. In metres, seconds and degrees.
    [Authored]
    internal AnimationCurve _distance = new();

    [Authored]
    internal AnimationCurve _duration = new();

    [Authored]
    internal AnimationCurve _elasticity = new();

    [Authored]
    internal AnimationCurve _rotationRoll = new();

    [Authored]
    internal AnimationCurve _rotationDuration = new();

    [Authored]
    internal AnimationCurve _rotationElasticity = new();

    private Punch _displacement;
    private Punch _roll;
    private bool _isPaused;
    private (Vector3 Normal, float Strength)? _impact;
    private Dynamics? _car;

    protected override void OnEnable()
    {
        base.OnEnable();
        _isPaused = false;
        // Remembers the Dynamics it subscribes to, so that OnDisable detaches from the same
        // object. PlayerActor is set by the base call above, which must come first.
        _car = PlayerActor is { HasDynamics: true } car ? car.Dynamics : null;
        if (_car is not null)
            _car.FxEventHandler += OnFx;
    }

    protected override void OnDisable()
    {
        if (_car is not null)
            _car.FxEventHandler -= OnFx;
        _car = null;
        _impact = null;
        _displacement = default;
        _roll = default;
        base.OnDisable();
    }

    protected override void OnLateFrame()
    {
        if (_isPaused)
            return;
        if (_impact is { } impact)
            StartShake(impact.Normal, impact.Strength);
        // Cleared even if both punches are still running, so a hit during a shake is dropped and
        // not queued. An impact stored during a pause waits until the game resumes.
        _impact = null;
        if (_displacement.TryStep(Clock.FrameTime, out float share))
            Transform.Position += _displacement.Displacement * share;
        if (_roll.TryStep(Clock.FrameTime, out share))
            Transform.Rotation *= Quaternion.Euler(_roll.Displacement * share);
    }

    protected override void OnGamePaused(bool isPaused) => _isPaused = isPaused;

    /// <summary>
    /// Starts only a punch that isn't running. The push goes against the normal: a curve value of
    /// 0.2 m at strength 0.5 moves the camera by up to 0.1 m. The roll grows with the sideways part
    /// of the normal, so a head-on hit causes none.
    /// </summary>
    private void StartShake(Vector3 normal, float strength)
    {
        if (!_displacement.IsRunning)
        {
            _displacement = new Punch(
                -normal * (_distance.Evaluate(strength) * strength),
                _duration.Evaluate(strength),
                _punchVibrato,
                _elasticity.Evaluate(strength)
            );
        }
        if (!_roll.IsRunning)
        {
            _roll = new Punch(
                new Vector3(0f, 0f, Vector3.Dot(normal, Transform.Right) * _rotationRoll.Evaluate(strength)),
                _rotationDuration.Evaluate(strength),
                _punchVibrato,
                _rotationElasticity.Evaluate(strength)
            );
        }
    }

    private void OnFx(object? sender, BaseEventArgs args)
    {
        if (args is not CollisionEventArgs { Type: EventType.Collision, CollisionType: CollisionType.Impact } hit)
            return;
        // A strong shake needs both high speed and a high slowdown. With the default limits, 152.5
        // km/h and a coefficient of 0.4 give 0.5 * 0.5 = 0.25. MinStrength is the floor for weaker
        // hits.
        float strength =
            Maths.InverseLerp(_minSpeed, _maxSpeed, hit.NormalVelocityInKmph)
            * Maths.InverseLerp(_slowDownCoefficientForMinEffect, _slowDownCoefficientForMaxEffect, hit.SlowdownCoefficient);
        _impact = (hit.Normal.Normalized, MathF.Max(MinStrength, strength));
    }

    /// <summary>An oscillation that starts immediately and fades out.</summary>
    private struct Punch(Vector3 way, float duration, int swings, float elasticity)
    {
        private float _time;

        public readonly Vector3 Displacement => way;
        public readonly bool IsRunning => _time < duration;

        /// <summary>
        /// The share is the whole offset for this moment, not the change since the last step. With
        /// 4 swings, an eighth of the duration gives sin(π/2) * 0.875², about 0.77. Negative
        /// half-waves are scaled by elasticity. A duration of 0 counts as not running, so the
        /// division isn't reached.
        /// </summary>
        public bool TryStep(float seconds, out float share)
        {
            share = 0f;
            if (!IsRunning)
                return false;
            _time += seconds;
            float at = MathF.Min(_time / duration, 1f);
            float wave = MathF.Sin(at * swings * MathF.PI);
            share = wave * (1f - at) * (1f - at) * (wave < 0f ? elasticity : 1f);
            return true;
        }
    }
}
