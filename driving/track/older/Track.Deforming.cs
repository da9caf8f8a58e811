using System.Collections;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

// Builds the track and raises its events in order.
public sealed partial class Track
{
    public delegate void TrackDelegate(Track track);
    public delegate void TrackContextDelegate(Track track, DeformContext context);

    /// <summary>An operation for which the construction waits.</summary>
    public delegate IEnumerator TrackContextAsyncDelegate(Track track, DeformContext context);

    private const string ShadowMeshesName = "ShadowMeshes";

    /// <summary>The number of blocks created per frame while a long, streamed track is built.</summary>
    private const int BlocksPerFrame = 16;

    private IAsyncOperation? _currentDeformOperation;
    private bool _deformed;

    /// <summary>Raised in a track's first frame.</summary>
    public static TrackDelegate? StartEvent { get; set; }

    /// <summary>Raised before this track is built.</summary>
    public TrackDelegate? PreDeformEvent { get; set; }

    /// <summary>Raised before each track is built.</summary>
    public static TrackContextDelegate? StaticPreDeformEvent { get; set; } =
        TrackAnimationManager.PreDeformTrack + (TrackContextDelegate)TrackAudioManager.PreDeformTrack + TrackRuntimeLightmap.TrackPreDeform;
    public static TrackContextAsyncDelegate? PreDeformBlocksAsyncEvent { get; set; } = TrackRoadSignage.PreDeformTrack;

    /// <summary>Raised when the models of all blocks have been determined.</summary>
    public static TrackContextAsyncDelegate? PostCreateBlocksAsyncEvent { get; set; } = TrackShadowProbes.PostCreateBlocks;

    /// <summary>
    /// Raised when the meshes of the blocks have been built, but before <see cref="Deformed"/> becomes true. A streamed track raises the event
    /// without meshes, because it builds them when they become visible.
    /// </summary>
    public static TrackContextDelegate? PostDeformBlocksEvent { get; set; } = TrackRenderSettingsTrigger.TrackPostDeformBlocks;
    public static TrackContextAsyncDelegate? PostDeformBlocksAsyncEvent { get; set; }

    /// <summary>Raised when this track has been built.</summary>
    public TrackDelegate? PostDeformEvent { get; set; }

    /// <summary>Raised whenever a track has been built.</summary>
    public static TrackContextDelegate? StaticPostDeformEvent { get; set; } =
        TrackAudioManager.PostDeformTrack + (TrackContextDelegate)TrackRoadSignage.PostDeformTrack;

    /// <summary>Whether the track has been built. Reset only when building it again fails.</summary>
    public bool Deformed => _deformed;

    /// <summary>Whether the track can't be built again, because its templates have been released.</summary>
    private bool IsFinal => _deformed && TrackTools.IsPlaying && !_streaming.Active;

    /// <summary>Builds the whole track. In a running game the operation is queued.</summary>
    public void Deform()
    {
        StopCurrentDeform();
        if (!TrackTools.IsPlaying)
        {
            _currentDeformOperation = new IAsyncOperation(DeformBlocks(DeformContext.Default), "") { ShowProgression = true };
            _currentDeformOperation.Execute();
            return;
        }
        if (IsFinal)
        {
            Logger.LogWarning(nameof(Track), "The track can't be built again, because its templates have been released.");
            return;
        }
        _currentDeformOperation = AsyncOperationManager.Instance.AddQueuedOperation(DeformOrReport(), TrackDeformer.OperationName);
        _currentDeformOperation.ShowProgression = true;
    }

    public void StopCurrentDeform()
    {
        _currentDeformOperation?.Abort();
        _currentDeformOperation = null;
    }

    public IEnumerator DeformBlocks(DeformContext context)
    {
        _meshColliders.CreateSeaColliders();
        context = context.Clone();
        context.Streaming = _streaming.Active;
        _blockDeformers.Create(this, context);
        if (TrackTools.EditorMode)
            StopAutoDeform();
        else
            yield return 2;

        PreDeformEvent?.Invoke(this);
        StaticPreDeformEvent?.Invoke(this, context);
        yield return InvokeEventRoutine(PreDeformBlocksAsyncEvent, context);
        SceneObject.IsStatic = true;
        CreateShadowMeshes();
        bool isMerged = context.MergeBlock(this);
        if (isMerged)
            CreateMergedBlocks();

        for (int i = 0; i < _blocks.Count; i++)
        {
            if (context.Streaming && i % BlocksPerFrame == 0)
                yield return null;
            _blocks[i].Create(editor: false);
        }
        if (context.Streaming)
            yield return null;
        yield return InvokeEventRoutine(PostCreateBlocksAsyncEvent, context);

        SetValid();
        if (isMerged)
        {
            CreateMergedBlocksRootMeshes();
            for (int i = 0; i < _blocks.Count && !context.Streaming; i += _mergeBlocksCount)
            {
                List<Block> group = _blocks[i..Math.Min(i + _mergeBlocksCount, _blocks.Count)];
                yield return BlocksDeformer.Deform(group, context);
                MergeMeshes(group, GetBlockRootMesh(i), context);
            }
        }
        else if (_autoDeform)
            yield return BlocksDeformer.Deform(_blocks, context);
        PostDeformBlocksEvent?.Invoke(this, context);
        yield return InvokeEventRoutine(PostDeformBlocksAsyncEvent, context);

        // An exception in a nested routine doesn't end this one, so check for a failure.
        if (_currentDeformOperation is { IsSuccessFull: false })
            yield break;
        ClearReferencesAndUnloadUnusedAssets();
        yield return new IAsyncOperation(_meshColliders.Create(), "Merge mesh collider");
        _deformed = true;
        PostDeformEvent?.Invoke(this);
        StaticPostDeformEvent?.Invoke(this, context);
        foreach (Block block in _blocks)
            block.ClearInstances();
        context.ClearMeshData();
        _blockDeformers.ClearCache();
        if (TrackTools.EditorMode)
            CheckSlopes();
        if (_debugVisibility && _streaming.Active && Camera.Main is { } camera)
            _streaming.Start(camera.Transform.Position, Vector3.Forward);
    }

    public void MergeMeshes(IReadOnlyList<Block> blocks, SceneObject parent, DeformContext context)
    {
        var operation = new BlockMergeMeshesOperations { UploadMeshDataNoLongerReadable = true };
        PrepareMerge(operation, blocks, parent, context);
        operation.Merge();
    }

    public void PrepareMerge(BlockMergeMeshesOperations operation, IReadOnlyList<Block> blocks, SceneObject parent, DeformContext context)
    {
        operation.RootObject = parent;
        operation.IgnoreTangents = TrackNetwork.DeformContext.IgnoreTangents();
        bool isMerged = context.MergeBlock(this);
        foreach (Block block in blocks)
            operation.AddBlock(block, isMerged ? block.Transform.LocalToWorld : Matrix4x4.Identity);
    }

    /// <summary>Creates one object for each group of blocks. On a streamed track, groups are built when they become visible.</summary>
    public void CreateMergedBlocksRootMeshes()
    {
        Transform merged = MergedBlocks!;
        for (int i = 0; i < _blocks.Count; i += _mergeBlocksCount)
        {
            var root = new SceneObject($"MergedBlock {i + 1} - {Math.Min(i + _mergeBlocksCount, _blocks.Count)}")
            {
                Tag = DontSave.TagName,
            };
            root.Transform.SetParent(merged, keepWorldPlace: false);
            if (_streaming.Active)
                root.SetActive(false);
        }
        _activesRootMeshes = new bool[merged.ChildCount];
    }

    /// <summary>Rebuilds the whole track with its decor.</summary>
    public RoutineEx RebuildLocators()
    {
        DeformContext context = DeformContext.Default.Clone();
        context.RebuildLocator = true;
        context.SynchroneDeform = true;
        return RoutineManager.Start(DeformBlocks(context));
    }

    public void ClearDeform() => _blocks.ForEach(static block => block.ClearDeform());

    /// <summary>Releases the templates, because a game builds its track only once. Streamed tracks keep the templates of their blocks.</summary>
    public void ClearReferencesAndUnloadUnusedAssets()
    {
        if (TrackTools.EditorMode)
            return;
        _model = null;
        subBlocks = default;
        if (_streaming.Active)
            return;
        foreach (Block block in _blocks)
            block.ClearReferences();
        _blockDeformers.Destroy();
    }

    private IEnumerator DeformOrReport()
    {
        if (this == null || IsFinal)
            yield break;
        yield return DeformBlocks(DeformContext.Default);
        if (_currentDeformOperation is not { } operation || operation.IsSuccessFull)
            yield break;
        _deformed = false;
        TrackDeformer.ReportFailure(nameof(Track), Name, operation.Error);
    }

    /// <summary>Calls the listeners one after the other. Each starts when the previous one has ended.</summary>
    private IEnumerator InvokeEventRoutine(TrackContextAsyncDelegate? listeners, DeformContext context)
    {
        if (listeners is null)
            yield break;
        foreach (Delegate listener in listeners.GetInvocationList())
            yield return ((TrackContextAsyncDelegate)listener)(this, context);
    }

    private void TryDeformOnActivation()
    {
        if (!_deformed && (_currentDeformOperation is null or { IsDone: true }))
            Deform();
    }

    private void CreateShadowMeshes()
    {
        if (ShadowMeshes != null)
            DestroyNow(ShadowMeshes);
        ShadowMeshes = null;
        if (TrackTools.EditorMode)
            return;
        ShadowMeshes = new SceneObject(ShadowMeshesName) { Tag = DontSave.TagName };
        ShadowMeshes.Transform.SetParent(Transform.Parent, keepWorldPlace: false);
        ShadowMeshes.SetActive(false);
    }

    private void CreateMergedBlocks()
    {
        if (MergedBlocks is { } former)
        {
            former.DestroyChildren();
            return;
        }
        var merged = new SceneObject(MergedBlocksName) { Tag = DontSave.TagName };
        merged.Transform.SetParent(Transform, keepWorldPlace: false);
    }
}
