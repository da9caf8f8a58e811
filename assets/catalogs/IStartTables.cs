namespace Zorvik.Assets.Catalogs;

/// <summary>An area's small tables. The game finds them by type in the start level's database.</summary>
internal interface IStartTables
{
    /// <summary>The tables, each with a unique name. The getter is called only once.</summary>
    static abstract DataAsset[] Tables { get; }
}
