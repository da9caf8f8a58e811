namespace Zorvik.TrackNetwork;

public sealed partial class Block
{
    public delegate void DeformBlockDelegate(Block block, DeformContext context);
    public delegate void DeformBlocksDelegate(NodeLinkList<Block> blocks, DeformContext context);

    private static Listeners<DeformBlockDelegate> _preDeformEvent, _postDeformEvent;
    private static Listeners<DeformBlocksDelegate> _postInstallsEvent;
    private static Listeners<DeformBlockDelegate> _postInstallEvent, _preUninstallEvent;

    private readonly List<BlockInstance> _instances = [];

    /// <summary>One for each side, and one for what covers both.</summary>
    private VerticesDeformerCache[] _verticesDeformerCaches = [];

    /// <summary>A block is about to be bent. Like the others, it never holds a handler twice.</summary>
    public static event DeformBlockDelegate? PreDeformEvent { add => _preDeformEvent.Add(value); remove => _preDeformEvent.Remove(value); }

    /// <summary>A block has its renderers.</summary>
    public static event DeformBlockDelegate? PostDeformEvent
    {
        add => _postDeformEvent.Add(value);
        remove => _postDeformEvent.Remove(value);
    }

    /// <summary>A group of blocks came in while racing.</summary>
    public static event DeformBlocksDelegate? PostInstallsEvent
    {
        add => _postInstallsEvent.Add(value);
        remove => _postInstallsEvent.Remove(value);
    }

    /// <summary>The same for each block of the group.</summary>
    public static event DeformBlockDelegate? PostInstallEvent
    {
        add => _postInstallEvent.Add(value);
        remove => _postInstallEvent.Remove(value);
    }

    /// <summary>A block is about to leave while racing.</summary>
    public static event DeformBlockDelegate? PreUninstallEvent
    {
        add => _preUninstallEvent.Add(value);
        remove => _preUninstallEvent.Remove(value);
    }

    /// <summary>What the deformers made of the block's models. Empty once the track is built.</summary>
    public List<BlockInstance> Instances => _instances;

    /// <summary>The object that holds the block's meshes, with those of its neighbours where they are merged.</summary>
    public SceneObject? RootMesh => Track!.BlocksMerger.GetBlockRootMesh(Index);

    public static void PreUninstall(Block block, DeformContext context) => _preUninstallEvent.All?.Invoke(block, context);

    public static void PostInstall(NodeLinkList<Block> blocks, DeformContext context)
    {
        if (_postInstallEvent.All is { } installed)
            foreach (Block block in blocks) installed(block, context);
        _postInstallsEvent.All?.Invoke(blocks, context);
    }

    /// <summary>Gets everything ready that the deformers ask of the block.</summary>
    public void InitializeDeform(DeformContext context)
    {
        PrepareSceneObject(destroyChildren: true);
        CreateVerticesDeformers();
        BlockLandmark.CreateLandmarks(this, context);
        _preDeformEvent.All?.Invoke(this, context);
    }

    public void PreDeform(DeformContext context) => PrepareSceneObject(destroyChildren: false);

    /// <summary>Turns what the deformers made into renderers.</summary>
    public void PostDeform(DeformContext context)
    {
        if (TrackTools.EditorMode && !context.CalculateLightmaps) RemoveInvisibleInstances();
        Track!.LightingManager?.PackBlock(this, context);
        CreateRenderers();
        if (!context.MergeBlock(Track!) && Track!.Settings.MergeMeshes) Track!.BlocksMerger.MergeBlocks([this], SceneObject!);
        _postDeformEvent.All?.Invoke(this, context);
    }

    public void RemoveInvisibleInstances() =>
        _instances.RemoveAll(instance => instance.Hidden || !SubBlock.IsVisible(instance.Model!, Track!));

    public void CreateVerticesDeformers()
    {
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
