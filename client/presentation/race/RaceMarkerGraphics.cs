/// <summary>Models of the race markers for one type of road.</summary>
public sealed class RaceMarkerGraphics : DataAsset
{
    [Authored]
    internal SceneObject? _raceStartTemplate;

    [Authored]
    internal SceneObject? _raceCheckpointTemplate;

    [Authored]
    internal SceneObject? _raceEndTemplate;

    public SceneObject? RaceStartTemplate => _raceStartTemplate;
    public SceneObject? RaceCheckpointTemplate => _raceCheckpointTemplate;
    public SceneObject? RaceEndTemplate => _raceEndTemplate;

    /// <summary>Returns the model for a type of marker, or null for other types.</summary>
    public SceneObject? GetTemplate(Type type) =>
        type == typeof(RaceStart) ? _raceStartTemplate
        : type == typeof(RaceCheckpoint) ? _raceCheckpointTemplate
        : type == typeof(RaceEnd) ? _raceEndTemplate
        : null;
}
