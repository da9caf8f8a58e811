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

// The services that the track's code needs from the game. If a method returns false, its ref parameters stay unchanged.
public partial interface TrackProxy
{
    Camera? CameraMain { get; }
    SceneObject? MainVehicle { get; }
    TrackRaceModeStatus RaceModeStatus { get; }

    /// <summary>Whether the scene is ready for its sky and reflections.</summary>
    bool HasLevel { get; }

    /// <summary>Raised when another camera draws the scene.</summary>
    event Action<Camera> MainCameraChanged;

    /// <summary>Whether shaders don't need tangents.</summary>
    bool IgnoreMeshTangents { get; }

    /// <summary>Whether objects beside the road make a sound when a car passes them.</summary>
    bool WooshEnabled { get; }
    SoundGroup? WooshMixer { get; }
    RuntimeLightmapSettings? RuntimeLightmapSettings { get; }

    /// <summary>Returns the types of roads, or null if there are none.</summary>
    RoadInfoCollection? LoadRoadInfo();

    /// <summary>Raised when all cars go back to the grid.</summary>
    event Action RestartRaceEvent;
    event Action<bool> PauseRaceEvent;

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

    /// <summary>The seed that all games in one race share; null in a local race.</summary>
    int? SharedSeed { get; }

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
