using Zorvik.Serialization;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Merges the meshes of consecutive blocks into groups. A group, also called root mesh, is shown and hidden as a whole.</summary>
public sealed class TrackBlocksMerger : TrackPartComponent
{
    public const string MergedBlocksName = "MergedBlocks";

    [DtdSerializeField]
    private int _mergeBlocksCount = 4;

    [DtdSerializeField]
    private bool _forceBlockMerge;
    private readonly List<int> _rootMeshIndexs = [];
    private readonly List<int> _subBlockIndexs = [];
    private readonly List<NodeLinkList<Block>> _topologies = [];

    /// <summary>The maximum number of blocks in a group.</summary>
    public int MergeBlocksCount
    {
        get => _mergeBlocksCount;
        set => _mergeBlocksCount = value;
    }

    public bool ForceBlockMerge
    {
        get => _forceBlockMerge;
        set => _forceBlockMerge = value;
    }

    /// <summary>Whether blocks are merged. In tools they are merged only if <see cref="ForceBlockMerge"/> is set.</summary>
    public bool MergeBlocksEnabled => TrackTools.IsPlaying || _forceBlockMerge;

    /// <summary>The blocks of each group, in order.</summary>
    public List<NodeLinkList<Block>> Topologies => _topologies;
    public int RootMeshCount => _topologies.Count;
    public Transform? MergedBlocks => Track!.Transform!.Find(MergedBlocksName);

    /// <summary>Contains a child for each group, or for each block if they aren't merged.</summary>
    public Transform RootBlockMeshes => MergeBlocksEnabled ? MergedBlocks! : Track!.Transform!;

    public int GetRootMeshIndex(int blockIndex) => _rootMeshIndexs[blockIndex];

    /// <summary>Returns the index of a block in its group.</summary>
    public int GetSubBlockIndex(int blockIndex) => _subBlockIndexs[blockIndex];

    public SceneObject GetRootSceneObject(int rootIndex) => RootBlockMeshes.GetChild(rootIndex).SceneObject;

    /// <summary>Returns the object with the meshes of a block, or null before the groups exist.</summary>
    public SceneObject? GetBlockRootMesh(int blockIndex) =>
        !MergeBlocksEnabled ? Track!.Blocks[blockIndex].SceneObject
        : blockIndex < _rootMeshIndexs.Count ? GetRootSceneObject(GetRootMeshIndex(blockIndex))
        : null;

    public override void OnDestroy()
    {
        base.OnDestroy();
        ClearTopology();
    }

    /// <summary>Groups the blocks along the road. A group ends when it is full or when the next block isn't connected.</summary>
    public void CreateTopology()
    {
        ClearTopology();
        foreach (Block _ in Track!.Blocks)
        {
            _rootMeshIndexs.Add(0);
            _subBlockIndexs.Add(0);
        }
        var search = new UndirectedDepthFirstSearch<Block>();
        Block? previous = null;
        search.VisitNode += (block, _) =>
        {
            if (previous is null || !previous.HasLink(block))
                _topologies.Add(new NodeLinkList<Block>());
            NodeLinkList<Block> group = _topologies[^1];
            _rootMeshIndexs[block.Index] = _topologies.Count - 1;
            _subBlockIndexs[block.Index] = group.Count;
            group.Add(block);
            previous = group.Count >= _mergeBlocksCount ? null : block;
        };
        foreach (Block block in Track.Blocks)
            search.Visit(block);
    }

    public void CreateMergedBlocksRootMeshes()
    {
        if (MergedBlocks is null)
        {
            var holder = new SceneObject(MergedBlocksName)
            {
                IsStatic = true,
                Tag = DontSave.TagName,
                HideFlags = HideFlags.DontSave,
            };
            holder.Transform.SetParent(Track!.Transform, keepWorldPlace: false);
        }
        Transform merged = MergedBlocks!;
        merged.DestroyChildren();
        for (int i = 0; i < RootMeshCount; i++)
        {
            var root = new SceneObject($"MergedBlock {i}") { IsStatic = true, Tag = DontSave.TagName };
            root.Transform.SetParent(merged, keepWorldPlace: false);

            // Streamed groups are built when they become visible.
            if (Track!.Streaming.Active)
                root.SetActive(false);
        }
    }

    /// <summary>Builds the track group by group, to save memory. On a streamed track, only prepares the groups.</summary>
    public void MergeBlocks(DeformContext context)
    {
        CreateMergedBlocksRootMeshes();
        for (int i = 0; i < RootMeshCount && !context.Streaming; i++)
        {
            List<Block> blocks = _topologies[i].ToList();
            blocks.RemoveAll(static block => !block.Enabled);
            BlockListDeformer.Deform(Track!, blocks, context);
            MergeBlocks(blocks, GetRootSceneObject(i), context);
            context.ClearMeshData();
        }
        Track!.MeshColliders.Create();
    }

    public void MergeBlocks(IReadOnlyList<Block> blocks, SceneObject parent, DeformContext context)
    {
        var operation = new BlockMergeMeshesOperations { UploadMeshDataNoLongerReadable = true };
        MergeBlocks(operation, blocks, parent, context);
        operation.Merge();
    }

    /// <summary>Adds the mergeable meshes of the blocks to an operation.</summary>
    public void MergeBlocks(BlockMergeMeshesOperations operation, IReadOnlyList<Block> blocks, SceneObject parent, DeformContext context)
    {
        operation.RootObject = parent;
        operation.IgnoreTangents = TrackPlugin.Proxy.IgnoreMeshTangents;
        foreach (Block block in blocks)
            operation.AddBlock(block, MergeBlocksEnabled ? block.Transform!.LocalToWorld : Matrix4x4.Identity);
    }

    private void ClearTopology()
    {
        _topologies.Clear();
        _rootMeshIndexs.Clear();
        _subBlockIndexs.Clear();
    }
}
