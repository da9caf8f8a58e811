using System.Diagnostics;

namespace Zorvik.Benchmarks;

/// <summary>One line of the benchmark's report.</summary>
public readonly record struct Figure(string Name, double Value, string Unit);

/// <summary>Measures something worth watching. Every class of this kind is found and run, with the engine started and no window.</summary>
public interface IMeasurement
{
    IEnumerable<Figure> Measure();
}

/// <summary>Drives whole races, say: <c>./check</c> has no time to try it.</summary>
public interface ILongMeasurement : IMeasurement;

/// <summary>The usual ways to measure.</summary>
public static class Measuring
{
    private const int MaxRounds = 10;
    private const double AgreedShare = 0.05;

    /// <summary>Everything is done once, to see whether it still can be measured.</summary>
    public static bool IsTrial { get; set; }

    /// <summary>Milliseconds that one call takes: the middle of many, after a warm-up.</summary>
    public static double Milliseconds(Action action, int times = 200)
    {
        if (IsTrial) times = 1;
        WarmUp(action, times);
        double[] taken = new double[times];
        for (int i = 0; i < times; i++)
        {
            long start = Stopwatch.GetTimestamp();
            action();
            taken[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(taken);
        return taken[times / 2];
    }

    /// <summary>Milliseconds that processors work on one call, on average: they don't count while others have them.</summary>
    public static double ProcessorMilliseconds(Action action, int times = 200)
    {
        if (IsTrial) times = 1;
        WarmUp(action, times);
        TimeSpan start = Environment.CpuUsage.TotalTime;
        for (int i = 0; i < times; i++) action();
        return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds / times;
    }

    /// <summary>Bytes that one call leaves to the garbage collector, on average.</summary>
    public static double AllocatedBytes(Action action, int times = 100)
    {
        if (IsTrial) times = 1;
        WarmUp(action, times);
        long start = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < times; i++) action();
        return (GC.GetAllocatedBytesForCurrentThread() - start) / (double)times;
    }

    /// <summary>Bytes that nine calls of ten stay below: the tenth may do something.</summary>
    public static double UsualBytes(Action action, int times = 600)
    {
        if (IsTrial) times = 1;
        long[] bytes = new long[times];
        for (int i = 0; i < times; i++)
        {
            long start = GC.GetAllocatedBytesForCurrentThread();
            action();
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - start;
        }
        Array.Sort(bytes);
        return bytes[times * 9 / 10];
    }

    // The runtime compiles hot code anew while it runs, on a thread of its own. It is done when two rounds take as long.
    private static void WarmUp(Action action, int times)
    {
        if (IsTrial) return;
        double before, now = Work();
        int rounds = 1;
        do
        {
            Thread.Sleep(150);
            (before, now) = (now, Work());
        }
        while (++rounds < MaxRounds && Math.Abs(now - before) > now * AgreedShare);

        double Work()
        {
            TimeSpan start = Environment.CpuUsage.TotalTime;
            for (int i = 0; i < times; i++) action();
            return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds;
        }
    }
}
