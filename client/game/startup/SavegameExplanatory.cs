/// <summary>The mode that informs the player about automatic saving. No other mode starts until the player confirms.</summary>
public sealed class SavegameExplanatory : IGameMode
{
    /// <summary>The instance that was prepared last.</summary>
    public static SavegameExplanatory? Current { get; private set; }

    static SavegameExplanatory() => GameLoop.Ended += static () => Current = null;

    public void ExitMode()
    {
        if (ReferenceEquals(GameManager.Instance.CurrentGameMode, this))
            GameManager.Instance.PopCurrentGameMode();
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        base.OnGameModePreStart(gameModeRequiredOperations);
        Current = this;
    }
}
