namespace Zorvik.TrackCommon;

/// <summary>What is known of the track that is loaded. Without one the answers are neutral.</summary>
public partial interface TrackProxy
{
    bool HasCurrentTrack { get; }
    TrackSystem CurrentTrackSystem { get; }
    SceneObject? SceneObject { get; }
    int BlockCount { get; }

    /// <summary>What the track counts time in: stretches of road on circuits, else blocks.</summary>
    int ItemCount { get; }
    bool IsClosed { get; }

    /// <summary>Races go round and round, also on a road with a roundabout at each end.</summary>
    bool IsLooping { get; }

    /// <summary>Blocks come and go while the race runs.</summary>
    bool IsStreaming { get; }
    bool IsStreamingLoadingOrUnloading { get; }

    /// <summary>Only the blocks near the camera are shown.</summary>
    bool VisibiltyEnabled { get; set; }

    /// <summary>The track is built.</summary>
    bool Deformed { get; }
    int CameraNearestBlockIndex { get; }
    bool EnableFirstRoundAboutSignAnimations { get; set; }
    bool EnableLastRoundAboutSignAnimations { get; set; }

    /// <summary>The variant of the track's setting: what its road is made of.</summary>
    DataAsset? SubEnvironment { get; }

    /// <summary>A block of the track that is there now appears or disappears.</summary>
    event Action<int, bool> BlockVisibilityChanged;

    /// <summary>Any track is complete.</summary>
    event Action StaticPostDeformEvent;

    /// <summary>All blocks of any track stand, but it doesn't count as built yet.</summary>
    event Action PostDeformBlocksEvent;

    /// <summary>A block is about to leave while racing.</summary>
    event Action<int> BlockPreUninstallEvent;

    /// <summary>A block came in while racing.</summary>
    event Action<int> BlockPostInstallEvent;
    event Action<int> BlockPostDeformEvent;

    /// <summary>Any track is about to be built.</summary>
    event Action StaticPreDeformEvent;

    /// <summary>The track that is there now is complete.</summary>
    event Action PostDeformEvent;

    /// <summary>The track that is there now is about to be built.</summary>
    event Action PreDeformEvent;

    /// <summary>The camera goes into a tunnel, or out of it.</summary>
    event Action<bool> EnterTunnelEvent;

    bool IsBlockDeformable(int blockIndex);
    bool IsBlockRoundAbout(int blockIndex);
    bool IsBlockVisible(int blockIndex);
    Matrix4x4 GetBlockLocalToWorld(int blockIndex);
    SceneObject? GetBlockModel(int blockIndex);
    ITrackPreviewMeshGenerator? CreateMiniMapRenderer(int blockVisibility);
    ITrackPreviewMeshGenerator? CreateMiniMapRenderer(int blockVisibility, float[] markersTime, bool isClosed, bool isReversed,
        float markerSizeInMeters, float directionSizeInMeters);
    void Deform();

    /// <summary>Finds the nearest block for one moving thing.</summary>
    INearestBlock? NewNearestBlock();

    /// <summary>Lays something one metre wide across the road, from edge to edge, at a time from 0 to 1 along the track.</summary>
    Matrix4x4 GetTransformRoadCenter(float time);

    /// <summary>How wide the road is, in metres.</summary>
    float GetRoadScale(float time);
    Vector3 GetPosition(int blockIndex, float bezierTime);
    Vector3 GetTangent(int blockIndex, float bezierTime);
    float GetRollAngle(int blockIndex);
    void TryStartStreaming(Vector3 position, Vector3 forward, bool synchroneStart);
    void TryUpdateBlocksVisibility();

    /// <summary>The object that holds a block's meshes, with those of its neighbours where they are merged.</summary>
    SceneObject? GetBlockRootMesh(int blockIndex);

    /// <summary>The box around all ends of blocks, and the origin.</summary>
    Bounds ComputeBounds();
    Graphics.MinorMaterials? GetMinorMaterials();
    List<string> GetClimateNames();
    IShadowProbesReceiver? GetShadowProbeReceiver(SceneObject sceneObject);
}
