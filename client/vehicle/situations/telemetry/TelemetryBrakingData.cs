/*
 * Measures the way a braking car covers between passing a mark of speed and the farthest point of
 * the run. Add stores the distance at which the speed falls past each mark, and the properties
 * subtract it from the greatest distance so far. The results therefore grow until the car stands
 * still. If the car speeds up and brakes again, the later passing replaces the earlier one.
 */
namespace Zorvik.Vehicle;

/// <summary>How a car comes to a standstill.</summary>
public sealed class TelemetryBrakingData : TelemetryData
{
    private readonly Milestones _distancesAtVelocities = new(isRising: false, 300f, 200f, 100f, 50f);
    private readonly Milestones _distanceAt60Mph = new(isRising: false, Constants.Us60MphInKmph);

    // Of the last sample.
    private float _velocityInKmph;
    private float _distance = Milestones.NotPassed;

    private float _maxDistance = Milestones.NotPassed;

    /// <summary>In metres; -1 for a car that wasn't as fast.</summary>
    public float DistanceFrom100Kmph => GetDistanceFrom(_distancesAtVelocities[100f]);
    public float DistanceFrom200Kmph => GetDistanceFrom(_distancesAtVelocities[200f]);
    public float DistanceFrom300Kmph => GetDistanceFrom(_distancesAtVelocities[300f]);
    public float DistanceFrom60Mph => GetDistanceFrom(_distanceAt60Mph[Constants.Us60MphInKmph]);

    public override void Add(float elapsedTime, float powerInHp, float velocityInKmph, float velocityVariation, float distance)
    {
        base.Add(elapsedTime, powerInHp, velocityInKmph, velocityVariation, distance);
        // The first sample records nothing, because the speed before it counts as 0, which is
        // below each mark.
        _distancesAtVelocities.Add(_velocityInKmph, velocityInKmph, _distance, distance);
        _distanceAt60Mph.Add(_velocityInKmph, velocityInKmph, _distance, distance);
        _velocityInKmph = velocityInKmph;
        _maxDistance = MathF.Max(_maxDistance, distance);
        _distance = distance;
    }

    public override void Clear()
    {
        base.Clear();
        _distancesAtVelocities.Clear();
        _distanceAt60Mph.Clear();
        _velocityInKmph = 0f;
        _distance = _maxDistance = Milestones.NotPassed;
    }

    /// <summary>
    /// The check keeps -1 from being subtracted like a real distance. A mark passed at 12.5 m in a
    /// run of 48.2 m gives 35.7 m.
    /// </summary>
    private float GetDistanceFrom(float distance) =>
        distance == Milestones.NotPassed ? Milestones.NotPassed : Round(_maxDistance - distance);
}
