namespace Zorvik.Multithreading;

/// <summary>Runs loops in the background. The main thread starts each loop and later waits for its end.</summary>
public sealed class LoopsManager : ILoopsManager
{
    /// <summary>The ID of the loop that runs in each fixed update.</summary>
    public const int FixedUpdateLoop = 10;

    /// <summary>The ID of the loop that runs in each frame.</summary>
    public const int UpdateLoop = 20;

    private readonly Dictionary<int, LoopHandler> _loopHandlers = [];
    private Action<bool>? _enableStatusChangedEvent;

    public override bool IsMultithreaded { get; set; } = true;
    public override bool IsEnabled => true;

    /// <summary>Never raised, because this manager is always enabled.</summary>
    public override event Action<bool>? EnableStatusChangedEvent
    {
        add => _enableStatusChangedEvent += value;
        remove => _enableStatusChangedEvent -= value;
    }

    public bool TryAddLoopHandler(LoopHandler loopHandler, int loopId) => _loopHandlers.TryAdd(loopId, loopHandler);

    public LoopHandler? GetLoopHandler(int loopId) => _loopHandlers.GetValueOrDefault(loopId);

    /// <summary>Sets whether the next run of a loop stays on the main thread.</summary>
    public void ForceMainThread(bool forceMainThread, int loopId)
    {
        if (GetLoopHandler(loopId) is { } handler)
            handler.ForceMainThread = forceMainThread;
    }

    public void ScheduleBatchStep<T>(T funcHandle, int elementsCount, int maxElementsPerBatch, int loopId)
        where T : struct, ILoopFuncHandle, ILoopFuncBatchHandle
    {
        GetLoopHandler(loopId)?.ScheduleBatchStep(funcHandle, elementsCount, maxElementsPerBatch);
    }

    public override void OnFixedUpdate() => ExecuteLoop(FixedUpdateLoop);

    public override void OnUpdate() => ExecuteLoop(UpdateLoop);

    public override void ExecuteLoop(int loopId)
    {
        if (!IsEnabled || GetLoopHandler(loopId) is not { } handler)
            return;
        handler.PrepareLoop();
        if (!handler.IsLoopCompleted)
            handler.ExecuteLoop(IsMultithreaded);
    }

    public override void CompleteLoop(int loopId)
    {
        if (IsEnabled)
            GetLoopHandler(loopId)?.CompleteLoop();
    }

    public override void Delete()
    {
        foreach (LoopHandler handler in _loopHandlers.Values)
            handler.Delete();
        _loopHandlers.Clear();
        _enableStatusChangedEvent = null;
    }
}
