/*
 * Checks paths through a graph of roads: joining and reversing them, moving along them in metres,
 * and extending them at both ends. A path is given as pairs of an arc's index and whether it is
 * driven against its own direction. Several tests include a reversed arc, because distances count
 * along the path while the times of an arc follow the arc itself.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class PathTests
{
    [Fact]
    public void AppendJoinsAdjoiningAndOverlappingPaths()
    {
        RoadGraph graph = Roads.Line(0f, 10f, 20f, 30f, 40f);
        Path<RoadNode, RoadArc> path = Roads.Path(graph, (0, false), (1, false));
        Assert.True(path.Append(Roads.Path(graph, (2, false))));
        // Arcs 1 and 2 are already at the end of the path, so only arc 3 is added.
        Assert.True(path.Append(Roads.Path(graph, (1, false), (2, false), (3, false))));
        Assert.Equal([0, 1, 2, 3], path.Indices());
        // Neither path fits: the first takes arc 2 in the other direction, and the second leaves a
        // gap between arcs 0 and 3.
        Assert.False(path.Append(Roads.Path(graph, (1, false), (2, true))));
        Assert.False(Roads.Path(graph, (0, false)).Append(Roads.Path(graph, (3, false))));

        path.Reverse();
        Assert.Equal([3, 2, 1, 0], path.Indices());
        Assert.Same(graph.Nodes[4], path.StartNode);
        Assert.Same(graph.Nodes[0], path.EndNode);
    }

    [Theory]
    [InlineData(8f, 5f, 13f)]
    [InlineData(8f, -5f, 3f)]
    [InlineData(12f, -5f, 7f)]
    [InlineData(25f, 5f, 30f)]
    [InlineData(25f, 6f, 25f)]
    [InlineData(5f, -6f, 5f)]
    public void PathItemMovesAlongThePathByADistanceInMetres(float from, float by, float to)
    {
        // The middle arc points in the opposite direction.
        RoadGraph graph = Roads.Draw([Vector3.Zero, new(0, 0, 10), new(0, 0, 20), new(0, 0, 30)], (0, 1), (2, 1), (2, 3));
        Path<RoadNode, RoadArc> path = Roads.Path(graph, (0, false), (1, true), (2, false));
        PathItem<RoadNode, RoadArc>.GetFirst(path).GetPositionRec(from, out PathItem<RoadNode, RoadArc> item);
        // A move that would leave the path does nothing: from 25 m by 6 m would be 31 m on a path
        // of 30 m, so the item stays at 25 m.
        item.GetPositionRec(by, out PathItem<RoadNode, RoadArc> moved);
        Roads.Near(Vector3.Forward * to, moved.Position, 0.01f);
        Roads.Near(Vector3.Forward, moved.Forward);
        Assert.Equal(MathF.Abs(to - from), item.ComputeDistance(moved), 0.01f);
        Assert.Equal(30f - to, moved.ComputeDistance(PathItem<RoadNode, RoadArc>.GetLast(path)), 0.01f);
    }

    [Fact]
    public void LinearPathConvertsMetresToTime()
    {
        RoadGraph graph = Roads.Draw([Vector3.Zero, new(0, 0, 10), new(0, 0, 40)], (0, 1), (2, 1));
        var path = new LinearPath<RoadNode, RoadArc>(Roads.Path(graph, (0, false), (1, true)), resolution: 50);
        Assert.Equal(40f, path.Length, 1e-3f);
        // 13 m is 3 m into the second arc. This arc is 30 m long and driven backwards, so its own
        // time is 27 / 30 = 0.9.
        Assert.Equal(0.9f, path.GetLinearTime(13f, out int arc), 1e-3f);
        Assert.Equal(1, arc);
        Assert.Equal(0.5f, path.GetLinearTime(5f), 1e-3f);
        // Distances before the start or beyond the end give 0.
        foreach (float outside in new[] { -1f, 40.5f })
            Assert.Equal(0f, path.GetLinearTime(outside, out _));
    }

    [Fact]
    public void PathExpanderFollowsTheRoadThatDeviatesLeast()
    {
        RoadGraph graph = Roads.Draw(
            [Vector3.Zero, new(0, 0, 10), new(10, 0, 10), new(1, 0, 20), new(0, 0, -10)],
            (0, 1),
            (1, 2),
            (3, 1),
            (4, 0)
        );
        Path<RoadNode, RoadArc> path = Roads.Path(graph, (0, false));
        // At node 1, arc 1 turns off at a right angle, while arc 2 deviates by less than 6
        // degrees. Arc 2 points towards the node, so it is added in reverse.
        Assert.True(PathExpander.ExpandAtEnd(path, 8f, PathExpandAlgorithm.LeastDeviation));
        Assert.True(PathExpander.ExpandAtBegin(path, 8f, PathExpandAlgorithm.LeastDeviation));
        Assert.Equal([3, 0, 2], path.Indices());
        Assert.True(path.IsReversed(2));
        // The path now ends at a node without another arc, so it can't grow by even a metre.
        Assert.False(PathExpander.ExpandAtEnd(path, 1f, PathExpandAlgorithm.LeastDeviation));
    }
}
