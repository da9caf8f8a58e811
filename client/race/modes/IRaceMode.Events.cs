// The events of a race. A handler that is added twice is only called once. Most handlers are removed when the race mode stops.
public abstract partial class IRaceMode
{
    private Listeners<Action<bool>> _enableUI;
    private Listeners<Action<bool>> _cinematicStartedEvent;
    private Listeners<Action<bool>> _replayStartedEvent;
    private Listeners<Action> _raceStartedEvent;
    private Listeners<Action> _raceReplayStartedEvent;
    private Listeners<Action> _restartRaceEvent;
    private Listeners<Action> _retryErrorEvent;
    private Listeners<Action> _racersGeneratedEvent;
    private Listeners<Action> _vehiclePlacedEvent;
    private Listeners<Action<FinishState>> _raceFinishedEvent;
    private Listeners<EndMarkerCrossedDelegate> _endMarkerCrossedEvent;
    private Listeners<Action<RaceModeAction>> _actionEvent;

    /// <summary>Raised with true to show the race's HUD, with false to hide it.</summary>
    public event Action<bool> EnableUI
    {
        add => _enableUI.Add(value);
        remove => _enableUI.Remove(value);
    }

    /// <summary>Raised at the end of the countdown.</summary>
    public event Action RaceStartedEvent
    {
        add => _raceStartedEvent.Add(value);
        remove => _raceStartedEvent.Remove(value);
    }

    public event Action RaceReplayStartedEvent
    {
        add => _raceReplayStartedEvent.Add(value);
        remove => _raceReplayStartedEvent.Remove(value);
    }

    /// <summary>Raised with true when the intro cinematic starts, with false when it ends.</summary>
    public event Action<bool> CinematicStartedEvent
    {
        add => _cinematicStartedEvent.Add(value);
        remove => _cinematicStartedEvent.Remove(value);
    }

    public event Action<FinishState> RaceFinishedEvent
    {
        add => _raceFinishedEvent.Add(value);
        remove => _raceFinishedEvent.Remove(value);
    }

    /// <summary>Raised with true when a replay starts, with false when it ends.</summary>
    public event Action<bool> ReplayStartedEvent
    {
        add => _replayStartedEvent.Add(value);
        remove => _replayStartedEvent.Remove(value);
    }

    /// <summary>Raised when all cars go back to the grid.</summary>
    public event Action RestartRaceEvent
    {
        add => _restartRaceEvent.Add(value);
        remove => _restartRaceEvent.Remove(value);
    }

    public event Action RetryErrorEvent
    {
        add => _retryErrorEvent.Add(value);
        remove => _retryErrorEvent.Remove(value);
    }

    public event EndMarkerCrossedDelegate EndMarkerCrossedEvent
    {
        add => _endMarkerCrossedEvent.Add(value);
        remove => _endMarkerCrossedEvent.Remove(value);
    }

    /// <summary>Raised when all cars have been created.</summary>
    public event Action RacersGeneratedEvent
    {
        add => _racersGeneratedEvent.Add(value);
        remove => _racersGeneratedEvent.Remove(value);
    }

    /// <summary>Raised with the action that the player has chosen in a menu, for example to retry the race.</summary>
    public event Action<RaceModeAction> ActionEvent
    {
        add => _actionEvent.Add(value);
        remove => _actionEvent.Remove(value);
    }

    /// <summary>Raised when the cars have been placed for the start.</summary>
    public event Action VehiclePlacedEvent
    {
        add => _vehiclePlacedEvent.Add(value);
        remove => _vehiclePlacedEvent.Remove(value);
    }

    /// <summary>
    /// Raised in network races: with true when the race starts to wait for the common start time, with false when this time has come.
    /// </summary>
    public virtual event Action<bool> WaitingForSyncEvent
    {
        add { }
        remove { }
    }

    private void ClearListeners()
    {
        _enableUI = default;
        _cinematicStartedEvent = default;
        _replayStartedEvent = default;
        _raceFinishedEvent = default;
        _endMarkerCrossedEvent = default;
        _raceStartedEvent = default;
        _raceReplayStartedEvent = default;
        _restartRaceEvent = default;
        _retryErrorEvent = default;
    }
}
