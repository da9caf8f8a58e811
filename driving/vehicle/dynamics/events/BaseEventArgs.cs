namespace Zorvik.Vehicle;

/// <summary>Data of a vehicle's event, for sound, effects and display.</summary>
public class BaseEventArgs(EventType type) : BaseEventArgs<EventType>(type);

/// <param name="sender">Always the vehicle.</param>
public delegate void DynamicsEventHandler(object sender, EventType eventType);
