using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>The road at one end of a block. The bank angle is in radians. A width ratio of 1 is the width of the block's model.</summary>
public readonly record struct BlockEnd(float RollAngle, float WidthRatio, float LeftSideWidthRatio, float RightSideWidthRatio);

/// <summary>The data of a block that deformers need, for old and new kinds of tracks.</summary>
public interface IDeformedBlock
{
    IDeformedTrack Track { get; }
    string Name { get; }
    int Index { get; }

    /// <summary>Whether the block's models are bent along its curve. Otherwise the block is rigid.</summary>
    bool Deformable { get; }
    bool IsRoundAbout { get; }
    Transform? Transform { get; }

    /// <summary>The template of a block that consists of a single piece.</summary>
    SceneObject? Model { get; }
    SceneObject? CompiledModel { get; }

    IBlockLocators Locators { get; }
    SubBlockCollection? SubBlocks { get; }
    SubBlockCollection? DynamicSubBlocks { get; }

    /// <summary>The object with the block's meshes. If blocks are merged, it also contains the meshes of neighbouring blocks.</summary>
    SceneObject? RootMesh { get; }

    /// <summary>The instances that were created from the block's models.</summary>
    List<BlockInstance> Instances { get; }
    BlockLightmapData LightmapData { get; }
    BlockBounds Bounds { get; }

    /// <summary>The undeformed length of the block in metres.</summary>
    float LocalLength { get; }
    BlockEnd Start { get; }
    BlockEnd End { get; }

    /// <summary>The transform from the coordinates of the block's template to world coordinates.</summary>
    Matrix4x4 StartFrame { get; }
    IDeformedBlock? Previous { get; }
    IDeformedBlock? Next { get; }

    /// <summary>Returns a template of a block with several pieces. The index is the same as in <see cref="BlockModels"/>.</summary>
    SceneObject? GetSlot(int index);
    CubicBezier GetBezier();

    /// <summary>Returns the curve for objects far from the road.</summary>
    CubicBezier GetSmoothBezier();
    VerticesDeformerCache GetVerticesDeformer(DeformLocation location);
}

/// <summary>The track data that deformers need, for old and new kinds of tracks.</summary>
public interface IDeformedTrack
{
    SceneObject? SceneObject { get; }
    TrackEnvironment? Environment { get; }

    /// <summary>The variant of the environment. Its road materials and signs take precedence.</summary>
    TrackEnvironment? SubEnvironment { get; }
    int BlockCount { get; }
    BlockDeformers BlockDeformers { get; }
    bool ShowRoad { get; }
    bool ShowSide { get; }
    bool ShowObjects { get; }

    /// <summary>Whether the meshes of a block are merged.</summary>
    bool MergeMeshes { get; }

    /// <summary>Whether colliders are drawn instead of the visible models.</summary>
    bool DebugMeshColliders { get; }

    /// <summary>Whether blocks are loaded and unloaded during a race.</summary>
    bool StreamingEnabled { get; }

    /// <summary>Adds a deformed collider mesh.</summary>
    void AddMeshCollider(MeshRendererData meshRenderer);

    /// <summary>Adds an animated object beside a block. Returns null if the block's animated objects have already been added.</summary>
    /// <param name="position">Relative to the block.</param>
    SceneObject? AddAnimation(BlockModel model, IDeformedBlock block, Vector3 position, Quaternion rotation, Vector3 scale);

    /// <summary>Adds a sound that is played when a car passes.</summary>
    /// <param name="position">Relative to the block.</param>
    void AddSound(BlockModel model, IDeformedBlock block, Vector3 position, Quaternion rotation, Vector3 scale);

    /// <summary>Returns a block's area on the lightmap, which several blocks may share.</summary>
    Vector4 GetLightmapTilingOffset(IDeformedBlock block);

    /// <summary>The shadow probes of each part of the road; null if there are none.</summary>
    List<ShadowProbes>? ShadowProbes { get; }

    /// <summary>Finds the centre of the road and the index of its shadow probes.</summary>
    /// <param name="time">The position along the track, from 0 to 1.</param>
    bool TryFindRoad(float time, out int probesIndex, out Vector3 position);
}
