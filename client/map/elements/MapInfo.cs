namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Something that can be chosen on the world map.</summary>
/// <param name="UniqueID">Of the thing in the catalog.</param>
public sealed record MapInfo(int UniqueID, bool IsLocked);
