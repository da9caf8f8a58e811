namespace Zorvik.TrackNetwork;

public sealed partial class Block
{
    public delegate void DeformBlockDelegate(Block block, DeformContext context);
    public delegate void DeformBlocksDelegate(NodeLinkList<Block> blocks, DeformContext context);

    private static DeformBlockDelegate? _preDeformEvent;
    private static DeformBlocksDelegate? _postInstallsEvent;

    // Internal, because LoadedTrackProxy wraps the handlers that it adds. To remove a handler, it must search these delegates for the wrapper.
    internal static DeformBlockDelegate? _postDeformEvent;
    internal static DeformBlockDelegate? _postInstallEvent;
    internal static DeformBlockDelegate? _preUninstallEvent;

    private readonly List<BlockInstance> _instances = [];

    /// <summary>The caches of the deformers: one for each side, and one for models that cover both sides.</summary>
    private VerticesDeformerCache[] _verticesDeformerCaches = [];

    /// <summary>Raised before a block is deformed. A handler that is added twice is called only once.</summary>
    public static event DeformBlockDelegate? PreDeformEvent
    {
        add => _preDeformEvent = _preDeformEvent - value + value;
        remove => _preDeformEvent -= value;
    }

    /// <summary>Raised when a block's renderers have been created.</summary>
    public static event DeformBlockDelegate? PostDeformEvent
    {
        add => _postDeformEvent = _postDeformEvent - value + value;
        remove => _postDeformEvent -= value;
    }

    /// <summary>Raised when a group of blocks was installed during a race.</summary>
    public static event DeformBlocksDelegate? PostInstallsEvent
    {
        add => _postInstallsEvent = _postInstallsEvent - value + value;
        remove => _postInstallsEvent -= value;
    }

    /// <summary>Raised for each block of a group that was installed during a race.</summary>
    public static event DeformBlockDelegate? PostInstallEvent
    {
        add => _postInstallEvent = _postInstallEvent - value + value;
        remove => _postInstallEvent -= value;
    }

    /// <summary>Raised before a block is removed during a race.</summary>
    public static event DeformBlockDelegate? PreUninstallEvent
    {
        add => _preUninstallEvent = _preUninstallEvent - value + value;
        remove => _preUninstallEvent -= value;
    }

    /// <summary>The results of the deformers. Cleared when the track has been built from them.</summary>
    public List<BlockInstance> Instances => _instances;

    /// <summary>The object with the block's meshes. If meshes are merged, it also contains the meshes of neighbouring blocks.</summary>
    public SceneObject? RootMesh => Track!.BlocksMerger.GetBlockRootMesh(Index);

    public static void PreUninstall(Block block, DeformContext context)
    {
        _preUninstallEvent?.Invoke(block, context);
        block.Track!.Deformer.BlockDeformers.ReleaseBlock(block);
    }

    public static void PostInstall(NodeLinkList<Block> blocks, DeformContext context)
    {
        if (_postInstallEvent is { } installed)
            foreach (Block block in blocks)
                installed(block, context);
        _postInstallsEvent?.Invoke(blocks, context);
    }

    /// <summary>Prepares everything that the deformers need from the block.</summary>
    public void InitializeDeform(DeformContext context)
    {
        PrepareSceneObject(destroyChildren: true);
        Track!.Deformer.BlockDeformers.ReleaseBlock(this);
        CreateVerticesDeformers();
        BlockLandmark.CreateLandmarks(this, context);
        Locators.PreDeform(context);
        _preDeformEvent?.Invoke(this, context);
        Locators.Deform(context);
    }

    public void PreDeform(DeformContext context) => PrepareSceneObject(destroyChildren: false);

    /// <summary>Creates renderers from the results of the deformers.</summary>
    public void PostDeform(DeformContext context)
    {
        if (TrackTools.EditorMode && !context.CalculateLightmaps)
            RemoveInvisibleInstances();
        Locators.PostDeform(context);
        Track!.LightingManager?.PackBlock(this, context);
        CreateRenderers(context);
        if (!context.MergeBlock(Track) && Track.Settings.MergeMeshes)
            Track.BlocksMerger.MergeBlocks([this], SceneObject!, context);
        _postDeformEvent?.Invoke(this, context);
    }

    public void RemoveInvisibleInstances() =>
        _instances.RemoveAll(instance => instance.Hidden || !SubBlock.IsVisible(instance.Model!, Track!));

    public void CreateVerticesDeformers()
    {
        if (!TrackTools.IsPlaying)
            UpdateBounds();
        _verticesDeformerCaches = [new(), new(), new()];
        for (int i = 0; i < _verticesDeformerCaches.Length; i++)
            _verticesDeformerCaches[i].Data.Create(this, (DeformLocation)i);
    }

    public VerticesDeformerCache GetVerticesDeformer(DeformLocation location) => _verticesDeformerCaches[(int)location];

    /// <summary>Measures the undeformed templates. Running games use the stored values.</summary>
    public void UpdateBounds() => _bounds.ComputeBound(this);

    /// <summary>Destroys all objects that were created for the block.</summary>
    public void ClearDeform()
    {
        if (SceneObject != null)
            Transform!.DestroyChildren();
    }

    private void PrepareSceneObject(bool destroyChildren)
    {
        if (SceneObject == null)
            CreateSceneObject();
        _instances.Clear();
        if (!TrackTools.EditorMode)
            return;
        if (destroyChildren)
            ClearDeform();
        else
            SceneObject!.IsStatic = true;
        Transform!.Position = (SourceNode.Position + TargetNode.Position) * 0.5f;
        ComputeSmoothTangents();
    }
}
