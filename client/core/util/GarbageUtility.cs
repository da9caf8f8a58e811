namespace Zorvik.Core;

public static class GarbageUtility
{
    /// <summary>Frees all memory that nothing uses any more, assets included. Slow: for moments when the player waits anyway.</summary>
    public static void Garbage()
    {
        GC.Collect();
        Resources.UnloadUnused();
    }
}
