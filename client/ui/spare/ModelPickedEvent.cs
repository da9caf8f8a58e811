using Vehicle;

/// <summary>Somebody has picked a car.</summary>
public sealed class ModelPickedEvent : EngineEvent<ModelDescription>;
