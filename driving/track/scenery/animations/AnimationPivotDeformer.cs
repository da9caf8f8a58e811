using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>
/// Places animated objects, which render themselves. Their static parts are also added to the block, but only to include them in its lightmap. In
/// editors, or if animations are disabled, the block renders the whole objects.
/// </summary>
public sealed class AnimationPivotDeformer : PivotDeformer
{
    /// <summary>Whether animations beside the road are enabled on this device.</summary>
    public static bool AnimationsEnabled => GraphicsQualityManager.QualityProfile is { EnableTrackAnimations: true };

    private static bool IsMoving => AnimationsEnabled && !TrackTools.EditorMode;

    /// <summary>Returns whether a model belongs to an animated object that renders itself. The block must not render such a model again.</summary>
    public static bool HasOwnRenderers(BlockModel model) => model.Animated && IsMoving;

    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel) =>
        addModel = model is { Pivot: true, Animated: true };

    public override void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        bool isMoving = IsMoving;
        SceneObject root = model.SceneObject!;
        if (isMoving)
            root = Block.Track.AddAnimation(model, Block, position, rotation, scale) ?? root;
        Matrix4x4 place = Matrix4x4.Compose(position, rotation, scale);
        foreach (MeshFilter filter in root.GetComponentsInChildren<MeshFilter>(includeInactive: true))
        {
            if (filter.SharedMesh is not { } mesh || filter.GetComponent<MeshRenderer>() is not { } renderer)
                continue;
            if (!isMoving || filter.SceneObject.IsStatic)
                Add(model, filter, mesh, renderer, place, isMoving);
        }
    }

    private void Add(BlockModel model, MeshFilter filter, Mesh mesh, MeshRenderer renderer, in Matrix4x4 place, bool isMoving)
    {
        BlockModel part = FrameObjectPool<BlockModel, Track>.New(frame: true);
        Deformers.TryRead(part, filter.SceneObject, isMoving ? null : model);
        if (isMoving)
            part.SetFlag(DeformFlags.Animated | DeformFlags.Objects);
        else
        {
            part.Locator = model.Locator;
            part.LocatorIndex = model.LocatorIndex;
            part.LandMarkInstance = model.LandMarkInstance;
        }
        MeshRendererData data = FrameObjectPool<MeshRendererData, Track>.New(frame: true);
        Transform own = filter.Transform;
        data.LocalToWorld = place * Matrix4x4.Compose(own.LocalPosition, own.LocalRotation, own.LocalScale);
        data.LightmapTilingOffset = renderer.LightmapScaleOffset;
        data.Materials = renderer.SharedMaterials;
        data.MeshData = Context.GetMeshData(mesh);
        data.Mesh = mesh;
        Attach(part, data).DisabledLightmapping = !isMoving && !filter.SceneObject.IsStatic;
    }
}
