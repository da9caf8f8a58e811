/*
 * Checks graph searches, distances, shortest paths, the priority queue and the detection of turns.
 * The searches share a small graph in which some arcs point against the way they are walked, so
 * the results show that arcs are followed in both directions. Expected values name nodes and arcs
 * by index, in the order in which they were given to Roads.Draw. Searches and recorders keep their
 * results after a run, and the tests read them from there.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class SearchTests
{
    // Two paths from 0 to 3, through 1 and through 2, then on to 4.
    private static readonly Vector3[] Places = [new(0, 0, 0), new(10, 0, 0), new(0, 0, 5), new(10, 0, 5), new(10, 0, 20)];

    /// <summary>
    /// Arcs 1 and 3 are drawn from 2 to 0 and from 3 to 2, so a walk from node 0 through node 2
    /// takes both backwards.
    /// </summary>
    private static RoadGraph Diamond() => Roads.Draw(Places, (0, 1), (2, 0), (1, 3), (3, 2), (3, 4));

    [Fact]
    public void BreadthAndDepthFirstSearchVisitNodesInOrder()
    {
        RoadGraph graph = Diamond();
        var breadth = new UndirectedBreadthFirstSearch<RoadNode, RoadArc>();
        var depth = new UndirectedDepthFirstSearch<RoadNode, RoadArc>();
        Assert.Equal("0:0 1:1 2:1 3:2 4:3", Order(breadth, graph));
        Assert.Equal("0:0 1:1 3:2 2:3 4:3", Order(depth, graph));
        Assert.True(breadth.IsReverseddArc(graph.Arcs[1]));

        var path = new Path<RoadNode, RoadArc>();
        // The path follows the tree left by the depth-first visit, which reached node 2 by way of
        // 1 and 3. It therefore has three arcs, although arc 1 joins nodes 0 and 2 directly.
        depth.CompletePath(path, graph.Nodes[2]);
        Assert.Equal([0, 2, 3], path.Indices());
        Assert.Equal([0, 2, 4], graph.Nodes[0].ComputePath(graph.Nodes[4]).Indices());
        Assert.Empty(graph.Nodes[0].ComputePath(graph.Nodes[0]).Arcs);

        static string Order(UndirectedSearch<RoadNode, RoadArc> search, RoadGraph graph)
        {
            var visits = new List<string>();
            search.VisitNode += (node, parameters) => visits.Add($"{node.Index}:{parameters.Depth}");
            search.Visit(graph.Nodes[0]);
            return string.Join(' ', visits);
        }
    }

    /// <summary>
    /// The search reaches node 3 through node 1 and stops there, then comes to it again through
    /// node 2. Passing true to Stop takes away its visited mark, so the second arrival counts as
    /// well. Node 4 lies behind node 3 and stays unvisited in both cases.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void NodeThatStoppedTheSearchIsRevisitedOnlyIfForgotten(bool isForgotten, int visits)
    {
        RoadGraph graph = Diamond();
        int count = 0;
        var search = new UndirectedDepthFirstSearch<RoadNode, RoadArc>();
        search.VisitNode += (node, parameters) =>
        {
            if (node.Index != 3)
                return;
            count++;
            parameters.Stop(isForgotten);
        };
        search.Visit(graph.Nodes[0]);
        Assert.Equal(visits, count);
        Assert.False(search.IsVisitedNode(graph.Nodes[4]));
    }

    [Theory]
    [InlineData(3f, 0, 3f, 7f, 12f)]
    [InlineData(8f, 1, 8f, 2f, 7f)]
    public void RoadDistancesAreMeasuredFromTheStartLocation(float start, int startNode, float toFirst, float toSecond, float toThird)
    {
        RoadGraph graph = Roads.Line(0f, 10f, 15f, 40f);
        var recorder = new DistanceRecorder<RoadNode, RoadArc>(graph);
        for (int again = 0; again < 2; again++)
        {
            // The second round starts from other locations' leftovers unless Clear removes them,
            // and must give the same numbers.
            recorder.Clear();
            recorder.Start(NearestSpline.GetNearest(graph, new Vector3(0f, 0f, start)));
            Assert.Equal(startNode, recorder.StartNode!.Index);
            Assert.Equal(toFirst, recorder.GetDistance(graph.Nodes[0]), 1e-3f);
            Assert.Equal(toSecond, recorder.GetDistance(graph.Nodes[1]), 1e-3f);
            Assert.Equal(toThird, recorder.GetDistance(graph.Nodes[2]), 1e-3f);
            // Both places are on the first arc, so the distance is measured along it directly:
            // from 3 to 9 is 6 m, whereas going by node 1 would give 7 + 1 = 8 m.
            Assert.Equal(MathF.Abs(9f - start), recorder.GetDistance(NearestSpline.GetNearest(graph, new Vector3(0f, 0f, 9f))), 1e-3f);
            Assert.Equal(20f - start, recorder.GetDistance(NearestSpline.GetNearest(graph, new Vector3(0f, 0f, 20f))), 1e-3f);
        }
    }

    [Fact]
    public void DistanceSearchStopsAtMaxDistance()
    {
        // The search stores the distances of nodes beyond its limit, but doesn't continue from them. There are enough nodes to make its buffers grow.
        const int rays = 100;
        // Node 0 is the centre. Nodes 1 to 100 lie around it, at 16 m for odd numbers and 8 m for
        // even ones, and node i + 100 lies behind node i at 30 m. With a limit of 10 m the search
        // goes on from the even nodes alone.
        Vector3[] places =
        [
            .. Enumerable
                .Range(0, 2 * rays + 1)
                .Select(static i =>
                    Quaternion.AngleAxis(i * 360f / rays, Vector3.Up)
                    * Vector3.Forward
                    * (
                        i == 0 ? 0f
                        : i <= rays ? 8f + i % 2 * 8f
                        : 30f
                    )
                ),
        ];
        RoadGraph graph = Roads.Draw(
            places,
            [.. Enumerable.Range(1, rays).Select(static i => (0, i)), .. Enumerable.Range(1, rays).Select(static i => (i, i + rays))]
        );
        var recorder = new DistanceRecorder<RoadNode, RoadArc>(graph) { MaxDistance = 10f };
        recorder.Start(graph.Nodes[0]);
        for (int i = 1; i <= rays; i++)
        {
            Assert.Equal(i % 2 == 0 ? 8f : 16f, recorder.GetDistance(graph.Nodes[i]), 1e-3f);
            Assert.Equal(i % 2 == 0, recorder.HasDistance(graph.Nodes[i + rays]));
        }

        recorder.MaxDistance = float.MaxValue;
        recorder.Clear();
        recorder.Start(graph.Nodes[0]);
        Assert.All(graph.Nodes, node => Assert.True(recorder.HasDistance(node)));
    }

    [Fact]
    public void ShortestPathEndsWithTheTargetArc()
    {
        RoadGraph graph = Roads.Draw([.. Places, new(50, 0, 0), new(60, 0, 0)], (0, 1), (2, 0), (1, 3), (3, 2), (3, 4), (5, 6));
        var finder = new ShortestPathFinder<RoadNode, RoadArc>(graph);
        var path = new Path<RoadNode, RoadArc>();
        // Time 0.2 on arc 1 is 1 m from node 2 and 4 m from node 0. By node 2 the way to node 3 is
        // 1 + 10 = 11 m, against 4 + 10 + 5 = 19 m, so arc 3 is walked backwards. The path leaves
        // out the starting arc unless it is also the target.
        finder.FindPath(On(graph, 1, 0.2f), On(graph, 4, 0.5f), path);
        Assert.Equal([3, 4], path.Indices());
        Assert.True(path.IsReversed(0));
        finder.FindPath(On(graph, 1, 0.2f), On(graph, 1, 0.9f), path);
        Assert.Equal([1], path.Indices());
        // Arc 5 is cut off from the rest, and the failed search must also empty the path of its
        // previous result.
        finder.FindPath(On(graph, 1, 0.2f), On(graph, 5, 0.5f), path);
        Assert.Empty(path.Arcs);

        static SplineLocation On(RoadGraph graph, int arc, float time) => SplineLocation.FromArcTime(graph.Arcs[arc], time);
    }

    [Fact]
    public void PriorityQueueStaysSortedWhenPrioritiesChange()
    {
        var queue = new IndexedPriorityQueue<int>(maxSize: 2);
        foreach (int value in new[] { 50, 40, 30, 60, 20, 70 })
            queue.Add(value);
        // Indices follow the order of insertion and not of priority: 60 becomes 10, 20 becomes 65,
        // and RemoveAt takes out 40. Enumeration is sorted, which leaves 10, 30, 50, 65 and 70.
        queue[3] = 10;
        queue[4] = 65;
        queue.RemoveAt(1);
        Assert.Equal([10, 30, 50, 65, 70], queue);
        Assert.Equal(10, queue.ExtractMin());
        queue.Add(5);
        Assert.Equal([5, 30, 50, 65, 70], queue);
    }

    [Theory]
    [InlineData(100f, 90f, 1)]
    [InlineData(100f, 60f, 0)]
    [InlineData(250f, 90f, 0)]
    public void GentleOrShortBendsAreNotRecordedAsTurns(float radius, float degrees, int count)
    {
        // A straight, a bend to the left and another straight.
        RoadGraph graph = Roads.Draw([Vector3.Zero, new(0, 0, 50), default, default], (0, 1), (1, 2), (2, 3));
        Matrix4x4 bend = SplineTransformer.GetLocalMatrix(radius * degrees * Maths.ToRadians, degrees, 0f, out float handle);
        Vector3 exit = bend.GetForward();
        Vector3 corner = graph.Nodes[1].Position;
        graph.Nodes[2].Position = corner + bend.GetPosition();
        graph.Nodes[3].Position = graph.Nodes[2].Position + exit * 50f;
        graph.Arcs[1].SetTangentIn(Vector3.Forward * handle, update: false);
        graph.Arcs[1].SetTangentOut(-exit * handle, update: false);
        // Draw set the tangents while nodes 2 and 3 still had default positions, so they are set
        // anew once the nodes are in place.
        graph.Arcs[2].SetDefaultTangents();

        var recorder = new RoadTurnsRecorder();
        recorder.ComputePaths(graph);
        Path<RoadNode, RoadArc> path = Assert.Single(recorder.Paths);
        foreach (bool isReversed in new[] { true, false })
        {
            // The recorder returns this road from its far end. Seen that way the left bend turns
            // right, so its angle is negative until the path is reversed.
            Assert.Equal(isReversed, path.IsReversed(0));
            List<SplineGraphTurn<RoadNode, RoadArc>> turns = recorder.GetTurns(path, iterationCount: 30);
            Assert.Equal(count, turns.Count);
            if (count > 0)
                Assert.Equal(isReversed ? -degrees : degrees, turns[0].AngleInDeg, 4f);
            path.Reverse();
        }
    }
}
