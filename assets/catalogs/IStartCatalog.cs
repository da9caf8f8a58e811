using Database;

namespace Zorvik.Assets.Catalogs;

/// <summary>The catalog of one area of the game, such as the world map. It starts empty, and the game fills it from its database.</summary>
internal interface IStartCatalog
{
    /// <summary>The empty catalog. The getter is called only once.</summary>
    static abstract ICatalog Catalog { get; }

    static abstract IDatabaseData BuildData();
}
