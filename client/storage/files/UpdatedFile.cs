namespace Network;

/// <summary>A game-data file that has changed on the server, or is gone from it.</summary>
public readonly record struct UpdatedFile(string Name, int UniqueId, IFileCategory Category, bool Deleted);
