using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>
/// Measures how far one sees along the road from a place, by moving a thing along it. For tools: it draws hundreds of pictures.
/// </summary>
public sealed class RoadVisibility : UndirectedBreadthFirstSearch<RoadNode, RoadArc>
{
    private readonly List<int> _endBlocksIndex = [];
    private int _visibilityIterationCount = 16;
    private Vector3 _startPosition;
    private VisibiltyRequest? _visibilityRequest;
    private MeshRenderer _occludee = null!;

    public RoadVisibility() => VisitArc += OnVisitArc;

    /// <summary>A block that shows fewer dots than this counts as hidden.</summary>
    public int MinVisiblePixels { get; set; } = 100;

    /// <summary>Places that are tried on each arc, at least both its ends.</summary>
    public int VisibilityIterationCount { get => _visibilityIterationCount; set => _visibilityIterationCount = Math.Max(2, value); }

    /// <summary>The blocks where the view ends, once for each place that is hidden.</summary>
    public List<int> EndBlocksIndex => _endBlocksIndex;

    /// <summary>Looks through the arcs of one node in each step.</summary>
    /// <param name="occludee">The thing that is moved along the road. It comes back to its place.</param>
    public IEnumerator Compute(RoadGraph roadGraph, Vector3 startPosition, MeshRenderer occludee)
    {
        (_startPosition, _occludee, _visibilityRequest) = (startPosition, occludee, new VisibiltyRequest());
        (Vector3 position, Quaternion rotation) = (occludee.Transform.Position, occludee.Transform.Rotation);
        _endBlocksIndex.Clear();
        Clear();
        SplineLocation location = NearestSpline.GetNearest(roadGraph, startPosition);
        RoadArc arc = roadGraph.Arcs[location.ArcIndex];
        SetStartNode(location.BezierTime > 0.5f ? arc.TargetNode : arc.SourceNode);
        while (!Finished)
        {
            Step();
            yield return null;
        }
        occludee.Transform.SetPositionAndRotation(position, rotation);
        _visibilityRequest.Destroy();
    }

    private void OnVisitArc(RoadArc arc, bool reversed, VisitParameters parameters)
    {
        for (int i = 0; i < _visibilityIterationCount; i++)
        {
            float time = i / (_visibilityIterationCount - 1f);
            Matrix4x4 place = arc.GetBezier().GetTransform(reversed ? 1f - time : time);
            _occludee.Transform.SetPositionAndRotation(place.GetPosition(), place.GetRotation());
            if (_visibilityRequest!.Test(_startPosition, place.GetPosition(), _occludee) >= MinVisiblePixels) continue;
            parameters.Stop(removeFromVisited: false);
            _endBlocksIndex.Add(arc.ParentBlock!.Index);
        }
    }
}
