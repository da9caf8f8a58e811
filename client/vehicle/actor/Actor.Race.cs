using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>How a car does in the race: what it crosses, its place, its time.</summary>
public sealed partial class Actor
{
    /// <summary>How many times as heavy a recorded rival is.</summary>
    private const float RecordedRivalMass = 3f;

    private readonly RaceMarkerCrossedEventArgs _raceMarkerCrossedEventArgs = new();
    private IRaceMarker[] _raceCheckpointSequence = [];
    private bool _forceInactive;
    private Listeners<EventHandler<RaceMarkerCrossedEventArgs>> _raceMarkerCrossed, _raceEndMarkerCrossed;

    /// <summary>The car has crossed a marker, also the last one. The sender is the car; the arguments are one object, used again.</summary>
    public event EventHandler<RaceMarkerCrossedEventArgs> RaceMarkerCrossedEventHandler
    {
        add => _raceMarkerCrossed.Add(value);
        remove => _raceMarkerCrossed.Remove(value);
    }

    /// <summary>The car has crossed the marker that ends the race. Raised before the other event.</summary>
    public event EventHandler<RaceMarkerCrossedEventArgs> RaceEndMarkerCrossedEventHandler
    {
        add => _raceEndMarkerCrossed.Add(value);
        remove => _raceEndMarkerCrossed.Remove(value);
    }

    /// <summary>How long the race took, in seconds; 0 until the car has finished.</summary>
    public float RaceTime { get; private set; }

    /// <summary>The place on the grid, from 1.</summary>
    public int InitialRaceRanking { get; set; }

    /// <summary>The place in the race, from 1; 0 before anyone has counted.</summary>
    public int RaceRanking { get => _raceRanking; set => _raceRanking = value; }
    public bool IsRaceFinished { get; private set; }

    /// <summary>Blocks of the track; -1 before the first crossing.</summary>
    public int PreviousBlockIndex { get; private set; } = -1;
    public int BlockIndex { get; private set; } = -1;

    /// <summary>Crossings since the last restart.</summary>
    public int BlockCrossedCount => _blockCrossedCount;

    /// <summary>The blocks that the car has crossed, each once, in the order of their first crossing.</summary>
    public List<int> UniqueBlockCrossed { get; } = [];
    public int LapsDone => _dynamics?.RacingLineAnalyzer?.RaceLapIndex ?? 0;

    /// <summary>The race has taken the car out: nobody can touch it any more.</summary>
    public bool ForceInactive
    {
        get => _forceInactive;
        set
        {
            if (_forceInactive == value) return;
            _forceInactive = value;
            if (_dynamics is { IsOpponent: true }) SetRacing(!value && !IsRaceFinished);
        }
    }

    /// <summary>Joins the race on the track that is there.</summary>
    public void StartRaceMode()
    {
        if (CurrentTrack.HasInstance && CurrentTrack.SceneObject is { } track)
        {
            if (track.GetComponentInChildren<TrackMeshColliderToMaterial>() is { } surfaces) Dynamics.MeshColliderToMaterial = surfaces;
            if (RoadInfoHelper.GetRoadType(CurrentTrack.SubEnvironment) == RoadType.OffRoad) Dynamics.Mode = DynamicsMode.OffRoad;
            DunvikDebugSettings settings = DunvikDebugManager.Instance.DebugSettings;
            if (track.GetComponentInChildren<RacingLineComponent>() is { } lines)
                Dynamics.Analyzer.CreateRacingLineAnalyzer(lines.RacingLine, lines.ReversedRacingLine, cloneRacingLines: false,
                    settings.NoWrongWay, settings.StayOnMainRacingLine, checkpoints: null, raceLapCount: 1);
        }
        if (ActorType != ActorType.RaceGhost)
        {
            Dynamics.EventHandler += HandleDynamicsEvent;
            Dynamics.FxEventHandler += HandleDynamicsFxEvent;
            if (Dynamics.Collider is { } collider) collider.CollisionValidationEventHandler += HandleCollisionValidationEvent;
        }
        Dynamics.CheckpointCrossedEventHandler += HandleCheckpointCrossedEvent;
        if (Dynamics.RacingLineAnalyzer is { } analyzer) analyzer.BlockCrossedEventHandler += HandleBlockCrossedEvent;
    }

    /// <summary>Ends the car's race. What it crosses goes on being told until <see cref="PostStopRaceMode"/>. May come twice.</summary>
    public void StopRaceMode()
    {
        DisposeClientPlayer();
        TryStopSound();
        if (_dynamics is null) return;
        _dynamics.EventHandler -= HandleDynamicsEvent;
        _dynamics.FxEventHandler -= HandleDynamicsFxEvent;
        if (_dynamics.Collider is { } collider) collider.CollisionValidationEventHandler -= HandleCollisionValidationEvent;
    }

    public void PostStopRaceMode()
    {
        HasSoundStopped = true;
        if (_dynamics is null) return;
        if (_dynamics.RacingLineAnalyzer is { } analyzer) analyzer.BlockCrossedEventHandler -= HandleBlockCrossedEvent;
        _dynamics.CheckpointCrossedEventHandler -= HandleCheckpointCrossedEvent;
        _dynamics.Stop();
    }

    /// <param name="checkpointSequence">The race's markers in the order of their crossing.</param>
    /// <param name="checkpoints">The same, as the simulation knows them.</param>
    public void SetCheckpointSequence(IRaceMarker[] checkpointSequence, Checkpoint[] checkpoints, int raceLapCount)
    {
        _raceCheckpointSequence = checkpointSequence;
        Dynamics.RacingLineAnalyzer?.SetCheckpoints(checkpoints, raceLapCount, out _);
    }

    /// <summary>The race was driven before: rivals weigh more, so that the player hardly pushes them off their recorded way.</summary>
    /// <param name="isBakingData">The way is only being prepared.</param>
    public void LoadWayData(bool isBakingData)
    {
        if (!isBakingData && !IsHero) Dynamics.OpponentMassCoefficient = RecordedRivalMass;
    }

    /// <summary>The car, which waited since it was made, comes to life. Its replay doesn't show that yet.</summary>
    public void OnStartIntroSequence()
    {
        if (Dynamics.ReplayWriter is { } writer) writer.IsWriting = false;
        Dynamics.PauseSimulation(false);
    }

    public void OnStopIntroSequence()
    {
        if (Dynamics.ReplayWriter is { } writer) writer.IsWriting = true;
    }

    /// <summary>The race ends before this car does: it gets the time that it would have needed.</summary>
    /// <param name="heroFrameCount">When the player has finished.</param>
    public bool TryFinishRace(float heroFrameCount)
    {
        if (heroFrameCount == 0f || IsRaceFinished) return false;
        RaceTime = Dynamics.TryGetExpectedRaceTime(heroFrameCount, out float time) ? time : float.MaxValue;
        IsRaceFinished = true;
        return true;
    }

    public void SetRaceTimeFromDynamicsTime() => RaceTime = Dynamics.Time;

    /// <summary>Back to the start of the race, in the race.</summary>
    public void Restart()
    {
        Dynamics.HasCollision = _hasCollision;
        HasSoundPaused = false;
        (_isDrifting, _driftingDistance, _cameraLocalDistance) = (false, 0f, 0f);
        ResetVisibility();
        (RaceTime, IsRaceFinished, _blockCrossedCount, _forceInactive) = (0f, false, 0, false);
        Dynamics.Restart();
        Dynamics.PauseSimulation(false);
        RaiseRespawn();
        _isNetworkClientPlayerDisconnected = false;
    }

    /// <summary>Whoever is out of the race touches nobody and is simulated roughly.</summary>
    private void SetRacing(bool isRacing)
    {
        Dynamics.HasCollision = isRacing && _hasCollision;
        if (isRacing) Dynamics.IsSimulationModeLocked = false;
        else Dynamics.ForceSimulationMode(DynamicsSimulationMode.Simplified);
    }

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.MotionReinitialized) RaiseRespawn();
        else if (eventType == EventType.BackOnTrack) _transformSet.Alive?.Invoke();
        else if (eventType is EventType.StartFxEvents or EventType.StopFxEvents) HasSoundStopped = eventType == EventType.StopFxEvents;
    }

    private void HandleCollisionValidationEvent(object sender, TrackMaterialData materialData, ContactReport collision,
        ref bool isCollisionValid) => isCollisionValid = IsCollision(materialData);

    /// <summary>The ground counts only for a car that flies, lands or has lost a wheel; kerbs never count for a whole one.</summary>
    internal bool IsCollision(TrackMaterialData surface) => !surface.IsGround || Dynamics.GetWheelJointBrokenCount() > 0
        || (surface.MaterialCategory != TrackMaterialCategory.Rumble && (Dynamics.IsOnAir || Dynamics.IsLanding));

    private void HandleCheckpointCrossedEvent(object? sender, CheckpointCrossedEventArgs crossing)
    {
        _raceMarkerCrossedEventArgs.Set(crossing, _raceCheckpointSequence);
        if (crossing.IsRaceFinished)
        {
            // A rival's own game tells when he has finished.
            if (!IsRemotlyControlled) (RaceTime, IsRaceFinished) = (crossing.Time, true);
            Utils.InvokeEach(_raceEndMarkerCrossed.Alive, handler => handler(this, _raceMarkerCrossedEventArgs));
        }
        _raceMarkerCrossed.Alive?.Invoke(this, _raceMarkerCrossedEventArgs);
    }

    private void HandleBlockCrossedEvent(object? sender, BlockCrossedEventArgs crossing)
    {
        (PreviousBlockIndex, BlockIndex) = (crossing.PreviousBlockIndex, crossing.BlockIndex);
        if (!UniqueBlockCrossed.Contains(BlockIndex)) UniqueBlockCrossed.Add(BlockIndex);
        _blockCrossedCount++;
    }
}
