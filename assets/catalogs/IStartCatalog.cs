using Database;

namespace Zorvik.Assets.Catalogs;

/// <summary>
/// The catalog of one area of the game, such as the world map. It is empty in the start level and filled from the database that is part of the game.
/// </summary>
internal interface IStartCatalog
{
    /// <summary>The empty catalog. The getter is called only once.</summary>
    static abstract ICatalog Catalog { get; }

    static abstract IDatabaseData BuildData();
}
