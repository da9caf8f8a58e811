using Vehicle;
using Zorvik.Vehicle;

/// <summary>Measures the lap and sector times of one racer. The static events are raised for all racers.</summary>
public partial class RacerProgression : Component, IPausable
{
    /// <summary>Marks a time that isn't known yet.</summary>
    private const float NoTime = float.MaxValue;
    private const float TicksPerSecond = TimeSpan.TicksPerSecond;

    private readonly List<float> _lapTimes = [];
    private Racer _racer = null!;
    private RaceChrono _chrono = null!;
    private Dynamics? _dynamics;
    private List<SectorData> _sectors = [];

    // Seconds on the car's own clock.
    private float _totalTime;
    private float _raceZeroTime;

    /// <summary>Seconds from the start of the race until the current lap began.</summary>
    private float _lastLapTotalTime;
    private bool _gamePaused;

    public Racer Racer => _racer;
    public bool RaceStarted { get; set; }
    public bool HasCrossedStartLine { get; private set; }

    /// <summary>Index of the last marker that the car passed. The index keeps growing from lap to lap.</summary>
    public int CurrentCheckpointIndex { get; private set; }
    public int NextCheckpointIndex { get; private set; } = 1;

    /// <summary>Whether the racer has to drive against the track's direction. Changes at each checkpoint where cars turn around.</summary>
    public bool ReverseTrack { get; set; }
    public int CurrentLap { get; private set; }

    /// <summary>The time of the current lap.</summary>
    public float LapTimeInSeconds { get; private set; }
    public TimeSpan LapTime => TimeSpan.FromSeconds(LapTimeInSeconds);

    /// <summary>In km/h.</summary>
    public int TopSpeed { get; private set; }
    public float TotalTimeInSeconds => _totalTime;

    /// <summary>Seconds since the race began for this racer.</summary>
    public float EffectiveTotalTimeInSeconds => _totalTime - _raceZeroTime;
    public TimeSpan EffectiveTotalTime => TimeSpan.FromSeconds(EffectiveTotalTimeInSeconds);
    public float RaceZeroTime => _raceZeroTime;

    /// <summary>Sets the time on the car's clock at which the race begins for this racer.</summary>
    public void SetRaceZeroTime(float time) => _raceZeroTime = time;

    /// <summary>The race time at which the racer finished; 0 until then.</summary>
    public float FinishLineCrossTime { get; private set; }

    /// <summary>The lap time at which the last checkpoint was passed.</summary>
    public float LastCheckpointTime { get; set; }

    /// <summary>The best lap time in seconds; <see cref="float.MaxValue"/> until there is one.</summary>
    public float BestLapTime { get; private set; } = NoTime;

    /// <summary>The race time in seconds; <see cref="float.MaxValue"/> until the racer has finished.</summary>
    public float FinalTimeInSeconds => FinishLineCrossTime > 0f ? FinishLineCrossTime : NoTime;

    /// <summary>The race time in ticks; <see cref="long.MinValue"/> until the racer has finished.</summary>
    public long FinalTimeInTicks => FinishLineCrossTime > 0f ? (long)MathF.Round(FinishLineCrossTime * TicksPerSecond) : long.MinValue;

    /// <summary>The race time; <see cref="TimeSpan.MaxValue"/> until the racer has finished.</summary>
    public virtual TimeSpan FinalTime => FinishLineCrossTime > 0f ? TimeSpan.FromSeconds(FinishLineCrossTime) : TimeSpan.MaxValue;

    private IRaceMode RaceMode => _racer.RaceMode!;

    public void Initialize(Racer racer, RaceChrono chrono)
    {
        _racer = racer;
        _chrono = chrono;
        _lapTimes.Clear();
        InitSectors();
        ReverseTrack = RaceMode.RaceModeSettings is { ReverseTrack: true };
        RaceMode.CinematicStartedEvent += OnCinematicStarted;
        RaceMode.RaceStartedEvent += OnRaceStarted;
        RaceMode.RaceFinishedEvent += OnRaceFinished;
        RaceMode.RestartRaceEvent += OnRaceRestarted;
        racer.Actor!.RaceMarkerCrossedEventHandler += OnMarkerPassed;
    }

    /// <summary>Returns the times of a sector; null if the course doesn't have it.</summary>
    public SectorData? GetSectorById(int sectorId) => sectorId >= 0 && sectorId < _sectors.Count ? _sectors[sectorId] : null;

    /// <summary>Gets the time of a lap. The first lap has index 0. Returns false if the lap isn't completed.</summary>
    public bool GetLapTime(int index, out float time)
    {
        bool isKnown = index < _lapTimes.Count;
        time = isKnown ? _lapTimes[index] : 0f;
        return isKnown;
    }

    /// <summary>Like <see cref="SetRaceZeroTime"/>, but also raises <see cref="RaceTimeZeroSettedEvent"/>.</summary>
    public void SetRaceTimeZero(float time)
    {
        _raceZeroTime = time;
        _raceTimeZeroSettedEvent.Alive?.Invoke(_racer);
    }

    /// <param name="isRestarted">Whether to reset <see cref="RaceZeroTime"/>, too.</param>
    public void ResetValues(bool isRestarted)
    {
        ResetTimes();
        RaceStarted = false;
        if (isRestarted)
            _raceZeroTime = 0f;
    }

    public void OnGamePaused() => _gamePaused = true;

    public void OnGameResumed() => _gamePaused = false;

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnFrame()
    {
        if (_gamePaused || !RaceStarted || _dynamics is null)
            return;
        float time = _dynamics.Time;
        LapTimeInSeconds += time - _totalTime;
        _totalTime = time;
        TopSpeed = Math.Max(TopSpeed, GetSpeed(_dynamics));
    }

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
        _dynamics = null;
        if (_racer is null)
            return;
        if (_racer.RaceMode is { } mode && mode != null)
        {
            mode.CinematicStartedEvent -= OnCinematicStarted;
            mode.RaceStartedEvent -= OnRaceStarted;
            mode.RaceFinishedEvent -= OnRaceFinished;
            mode.RestartRaceEvent -= OnRaceRestarted;
        }
        if (_racer.Actor is { } actor && actor != null)
            actor.RaceMarkerCrossedEventHandler -= OnMarkerPassed;
        _racer = null!;
    }

    protected virtual void OnCinematicStarted(bool started) { }

    protected virtual void OnRaceStarted()
    {
        ResetTimes();
        RaceStarted = true;
        ReverseTrack = RaceMode.RaceModeSettings is { ReverseTrack: true };
        CurrentCheckpointIndex = 0;
        _dynamics = _racer.Actor!.Dynamics;
        RaiseNextMarker(_chrono.GetCheckpointSequenceIndex(1), markerIndex: 1);
        _chrono.GetLapMarker().IsLapMarker = true;
    }

    protected virtual void OnRaceFinished(FinishState state) => RaceStarted = false;

    protected virtual void OnRaceRestarted()
    {
        ResetTimes();
        _raceZeroTime = 0f;
        RaceStarted = false;
        HasCrossedStartLine = false;
        _lapTimes.Clear();
    }

    private static int GetSpeed(Dynamics dynamics) => (int)(dynamics.LongitudinalVelocity * Constants.MpsToKmph);

    private void ResetTimes()
    {
        CurrentLap = 0;
        NextCheckpointIndex = 1;
        TopSpeed = 0;
        LapTimeInSeconds = 0f;
        LastCheckpointTime = 0f;
        _totalTime = 0f;
        _lastLapTotalTime = 0f;
        FinishLineCrossTime = 0f;
        BestLapTime = NoTime;
        _gamePaused = false;
        ClearPassages();
        InitSectors();
    }

    /// <summary>Creates the sectors into which the checkpoints divide a lap.</summary>
    private void InitSectors()
    {
        int checkpointCount = RaceMode.RaceModeData?.Race?.CheckpointCount ?? _chrono.ComputeCurrentCheckpointCount();
        _sectors = [.. Enumerable.Range(0, checkpointCount + 1).Select(static id => new SectorData(id))];
    }
}
