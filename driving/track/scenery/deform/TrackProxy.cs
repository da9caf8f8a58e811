using System.Collections;

namespace Zorvik.TrackCommon;

/// <summary>The state of the race, for the track.</summary>
public enum TrackRaceModeStatus
{
    Play = 0,

    /// <summary>There is no race.</summary>
    Stop = 1,
    Replay = 2,
    Pause = 3,
    Rewind = 4,
}

/// <summary>
/// Information on the loaded track, and the services that the track's code needs from the game. Without a track or a game, the members return neutral
/// values.
/// </summary>
public interface TrackProxy
{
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

    /// <summary>Raised when another camera draws the scene.</summary>
    event Action<Camera> MainCameraChanged;

    /// <summary>Raised when all cars go back to the grid.</summary>
    event Action RestartRaceEvent;
    event Action<bool> PauseRaceEvent;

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

    Camera? CameraMain { get; }
    SceneObject? MainVehicle { get; }
    TrackRaceModeStatus RaceModeStatus { get; }

    /// <summary>Whether the scene is ready for its sky and reflections.</summary>
    bool HasLevel { get; }

    /// <summary>Whether shaders don't need tangents.</summary>
    bool IgnoreMeshTangents { get; }

    /// <summary>Whether objects beside the road make a sound when a car passes them.</summary>
    bool WooshEnabled { get; }
    SoundGroup? WooshMixer { get; }
    RuntimeLightmapSettings? RuntimeLightmapSettings { get; }

    /// <summary>The seed that all games in one race share; null in a local race.</summary>
    int? SharedSeed { get; }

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

    // The services that the track's code needs from the game. If a method returns false, its ref parameters stay unchanged.

    /// <summary>Returns the types of roads, or null if there are none.</summary>
    RoadInfoCollection? LoadRoadInfo();

    /// <summary>Returns the newer settings that replace the environment settings of an older track, or null if there are none.</summary>
    DataAsset? ConvertToTrackNetworkEnvironment(DataAsset environment);

    /// <summary>Loads all assets of a bundle into the list. The bundle stays open while the container exists.</summary>
    IEnumerator LoadAssetBundleForLevel(string filePath, List<EngineObject> assetsList, SceneObject container);

    /// <summary>Tells the player that a track couldn't be built.</summary>
    void ShowBuildError();

    /// <summary>Reads a file that is shipped with the game.</summary>
    void TryDeserializeStreamingAssets(string folder, string fileName, Action<byte[]?, bool> callback);

    /// <summary>
    /// Returns the compiled form of a template, which includes all nested templates, or null if there is none. An object that isn't a template is
    /// returned unchanged.
    /// </summary>
    SceneObject? GetCompiledObject(SceneObject? sceneObject);

    /// <summary>Gets the forward speed of the player's car in m/s.</summary>
    bool GetMainVehicleLongitudinalVelocity(out float velocity);

    /// <summary>Sets the reverberation of the player's car, for example between walls.</summary>
    void SetMainVehicleReverb(ReverbPreset reverb);

    /// <summary>Gets the position of the start line along the track, from 0 to 1.</summary>
    bool GetRaceOrTrackStartTime(out float time);

    /// <summary>Gets the numbers of visible blocks in front of the camera and behind it.</summary>
    void GetBlockVisibilityCount(out int front, out int back);
    bool GetTrackBlockMaxCost(ref int value);
    int GetLightmapSize();
    bool GetBillboardSortResolutionInMeter(ref float value);
    bool GetBillboardSortThreshold(ref float value);
    bool GetBillboardVisibilityCullingInDirectMode(ref bool value);

    /// <summary>Sets the sky's colours for the lightmap shaders.</summary>
    bool SetRuntimeLightmapSkyColor(Material? createLightmapMaterial);
    void SetRenderSettingsSkydomeRotationY(float rotation);
    void SetRenderSettingsSkyColor(Color downSkyColor, Color upSkyColor, float specularFade);
    bool GetRenderSettingsSkyColor(ref Color downSkyColor, ref Color upSkyColor);
}

/// <summary>Provides the game's services to the track.</summary>
public static class TrackPlugin
{
    public static TrackProxy Proxy { get; set; } = new LoadedTrackProxy();
}
