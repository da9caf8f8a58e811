namespace Zorvik.Catalogs;

public interface ITrack
{
    string Name { get; }

    /// <summary>The scene that holds it.</summary>
    string LevelName { get; }
    RoadType RoadType { get; }
}
