namespace Map;

/// <summary>The world map of the framework's earlier game, where events stand.</summary>
public sealed class Map : IGameMode;
