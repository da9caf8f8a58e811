namespace Zorvik.Tests;

internal static class Allocations
{
    private const int MaxRuns = 5;

    /// <summary>
    /// Runs the action up to five times, because the runtime itself allocates now and then. Returns the bytes allocated by the run that allocated
    /// least.
    /// </summary>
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
