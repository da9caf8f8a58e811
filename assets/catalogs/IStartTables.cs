namespace Zorvik.Assets.Catalogs;

/// <summary>The small tables of one area of the game, such as the world map. The game finds them by type in the start level's database.</summary>
internal interface IStartTables
{
    /// <summary>The tables, each with a unique name. The getter is called only once.</summary>
    static abstract DataAsset[] Tables { get; }
}
