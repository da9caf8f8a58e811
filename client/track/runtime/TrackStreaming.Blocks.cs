/*
 * Builds and removes groups of blocks in small steps over many frames. Prepare must come first: it
 * makes the pools, the context and one status for each group. Then UpdateStreaming refreshes the
 * queues, LoadBlocks builds what is queued to load, and UnloadBlocks gives back what is queued to
 * go. One index ties together the queues, _streamingStatus and the merger's topologies. While
 * _synchroneStart is set, LoadBlocks doesn't pause between the steps of a group.
 */
using System.Collections;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

// One group after the other is built and taken away, a little in each frame.
public sealed partial class TrackStreaming
{
    private const int PooledObjectCount = 256, PooledMeshCount = 128;

    /// <summary>In seconds: who turns round soon finds everything still there.</summary>
    private const float UnloadDelay = 0.25f;

    private SceneObjectPool? _rendererPool, _colliderPool;
    /// <summary>
    /// Serves drawn and touched meshes alike; Release stores both here.
    /// </summary>
    private MeshPool? _meshPool;

    private void Prepare()
    {
        _rendererPool ??= CreatePool("RendererPool", typeof(MeshFilter), typeof(MeshRenderer));
        _colliderPool ??= CreatePool("ColliderPool", typeof(MeshCollider));
        if (_meshPool is null)
        {
            _meshPool = new MeshPool(PooledMeshCount);
            _meshPool.Store(PooledMeshCount);
        }
        _context = DeformContext.Default.Clone();
        _context.Streaming = true;
        FramePoolManager<Track>.Enabled = Track!.Profile.EnabledPools;
        // Entry i belongs to root mesh i. Entries are appended, so the list must be empty here or
        // the numbers would no longer match.
        for (int i = 0; i < Track.BlocksMerger.RootMeshCount; i++) _streamingStatus.Add(new RootMesh());
        UpdateQueues(Track.BlocksMerger.RootBlockMeshes);
    }

    private SceneObjectPool CreatePool(string name, params Type[] components)
    {
        var holder = new SceneObject(name) { Tag = DontSave.TagName };
        holder.Transform.SetParent(Track!.Transform, keepWorldPlace: false);
        var pool = new SceneObjectPool(holder.Transform, PooledObjectCount, components);
        pool.Store(PooledObjectCount);
        return pool;
    }

    private IEnumerator UpdateStreaming()
    {
        while (IsTrackAlive)
        {
            UpdateQueues(Track!.BlocksMerger.RootBlockMeshes);
            yield return null;
        }
    }

    private IEnumerator LoadBlocks(DeformContext context)
    {
        var merge = new StreamingBlockMergeMeshesOperations(_rendererPool!, _meshPool!) { GenerateName = false };
        while (IsTrackAlive)
        {
            if (!_blocksToLoad.TryDequeue(out int index))
            {
                yield return null;
                continue;
            }
            // Stays set through the pauses until the colliders are made. UnloadBlocks waits for
            // it, so no group is released while another is half built.
            _loadindColliders = true;
            var blocks = new NodeLinkList<Block>();
            foreach (Block block in Track!.BlocksMerger.Topologies[index])
                if (block.Enabled) blocks.Add(block);
            // Comes before any Deform, since signs and the like are added to DynamicSubBlocks at
            // this stage and built below.
            foreach (Block block in blocks) block.PreDeform(context);
            foreach (Block block in blocks)
            {
                block.SubBlocks!.Deform(block, context);
                if (!_synchroneStart) yield return null;
                block.DynamicSubBlocks!.Deform(block, context);
                block.PostDeform(context);
                if (!_synchroneStart) yield return null;
            }

            RootMesh root = _streamingStatus[index];
            SceneObject holder = Track!.BlocksMerger.GetRootSceneObject(index);
            Track.BlocksMerger.MergeBlocks(merge, blocks.ToList(), holder, context);
            for (int i = 0; i < merge.MergeGroupCount; i++)
            {
                merge.MergeGroup(i);
                // The mesh just merged is the last in the list. Release finds it through
                // Renderers.
                root.Renderers.Add(merge.MergedMeshes[^1]);
                // Two frames of rest after each merged mesh, so three groups take six frames; none
                // in a synchronous start.
                for (int frame = 0; frame < 2 && !_synchroneStart; frame++) yield return null;
            }
            merge.Clear();

            TrackMeshColliders colliders = Track!.MeshColliders;
            for (int i = 0; i < colliders.MergeGroupCount; i++)
            {
                SceneObject touched = _colliderPool!.New();
                root.Colliders.Add(touched);
                // The collider keeps this pooled mesh until Release stores the two separately.
                colliders.MergeGroup(i, touched.GetComponent<MeshCollider>()!, _meshPool!.New());
                touched.Transform.SetParent(holder.Transform, keepWorldPlace: true);
                if (!_synchroneStart) yield return null;
            }
            colliders.SendMeshColliderToMaterialUpdatedEvent();
            // The next group of blocks uses the same queue and would otherwise make these
            // colliders again.
            colliders.Clear();
            _loadindColliders = false;
            foreach (Block block in blocks) block.Instances.Clear();
            Block.PostInstall(blocks, context);
            // Waits until the group is finished, because building it uses objects from the frame
            // pools.
            FramePoolManager<Track>.Instance.Reset();
            root.Status = StreamingStatus.Loaded;
        }
    }

    private IEnumerator UnloadBlocks()
    {
        while (IsTrackAlive)
        {
            if (_blocksToUnload.Count == 0)
            {
                yield return null;
                continue;
            }
            // Taken anew for each group, so three groups in a row need at least 0.75 seconds.
            float begin = Clock.GameTime;
            while (!_synchroneStart && Clock.GameTime - begin < UnloadDelay) yield return null;
            while (_loadindColliders) yield return null;
            // Taken out only after the waits, so that the test below sees whether the group is
            // shown now, not when it was queued.
            int index = _blocksToUnload.Dequeue();

            // It may be in view again.
            if (Track!.BlocksMerger.GetRootSceneObject(index).ActiveSelf) _streamingStatus[index].Status = StreamingStatus.Loaded;
            else Release(index);
        }
    }

    /// <summary>Only what came from the pools goes back there; templates keep their meshes.</summary>
    private void Release(int index)
    {
        RootMesh root = _streamingStatus[index];
        NodeLinkList<Block> blocks = Track!.BlocksMerger.Topologies[index];
        // PostInstall runs just before a group becomes Loaded, so one that is still Loading has
        // nothing to uninstall.
        if (root.Status != StreamingStatus.Loading)
            foreach (Block block in blocks) Block.PreUninstall(block, _context!);
        foreach (SceneObject drawn in root.Renderers)
        {
            MeshFilter filter = drawn.GetComponent<MeshFilter>()!;
            // Stored before the filter lets go of it; a filter that kept it would share the mesh
            // with its next user.
            _meshPool!.Store(filter.SharedMesh!);
            filter.SharedMesh = null;
            _rendererPool!.Store(drawn);
        }
        foreach (SceneObject touched in root.Colliders)
        {
            MeshCollider collider = touched.GetComponent<MeshCollider>()!;
            Track.MeshColliders.ForgetCollider(collider);
            _meshPool!.Store(collider.Mesh!);
            collider.Mesh = null;
            _colliderPool!.Store(touched);
        }
        // Emptied so that a later release can't store the same objects twice.
        root.Renderers.Clear();
        root.Colliders.Clear();
        // Must follow the return to the pools: the colliders were hung below this object, and what
        // is still there gets destroyed.
        Track.BlocksMerger.GetRootSceneObject(index).Transform.DestroyChildren();
        foreach (Block block in blocks) block.ClearDeform();
        root.Status = StreamingStatus.Notloaded;
    }
}
