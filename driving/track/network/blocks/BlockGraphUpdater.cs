namespace Zorvik.TrackNetwork;

/// <summary>Keeps a block's road consistent with the block's curves and the roads of its neighbours.</summary>
public readonly partial struct BlockGraphUpdater(Block block)
{
    /// <summary>Road ends of adjacent blocks within this distance are merged, in metres.</summary>
    private const float WeldDistance = 0.5f;

    private readonly Block _block = block;
    private readonly Track _track = block.Track!;

    /// <summary>Returns whether the block's template is reversed. This is only the case for a roundabout at the start of a track.</summary>
    public static bool IsModelReversed(Block block) =>
        block.IsRoundAbout && block.GetPreviousBlock() is null && block.GetNextBlock() is not null;

    /// <summary>Returns the transform of a block's template.</summary>
    public static Matrix4x4 GetModelLocalToWorld(Block block) => GetStartFrame(block, isLevel: false);

    public static int GetConnectionCount(RoadGraph graph) => GetConnections(graph).Count;

    public static List<RoadNode> GetConnections(RoadGraph graph) => graph.Nodes.Where(static node => node.IsConnection).ToList();

    /// <summary>Reverses the direction of all roads.</summary>
    public static void ReverseGraph(RoadGraph graph)
    {
        foreach (RoadArc arc in graph.Arcs)
            arc.Reverse();
        foreach (RoadNode node in graph.Nodes)
        {
            (node.LeftRoadWidth, node.RightRoadWidth) = (node.RightRoadWidth, node.LeftRoadWidth);
            (node.LeftRoadSideWidth, node.RightRoadSideWidth) = (node.RightRoadSideWidth, node.LeftRoadSideWidth);
            (node.LeftRoadSideWidthRatio, node.RightRoadSideWidthRatio) = (node.RightRoadSideWidthRatio, node.LeftRoadSideWidthRatio);

            // The higher edge is on the other side now.
            node.RollAngle = -node.RollAngle;
        }
    }

    /// <summary>Rebuilds the road of the block and connects it with its neighbours.</summary>
    public void UpdateRoadGraph()
    {
        RemoveRoadGraph();
        RoadGraph? template = _block.GetRoadGraphModel();
        if (template is not null && !_block.Deformable)
        {
            if (GetConnectionCount(template) > 0)
            {
                RoadGraph copy = EngineDtdSerializer.Clone(template)!;
                if (IsModelReversed(_block))
                    ReverseGraph(copy);
                UpdateRoadGraphTransform(copy);
                UpdateRoadGraphConnections(copy);
                return;
            }
            Log.Error($"Missing road graph node connections on the model: {_block.Model!.Name}", _block.Model);
        }

        if (_block.Connections.Count < 2)
        {
            Log.Error("Inconsistency of block connections", _block.SceneObject);
            return;
        }
        RoadGraph graph = CreateSingleArc();
        if (template is null || !_block.Deformable)
        {
            UpdateRoadGraphConnections(graph);
            return;
        }
        UpdateConnections(graph, IsModelReversed(_block));
        RoadGraph bent = EngineDtdSerializer.Clone(template)!;
        UpdateRoadGraphTransform(bent);
        SetRoadArcs(bent);
        _track.RoadGraph.AddGraph(bent);
        WeldRoadNodes();
    }

    /// <summary>Removes the block from all graphs of its track.</summary>
    public void RemoveBlock()
    {
        RemoveRoadGraph();
        _track.BlockLinkGraph.RemoveNode(_block);
        RemoveArcs();
    }

    public void RemoveRoadGraph()
    {
        foreach (RoadArc arc in _block.RoadArcs)
            if (ReferenceEquals(arc.Graph, _track.RoadGraph))
                _track.RoadGraph.RemoveArcAndNodesWithNoArcs(arc);
    }

    /// <summary>Moves a template's roads to the block. If the block isn't deformable, the roads stay level.</summary>
    public void UpdateRoadGraphTransform(RoadGraph graph) => graph.Transform(GetStartFrame(_block, isLevel: !_block.Deformable));

    public void UpdateRoadGraphConnections(RoadGraph graph)
    {
        SetRoadArcs(graph);
        UpdateConnections(graph, IsModelReversed(_block));
        _track.RoadGraph.AddGraph(graph);
        WeldRoadNodes();
    }

    public void SetRoadArcs(RoadGraph graph)
    {
        _block.RoadArcs.Clear();
        _block.RoadArcs.AddRange(graph.Arcs);
        foreach (RoadArc arc in graph.Arcs)
            arc.ParentBlock = _block;
    }

    /// <summary>Updates the road ends of the neighbours. Then merges them with the block's own road ends.</summary>
    public void WeldRoadNodes()
    {
        BlockSplineArc splineArc = _block.SplineArc;
        UpdateNeighbours(splineArc.SourceNode);
        UpdateNeighbours(splineArc.TargetNode);
        foreach (RoadNode node in _block.RoadNodes)
        {
            foreach (Block neighbour in _block.Links)
            {
                foreach (RoadNode candidate in RoadGraph.FindNearestNodes(neighbour.RoadNodes, node.Position, WeldDistance))
                {
                    if (ReferenceEquals(candidate, node))
                        continue;
                    if (candidate.Graph is { } graph)
                        graph.Weld(candidate, node, postWeld: true);
                    else
                        Log.Info($"Missing Road graph model on block: {neighbour.Name}");
                }
            }
        }
    }

    private void UpdateNeighbours(BlockSplineNode node)
    {
        foreach (BlockSplineArc arc in node.Arcs)
            if (!ReferenceEquals(arc.ParentBlock, _block))
                UpdateArcTransform(arc);
    }

    /// <summary>Creates a road with a single arc along the block's curve.</summary>
    private RoadGraph CreateSingleArc()
    {
        BlockSplineArc along = GetReferenceArc();
        var graph = new RoadGraph();
        RoadNode start = new() { IsConnection = true };
        RoadNode end = new() { IsConnection = true };
        graph.AddNode(start);
        graph.AddNode(end);
        var arc = new RoadArc(start, end);
        graph.AddArc(arc);
        arc.SetTangentIn(along.TangentIn, update: false);
        arc.SetTangentOut(along.TangentOut, update: false);
        start.Position = along.SourceNode.Position;
        end.Position = along.TargetNode.Position;
        return graph;
    }

    /// <summary>Returns the block's curve. At a junction, prefers a curve that leads to another block.</summary>
    private BlockSplineArc GetReferenceArc()
    {
        Block block = _block;
        var own = block.SourceNode.Arcs.Where(arc => ReferenceEquals(arc.ParentBlock, block)).ToList();
        return (own.Count > 1 ? own.Find(arc => arc.TargetNode.GetFirstArcInOtherBlock(block) is not null) : null) ?? block.SplineArc;
    }

    private static Matrix4x4 GetStartFrame(Block block, bool isLevel)
    {
        BlockSplineArc arc = block.SplineArc;
        bool isReversed = IsModelReversed(block);
        Vector3 direction = arc.GetTangent(tangentIn: !isReversed);
        if (isLevel)
            direction.Y = 0f;
        return Matrix4x4.Compose(arc.GetPosition(sourceNode: !isReversed), Quaternion.LookRotation(direction), Vector3.One);
    }
}
