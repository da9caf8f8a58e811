/*
 * Streams groups of track blocks in and out according to which children of Roots are active. Start
 * creates the pools and three routines: one compares visibility with each group's status and fills
 * two queues, one builds queued groups, and one releases them after a delay. The routines share
 * the group list, the queues and a flag that holds back releases during a build. Stop halts the
 * routines before it releases the groups, and the pools are kept for another Start.
 */
using System.Collections;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>
/// A group goes from Notloaded to Loading, Loaded, Unloading and back to Notloaded. It returns from
/// Unloading to Loaded if it is visible again when its release is due.
/// </summary>
public enum StreamingStatus
{
    Notloaded = 0,
    Loaded = 1,
    /// <summary>
    /// Set when the group is queued, so it also covers the wait before building begins.
    /// </summary>
    Loading = 2,
    /// <summary>
    /// Set when the group is queued. Its objects still exist until Release.
    /// </summary>
    Unloading = 3,
}

/// <summary>
/// Builds groups of blocks when they become visible, and releases them when they are hidden. Derived classes define the groups and their blocks.
/// </summary>
/// <param name="unloadDelay">The delay in seconds before a hidden group is released.</param>
public abstract class BlockStreamer(float unloadDelay)
{
    private const int PooledObjectCount = 256;
    private const int PooledMeshCount = 128;

    /// <summary>
    /// Index i belongs to child i of Roots, so the children must keep their order and number while
    /// the streamer runs.
    /// </summary>
    private readonly List<Group> _groups = [];
    /// <summary>
    /// Both queues hold group indices. The status check in UpdateQueues keeps a group from being
    /// queued twice.
    /// </summary>
    private readonly Queue<int> _blocksToLoad = [];
    private readonly Queue<int> _blocksToUnload = [];
    private RoutineEx? _updateStreamingRoutine;
    private RoutineEx? _loadBlocksRoutine;
    private RoutineEx? _unloadBlocksRoutine;
    private SceneObjectPool? _rendererPool;
    private SceneObjectPool? _colliderPool;
    private MeshPool? _meshPool;

    /// <summary>Whether a group is being built. No group is released meanwhile.</summary>
    private bool _loadindColliders;

    /// <summary>A group of blocks with the objects that it took from the pools.</summary>
    private sealed class Group
    {
        /// <summary>
        /// Filled while the group is being built, so that Release can also return the objects of an
        /// unfinished group.
        /// </summary>
        public readonly List<SceneObject> Renderers = [];
        public readonly List<SceneObject> Colliders = [];
        public StreamingStatus Status;
    }

    public bool IsRunning => _updateStreamingRoutine is { IsDone: false };
    /// <summary>
    /// A group being built has already left its queue and is not counted. A group waiting out its
    /// release delay is still counted.
    /// </summary>
    public bool HasWork => _blocksToLoad.Count + _blocksToUnload.Count > 0;

    /// <summary>Whether groups are built immediately instead of over several frames.</summary>
    public bool SynchroneStart { get; set; }

    protected abstract bool IsTrackAlive { get; }
    protected abstract Transform Track { get; }

    /// <summary>Has one child for each group. A group is built when its child is activated, and released after the child is deactivated.</summary>
    protected abstract Transform Roots { get; }
    protected abstract int ColliderCount { get; }

    /// <summary>
    /// Valid only between Start and Stop, as the list is empty otherwise.
    /// </summary>
    public StreamingStatus GetStatus(int group) => _groups[group].Status;

    public void Start()
    {
        // The pools must exist before the routines run, because LoadBlocks uses them without a
        // check. After a Stop they are reused.
        _rendererPool ??= CreateRenderPool();
        _colliderPool ??= CreateColliderPool();
        _meshPool ??= CreateMeshPool();
        // Appends to the list, so Stop must come before another Start. Otherwise there would be
        // more groups than children.
        for (int i = 0; i < Roots.ChildCount; i++)
            _groups.Add(new Group());
        UpdateQueues();
        _updateStreamingRoutine = RoutineManager.Start(UpdateStreaming());
        _loadBlocksRoutine = RoutineManager.Start(LoadBlocks());
        _unloadBlocksRoutine = RoutineManager.Start(UnloadBlocks());
    }

    /// <summary>Continues building and releasing without waiting for the next frame.</summary>
    public void Update()
    {
        // The visibility routine is not advanced here. Call UpdateQueues to queue changes before
        // its next turn.
        _loadBlocksRoutine?.Update();
        _unloadBlocksRoutine?.Update();
    }

    /// <summary>Releases everything that was built.</summary>
    public void Stop()
    {
        // Comes first, so that no routine continues with a group that is being released.
        StopRoutines();
        for (int i = 0; i < _groups.Count; i++)
            if (_groups[i].Status != StreamingStatus.Notloaded)
                Release(i);
        // Groups still loading were released too, with whatever they had collected so far.
        _groups.Clear();
    }

    public void StopRoutines()
    {
        RoutineManager.Stop(_updateStreamingRoutine);
        RoutineManager.Stop(_loadBlocksRoutine);
        RoutineManager.Stop(_unloadBlocksRoutine);
        _updateStreamingRoutine = null;
        _loadBlocksRoutine = null;
        _unloadBlocksRoutine = null;
        _blocksToLoad.Clear();
        _blocksToUnload.Clear();
        // A build that was stopped midway never reaches the line that resets this flag. If it
        // stayed set, a new UnloadBlocks would wait forever.
        _loadindColliders = false;
    }

    /// <summary>Queues the groups that have become visible or hidden.</summary>
    public void UpdateQueues()
    {
        Transform roots = Roots;
        for (int i = 0; i < _groups.Count; i++)
        {
            Group group = _groups[i];
            // Groups in Loading or Unloading are left alone. One that is hidden during its build
            // is queued for release in a later pass, once it is Loaded.
            bool isShown = roots.GetChild(i).SceneObject.ActiveSelf;
            if (isShown && group.Status == StreamingStatus.Notloaded)
            {
                group.Status = StreamingStatus.Loading;
                _blocksToLoad.Enqueue(i);
            }
            else if (!isShown && group.Status == StreamingStatus.Loaded)
            {
                group.Status = StreamingStatus.Unloading;
                _blocksToUnload.Enqueue(i);
            }
        }
    }

    protected abstract List<IDeformedBlock> GetBlocks(int group);
    protected abstract void PreDeform(IDeformedBlock block);

    /// <param name="dynamic">Whether to deform the models that were placed on the block, such as signs, instead of the block's own models.</param>
    protected abstract void Deform(IDeformedBlock block, bool dynamic);
    protected abstract void PostDeform(IDeformedBlock block);
    protected abstract void PrepareMerge(StreamingBlockMergeMeshesOperations merge, List<IDeformedBlock> blocks, SceneObject root);
    protected abstract void MergeCollider(int index, MeshCollider collider, Mesh mesh);
    protected abstract void ReleaseCollider(MeshCollider collider);
    protected abstract void OnCollidersMerged();

    /// <summary>Called when all blocks of a group have been built.</summary>
    protected abstract void OnGroupInstalled(int group, List<IDeformedBlock> blocks);

    /// <summary>Called before a built block is removed.</summary>
    protected abstract void PreUninstall(IDeformedBlock block);
    protected abstract void ClearDeform(IDeformedBlock block);

    private SceneObjectPool CreateRenderPool() => CreatePool("RendererPool", typeof(MeshFilter), typeof(MeshRenderer));

    private SceneObjectPool CreateColliderPool() => CreatePool("ColliderPool", typeof(MeshCollider));

    private static MeshPool CreateMeshPool()
    {
        var pool = new MeshPool(PooledMeshCount);
        pool.Store(PooledMeshCount);
        return pool;
    }

    /// <summary>
    /// The pool's holder object is placed under the track and tagged with DontSave.
    /// </summary>
    private SceneObjectPool CreatePool(string name, params Type[] components)
    {
        var holder = new SceneObject(name) { Tag = DontSave.TagName };
        holder.Transform.SetParent(Track, keepWorldPlace: false);
        var pool = new SceneObjectPool(holder.Transform, PooledObjectCount, components);
        pool.Store(PooledObjectCount);
        return pool;
    }

    /// <summary>
    /// Ends when the track is gone, after which IsRunning is false.
    /// </summary>
    private IEnumerator UpdateStreaming()
    {
        while (IsTrackAlive)
        {
            UpdateQueues();
            yield return null;
        }
    }

    /// <summary>
    /// Builds one group at a time, in queue order. Unless SynchroneStart is set, it yields twice
    /// per block, twice per merged mesh and once per collider: 5 blocks, 3 meshes and 2 colliders
    /// take 10 + 6 + 2 = 18 yields.
    /// </summary>
    private IEnumerator LoadBlocks()
    {
        // Reused for each group, so it must be cleared after the merge.
        var merge = new StreamingBlockMergeMeshesOperations(_rendererPool!, _meshPool!) { GenerateName = false };
        while (IsTrackAlive)
        {
            if (!_blocksToLoad.TryDequeue(out int index))
            {
                yield return null;
                continue;
            }
            _loadindColliders = true;
            List<IDeformedBlock> blocks = GetBlocks(index);
            // Prepares the whole group before the first block is deformed.
            foreach (IDeformedBlock block in blocks)
                PreDeform(block);
            foreach (IDeformedBlock block in blocks)
            {
                Deform(block, dynamic: false);
                if (!SynchroneStart)
                    yield return null;
                Deform(block, dynamic: true);
                PostDeform(block);
                if (!SynchroneStart)
                    yield return null;
            }

            Group group = _groups[index];
            SceneObject root = Roots.GetChild(index).SceneObject;
            PrepareMerge(merge, blocks, root);
            for (int i = 0; i < merge.MergeGroupCount; i++)
            {
                merge.MergeGroup(i);
                // Recorded before the next yield, so that a Stop during the pause still finds this
                // object and returns it to the pool.
                group.Renderers.Add(merge.MergedMeshes[^1]);
                for (int frame = 0; frame < 2 && !SynchroneStart; frame++)
                    yield return null;
            }
            merge.Clear();
            for (int i = 0; i < ColliderCount; i++)
            {
                SceneObject touched = _colliderPool!.New();
                // There is no yield until the collider is merged and attached, so a Stop cannot
                // interrupt these steps.
                group.Colliders.Add(touched);
                MergeCollider(i, touched.GetComponent<MeshCollider>()!, _meshPool!.New());
                touched.Transform.SetParent(root.Transform, keepWorldPlace: true);
                if (!SynchroneStart)
                    yield return null;
            }
            OnCollidersMerged();
            // No yield follows until the status is Loaded, so the release routine cannot see a
            // half-finished group.
            _loadindColliders = false;
            // Must wait until the meshes and colliders have been merged.
            foreach (IDeformedBlock block in blocks)
                block.Instances.Clear();
            OnGroupInstalled(index, blocks);
            FramePoolManager<Track>.Instance.Reset();
            // Set last. From now on UpdateQueues may queue the group for release.
            group.Status = StreamingStatus.Loaded;
        }
    }

    /// <summary>
    /// Handles one group at a time, and each delay begins only when the previous group is done.
    /// With a delay of 2 s, three groups hidden together go after about 2, 4 and 6 s.
    /// </summary>
    private IEnumerator UnloadBlocks()
    {
        while (IsTrackAlive)
        {
            if (_blocksToUnload.Count == 0)
            {
                yield return null;
                continue;
            }
            float begin = Clock.GameTime;
            while (!SynchroneStart && Clock.GameTime - begin < unloadDelay)
                yield return null;
            // A build may have started during the delay, so the flag is checked after it.
            while (_loadindColliders)
                yield return null;
            // Removed only after the waiting, which keeps HasWork true until then.
            int index = _blocksToUnload.Dequeue();

            // The group may be visible again by now.
            if (Roots.GetChild(index).SceneObject.ActiveSelf)
                _groups[index].Status = StreamingStatus.Loaded;
            else
                Release(index);
        }
    }

    /// <summary>Releases a group. Its pooled objects and meshes return to the pools. Its other objects are destroyed, except animated ones.</summary>
    private void Release(int index)
    {
        Group group = _groups[index];
        List<IDeformedBlock> blocks = GetBlocks(index);
        // A group that is still loading was never fully installed, so there is nothing to
        // uninstall.
        if (group.Status != StreamingStatus.Loading)
            blocks.ForEach(PreUninstall);
        foreach (SceneObject drawn in group.Renderers)
        {
            MeshFilter filter = drawn.GetComponent<MeshFilter>()!;
            // The mesh goes back to its own pool and is detached, so that the pooled renderer does
            // not keep a mesh that another group may take.
            _meshPool!.Store(filter.SharedMesh!);
            filter.SharedMesh = null;
            _rendererPool!.Store(drawn);
        }
        foreach (SceneObject touched in group.Colliders)
        {
            MeshCollider collider = touched.GetComponent<MeshCollider>()!;
            // Called while the collider still has its mesh.
            ReleaseCollider(collider);
            _meshPool!.Store(collider.Mesh!);
            collider.Mesh = null;
            _colliderPool!.Store(touched);
        }
        group.Renderers.Clear();
        group.Colliders.Clear();
        Transform root = Roots.GetChild(index);
        // Runs after the pooled objects were handed back, and only the remaining children are
        // destroyed. It counts down because each immediate removal shifts the later children.
        for (int i = root.ChildCount - 1; i >= 0; i--)
            if (root.GetChild(i).SceneObject is { Tag: not DecorAnimations.HolderTag } made)
                EngineObject.DestroyNow(made);
        // Also runs for unfinished groups, whose blocks may be partly deformed.
        blocks.ForEach(ClearDeform);
        // Allows UpdateQueues to queue the group again when it becomes visible.
        group.Status = StreamingStatus.Notloaded;
    }
}
