namespace Zorvik.TrackNetwork;

/// <summary>The markers of a race on a map of its track: the start, the finish, the checkpoints, and a band that shows the direction.</summary>
public sealed class MarkerPreviewMesh
{
    /// <summary>The distance from the start to the band that shows the direction.</summary>
    public const float DirectionOffsetInMeters = 50f;

    private readonly Marker[] _markers;
    private readonly Marker? _startDirectionMarker;
    private readonly bool _isDirectionReversed;
    private Mesh? _mesh;
    private Mesh? _directionMesh;

    /// <param name="isReversed">Whether the race runs against the track's own direction.</param>
    public MarkerPreviewMesh(float[] markersTime, bool isClosed, bool isReversed, float sizeInMeters, float directionSizeInMeters)
    {
        _isDirectionReversed = isReversed;
        _markers = new Marker[markersTime.Length];
        for (int i = 0; i < _markers.Length; i++)
        {
            bool isEnd = !isClosed && i == _markers.Length - 1;
            _markers[i] = new Marker();
            Marker.MarkerState state =
                isEnd ? Marker.MarkerState.End
                : i == 0 ? Marker.MarkerState.Start
                : Marker.MarkerState.CheckPoint;
            _markers[i].Setup(markersTime[i], sizeInMeters, state);
        }
        if (_markers.Length == 0)
            return;
        _startDirectionMarker = new Marker();
        _startDirectionMarker.Setup(markersTime[0], directionSizeInMeters, Marker.MarkerState.Start);
    }

    public Marker[] Markers => _markers;
    public Mesh? Mesh => _mesh;
    public Mesh? DirectionMesh => _directionMesh;

    public bool AllMarkersFound() => Array.TrueForAll(_markers, static marker => marker.IsFound);

    /// <param name="vertices">The left and right edges of the road, alternating.</param>
    /// <param name="globalTimes">The position of each pair of vertices along the track, from 0 to 1.</param>
    public void TryIntegrateMarker(Vector3[] vertices, float[] globalTimes)
    {
        foreach (Marker marker in _markers)
            marker.TryIntegrateMarker(vertices, globalTimes, reverse: false);
        if (_startDirectionMarker is not { } direction || direction.IsFound)
            return;
        Marker? start = Array.Find(_markers, static marker => marker is { State: Marker.MarkerState.Start, IsFound: true });
        float offset = (start?.MetersToTime ?? 1f) * DirectionOffsetInMeters;
        // Positions before the start line are at the end of the lap.
        direction.Time = Maths.Repeat(_markers[0].Time + (_isDirectionReversed ? -offset : offset), 1f);
        direction.TryIntegrateMarker(vertices, globalTimes, _isDirectionReversed);
    }

    /// <param name="widthScale">How far each edge moves outwards, in metres. As an exception, 1 leaves the edges unchanged.</param>
    public Mesh CreateMarkerMesh(float widthScale) => _mesh = CreateMesh("Markers", _markers, widthScale);

    public Mesh CreateDirectionMarkerMesh(float widthScale) =>
        _directionMesh = CreateMesh("Direction", _startDirectionMarker is { } direction ? [direction] : [], widthScale);

    public void Clear()
    {
        EngineObject.DestroyNow(_mesh);
        EngineObject.DestroyNow(_directionMesh);
        _mesh = null;
        _directionMesh = null;
    }

    private static Mesh CreateMesh(string name, Marker[] markers, float widthScale)
    {
        var mesh = new Mesh(name);
        if (markers.Length == 0)
            return mesh;
        var vertices = new List<Vector3>();
        foreach (Marker marker in markers)
        {
            vertices.AddRange(Widen(marker.LeftPositionA, marker.RightPositionA, widthScale));
            vertices.AddRange(Widen(marker.LeftPositionB, marker.RightPositionB, widthScale));
        }
        mesh.SetVertices([.. vertices]);
        mesh.Uv = [.. markers.SelectMany(static _ => new Vector2[] { new(0f, 0f), new(1f, 0f), new(0f, 1f), new(1f, 1f) })];
        mesh.Triangles = [.. markers.SelectMany(static (_, i) => new[] { 4 * i, 4 * i + 2, 4 * i + 3, 4 * i + 3, 4 * i + 1, 4 * i })];
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }

    private static Vector3[] Widen(Vector3 left, Vector3 right, float widthScale)
    {
        Vector3 outwards = widthScale == 1f ? Vector3.Zero : (left - right).Normalized * widthScale;
        return [left + outwards, right - outwards];
    }
}
