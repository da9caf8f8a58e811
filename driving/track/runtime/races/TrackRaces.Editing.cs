namespace Zorvik.TrackNetwork;

// Creates the barriers, and closes roads in an editor. An editor only places each barrier at its junction. The running game also disconnects the road
// from the junction, and connects the barrier instead.
public sealed partial class TrackRaces
{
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
