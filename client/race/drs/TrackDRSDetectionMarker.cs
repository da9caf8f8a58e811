namespace Zorvik.Kivo.Race;

/// <summary>Marks where the gap to the car in front is measured. The gap decides whether a player may use DRS in the linked zones.</summary>
public sealed class TrackDRSDetectionMarker : IRaceMarker
{
    [Authored]
    internal TrackDRSZone[]? _linkedTrackDRSZones;

    public TrackDRSZone[]? LinkedTrackDRSZones => _linkedTrackDRSZones;

    /// <summary>Returns whether a car is near the marker, regardless of the height.</summary>
    protected override bool IsInZone(Car car)
    {
        if (car.Actor is not { } actor)
            return false;
        Vector3 way = actor.Transform.Position - Transform.Position;
        return way.X * way.X + way.Z * way.Z < ACTIVATION_DISTANCE * ACTIVATION_DISTANCE;
    }

    protected override float GetTrackSign(Car car) => -1f;

    protected override bool IsCarEligible(Car car) => true;

    protected override void UpdateGhosts() { }
}
