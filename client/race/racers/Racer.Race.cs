/*
 * Follows one racer through a race and keeps the driving figures behind the wear bonuses and the
 * analytics. OnGameModeStart adds the Progression component and subscribes to the car's events,
 * StartRace clears the figures, and FinishRace turns them into WearModificator flags. In between,
 * OnFx and OnTouchControllerShown do the counting, and OnRewindStarted can clear the collisions.
 * OnGameModeStop removes the car's handlers and destroys Progression.
 */
using Analytics;
using QuorProfile;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Race;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

// Starts and ends the race for the racer, and handles the events of the car.
public sealed partial class Racer
{
    /// <summary>
    /// On the clock of the car's Dynamics, and 0 while no collision is counted.
    /// </summary>
    private float _firstCollisionTime;
    private int _brakeCount;
    private bool _noOffroad = true;

    /// <summary>Reductions of the car's wear for careful driving, earned at the finish.</summary>
    public RaceModeWearModificator WearModificator { get; private set; } = RaceModeWearModificator.None;

    /// <summary>The car's wear at the end of the race. Nothing reads it.</summary>
    public float InitialWearValue { get; private set; } = 1f;

    /// <summary>Number of collisions in this race. Scraping along something counts once.</summary>
    public int CollisionCount { get; private set; }

    /// <param name="checkpoints">The chrono's checkpoints, for measuring the car's progress.</param>
    public void OnGameModeStart(RaceChrono? chrono, Checkpoint[]? checkpoints, int lapCount, int deviceId)
    {
        ApplyAssistancesSettings();
        Progression =
            _raceMode is IKivoRaceMode
                ? _racerSceneObject.AddComponent<KivoRacerProgression>()
                : _racerSceneObject.AddComponent<RacerProgression>();
        if (chrono is not null)
            Progression.Initialize(this, chrono);
        _actor!.StartRaceMode();
        if (checkpoints is { Length: > 0 } && chrono is not null)
            _actor.SetCheckpointSequence(chrono.CheckpointSequence, checkpoints, lapCount);
        // A player's car reports markers, the end marker and effects. An AI opponent's car reports
        // only markers here, so its collisions are not counted.
        if (Type == ActorType.RacePlayer)
        {
            _actor.RaceMarkerCrossedEventHandler += OnRaceMarkerCrossed;
            _actor.RaceEndMarkerCrossedEventHandler += OnRaceEndMarkerCrossed;
            if (_actor.HasDynamics)
                _actor.Dynamics.FxEventHandler += OnFx;
        }
        else if (_raceMode is { RaceModeData: not null, Opponents: OpponentsMode.AI })
            _actor.RaceMarkerCrossedEventHandler += OnRaceMarkerCrossed;
        _brakeCount = 0;
        CollisionCount = 0;
        _firstCollisionTime = 0f;
        View?.OnGameModeStart();
        if (Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent += OnRewindStarted;
    }

    public void StartRace()
    {
        if (View is not null && CameraController is not null)
        {
            // Unsubscribe first, because a restarted race would handle each event twice.
            CameraController.OnChangeCam -= View.ChangeCamera;
            CameraController.OnRearviewStartCam -= View.StartLookingBack;
            CameraController.OnRearviewEndCam -= View.StopLookingBack;
            CameraController.OnChangeCam += View.ChangeCamera;
            CameraController.OnRearviewStartCam += View.StartLookingBack;
            CameraController.OnRearviewEndCam += View.StopLookingBack;
        }
        // Unlike OnGameModeStart, this also resets _noOffroad and WearModificator, so a race
        // restarted within the same mode can earn both bonuses afresh.
        CollisionCount = 0;
        _firstCollisionTime = 0f;
        _brakeCount = 0;
        _noOffroad = true;
        WearModificator = RaceModeWearModificator.None;
    }

    public void Retry()
    {
        if (Type != ActorType.RacePlayer)
            return;
        _actor!.UniqueBlockCrossed.Clear();
        TouchController?.Retry();
    }

    public void FinishRace(FinishState state)
    {
        // The bonuses are separate flags: a race without collisions but with one trip to the road
        // side earns NoCollisions only. Other finish states add nothing.
        if (state == FinishState.RaceComplete)
        {
            if (CollisionCount == 0)
                WearModificator |= RaceModeWearModificator.NoCollisions;
            // On a track catalogued as OffRoad the bonus is withheld even if the car never touched
            // the road side.
            if (_noOffroad && FindRoadType() != RoadType.OffRoad)
                WearModificator |= RaceModeWearModificator.StayedOnTrack;
        }
        // Keeps the previous value, 1 at first, when there is no actor or profile.
        InitialWearValue = _actor?.Profile?.WearUI ?? InitialWearValue;
    }

    public void OnGameModeStop()
    {
        View?.OnGameModeStop();
        if (Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent -= OnRewindStarted;
        if (_actor is not null)
        {
            _actor.StopRaceMode();
            _actor.RaceMarkerCrossedEventHandler -= OnRaceMarkerCrossed;
            _actor.RaceEndMarkerCrossedEventHandler -= OnRaceEndMarkerCrossed;
            if (_actor.HasDynamics)
                _actor.Dynamics.FxEventHandler -= OnFx;
        }
        // OnGameModeStart adds a new component each time, so without this they would pile up on
        // the scene object.
        if (Progression is not null)
            EngineObject.Destroy(Progression);
        Progression = null;
    }

    /// <summary>Adds the car and the way it was driven to an analytics report.</summary>
    public void FillAnalytics(AnalyticsRaceParameters parameters)
    {
        parameters.VehicleUniqueID = _actor?.Profile?.UniqueID ?? QuorVehicleProfile.NoUniqueID;
        parameters.BrakeCount = _brakeCount;
        parameters.CollisionCount = CollisionCount;
        if (RnDHelpers.GetRnDProfile() is { } research)
            parameters.VehiclePI = RnDHelpers.ComputeCarStats(research).VehiclePI;
    }

    /// <summary>Blocks the camera controls during a rewind. Resets the collision count if the rewind ends before the first collision.</summary>
    public void OnRewindStarted(bool started, int rewindsLeft, bool rewindConsumed)
    {
        if (started)
        {
            View?.StopLookingBack();
            AddPreventerInputCamera(this);
            return;
        }
        // With a first collision at 42 s, a rewind that ends at 40 s clears the count, while one
        // that ends at 45 s keeps it whole. Without collisions the stored time is 0, so a clock at
        // 0 or above changes nothing.
        if (rewindConsumed && _actor is { HasDynamics: true } && _actor.Dynamics.Time < _firstCollisionTime)
        {
            CollisionCount = 0;
            _firstCollisionTime = 0f;
        }
        RemovePreventerInputCamera(this);
    }

    /// <summary>
    /// Any missing link, from the race mode to the catalogue entry, gives Normal, so absent data
    /// doesn't cost the racer the StayedOnTrack bonus.
    /// </summary>
    private RoadType FindRoadType()
    {
        if (_raceMode?.RaceModeData?.Race is not { } race)
            return RoadType.Normal;
        return DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.FindTrack(race.TrackUID)?.RoadType ?? RoadType.Normal;
    }

    private void OnReplayStarted(bool started)
    {
        if (started)
            AddPreventerInputCamera(this);
        else
            RemovePreventerInputCamera(this);
    }

    private void OnTouchControllerShown(ITouchController.Control control, bool pressed)
    {
        // Counts presses, not how long the brake is held.
        if (control == ITouchController.Control.Brake && pressed)
            _brakeCount++;
    }

    private void OnFx(object? sender, BaseEventArgs args)
    {
        // One touch of the road side is enough; the flag then stays false until StartRace.
        if (args.Type == EventType.OnRoadSide)
            _noOffroad = false;
        if (args is not CollisionEventArgs { Type: EventType.Collision, CollisionType: CollisionType.Impact })
            return;
        CollisionCount++;
        // After a rewind has cleared the count, the next impact is the first again and sets a new
        // time.
        if (CollisionCount == 1)
            _firstCollisionTime = _actor!.Dynamics.Time;
    }

    private void OnRaceMarkerCrossed(object? sender, RaceMarkerCrossedEventArgs args)
    {
        // Crossing marker 3 with 4 as the next gives 1; crossing it with 3 as the next gives -1,
        // because the car went back over it.
        if (_markerCrossedEvent.Alive is { } markerCrossed)
            markerCrossed(args.RaceMarker!, sender as Actor, args.RaceMarkerIndex < args.NextRaceMarkerIndex ? 1f : -1f);
    }

    private void OnRaceEndMarkerCrossed(object? sender, RaceMarkerCrossedEventArgs args) =>
        _endMarkerCrossedEvent.Alive?.Invoke(args.RaceMarker!);
}
