using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

/// <summary>Small road graphs, made from positions and the pairs that are connected.</summary>
internal static class Roads
{
    /// <summary>Returns a graph with a node at each position, and a straight arc for each pair.</summary>
    public static RoadGraph Draw(Vector3[] places, params (int From, int To)[] arcs)
    {
        var graph = new RoadGraph();
        foreach (Vector3 place in places)
            graph.AddNode(new RoadNode { Position = place });
        foreach ((int from, int to) in arcs)
        {
            var arc = new RoadArc(graph.Nodes[from], graph.Nodes[to]);
            graph.AddArc(arc);
            arc.SetDefaultTangents();
        }
        return graph;
    }

    /// <summary>Makes a straight road along z with nodes at these distances.</summary>
    public static RoadGraph Line(params float[] z) =>
        Draw([.. z.Select(static at => new Vector3(0f, 0f, at))], [.. Enumerable.Range(0, z.Length - 1).Select(static i => (i, i + 1))]);

    public static Path<RoadNode, RoadArc> Path(RoadGraph graph, params (int Arc, bool Reversed)[] steps)
    {
        var path = new Path<RoadNode, RoadArc>();
        foreach ((int arc, bool reversed) in steps)
            path.AddArcAtEnd(graph.Arcs[arc], reversed);
        return path;
    }

    public static int[] Indices(this Path<RoadNode, RoadArc> path) => [.. path.Arcs.Select(static arc => arc.Index)];

    public static void Near(Vector3 expected, Vector3 actual, float distance = 1e-3f) =>
        Assert.True((expected - actual).Length <= distance, $"expected {expected}, got {actual}");
}
