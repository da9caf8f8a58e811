/*
 * Answers what a loaded track asks about the running game by querying the game's managers at the
 * moment of each call, so it keeps no copy of their state. The module initializer puts the single
 * instance into TrackPlugin.Proxy. Status, car and velocity go through CurrentRace, while the
 * start position comes from the stacked game modes or else the scene. Pause and camera listeners
 * are handed to their managers; restart listeners are held here until RaiseRestartRaceEvent
 * invokes them.
 */
using System.Runtime.CompilerServices;
using RaceData;
using Vehicle;
using Zorvik.GameManagement;
using Zorvik.Network;
using Zorvik.Rendering;
using Zorvik.TrackCommon;

/// <summary>Gives tracks access to the game's race, camera and player.</summary>
public sealed class DunvikTrackProxy : LoadedTrackProxy
{
    public static readonly DunvikTrackProxy Instance = new();

    private Listeners<Action> _restartRaceEvent;

    private DunvikTrackProxy() { }

    public override Camera? CameraMain => CameraManager.MainFrameCurrentCamera is { } current && current != null ? current : Camera.Main;
    public override SceneObject? MainVehicle => CurrentMainActor?.SceneObject;
    private IRaceMode? CurrentRace => GameManager.TryGetInstance?.CurrentGameMode is IRaceMode race && race != null ? race : null;

    /// <summary>The player's car, or null until it can be driven.</summary>
    private Actor? CurrentMainActor => CurrentRace?.MainRacer?.Actor is { HasDynamics: true } actor && actor != null ? actor : null;

    /// <summary>
    /// The order of the checks decides when several states apply: a rewind hides a pause, and a
    /// pause hides play or replay. A paused replay therefore reports Pause.
    /// </summary>
    public override TrackRaceModeStatus RaceModeStatus
    {
        get
        {
            if (CurrentRace is not { } race)
                return TrackRaceModeStatus.Stop;
            if (VehicleManager.HasInstance && VehicleManager.Instance.IsRewinding)
                return TrackRaceModeStatus.Rewind;
            if (GameManager.Instance.IsPaused())
                return TrackRaceModeStatus.Pause;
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

    public override bool HasLevel => LevelBehaviour.CurrentLevel is not null;
    public override SoundGroup? WooshMixer => GameManager.TryGetInstance?.WooshMixer;
    /// <summary>
    /// A stored seed of -1 counts as no seed and gives null, as does a missing session; 0 is passed
    /// on.
    /// </summary>
    public override int? SharedSeed => GSRTManager.TryGetInstance?.RTSessionInfo is { RandomSeed: not -1 and var seed } ? seed : null;

    public override event Action RestartRaceEvent
    {
        add => _restartRaceEvent.Add(value);
        remove => _restartRaceEvent.Remove(value);
    }

    /// <summary>
    /// Listeners attach directly to the manager that exists at that moment. Without one, adding
    /// does nothing and isn't repeated later, so subscribe once the game manager exists.
    /// </summary>
    public override event Action<bool> PauseRaceEvent
    {
        add
        {
            if (GameManager.TryGetInstance is { } game)
                game.GamePausedEvent += value;
        }
        remove
        {
            if (GameManager.TryGetInstance is { } game)
                game.GamePausedEvent -= value;
        }
    }

    public override event Action<Camera> MainCameraChanged
    {
        add
        {
            if (CameraManager.TryGetInstance is { } cameras)
                cameras.MainCameraChanged += value;
        }
        remove
        {
            if (CameraManager.TryGetInstance is { } cameras)
                cameras.MainCameraChanged -= value;
        }
    }

    public override RoadInfoCollection? LoadRoadInfo()
    {
        DatabaseManager? database = DatabaseManager.TryGetInstance;
        return database.Alive?.GetDataAsset<RoadInfoCollection>();
    }

    /// <summary>Sets this as the tracks' proxy before any code in `client/` runs.</summary>
    [ModuleInitializer]
    internal static void Install() => TrackPlugin.Proxy = Instance;

    public void RaiseRestartRaceEvent() => _restartRaceEvent.Alive?.Invoke();

    public override void ShowBuildError() =>
        GameManager
            .TryGetInstance?.GetGameContext<IErrorGameContext>()
            ?.RaiseError(NetworkError.NetworkErrorType.CodeExceptionError, replaceIfAny: false);

    /// <summary>
    /// The result tells a standing car from no car: velocity can be 0 in both cases, but false
    /// means that the player has no drivable car.
    /// </summary>
    public override bool GetMainVehicleLongitudinalVelocity(out float velocity)
    {
        Actor? actor = CurrentMainActor;
        velocity = actor?.Dynamics.DisplayedLongitudinalVelocity ?? 0f;
        return actor is not null;
    }

    /// <summary>Gets the position of the current race's first marker along the track, from 0 to 1.</summary>
    private static bool GetRaceStartTime(out float time)
    {
        time = 0f;
        // Takes the first of the stacked modes, not CurrentGameMode. The list pattern also fails
        // on null or an empty stack.
        if (GameManager.TryGetInstance?.StackedGameModes is not [var top, ..])
            return false;
        // Marker times begin with the start, so the first one is enough. An empty list fails the
        // pattern and leaves time at 0.
        if (top.RuntimeData is not RaceModeData { Race.MarkerTimes: [var start, ..] })
            return false;
        time = start;
        return true;
    }

    /// <summary>
    /// Gets the start of the current race along the track, from 0 to 1. If there is no race, uses the <see cref="RaceStart"/> in the track's scene.
    /// </summary>
    public override bool GetRaceOrTrackStartTime(out float time)
    {
        if (GetRaceStartTime(out time))
            return true;
        // The failed race lookup has already set time to 0, which is what the caller gets along
        // with false.
        if (SceneObject?.Transform.Root is not { } root)
            return false;
        // The first child of the root with a start in its hierarchy wins. Inactive objects count
        // too, since SplineTime is a stored value.
        foreach (Transform child in root)
        {
            if (child.SceneObject.GetComponentInChildren<RaceStart>(includeInactive: true) is not { } start)
                continue;
            time = start.SplineTime;
            return true;
        }
        return false;
    }
}
