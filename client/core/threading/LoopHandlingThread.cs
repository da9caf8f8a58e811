using System.Diagnostics;

namespace Zorvik.Multithreading;

/// <summary>
/// The thread behind one loop. It works through the steps in order, with help from the game's workers,
/// and begins a step only when every function of the one before has returned. It sleeps through runs that are soon over:
/// whoever hands them over does them himself.
/// </summary>
public sealed class LoopHandlingThread
{
    /// <summary>How much work is worth another worker: to wake one and to be woken by him costs about as much as 0.1 ms of it.</summary>
    private static readonly long _minHelperTicks = Stopwatch.Frequency / 10_000;

    /// <summary>A run that takes longer than 0.3 ms goes on beside the frame.</summary>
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

    // Functions carry numbers that never come again, so that a helper from an earlier step can't take one too soon:
    // from _taken up to _due they are free to take, and the step is over when _finished reaches _due.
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

    /// <summary>Takes both lists until <see cref="Complete"/> returns.</summary>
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

    /// <summary>Lets a run in work end, then ends the thread.</summary>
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
            if (_functions is null) continue;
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
        }
        while (_mustRun || _functions is not null);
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
                if (Stopwatch.GetTimestamp() - start > _minBackgroundTicks) return;
            // A helper from an earlier run may have taken one.
            WaitForStepEnd();
        }
    }

    /// <summary>Works off the steps. What is left of the one in work comes first.</summary>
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
                // With or without help, no function may be left over.
                ExecuteFunctions();
                WaitForStepEnd();
            }
        }
        while (TryBeginStep());
    }

    private bool TryBeginStep()
    {
        if (_nextStep == _functionsPerStep!.Count) return false;
        Volatile.Write(ref _scheduledCount, _scheduledCount + _functionsPerStep[_nextStep++]);
        return true;
    }

    /// <summary>Works alone for as long as the rest will soon be done. What is done tells how long that takes.</summary>
    private void ExecuteShortStep()
    {
        long start = Stopwatch.GetTimestamp(), left;
        for (int done = 1; ExecuteNext() && (left = Volatile.Read(ref _scheduledCount) - Volatile.Read(ref _takenCount)) > 0; done++)
            if ((Stopwatch.GetTimestamp() - start) * left / done > _minHelperTicks) return;
    }

    /// <summary>Calls two more workers while work is left: short steps wake few in vain, long ones soon have everyone.</summary>
    private void StartHelpers()
    {
        for (int i = 0; i < 2 && HasFunctions && TryAddHelper(); i++)
        {
            if (ThreadPool.TryQueueUserWorkItem(_helperAction, null)) continue;
            Interlocked.Decrement(ref _helpers);
            return;
        }
    }

    /// <summary>Runs on a worker.</summary>
    private void Help(object? _)
    {
        do
        {
            StartHelpers();
            ExecuteFunctions();
            Interlocked.Decrement(ref _helpers);
        }
        // A step that began just now still counted on this helper.
        while (HasFunctions && TryAddHelper());
    }

    private bool HasFunctions => Volatile.Read(ref _takenCount) < Volatile.Read(ref _scheduledCount);

    /// <summary>Helpers that still stand in the workers' queue since an earlier step count too.</summary>
    private bool TryAddHelper()
    {
        if (Interlocked.Increment(ref _helpers) < _maxConcurrentThreads) return true;
        Interlocked.Decrement(ref _helpers);
        return false;
    }

    private void ExecuteFunctions()
    {
        while (ExecuteNext())
        {
        }
    }

    /// <summary>Answers false when none was left.</summary>
    private bool ExecuteNext()
    {
        if (TryTake() is not { } function) return false;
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
                lock (_stepEnd) Monitor.Pulse(_stepEnd);
            }
        }
        return true;
    }

    private ILoopFuncContainer? TryTake()
    {
        while (true)
        {
            long number = Volatile.Read(ref _takenCount);
            if (number >= Volatile.Read(ref _scheduledCount)) return null;
            if (Interlocked.CompareExchange(ref _takenCount, number + 1, number) != number) continue;
            return _functions![(int)(number - _firstNumber)];
        }
    }

    private void WaitForStepEnd()
    {
        var spinner = new SpinWait();
        while (!spinner.NextSpinWillYield)
        {
            if (Volatile.Read(ref _finished) == _scheduledCount) return;
            spinner.SpinOnce();
        }
        lock (_stepEnd)
        {
            while (Volatile.Read(ref _finished) != _scheduledCount) Monitor.Wait(_stepEnd);
        }
    }
}
