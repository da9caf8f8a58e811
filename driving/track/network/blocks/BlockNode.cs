using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A block's position in the graphs of its track: its connection nodes, its road, its neighbours and its object in the scene.</summary>
public abstract class BlockNode : NodeLink<Block>
{
    [DtdSerializeField]
    private Track? _track;

    /// <summary>The connections at the start and end of the road. Junctions have more.</summary>
    [DtdSerializeField]
    private List<BlockSplineNode> _connections = [];

    [DtdSerializeField]
    private readonly ArcList<RoadArc> _roadArcs = new();

    [DtdSerializeField]
    private bool _deformable;

    [DtdSerializeField]
    private bool _anchor;

    /// <summary>The inner control points of the smoothed curve.</summary>
    [DtdSerializeField]
    private Vector3 _smoothTangentIn;

    [DtdSerializeField]
    private Vector3 _smoothTangentOut;

    [DtdSerializeField]
    private int _editTime;

    [DtdSerializeField]
    private int _unsavedEditTime;

    private SceneObject? _sceneObject;

    public Track? Track
    {
        get => _track;
        set => _track = value;
    }

    public List<BlockSplineNode> Connections
    {
        get => _connections;
        set => _connections = value;
    }

    /// <summary>The arcs of the track's road that belong to the block.</summary>
    public ArcList<RoadArc> RoadArcs => _roadArcs;

    /// <summary>The nodes of the block's road arcs, without duplicates.</summary>
    public NodeList<RoadNode> RoadNodes
    {
        get
        {
            var nodes = new NodeList<RoadNode>();
            foreach (RoadArc arc in _roadArcs)
            {
                if (!nodes.Contains(arc.SourceNode))
                    nodes.Add(arc.SourceNode);
                if (!nodes.Contains(arc.TargetNode))
                    nodes.Add(arc.TargetNode);
            }
            return nodes;
        }
    }

    /// <summary>Whether the block's models are bent along its curve. Otherwise the block is rigid.</summary>
    public bool Deformable
    {
        get => _deformable;
        set => _deformable = value;
    }

    /// <summary>Whether the block stays in place when its neighbours move.</summary>
    public bool Anchor
    {
        get => _anchor;
        set => _anchor = value;
    }

    public SceneObject? SceneObject
    {
        get => _sceneObject;
        set => _sceneObject = value;
    }

    public string Name => _sceneObject.Alive?.Name ?? "";
    public Transform? Transform => _sceneObject.Alive?.Transform;

    public BlockSplineNode SourceNode => _connections[0];
    public BlockSplineNode TargetNode => _connections[1];

    /// <summary>The curve from the first connection to the second.</summary>
    public BlockSplineArc SplineArc => SourceNode.GetFirstArc(TargetNode)!;
    public BlockSplineNode VertexIn => SplineArc.SourceNode;
    public BlockSplineNode VertexOut => SplineArc.TargetNode;
    public Vector3 TangentIn => SplineArc.TangentIn;
    public Vector3 TangentOut => SplineArc.TangentOut;

    public CubicBezier GetBezier() => SplineArc.GetBezier();

    public CubicBezier GetSmoothBezier() => new(SourceNode.Position, _smoothTangentIn, _smoothTangentOut, TargetNode.Position);

    /// <summary>Whether the block has been built since its last change.</summary>
    public bool IsValid => _editTime == _unsavedEditTime;

    /// <summary>Marks a changed block as built at the current time.</summary>
    public void SetValid()
    {
        if (!IsValid)
            _editTime = _unsavedEditTime = unchecked((int)(DateTime.Now - new DateTime(2010, 1, 1)).Ticks);
    }

    public void Invalidate()
    {
        _editTime = 1;
        _unsavedEditTime = 0;
    }

    /// <summary>Returns the block after the second connection.</summary>
    public Block? GetNextBlock() => _connections.Count < 2 ? null : GetNextBlock(TargetNode, out _);

    /// <summary>Returns the block before the first connection.</summary>
    public Block? GetPreviousBlock() => _connections.Count < 2 ? null : GetNextBlock(SourceNode, out _);

    /// <summary>Returns the next block at a connection, or null if there is none.</summary>
    public Block? GetNextBlock(BlockSplineNode node, out BlockSplineArc? arc)
    {
        BlockSplineArc own = SplineArc;
        arc = own;
        do
        {
            arc = node.GetNextArc(arc);
            if (arc is null || ReferenceEquals(arc, own))
                return null;
        } while (ReferenceEquals(arc.ParentBlock, this));
        return arc.ParentBlock;
    }

    /// <summary>Returns the far node of the first other block at a connection.</summary>
    public BlockSplineNode? GetNextNode(BlockSplineNode node, out BlockSplineArc? arc) =>
        GetNextBlock(node, out arc) is null ? null : arc!.GetOppositeNode(node);

    /// <summary>Computes the block's smooth curve, which objects far from the road follow.</summary>
    public void ComputeSmoothTangents()
    {
        Vector3 start = SourceNode.Position;
        Vector3 end = TargetNode.Position;
        BlockSplineNode? previous = GetNextNode(SourceNode, out BlockSplineArc? previousArc);
        BlockSplineNode? next = GetNextNode(TargetNode, out BlockSplineArc? nextArc);
        Vector3 directionIn = previous is not null && previousArc!.Deformable ? end - previous.Position : TangentIn;
        Vector3 directionOut = next is not null && nextArc!.Deformable ? start - next.Position : TangentOut;
        float length = Block.ComputeTangentLength((end - start).Length);
        _smoothTangentIn = start + directionIn.Normalized * length;
        _smoothTangentOut = end + directionOut.Normalized * length;
    }

    /// <summary>Creates an empty object for the block, as a child of the track's object. It is never stored.</summary>
    public void CreateSceneObject()
    {
        _sceneObject = new SceneObject { Tag = DontSave.TagName, HideFlags = HideFlags.DontSave };
        if (_track?.Transform is { } parent)
            _sceneObject.Transform.SetParent(parent, keepWorldPlace: false);
        _sceneObject.AddComponent<BlockComponent>().BlockIndex = Index;
        UpdateName();
    }

    public void UpdateName() => _sceneObject!.Name = $"Block_{Index:000}";

    public virtual void OnDestroy() => _track = null;

    /// <summary>Disconnects the block from its neighbours.</summary>
    public void Detach()
    {
        foreach (BlockSplineNode node in _connections.ToArray())
            _track!.BlockSplineGraph.Split(node, null, postSplit: true);
    }
}
