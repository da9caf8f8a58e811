namespace Zorvik.TrackCommon;

/// <summary>Information on the loaded track. Without a track the members return neutral values.</summary>
public partial interface TrackProxy
{
    bool HasCurrentTrack { get; }
    TrackSystem CurrentTrackSystem { get; }
    SceneObject? SceneObject { get; }
    int BlockCount { get; }

    /// <summary>The number of road segments on a circuit, or of blocks on other tracks.</summary>
    int ItemCount { get; }
    bool IsClosed { get; }

    /// <summary>Whether races have laps, including on roads with a roundabout at each end.</summary>
    bool IsLooping { get; }

    /// <summary>Whether blocks are loaded and unloaded during the race.</summary>
    bool IsStreaming { get; }
    bool IsStreamingLoadingOrUnloading { get; }

    /// <summary>Whether only the blocks near the camera are visible.</summary>
    bool VisibiltyEnabled { get; set; }

    /// <summary>Whether the track has been built.</summary>
    bool Deformed { get; }
    int CameraNearestBlockIndex { get; }
    bool EnableFirstRoundAboutSignAnimations { get; set; }
    bool EnableLastRoundAboutSignAnimations { get; set; }

    /// <summary>The variant of the track's environment, which determines the material of its road.</summary>
    DataAsset? SubEnvironment { get; }

    /// <summary>Raised when a block of the current track appears or disappears.</summary>
    event Action<int, bool> BlockVisibilityChanged;

    /// <summary>Raised whenever a track has been built, whether or not it is the current one.</summary>
    event Action StaticPostDeformEvent;

    /// <summary>Raised for each track when all its blocks exist, before the track counts as built.</summary>
    event Action PostDeformBlocksEvent;

    /// <summary>Raised before a block is removed during a race.</summary>
    event Action<int> BlockPreUninstallEvent;

    /// <summary>Raised when a block was installed during a race.</summary>
    event Action<int> BlockPostInstallEvent;
    event Action<int> BlockPostDeformEvent;

    /// <summary>Raised before each track is built, whether or not it is the current one.</summary>
    event Action StaticPreDeformEvent;

    /// <summary>Raised when the current track has been built.</summary>
    event Action PostDeformEvent;

    /// <summary>Raised before the current track is built.</summary>
    event Action PreDeformEvent;

    /// <summary>Raised when the camera enters or leaves a tunnel.</summary>
    event Action<bool> EnterTunnelEvent;

    bool IsBlockDeformable(int blockIndex);
    bool IsBlockRoundAbout(int blockIndex);
    bool IsBlockVisible(int blockIndex);
    Matrix4x4 GetBlockLocalToWorld(int blockIndex);
    SceneObject? GetBlockModel(int blockIndex);
    ITrackPreviewMeshGenerator? CreateMiniMapRenderer(int blockVisibility);
    ITrackPreviewMeshGenerator? CreateMiniMapRenderer(
        int blockVisibility,
        float[] markersTime,
        bool isClosed,
        bool isReversed,
        float markerSizeInMeters,
        float directionSizeInMeters
    );
    void Deform();

    /// <summary>Creates an object that finds the nearest block for one moving object.</summary>
    INearestBlock? NewNearestBlock();

    /// <summary>Returns a transform at the centre of the road, scaled with the road's width.</summary>
    /// <param name="time">The position along the track, from 0 to 1.</param>
    Matrix4x4 GetTransformRoadCenter(float time);

    /// <summary>Returns the width of the road in metres.</summary>
    float GetRoadScale(float time);
    Vector3 GetPosition(int blockIndex, float bezierTime);
    Vector3 GetTangent(int blockIndex, float bezierTime);
    float GetRollAngle(int blockIndex);
    void TryStartStreaming(Vector3 position, Vector3 forward, bool synchroneStart);
    void TryUpdateBlocksVisibility();

    /// <summary>Returns the object with a block's meshes. If blocks are merged, it also contains the meshes of neighbouring blocks.</summary>
    SceneObject? GetBlockRootMesh(int blockIndex);

    /// <summary>Returns the bounds that enclose the ends of all blocks and the origin.</summary>
    Bounds ComputeBounds();
    Graphics.MinorMaterials? GetMinorMaterials();
    List<string> GetClimateNames();
    IShadowProbesReceiver? GetShadowProbeReceiver(SceneObject sceneObject);
}
