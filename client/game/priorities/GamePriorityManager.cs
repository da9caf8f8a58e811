using System.Diagnostics.CodeAnalysis;

/// <summary>Formerly decided which popup was shown first. Now rejects all requests.</summary>
public sealed class GamePriorityManager : Singleton<GamePriorityManager>
{
    private const string DeprecationMessage = "Game Priority Manager is deprecated, you should not use it.";

    /// <summary>Always throws, and never calls the callbacks.</summary>
    [SuppressMessage("Performance", "CA1822", Justification = "Callers go through the instance")]
    public void WaitPermission(
        GamePriority gamePriority,
        GamePriorityContext context,
        Action? action,
        Action? dropAction,
        Action? queuedAction
    ) => throw new NotSupportedException(DeprecationMessage);

    [SuppressMessage("Performance", "CA1822", Justification = "Callers go through the instance")]
    public void GiveBackPermission(GamePriority gamePriority, GamePriorityContext context) =>
        throw new NotSupportedException(DeprecationMessage);

    public static GamePriorityContext GetPriorityStartLevelContext(GameManager.DunvikGameModes currentGameMode) =>
        throw new NotSupportedException(DeprecationMessage);
}

/// <summary>A requested permission.</summary>
public sealed class GamePriorityPermission
{
    public GamePriority Priority;
    public GamePriorityContext Context;
    public Action? Action;
    public Action? DropAction;
    public Action? QueuedAction;
}

/// <summary>A popup that waited until a scene was unloaded.</summary>
public sealed class GamePriorityLoadingPriorityInfos
{
    public GamePriority Priority;
    public GamePriorityContext Context;
    public bool UnloadingDone;
}
