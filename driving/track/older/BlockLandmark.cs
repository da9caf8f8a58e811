/*
 * Keeps the place and model of an object beside the road, and adds such objects to the track when
 * a block is built. CreateLandmarks is the first handler of the block's pre-deform event, so
 * UpdateDynamicsSubBlocks calls it. Places are stored relative to the block's StartFrame, so
 * landmarks follow the road when its start moves or turns. In editors, a handle below the block
 * points back to its landmark through BlockLandmarkComponent; PreDeform destroys the old handles
 * before new ones are made.
 */
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>A rigid object at a fixed position beside a block.</summary>
[Storable]
public sealed class BlockLandmark
{
    [Authored]
    internal Quaternion rotation = Quaternion.Identity;

    [Authored]
    internal Vector3 position;

    [Authored]
    internal Vector3 scale = Vector3.One;

    [Authored]
    internal SceneObject? model;

    [Authored]
    internal bool lockBlock;
    private bool _selected;

    public Quaternion Rotation
    {
        get => rotation;
        set => rotation = value;
    }

    public Vector3 Position
    {
        get => position;
        set => position = value;
    }

    public Vector3 Scale
    {
        get => scale;
        set => scale = value;
    }

    public SceneObject? Model
    {
        get => model;
        set => model = value;
    }

    public bool LockBlock
    {
        get => lockBlock;
        set => lockBlock = value;
    }

    public bool Selected
    {
        get => _selected;
        set => _selected = value;
    }

    /// <summary>The landmark's transform, relative to the block's start.</summary>
    public Matrix4x4 Transform
    {
        get => Matrix4x4.Compose(position, rotation, scale);
        set
        {
            // Only position, rotation and scale are kept, so any shear in the matrix is lost.
            position = value.GetPosition();
            rotation = value.GetRotation();
            scale = value.GetScale();
        }
    }

    /// <summary>
    /// StartFrame comes from the block's first vertex and has a scale of one. With an unrotated
    /// start at (100, 0, 0), a landmark at (5, 0, 10) lands at (105, 0, 10).
    /// </summary>
    public static Matrix4x4 LocalToWorldMatrix(Block block, in Matrix4x4 transform) => block.StartFrame * transform;

    public static Matrix4x4 WorldToLocalMatrix(Block block, in Matrix4x4 transform) => block.StartFrame.Inverse * transform;

    /// <summary>Adds the landmarks of a block to the track. In editors, also creates handles for moving the landmarks.</summary>
    public static void CreateLandmarks(Block block, DeformContext context)
    {
        bool hasHandles = TrackTools.EditorMode && !context.MergeBlock(block.Track) && !context.CalculateRuntimeLightmaps;
        foreach (BlockLandmark landmark in block.LandMarks)
        {
            SceneObject? template = landmark.model;
            if (template == null)
            {
                Log.Error($"Null landmark model found in block {block.Name}");
                // In play, a landmark without a model is skipped. Otherwise an empty object takes
                // its place, so the landmark is still placed and can get a handle.
                if (TrackTools.IsPlaying)
                    continue;
                template = new SceneObject("null") { Tag = DontSave.TagName, HideFlags = HideFlags.HideInHierarchy | HideFlags.DontSave };
            }
            TrackNetwork.BlockLandmark.Place(
                block,
                template,
                landmark.Transform,
                hasHandles ? landmark.CreateHandle(block, template) : null
            );
        }
    }

    /// <summary>
    /// The copy refers to the same model and starts unselected, because _selected is left out.
    /// </summary>
    public BlockLandmark Clone() =>
        new()
        {
            rotation = rotation,
            position = position,
            scale = scale,
            model = model,
            lockBlock = lockBlock,
        };

    private SceneObject CreateHandle(Block block, SceneObject template)
    {
        var handle = new SceneObject($"Landmark_{template.Name}", typeof(BlockPart)) { Tag = DontSave.TagName };
        BlockLandmarkComponent component = handle.AddComponent<BlockLandmarkComponent>();
        component.block = block;
        component.landmark = this;
        // Set while the handle has no parent, so the matrix counts as a world transform. After
        // SetParent it would be relative to the block's transform, which PreDeform puts midway
        // between the two vertices in editors.
        handle.Transform.SetLocalMatrix(LocalToWorldMatrix(block, Transform));
        handle.Transform.SetParent(block.Transform);
        return handle;
    }
}

/// <summary>Connects the handle of a landmark with the landmark.</summary>
public sealed class BlockLandmarkComponent : DestroyableBehaviour
{
    internal Block? block;
    internal BlockLandmark? landmark;

    public Block? Block => block;
    public BlockLandmark? Landmark => landmark;

    public override bool RevertNotDestroyable() => false;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Lets go of both objects, so a destroyed handle doesn't keep them in memory.
        block = null;
        landmark = null;
    }
}

/// <summary>Marks objects that tools created for a block.</summary>
public sealed class BlockPart : Engine.Component;
