namespace Zorvik.TrackNetwork;

public readonly partial struct BlockGraphUpdater
{
    /// <summary>Rebuilds the block's connections at the ends of its road, and the curves between them.</summary>
    public void UpdateConnections(RoadGraph graph, bool modelReversed)
    {
        var nodes = new Dictionary<RoadNode, BlockSplineNode>();
        Dictionary<RoadNode, BlockSplineNode?> nearestNodes = ExtractNearestNodes(graph);
        var connections = new List<BlockSplineNode>();
        BlockGraphUpdater updater = this;
        foreach (RoadNode start in GetConnections(graph))
        {
            BlockSplineNode startNode = GetNode(start, nodes, nearestNodes, connections);
            bool isFinished = false;
            var search = new UndirectedBreadthFirstSearch<RoadNode, RoadArc>();
            search.VisitNode += ConnectTo;
            search.Visit(start);

            void ConnectTo(RoadNode end, VisitParameters parameters)
            {
                bool isRoundAbout = updater._block.IsRoundAbout;
                if (isFinished || ReferenceEquals(end, start) || (!end.IsConnection && !isRoundAbout))
                    return;
                BlockSplineNode endNode = updater.GetNode(end, nodes, nearestNodes, connections);
                if (startNode.GetFirstArc(endNode) is null)
                {
                    var path = new Path<RoadNode, RoadArc>();
                    search.CompletePath(path, end);
                    updater.AddSplineArc(path, start, end, startNode, endNode, modelReversed);
                }
                if (!isRoundAbout)
                    return;
                isFinished = true;
                if (modelReversed)
                    connections.Reverse();
            }
        }
        RemoveArcs();
        _block.Connections = connections;
    }

    /// <summary>
    /// Matches each end of the rebuilt road with the nearest connection of the block, or with null if none is left. Matched connections are removed
    /// from the block.
    /// </summary>
    public Dictionary<RoadNode, BlockSplineNode?> ExtractNearestNodes(RoadGraph graph)
    {
        List<RoadNode> ends = GetConnections(graph);
        BlockSplineNode[] former = [.. _block.Connections];
        List<int> match = NearestNeighbours.FindExclusive(
            ends.ConvertAll(static node => node.Position),
            former.Select(static node => node.Position).ToList()
        );
        var nearest = new Dictionary<RoadNode, BlockSplineNode?>();
        for (int i = 0; i < ends.Count; i++)
        {
            BlockSplineNode? node = match[i] < 0 ? null : former[match[i]];
            nearest.Add(ends[i], node);
            if (node is not null)
                _block.Connections.Remove(node);
        }
        return nearest;
    }

    /// <summary>Returns the connection of a road node. On the first call for a node, reuses or creates a connection.</summary>
    public BlockSplineNode GetNode(
        RoadNode roadNode,
        Dictionary<RoadNode, BlockSplineNode> nodes,
        Dictionary<RoadNode, BlockSplineNode?> nearestNodes,
        List<BlockSplineNode> connections
    )
    {
        if (nodes.TryGetValue(roadNode, out BlockSplineNode? node))
            return node;
        node = nearestNodes.GetValueOrDefault(roadNode);
        if (node is not null)
            RemoveArcs(node);
        else
        {
            node = new BlockSplineNode();
            _track.BlockSplineGraph.AddNode(node);
        }
        nodes.Add(roadNode, node);
        connections.Add(node);
        node.SetPosition(roadNode.Position, update: true);
        return node;
    }

    /// <summary>Removes the block's curves, and every connection without other curves.</summary>
    public void RemoveArcs()
    {
        foreach (BlockSplineNode node in _block.Connections)
        {
            RemoveArcs(node);
            if (node.Arcs.IsEmpty)
                _track.BlockSplineGraph.RemoveNode(node);
        }
        _block.Connections.Clear();
    }

    public void RemoveArcs(BlockSplineNode node)
    {
        for (int i = node.Arcs.Count - 1; i >= 0; i--)
            if (ReferenceEquals(node.Arcs[i].ParentBlock, _block))
                _track.BlockSplineGraph.RemoveArc(node.Arcs[i]);
    }

    /// <summary>Sets the widths of the road at both ends of a curve.</summary>
    public void UpdateWidths(BlockSplineArc arc, RoadNode start, RoadNode end, bool modelReversed)
    {
        RoadGraph? template = _block.GetRoadGraphModel();
        if (template is null && _block.Deformable)
        {
            UpdateWidthsFromBounds(arc, start, end);
            return;
        }

        // Both ends get the widths of the template's first node.
        if (template is { Nodes.IsEmpty: false })
            start = end = template.Nodes.First;
        SetWidths(arc.SourceNode, start, modelReversed);
        SetWidths(arc.TargetNode, end, modelReversed);

        static void SetWidths(BlockSplineNode node, RoadNode from, bool isMirrored)
        {
            node.LeftRoadWidth = from.LeftRoadWidth;
            node.RightRoadWidth = from.RightRoadWidth;
            node.LeftRoadSideWidth = from.LeftRoadSideWidth;
            node.RightRoadSideWidth = from.RightRoadSideWidth;
            if (!isMirrored)
                return;
            (node.LeftRoadWidth, node.RightRoadWidth) = (node.RightRoadWidth, node.LeftRoadWidth);
            (node.LeftRoadSideWidth, node.RightRoadSideWidth) = (node.RightRoadSideWidth, node.LeftRoadSideWidth);
        }
    }

    /// <summary>
    /// Measures the block's models to set the widths of a road that has no template. If another block follows, that block determines the widths at
    /// the shared end.
    /// </summary>
    private void UpdateWidthsFromBounds(BlockSplineArc arc, RoadNode start, RoadNode end)
    {
        var bounds = new BlockBounds();
        bounds.ComputeBound(_block);
        float left = -bounds.leftRoadSideWidth;
        float right = bounds.rightRoadSideWidth;
        SetWidths(arc.SourceNode, bounds.road0);
        SetWidths(start, bounds.road0);
        if (arc.TargetNode.GetFirstArcInOtherBlock(_block) is not null)
            return;
        SetWidths(arc.TargetNode, bounds.road0);
        SetWidths(end, bounds.road1);

        void SetWidths<TNode, TArc>(RoadNode<TNode, TArc> node, Bounds road)
            where TNode : RoadNode<TNode, TArc>, new()
            where TArc : RoadArc<TNode, TArc>
        {
            node.LeftRoadWidth = -road.Min.X;
            node.RightRoadWidth = road.Max.X;
            node.LeftRoadSideWidth = left;
            node.RightRoadSideWidth = right;
        }
    }

    /// <summary>Creates a curve between two connections of the block. The tangents come from the given path.</summary>
    private void AddSplineArc(
        Path<RoadNode, RoadArc> path,
        RoadNode start,
        RoadNode end,
        BlockSplineNode startNode,
        BlockSplineNode endNode,
        bool modelReversed
    )
    {
        RoadArc first = path.Arcs[0];
        RoadArc last = path.Arcs[^1];
        Vector3 handleIn = first.GetTangent(ReferenceEquals(first.SourceNode, start));
        Vector3 handleOut = last.GetTangent(ReferenceEquals(last.SourceNode, end));
        if (!_block.Deformable)
        {
            endNode.RollAngle = 0f;
            startNode.RollAngle = 0f;
            // The next curve continues in the direction of the rigid road.
            if (FindNextArc(endNode) is { } next)
                next.SetTangentIn(-handleOut.Normalized * next.TangentIn.Length, update: true);
        }
        BlockSplineArc arc = modelReversed ? new(endNode, startNode, _block) : new(startNode, endNode, _block);
        _track.BlockSplineGraph.AddArc(arc);
        arc.SetTangentIn(modelReversed ? handleOut : handleIn, update: false);
        arc.SetTangentOut(modelReversed ? handleIn : handleOut, update: false);
        UpdateWidths(arc, start, end, modelReversed);
    }

    private BlockSplineArc? FindNextArc(BlockSplineNode node)
    {
        foreach (BlockSplineArc arc in node.Arcs)
            if (ReferenceEquals(arc.SourceNode, node) && !ReferenceEquals(arc.ParentBlock, _block))
                return arc;
        return null;
    }
}
