/*
 * Stores an object beside a block as a template reference plus a position, rotation and scale in
 * the space of the block's template, so it follows the block when the curve moves. During a build,
 * CreateLandmarks passes each landmark to Place, which adds the models to the block's
 * DynamicSubBlocks. In editors it may first create a handle, whose BlockLandmarkComponent leads
 * back to the block and the landmark. WorldToLocalMatrix inverts the frame in which CreateHandle
 * places the handle, so a moved handle's world matrix can be turned back into a landmark's
 * Transform.
 */
using Zorvik.Serialization;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>A rigid object at a fixed position beside a block.</summary>
public sealed class BlockLandmark : IAssetRefContainer
{
    [DtdSerializeField]
    private Quaternion _rotation;

    [DtdSerializeField]
    private Vector3 _position;

    /// <summary>
    /// Starts at zero, so a new landmark needs a scale, or a whole Transform, before it is placed.
    /// </summary>
    [DtdSerializeField]
    private Vector3 _scale;

    /// <summary>The old field for the template. It is cleared after loading.</summary>
    [DtdSerializeField]
    private SceneObject? _model;

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _refModel = new();

    [DtdSerializeField]
    private bool _lockBlock;

    [DtdSerializeField]
    private bool _selected;

    public Quaternion Rotation
    {
        get => _rotation;
        set => _rotation = value;
    }

    public Vector3 Position
    {
        get => _position;
        set => _position = value;
    }

    public Vector3 Scale
    {
        get => _scale;
        set => _scale = value;
    }

    public bool LockBlock
    {
        get => _lockBlock;
        set => _lockBlock = value;
    }

    public bool Selected
    {
        get => _selected;
        set => _selected = value;
    }

    public AssetRef<SceneObject> RefModel => _refModel;
    public SceneObject? Model => _refModel.Asset;

    /// <summary>The landmark's transform, relative to the template of its block.</summary>
    public Matrix4x4 Transform
    {
        get => Matrix4x4.Compose(_position, _rotation, _scale);
        // Splits the matrix into three parts. Shear fits none of them, so a sheared matrix reads
        // back without it.
        set
        {
            _position = value.GetPosition();
            _rotation = value.GetRotation();
            _scale = value.GetScale();
        }
    }

    /// <summary>Converts a world transform to the local space of a block's landmarks.</summary>
    public static Matrix4x4 WorldToLocalMatrix(Block block, in Matrix4x4 worldMatrix) =>
        BlockGraphUpdater.GetModelLocalToWorld(block).Inverse * worldMatrix;

    /// <summary>Adds a block's landmarks to the track that is being built. In editors, each landmark gets a handle for moving it.</summary>
    public static void CreateLandmarks(Block block, DeformContext context)
    {
        Track track = block.Track!;
        // Handles are left out when the block is merged or lightmaps are calculated, even in an
        // editor.
        bool hasHandles = TrackTools.EditorMode && !context.MergeBlock(track) && !context.CalculateLightmaps;
        foreach (BlockLandmark landmark in block.LandMarks)
        {
            SceneObject? template = landmark.Model;
            if (template is null)
            {
                Log.Error($"Null landmark model found in block {block.Name}");
                // While playing, a landmark without a template is skipped. Otherwise an empty,
                // unsaved object takes its place, so the landmark can still get a handle.
                if (TrackTools.IsPlaying)
                    continue;
                template = new SceneObject("null") { Tag = DontSave.TagName, HideFlags = HideFlags.HideInHierarchy | HideFlags.DontSave };
            }

            Place(block, template, landmark.Transform, hasHandles ? landmark.CreateHandle(block, template) : null);
        }
    }

    /// <summary>Adds a rigid template to a block that is being built.</summary>
    /// <param name="handle">The editor's handle, if there is one.</param>
    public static void Place(IDeformedBlock block, SceneObject template, in Matrix4x4 transform, SceneObject? handle)
    {
        BlockModel parent = FrameObjectPool<BlockModel, Track>.New(frame: true);
        block.Track.BlockDeformers.TryRead(parent, template, null);
        // These settings follow TryRead so that they hold whatever it wrote to the parent.
        parent.DeformLocation = DeformLocation.LeftRight;
        parent.DeformPart = DeformPart.Road;
        parent.NotMergeable = handle is not null;
        parent.SetFlag(DeformFlags.Objects | DeformFlags.NotDeformable | DeformFlags.Pivot);
        parent.DisableLandmarkVisibility = true;
        var models = new List<BlockModel>();
        block.DynamicSubBlocks!.AddModels(template, parent, transform, null, models);
        // BlockModel.CopyTo doesn't carry LandMarkInstance over, so the parent and each model that
        // AddModels returned get the handle here. Without a handle, they get null.
        parent.LandMarkInstance = handle;
        foreach (BlockModel model in models)
            model.LandMarkInstance = handle;
    }

    /// <summary>
    /// The copy has its own AssetRef and starts unselected. A template that is still in the old
    /// field isn't copied, so Versionning has to run first.
    /// </summary>
    public BlockLandmark Clone()
    {
        var clone = new BlockLandmark
        {
            _rotation = _rotation,
            _position = _position,
            _scale = _scale,
            _lockBlock = _lockBlock,
        };
        clone._refModel.CopyFrom(_refModel);
        return clone;
    }

    /// <summary>Converts data from older versions.</summary>
    public void Versionning()
    {
        // Once the old field is cleared, another call returns here and can't overwrite a template
        // that was chosen later.
        if (_model == null)
            return;
        _refModel.Versionning(_model);
        _model = null;
    }

    public void GetAssetRefs(List<AssetRef> assetRefs) => assetRefs.Add(_refModel);

    private SceneObject CreateHandle(Block block, SceneObject template)
    {
        var handle = new SceneObject($"Landmark_{template.Name}") { Tag = DontSave.TagName, HideFlags = HideFlags.DontSave };
        BlockLandmarkComponent component = handle.AddComponent<BlockLandmarkComponent>();
        component.Block = block;
        component.Landmark = this;
        // The handle has no parent yet, so its local matrix is its world matrix. After SetParent,
        // the same matrix would count relative to the block's object. For a block that starts at
        // (100, 0, 0) and heads along +Z, a landmark at (5, 0, 10) puts the handle at (105, 0,
        // 10).
        handle.Transform.SetLocalMatrix(BlockGraphUpdater.GetModelLocalToWorld(block) * Transform);
        handle.Transform.SetParent(block.Transform);
        return handle;
    }
}

/// <summary>Connects the handle of a landmark with the landmark.</summary>
public sealed class BlockLandmarkComponent : DestroyableBehaviour
{
    public Block? Block { get; set; }
    public BlockLandmark? Landmark { get; set; }

    public override bool RevertNotDestroyable() => false;

    /// <summary>
    /// Drops the references so that a destroyed handle doesn't keep the block and its landmark in
    /// memory.
    /// </summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        Block = null;
        Landmark = null;
    }
}
