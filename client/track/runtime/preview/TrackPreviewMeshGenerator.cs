using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Draws a track's roads as a flat ribbon for maps: all of them, or what lies around a car.</summary>
public sealed partial class TrackPreviewMeshGenerator : ITrackPreviewMeshGenerator
{
    /// <summary>Metres of road to one unit of visibility, and to one base step.</summary>
    private const float UnitLength = 64f;

    private readonly Track? _track;
    private readonly DistanceRecorder<RoadNode, RoadArc>? _distanceRecorder;
    private ArcPreviewMesh[] _arcs = [];
    private int[] _indices = [];
    private SplineLocation _nearestLocation;
    private int _indexArrayOffset;

    public TrackPreviewMeshGenerator(Track track, int blockVisibility)
    {
        (_track, BlockVisibility) = (track, blockVisibility);
        _distanceRecorder = new DistanceRecorder<RoadNode, RoadArc>(track.RoadGraph) { MaxDistance = blockVisibility * UnitLength };
        _distanceRecorder.Visitor.VisitArc += VisitArc;
    }

    /// <summary>For the whole road with the markers of a race; it follows nobody.</summary>
    public TrackPreviewMeshGenerator(Track track, int blockVisibility, float[] markersTime, bool isClosed, bool isReversed,
        float markerSizeInMeters, float directionSizeInMeters)
        : this(markersTime, isClosed, isReversed, markerSizeInMeters, directionSizeInMeters) => (_track, BlockVisibility) = (track, blockVisibility);

    /// <summary>With 0 the ribbon stays as it is.</summary>
    public int BlockVisibility { get; set; }
    public Mesh? Mesh { get; private set; }

    /// <inheritdoc/>
    /// <param name="stepsByBlock">At least 2: an arc has both of its ends.</param>
    public Mesh? GenerateMesh(int stepsByBlock, bool includeRoadSide, float fixedRoadWidth)
    {
        RoadArc[] arcs = [.. _track!.RoadGraph.Arcs];
        int[] steps = [.. arcs.Select(arc => Math.Max(stepsByBlock, (int)(stepsByBlock * arc.Length / UnitLength)))];
        var ribbon = new PreviewRibbon(steps.Sum());
        _arcs = new ArcPreviewMesh[steps.Length];
        for (int i = 0; i < steps.Length; i++)
        {
            _arcs[i] = new ArcPreviewMesh();
            _arcs[i].Generate(arcs[i], steps[i], includeRoadSide, fixedRoadWidth, ribbon, steps.Length);
        }
        Markers?.TryIntegrateMarker(ribbon.Vertices, ribbon.GlobalStepTime);
        (_indices, _globalStepTime) = (ribbon.Indices, ribbon.GlobalStepTime);
        return Mesh = ribbon.ToMesh("Roads");
    }

    /// <summary>Rebuilt only when another arc of the road is the nearest.</summary>
    public void Update(Vector3 position)
    {
        if (Mesh is null || _arcs.Length == 0 || _distanceRecorder is null || _track!.Blocks.IsEmpty || BlockVisibility <= 0) return;
        int before = _nearestLocation.Initialized ? _nearestLocation.ArcIndex : -1;
        _nearestLocation = NearestSpline.GetNearest(_track.RoadGraph, position, _nearestLocation);
        if (_nearestLocation.ArcIndex == before) return;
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

    private void VisitArc(RoadArc arc, bool reversed, VisitParameters parameters) => _arcs[arc.Index].Append(_indices, ref _indexArrayOffset);
}
