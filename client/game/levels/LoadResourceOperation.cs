using System.Collections;

/// <summary>Waits for every content bundle that an object, or something below it, refers to.</summary>
public class LoadResourceOperation : IAsyncOperation
{
    private readonly SceneObject? _sceneObject;

    public LoadResourceOperation(SceneObject? sceneObject)
    {
        _sceneObject = sceneObject;
        ShowProgression = true;
    }

    public override string FormatName => "MENU_LOADINGRESOURCES";

    /// <summary>Looked up when the wait begins. Nothing to wait for when there is none.</summary>
    protected virtual SceneObject? Target => _sceneObject;

    public sealed override IEnumerator OnExecute()
    {
        if (Target is { } target && target != null) yield return IAsyncResourceManager.WaitLoaded(target);
    }
}

/// <summary>Waits for the resources of a level that may still be on its way when the operation is made.</summary>
public sealed class LevelLoadResourceOperation(string levelName) : LoadResourceOperation(null)
{
    protected override SceneObject? Target => LevelManager.Instance.GetLevel(levelName)?.RootSceneObject;
}
