namespace Zorvik.Catalogs;

public interface ITrack
{
    string Name { get; }

    /// <summary>The scene that holds the track.</summary>
    string LevelName { get; }
    RoadType RoadType { get; }
}
