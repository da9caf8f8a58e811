using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Draws a track's roads as a flat ribbon for maps: either all roads or only the roads around a car.</summary>
public sealed partial class TrackPreviewMeshGenerator : ITrackPreviewMeshGenerator
{
    /// <summary>The length in metres that counts as one block in <see cref="BlockVisibility"/>. Longer arcs get additional cross-sections.</summary>
    private const float UnitLength = 64f;

    private readonly Track? _track;
    private readonly DistanceRecorder<RoadNode, RoadArc>? _distanceRecorder;
    private ArcPreviewMesh[] _arcs = [];
    private int[] _indices = [];
    private SplineLocation _nearestLocation;
    private int _indexArrayOffset;

    public TrackPreviewMeshGenerator(Track track, int blockVisibility)
    {
        _track = track;
        BlockVisibility = blockVisibility;
        _distanceRecorder = new DistanceRecorder<RoadNode, RoadArc>(track.RoadGraph) { MaxDistance = blockVisibility * UnitLength };
        _distanceRecorder.Visitor.VisitArc += VisitArc;
    }

    /// <summary>Draws the whole road with the markers of a race, without following a car.</summary>
    public TrackPreviewMeshGenerator(
        Track track,
        int blockVisibility,
        float[] markersTime,
        bool isClosed,
        bool isReversed,
        float markerSizeInMeters,
        float directionSizeInMeters
    )
        : this(markersTime, isClosed, isReversed, markerSizeInMeters, directionSizeInMeters) =>
        (_track, BlockVisibility) = (track, blockVisibility);

    /// <summary>The number of visible blocks in each direction. With 0 the ribbon isn't updated.</summary>
    public int BlockVisibility { get; set; }
    public Mesh? Mesh { get; private set; }

    /// <summary>Returns the number of cross-sections for each arc. Long arcs get more than requested.</summary>
    public static int[] GetStepsByArcs(Track track, int stepsByArc, out int total)
    {
        int[] steps = [.. track.RoadGraph.Arcs.Select(arc => Math.Max(stepsByArc, (int)(stepsByArc * arc.Length / UnitLength)))];
        total = steps.Sum();
        return steps;
    }

    /// <inheritdoc/>
    /// <param name="stepsByBlock">At least 2, as an arc includes both of its ends.</param>
    public Mesh? GenerateMesh(int stepsByBlock, bool includeRoadSide, float fixedRoadWidth)
    {
        RoadArc[] arcs = [.. _track!.RoadGraph.Arcs];
        int[] stepsByArcs = GetStepsByArcs(_track, stepsByBlock, out int total);
        var ribbon = new PreviewRibbon(total);
        _arcs = new ArcPreviewMesh[arcs.Length];
        for (int i = 0; i < arcs.Length; i++)
        {
            _arcs[i] = new ArcPreviewMesh();
            _arcs[i].Generate(arcs[i], stepsByArcs[i], includeRoadSide, fixedRoadWidth, ribbon, arcs.Length);
        }
        Markers?.TryIntegrateMarker(ribbon.Vertices, ribbon.GlobalStepTime);
        _indices = ribbon.Indices;
        _globalStepTime = ribbon.GlobalStepTime;
        Mesh = ribbon.ToMesh("Roads");
        return Mesh;
    }

    /// <summary>Shows the roads around a position. Rebuilds the ribbon only if the nearest arc has changed.</summary>
    public void Update(Vector3 position)
    {
        if (Mesh is null || _arcs.Length == 0 || _distanceRecorder is null || _track!.Blocks.IsEmpty || BlockVisibility <= 0)
            return;
        int before = _nearestLocation.Initialized ? _nearestLocation.ArcIndex : -1;
        _nearestLocation = NearestSpline.GetNearest(_track.RoadGraph, position, _nearestLocation);
        if (_nearestLocation.ArcIndex == before)
            return;
        Array.Clear(_indices);
        _indexArrayOffset = 0;
        _distanceRecorder.Start(_nearestLocation);
        _distanceRecorder.Clear();
        Mesh.SetTriangles(_indices, updateBounds: false);
    }

    public void Clear()
    {
        _arcs = [];
        Markers?.Clear();
    }

    private void VisitArc(RoadArc arc, bool reversed, VisitParameters parameters) =>
        _arcs[arc.Index].Append(_indices, ref _indexArrayOffset);
}
