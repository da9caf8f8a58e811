using Vehicle;

/// <summary>Somebody has chosen a part for a car.</summary>
public sealed class PartChosenEvent : EngineEvent<PartDescription>;

/// <summary>Somebody has chosen a paint for a car.</summary>
public sealed class PaintChosenEvent : EngineEvent<PaintDescription>;
