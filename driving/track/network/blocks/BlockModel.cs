using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>One model of a block: a part of its road or an object beside it.</summary>
public sealed class BlockModel : BlockData, IResetable
{
    /// <summary>The model's transform within its sub-block, for example within the left roadside.</summary>
    public Matrix4x4 LocalToWorldMatrix = Matrix4x4.Identity;
    private int _locatorIndex = -1;
    private BlockModel? _locator;
    private SceneObject? _landMarkInstance;
    private bool _disableLandmarkVisibility;

    /// <summary>The index of the decor position (locator) to which the model belongs; -1 if there is none.</summary>
    public int LocatorIndex
    {
        get => _locatorIndex;
        set => _locatorIndex = value;
    }

    public BlockModel? Locator
    {
        get => _locator;
        set => _locator = value;
    }

    /// <summary>
    /// The object with which editors move the landmark that the model belongs to. Null in the game and for models outside landmarks.
    /// </summary>
    public SceneObject? LandMarkInstance
    {
        get => _landMarkInstance;
        set => _landMarkInstance = value;
    }

    public bool DisableLandmarkVisibility
    {
        get => _disableLandmarkVisibility;
        set => _disableLandmarkVisibility = value;
    }

    /// <summary>Returns the model's transform within the whole block, before the block is bent to the shape of the road.</summary>
    public Matrix4x4 GetLocalToWorldMatrix(IDeformedBlock block) =>
        block.SubBlocks!.GetTransform(LocalToWorldMatrix, DeformPart, DeformLocation);

    public override void Reset()
    {
        base.Reset();
        LocalToWorldMatrix = Matrix4x4.Identity;
        _locatorIndex = -1;
        _locator = null;
        _landMarkInstance = null;
        _disableLandmarkVisibility = false;
    }

    public override void CopyTo(BlockModel target)
    {
        base.CopyTo(target);
        target.LocalToWorldMatrix = LocalToWorldMatrix;
    }
}

/// <summary>A renderable object that a deformer created for a block.</summary>
public sealed class BlockInstance : IResetable
{
    public BlockModel? Model;
    public MeshRendererData? MeshRendererData;
    public SceneObject? SceneObject;
    public bool DisabledLightmapping;
    public bool Hidden;

    public void Reset()
    {
        Model = null;
        MeshRendererData = null;
        SceneObject = null;
        DisabledLightmapping = false;
        Hidden = false;
    }
}
