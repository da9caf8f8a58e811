/*
 * Stores each sample as one key in four curves that share the same time axis. Derived classes
 * extend Add and Clear to work out their own results, and call the base version first.
 */
namespace Zorvik.Vehicle;

/// <summary>Recorded data of a car, as curves over time. The time is in seconds since the recording began.</summary>
public abstract class TelemetryData
{
    private AnimationCurve _powerInHpCurve = new();
    private AnimationCurve _velocityInKmphCurve = new();
    private AnimationCurve _velocityVariationCurve = new();
    private AnimationCurve _distanceCurve = new();

    public AnimationCurve PowerInHpCurve => _powerInHpCurve;
    public AnimationCurve VelocityInKmphCurve => _velocityInKmphCurve;
    public AnimationCurve VelocityVariationCurve => _velocityVariationCurve;

    /// <summary>In metres.</summary>
    public AnimationCurve DistanceCurve => _distanceCurve;

    public virtual void Add(float elapsedTime, float powerInHp, float velocityInKmph, float velocityVariation, float distance)
    {
        _powerInHpCurve.AddKey(elapsedTime, powerInHp);
        _velocityInKmphCurve.AddKey(elapsedTime, velocityInKmph);
        _velocityVariationCurve.AddKey(elapsedTime, velocityVariation);
        _distanceCurve.AddKey(elapsedTime, distance);
    }

    /// <summary>
    /// Creates new curves instead of emptying the old ones, so a curve fetched earlier keeps the
    /// old run and has to be fetched again.
    /// </summary>
    public virtual void Clear()
    {
        _powerInHpCurve = new AnimationCurve();
        _velocityInKmphCurve = new AnimationCurve();
        _velocityVariationCurve = new AnimationCurve();
        _distanceCurve = new AnimationCurve();
    }

    /// <summary>
    /// Drops the curves, so the getters return null afterwards. Clear has to create new ones before
    /// Add can be used again.
    /// </summary>
    public virtual void Destroy() => _powerInHpCurve = _velocityInKmphCurve = _velocityVariationCurve = _distanceCurve = null!;

    /// <summary>Rounds to two decimals.</summary>
    protected static float Round(float value) => MathF.Round(value * 100f) / 100f;
}
