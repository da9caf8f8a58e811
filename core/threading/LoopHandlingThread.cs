using System.Diagnostics;

namespace Zorvik.Multithreading;

/// <summary>
/// Executes the steps of a loop one after the other, on its own thread and with help from worker threads. Short runs are executed by the calling
/// thread.
/// </summary>
public sealed class LoopHandlingThread
{
    /// <summary>The remaining work that justifies another worker: starting one costs about 0.1 ms.</summary>
    private static readonly long _minHelperTicks = Stopwatch.Frequency / 10_000;

    /// <summary>Runs that take longer than 0.3 ms continue in the background.</summary>
    private static readonly long _minBackgroundTicks = Stopwatch.Frequency * 3 / 10_000;

    private readonly Thread _thread;
    private readonly int _maxConcurrentThreads;
    private readonly Action<object?> _helperAction;
    private readonly Action _executeShortRun;
    private readonly AutoResetEvent _fuctionsAvailableEvent = new(false);
    private readonly ManualResetEventSlim _functionsRunningEvent = new(true);
    private readonly object _stepEnd = new();
    private volatile bool _mustRun = true;

    private List<ILoopFuncContainer>? _functions;
    private List<int>? _functionsPerStep;
    private int _nextStep;

    // Functions are numbered across all runs. If each run started at 0, a delayed helper from an earlier run could take a function before its step
    // begins.
    private long _firstNumber;
    private long _takenCount;
    private long _scheduledCount;
    private long _finished;
    private int _helpers;

    public LoopHandlingThread(int maxConcurrentThreads)
    {
        _maxConcurrentThreads = Math.Max(1, maxConcurrentThreads);
        _helperAction = Help;
        _executeShortRun = ExecuteShortRun;
        _thread = new Thread(CheckAndExecuteSteps) { IsBackground = true, Priority = ThreadPriority.Highest };
        _thread.Start();
    }

    /// <summary>Starts a run. Uses both lists until <see cref="Complete"/> returns.</summary>
    public void StartExecute(List<ILoopFuncContainer> functions, List<int> functionsPerStep)
    {
        _functions = functions;
        _functionsPerStep = functionsPerStep;
        _nextStep = 0;
        _firstNumber = _scheduledCount;
        MainThread.RunAsWorker(_executeShortRun);
        if (_nextStep == functionsPerStep.Count && Volatile.Read(ref _finished) == _scheduledCount)
        {
            EndRun();
            return;
        }
        _functionsRunningEvent.Reset();
        _fuctionsAvailableEvent.Set();
    }

    public void Complete() => _functionsRunningEvent.Wait();

    /// <summary>Lets the current run finish, then ends the thread.</summary>
    public void Delete()
    {
        _mustRun = false;
        _fuctionsAvailableEvent.Set();
        _thread.Join();
    }

    private void CheckAndExecuteSteps()
    {
        do
        {
            _fuctionsAvailableEvent.WaitOne();
            if (_functions is null)
                continue;
            try
            {
                ExecuteSteps();
            }
            catch (Exception error)
            {
                Log.Error($"Exception LoopHandlingThread : {error.Message}{error.StackTrace}", error);
            }
            finally
            {
                EndRun();
                _functionsRunningEvent.Set();
            }
        } while (_mustRun || _functions is not null);
    }

    private void EndRun()
    {
        _functions = null;
        _functionsPerStep = null;
    }

    private void ExecuteShortRun()
    {
        long start = Stopwatch.GetTimestamp();
        while (TryBeginStep())
        {
            while (ExecuteNext())
                if (Stopwatch.GetTimestamp() - start > _minBackgroundTicks)
                    return;
            // A helper from an earlier run may still be executing a function of this step.
            WaitForStepEnd();
        }
    }

    /// <summary>Executes the steps, starting with the rest of the current one.</summary>
    private void ExecuteSteps()
    {
        do
        {
            try
            {
                ExecuteShortStep();
                StartHelpers();
            }
            finally
            {
                // No function may be left over, even if starting the helpers failed.
                ExecuteFunctions();
                WaitForStepEnd();
            }
        } while (TryBeginStep());
    }

    private bool TryBeginStep()
    {
        if (_nextStep == _functionsPerStep!.Count)
            return false;
        Volatile.Write(ref _scheduledCount, _scheduledCount + _functionsPerStep[_nextStep++]);
        return true;
    }

    /// <summary>Executes functions without helpers. Returns early if the rest of the step will probably take long.</summary>
    private void ExecuteShortStep()
    {
        long start = Stopwatch.GetTimestamp();
        long left;
        for (int done = 1; ExecuteNext() && (left = Volatile.Read(ref _scheduledCount) - Volatile.Read(ref _takenCount)) > 0; done++)
            if ((Stopwatch.GetTimestamp() - start) * left / done > _minHelperTicks)
                return;
    }

    /// <summary>Starts up to two helpers. Each of them does the same, so that long steps soon have many helpers.</summary>
    private void StartHelpers()
    {
        for (int i = 0; i < 2 && HasFunctions && TryAddHelper(); i++)
        {
            if (ThreadPool.TryQueueUserWorkItem(_helperAction, null))
                continue;
            Interlocked.Decrement(ref _helpers);
            return;
        }
    }

    /// <summary>Executes functions of the current step on a worker thread.</summary>
    private void Help(object? _)
    {
        do
        {
            StartHelpers();
            ExecuteFunctions();
            Interlocked.Decrement(ref _helpers);
        }
        // A new step may have begun in the meantime. This thread then helps with that step, too.
        while (HasFunctions && TryAddHelper());
    }

    private bool HasFunctions => Volatile.Read(ref _takenCount) < Volatile.Read(ref _scheduledCount);

    /// <summary>Counts a new helper. Returns false if there are already enough.</summary>
    private bool TryAddHelper()
    {
        if (Interlocked.Increment(ref _helpers) < _maxConcurrentThreads)
            return true;
        Interlocked.Decrement(ref _helpers);
        return false;
    }

    private void ExecuteFunctions()
    {
        while (ExecuteNext()) { }
    }

    /// <summary>Executes the next function. Returns false if none was left.</summary>
    private bool ExecuteNext()
    {
        if (TryTake() is not { } function)
            return false;
        try
        {
            function.Execute();
        }
        catch (Exception error)
        {
            Log.Error($"Exception : {error.Message}{error.StackTrace}", error);
        }
        finally
        {
            if (Interlocked.Increment(ref _finished) == Volatile.Read(ref _scheduledCount))
            {
                lock (_stepEnd)
                    Monitor.Pulse(_stepEnd);
            }
        }
        return true;
    }

    private ILoopFuncContainer? TryTake()
    {
        while (true)
        {
            long number = Volatile.Read(ref _takenCount);
            if (number >= Volatile.Read(ref _scheduledCount))
                return null;
            if (Interlocked.CompareExchange(ref _takenCount, number + 1, number) != number)
                continue;
            return _functions![(int)(number - _firstNumber)];
        }
    }

    private void WaitForStepEnd()
    {
        var spinner = new SpinWait();
        while (!spinner.NextSpinWillYield)
        {
            if (Volatile.Read(ref _finished) == _scheduledCount)
                return;
            spinner.SpinOnce();
        }
        lock (_stepEnd)
        {
            while (Volatile.Read(ref _finished) != _scheduledCount)
                Monitor.Wait(_stepEnd);
        }
    }
}
