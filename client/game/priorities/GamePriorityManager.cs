using System.Diagnostics.CodeAnalysis;

/// <summary>Once decided which popup came first. It is withdrawn: whoever still asks is refused, and has to do without.</summary>
public sealed class GamePriorityManager : Singleton<GamePriorityManager>
{
    private const string DeprecationMessage = "Game Priority Manager is deprecated, you should not use it.";

    /// <summary>Throws; none of the callbacks is ever called.</summary>
    [SuppressMessage("Performance", "CA1822", Justification = "Callers go through the instance")]
    public void WaitPermission(
        GamePriority gamePriority, GamePriorityContext context, Action? action, Action? dropAction, Action? queuedAction) =>
        throw new NotSupportedException(DeprecationMessage);

    [SuppressMessage("Performance", "CA1822", Justification = "Callers go through the instance")]
    public void GiveBackPermission(GamePriority gamePriority, GamePriorityContext context) => throw new NotSupportedException(DeprecationMessage);

    public static GamePriorityContext GetPriorityStartLevelContext(GameManager.DunvikGameModes currentGameMode) =>
        throw new NotSupportedException(DeprecationMessage);
}

/// <summary>A permission that was asked for.</summary>
public sealed class GamePriorityPermission
{
    public GamePriority Priority;
    public GamePriorityContext Context;
    public Action? Action, DropAction, QueuedAction;
}

/// <summary>A popup that waited for a scene to be gone.</summary>
public sealed class GamePriorityLoadingPriorityInfos
{
    public GamePriority Priority;
    public GamePriorityContext Context;
    public bool UnloadingDone;
}
