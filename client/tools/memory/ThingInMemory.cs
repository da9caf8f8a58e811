namespace Zorvik.MemoryProfiler;

/// <summary>What a memory view shows of an object.</summary>
public interface ThingInMemory
{
    int size { get; }
    string caption { get; }
    string group { get; }
}
