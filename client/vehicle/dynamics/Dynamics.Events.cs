namespace Zorvik.Vehicle;

/// <summary>How a vehicle tells the game what happens to it. Steps may run on workers; listeners hear on the main thread.</summary>
public abstract partial class Dynamics
{
    private DynamicsEventHandler? _eventHandler;

    public event DynamicsEventHandler EventHandler
    {
        add => _eventHandler = (DynamicsEventHandler?)Delegate.Remove(_eventHandler, value) + value;
        remove => _eventHandler -= value;
    }

    public bool TryRaiseEvent(EventType eventType, bool isEventRaisedOnMainThread) => false;
    public bool TryRaiseReplayEvent(EventType eventType, bool isEventRaisedOnMainThread) => false;
    public bool TryRaiseFxEvent(BaseEventArgs eventArgs, bool isEventRaisedOnMainThread) => false;
}
