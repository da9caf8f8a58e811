namespace Zorvik.Multithreading;

/// <summary>Contains one job of a <see cref="LoopHandler"/>, so that a list can hold jobs of different types.</summary>
public abstract class ILoopFuncContainer
{
    public abstract void Clear();
    public abstract void Execute();
}

/// <summary>Contains a job of one type without boxing it. The container is reused for later jobs of this type.</summary>
public sealed class LoopFuncContainer<T> : ILoopFuncContainer
    where T : struct, ILoopFuncHandle, ILoopFuncBatchHandle
{
    private T _loopFuncHandle;

    public void Initialize(T loopFuncHandle) => _loopFuncHandle = loopFuncHandle;

    public override void Execute() => _loopFuncHandle.Execute();

    public override void Clear() => _loopFuncHandle.Clear();
}
