namespace Zorvik.Vehicle;

/// <summary>Events of a vehicle. Most events from worker threads are queued and then raised on the main thread.</summary>
public abstract partial class Dynamics
{
    private const int CheckpointCrossedEventArgsStackSize = 10;

    private readonly EventQueue<EventType> _eventTypes = new();
    private readonly EventQueue<EventType> _replayEventTypes = new();
    private readonly EventQueue<BaseEventArgs> _fxEventArgs = new();
    private readonly EventQueue<CheckpointCrossedEventArgs> _checkpointCrossedEventArgs = new();
    private readonly Stack<CheckpointCrossedEventArgs> _checkpointCrossedEventArgsStack = new();

    // Created once, so that posting them doesn't allocate.
    private readonly Action _raiseEvents;
    private readonly Action _raiseReplayEvents;
    private readonly Action _raiseFxEvents;

    private Listeners<DynamicsEventHandler> _eventHandler;
    private Listeners<DynamicsEventHandler> _replayEventHandler;
    private Listeners<EventHandler<BaseEventArgs>> _fxEventHandler;
    private Listeners<EventHandler<CheckpointCrossedEventArgs>> _checkpointCrossedEventHandler;

    protected Dynamics()
    {
        _raiseEvents = RaiseEvents;
        _raiseReplayEvents = RaiseReplayEvents;
        _raiseFxEvents = RaiseFxEvents;
        _simulationUpdateCallback = RunQueuedUpdate;
    }

    public event DynamicsEventHandler EventHandler
    {
        add => _eventHandler.Add(value);
        remove => _eventHandler.Remove(value);
    }

    public event DynamicsEventHandler ReplayEventHandler
    {
        add => _replayEventHandler.Add(value);
        remove => _replayEventHandler.Remove(value);
    }

    public event EventHandler<BaseEventArgs> FxEventHandler
    {
        add => _fxEventHandler.Add(value);
        remove => _fxEventHandler.Remove(value);
    }

    public event EventHandler<CheckpointCrossedEventArgs> CheckpointCrossedEventHandler
    {
        add => _checkpointCrossedEventHandler.Add(value);
        remove => _checkpointCrossedEventHandler.Remove(value);
    }

    public bool HasToRaiseFxEvent => _fxEventHandler.All is not null && !HasDataExtracted;

    /// <summary>Raises an event. While the vehicle's performance is being measured, only <see cref="EventType.Update"/> is raised.</summary>
    public bool TryRaiseEvent(EventType eventType, bool isEventRaisedOnMainThread)
    {
        if (eventType != EventType.Update && HasDataExtracted)
            return false;
        if (isEventRaisedOnMainThread && !Common.IsOnMainThread())
            _eventTypes.Add(eventType, _raiseEvents);
        else if (_eventHandler.All is not null)
            Raise(_eventHandler.All, eventType, nameof(RaiseEvents));
        return true;
    }

    public bool TryRaiseReplayEvent(EventType eventType, bool isEventRaisedOnMainThread)
    {
        if (!AreReplayEventsRaised)
            return false;
        if (isEventRaisedOnMainThread && !Common.IsOnMainThread())
            _replayEventTypes.Add(eventType, _raiseReplayEvents);
        else if (_replayEventHandler.All is not null)
            Raise(_replayEventHandler.All, eventType, nameof(RaiseReplayEvents));
        return true;
    }

    /// <summary>Raises an event. If the same data object is already queued, the event is raised only once, with the latest values.</summary>
    public bool TryRaiseFxEvent(BaseEventArgs eventArgs, bool isEventRaisedOnMainThread)
    {
        if (!AreFxEventsRaised || HasDataExtracted)
            return false;
        if (isEventRaisedOnMainThread && !Common.IsOnMainThread())
            _fxEventArgs.AddOnce(eventArgs, _raiseFxEvents);
        else if (_fxEventHandler.All is not null)
            Raise(_fxEventHandler.All, eventArgs, nameof(RaiseFxEvents));
        return true;
    }

    /// <summary>Queues the event until the vehicle's next frame.</summary>
    /// <param name="isNextCheckpoint">Whether the vehicle had to cross this checkpoint next. Only these crossings are recorded.</param>
    /// <param name="distance">On the racing line, in metres.</param>
    /// <param name="elapsedTime">Seconds since the crossing.</param>
    public void RaiseCheckpointCrossedEvent(
        bool isNextCheckpoint,
        float distance,
        int raceLapCount,
        int raceLapIndex,
        int checkpointIndex,
        float elapsedTime,
        bool isLapFinished,
        bool isRaceFinished,
        int nextCheckpointIndex,
        bool willStartNewLap,
        bool willFinishRace,
        int farthestCheckpointCrossedIndex
    )
    {
        if (isNextCheckpoint && ReplayWriter is { IsWriting: true, IsRewinding: false } writer)
            writer.TryAddCheckpoint(checkpointIndex, distance);
        CheckpointCrossedEventArgs? eventArgs;
        lock (_checkpointCrossedEventArgsStack)
            if (!_checkpointCrossedEventArgsStack.TryPop(out eventArgs))
                eventArgs = new CheckpointCrossedEventArgs();
        eventArgs.Time = FrameCount * DynamicsManager.Instance.FixedDeltaTime - elapsedTime;
        eventArgs.RaceLapCount = raceLapCount;
        eventArgs.RaceLapIndex = raceLapIndex;
        eventArgs.CheckpointIndex = checkpointIndex;
        eventArgs.IsLapFinished = isLapFinished;
        eventArgs.IsRaceFinished = isRaceFinished;
        eventArgs.NextCheckpointIndex = nextCheckpointIndex;
        eventArgs.WillStartNewLap = willStartNewLap;
        eventArgs.WillFinishRace = willFinishRace;
        eventArgs.FarthestCheckpointCrossedIndex = farthestCheckpointCrossedIndex;
        _checkpointCrossedEventArgs.Add(eventArgs, deliver: null);
    }

    public void RaiseEvents()
    {
        List<EventType> items = _eventTypes.TakeAll();
        foreach (EventType eventType in items)
            if (_eventHandler.All is not null)
                Raise(_eventHandler.All, eventType, nameof(RaiseEvents));
        _eventTypes.Recycle(items);
    }

    public void RaiseReplayEvents()
    {
        List<EventType> items = _replayEventTypes.TakeAll();
        foreach (EventType eventType in items)
            if (_replayEventHandler.All is not null)
                Raise(_replayEventHandler.All, eventType, nameof(RaiseReplayEvents));
        _replayEventTypes.Recycle(items);
    }

    public void RaiseFxEvents()
    {
        List<BaseEventArgs> items = _fxEventArgs.TakeAll();
        foreach (BaseEventArgs eventArgs in items)
            if (_fxEventHandler.All is not null)
                Raise(_fxEventHandler.All, eventArgs, nameof(RaiseFxEvents));
        _fxEventArgs.Recycle(items);
    }

    public void RaiseCheckpointCrossedEvents()
    {
        if (_checkpointCrossedEventArgs.IsEmpty)
            return;
        List<CheckpointCrossedEventArgs> items = _checkpointCrossedEventArgs.TakeAll();
        foreach (CheckpointCrossedEventArgs eventArgs in items)
        {
            if (_checkpointCrossedEventHandler.All is not null)
                Raise(_checkpointCrossedEventHandler.All, eventArgs, nameof(RaiseCheckpointCrossedEvents));
            lock (_checkpointCrossedEventArgsStack)
                _checkpointCrossedEventArgsStack.Push(eventArgs);
        }
        _checkpointCrossedEventArgs.Recycle(items);
    }

    private void FillCheckpointCrossedEventArgsStack()
    {
        _checkpointCrossedEventArgsStack.Clear();
        for (int i = 0; i < CheckpointCrossedEventArgsStackSize; i++)
            _checkpointCrossedEventArgsStack.Push(new CheckpointCrossedEventArgs());
    }

    private void DropCheckpointCrossedEvents()
    {
        List<CheckpointCrossedEventArgs> items = _checkpointCrossedEventArgs.TakeAll();
        lock (_checkpointCrossedEventArgsStack)
            foreach (CheckpointCrossedEventArgs eventArgs in items)
                _checkpointCrossedEventArgsStack.Push(eventArgs);
        _checkpointCrossedEventArgs.Recycle(items);
    }

    private void DestroyEvents()
    {
        _eventTypes.Clear();
        _replayEventTypes.Clear();
        foreach (BaseEventArgs eventArgs in _fxEventArgs.TakeAll())
            eventArgs.Destroy();
        _checkpointCrossedEventArgs.Clear();
        lock (_checkpointCrossedEventArgsStack)
            _checkpointCrossedEventArgsStack.Clear();
        _eventHandler = default;
        _replayEventHandler = default;
        _fxEventHandler = default;
        _checkpointCrossedEventHandler = default;
    }

    // Calls the listeners. An exception in one listener is logged and doesn't stop the others.

    private void Raise(DynamicsEventHandler handler, EventType eventType, string channel)
    {
        foreach (DynamicsEventHandler listener in Delegate.EnumerateInvocationList(handler))
        {
            try
            {
                listener(this, eventType);
            }
            catch (Exception error)
            {
                Warn(channel, error);
            }
        }
    }

    private void Raise<T>(EventHandler<T> handler, T eventArgs, string channel)
    {
        foreach (EventHandler<T> listener in Delegate.EnumerateInvocationList(handler))
        {
            try
            {
                listener(this, eventArgs);
            }
            catch (Exception error)
            {
                Warn(channel, error);
            }
        }
    }

    private void Warn(string channel, Exception error) =>
        Log.Warning($"{(this == null ? "" : Name)} - {channel} exception: {error.Message}", error);
}
