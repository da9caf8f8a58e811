/// <summary>Replaces any other mode while the game isn't allowed to save yet.</summary>
public sealed class SavegameExplanatory : IGameMode
{
    /// <summary>The explanation that was prepared last.</summary>
    public static SavegameExplanatory? Current { get; private set; }

    static SavegameExplanatory() => GameLoop.Ended += static () => Current = null;

    public void ExitMode()
    {
        if (ReferenceEquals(GameManager.Instance.CurrentGameMode, this)) GameManager.Instance.PopCurrentGameMode();
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        base.OnGameModePreStart(gameModeRequiredOperations);
        Current = this;
    }
}
