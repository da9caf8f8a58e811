namespace Zorvik.Multithreading;

/// <summary>A job that a <see cref="LoopHandler"/> executes. Jobs are structs, so that each batch of elements gets its own copy.</summary>
public interface ILoopFuncHandle
{
    void Execute();

    /// <summary>Releases the references in the job.</summary>
    void Clear();
}

/// <summary>A job that can be split into ranges.</summary>
public interface ILoopFuncBatchHandle
{
    /// <summary>Sets the range of elements. The end index is exclusive.</summary>
    void InitializeBatchRange(int startIndex, int endIndex);
}
