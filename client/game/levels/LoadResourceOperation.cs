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

    /// <summary>The object to wait for. It is evaluated when the wait begins. If it is null, there is nothing to wait for.</summary>
    protected virtual SceneObject? Target => _sceneObject;

    public sealed override IEnumerator OnExecute()
    {
        if (Target is { } target && target != null) yield return IAsyncResourceManager.WaitLoaded(target);
    }
}

/// <summary>Waits for the resources of a level that may still be loading when the operation is created.</summary>
public sealed class LevelLoadResourceOperation(string levelName) : LoadResourceOperation(null)
{
    protected override SceneObject? Target => LevelManager.Instance.GetLevel(levelName)?.RootSceneObject;
}
