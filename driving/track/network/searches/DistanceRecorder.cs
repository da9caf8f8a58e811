namespace Zorvik.TrackNetwork;

/// <summary>Measures the distance from one position to everything on a graph, along the road.</summary>
public class DistanceRecorder<TNode, TArc>
    where TNode : SplineNode<TNode, TArc>, new()
    where TArc : SplineArc<TNode, TArc>
{
    private const int InitialBufferSize = 64;

    private readonly SplineGraph<TNode, TArc> _graph;
    private readonly Dijkstra<TNode, TArc> _visitor;
    private SplineLocation _startLocation;
    private TArc? _startArc;
    private TNode? _startNode;
    private float _startLength;
    private float _initialDistance;
    private float _maxDistance = float.MaxValue;

    public DistanceRecorder(SplineGraph<TNode, TArc> graph)
    {
        _graph = graph;
        _visitor = new Dijkstra<TNode, TArc>(GetCost, InitialBufferSize);
    }

    public TArc? StartArc => _startArc;

    /// <summary>The nearer end of the arc on which the start position lies.</summary>
    public TNode? StartNode => _startNode;

    /// <summary>The distance from the start position to <see cref="StartNode"/>.</summary>
    public float InitialDistance => _initialDistance;
    public Dijkstra<TNode, TArc> Visitor => _visitor;

    protected SplineGraph<TNode, TArc> Graph => _graph;

    /// <summary>The distance at which the search stops. float.MaxValue disables the limit.</summary>
    public float MaxDistance
    {
        get => _maxDistance;
        set
        {
            if (_maxDistance == value)
                return;
            _maxDistance = value;
            _visitor.VisitNode -= StopAtMaxDistance;
            if (value != float.MaxValue)
                _visitor.VisitNode += StopAtMaxDistance;
        }
    }

    /// <summary>Measures the distances from a position. Clear the recorder before measuring again.</summary>
    public void Start(SplineLocation location)
    {
        _startLocation = location;
        _startArc = _graph.Arcs[location.ArcIndex];
        _startLength = _startArc.Length;
        bool isNearTarget = location.BezierLength > _startLength * 0.5f;
        _startNode = isNearTarget ? _startArc.TargetNode : _startArc.SourceNode;
        _initialDistance = isNearTarget ? _startLength - location.BezierLength : location.BezierLength;
        _visitor.Visit(_startNode);
    }

    /// <summary>Measures the distances from a node. Does nothing for a node without arcs.</summary>
    public void Start(TNode node)
    {
        if (node.Arcs.IsEmpty)
            return;
        TArc arc = node.Arcs.First;
        bool isSource = ReferenceEquals(arc.SourceNode, node);
        Start(
            new SplineLocation
            {
                ArcIndex = arc.Index,
                BezierTime = isSource ? 0f : 1f,
                BezierLength = isSource ? 0f : arc.Length,
                Position = node.Position,
                Initialized = true,
            }
        );
    }

    public virtual void Clear() => _visitor.Clear();

    public bool HasDistance(TNode node) => _visitor.HasCost(node);

    public float GetDistance(TNode node) => _visitor.GetCost(node) + (ReferenceEquals(node, _startNode) ? _initialDistance : 0f);

    /// <summary>Returns the distance to a position on a visited arc, along the path of the search.</summary>
    public float GetDistance(SplineLocation location)
    {
        TArc arc = _graph.Arcs[location.ArcIndex];
        return GetDistance(arc, _visitor.IsReverseddArc(arc), location);
    }

    public float GetDistance(TArc arc, bool reversed, SplineLocation location)
    {
        if (ReferenceEquals(arc, _startArc))
            return MathF.Abs(location.BezierLength - _startLocation.BezierLength);
        return reversed
            ? GetDistance(arc.TargetNode) + arc.Length - location.BezierLength
            : GetDistance(arc.SourceNode) + location.BezierLength;
    }

    /// <summary>Returns the length of an arc. Arcs at the start node also include the distance from the start position to this node.</summary>
    private float GetCost(TArc arc)
    {
        // The distance from the start position to the far end of its arc.
        if (ReferenceEquals(arc, _startArc))
            return _startLength - _initialDistance;
        bool touchesStart = ReferenceEquals(arc.SourceNode, _startNode) || ReferenceEquals(arc.TargetNode, _startNode);
        return touchesStart ? arc.Length + _initialDistance : arc.Length;
    }

    private void StopAtMaxDistance(TNode node, VisitParameters parameters)
    {
        if (GetDistance(node) >= _maxDistance)
            parameters.Stop(removeFromVisited: false);
    }
}
