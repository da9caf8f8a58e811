namespace Zorvik.Vehicle;

/// <summary>What a vehicle's event tells to sound, effects and display. Events of anything else have one in `core`.</summary>
public class BaseEventArgs(EventType type) : BaseEventArgs<EventType>(type);

/// <summary>The sender is always the vehicle.</summary>
public delegate void DynamicsEventHandler(object sender, EventType eventType);
