namespace Zorvik.Vehicle;

/// <summary>Events of the vehicle and of the analyser. No lock is held while listeners are called.</summary>
public sealed partial class RacingLineAnalyzer
{
    /// <summary>Maximum distance that a vehicle covers between two updates, in metres.</summary>
    private const float MaxStepLength = 500f;
    private const float MaxReplayStepLength = 20f;

    private readonly EventQueue<EventType> _eventTypes = new();
    private readonly EventQueue<BlockCrossedEventArgs> _blockCrossedEventArgsList = new();
    private readonly BlockCrossedEventArgs _blockCrossedEventArgs = new();

    // Created once, so that posting them doesn't allocate.
    private readonly Action _raiseEvents;
    private readonly Action _raiseBlockCrossedEvents;

    private Listeners<RacingLineEventHandler> _eventHandler;
    private Listeners<EventHandler<BlockCrossedEventArgs>> _blockCrossedEventHandler;

    /// <summary>
    /// Raised when the vehicle starts or stops driving the wrong way, switches between the main path and another path, or leaves the road or returns
    /// to it.
    /// </summary>
    public event RacingLineEventHandler EventHandler
    {
        add => _eventHandler.Add(value);
        remove => _eventHandler.Remove(value);
    }

    /// <summary>Raised when the vehicle has entered another block or was placed on the line. Listeners must copy the event data to keep it.</summary>
    public event EventHandler<BlockCrossedEventArgs> BlockCrossedEventHandler
    {
        add => _blockCrossedEventHandler.Add(value);
        remove => _blockCrossedEventHandler.Remove(value);
    }

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        switch (eventType)
        {
            case EventType.ValidSimulationUpdate:
                UpdateWithVehicle(_stayOnMainItemSeries, MaxStepLength);
                break;
            case EventType.MotionInitialized:
                TryInitialize(isOnWrongWay: false, widthLimit: true, restart: false, initializeRaceData: true, racingLineAnalyzer: null);
                break;
            case EventType.Restart or EventType.ReplayRestart:
                TryInitialize(isOnWrongWay: false, widthLimit: true, restart: true, initializeRaceData: true, racingLineAnalyzer: null);
                break;
            case EventType.BackOnTrack:
                TryInitialize(isOnWrongWay: false, widthLimit: true, restart: false, initializeRaceData: false, racingLineAnalyzer: null);
                break;
            case EventType.StartRewinding when !_noWrongWay:
                RaiseEvent(EventType.StopWrongWay);
                break;
            case EventType.StopRewinding when !_noWrongWay:
                RaiseEvent(_isOnWrongWay ? EventType.StartWrongWay : EventType.StopWrongWay);
                break;
        }
    }

    /// <summary>Updates the position of a ghost while its recording is played. Does nothing while the player's car is replayed too.</summary>
    private void HandleDynamicsReplayEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.ReplayMotionRead && DynamicsManager.Instance.HeroDynamics is null or { IsReadingReplay: false })
            UpdateWithVehicle(stayOnItemSeries: false, MaxReplayStepLength);
    }

    private void UpdateWithVehicle(bool stayOnItemSeries, float maxLength)
    {
        if (_dynamics is not { } dynamics)
            return;
        try
        {
            TryUpdate(dynamics.Position, stayOnItemSeries, isGoingBackInTime: false, maxLength);
        }
        catch (Exception error)
        {
            Log.Warning($"RacingLineAnalyzer.HandleDynamicsEvent exception: {error}");
        }
    }

    private void RaiseEvent(EventType eventType)
    {
        if (MainThread.IsCurrent)
            InvokeHandlers(eventType);
        else if (_eventHandler.All is not null)
            _eventTypes.Add(eventType, _raiseEvents);
    }

    private void RaiseBlockCrossedEvent(int previousBlockIndex, int blockIndex)
    {
        _blockCrossedEventArgs.PreviousBlockIndex = previousBlockIndex;
        _blockCrossedEventArgs.BlockIndex = blockIndex;
        if (MainThread.IsCurrent)
            InvokeHandlers(_blockCrossedEventArgs);
        else if (_blockCrossedEventHandler.All is not null)
            _blockCrossedEventArgsList.AddOnce(_blockCrossedEventArgs, _raiseBlockCrossedEvents);
    }

    private void RaiseEvents()
    {
        List<EventType> eventTypes = _eventTypes.TakeAll();
        foreach (EventType eventType in eventTypes)
            InvokeHandlers(eventType);
        _eventTypes.Recycle(eventTypes);
    }

    private void RaiseBlockCrossedEvents()
    {
        List<BlockCrossedEventArgs> list = _blockCrossedEventArgsList.TakeAll();
        foreach (BlockCrossedEventArgs eventArgs in list)
            InvokeHandlers(eventArgs);
        _blockCrossedEventArgsList.Recycle(list);
    }

    private void InvokeHandlers(EventType eventType)
    {
        try
        {
            _eventHandler.All?.Invoke(this, eventType);
        }
        catch (Exception error)
        {
            Warn(error);
        }
    }

    private void InvokeHandlers(BlockCrossedEventArgs eventArgs)
    {
        try
        {
            _blockCrossedEventHandler.All?.Invoke(this, eventArgs);
        }
        catch (Exception error)
        {
            Warn(error);
        }
    }

    private void Warn(Exception error) => Log.Warning($"{(_dynamics == null ? "" : _dynamics.Name)} - RaiseEvents exception: {error}");

    /// <summary>Removes all listeners and queued events. Actions that were already posted have no effect.</summary>
    private void DestroyEvents()
    {
        _eventHandler = default;
        _blockCrossedEventHandler = default;
        _eventTypes.Clear();
        _blockCrossedEventArgsList.Clear();
    }
}
