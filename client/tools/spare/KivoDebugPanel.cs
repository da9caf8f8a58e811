namespace Zorvik.Kivo.Debug;

/// <summary>Hides the panel that some old developer levels still contain. It was replaced by <see cref="DeveloperDesk"/>.</summary>
public sealed class KivoDebugPanel : Singleton<KivoDebugPanel>
{
    protected override void OnWake()
    {
        base.OnWake();
        SceneObject.SetActive(false);
    }
}
