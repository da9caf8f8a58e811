/*
 * Answers what track code asks of the running game: camera, player's car, race state, content
 * loading and sky light. No answer is kept between calls; the managers are asked anew, and a
 * missing race, car or light setting shows as null, false or a neutral value. CurrentRace leads to
 * CurrentMainActor, on which the car's methods build, and Light serves the sky methods. Loading
 * runs as a routine that fills the caller's list and ties the content to a scene object.
 */
using System.Collections;
using RaceData;
using Vehicle;
using Zorvik.Graphics;
using Zorvik.Network;
using Zorvik.Rendering;
using Zorvik.TrackCommon;

// Services of the game that the track code uses.
public sealed partial class DunvikTrackProxy
{
    /// <summary>Keeps loaded content referenced as long as its scene object exists.</summary>
    public sealed class AsyncRefList : Component
    {
        public List<IAsyncRef> References { get; } = [];

        protected override void OnDestroy() => References.Clear();
    }

    private static RenderSettings? Light => IRenderSettings.CurrentRenderSettings as RenderSettings;

    /// <summary>
    /// The pattern tests only the reference, while != obeys an operator that the camera's type may
    /// define; if either fails, Camera.Main answers.
    /// </summary>
    public Camera? CameraMain => CameraManager.MainFrameCurrentCamera is { } current && current != null ? current : Camera.Main;
    public SceneObject? MainVehicle => CurrentMainActor?.SceneObject;
    public IRaceMode? CurrentRace => GameManager.TryGetInstance?.CurrentGameMode is IRaceMode race && race != null ? race : null;

    /// <summary>The player's car, or null until it can be driven.</summary>
    public Actor? CurrentMainActor => CurrentRace?.MainRacer?.Actor is { HasDynamics: true } actor && actor != null ? actor : null;

    /// <summary>
    /// The first match wins: no race gives Stop, then rewinding hides a pause, and a pause hides
    /// the game status. A paused replay that isn't rewinding therefore reads as Pause.
    /// </summary>
    public TrackRaceModeStatus RaceModeStatus
    {
        get
        {
            if (CurrentRace is not { } race) return TrackRaceModeStatus.Stop;
            if (VehicleManager.HasInstance && VehicleManager.Instance.IsRewinding) return TrackRaceModeStatus.Rewind;
            if (GameManager.Instance.IsPaused()) return TrackRaceModeStatus.Pause;
            switch (race.GameStatus)
            {
                case RaceModeGameStatus.Game:
                    return TrackRaceModeStatus.Play;
                case RaceModeGameStatus.Replay:
                    return TrackRaceModeStatus.Replay;
                default:
                    Log.Error("Incoherent race mode status");
                    return TrackRaceModeStatus.Stop;
            }
        }
    }

    public SoundGroup? WooshMixer => GameManager.TryGetInstance?.WooshMixer;

    /// <summary>
    /// Null for an asset of another type or without a counterpart; Track.Convert then leaves its
    /// reference unchanged.
    /// </summary>
    public DataAsset? ConvertToTrackNetworkEnvironment(DataAsset environment) =>
        (environment as Zorvik.OlderTrack.TrackEnvironment)?.TrackNetworkEnvironment;

    /// <summary>
    /// The list keeps its old content until the reference has loaded, and ends up empty when there
    /// is no bundle or no assets. Only a load that succeeded adds a component to the container.
    /// </summary>
    public IEnumerator LoadAssetBundleForLevel(string filePath, List<EngineObject> assetsList, SceneObject container)
    {
        var reference = new IAsyncRef { FilePath = filePath };
        yield return reference.LoadAsync();
        assetsList.Clear();
        if (reference.Resource is not { } resource || !resource.HasAssetBundle()) yield break;
        yield return resource.LoadAllAssetsAsyncFromAssetBundle();
        if (resource.Assets is not { } assets) yield break;
        assetsList.AddRange(assets);
        container.AddComponent<AsyncRefList>().References.Add(reference);
    }

    public void TryDeserializeStreamingAssets(string folder, string fileName, Action<byte[]?, bool> callback)
    {
        string path = FileManager.GetStreamingAssetsFilePath(folder, fileName);
        // The callback runs before this method returns. Arguments are evaluated from left to
        // right, so bytes is already set when the second one tests it.
        callback(FileUtils.TryReadBytesFromDisk(path, out byte[]? bytes) ? bytes : null, bytes is not null);
    }

    /// <summary>
    /// An object without a template comes back as it is, null included. For any other object, null
    /// means that its template has no compiled version.
    /// </summary>
    public SceneObject? GetCompiledObject(SceneObject? sceneObject)
    {
        if (sceneObject == null || sceneObject.GetComponent<HierarchicalTemplateInstance>() is not { } template) return sceneObject;
        if (template.Compiled != null) return template.Compiled;
        Log.Error($"Cannot find compiled version of {sceneObject.Name}");
        return null;
    }

    /// <summary>
    /// A standing car also gives 0, so the result tells whether there is a car. CurrentMainActor
    /// admits only actors with dynamics, hence Dynamics gets no test of its own.
    /// </summary>
    public bool GetMainVehicleLongitudinalVelocity(out float velocity)
    {
        Actor? actor = CurrentMainActor;
        velocity = actor?.Dynamics.DisplayedLongitudinalVelocity ?? 0f;
        return actor is not null;
    }

    /// <summary>Changes the reverb of all sounds of the player's car.</summary>
    public void SetMainVehicleReverb(ReverbPreset reverb)
    {
        if (CurrentMainActor is not { } actor) return;
        foreach (SoundSource source in actor.SceneObject.GetComponentsInChildren<SoundSource>(includeInactive: true)) source.Reverb = reverb;
    }

    /// <summary>Gets the position of the current race's first marker along the track, from 0 to 1.</summary>
    public bool GetRaceStartTime(out float time)
    {
        time = 0f;
        // An empty list fails the pattern just as null does; only the first mode and its first
        // marker count.
        if (GameManager.TryGetInstance?.StackedGameModes is not [var top, ..]) return false;
        if (top.RuntimeData is not RaceModeData { Race.MarkerTimes: [var start, ..] }) return false;
        time = start;
        return true;
    }

    /// <summary>
    /// Gets the start of the current race along the track, from 0 to 1. If there is no race, uses the <see cref="RaceStart"/> in the track's scene.
    /// </summary>
    public bool GetRaceOrTrackStartTime(out float time)
    {
        if (GetRaceStartTime(out time)) return true;
        if (SceneObject?.Transform.Root is not { } root) return false;
        // The first child with a RaceStart at or below it wins, even an inactive one. Without any,
        // time is still 0 from the failed call above.
        foreach (Transform child in root)
        {
            if (child.SceneObject.GetComponentInChildren<RaceStart>(includeInactive: true) is not { } start) continue;
            time = start.SplineTime;
            return true;
        }
        return false;
    }

    /// <summary>
    /// A seed of -1 becomes null, while 0 is passed on as a seed.
    /// </summary>
    public int? SharedSeed => GSRTManager.TryGetInstance?.RTSessionInfo is { RandomSeed: not -1 and var seed } ? seed : null;

    public bool SetRuntimeLightmapSkyColor(Material? createLightmapMaterial)
    {
        if (Light is not { } light) return false;
        Tell(Shader.Globals);
        if (createLightmapMaterial != null) Tell(createLightmapMaterial);
        return true;

        void Tell(IPropertyHolder holder)
        {
            holder.SetColor(RenderSettings.UpSkyColorProperty, light.UpSkyColorLinear);
            holder.SetColor(RenderSettings.DownSkyColorProperty, light.DownSkyColorLinear);
        }
    }

    public void SetRenderSettingsSkydomeRotationY(float rotation)
    {
        if (Light is not { } light) return;
        light.SkydomeRotation = light.SkydomeRotation with { Y = rotation };
        light.ApplySettings();
    }

    public void SetRenderSettingsSkyColor(Color downSkyColor, Color upSkyColor, float specularFade) =>
        Light?.SetSkyColorAndSpecularFade(downSkyColor, upSkyColor, specularFade);

    /// <summary>
    /// The colours are passed by ref so that they keep the caller's values when the answer is
    /// false.
    /// </summary>
    public bool GetRenderSettingsSkyColor(ref Color downSkyColor, ref Color upSkyColor)
    {
        if (Light is not { } light) return false;
        (downSkyColor, upSkyColor) = (light.DownSkyColor, light.UpSkyColor);
        return true;
    }
}
