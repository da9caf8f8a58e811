namespace Zorvik.TrackNetwork;

public sealed partial class Block
{
    public delegate void DeformBlockDelegate(Block block, DeformContext context);
    public delegate void DeformBlocksDelegate(NodeLinkList<Block> blocks, DeformContext context);

    private static DeformBlockDelegate? _preDeformEvent;
    private static DeformBlocksDelegate? _postInstallsEvent;

    // Handlers that came in a wrapper are found in here.
    internal static DeformBlockDelegate? _postDeformEvent, _postInstallEvent, _preUninstallEvent;

    private readonly List<BlockInstance> _instances = [];

    /// <summary>What the deformers keep, one for each side, and one for what covers both.</summary>
    private VerticesDeformerCache[] _verticesDeformerCaches = [];

    /// <summary>A block is about to be bent. Like the others, it never holds a handler twice.</summary>
    public static event DeformBlockDelegate? PreDeformEvent
    {
        add => _preDeformEvent = _preDeformEvent - value + value;
        remove => _preDeformEvent -= value;
    }

    /// <summary>A block has its renderers.</summary>
    public static event DeformBlockDelegate? PostDeformEvent
    {
        add => _postDeformEvent = _postDeformEvent - value + value;
        remove => _postDeformEvent -= value;
    }

    /// <summary>A group of blocks came in while racing.</summary>
    public static event DeformBlocksDelegate? PostInstallsEvent
    {
        add => _postInstallsEvent = _postInstallsEvent - value + value;
        remove => _postInstallsEvent -= value;
    }

    /// <summary>A block of a group came in while racing.</summary>
    public static event DeformBlockDelegate? PostInstallEvent
    {
        add => _postInstallEvent = _postInstallEvent - value + value;
        remove => _postInstallEvent -= value;
    }

    /// <summary>A block is about to leave while racing.</summary>
    public static event DeformBlockDelegate? PreUninstallEvent
    {
        add => _preUninstallEvent = _preUninstallEvent - value + value;
        remove => _preUninstallEvent -= value;
    }

    /// <summary>What the deformers made of the block's models. Empty once the track is built.</summary>
    public List<BlockInstance> Instances => _instances;

    /// <summary>The object that holds the block's meshes, with those of its neighbours where they are merged.</summary>
    public SceneObject? RootMesh => Track!.BlocksMerger.GetBlockRootMesh(Index);

    public static void PreUninstall(Block block, DeformContext context)
    {
        _preUninstallEvent?.Invoke(block, context);
        block.Track!.Deformer.BlockDeformers.ReleaseBlock(block);
    }

    public static void PostInstall(NodeLinkList<Block> blocks, DeformContext context)
    {
        if (_postInstallEvent is { } installed)
            foreach (Block block in blocks) installed(block, context);
        _postInstallsEvent?.Invoke(blocks, context);
    }

    /// <summary>Gets everything ready that the deformers ask of the block.</summary>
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

    /// <summary>Turns what the deformers made into renderers.</summary>
    public void PostDeform(DeformContext context)
    {
        if (TrackTools.EditorMode && !context.CalculateLightmaps) RemoveInvisibleInstances();
        Locators.PostDeform(context);
        Track!.LightingManager?.PackBlock(this, context);
        CreateRenderers(context);
        if (!context.MergeBlock(Track) && Track.Settings.MergeMeshes) Track.BlocksMerger.MergeBlocks([this], SceneObject!, context);
        _postDeformEvent?.Invoke(this, context);
    }

    public void RemoveInvisibleInstances() =>
        _instances.RemoveAll(instance => instance.Hidden || !SubBlock.IsVisible(instance.Model!, Track!));

    public void CreateVerticesDeformers()
    {
        if (!TrackTools.IsPlaying) UpdateBounds();
        _verticesDeformerCaches = [new(), new(), new()];
        for (int i = 0; i < _verticesDeformerCaches.Length; i++) _verticesDeformerCaches[i].Data.Create(this, (DeformLocation)i);
    }

    public VerticesDeformerCache GetVerticesDeformer(DeformLocation location) => _verticesDeformerCaches[(int)location];

    /// <summary>Measures the straight templates. Running games take what is stored.</summary>
    public void UpdateBounds() => _bounds.ComputeBound(this);

    /// <summary>Destroys everything that was made for the block.</summary>
    public void ClearDeform()
    {
        if (SceneObject != null) Transform!.DestroyChildren();
    }

    private void PrepareSceneObject(bool destroyChildren)
    {
        if (SceneObject == null) CreateSceneObject();
        _instances.Clear();
        if (!TrackTools.EditorMode) return;
        if (destroyChildren) ClearDeform();
        else SceneObject!.IsStatic = true;
        Transform!.Position = (SourceNode.Position + TargetNode.Position) * 0.5f;
        ComputeSmoothTangents();
    }
}
