/*
 * Keeps the highest speed among the samples and the time since it was first reached. The extractor
 * reads that time before each step and ends the run when it gets too long.
 */
namespace Zorvik.Vehicle;

/// <summary>Maximum speed of a car. -1 before the first sample.</summary>
public sealed class TelemetryMaxVelocityData : TelemetryData
{
    private float _elapsedTime;
    /// <summary>
    /// Starts below 0 so that even a first sample at 0 km/h counts as a maximum and sets its time.
    /// </summary>
    private float _maxVelocityInKmph = Milestone.NotPassed;
    private float _elapsedTimeToMaxVelocity;

    public float MaxVelocityInKmph => Round(_maxVelocityInKmph);

    /// <summary>In seconds.</summary>
    public float ElapsedTimeSinceMaxVelocity => _elapsedTime - _elapsedTimeToMaxVelocity;

    public override void Add(float elapsedTime, float powerInHp, float velocityInKmph, float velocityVariation, float distance)
    {
        base.Add(elapsedTime, powerInHp, velocityInKmph, velocityVariation, distance);
        if (velocityInKmph > _maxVelocityInKmph)
        {
            _maxVelocityInKmph = velocityInKmph;
            _elapsedTimeToMaxVelocity = elapsedTime;
        }
        _elapsedTime = elapsedTime;
    }

    public override void Clear()
    {
        base.Clear();
        _elapsedTime = 0f;
        _elapsedTimeToMaxVelocity = 0f;
        _maxVelocityInKmph = Milestone.NotPassed;
    }
}
