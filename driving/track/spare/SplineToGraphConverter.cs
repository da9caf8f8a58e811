/*
 * Builds road graph nodes and arcs from the vertices and blocks of an older track.
 * ConvertRoadGraph walks the vertices in order, and Convert treats each as a plain vertex or, if
 * its block has sub-splines, converts those one by one. The previous nodes and vertices carry the
 * open road ends from step to step, so the order matters. Vertices closer together than the weld
 * distance can share a node, which joins splines within a block, successive blocks and the two
 * ends of a closed track.
 */
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Converts the road of an older track to a graph. Each vertex becomes a node, and each segment an arc.</summary>
public sealed class SplineToGraphConverter(Track track)
{
    /// <summary>In metres.</summary>
    private const float WeldDistance = 0.1f;

    /// <summary>The width of road sides that don't define one, in metres.</summary>
    private const float DefaultSideWidth = 4f;

    // The current ends of the road, one for each spline of the previous block.
    private readonly List<RoadNode> _previousNodes = [];
    /// <summary>
    /// Runs parallel to the previous nodes: entry i is the vertex whose tangent starts an arc that
    /// leaves node i.
    /// </summary>
    private readonly List<SplineVertex> _previousVertices = [];

    /// <summary>The nodes of the current block.</summary>
    private readonly List<RoadNode> _allSubNodes = [];

    /// <summary>The nodes of the current spline.</summary>
    private readonly List<RoadNode> _subNodes = [];

    /// <summary>The nodes at the start, where a closed track also ends.</summary>
    private readonly List<RoadNode> _firstNodes = [];
    private RoadGraph _roadGraph = null!;

    public SplineToGraphConverter()
        : this(Track.Current ?? throw new InvalidOperationException("There is no older track")) { }

    /// <summary>
    /// Adds to the given graph without emptying it. Ends left from an earlier run are cleared
    /// first, or the new road would be linked to them.
    /// </summary>
    public void ConvertRoadGraph(RoadGraph roadGraph)
    {
        _roadGraph = roadGraph;
        _previousNodes.Clear();
        _previousVertices.Clear();
        _firstNodes.Clear();
        for (int i = 0; i < track.VertexCount; i++)
            Convert(i);
    }

    /// <summary>Copies the road's cross-section.</summary>
    public static void ConvertRollAndWidths<TNode, TArc>(RoadNode<TNode, TArc> node, SplineVertex vertex)
        where TNode : RoadNode<TNode, TArc>, new()
        where TArc : RoadArc<TNode, TArc>
    {
        node.RollAngle = vertex.RollAngle;
        node.LeftRoadWidth = vertex.LeftWidth;
        node.RightRoadWidth = vertex.RightWidth;
        node.RoadWidthRatio = vertex.WidthRatio;
        // A width of 0 counts as undefined and gives both sides 4 m, while 2.5 is kept for both.
        node.LeftRoadSideWidth = node.RightRoadSideWidth =
            MathF.Abs(vertex.SideWidth) > float.Epsilon ? vertex.SideWidth : DefaultSideWidth;
        node.LeftRoadSideWidthRatio = vertex.LeftSideWidthRatio;
        node.RightRoadSideWidthRatio = vertex.RightSideWidthRatio;
    }

    private void Convert(int vertexIndex)
    {
        _allSubNodes.Clear();
        int lastBlock = track.Blocks.Count - 1;
        bool isFirst = vertexIndex == 0;
        bool isLast = vertexIndex == track.LastVertexIndex;
        // The index is capped because vertices outnumber blocks: with 3 blocks, vertex 3 looks at
        // block 2 again. Without blocks, the array is empty and the vertices are converted singly.
        Spline[] ways = lastBlock < 0 ? [] : track.Blocks[Math.Min(vertexIndex, lastBlock)].GetSubSplines();
        if (ways.Length == 0)
        {
            ConvertVertex(track.GetVertex(vertexIndex), isFirst, isLast);
            return;
        }

        // The last vertex has no block. The splines of the last block already end there.
        if (vertexIndex > lastBlock)
            return;
        // The new ends are gathered apart, because the remaining splines of this block still look
        // up their start among the previous ends.
        List<RoadNode> ends = [];
        for (int way = 0; way < ways.Length; way++)
            ends.Add(ConvertSpline(ways[way], way, isFirst, isLast: vertexIndex == lastBlock));
        _previousNodes.Clear();
        _previousNodes.AddRange(ends);
        _previousVertices.Clear();
        _previousVertices.AddRange(ways.Select(static way => way.LastVertex));
    }

    private void ConvertVertex(SplineVertex vertex, bool isFirst, bool isLast)
    {
        // A vertex on top of the first previous end adds nothing, and that end stays open for the
        // next step.
        if (_previousNodes.Count > 0 && CanWeldVertex(vertex, _previousNodes[0]))
            return;
        RoadNode node = AddNode(vertex, isFirst, isLast);
        if (_previousNodes.Count > 0)
            AddArc(_previousNodes[0], node, _previousVertices[0], vertex);
        _previousNodes.Clear();
        _previousNodes.Add(node);
        _previousVertices.Clear();
        _previousVertices.Add(vertex);
    }

    /// <summary>Converts a spline of a block and returns the node at its end.</summary>
    private RoadNode ConvertSpline(Spline way, int index, bool isFirst, bool isLast)
    {
        // Splines pair with previous ends by index, and surplus splines start from end 0. After a
        // block with one end, splines 0 and 1 both leave that end and form a fork.
        int before = index < _previousNodes.Count ? index : 0;
        _subNodes.Clear();
        bool isWelded = false;
        for (int i = 0; i < way.VertexCount; i++)
        {
            SplineVertex vertex = way.GetVertex(i);
            if (i == 0 && _previousNodes.Count > 0 && CanWeldVertex(vertex, _previousNodes[before]))
            {
                _subNodes.Add(_previousNodes[before]);
                isWelded = true;
                continue;
            }
            // Splines that meet inside the block share a node, for example where two branches
            // rejoin.
            RoadNode? node = TryWeldNode(vertex, _allSubNodes);
            if (node is null)
            {
                node = AddNode(vertex, isFirst && i == 0, isLast && i == way.LastVertexIndex);
                _allSubNodes.Add(node);
            }
            _subNodes.Add(node);
        }
        // An unwelded start leaves a gap, so an extra arc bridges it from the previous end.
        if (!isWelded && _previousNodes.Count > 0)
            AddArc(_previousNodes[before], _subNodes[0], _previousVertices[before], way.FirstVertex);
        for (int i = 0; i + 1 < _subNodes.Count; i++)
            AddArc(_subNodes[i], _subNodes[i + 1], way.GetVertex(i), way.GetVertex(i + 1));
        return _subNodes[^1];
    }

    private RoadNode AddNode(SplineVertex vertex, bool first, bool last)
    {
        // The end of a closed track reuses a start node within the weld distance, so the final arc
        // leads back into it. If none is that close, a separate node is made.
        if (last && track.IsClosed && TryWeldNode(vertex, _firstNodes) is { } start)
            return start;
        var node = new RoadNode();
        node.SetPosition(vertex.Position, update: false);
        ConvertRollAndWidths(node, vertex);
        _roadGraph.AddNode(node);
        if (first && track.IsClosed)
            _firstNodes.Add(node);
        return node;
    }

    /// <summary>Adds an arc unless the two nodes already have one.</summary>
    private void AddArc(RoadNode from, RoadNode to, SplineVertex start, SplineVertex end)
    {
        // Welding can shrink a short segment to one node, which gets no arc, or give two splines
        // the same pair of nodes, where the first arc is kept.
        if (ReferenceEquals(from, to) || from.GetFirstArc(to) is not null)
            return;
        var arc = new RoadArc(from, to);
        arc.SetTangentIn(start.TangentIn, update: false);
        arc.SetTangentOut(end.TangentOut, update: false);
        _roadGraph.AddArc(arc);
    }

    private static RoadNode? TryWeldNode(SplineVertex vertex, List<RoadNode> nodes) => nodes.Find(near => CanWeldVertex(vertex, near));

    private static bool CanWeldVertex(SplineVertex vertex, RoadNode node) =>
        Vector3.Distance(vertex.Position, node.Position) < WeldDistance;
}
