using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>How the road lies at one end of a block, and how much wider than its models it is there.</summary>
public readonly record struct BlockEnd(float RollAngle, float WidthRatio, float LeftSideWidthRatio, float RightSideWidthRatio);

/// <summary>A piece of road as its deformers see it, whichever kind of track it belongs to.</summary>
public interface IDeformedBlock
{
    IDeformedTrack Track { get; }
    string Name { get; }
    int Index { get; }

    /// <summary>Bends to follow its curve; others keep their shape.</summary>
    bool Deformable { get; }
    bool IsRoundAbout { get; }
    Transform? Transform { get; }

    /// <summary>The template of a block that is made in one piece.</summary>
    SceneObject? Model { get; }
    SceneObject? CompiledModel { get; }

    IBlockLocators Locators { get; }
    SubBlockCollection? SubBlocks { get; }
    SubBlockCollection? DynamicSubBlocks { get; }

    /// <summary>The object that holds its meshes, with those of its neighbours where they are merged.</summary>
    SceneObject? RootMesh { get; }

    /// <summary>The instances that were made of the block's models.</summary>
    List<BlockInstance> Instances { get; }
    BlockLightmapData LightmapData { get; }
    BlockBounds Bounds { get; }

    /// <summary>The block's length before it is bent, in metres.</summary>
    float LocalLength { get; }
    BlockEnd Start { get; }
    BlockEnd End { get; }

    /// <summary>Where the block's template stands in the world.</summary>
    Matrix4x4 StartFrame { get; }
    IDeformedBlock? Previous { get; }
    IDeformedBlock? Next { get; }

    /// <summary>One of the templates of a block that is put together, by the numbers of <see cref="BlockModels"/>.</summary>
    SceneObject? GetSlot(int index);
    CubicBezier GetBezier();

    /// <summary>The curve that things far from the road follow.</summary>
    CubicBezier GetSmoothBezier();
    VerticesDeformerCache GetVerticesDeformer(DeformLocation location);
}

/// <summary>A track as the deformers of its blocks see it.</summary>
public interface IDeformedTrack
{
    SceneObject? SceneObject { get; }
    TrackEnvironment? Environment { get; }

    /// <summary>Goes before the first one.</summary>
    TrackEnvironment? SubEnvironment { get; }
    int BlockCount { get; }
    BlockDeformers BlockDeformers { get; }
    bool ShowRoad { get; }
    bool ShowSide { get; }
    bool ShowObjects { get; }

    /// <summary>The meshes of a block become one.</summary>
    bool MergeMeshes { get; }

    /// <summary>What cars touch is seen in place of what is drawn.</summary>
    bool DebugMeshColliders { get; }

    /// <summary>Blocks come and go while racing.</summary>
    bool StreamingEnabled { get; }

    /// <summary>Takes a bent mesh that cars touch.</summary>
    void AddMeshCollider(MeshRendererData meshRenderer);

    /// <summary>Puts something that moves beside a block. None where the block stands already.</summary>
    /// <param name="position">Relative to the block.</param>
    SceneObject? AddAnimation(BlockModel model, IDeformedBlock block, Vector3 position, Quaternion rotation, Vector3 scale);

    /// <summary>Lets something be heard in passing.</summary>
    /// <param name="position">Relative to the block.</param>
    void AddSound(BlockModel model, IDeformedBlock block, Vector3 position, Quaternion rotation, Vector3 scale);

    /// <summary>The part of a lightmap that a block has, when several share one.</summary>
    Vector4 GetLightmapTilingOffset(IDeformedBlock block);

    /// <summary>What was measured of the shade on each part of the road; none where it wasn't.</summary>
    List<ShadowProbes>? ShadowProbes { get; }

    /// <summary>The middle of the road, and the number of the probes there.</summary>
    /// <param name="time">From 0 to 1.</param>
    bool TryFindRoad(float time, out int probesIndex, out Vector3 position);
}
