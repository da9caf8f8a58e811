/*
 * Turns the samples of a braking run into the distances needed to stop from certain speeds. Add
 * records the place at which the speed fell to each mark, and a braking distance is the furthest
 * place minus that one. The results are therefore final only after the last sample; before that,
 * they give the distance covered so far.
 */
namespace Zorvik.Vehicle;

/// <summary>Braking of a car to a standstill.</summary>
public sealed class TelemetryBrakingData : TelemetryData
{
    // These record distances in metres.
    private readonly Milestone _distanceAt300Kmph = new(300f);
    private readonly Milestone _distanceAt200Kmph = new(200f);
    private readonly Milestone _distanceAt100Kmph = new(100f);
    private readonly Milestone _distanceAt50Kmph = new(50f);
    private readonly Milestone _distanceAt60Mph = new(Constants.Us60MphInKmph);

    /// <summary>
    /// Has to stay in descending order. One sample records at most one of these marks, so 60 mph,
    /// which is close to 100 km/h, is checked on its own.
    /// </summary>
    private readonly Milestone[] _velocities;

    // Speed and distance of the last sample.
    private float _velocityInKmph;
    private float _distance = Milestone.NotPassed;

    private float _maxDistance = Milestone.NotPassed;

    public TelemetryBrakingData() => _velocities = [_distanceAt300Kmph, _distanceAt200Kmph, _distanceAt100Kmph, _distanceAt50Kmph];

    /// <summary>Braking distance from this speed in metres, or -1 if the car wasn't that fast.</summary>
    public float DistanceFrom100Kmph => GetDistanceFrom(_distanceAt100Kmph);
    public float DistanceFrom200Kmph => GetDistanceFrom(_distanceAt200Kmph);
    public float DistanceFrom300Kmph => GetDistanceFrom(_distanceAt300Kmph);
    public float DistanceFrom60Mph => GetDistanceFrom(_distanceAt60Mph);

    public override void Add(float elapsedTime, float powerInHp, float velocityInKmph, float velocityVariation, float distance)
    {
        base.Add(elapsedTime, powerInHp, velocityInKmph, velocityVariation, distance);
        // The first sample records nothing, because the previous speed is still 0 and lies below
        // the marks. A run from 210 km/h leaves the 300 km/h mark at -1.
        Milestone.RecordPassedDecreasing(_velocities, _velocityInKmph, velocityInKmph, _distance, distance);
        Milestone.RecordPassedDecreasing([_distanceAt60Mph], _velocityInKmph, velocityInKmph, _distance, distance);
        _velocityInKmph = velocityInKmph;
        _maxDistance = MathF.Max(_maxDistance, distance);
        _distance = distance;
    }

    public override void Clear()
    {
        base.Clear();
        Milestone.Clear(_velocities);
        Milestone.Clear(_distanceAt60Mph);
        _velocityInKmph = 0f;
        _distance = _maxDistance = Milestone.NotPassed;
    }

    /// <summary>
    /// Without the check, a missing mark would count as a place: 80 m in all would give 80 - (-1) =
    /// 81 m.
    /// </summary>
    private float GetDistanceFrom(Milestone velocity) =>
        velocity.Passing == Milestone.NotPassed ? Milestone.NotPassed : Round(_maxDistance - velocity.Passing);
}
