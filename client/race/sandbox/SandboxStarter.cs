namespace Zorvik.Race.Sandbox;

/// <summary>Starts the sandbox, which runs races without a human driver, as soon as the main menu is open.</summary>
public sealed class SandboxStarter : Component
{
    /// <summary>Resource path of the <see cref="SandboxPlayer"/> that ships with the game.</summary>
    public const string DefaultPlayerPath = "Sandbox/Player";

    public static void Prepare()
    {
        var starter = new SceneObject(nameof(SandboxStarter));
        KeepAcrossScenes(starter);
        starter.AddComponent<SandboxStarter>();
    }

    protected override void OnFrame()
    {
        if (
            GameManager.TryGetInstance
            is not { CurrentGameModeType: GameManager.DunvikGameModes.MainMenu, CurrentGameLoopState: GameManager.GameLoopState.Running }
        )
            return;
        Destroy(SceneObject);
        if (Resources.Load<SandboxPlayer>(DefaultPlayerPath) is { } player && player != null)
            player.StartSandboxRaceMode();
        else
            Logger.LogError(nameof(SandboxStarter), $"There are no sessions at {DefaultPlayerPath}");
    }
}
