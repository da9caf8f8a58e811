namespace Zorvik.Kivo.Race;

/// <summary>The part of the track between two markers where cars may use DRS.</summary>
[Storable]
public struct TrackDRSZone(TrackDRSZoneMarker? activationMarker, TrackDRSZoneMarker? deactivationMarker)
{
    [Authored]
    public TrackDRSZoneMarker? activationMarker = activationMarker;

    [Authored]
    public TrackDRSZoneMarker? deactivationMarker = deactivationMarker;

    internal readonly bool IsComplete => activationMarker != null && deactivationMarker != null;
}
