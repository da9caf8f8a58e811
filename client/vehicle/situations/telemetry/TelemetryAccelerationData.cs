/*
 * Takes the times at which a car that starts from a standstill passes marks of speed and distance.
 * Each sample goes through Add, which feeds the curves of the base class and then compares the
 * sample with the one before it, so samples must come in order of time. The properties only look
 * up and round what Add has stored. Clear must run before another start is measured, as a rising
 * mark keeps its first passing.
 */
namespace Zorvik.Vehicle;

/// <summary>How a car gathers speed from a standstill. What it hasn't reached is -1.</summary>
public sealed class TelemetryAccelerationData : TelemetryData
{
    /// <summary>
    /// The indexer finds a mark by its exact value, so each mark that a property reads must stay in
    /// this list; reading another one throws.
    /// </summary>
    private readonly Milestones _timesToVelocities = new(isRising: true, 100f, 150f, 200f, 250f, 300f, 350f, 400f);
    /// <summary>
    /// Kept apart because one sample passes at most one mark of a list: from 95 to 101 km/h, a
    /// shared list would record 60 mph and miss 100 km/h.
    /// </summary>
    private readonly Milestones _timeTo60Mph = new(isRising: true, Constants.Us60MphInKmph);
    private readonly Milestones _timesToDistances = new(isRising: true, 250f, 400f, 1000f);
    private readonly Milestones _timeToQuarterMile = new(isRising: true, Constants.Mile_4);

    // Of the last sample.
    private float _elapsedTime, _velocityInKmph;
    private float _distance = Milestones.NotPassed;

    private float _maxVelocityInKmph = Milestones.NotPassed, _elapsedTimeToMaxVelocity;

    /// <summary>In seconds, like all times here.</summary>
    public float TimeTo100Kmph => Round(_timesToVelocities[100f]);
    public float TimeTo200Kmph => Round(_timesToVelocities[200f]);
    public float TimeTo60Mph => Round(_timeTo60Mph[Constants.Us60MphInKmph]);
    public float TimeTo1Km => Round(_timesToDistances[1000f]);
    public float TimeToQuarterMile => Round(_timeToQuarterMile[Constants.Mile_4]);
    public float ElapsedTimeSinceMaxVelocity => _elapsedTime - _elapsedTimeToMaxVelocity;

    public override void Add(float elapsedTime, float powerInHp, float velocityInKmph, float velocityVariation, float distance)
    {
        base.Add(elapsedTime, powerInHp, velocityInKmph, velocityVariation, distance);
        // Must run before the fields of the last sample are overwritten. From 90 km/h at 4 s to
        // 110 km/h at 4.4 s, 100 km/h is passed at 4.2 s.
        _timesToVelocities.Add(_velocityInKmph, velocityInKmph, _elapsedTime, elapsedTime);
        _timeTo60Mph.Add(_velocityInKmph, velocityInKmph, _elapsedTime, elapsedTime);
        _velocityInKmph = velocityInKmph;
        // The strict comparison keeps the first moment of the top speed, so the time since then
        // also grows while the car holds that speed.
        if (velocityInKmph > _maxVelocityInKmph) (_maxVelocityInKmph, _elapsedTimeToMaxVelocity) = (velocityInKmph, elapsedTime);
        _timesToDistances.Add(_distance, distance, _elapsedTime, elapsedTime);
        _timeToQuarterMile.Add(_distance, distance, _elapsedTime, elapsedTime);
        _elapsedTime = elapsedTime;
        _distance = distance;
    }

    public override void Clear()
    {
        base.Clear();
        _timesToVelocities.Clear();
        _timeTo60Mph.Clear();
        _timesToDistances.Clear();
        _timeToQuarterMile.Clear();
        _elapsedTime = _velocityInKmph = _elapsedTimeToMaxVelocity = 0f;
        _distance = _maxVelocityInKmph = Milestones.NotPassed;
    }
}
