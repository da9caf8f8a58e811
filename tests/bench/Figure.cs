using System.Diagnostics;

namespace Zorvik.Benchmarks;

/// <summary>One line of the benchmark's report.</summary>
public readonly record struct Figure(string Name, double Value, string Unit);

/// <summary>A benchmark. Each implementation runs in a process of its own, with the engine but without a window.</summary>
public interface IMeasurement
{
    IEnumerable<Figure> Measure();
}

/// <summary>A benchmark that takes too long for <c>./check</c>, for example because it drives whole races.</summary>
public interface ILongMeasurement : IMeasurement;

/// <summary>Helpers for common measurements.</summary>
public static class Measuring
{
    private const int MaxRounds = 10;
    private const double WarmUpTolerance = 0.05;

    /// <summary>Whether everything runs only once, to check that the benchmarks still work.</summary>
    public static bool IsTrial { get; set; }

    /// <summary>Returns the median duration of a call in milliseconds, after a warm-up.</summary>
    public static double Milliseconds(Action action, int times = 200)
    {
        if (IsTrial)
            times = 1;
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

    /// <summary>Returns the average processor time of a call in milliseconds. Time that other processes use isn't included.</summary>
    public static double ProcessorMilliseconds(Action action, int times = 200)
    {
        if (IsTrial)
            times = 1;
        WarmUp(action, times);
        TimeSpan start = Environment.CpuUsage.TotalTime;
        for (int i = 0; i < times; i++)
            action();
        return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds / times;
    }

    /// <summary>Returns the average number of bytes that a call allocates.</summary>
    public static double AllocatedBytes(Action action, int times = 100)
    {
        if (IsTrial)
            times = 1;
        WarmUp(action, times);
        long start = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < times; i++)
            action();
        return (GC.GetAllocatedBytesForCurrentThread() - start) / (double)times;
    }

    /// <summary>Returns the 90th percentile of the bytes that a call allocates. This ignores occasional work.</summary>
    public static double TypicalAllocatedBytes(Action action, int times = 600)
    {
        if (IsTrial)
            times = 1;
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

    // Repeats the action until two rounds in a row take about equally long. Until then, the runtime is still optimising the code.
    private static void WarmUp(Action action, int times)
    {
        if (IsTrial)
            return;
        double before;
        double now = Work();
        int rounds = 1;
        do
        {
            Thread.Sleep(150);
            before = now;
            now = Work();
        } while (++rounds < MaxRounds && Math.Abs(now - before) > now * WarmUpTolerance);

        double Work()
        {
            TimeSpan start = Environment.CpuUsage.TotalTime;
            for (int i = 0; i < times; i++)
                action();
            return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds;
        }
    }
}
