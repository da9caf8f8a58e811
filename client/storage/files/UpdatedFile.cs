namespace Network;

/// <summary>A game-data file that was changed or deleted on the server.</summary>
public readonly record struct UpdatedFile(string Name, int UniqueId, IFileCategory Category, bool Deleted);
