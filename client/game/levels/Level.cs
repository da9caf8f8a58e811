public enum LevelStatus
{
    NotLoaded = 0,
    Loaded = 1,
    Loading = 2,
    Unloading = 3,
    LoadingFailed = 4,
}

/// <summary>A scene that is loaded in addition to others. All its content is below one root.</summary>
public sealed class Level(string name)
{
    private LevelStatus _status;
    private SceneObject? _rootSceneObject;

    public string Name => name;
    public LevelStatus Status => _status;

    /// <summary>The level's root. It stays inactive until the caller that loaded the level activates it.</summary>
    public SceneObject? RootSceneObject => _rootSceneObject;

    /// <summary>The content bundle that the level was loaded from.</summary>
    public IAsyncRef? AsyncRef { get; set; }

    public void _SetRootSceneObject(SceneObject? root) => _rootSceneObject = root;

    public void _SetStatus(LevelStatus status)
    {
        if (_status == status)
            return;
        _status = status;
        LevelManager.Instance._LevelStatusChanged(this);
    }
}
