using Zorvik.Kivo.Tools;

/// <summary>Two buttons for visitors who play a demo at a racing event.</summary>
public sealed class UIKivoDemoModeHUD : Component
{
    [Authored]
    internal List<SceneObject> cameras = [];

    // Bound to the buttons.

    public void BackToMainMenu()
    {
        GameManager.Instance.PushGameMode(SceneNames.MainMenu, GameManager.DunvikGameModes.MainMenu, null, unloadCurrentLevels: false);
        Destroy(SceneObject);
    }

    public void ChangeCamera() => (GameManager.TryGetInstance?.CurrentGameMode as IRaceMode)?.MainRacer?.View?.ChangeCamera();

    protected override void OnWake()
    {
        if (!DunvikDebugManager.Instance.DebugSettings.LoadOfficialData)
            Destroy(SceneObject);
    }
}
