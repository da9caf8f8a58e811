using Database;

namespace Zorvik.Assets.Catalogs;

/// <summary>An area's catalog: empty in the start level, filled from the database that ships with the game.</summary>
internal interface IStartCatalog
{
    /// <summary>Read once.</summary>
    static abstract ICatalog Catalog { get; }

    static abstract IDatabaseData BuildData();
}
