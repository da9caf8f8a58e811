using RaceData;
using Zorvik.Ai;
using Zorvik.Common;

/// <summary>A mode in which cars are raced.</summary>
public abstract class IRaceMode : IGameMode
{
    private readonly List<Racer> _racers = [];
    private Action<bool>? _cinematicStartedEvent, _replayStartedEvent;
    private Action? _raceStartedEvent, _restartRaceEvent;
    private Action<FinishState>? _raceFinishedEvent;

    /// <summary>The flight over the grid begins, or with false is over.</summary>
    public event Action<bool> CinematicStartedEvent
    {
        add => _cinematicStartedEvent = _cinematicStartedEvent - value + value;
        remove => _cinematicStartedEvent -= value;
    }

    /// <summary>The cars may go.</summary>
    public event Action RaceStartedEvent
    {
        add => _raceStartedEvent = _raceStartedEvent - value + value;
        remove => _raceStartedEvent -= value;
    }

    public event Action<FinishState> RaceFinishedEvent
    {
        add => _raceFinishedEvent = _raceFinishedEvent - value + value;
        remove => _raceFinishedEvent -= value;
    }

    /// <summary>Everyone goes back to the grid.</summary>
    public event Action RestartRaceEvent
    {
        add => _restartRaceEvent = _restartRaceEvent - value + value;
        remove => _restartRaceEvent -= value;
    }

    /// <summary>A replay begins, or with false is over.</summary>
    public event Action<bool> ReplayStartedEvent
    {
        add => _replayStartedEvent = _replayStartedEvent - value + value;
        remove => _replayStartedEvent -= value;
    }

    /// <summary>The player has reached the end; the results are shown.</summary>
    public virtual bool IsFinished => false;

    /// <summary>The player's car. None before the cars are on the track.</summary>
    public Racer? MainRacer { get; protected internal set; }
    public List<Racer> Racers => _racers;
    public int RacersCount => _racers.Count;
    public LiveRanking Ranking { get; } = new();

    /// <summary>None for races whose rivals drive themselves.</summary>
    public IAiManager? AiManager { get; protected internal set; }
    public RaceModeData? RaceModeData => Data as RaceModeData;
    public IRaceModeSettings? RaceModeSettings => ModeSettings as IRaceModeSettings;
    public virtual OpponentsMode Opponents => OpponentsMode.None;

    /// <summary>The cars are driving already when the race begins.</summary>
    public bool RollingStartEnabled { get; protected set; }

    /// <summary>Players warm their engines up during the countdown.</summary>
    public bool StartMiniGameEnabled { get; protected set; }

    /// <summary>Seconds after it in which the brake is held back.</summary>
    public float StartMinigameInputTransitionDuration { get; set; } = 1f;

    /// <summary>Shows the race while it goes back in time.</summary>
    public Camera? CameraRewind { get; protected internal set; }

    // What goes back in time with the cars. Made once for each race.
    internal CameraRewindUserData? CameraRewindUserData { get; set; }
    internal AnimationRewindUserData[]? AnimationRewindUserData { get; set; }
    internal AnimatorRewindUserData[]? AnimatorRewindUserData { get; set; }
    internal ParticleSystemRewindUserData[]? ParticleSystemRewindUserData { get; set; }

    /// <summary>On a closed course the start is the end.</summary>
    public virtual bool AllowEndAsStart() => true;

    public virtual void BeginRace()
    {
        if (Utils.IsActionValid(ref _raceStartedEvent)) _raceStartedEvent();
    }

    public virtual void FinishRace(FinishState state)
    {
        if (Utils.IsActionValid(ref _raceFinishedEvent)) _raceFinishedEvent(state);
    }

    public virtual void Retry()
    {
        if (Utils.IsActionValid(ref _restartRaceEvent)) _restartRaceEvent();
    }
}
