// What the race tells. A handler is held once, and those of a race that is over are forgotten with it.
public abstract partial class IRaceMode
{
    private Listeners<Action<bool>> _enableUI, _cinematicStartedEvent, _replayStartedEvent;
    private Listeners<Action> _raceStartedEvent, _raceReplayStartedEvent, _restartRaceEvent, _retryErrorEvent, _racersGeneratedEvent, _vehiclePlacedEvent;
    private Listeners<Action<FinishState>> _raceFinishedEvent;
    private Listeners<EndMarkerCrossedDelegate> _endMarkerCrossedEvent;
    private Listeners<Action<RaceModeAction>> _actionEvent;

    /// <summary>The display of the race shows, or with false hides.</summary>
    public event Action<bool> EnableUI { add => _enableUI.Add(value); remove => _enableUI.Remove(value); }

    /// <summary>The cars may go.</summary>
    public event Action RaceStartedEvent { add => _raceStartedEvent.Add(value); remove => _raceStartedEvent.Remove(value); }
    public event Action RaceReplayStartedEvent { add => _raceReplayStartedEvent.Add(value); remove => _raceReplayStartedEvent.Remove(value); }

    /// <summary>The flight over the grid begins, or with false is over.</summary>
    public event Action<bool> CinematicStartedEvent { add => _cinematicStartedEvent.Add(value); remove => _cinematicStartedEvent.Remove(value); }
    public event Action<FinishState> RaceFinishedEvent { add => _raceFinishedEvent.Add(value); remove => _raceFinishedEvent.Remove(value); }

    /// <summary>A replay begins, or with false is over.</summary>
    public event Action<bool> ReplayStartedEvent { add => _replayStartedEvent.Add(value); remove => _replayStartedEvent.Remove(value); }

    /// <summary>Everyone goes back to the grid.</summary>
    public event Action RestartRaceEvent { add => _restartRaceEvent.Add(value); remove => _restartRaceEvent.Remove(value); }
    public event Action RetryErrorEvent { add => _retryErrorEvent.Add(value); remove => _retryErrorEvent.Remove(value); }
    public event EndMarkerCrossedDelegate EndMarkerCrossedEvent { add => _endMarkerCrossedEvent.Add(value); remove => _endMarkerCrossedEvent.Remove(value); }

    /// <summary>All cars are there.</summary>
    public event Action RacersGeneratedEvent { add => _racersGeneratedEvent.Add(value); remove => _racersGeneratedEvent.Remove(value); }

    /// <summary>The player chose what comes after this race.</summary>
    public event Action<RaceModeAction> ActionEvent { add => _actionEvent.Add(value); remove => _actionEvent.Remove(value); }

    /// <summary>All cars stand on the grid.</summary>
    public event Action VehiclePlacedEvent { add => _vehiclePlacedEvent.Add(value); remove => _vehiclePlacedEvent.Remove(value); }

    /// <summary>The race waits for other machines, or with false no longer. Only races over the network tell it.</summary>
    public virtual event Action<bool> WaitingForSyncEvent
    {
        add { }
        remove { }
    }

    private void ClearListeners()
    {
        (_enableUI, _cinematicStartedEvent, _replayStartedEvent, _raceFinishedEvent, _endMarkerCrossedEvent) = (default, default, default, default, default);
        (_raceStartedEvent, _raceReplayStartedEvent, _restartRaceEvent, _retryErrorEvent) = (default, default, default, default);
    }
}
