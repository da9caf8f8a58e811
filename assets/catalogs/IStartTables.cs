namespace Zorvik.Assets.Catalogs;

/// <summary>An area's small tables, which the game finds in the start level's database by their kind.</summary>
internal interface IStartTables
{
    /// <summary>Read once. Each has a name of its own.</summary>
    static abstract DataAsset[] Tables { get; }
}
