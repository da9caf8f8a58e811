using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>Measures how far the road is visible from a position. Renders hundreds of images, so use this only in tools.</summary>
public sealed class RoadVisibility : UndirectedBreadthFirstSearch<RoadNode, RoadArc>
{
    private readonly List<int> _endBlocksIndex = [];
    private int _visibilityIterationCount = 16;
    private Vector3 _startPosition;
    private VisibiltyRequest? _visibilityRequest;
    private MeshRenderer _occludee = null!;

    public RoadVisibility() => VisitArc += OnVisitArc;

    /// <summary>The minimum number of visible pixels. A position with fewer pixels counts as hidden.</summary>
    public int MinVisiblePixels { get; set; } = 100;

    /// <summary>The number of positions that are tested on each arc, at least both ends.</summary>
    public int VisibilityIterationCount
    {
        get => _visibilityIterationCount;
        set => _visibilityIterationCount = Math.Max(2, value);
    }

    /// <summary>The indices of the blocks where visibility ends, once for each hidden position.</summary>
    public List<int> EndBlocksIndex => _endBlocksIndex;

    /// <summary>Measures the visibility. Each step tests the arcs of one node.</summary>
    /// <param name="occludee">The object that is moved along the road. It is returned to its position afterwards.</param>
    public IEnumerator Compute(RoadGraph roadGraph, Vector3 startPosition, MeshRenderer occludee)
    {
        _startPosition = startPosition;
        _occludee = occludee;
        _visibilityRequest = new VisibiltyRequest();
        Vector3 position = occludee.Transform.Position;
        Quaternion rotation = occludee.Transform.Rotation;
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
            if (_visibilityRequest!.Test(_startPosition, place.GetPosition(), _occludee) >= MinVisiblePixels)
                continue;
            parameters.Stop(removeFromVisited: false);
            _endBlocksIndex.Add(arc.ParentBlock!.Index);
        }
    }
}
