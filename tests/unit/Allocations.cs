namespace Zorvik.Tests;

internal static class Allocations
{
    private const int MaxRuns = 5;

    /// <summary>
    /// Returns the bytes that the action allocates. This is the lowest value of several runs, because the runtime itself allocates now and then.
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
