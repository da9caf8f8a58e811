using Zorvik.Kivo.Race;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Speeds a car up or slows it down towards the end of a lap, so that the car finishes the lap at a given race time.</summary>
/// <param name="raceTime">The target time, in seconds since the start of the race.</param>
/// <param name="lapsCount">The number of the lap, from 1.</param>
public sealed class KivoFinishLapWithTimeDirective(Racer racer, float raceTime, int lapsCount) : IAiDirective
{
    /// <summary>Fraction of the lap after which the car's speed is adjusted.</summary>
    private const float _lastLapPercentToAdjustSpeed = 0.7f;

    /// <summary>Cars aren't slowed down in these last metres of the lap.</summary>
    private const float _minRemainingDistanceToSlowDown = 20f;

    /// <summary>The speed in m/s that is required of cars that are already late.</summary>
    private const float MaxRequiredSpeed = 200f;

    // The ranges of speed differences (in m/s) are mapped to the ranges of extra acceleration and damping.
    private static readonly Vector2 _lateDeltaSpeedRange = new(0f, 25f);
    private static readonly Vector2 _lateExtraAccelerationRange = new(0f, 1.7f);

    private static readonly Vector2 _earlyDeltaSpeedRange = new(-20f, 0f);
    private static readonly Vector2 _earlyExtraAccelerationRange = new(-2f, 0f);
    private static readonly Vector2 _earlyExtraDampingRange = new(150f, 0f);

    private readonly Dynamics _dynamics = racer.Actor!.Dynamics;
    private readonly float _targetRaceTime = raceTime;

    public override void OnRaceBegin() => ApplyDefaults();

    public override void OnRetry() => ApplyDefaults();

    public override void FixedUpdate(float deltaTime)
    {
        if (_dynamics.IsDestroyed || _dynamics.RacingLineAnalyzer is not { } line)
            return;
        if (line.RaceLapIndex + 1 != lapsCount)
        {
            ApplyDefaults();
            return;
        }
        float lap = line.RaceLapLength;
        float driven = line.MainDistance - line.RaceLapIndex * lap;
        float remaining = lap - driven;
        if (driven / lap <= _lastLapPercentToAdjustSpeed)
            return;
        if (remaining < 0f)
            ApplyDefaults();
        else
            AdjustSpeed(remaining, lap);
    }

    public override void OnRaceInitialization(object? data) { }

    public override void OnRaceStopped(object? data) { }

    public override void OnRollingStartBegin() { }

    public override void OnRollingStartEnd() { }

    public override void Update(float deltaTime) { }

    public override void Delete() { }

    private void AdjustSpeed(float remaining, float lap)
    {
        const float nearLine = 200f;
        const float leastWeight = 0.3f;
        float elapsed = _dynamics.FrameCount * DynamicsManager.Instance.FixedDeltaTime - racer.Progression!.RaceZeroTime;
        float timeLeft = _targetRaceTime - elapsed;
        float needed = timeLeft > 0f ? remaining / timeLeft : MaxRequiredSpeed;
        float difference =
            (needed - _dynamics.LongitudinalVelocity)
            * Utils.ClampedIntervalLerp(remaining, nearLine, (1f - _lastLapPercentToAdjustSpeed) * lap, 1f, leastWeight);
        if (difference < 0f && remaining >= _minRemainingDistanceToSlowDown)
        {
            Apply(
                Map(difference, _earlyDeltaSpeedRange, _earlyExtraAccelerationRange),
                Map(difference, _earlyDeltaSpeedRange, _earlyExtraDampingRange)
            );
        }
        else
        {
            Apply(Map(difference, _lateDeltaSpeedRange, _lateExtraAccelerationRange), extraDamping: 0f);
        }

        static float Map(float value, Vector2 from, Vector2 to) => Utils.ClampedIntervalLerp(value, from.X, from.Y, to.X, to.Y);
    }

    private void ApplyDefaults() => Apply(extraAcceleration: 0f, extraDamping: 0f);

    private void Apply(float extraAcceleration, float extraDamping)
    {
        _dynamics.ExtraAccelerationCoefficient = extraAcceleration;
        _dynamics.ExtraDampingCoefficient = extraDamping;
    }
}
