/*
 * Stresses the task pool and the loop scheduler with real threads, checking that work runs exactly
 * once, in order and within its thread limit even when some of it throws. The pool tests enqueue
 * delegates and poll shared counters until the work is done. The loop tests take a manager and a
 * handler from Make, schedule batches inside PreLoopExecutionEvent, start them with OnFixedUpdate
 * and wait with CompleteLoop. Arrays and counters written by the batches may only be read after
 * that wait, unless the run was forced onto the main thread.
 */
using Zorvik.Multithreading;
using ThreadPool = Zorvik.Multithreading.ThreadPool;

namespace Zorvik.Tests.Core;

public sealed class ThreadingTests : EngineTest
{
    /// <summary>
    /// Multiplied by ten where it is used, so one item in 10,090 throws.
    /// </summary>
    private const int FailEvery = 1009;

    /// <summary>
    /// Filled by Make and emptied of running work by Dispose, so a test that fails halfway still
    /// gets its managers deleted.
    /// </summary>
    private readonly List<LoopsManager> _managers = [];

    /// <summary>Counts the visits of each element, and checks the order of the steps.</summary>
    private struct Visit(int[] visits, int step, int delay = 0, List<(int, int)>? ranges = null) : ILoopFuncHandle, ILoopFuncBatchHandle
    {
        private int _start;
        private int _end;

        /// <summary>
        /// The end is exclusive. The list has no lock and is compared in order, so a test that
        /// passes one relies on the ranges being set one after another, in ascending order.
        /// </summary>
        public void InitializeBatchRange(int startIndex, int endIndex)
        {
            _start = startIndex;
            _end = endIndex;
            ranges?.Add((startIndex, endIndex));
        }

        public readonly void Execute()
        {
            if (delay > 0)
                Thread.Sleep(delay);
            // The increment returns the new count, which equals the step only if the element was
            // visited once in each earlier step. In step 3 an element must go from 2 to 3: a
            // result of 2 means that step 2 was overtaken, a result of 4 that the element was
            // visited twice.
            for (int i = _start; i < _end; i++)
            {
                // Each element must have completed all previous steps.
                if (Interlocked.Increment(ref visits[i]) != step)
                    throw new InvalidOperationException("out of step");
            }
        }

        /// <summary>
        /// An Execute with a non-empty range after this would hit a null array, so clearing too
        /// early shows up as an error.
        /// </summary>
        public void Clear() => visits = null!;
    }

    private struct Failure : ILoopFuncHandle, ILoopFuncBatchHandle
    {
        public readonly void InitializeBatchRange(int startIndex, int endIndex) { }

        public readonly void Execute() => throw new InvalidOperationException("bad work");

        public readonly void Clear() { }
    }

    /// <summary>
    /// Registers the handler for the fixed update loop, the same loop that the tests later force or
    /// complete. The thread count limits how many functions the handler runs at once.
    /// </summary>
    private (LoopsManager Manager, LoopHandler Handler) Make(int threads = 7)
    {
        var manager = new LoopsManager();
        var handler = new LoopHandler(4, threads);
        Assert.True(manager.TryAddLoopHandler(handler, LoopsManager.FixedUpdateLoop));
        _managers.Add(manager);
        return (manager, handler);
    }

    /// <summary>
    /// Deleting a manager waits for batches that are still running, so it comes before the base
    /// class cleans up.
    /// </summary>
    public override void Dispose()
    {
        foreach (LoopsManager manager in _managers)
            manager.Delete();
        base.Dispose();
    }

    private void ExpectErrors(int count, string part)
    {
        for (int i = 0; i < count; i++)
            ExpectError(part);
    }

    /// <summary>
    /// Producer 1 enqueues items 1, 5, 9 and so on, so the four producers together cover each index
    /// once without sharing a counter. A lost task leaves a 0 in the array, a repeated one a 2.
    /// </summary>
    [Theory]
    [InlineData(8)]
    [InlineData(1)]
    public void ThreadPoolRunsEachTaskOnceDespiteFailures(int workers)
    {
        const int items = 500_000;
        const int producers = 4;
        var pool = new ThreadPool(128, workers, 0);
        int[] runs = new int[items];
        int left = items;
        Action<object?> work = state =>
        {
            int item = (int)state!;
            Interlocked.Increment(ref runs[item]);
            Interlocked.Decrement(ref left);
            // Throws only after both counters have changed, so a failing item still counts as run
            // and the wait below can reach zero.
            if (item % (FailEvery * 10) == 0)
                throw new InvalidOperationException("bad item");
        };
        Thread[] threads =
        [
            .. Enumerable
                .Range(0, producers)
                .Select(first => new Thread(() =>
                {
                    for (int item = first; item < items; item += producers)
                        pool.EnqueueTask(work, item);
                })),
        ];
        foreach (Thread thread in threads)
            thread.Start();
        // However slow the machine is, there must be some progress.
        for (int before = items + 1, now; (now = Volatile.Read(ref left)) > 0; before = now)
        {
            // The starting value of items + 1 lets the first check pass even if nothing has run
            // yet. After that, a round of up to ten seconds in which the count doesn't fall fails
            // the test.
            Assert.True(now < before, $"{now} items are stuck or lost");
            SpinWait.SpinUntil(() => Volatile.Read(ref left) == 0, 10_000);
        }
        Assert.All(runs, count => Assert.Equal(1, count));

        // The last errors may not be logged yet.
        int failures = (items - 1) / (FailEvery * 10) + 1;
        // Items 0, 10,090 and so on up to 494,410 fail: 499,999 / 10,090 gives 49, plus one for
        // item 0 makes 50.
        Assert.True(SpinWait.SpinUntil(() => Errors.Count == failures, 5_000));
        ExpectErrors(failures, $"while executing {(workers == 1 ? "singlethreaded" : "multithreaded")} task");
    }

    /// <summary>
    /// With a queue of four and one worker, ten more tasks can't all be accepted while the first
    /// one blocks.
    /// </summary>
    [Fact]
    public void FullThreadPoolQueueBlocksItsProducer()
    {
        var pool = new ThreadPool(4, 1, 0);
        using var gate = new ManualResetEventSlim();
        var order = new List<int>();
        // Occupies the only worker until the gate opens, so nothing leaves the queue in the
        // meantime.
        pool.EnqueueTask(_ => gate.Wait(), null);
        var producer = new Thread(() =>
        {
            for (int i = 0; i < 10; i++)
                pool.EnqueueTask(state => order.Add((int)state!), i);
        });
        producer.Start();
        Assert.False(producer.Join(100));
        gate.Set();
        Assert.True(producer.Join(5_000));
        // The list needs no lock among tasks because a single worker adds to it; with more workers
        // the order below would no longer be certain either.
        Assert.True(SpinWait.SpinUntil(() => order.Count == 10, 5_000));
        Assert.Equal(Enumerable.Range(0, 10), order);
    }

    [Fact]
    public void LoopStepsRunInOrderDespiteFailures()
    {
        (LoopsManager manager, LoopHandler handler) = Make();
        // The fixed seed repeats the same sizes and failures in each test run.
        var random = new Random(1);
        int[] visits = new int[64];
        int elements = 0;
        int steps = 0;
        int failures = 0;
        handler.PreLoopExecutionEvent += () =>
        {
            for (int step = 1; step <= steps; step++)
            {
                handler.StartStep();
                handler.ScheduleBatch(new Visit(visits, step), elements, random.Next(1, 9));
                // About one step in 500 gets an extra batch that throws. It touches no visits, so
                // the counts below must come out as if it weren't there.
                if (random.Next(500) == 0)
                {
                    handler.ScheduleBatch(new Failure(), 1, 1);
                    failures++;
                }
                handler.EndStep();
            }
        };
        for (int run = 0; run < 30_000; run++)
        {
            Array.Clear(visits);
            // Gives 0 to 63 elements and, below, 0 to 4 steps, so empty loops and loops without
            // steps are covered too.
            elements = random.Next(visits.Length);
            steps = random.Next(5);
            if (random.Next(20) == 0)
                manager.ForceMainThread(true, LoopsManager.FixedUpdateLoop);
            // Kept because an exception that reaches the caller isn't logged: the failures counted
            // in that run must be taken back, or ExpectErrors would wait for too many.
            int before = failures;
            try
            {
                manager.OnFixedUpdate();
            }
            catch (InvalidOperationException)
            {
                // On the main thread an exception reaches the caller and ends the run.
                failures = before;
                manager.CompleteLoop(LoopsManager.FixedUpdateLoop);
                continue;
            }
            manager.CompleteLoop(LoopsManager.FixedUpdateLoop);
            // With 10 elements and 3 steps, the first ten counts must be 3 and the other 54 must
            // still be 0.
            Assert.All(visits, (count, i) => Assert.Equal(i < elements ? steps : 0, count));
        }
        // Guards against a seed or a rate that never produces a logged failure, which would leave
        // the error path untested.
        Assert.True(failures > 0);
        ExpectErrors(failures, "Exception : bad work");
    }

    /// <summary>
    /// The expected numbers are pairs of start and exclusive end: 10 elements in batches of 4 give
    /// 0-4, 4-8 and 8-10. No elements still give one empty batch, and a largest size of 0 acts like
    /// 1.
    /// </summary>
    [Theory]
    [InlineData(10, 4, new[] { 0, 4, 4, 8, 8, 10 })]
    [InlineData(8, 4, new[] { 0, 4, 4, 8 })]
    [InlineData(0, 4, new[] { 0, 0 })]
    [InlineData(2, 0, new[] { 0, 1, 1, 2 })]
    public void LoopElementsAreSplitIntoBatchesWithoutGaps(int elements, int largest, int[] expected)
    {
        (LoopsManager manager, LoopHandler handler) = Make();
        var ranges = new List<(int, int)>();
        handler.PreLoopExecutionEvent += () => handler.ScheduleBatchStep(new Visit(new int[10], 1, ranges: ranges), elements, largest);
        manager.OnFixedUpdate();
        manager.CompleteLoop(LoopsManager.FixedUpdateLoop);
        Assert.Equal(expected.Chunk(2).Select(range => (range[0], range[1])), ranges);
    }

    [Fact]
    public void CompleteLoopWaitsUntilAStartedLoopHasFinished()
    {
        (LoopsManager manager, LoopHandler handler) = Make();
        int[] visits = new int[4];
        bool fails = false;
        handler.PreLoopExecutionEvent += () =>
        {
            // Four batches of one element sleep 20 ms each, so a wait that returns too early finds
            // zeros in the array.
            handler.ScheduleBatchStep(new Visit(visits, 1, delay: 20), visits.Length, 1);
            if (fails)
                throw new InvalidOperationException("bad owner");
        };
        manager.OnFixedUpdate();
        // Forcing only affects the next run; this one still has to be awaited.
        manager.ForceMainThread(true, LoopsManager.FixedUpdateLoop);
        manager.CompleteLoop(LoopsManager.FixedUpdateLoop);
        Assert.Equal([1, 1, 1, 1], visits);

        Array.Clear(visits);
        // This is the forced run. The array is checked without CompleteLoop, because the work must
        // be done when the call returns.
        manager.OnFixedUpdate();
        Assert.Equal([1, 1, 1, 1], visits);

        fails = true;
        // The owner throws after it has scheduled its batches. They must have finished by the time
        // the exception arrives, or they would go on writing into the array.
        Assert.Throws<InvalidOperationException>(manager.OnFixedUpdate);
        Assert.True(handler.IsLoopCompleted);
        fails = false;
        Array.Clear(visits);
        manager.OnFixedUpdate();
        // Still running, which also shows that forcing lasted for one run only. Delete then has to
        // wait for the batches.
        Assert.False(handler.IsLoopCompleted);
        manager.Delete();
        Assert.Equal([1, 1, 1, 1], visits);
    }

    /// <summary>
    /// Three steps of 30 single-element batches offer far more work than three threads can take, so
    /// the highest number of simultaneous calls shows the limit.
    /// </summary>
    [Fact]
    public void LoopHandlerRunsNoMoreFunctionsThanItsThreads()
    {
        (LoopsManager manager, LoopHandler handler) = Make(threads: 3);
        int running = 0;
        int most = 0;
        handler.PreLoopExecutionEvent += () =>
        {
            for (int step = 0; step < 3; step++)
                handler.ScheduleBatchStep(new Busy(Work), 30, 1);
        };
        manager.OnFixedUpdate();
        manager.CompleteLoop(LoopsManager.FixedUpdateLoop);
        Assert.InRange(most, 2, 3);

        void Work()
        {
            int now = Interlocked.Increment(ref running);
            // Comparing and storing must happen as one unit, or a lower value could overwrite a
            // higher one.
            lock (handler)
                most = Math.Max(most, now);
            // A busy machine may start the second thread late.
            SpinWait.SpinUntil(() => Volatile.Read(ref most) > 1, 5_000);
            // Keeps the call open for a moment, so that a thread beyond the limit would overlap
            // with it and be counted.
            Thread.Sleep(1);
            Interlocked.Decrement(ref running);
        }
    }

    /// <summary>
    /// The main thread may execute parts of a multithreaded loop. <see cref="MainThread.IsCurrent"/> must then be false, so that these parts post
    /// their events as on any other thread. Otherwise, the time of an event would depend on the speed of the machine.
    /// </summary>
    [Fact]
    public void MainThreadIsNotReportedAsCurrentDuringLoopWork()
    {
        (LoopsManager manager, LoopHandler handler) = Make();
        int done = 0;
        int delay = 0;
        bool wasCurrent = false;
        handler.PreLoopExecutionEvent += () => handler.ScheduleBatchStep(new Busy(Work), 20, 1);
        for (int run = 0; run < 4; run++)
        {
            // Alternates between instant work and work of 1 ms, which changes how much is left
            // when the main thread starts to wait.
            delay = run % 2;
            manager.OnFixedUpdate();
            manager.CompleteLoop(LoopsManager.FixedUpdateLoop);
            Assert.True(MainThread.IsCurrent);
        }
        // Four runs of 20 elements make 80 calls.
        Assert.Equal((80, false), (done, wasCurrent));

        void Work()
        {
            if (delay > 0)
                Thread.Sleep(delay);
            wasCurrent |= MainThread.IsCurrent;
            Interlocked.Increment(ref done);
        }
    }

    /// <summary>
    /// Ignores its range, so the delegate runs once per batch; with a batch size of 1 that is once
    /// per element.
    /// </summary>
    private readonly struct Busy(Action work) : ILoopFuncHandle, ILoopFuncBatchHandle
    {
        public void InitializeBatchRange(int startIndex, int endIndex) { }

        public void Execute() => work();

        public void Clear() { }
    }
}
