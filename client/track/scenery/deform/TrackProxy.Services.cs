using System.Collections;

namespace Zorvik.TrackCommon;

/// <summary>How the race is going, as far as a track wants to know.</summary>
public enum TrackRaceModeStatus
{
    Play = 0,

    /// <summary>There is no race.</summary>
    Stop = 1,
    Replay = 2,
    Pause = 3,
    Rewind = 4,
}

// What the track's own code asks of the game around it. Where the answer is false, a value that was handed in stays as it is.
public partial interface TrackProxy
{
    Camera? CameraMain { get; }
    SceneObject? MainVehicle { get; }
    TrackRaceModeStatus RaceModeStatus { get; }

    /// <summary>Shaders do without tangents.</summary>
    bool IgnoreMeshTangents { get; }

    /// <summary>Things beside the road are heard as one drives past.</summary>
    bool WooshEnabled { get; }
    SoundGroup? WooshMixer { get; }
    RuntimeLightmapSettings? RuntimeLightmapSettings { get; }

    event Action RestartRaceEvent;
    event Action<bool> PauseRaceEvent;

    /// <summary>The environment of today's tracks that stands for one of the older ones.</summary>
    DataAsset? ConvertToTrackNetworkEnvironment(DataAsset environment);

    /// <summary>Loads all that a bundle holds into the list. The bundle stays open as long as the container lives.</summary>
    IEnumerator LoadAssetBundleForLevel(string filePath, List<EngineObject> assetsList, SceneObject container);

    /// <summary>Reads a file that ships with the game.</summary>
    void TryDeserializeStreamingAssets(string folder, string fileName, Action<byte[]?, bool> callback);

    /// <summary>A template with all the templates that it is made of.</summary>
    SceneObject? GetCompiledObject(SceneObject? sceneObject);

    /// <summary>In m/s.</summary>
    bool GetMainVehicleLongitudinalVelocity(out float velocity);

    /// <summary>The walls around the player's car throw its sound back.</summary>
    void SetMainVehicleReverb(ReverbPreset reverb);

    /// <summary>Where along the track the race starts, from 0 to 1.</summary>
    bool GetRaceOrTrackStartTime(out float time);

    /// <summary>A seed that is the same in all games that take part in one race. None where there is only this one.</summary>
    int? SharedSeed { get; }

    /// <summary>How many blocks ahead of the camera and behind it are shown.</summary>
    void GetBlockVisibilityCount(out int front, out int back);
    bool GetTrackBlockMaxCost(ref int value);
    int GetLightmapSize();
    bool GetBillboardSortResolutionInMeter(ref float value);
    bool GetBillboardSortThreshold(ref float value);
    bool GetBillboardVisibilityCullingInDirectMode(ref bool value);

    /// <summary>Tells the shaders of lightmaps what the sky looks like.</summary>
    bool SetRuntimeLightmapSkyColor(Material? createLightmapMaterial);
    void SetRenderSettingsSkydomeRotationY(float rotation);
    void SetRenderSettingsSkyColor(Color downSkyColor, Color upSkyColor, float specularFade);
    bool GetRenderSettingsSkyColor(ref Color downSkyColor, ref Color upSkyColor);
}

/// <summary>The place where the track finds the game.</summary>
public static class TrackPlugin
{
    public static TrackProxy Proxy { get; set; } = DunvikTrackProxy.Instance;
}
