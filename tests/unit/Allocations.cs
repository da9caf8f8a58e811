namespace Zorvik.Tests;

internal static class Allocations
{
    private const int MaxRuns = 5;

    /// <summary>Bytes that the calmest of some runs leaves behind: now and then the runtime needs something for itself.</summary>
    public static long Of(Action run)
    {
        long least = long.MaxValue;
        for (int i = 0; i < MaxRuns && least > 0; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            run();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
