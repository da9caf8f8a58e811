namespace Zorvik.TrackNetwork;

// Closes the roads that lead off a race's path, before the game builds the track's blocks. Each road is disconnected from its junction, and a barrier
// is connected instead.
public sealed partial class TrackRaces
{
    /// <param name="Neighbour">The node where the road continues behind the barrier.</param>
    private readonly record struct ClosedEnd(Block Junction, int Connection, Block Plug, BlockSplineNode Neighbour);

    private readonly List<ClosedEnd> _closedEnds = [];

    private void ClosePath(IReadOnlyList<Block> path)
    {
        OpenEnds();
        EnableOnly(path);
        foreach (Block junction in path)
        {
            if (!_adjacencies.TryGetValue(junction, out List<Block?>? plugs))
                continue;
            for (int i = 0; i < Math.Min(plugs.Count, junction.Connections.Count); i++)
                if (plugs[i] is { } plug && junction.Connections[i].GetNextBlock(junction) is { Enabled: false })
                    CloseEnd(junction, i, plug);
        }
    }

    private void CloseEnd(Block junction, int connection, Block plug)
    {
        BlockSplineGraph graph = Track!.BlockSplineGraph;
        BlockSplineNode joint = junction.Connections[connection];
        BlockSplineNode other = graph.Split(joint, arc => !ReferenceEquals(arc.ParentBlock, junction), postSplit: false)!;
        BlockSplineNode end = junction.Connections[connection];
        _closedEnds.Add(new ClosedEnd(junction, connection, plug, ReferenceEquals(end, joint) ? other : joint));
        plug.Enabled = true;
        plug.SourceNode.AlignTo(end);
        graph.Weld(plug.SourceNode, end, postWeld: false);
    }

    /// <summary>Removes the barriers and joins the road again.</summary>
    private void OpenEnds()
    {
        BlockSplineGraph graph = Track!.BlockSplineGraph;
        foreach ((Block junction, int connection, _, BlockSplineNode neighbour) in _closedEnds)
        {
            graph.Split(junction.Connections[connection], null, postSplit: false);
            graph.Weld(neighbour, junction.Connections[connection], postWeld: false);
        }
        _closedEnds.Clear();
    }
}
