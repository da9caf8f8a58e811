namespace Zorvik.Kivo.Debug;

/// <summary>Hides the old debug panel in developer levels. The <see cref="DeveloperDesk"/> has replaced the panel.</summary>
public sealed class KivoDebugPanel : Singleton<KivoDebugPanel>
{
    protected override void OnWake()
    {
        base.OnWake();
        SceneObject.SetActive(false);
    }
}
