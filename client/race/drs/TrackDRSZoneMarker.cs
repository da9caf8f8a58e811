namespace Zorvik.Kivo.Race;

/// <summary>Marks the start or the end of a DRS zone.</summary>
public sealed class TrackDRSZoneMarker : IRaceMarker
{
    [Authored]
    internal DRSZoneMarkerType _type;

    public DRSZoneMarkerType Type => _type;

    protected override bool IsInZone(Car car) =>
        car.Actor is { } actor
        && Vector3.SquareDistance(actor.Transform.Position, Transform.Position) < ACTIVATION_DISTANCE * ACTIVATION_DISTANCE;

    protected override float GetTrackSign(Car car) => -1f;

    protected override bool IsCarEligible(Car car) => true;

    protected override void UpdateGhosts() { }
}
