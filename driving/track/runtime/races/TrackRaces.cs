using Zorvik.Common;
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Lets several races share a network of roads. Barriers close all roads that lead off a race's path.</summary>
public sealed class TrackRaces : TrackPartComponent
{
    /// <param name="Neighbour">The node where the road continues behind the barrier.</param>
    private readonly record struct ClosedEnd(Block Junction, int Connection, Block Plug, BlockSplineNode Neighbour);

    [DtdSerializeField]
    private SceneObject? _pluggingModel;

    [DtdSerializeField]
    private readonly DtdHashSet<Block> _pluggingBlocks = [];

    /// <summary>The barriers of each junction, in the order of its connections. Entries are null for connections that lead nowhere.</summary>
    [DtdSerializeField]
    private readonly Dictionary<Block, List<Block?>> _adjacencies = [];

    private readonly List<ClosedEnd> _closedEnds = [];

    /// <summary>The model for new barriers.</summary>
    public SceneObject? PluggingModel
    {
        get => _pluggingModel.Alive;
        set => _pluggingModel = value;
    }

    /// <summary>Appends the paths between consecutive blocks of a list.</summary>
    public static void CompletePath(IReadOnlyList<Block> blocks, List<Block> path)
    {
        for (int i = 1; i < blocks.Count; i++)
            path.AddRange(GetPath(blocks[i - 1], blocks[i]));
    }

    /// <summary>Returns the path with the fewest blocks, including both ends, or an empty list if there is none.</summary>
    public static List<Block> GetPath(Block sourceBlock, Block targetBlock)
    {
        var path = new List<Block>();
        var search = new UndirectedBreadthFirstSearch<Block>();
        search.VisitNode += (block, parameters) =>
        {
            if (!ReferenceEquals(block, targetBlock))
                return;
            for (Block? on = block; on is not null; on = search.GetParentNode(on))
                path.Insert(0, on);
            parameters.Stop(removeFromVisited: false);
        };
        search.Visit(sourceBlock);
        return path;
    }

    /// <summary>Disables all blocks that aren't on a race's path, and closes the junctions along it.</summary>
    public void ApplyPath(IReadOnlyList<Block> path)
    {
        if (TrackTools.EditorMode)
            EditorApplyPath(path);
        else
            ClosePath(path);
    }

    /// <summary>
    /// Creates a barrier wherever a road is connected to a junction, and removes barriers that are no longer needed. New barriers are disabled until
    /// a race closes the road.
    /// </summary>
    public void UpdatePlugginBlocks()
    {
        foreach (Block block in Track!.Blocks.ToList())
        {
            if (!IsJunction(block))
            {
                RemovePlugs(block);
                continue;
            }
            if (!_adjacencies.TryGetValue(block, out List<Block?>? plugs))
            {
                plugs = [];
                _adjacencies.Add(block, plugs);
            }
            for (int i = 0; i < block.Connections.Count; i++)
            {
                if (i == plugs.Count)
                    plugs.Add(null);
                bool leadsOn = block.Connections[i].GetNextBlock(block) is not null;
                if (leadsOn)
                    plugs[i] ??= CreatePlug();
                else
                    RemovePlug(plugs, i);
            }
            for (int i = plugs.Count - 1; i >= block.Connections.Count; i--)
            {
                RemovePlug(plugs, i);
                plugs.RemoveAt(i);
            }
        }
        foreach (Block junction in _adjacencies.Keys.ToList())
            if (junction.Graph is null)
                RemovePlugs(junction);
    }

    /// <summary>Shows the whole network without barriers.</summary>
    public void EditorRestoreTrack()
    {
        EnableOnly(Track!.Blocks.Where(block => !_pluggingBlocks.Contains(block)).ToList());
        Track.Deformer.Deform();
    }

    protected override void OnTrackPreDeform(DeformContext context)
    {
        if (!TrackTools.EditorMode || Track!.Deformer.Deformed)
            return;
        foreach (Block plug in _pluggingBlocks)
            plug.Enabled = false;
    }

    /// <summary>Closes roads in an editor. The barriers are only placed at their junctions, but not connected.</summary>
    private void EditorApplyPath(IReadOnlyList<Block> path)
    {
        EnableOnly(path);
        foreach (Block junction in path)
        {
            if (!IsJunction(junction))
                continue;
            List<Block?> plugs = _adjacencies[junction];
            for (int i = 0; i < plugs.Count; i++)
            {
                BlockSplineNode end = junction.Connections[i];
                if (plugs[i] is not { } plug || end.GetNextBlock(junction) is null or { Enabled: true })
                    continue;
                plug.Enabled = true;
                AlignTo(plug, junction, end);
            }
        }
        Track!.Deformer.Deform();
    }

    /// <summary>Places a barrier at the end of a junction, facing away from it.</summary>
    private static void AlignTo(Block plug, Block junction, BlockSplineNode node)
    {
        BlockSplineArc arc = node.GetFirstArcInBlock(junction)!;
        Vector3 outwards = -arc.GetTangent(tangentIn: ReferenceEquals(arc.SourceNode, node)).Normalized;
        Matrix4x4 matrix =
            Matrix4x4.Compose(node.Position, Quaternion.LookRotation(outwards), Vector3.One)
            * plug.SourceNode.GetTransform(reversed: false).Inverse;
        foreach (BlockSplineNode end in plug.Connections)
            end.Transform(matrix, update: false);
    }

    /// <summary>
    /// Closes the roads that lead off a race's path, before the game builds the track's blocks. Each road is disconnected from its junction, and a
    /// barrier is connected instead.
    /// </summary>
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

    private void EnableOnly(IEnumerable<Block> path)
    {
        foreach (Block block in Track!.Blocks)
            block.Enabled = false;
        foreach (Block block in path)
            block.Enabled = true;
    }

    private bool IsJunction(Block block) => block.Connections.Count >= 3 && !_pluggingBlocks.Contains(block);

    private Block CreatePlug()
    {
        BlockFactory factory = Track!.BlockFactory;
        BlockSplineNode source = new();
        BlockSplineNode target = new();
        factory.BlockSplineGraph.AddNode(source);
        factory.BlockSplineGraph.AddNode(target);
        Block plug = factory.AddBlock(source, target);
        plug.RefModel.Versionning(PluggingModel);
        plug.Create(editor: true);
        plug.Enabled = false;
        _pluggingBlocks.Add(plug);
        return plug;
    }

    private void RemovePlugs(Block junction)
    {
        if (!_adjacencies.Remove(junction, out List<Block?>? plugs))
            return;
        for (int i = 0; i < plugs.Count; i++)
            RemovePlug(plugs, i);
    }

    private void RemovePlug(List<Block?> plugs, int index)
    {
        if (plugs[index] is not { } plug)
            return;
        plugs[index] = null;
        _pluggingBlocks.Remove(plug);
        if (plug.Graph is not null)
            new BlockGraphUpdater(plug).RemoveBlock();
        EngineObject.DestroyNow(plug.SceneObject);
    }
}
