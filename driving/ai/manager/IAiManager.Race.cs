/*
 * Turns numbered race events into calls on the drivers and the director; where an event goes to
 * both, the drivers come first. Initialisation rebuilds the driver list that the other handlers
 * loop over, so events raised before it reach no driver. Placement of the cars may come before or
 * after initialisation, and two fields remember an early one so that it can be repeated once the
 * drivers exist.
 */
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Passes the events of a race to its drivers.</summary>
public abstract partial class IAiManager
{
    /// <summary>
    /// RaiseEvent casts a plain integer to this type, so changing a value breaks callers that pass
    /// the number. Numbers not listed here match no case and reach no handler.
    /// </summary>
    public enum EventType
    {
        RaceInit = 0,
        RaceStopped = 1,
        RaceRetryIntent = 5,
        RaceRetried = 6,
        VehiclesPlaced = 10,
        RaceBegin = 20,
        RollingStartBegin = 30,
        RollingStartEnd = 31,
    }

    /// <summary>
    /// Whether the cars were placed before the race was initialised. In this case, the drivers are informed during the initialisation. True by
    /// default, because cars may be placed before this manager exists.
    /// </summary>
    private bool _wasVehiclePlaced = true;
    private object? _vehiclePlacementData;
    private bool _isRaceInitialized;

    public virtual void RaiseEvent(int eventType, object? data)
    {
        // The handlers change drivers that worker threads may still be updating, so the running
        // loop has to finish first. Does nothing without a loops manager.
        ForceCompleteLastFixedUpdateLoop();
        switch ((EventType)eventType)
        {
            case EventType.RaceInit:
                OnRaceInitialization(data);
                break;
            case EventType.RaceStopped:
                OnRaceStopped(data);
                break;
            case EventType.RaceRetryIntent:
                OnRaceRetryIntent(data);
                break;
            case EventType.RaceRetried:
                OnRaceRetry(data);
                break;
            case EventType.VehiclesPlaced:
                OnVehiclesPlaced(data);
                break;
            case EventType.RaceBegin:
                OnRaceBegin(data);
                break;
            case EventType.RollingStartBegin:
                OnRollingStartBegin(data);
                break;
            case EventType.RollingStartEnd:
                OnRollingStartEnd(data);
                break;
        }
    }

    protected virtual void OnRaceInitialization(object? data)
    {
        _aiBehaviours.Clear();
        FetchAiBehaviours(_aiBehaviours);
        // Has to be set before the placement is repeated below, or OnVehiclesPlaced would store it
        // as an early one again.
        _isRaceInitialized = true;
        for (int i = _aiBehaviours.Count - 1; i >= 0; i--)
            _aiBehaviours[i].OnRaceInitialization(data);
        _aiDirector.OnRaceInitialization(data);
        if (_wasVehiclePlaced)
            OnVehiclesPlaced(_vehiclePlacementData);
        // Comes after the drivers' own initialisation, because only avoidance systems that exist
        // by now are given the container of predictions.
        InitializeDataExtrapolationManager();
        if (DebugAI && GetFirstPlayerAiBehaviour() is { } player)
            AiDebugSettings.Instance.DisplayAiDebug(player);
    }

    protected virtual void OnVehiclesPlaced(object? data)
    {
        // If the cars are placed first, this becomes true, the data is kept and the loop finds no
        // drivers. Initialisation then calls this method again with that data, which sets the flag
        // to false and drops the data.
        _wasVehiclePlaced = !_isRaceInitialized;
        _vehiclePlacementData = _wasVehiclePlaced ? data : null;
        for (int i = _aiBehaviours.Count - 1; i >= 0; i--)
            _aiBehaviours[i].OnVehiclePlaced();
    }

    protected virtual void OnRollingStartBegin(object? data)
    {
        for (int i = _aiBehaviours.Count - 1; i >= 0; i--)
            _aiBehaviours[i].OnRollingStartBegin();
        _aiDirector.OnRollingStartBegin(data);
    }

    protected virtual void OnRollingStartEnd(object? data)
    {
        for (int i = _aiBehaviours.Count - 1; i >= 0; i--)
            _aiBehaviours[i].OnRollingStartEnd();
        _aiDirector.OnRollingStartEnd(data);
    }

    protected virtual void OnRaceBegin(object? data)
    {
        for (int i = _aiBehaviours.Count - 1; i >= 0; i--)
            _aiBehaviours[i].BeginRace();
        _aiDirector.OnRaceBegin(data);
    }

    /// <summary>Called before the cars go back to the grid.</summary>
    protected virtual void OnRaceRetryIntent(object? data) => _wasRaceRetried = UseLoopsManager;

    protected virtual void OnRaceRetry(object? data)
    {
        foreach (IStatesAiBehaviour behaviour in _aiBehaviours)
            behaviour.OnRetry();
        // Also lets the directives receive updates again after a stop.
        _aiDirector.OnRaceRetry(data);
    }

    /// <summary>
    /// The drivers stay in the list, so a retry can reuse them without a new initialisation.
    /// </summary>
    protected virtual void OnRaceStopped(object? data)
    {
        if (DebugAI)
            AiDebugSettings.Instance.HideAiDebug();
        for (int i = _aiBehaviours.Count - 1; i >= 0; i--)
            _aiBehaviours[i].OnRaceStopped(data);
        _aiDirector.OnRaceStopped(data);
    }
}
