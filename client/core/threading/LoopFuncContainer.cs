namespace Zorvik.Multithreading;

/// <summary>Contains one function of a loop.</summary>
public abstract class ILoopFuncContainer
{
    public abstract void Clear();
    public abstract void Execute();
}

/// <summary>Contains a function that is stored as a struct. The container is reused for later functions.</summary>
public sealed class LoopFuncContainer<T> : ILoopFuncContainer where T : struct, ILoopFuncHandle, ILoopFuncBatchHandle
{
    private T _loopFuncHandle;

    public void Initialize(T loopFuncHandle) => _loopFuncHandle = loopFuncHandle;
    public override void Execute() => _loopFuncHandle.Execute();
    public override void Clear() => _loopFuncHandle.Clear();
}
