using Vehicle;

/// <summary>Raised when a car was selected.</summary>
public sealed class ModelPickedEvent : EngineEvent<ModelDescription>;
