namespace Zorvik.Multithreading;

/// <summary>A loop of ordered steps. The functions of a step may run in parallel. Before each run, the owner schedules the steps again.</summary>
public sealed class LoopHandler(int functionsInitialCapacity, int maxSimultaneousThreadsCount)
{
    // These two lists must not be changed during a run in the background.
    private readonly List<ILoopFuncContainer> _functions = new(functionsInitialCapacity);
    private readonly List<int> _functionsPerStep = new(functionsInitialCapacity);
    private readonly LoopFuncContainersPool _funcContainersPool = new();
    private readonly LoopHandlingThread _loopHandlingThread = new(maxSimultaneousThreadsCount);
    private int _currentStepFunctionsCount;
    private bool _isLoopCompleted = true;
    private bool _runsInBackground;
    private bool _forceMainThread;
    private Action? _preLoopExecutionEvent;

    /// <summary>Raised on the main thread before each run.</summary>
    public event Action? PreLoopExecutionEvent
    {
        add => _preLoopExecutionEvent += value;
        remove => _preLoopExecutionEvent -= value;
    }

    /// <summary>Whether the last run has ended. A run only ends when <see cref="CompleteLoop"/> is called.</summary>
    public bool IsLoopCompleted => _isLoopCompleted;

    /// <summary>Whether the next run stays on the main thread. Reset when that run starts.</summary>
    public bool ForceMainThread
    {
        set => _forceMainThread = value;
    }

    /// <summary>Adds a step that processes the elements in batches.</summary>
    public void ScheduleBatchStep<T>(T funcHandle, int elementsCount, int maxElementsPerBatch)
        where T : struct, ILoopFuncHandle, ILoopFuncBatchHandle
    {
        StartStep();
        ScheduleBatch(funcHandle, elementsCount, maxElementsPerBatch);
        EndStep();
    }

    public void StartStep() => _currentStepFunctionsCount = 0;

    /// <summary>Adds batches to the current step. Without elements it adds one empty batch.</summary>
    public void ScheduleBatch<T>(T funcHandle, int elementsCount, int maxElementsPerBatch)
        where T : struct, ILoopFuncHandle, ILoopFuncBatchHandle
    {
        int size = Math.Max(1, maxElementsPerBatch);
        int start = 0;
        do
        {
            int end = Math.Min(start + size, elementsCount);
            funcHandle.InitializeBatchRange(start, end);
            LoopFuncContainer<T> container = _funcContainersPool.GetOrCreate<T>();
            container.Initialize(funcHandle);
            AddFunction(container);
            start = end;
        } while (start < elementsCount);
    }

    public void AddFunction(ILoopFuncContainer container)
    {
        _functions.Add(container);
        _currentStepFunctionsCount++;
    }

    public void EndStep() => _functionsPerStep.Add(_currentStepFunctionsCount);

    /// <summary>Completes the previous run and lets the owner schedule the next one.</summary>
    public void PrepareLoop()
    {
        CompleteLoop();
        _isLoopCompleted = false;
        bool isFilled = false;
        try
        {
            RaisePreExecutionEvent();
            isFilled = true;
        }
        finally
        {
            // Don't leave functions for the next run if the owner threw an exception or already called `CompleteLoop`.
            if (!isFilled || _isLoopCompleted)
                ClearPreviousFrameData();
        }
    }

    public void ExecuteLoop(bool isMultiThreaded)
    {
        _runsInBackground = isMultiThreaded && !_forceMainThread;
        _forceMainThread = false;
        if (_runsInBackground)
            _loopHandlingThread.StartExecute(_functions, _functionsPerStep);
        else
            ExecuteFunctionsSequentially();
    }

    /// <summary>Waits for the run if it is still in progress.</summary>
    public void CompleteLoop()
    {
        if (_isLoopCompleted)
            return;
        if (_runsInBackground)
            _loopHandlingThread.Complete();
        ClearPreviousFrameData();
    }

    public void Delete()
    {
        _loopHandlingThread.Delete();
        ClearPreviousFrameData();
        _preLoopExecutionEvent = null;
    }

    private void RaisePreExecutionEvent()
    {
        _preLoopExecutionEvent.Alive?.Invoke();
    }

    private void ExecuteFunctionsSequentially()
    {
        foreach (ILoopFuncContainer function in _functions)
            function.Execute();
    }

    private void ClearPreviousFrameData()
    {
        _functionsPerStep.Clear();
        foreach (ILoopFuncContainer function in _functions)
            _funcContainersPool.Release(function);
        _functions.Clear();
        _runsInBackground = false;
        _isLoopCompleted = true;
    }

    /// <summary>Unused containers, by the type of job that they store.</summary>
    public sealed class LoopFuncContainersPool
    {
        private readonly Dictionary<Type, Stack<ILoopFuncContainer>> _pools = [];

        public LoopFuncContainer<T> GetOrCreate<T>()
            where T : struct, ILoopFuncHandle, ILoopFuncBatchHandle
        {
            return PoolOf(typeof(LoopFuncContainer<T>)).TryPop(out ILoopFuncContainer? free)
                ? (LoopFuncContainer<T>)free
                : new LoopFuncContainer<T>();
        }

        public void Release(ILoopFuncContainer funcContainer)
        {
            funcContainer.Clear();
            PoolOf(funcContainer.GetType()).Push(funcContainer);
        }

        private Stack<ILoopFuncContainer> PoolOf(Type type)
        {
            if (!_pools.TryGetValue(type, out Stack<ILoopFuncContainer>? pool))
            {
                pool = [];
                _pools[type] = pool;
            }
            return pool;
        }
    }
}
