namespace Zorvik.MemoryProfiler;

/// <summary>What a view of the memory shows of anything.</summary>
public interface ThingInMemory
{
    int size { get; }
    string caption { get; }
    string group { get; }
}
