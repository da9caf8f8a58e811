/*
 * Ties a load or unload of one level to the routine in LevelManager that does the work. The
 * routine gets the operation itself, reads the level's name from it and hands back the engine's
 * operation, from which Progress is read.
 */
using System.Collections;

/// <summary>An operation on one level, with the progress reported by the engine.</summary>
public abstract class ILevelAsyncOperation : IAsyncOperation
{
    private readonly string _level;
    private readonly bool _isAsynchrone;
    private LoadOperation? _asyncOperation;

    protected ILevelAsyncOperation(string level, AsyncOperationEvent? doneEvent, bool asynchrone)
    {
        _level = level;
        _isAsynchrone = asynchrone;
        ShowProgression = true;
        if (doneEvent is not null)
            Done += doneEvent;
    }

    public string Level => _level;

    /// <summary>Whether the level is loaded in the background instead of in one step.</summary>
    public bool IsAsynchrone => _isAsynchrone;

    public override bool HasProgress => true;
    /// <summary>
    /// 0 until the engine's operation is set, and 1 once done, even if none was set. The engine's
    /// value is capped, so 1.2 becomes 1.
    /// </summary>
    public override float Progress => IsDone ? 1f : MathF.Min(_asyncOperation?.Progress ?? 0f, 1f);

    public void _SetAsyncOperation(LoadOperation? operation) => _asyncOperation = operation;
}

public sealed class LoadLevelOperation : ILevelAsyncOperation
{
    /// <summary>
    /// Runs after the base constructor, so this false replaces the true set there.
    /// </summary>
    public LoadLevelOperation(string level, AsyncOperationEvent? doneEvent, bool asynchrone)
        : base(level, doneEvent, asynchrone) => ShowProgression = false;

    public override IEnumerator OnExecute() => LevelManager.Instance.LoadRoutine(this);
}

public sealed class UnloadLevelOperation(string level, AsyncOperationEvent? doneEvent, bool asynchrone)
    : ILevelAsyncOperation(level, doneEvent, asynchrone)
{
    public override string FormatName => "";

    public override IEnumerator OnExecute() => LevelManager.Instance.UnloadRoutine(this);
}
