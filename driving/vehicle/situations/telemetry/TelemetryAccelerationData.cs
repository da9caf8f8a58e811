/*
 * Turns the samples of an acceleration run into the times at which the car first reached certain
 * speeds and distances. Add compares each sample with the one before it and lets Milestone
 * interpolate the time of a crossing, so samples have to arrive in order of time. It also tracks
 * the top speed, whose age tells the extractor when the car has stopped getting faster. Clear has
 * to run before the object is used for another run.
 */
namespace Zorvik.Vehicle;

/// <summary>Acceleration of a car from a standstill. A time is -1 if the car hasn't reached the speed or distance.</summary>
public sealed class TelemetryAccelerationData : TelemetryData
{
    // These record times in seconds.
    private readonly Milestone _timeTo100Kmph = new(100f);
    private readonly Milestone _timeTo150Kmph = new(150f);
    private readonly Milestone _timeTo200Kmph = new(200f);
    private readonly Milestone _timeTo250Kmph = new(250f);
    private readonly Milestone _timeTo300Kmph = new(300f);
    private readonly Milestone _timeTo350Kmph = new(350f);
    private readonly Milestone _timeTo400Kmph = new(400f);
    /// <summary>
    /// Kept out of _velocities because one sample can record only the first mark above the previous
    /// speed. 60 mph is about 96.6 km/h, so in a shared list a step from 96 to 101 km/h would
    /// record it and lose 100 km/h.
    /// </summary>
    private readonly Milestone _timeTo60Mph = new(Constants.Us60MphInKmph);

    private readonly Milestone _timeTo250m = new(250f);
    private readonly Milestone _timeTo400m = new(400f);
    private readonly Milestone _timeTo1Km = new(1000f);
    /// <summary>
    /// Separate for the same reason: a quarter mile is about 402.3 m, close to the mark at 400 m.
    /// </summary>
    private readonly Milestone _timeToQuarterMile = new(Constants.Mile_4);
    /// <summary>
    /// Both lists have to stay in ascending order, since the search stops at the first mark above
    /// the previous value.
    /// </summary>
    private readonly Milestone[] _velocities;
    private readonly Milestone[] _distances;

    // Time, speed and distance of the last sample.
    private float _elapsedTime;
    private float _velocityInKmph;

    private float _distance = Milestone.NotPassed;

    private float _maxVelocityInKmph = Milestone.NotPassed;
    private float _elapsedTimeToMaxVelocity;

    public TelemetryAccelerationData()
    {
        _velocities = [_timeTo100Kmph, _timeTo150Kmph, _timeTo200Kmph, _timeTo250Kmph, _timeTo300Kmph, _timeTo350Kmph, _timeTo400Kmph];
        _distances = [_timeTo250m, _timeTo400m, _timeTo1Km];
    }

    /// <summary>
    /// Rounding leaves -1 unchanged, so callers can still test for a time that is missing.
    /// </summary>
    public float TimeTo100Kmph => Round(_timeTo100Kmph.Passing);
    public float TimeTo200Kmph => Round(_timeTo200Kmph.Passing);
    public float TimeTo60Mph => Round(_timeTo60Mph.Passing);
    public float TimeTo1Km => Round(_timeTo1Km.Passing);
    public float TimeToQuarterMile => Round(_timeToQuarterMile.Passing);
    public float ElapsedTimeSinceMaxVelocity => _elapsedTime - _elapsedTimeToMaxVelocity;

    public override void Add(float elapsedTime, float powerInHp, float velocityInKmph, float velocityVariation, float distance)
    {
        base.Add(elapsedTime, powerInHp, velocityInKmph, velocityVariation, distance);
        // For example, 98 km/h at 4.0 s and 102 km/h at 4.2 s give 4.1 s for 100 km/h.
        Milestone.RecordPassedIncreasing(_velocities, _velocityInKmph, velocityInKmph, _elapsedTime, elapsedTime);
        Milestone.RecordPassedIncreasing([_timeTo60Mph], _velocityInKmph, velocityInKmph, _elapsedTime, elapsedTime);
        _velocityInKmph = velocityInKmph;
        // Strictly greater, so holding the top speed doesn't renew its time and
        // ElapsedTimeSinceMaxVelocity keeps growing.
        if (velocityInKmph > _maxVelocityInKmph)
        {
            _maxVelocityInKmph = velocityInKmph;
            _elapsedTimeToMaxVelocity = elapsedTime;
        }
        Milestone.RecordPassedIncreasing(_distances, _distance, distance, _elapsedTime, elapsedTime);
        Milestone.RecordPassedIncreasing([_timeToQuarterMile], _distance, distance, _elapsedTime, elapsedTime);
        // Stored last because the distance marks above still need the time of the previous sample.
        _elapsedTime = elapsedTime;
        _distance = distance;
    }

    public override void Clear()
    {
        base.Clear();
        Milestone.Clear(_velocities);
        Milestone.Clear(_distances);
        Milestone.Clear(_timeTo60Mph, _timeToQuarterMile);
        _elapsedTime = 0f;
        _velocityInKmph = 0f;
        _elapsedTimeToMaxVelocity = 0f;
        _distance = _maxVelocityInKmph = Milestone.NotPassed;
    }
}
