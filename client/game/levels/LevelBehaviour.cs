/// <summary>Attached to a level's root, before all other components. Deactivates the level until it is complete.</summary>
public sealed class LevelBehaviour : Component
{
    private static LevelBehaviour? _currentLevel;

    /// <summary>The most recently created level.</summary>
    public static LevelBehaviour? CurrentLevel => _currentLevel.Alive;

    /// <summary>Sets the current level. Managers that exist once per level are created as its children.</summary>
    public static void SetCurrentLevel(LevelBehaviour? level)
    {
        _currentLevel = level;
        SingletonAutoCreatableForLevel.CurrentLevel = level is null ? null : level.SceneObject;
    }

    protected override void OnWake()
    {
        SetCurrentLevel(this);
        SceneObject.SendMessageRecursive("OnLevelPreLoad", bIncludeInactive: true);
        if (LevelManager.Instance.GetLevel(Name) is not { } level || level.RootSceneObject != null)
            return;
        SceneObject.SetActive(false);
        level._SetRootSceneObject(SceneObject);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(_currentLevel, this))
            SetCurrentLevel(null);
    }
}
