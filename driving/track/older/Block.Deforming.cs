using Zorvik.RuntimeLightmaps;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

// The steps of building a block, and their events.
public sealed partial class Block
{
    public delegate void DeformBlockDelegate(Block block, DeformContext context);

    private static DeformBlockDelegate? _preDeformEvent = BlockLandmark.CreateLandmarks;

    // Internal, because LoadedTrackProxy wraps handlers in other delegates. To remove a handler, it must search these fields for the wrapper.
    internal static DeformBlockDelegate? _postDeformEvent;
    internal static DeformBlockDelegate? _postInstallEvent;
    internal static DeformBlockDelegate? _preUninstallEvent;

    /// <summary>The deformers, indexed by <see cref="DeformLocation"/>.</summary>
    private VerticesDeformerCache[] _verticesDeformerCaches = [];

    /// <summary>Raised before a block is deformed. Handlers may add objects. Subscribing a handler twice has no effect.</summary>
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

    /// <summary>Raised when a block was installed during a race.</summary>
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

    public static void PostInstall(Block block, DeformContext context) => _postInstallEvent?.Invoke(block, context);

    public static void PreUninstall(Block block, DeformContext context)
    {
        _preUninstallEvent?.Invoke(block, context);
        block.Track.BlockDeformers.ReleaseBlock(block);
    }

    /// <summary>Assigns the models of the block's templates to sub-blocks. In a running game, also prepares the block for the deformers.</summary>
    /// <param name="editor">Whether tools have changed the block. The spline of a rigid block is then adapted to its template.</param>
    public void Create(bool editor)
    {
        _subBlocks = new SubBlockCollection(this, dynamic: false);
        _dynamicSubBlocks = new SubBlockCollection(this, dynamic: true);
        _isRoundAbout = false;
        _deformable = true;
        if (CompiledModel is { } template)
            ReadTemplate(template, editor);
        else
        {
            for (int i = 0; i < SubBlockModels.Count; i++)
            {
                DeformPartLocationModel slot = _subBlockModels.GetSubBlock(i);
                _subBlocks.AddModel(slot.model, slot.part, slot.location);
            }
        }
        _subBlocks.ComputeTransforms();
        _subBlocks.ComputeBoundingBox();
        if (editor)
            Invalidate();
        if (editor || TrackTools.EditorMode)
            return;
        CreateVerticesDeformers();
        UpdateDynamicsSubBlocks(DeformContext.Default);
        _subBlocks.Initialize(this, DeformContext.Default);
    }

    public void CreateVerticesDeformers()
    {
        if (TrackTools.EditorMode)
            UpdateBounds();
        _verticesDeformerCaches = [new(), new(), new()];
        for (int i = 0; i < _verticesDeformerCaches.Length; i++)
            _verticesDeformerCaches[i].Data.Create(this, (DeformLocation)i);
    }

    public VerticesDeformerCache GetVerticesDeformer(DeformLocation location) => _verticesDeformerCaches[(int)location];

    /// <summary>Measures the undeformed templates. Running games use the stored values.</summary>
    public void UpdateBounds() => _bounds.ComputeBound(this, comparesNeighbours: true);

    public void UpdateDynamicsSubBlocks(DeformContext context)
    {
        Locators.PreDeform(context);
        _preDeformEvent?.Invoke(this, context);
    }

    public void PreDeform(DeformContext context)
    {
        _instances = [];
        Track.BlockDeformers.ReleaseBlock(this);
        // Tools also recreate the block's own splines, so remove all children.
        if (TrackTools.EditorMode)
            Transform.DestroyChildren();
        if (_subBlocks is null)
            Create(editor: false);
        if (!TrackTools.EditorMode)
            return;
        Transform.Position = (VertexIn.Position + VertexOut.Position) * 0.5f;
        SceneObject.IsStatic = true;
        ComputeSmoothTangents();
        CreateVerticesDeformers();
        UpdateDynamicsSubBlocks(context);
    }

    /// <summary>Creates renderers from the results of the deformers.</summary>
    public void PostDeform(DeformContext context)
    {
        if (_instances is null)
            return;
        if (TrackTools.EditorMode && !context.CalculateRuntimeLightmaps)
            RemoveInvisibleInstances();
        BlockLightmapPacker.Pack(this, context, new DefaultLightmapsPacker(), keepsOffsets: !context.CalculateRuntimeLightmaps);
        CreateRenderers(context);
        if (!context.MergeBlock(Track) && Track.Settings.MergeMeshes)
            Track.MergeMeshes([this], SceneObject, context);
        _postDeformEvent?.Invoke(this, context);
    }

    /// <summary>
    /// Creates the objects of landmarks, as children of the landmarks' handles. Does nothing in the game, because only editors create handles.
    /// </summary>
    public void CreateLandMarks(DeformContext context)
    {
        TrackNetwork.Block.CreateLandMarks(Instances, touchable: true);
        if (TrackTools.EditorMode && !context.CalculateRuntimeLightmaps)
            Locators.UpdateVisibiltyFromLandmarks(context);
    }

    /// <summary>Creates objects for the models that aren't merged, animated or part of a landmark.</summary>
    public void CreateRenderers(DeformContext context)
    {
        bool merge = Track.Settings.MergeMeshes;
        bool hasShadowMeshes = !TrackTools.EditorMode && !context.Streaming;
        foreach (BlockInstance instance in Instances)
        {
            BlockModel model = instance.Model!;
            bool isMerged = merge && !model.NotMergeable;
            if (isMerged || model.LandMarkInstance != null || AnimationPivotDeformer.HasOwnRenderers(model))
                continue;
            if (instance.MeshRendererData is not { } data || (model.AmbiantOccluder && !hasShadowMeshes))
                continue;
            SceneObject made = TrackNetwork.Block.CreateMeshInstance(instance);
            Transform? parent = Transform;
            Matrix4x4 place = data.LocalToWorld;
            if (model.AmbiantOccluder)
            {
                made.IsStatic = false;
                parent = Track.ShadowMeshes?.Transform;
                place = Transform.LocalToWorld * place;
            }
            made.Transform.SetParent(parent, keepWorldPlace: false);
            made.Transform.SetLocalMatrix(place);
        }
    }

    public void RemoveInvisibleInstances() =>
        Instances.RemoveAll(instance => instance.Hidden || !SubBlock.IsVisible(instance.Model!, Track));

    /// <summary>Destroys the block's child objects, except for the one that holds its splines.</summary>
    public void ClearDeform()
    {
        for (int i = Transform.ChildCount - 1; i >= 0; i--)
            if (Transform.GetChild(i) is { Name: not BlockDataName } made)
                DestroyNow(made.SceneObject);
    }

    private void ReadTemplate(SceneObject template, bool editor)
    {
        var models = new List<BlockModel>();
        _subBlocks!.AddModels(template, null, Matrix4x4.Identity, null, models);
        _deformable = models.Count == 0 || !models[0].NotDeformable;
        _isRoundAbout = Model!.Name.Contains(RoundAboutName, StringComparison.OrdinalIgnoreCase);
        if (_deformable)
            return;

        // A rigid block has the width of the road that leads to it.
        SubBlock road = _subBlocks.GetSubBlock(DeformPart.Road, DeformLocation.LeftRight);
        if (_index > 0 && GetPreviousBlock() is { SubBlocks: not null } previous)
            road.BoundingBox = previous.RoadBounds;
        if (!editor)
            return;
        CopySplineFromModel();
        UpdateNotDeformableOut(isNextVertexFixed: false);
    }
}
