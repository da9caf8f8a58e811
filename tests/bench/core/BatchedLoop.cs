using Zorvik.Multithreading;

namespace Zorvik.Benchmarks;

/// <summary>Measures the overhead of the loop scheduler for 20 cars that do nothing.</summary>
public sealed class BatchedLoop : IMeasurement
{
    private const int Cars = 20;

    private record struct Work(int Start, int End) : ILoopFuncHandle, ILoopFuncBatchHandle
    {
        public void InitializeBatchRange(int startIndex, int endIndex)
        {
            Start = startIndex;
            End = endIndex;
        }

        public readonly void Execute() { }

        public readonly void Clear() { }
    }

    public IEnumerable<Figure> Measure()
    {
        int threads = Math.Max(4, Environment.ProcessorCount - 1);
        var manager = new LoopsManager();
        var handler = new LoopHandler(50, threads);
        manager.TryAddLoopHandler(handler, LoopsManager.FixedUpdateLoop);
        int steps = 1;
        handler.PreLoopExecutionEvent += () =>
        {
            for (int i = 0; i < steps; i++)
                handler.ScheduleBatchStep(new Work(), Cars, (Cars + threads - 1) / threads);
        };
        yield return new Figure($"loop of 1 step over {Cars} cars with empty work", Measuring.Milliseconds(Run, 1000) * 1000, "us");
        steps = 4;
        yield return new Figure($"loop of 4 steps over {Cars} cars with empty work", Measuring.Milliseconds(Run, 1000) * 1000, "us");

        long start = GC.GetTotalAllocatedBytes(precise: true);
        for (int i = 0; i < 1000; i++)
            Run();
        long allocated = GC.GetTotalAllocatedBytes(precise: true) - start;
        yield return new Figure("allocated by that loop, on all threads", allocated / 1000.0, "bytes");
        manager.Delete();

        void Run()
        {
            manager.OnFixedUpdate();
            manager.CompleteLoop(LoopsManager.FixedUpdateLoop);
        }
    }
}
