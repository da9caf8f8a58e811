using Vehicle;

/// <summary>Raised when a part has been selected for a car.</summary>
public sealed class PartChosenEvent : EngineEvent<PartDescription>;

/// <summary>Raised when a paint has been selected for a car.</summary>
public sealed class PaintChosenEvent : EngineEvent<PaintDescription>;
