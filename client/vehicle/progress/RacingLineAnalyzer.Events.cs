/*
 * Steps the analyser when its vehicle reports an update, places it anew at starts, restarts and
 * returns to the track, and hands the resulting events to listeners. Vehicle events enter through
 * the two Handle methods, which lead to TryUpdate or TryInitialize; placing the vehicle then comes
 * back here through RaiseEvent and RaiseBlockCrossedEvent. On the main thread listeners are called
 * at once, while from other threads the event waits in a queue until a posted action hands it out.
 * Exceptions from a step or from a listener end in the log.
 */
namespace Zorvik.Vehicle;

/// <summary>What the analyser hears from its vehicle, and what it tells. Listeners are called with no lock held.</summary>
public sealed partial class RacingLineAnalyzer
{
    /// <summary>How far a vehicle can come between two updates, in metres.</summary>
    private const float MaxStepLength = 500f;
    /// <summary>
    /// Tighter than the limit for simulated driving; only steps read from a replay use it.
    /// </summary>
    private const float MaxReplayStepLength = 20f;

    /// <summary>
    /// Events raised off the main thread wait here until _raiseEvents takes them.
    /// </summary>
    private readonly EventQueue<EventType> _eventTypes = new();
    private readonly EventQueue<BlockCrossedEventArgs> _blockCrossedEventArgsList = new();
    private readonly BlockCrossedEventArgs _blockCrossedEventArgs = new();

    // Made once, so that posting them makes no garbage.
    private readonly Action _raiseEvents, _raiseBlockCrossedEvents;

    /// <summary>
    /// Structs that Add and Remove change in place: if these fields were readonly, the calls would
    /// work on copies.
    /// </summary>
    private Listeners<RacingLineEventHandler> _eventHandler;
    private Listeners<EventHandler<BlockCrossedEventArgs>> _blockCrossedEventHandler;

    /// <summary>Wrong way, main way and width limit.</summary>
    public event RacingLineEventHandler EventHandler { add => _eventHandler.Add(value); remove => _eventHandler.Remove(value); }

    /// <summary>The data is filled again for the next crossing: copy what you keep.</summary>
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
                // The race goes on: with both flags false, TryInitialize keeps the race's count
                // and adds the leap from the old place, provided there is checkpoint data and the
                // vehicle was on the line before.
                TryInitialize(isOnWrongWay: false, widthLimit: true, restart: false, initializeRaceData: false, racingLineAnalyzer: null);
                break;
            // Only listeners are told; _isOnWrongWay stays untouched, so StopRewinding can report
            // the state that holds after the rewind.
            case EventType.StartRewinding when !_noWrongWay:
                RaiseEvent(EventType.StopWrongWay);
                break;
            case EventType.StopRewinding when !_noWrongWay:
                RaiseEvent(_isOnWrongWay ? EventType.StartWrongWay : EventType.StopWrongWay);
                break;
        }
    }

    /// <summary>Listens to the replay of ghosts beside the player's car, but not while that one follows a replay itself.</summary>
    private void HandleDynamicsReplayEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.ReplayMotionRead && DynamicsManager.Instance.HeroDynamics is null or { IsReadingReplay: false })
            UpdateWithVehicle(stayOnItemSeries: false, MaxReplayStepLength);
    }

    private void UpdateWithVehicle(bool stayOnItemSeries, float maxLength)
    {
        // Destroy sets the field to null, so the step works on a local reference.
        if (_dynamics is not { } dynamics) return;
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
        // On the main thread listeners have run before this returns. Elsewhere the event is
        // queued, or dropped when nobody listens at that moment.
        if (MainThread.IsCurrent) InvokeHandlers(eventType);
        else if (_eventHandler.All is not null) _eventTypes.Add(eventType, _raiseEvents);
    }

    /// <summary>
    /// The same object is refilled for each crossing, so a listener that runs later reads what was
    /// written last. TryInitialize passes the same index twice: a vehicle placed on block 7 is
    /// reported as going from 7 to 7.
    /// </summary>
    private void RaiseBlockCrossedEvent(int previousBlockIndex, int blockIndex)
    {
        _blockCrossedEventArgs.PreviousBlockIndex = previousBlockIndex;
        _blockCrossedEventArgs.BlockIndex = blockIndex;
        if (MainThread.IsCurrent) InvokeHandlers(_blockCrossedEventArgs);
        else if (_blockCrossedEventHandler.All is not null)
            _blockCrossedEventArgsList.AddOnce(_blockCrossedEventArgs, _raiseBlockCrossedEvents);
    }

    private void RaiseEvents()
    {
        // The list is ours only until Recycle. InvokeHandlers catches what listeners throw, so one
        // failure neither stops the remaining events nor keeps the list from going back.
        List<EventType> eventTypes = _eventTypes.TakeAll();
        foreach (EventType eventType in eventTypes) InvokeHandlers(eventType);
        _eventTypes.Recycle(eventTypes);
    }

    private void RaiseBlockCrossedEvents()
    {
        List<BlockCrossedEventArgs> list = _blockCrossedEventArgsList.TakeAll();
        foreach (BlockCrossedEventArgs eventArgs in list) InvokeHandlers(eventArgs);
        _blockCrossedEventArgsList.Recycle(list);
    }

    private void InvokeHandlers(EventType eventType)
    {
        // A listener that throws ends the delegate's call, so those behind it miss this event, but
        // the caller carries on.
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

    /// <summary>Forgets all events. What is posted already finds nothing to tell.</summary>
    private void DestroyEvents()
    {
        _eventHandler = default;
        _blockCrossedEventHandler = default;
        _eventTypes.Clear();
        _blockCrossedEventArgsList.Clear();
    }
}
