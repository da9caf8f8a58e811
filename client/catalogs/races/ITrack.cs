namespace Zorvik.Catalogs;

public interface ITrack
{
    string Name { get; }

    /// <summary>The scene that contains the track.</summary>
    string LevelName { get; }
    RoadType RoadType { get; }
}
