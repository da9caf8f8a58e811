/*
 * Checks the bookkeeping of two graph types: RoadGraph, with nodes joined by arcs, and
 * NodeLinkGraph, with nodes linked directly. Each test draws a small graph, edits or queries it,
 * and compares counts, ownership and order. CheckNumbers is the shared test that indices still
 * equal list positions after an edit.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class GraphTests
{
    /// <summary>
    /// All points are at the origin, since these tests look only at connections and not at shape.
    /// </summary>
    private static readonly Vector3[] Five = new Vector3[5];

    private sealed class Stop : NodeLink<Stop>
    {
        public char Name;
    }

    [Fact]
    public void IndicesStayContiguousWhenNodesAndArcsAreRemoved()
    {
        // Node 2 has three arcs, one of them a loop to itself that must be removed just once. Arcs
        // 0-1 and 3-4 remain, and the old nodes 3 and 4 become 2 and 3.
        RoadGraph graph = Roads.Draw(Five, (0, 1), (1, 2), (2, 3), (3, 4), (2, 2));
        RoadNode gone = graph.Nodes[2];
        graph.RemoveNode(gone);
        CheckNumbers(graph, nodes: 4, arcs: 2);
        Assert.Equal(2, gone.Index);
        Assert.Null(gone.Graph);

        RoadArc last = graph.Arcs[0];
        graph.RemoveArcAndNodesWithNoArcs(last);
        CheckNumbers(graph, nodes: 2, arcs: 1);

        RoadGraph other = Roads.Draw(Five[..2], (0, 1));
        other.AddGraph(graph);
        CheckNumbers(other, nodes: 4, arcs: 2);
        Assert.Empty(graph.Nodes);
        Assert.Same(other, other.Nodes[3].Graph);
    }

    [Fact]
    public void ArcsAreFoundInBothDirections()
    {
        RoadGraph graph = Roads.Draw(Five, (1, 0), (0, 2), (3, 0));
        RoadNode node = graph.Nodes[0];
        Assert.Same(graph.Arcs[0], graph.GetArc(node, graph.Nodes[1]));
        Assert.Null(graph.GetArc(node, graph.Nodes[4]));
        Assert.Same(graph.Arcs[1], node.GetFirstArc(outwardFirst: true));
        Assert.Same(graph.Arcs[0], node.GetFirstArc(outwardFirst: false));
        // Arc 2 is the node's last, so the search wraps round to arc 0. A node with a single arc
        // has no next one and gives null.
        Assert.Same(graph.Arcs[0], node.GetNextArc(graph.Arcs[2], out RoadNode? opposite));
        Assert.Same(graph.Nodes[1], opposite);
        Assert.Null(graph.Nodes[1].GetNextArc(graph.Arcs[0]));
    }

    [Fact]
    public void WeldKeepsAllArcsExceptThoseBetweenTheNodes()
    {
        // Welding node 0 into node 1 drops arc 0-1, which would become a loop. The arcs to 2 and 3
        // move over and join 1-4, making three.
        RoadGraph graph = Roads.Draw(Five, (0, 1), (2, 0), (0, 3), (1, 4));
        RoadNode source = graph.Nodes[0];
        RoadNode target = graph.Nodes[1];
        graph.Weld(source, target, postWeld: true);
        CheckNumbers(graph, nodes: 4, arcs: 3);
        Assert.Null(source.Graph);
        Assert.Equal(3, target.Arcs.Count);
        Assert.All(target.Arcs, arc => Assert.True(arc.SourceNode == target || arc.TargetNode == target));
    }

    /// <summary>
    /// Node 0 has three arcs. Without a picker one moves; a picker that accepts all moves three and
    /// leaves the old node empty. If nothing is picked no node is made, which the test writes as
    /// -1.
    /// </summary>
    [Theory]
    [InlineData(null, 1, 2)]
    [InlineData(true, 3, 0)]
    [InlineData(false, -1, 3)]
    public void NodeSplitMovesTheLastOrTheSelectedArcsToTheNewNode(bool? isPicked, int moved, int left)
    {
        RoadGraph graph = Roads.Draw(Five, (0, 1), (2, 0), (0, 3));
        graph.Nodes[0].RollAngle = 0.25f;
        RoadNode? made = graph.Split(graph.Nodes[0], isPicked is { } pick ? _ => pick : null, postSplit: true);
        Assert.Equal(moved, made?.Arcs.Count ?? -1);
        Assert.Equal(left, graph.Nodes[0].Arcs.Count);
        CheckNumbers(graph, made is null ? 5 : 6, 3);
        if (made is not null)
            Assert.Equal(0.25f, made.RollAngle);
    }

    [Fact]
    public void LinkedNodesAreNumberedAlongTheirChain()
    {
        var graph = new NodeLinkGraph<Stop>();
        Stop[] stops = [.. "abcd".Select(static name => new Stop { Name = name })];
        foreach (Stop stop in stops)
            graph.AddNode(stop);
        graph.AddLink(stops[3], stops[0]);
        graph.AddLink(stops[0], stops[2]);
        graph.Reindex();
        Assert.Equal("adcb", string.Concat(graph.Nodes.Select(static stop => stop.Name)));
        Assert.Equal([0, 1, 2, 3], graph.Nodes.Select(static stop => stop.Index));

        // Removing a node also takes its links out of its neighbours. Inserting it again restores
        // its place in the order, here between d and c.
        graph.RemoveNode(stops[0]);
        Assert.Empty(stops[3].Links);
        Assert.Equal([0, 1, 2], graph.Nodes.Select(static stop => stop.Index));
        graph.InsertNode(1, stops[0]);
        Assert.Equal("dacb", string.Concat(graph.Nodes.Select(static stop => stop.Name)));
    }

    /// <summary>
    /// Comparing with a full range checks the count, the order and the absence of gaps at once.
    /// </summary>
    private static void CheckNumbers(RoadGraph graph, int nodes, int arcs)
    {
        Assert.Equal(Enumerable.Range(0, nodes), graph.Nodes.Select(static node => node.Index));
        Assert.Equal(Enumerable.Range(0, arcs), graph.Arcs.Select(static arc => arc.Index));
    }
}
