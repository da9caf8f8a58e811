namespace Zorvik.Vehicle;

/// <summary>Data of a vehicle's event, for sound, effects and display. Events of other objects use the class in `core`.</summary>
public class BaseEventArgs(EventType type) : BaseEventArgs<EventType>(type);

/// <param name="sender">Always the vehicle.</param>
public delegate void DynamicsEventHandler(object sender, EventType eventType);
