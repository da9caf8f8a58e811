/// <summary>Fits what is seen of a marker to the road.</summary>
public abstract class IRaceMarkerMesh : Component
{
    private IRaceMarker? _raceMarker;

    public IRaceMarker? RaceMarker => _raceMarker == null ? null : _raceMarker;

    public abstract void PlaceMesh(float splineTime);

    protected override void OnFirstFrame() => _raceMarker = GetComponentInParent<IRaceMarker>(includeInactive: true);
    protected override void OnDestroy() => _raceMarker = null;
}
