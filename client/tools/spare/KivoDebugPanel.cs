namespace Zorvik.Kivo.Debug;

/// <summary>A panel that some levels of developers still hold. It hides: <see cref="DeveloperDesk"/> has its place.</summary>
public sealed class KivoDebugPanel : Singleton<KivoDebugPanel>
{
    protected override void OnWake()
    {
        base.OnWake();
        SceneObject.SetActive(false);
    }
}
