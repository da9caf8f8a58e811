namespace Zorvik.Core;

public static class GarbageUtility
{
    /// <summary>Frees all unused memory, including assets. Slow: call it only while the player waits anyway.</summary>
    public static void Garbage()
    {
        GC.Collect();
        Resources.UnloadUnused();
    }

    /// <summary>Collects garbage and returns free memory to the system. Even slower: call it only while the player sees nothing.</summary>
    public static void ReleaseMemory()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Resources.UnloadUnused();
        NativeMemory.ReleaseMemory();
    }
}
