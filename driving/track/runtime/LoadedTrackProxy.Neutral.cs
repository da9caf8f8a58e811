/*
 * Supplies defaults that a derived proxy can override: null objects, a stopped race, events that
 * discard their handlers and queries that return false.
 */
using Zorvik.TrackCommon;

// Neutral values for a program without a game.
public partial class LoadedTrackProxy
{
    public virtual Camera? CameraMain => Camera.Main;
    public virtual SceneObject? MainVehicle => null;
    public virtual TrackRaceModeStatus RaceModeStatus => TrackRaceModeStatus.Stop;
    public virtual bool HasLevel => true;
    public virtual SoundGroup? WooshMixer => null;
    public virtual int? SharedSeed => null;

    /// <summary>
    /// The empty accessors accept a handler and drop it, so subscribing works but leads to no call.
    /// </summary>
    public virtual event Action<Camera> MainCameraChanged
    {
        add { }
        remove { }
    }

    public virtual event Action<bool> PauseRaceEvent
    {
        add { }
        remove { }
    }

    public virtual event Action RestartRaceEvent
    {
        add { }
        remove { }
    }

    public virtual RoadInfoCollection? LoadRoadInfo() => null;

    public virtual void ShowBuildError() { }

    /// <summary>
    /// False tells the caller that the 0 in velocity is a filler and not a measured standstill.
    /// </summary>
    public virtual bool GetMainVehicleLongitudinalVelocity(out float velocity)
    {
        velocity = 0f;
        return false;
    }

    public virtual bool GetRaceOrTrackStartTime(out float time)
    {
        time = 0f;
        return false;
    }
}
