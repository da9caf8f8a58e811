using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>The car's race: the markers that it crosses, its rank and its time.</summary>
public sealed partial class Actor
{
    /// <summary>Mass factor of rivals that follow a recorded path.</summary>
    private const float RecordedRivalMass = 3f;

    private readonly RaceMarkerCrossedEventArgs _raceMarkerCrossedEventArgs = new();
    private IRaceMarker[] _raceCheckpointSequence = [];
    private bool _forceInactive;
    private Listeners<EventHandler<RaceMarkerCrossedEventArgs>> _raceMarkerCrossed;
    private Listeners<EventHandler<RaceMarkerCrossedEventArgs>> _raceEndMarkerCrossed;

    /// <summary>Raised when the car has crossed a marker. The arguments object is reused, so handlers must not keep it.</summary>
    public event EventHandler<RaceMarkerCrossedEventArgs> RaceMarkerCrossedEventHandler
    {
        add => _raceMarkerCrossed.Add(value);
        remove => _raceMarkerCrossed.Remove(value);
    }

    /// <summary>Raised when the car has crossed the marker that ends the race, before <see cref="RaceMarkerCrossedEventHandler"/>.</summary>
    public event EventHandler<RaceMarkerCrossedEventArgs> RaceEndMarkerCrossedEventHandler
    {
        add => _raceEndMarkerCrossed.Add(value);
        remove => _raceEndMarkerCrossed.Remove(value);
    }

    /// <summary>The car's race time in seconds. 0 until the car has finished, and <see cref="float.MaxValue"/> if the time is unknown.</summary>
    public float RaceTime { get; private set; }

    /// <summary>Position on the grid, from 1.</summary>
    public int InitialRaceRanking { get; set; }

    /// <summary>Position in the race, from 1, or 0 before it was first computed.</summary>
    public int RaceRanking
    {
        get => _raceRanking;
        set => _raceRanking = value;
    }

    public bool IsRaceFinished { get; private set; }

    /// <summary>Index of the track block on which the car was before, or -1.</summary>
    public int PreviousBlockIndex { get; private set; } = -1;
    public int BlockIndex { get; private set; } = -1;

    /// <summary>Number of blocks that were crossed since the last restart.</summary>
    public int BlockCrossedCount => _blockCrossedCount;

    /// <summary>The blocks that the car has crossed, in order. Each block is listed once.</summary>
    public List<int> UniqueBlockCrossed { get; } = [];
    public int LapsDone => _dynamics?.RacingLineAnalyzer?.RaceLapIndex ?? 0;

    /// <summary>Whether the race has removed the car. A removed rival no longer collides with anything.</summary>
    public bool ForceInactive
    {
        get => _forceInactive;
        set
        {
            if (_forceInactive == value)
                return;
            _forceInactive = value;
            if (_dynamics is { IsOpponent: true })
                SetRacing(!value && !IsRaceFinished);
        }
    }

    /// <summary>Connects the car with the current track and its race.</summary>
    public void StartRaceMode()
    {
        if (CurrentTrack.HasInstance && CurrentTrack.SceneObject is { } track)
        {
            if (track.GetComponentInChildren<TrackMeshColliderToMaterial>() is { } surfaces)
                Dynamics.MeshColliderToMaterial = surfaces;
            if (RoadInfoHelper.GetRoadType(CurrentTrack.SubEnvironment) == RoadType.OffRoad)
                Dynamics.Mode = DynamicsMode.OffRoad;
            DunvikDebugSettings settings = DunvikDebugManager.Instance.DebugSettings;
            if (track.GetComponentInChildren<RacingLineComponent>() is { } lines)
            {
                Dynamics.Analyzer.CreateRacingLineAnalyzer(
                    lines.RacingLine,
                    lines.ReversedRacingLine,
                    cloneRacingLines: false,
                    settings.NoWrongWay,
                    settings.StayOnMainRacingLine,
                    checkpoints: null,
                    raceLapCount: 1
                );
            }
        }
        if (ActorType != ActorType.RaceGhost)
        {
            Dynamics.EventHandler += HandleDynamicsEvent;
            Dynamics.FxEventHandler += HandleDynamicsFxEvent;
            if (Dynamics.Collider is { } collider)
                collider.CollisionValidationEventHandler += HandleCollisionValidationEvent;
        }
        Dynamics.CheckpointCrossedEventHandler += HandleCheckpointCrossedEvent;
        if (Dynamics.RacingLineAnalyzer is { } analyzer)
            analyzer.BlockCrossedEventHandler += HandleBlockCrossedEvent;
    }

    /// <summary>Ends the car's race. Crossed markers are still reported until <see cref="PostStopRaceMode"/>. May be called twice.</summary>
    public void StopRaceMode()
    {
        DisposeClientPlayer();
        TryStopSound();
        if (_dynamics is null)
            return;
        _dynamics.EventHandler -= HandleDynamicsEvent;
        _dynamics.FxEventHandler -= HandleDynamicsFxEvent;
        if (_dynamics.Collider is { } collider)
            collider.CollisionValidationEventHandler -= HandleCollisionValidationEvent;
    }

    public void PostStopRaceMode()
    {
        HasSoundStopped = true;
        if (_dynamics is null)
            return;
        if (_dynamics.RacingLineAnalyzer is { } analyzer)
            analyzer.BlockCrossedEventHandler -= HandleBlockCrossedEvent;
        _dynamics.CheckpointCrossedEventHandler -= HandleCheckpointCrossedEvent;
        _dynamics.Stop();
    }

    /// <param name="checkpointSequence">The race's markers, in the order in which they are crossed.</param>
    /// <param name="checkpoints">The same markers for the simulation.</param>
    public void SetCheckpointSequence(IRaceMarker[] checkpointSequence, Checkpoint[] checkpoints, int raceLapCount)
    {
        _raceCheckpointSequence = checkpointSequence;
        Dynamics.RacingLineAnalyzer?.SetCheckpoints(checkpoints, raceLapCount, out _);
    }

    /// <summary>Makes a rival on a recorded path heavier, so that the player can hardly push it off the path.</summary>
    /// <param name="isBakingData">Whether the path is only being recorded.</param>
    public void LoadWayData(bool isBakingData)
    {
        if (!isBakingData && !IsHero)
            Dynamics.OpponentMassCoefficient = RecordedRivalMass;
    }

    /// <summary>Starts the simulation. The replay isn't recorded until the intro ends.</summary>
    public void OnStartIntroSequence()
    {
        if (Dynamics.ReplayWriter is { } writer)
            writer.IsWriting = false;
        Dynamics.PauseSimulation(false);
    }

    public void OnStopIntroSequence()
    {
        if (Dynamics.ReplayWriter is { } writer)
            writer.IsWriting = true;
    }

    /// <summary>Ends the race of a car that hasn't finished, with an estimated race time.</summary>
    /// <param name="heroFrameCount">Duration of the player's race in frames of 1/60 s. Does nothing if the duration is 0.</param>
    public bool TryFinishRace(float heroFrameCount)
    {
        if (heroFrameCount == 0f || IsRaceFinished)
            return false;
        RaceTime = Dynamics.TryGetExpectedRaceTime(heroFrameCount, out float time) ? time : float.MaxValue;
        IsRaceFinished = true;
        return true;
    }

    public void SetRaceTimeFromDynamicsTime() => RaceTime = Dynamics.Time;

    /// <summary>Returns the car to the start of the race.</summary>
    public void Restart()
    {
        Dynamics.HasCollision = _hasCollision;
        HasSoundPaused = false;
        _isDrifting = false;
        _driftingDistance = 0f;
        _cameraLocalDistance = 0f;
        ResetVisibility();
        RaceTime = 0f;
        IsRaceFinished = false;
        _blockCrossedCount = 0;
        _forceInactive = false;
        Dynamics.Restart();
        Dynamics.PauseSimulation(false);
        RaiseRespawn();
        _isNetworkClientPlayerDisconnected = false;
    }

    /// <summary>Sets whether the car takes part in the race. If not, the car has no collisions and a simplified simulation.</summary>
    private void SetRacing(bool isRacing)
    {
        Dynamics.HasCollision = isRacing && _hasCollision;
        if (isRacing)
            Dynamics.IsSimulationModeLocked = false;
        else
            Dynamics.ForceSimulationMode(DynamicsSimulationMode.Simplified);
    }

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.MotionReinitialized)
            RaiseRespawn();
        else if (eventType == EventType.BackOnTrack)
            _transformSet.Alive?.Invoke();
        else if (eventType is EventType.StartFxEvents or EventType.StopFxEvents)
            HasSoundStopped = eventType == EventType.StopFxEvents;
    }

    private void HandleCollisionValidationEvent(
        object sender,
        TrackMaterialData materialData,
        ContactReport collision,
        ref bool isCollisionValid
    ) => isCollisionValid = IsCollision(materialData);

    /// <summary>Returns whether contact with the surface is a collision. Contact with the ground doesn't count during normal driving.</summary>
    internal bool IsCollision(TrackMaterialData surface) =>
        !surface.IsGround
        || Dynamics.GetWheelJointBrokenCount() > 0
        || (surface.MaterialCategory != TrackMaterialCategory.Rumble && (Dynamics.IsOnAir || Dynamics.IsLanding));

    private void HandleCheckpointCrossedEvent(object? sender, CheckpointCrossedEventArgs crossing)
    {
        _raceMarkerCrossedEventArgs.Set(crossing, _raceCheckpointSequence);
        if (crossing.IsRaceFinished)
        {
            // The finish of a remote car is reported by the game that controls the car.
            if (!IsRemotlyControlled)
            {
                RaceTime = crossing.Time;
                IsRaceFinished = true;
            }
            Utils.InvokeEach(_raceEndMarkerCrossed.Alive, handler => handler(this, _raceMarkerCrossedEventArgs));
        }
        _raceMarkerCrossed.Alive?.Invoke(this, _raceMarkerCrossedEventArgs);
    }

    private void HandleBlockCrossedEvent(object? sender, BlockCrossedEventArgs crossing)
    {
        PreviousBlockIndex = crossing.PreviousBlockIndex;
        BlockIndex = crossing.BlockIndex;
        if (!UniqueBlockCrossed.Contains(BlockIndex))
            UniqueBlockCrossed.Add(BlockIndex);
        _blockCrossedCount++;
    }
}
