using System.Collections;

/// <summary>Waits for all content bundles that an object or its children refer to.</summary>
public class LoadResourceOperation : IAsyncOperation
{
    private readonly SceneObject? _sceneObject;

    public LoadResourceOperation(SceneObject? sceneObject)
    {
        _sceneObject = sceneObject;
        ShowProgression = true;
    }

    public override string FormatName => "MENU_LOADINGRESOURCES";

    /// <summary>The object to wait for, or null for none. Read when the wait begins.</summary>
    protected virtual SceneObject? Target => _sceneObject;

    public sealed override IEnumerator OnExecute()
    {
        if (Target is { } target && target != null)
            yield return IAsyncResourceManager.WaitLoaded(target);
    }
}

/// <summary>Waits for a level's resources. The operation can be created before the level is loaded.</summary>
public sealed class LevelLoadResourceOperation(string levelName) : LoadResourceOperation(null)
{
    protected override SceneObject? Target => LevelManager.Instance.GetLevel(levelName)?.RootSceneObject;
}
