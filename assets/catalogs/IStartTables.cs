namespace Zorvik.Assets.Catalogs;

/// <summary>An area's small tables. The game finds them by type in the start level's database.</summary>
internal interface IStartTables
{
    /// <summary>Read only once. Each table needs a unique name.</summary>
    static abstract DataAsset[] Tables { get; }
}
