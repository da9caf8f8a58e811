using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Adds blocks to a track and removes them. The adjoining parts of the track are moved to make room or close gaps.</summary>
public readonly struct BlockFactory(Track track)
{
    private readonly Track _track = track;

    static BlockFactory()
    {
        DestroyableBehaviour.OnDeleteDelegate -= DeleteObjects;
        DestroyableBehaviour.OnDeleteDelegate += DeleteObjects;
    }

    public Track Track => _track;
    public BlockSplineGraph BlockSplineGraph => _track.BlockSplineGraph;
    public BlockLinkGraph BlockLinkGraph => _track.BlockLinkGraph;

    /// <summary>Returns the index for a new block between two nodes.</summary>
    public int GetBlockInsertIndex(BlockSplineNode sourceNode, BlockSplineNode targetNode)
    {
        if (sourceNode.GetFirstBlock() is not null && targetNode.GetFirstBlock() is { } next)
            return next.Index;
        return sourceNode.GetFirstOutwardArc() is not null ? 0 : _track.Blocks.Count;
    }

    /// <summary>Connects two nodes with a new curve. The curve is straight and has the default length, so one of the nodes is moved.</summary>
    public BlockSplineArc AddArc(BlockSplineNode sourceNode, BlockSplineNode targetNode, Block block)
    {
        bool isReverse = SplineTransformer.ReverseMode;
        float side = isReverse ? -1f : 1f;
        BlockSplineArc? before = sourceNode.GetFirstInwardArc();
        BlockSplineArc? after = before is null ? sourceNode.GetFirstOutwardArc() : null;

        // If a block starts at the source node and none ends there, the new block ends there.
        bool comesFirst = after is not null;
        BlockSplineArc arc = comesFirst ? new(targetNode, sourceNode, block) : new(sourceNode, targetNode, block);
        BlockSplineGraph.AddArc(arc);
        Vector3 direction =
            before is not null ? before.TangentOut.Normalized * -side
            : comesFirst ? after!.TangentIn.Normalized * side
            : Vector3.Forward;
        Matrix4x4 frame = Matrix4x4.Identity;
        frame.SetLookAt(direction, sourceNode.Position + direction * (comesFirst ? -arc.DefaultLength : arc.DefaultLength));
        arc.SetTangentIn(direction, update: false);
        arc.SetTangentOut(-direction, update: false);
        SplineTransformer.SetNodeWorldTransform(arc, frame, reverseArc: comesFirst != isReverse, reverseDirection: false);
        arc.SetDefaultTangents();
        return arc;
    }

    /// <summary>Creates a block between two nodes, with the same models as the first node's block.</summary>
    public Block AddBlock(BlockSplineNode sourceNode, BlockSplineNode targetNode)
    {
        Block? sourceBlock = sourceNode.GetFirstBlock();
        Block? targetBlock = targetNode.GetFirstBlock();
        var block = new Block { Versionned = true, UniqueId = _track.GenerateNewUniqueId() };
        BlockLinkGraph.InsertNode(GetBlockInsertIndex(sourceNode, targetNode), block);
        if (sourceBlock is not null)
        {
            block.SubBlockModels.CopyFrom(sourceBlock.SubBlockModels);
            BlockLinkGraph.AddLink(sourceBlock, block);
        }
        if (targetBlock is not null)
            BlockLinkGraph.AddLink(targetBlock, block);
        block.Track = _track;
        block.Deformable = true;
        block.Connections = [sourceNode, targetNode];
        block.CreateSceneObject();
        AddArc(sourceNode, targetNode, block);
        block.Create(editor: true);
        UpdateBlocksSceneObjects();
        return block;
    }

    /// <summary>Creates a block from a node to a new one.</summary>
    public Block AddBlock(BlockSplineNode sourceNode)
    {
        var targetNode = new BlockSplineNode { Position = sourceNode.Position };
        BlockSplineGraph.AddNode(targetNode);
        return AddBlock(sourceNode, targetNode);
    }

    /// <summary>Adds blocks to the end of the track. Returns the last new block.</summary>
    public Block? AddBlock(int count)
    {
        if (!BlockSplineGraph.Nodes.IsEmpty)
            return AddBlock(count, _track.Blocks.Last.TargetNode);
        var start = new BlockSplineNode();
        BlockSplineGraph.AddNode(start);
        return AddBlock(count, start);
    }

    public Block? AddBlock(int count, BlockSplineNode sourceNode)
    {
        Block? block = null;
        for (int i = 0; i < count; i++)
        {
            block = AddBlock(sourceNode);
            sourceNode = block.TargetNode;
        }
        return block;
    }

    public Block? AddPreviousBlock(int count, Block block) => AddBlock(count, block, reverse: true);

    public Block? AddNextBlock(int count, Block block) => AddBlock(count, block, reverse: false);

    /// <summary>Inserts blocks next to another one.</summary>
    /// <param name="reverse">Whether to insert them before the block instead of after it.</param>
    public Block? AddBlock(int count, Block block, bool reverse)
    {
        bool isBackward = SplineTransformer.ReverseMode != reverse;
        BlockSplineNode node = isBackward ? block.SourceNode : block.TargetNode;
        Block? newBlock = null;
        for (int i = 0; i < count; i++)
        {
            BlockSplineNode? next = BlockSplineGraph.Split(node, null, postSplit: true);
            if (next is null)
            {
                next = node.Clone();
                BlockSplineGraph.AddNode(next);
            }
            newBlock = AddBlock(node, next);
            node = isBackward ? newBlock.SourceNode : newBlock.TargetNode;
        }
        return newBlock;
    }

    /// <summary>Updates the block indices of all scene objects.</summary>
    public void UpdateBlocksSceneObjects()
    {
        foreach (Block block in _track.Blocks)
        {
            if (block.SceneObject == null)
                continue;
            block.SceneObject!.GetComponent<BlockComponent>()!.BlockIndex = block.Index;
            block.UpdateName();
        }
    }

    /// <summary>Removes a block and joins its neighbours. The neighbours of anchored blocks and of junctions aren't joined.</summary>
    public void RemoveBlock(Block block)
    {
        BlockSplineNode source = block.SourceNode;
        BlockSplineNode target = block.TargetNode;
        // The last remaining block of a ring has no curve, because it starts and ends at the same node.
        BlockSplineArc? arc = source.GetFirstArc(target);
        bool joins = arc is not null && !source.Anchor && !target.Anchor && block.Connections.Count < 3;
        if (joins)
        {
            SplineTransformer.SetNodeWorldTransform(arc!, SplineTransformer.GetArcWorldTransform(arc!));
        }
        new BlockGraphUpdater(block).RemoveBlock();
        if (joins && source.Graph is not null && target.Graph is not null)
            BlockSplineGraph.Weld(target, source, postWeld: true);
    }

    /// <summary>Removes blocks and their scene objects.</summary>
    public void DeletedBlocks(List<Block> blocks)
    {
        for (int i = blocks.Count - 1; i >= 0; i--)
            RemoveBlock(blocks[i]);
        UpdateBlocksSceneObjects();
        foreach (Block block in blocks)
            TrackTools.UndoDestroyObjectImmediate(block.SceneObject!);
    }

    /// <summary>Deletes the blocks among the given objects and removes them from the list.</summary>
    public static void DeleteObjects(List<SceneObject> selection)
    {
        var blocks = new List<Block>();
        selection.RemoveAll(selected =>
        {
            if (selected.GetComponent<BlockComponent>() is not { } component)
                return false;
            if (component.Block is { } block)
                blocks.Add(block);
            return true;
        });
        if (blocks.Count > 0)
            blocks[0].Track!.BlockFactory.DeletedBlocks(blocks);
    }

    public void RemoveAllBlocks() => DeletedBlocks(_track.Blocks.ToList());

    /// <summary>Moves all blocks of another track into this one. Returns their new scene objects.</summary>
    public SceneObject[] ImportTrack(Track other)
    {
        List<Block> blocks = other.Blocks.ToList();
        foreach (Block block in blocks)
        {
            block.Track = _track;
            block.UniqueId = _track.GenerateNewUniqueId();
        }
        _track.RoadGraph.AddGraph(other.RoadGraph);
        BlockSplineGraph.AddGraph(other.BlockSplineGraph);
        BlockLinkGraph.AddGraph(other.BlockLinkGraph);
        foreach (Block block in blocks)
            block.CreateSceneObject();
        return blocks.Select(static block => block.SceneObject!).ToArray();
    }
}
