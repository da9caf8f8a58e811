namespace Zorvik.Multithreading;

/// <summary>Work on a range of things, held by value.</summary>
public interface ILoopFuncHandle
{
    void Execute();

    /// <summary>Drops the references that the work holds.</summary>
    void Clear();
}

/// <summary>Work that can be cut into ranges.</summary>
public interface ILoopFuncBatchHandle
{
    /// <summary>The end is not part of the range.</summary>
    void InitializeBatchRange(int startIndex, int endIndex);
}
