public enum LevelStatus
{
    NotLoaded = 0,
    Loaded = 1,
    Loading = 2,
    Unloading = 3,
    LoadingFailed = 4,
}

/// <summary>A scene that is loaded beside the others, with all its content below one root. Places on the world map are others.</summary>
public sealed class Level(string name)
{
    private LevelStatus _status;
    private SceneObject? _rootSceneObject;

    public string Name => name;
    public LevelStatus Status => _status;

    /// <summary>Asleep until whoever asked for the level switches it on.</summary>
    public SceneObject? RootSceneObject => _rootSceneObject;

    /// <summary>Holds the content bundle that the level came from.</summary>
    public IAsyncRef? AsyncRef { get; set; }

    public void _SetRootSceneObject(SceneObject? root) => _rootSceneObject = root;

    public void _SetStatus(LevelStatus status)
    {
        if (_status == status) return;
        _status = status;
        LevelManager.Instance._LevelStatusChanged(this);
    }
}
