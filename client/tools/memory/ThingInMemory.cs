namespace Zorvik.MemoryProfiler;

/// <summary>The data of an object that a memory view shows.</summary>
public interface ThingInMemory
{
    int size { get; }
    string caption { get; }
    string group { get; }
}
