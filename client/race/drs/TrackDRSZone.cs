namespace Zorvik.Kivo.Race;

/// <summary>The part of the track between two markers where cars may use DRS.</summary>
[Storable]
public struct TrackDRSZone(TrackDRSZoneMarker? activationMarker, TrackDRSZoneMarker? deactivationMarker)
{
    [Authored(Optional = true)]
    public TrackDRSZoneMarker? activationMarker = activationMarker;

    [Authored(Optional = true)]
    public TrackDRSZoneMarker? deactivationMarker = deactivationMarker;

    internal readonly bool IsComplete => activationMarker != null && deactivationMarker != null;
}
