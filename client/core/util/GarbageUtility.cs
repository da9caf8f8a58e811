namespace Zorvik.Core;

public static class GarbageUtility
{
    /// <summary>Frees all memory that nothing uses any more, assets included. Slow: for moments when the player waits anyway.</summary>
    public static void Garbage()
    {
        GC.Collect();
        Resources.UnloadUnused();
    }

    /// <summary>Collects garbage, and gives the device back what is free. Slower still: for when the player sees nothing.</summary>
    public static void ReleaseMemory()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Resources.UnloadUnused();
        NativeMemory.ReleaseMemory();
    }
}
