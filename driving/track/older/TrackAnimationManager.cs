/*
 * Ties the animated objects beside the road to one track and to the state of the race.
 * PreDeformTrack attaches the manager to a track, and Initialize replaces all data that belongs to
 * the previous one; until then, adding animations or triggers does nothing. Installed blocks are
 * passed on to DecorAnimations by index. Once the track is deformed, OnFrame follows the race
 * status and, during play or replay, compares the car with the triggers by their distance along
 * the racing line.
 */
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.OlderTrack;

/// <summary>Controls animated objects beside the road. They start when the player approaches and follow the state of the race.</summary>
public sealed class TrackAnimationManager : SingletonAutoCreatableForLevel<TrackAnimationManager>, IPausable
{
    /// <summary>
    /// Keyed by reference, so each trigger has its own entry. The distances hold for one track
    /// only, so Initialize clears them.
    /// </summary>
    private readonly Dictionary<TrackAnimationTrigger, float> _distances = new(ReferenceEqualityComparer.Instance);
    private Track? _track;
    private DecorAnimations? _animations;
    private RacingLineAnalyzer? _car;
    /// <summary>
    /// The status of the last frame that wasn't part of a rewind.
    /// </summary>
    private TrackRaceModeStatus _status = TrackRaceModeStatus.Stop;

    public bool EnableFirstRoundAboutSignAnimations
    {
        get => _animations is { EnableFirstRoundAboutSignAnimations: true };
        set
        {
            // Without a track the value is dropped. Initialize creates new DecorAnimations, so a
            // value set earlier doesn't carry over.
            if (_animations is { } animations)
                animations.EnableFirstRoundAboutSignAnimations = value;
        }
    }

    public bool EnableLastRoundAboutSignAnimations
    {
        get => _animations is { EnableLastRoundAboutSignAnimations: true };
        set
        {
            if (_animations is { } animations)
                animations.EnableLastRoundAboutSignAnimations = value;
        }
    }

    public static void PreDeformTrack(Track track, DeformContext context)
    {
        if (TrackTools.EditorMode)
            return;
        TrackAnimationManager manager = Instance;
        manager.HideFlags = HideFlags.None;
        manager.Transform.SetParent(track.Transform);
        manager.Initialize(track);
    }

    /// <summary>Sets the track and clears the data of the previous one.</summary>
    public void Initialize(Track track)
    {
        // Must come before the replacement below, which drops the reference to the old animations.
        _animations?.Clear();
        _track = track;
        _animations = new DecorAnimations(track);
        _car = null;
        _distances.Clear();
        Block.PostInstallEvent += BlockPostInstallEvent;
    }

    /// <inheritdoc cref="DecorAnimations.AddAnimation"/>
    public SceneObject? AddAnimation(BlockData model, Block block, Vector3 position, Quaternion rotation, Vector3 scale) =>
        _animations?.AddAnimation(model, block, position, rotation, scale);

    public void AddTrigger(TrackAnimationTrigger trigger) => _animations?.Triggers.Add(trigger);

    /// <inheritdoc cref="DecorAnimations.Restart"/>
    public void Restart() => _animations?.Restart();

    public void OnGamePaused()
    {
        if (_track != null)
            _animations?.Pause();
    }

    public void OnGameResumed()
    {
        if (_track != null)
            _animations?.Resume();
    }

    protected override void OnFirstFrame()
    {
        PauseManager.Instance.RegisterPausable(this);
        TrackPlugin.Proxy.RestartRaceEvent += Restart;
    }

    protected override void OnFrame()
    {
        TrackRaceModeStatus status = TrackPlugin.Proxy.RaceModeStatus;
        // A rewind returns before _status is stored. Replay, Rewind, Replay therefore doesn't
        // restart the animations, but Play, Rewind, Replay does.
        if (_animations is not { } animations || _track is not { Deformed: true } || status == TrackRaceModeStatus.Rewind)
            return;
        if (status != _status && status == TrackRaceModeStatus.Replay)
            Restart();
        _status = status;
        // Set before the next return, so that a pause also reaches the animations.
        animations.IsRaceRunning = status != TrackRaceModeStatus.Pause;
        if (status is not (TrackRaceModeStatus.Play or TrackRaceModeStatus.Replay))
            return;
        float? car = animations.Triggers.Count > 0 ? FindCar() : null;
        foreach (TrackAnimationTrigger trigger in animations.Triggers)
        {
            // Without a car or a distance the trigger isn't started, but it is still updated. With
            // the car at 120, triggers at 90 and 150 both give 30.
            if (car is { } at && FindDistance(trigger) is { } place)
                trigger.StartIfNear(MathF.Abs(place - at));
            trigger.UpdateTrigger();
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        TrackPlugin.Proxy.RestartRaceEvent -= Restart;
        Block.PostInstallEvent -= BlockPostInstallEvent;
        PauseManager.Instance.UnregisterPausable(this);
        _track = null;
        _animations = null;
    }

    /// <summary>Returns the distance of a trigger along the racing line. It is cached for static objects.</summary>
    private float? FindDistance(TrackAnimationTrigger trigger)
    {
        if (_distances.TryGetValue(trigger, out float cachedDistance))
            return cachedDistance;
        // A separate search state keeps the lookup of a trigger from moving the car's state in
        // _car.
        RacingLineAnalyzer? line = null;
        // A failed search isn't cached, so it is repeated in the next frame.
        if (_track!.FindDistance(ref line, trigger.Transform) is not { } distance)
            return null;
        if (trigger.SceneObject.IsStatic)
            _distances.Add(trigger, distance);
        return distance;
    }

    /// <summary>Returns the distance of the player's car along the racing line. The search starts at the car's last position.</summary>
    private float? FindCar() => TrackPlugin.Proxy.MainVehicle is { } car ? _track!.FindDistance(ref _car, car.Transform) : null;

    private void BlockPostInstallEvent(Block block, DeformContext context)
    {
        // The event is static and also reports blocks of other tracks, whose indices would be
        // wrong here.
        if (ReferenceEquals(block.Track, _track))
            _animations?.Install(block.Index);
    }
}
