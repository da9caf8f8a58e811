using System.Collections;

/// <summary>Runs operations. They start immediately, or one by one from a queue. An operation can also run as part of another routine.</summary>
[StaticConstructor]
public sealed class AsyncOperationManager : TrueSingleton<AsyncOperationManager>
{
    private readonly Dictionary<string, TimeSpan> _operationsLength = [];
    private readonly List<IAsyncOperation> _queuedOperations = [];
    private readonly List<IAsyncOperation> _allowSceneActivationOperations = [];
    private IAsyncOperation? _currentQueuedOperation;

    public bool HasQueuedOperations => _queuedOperations.Count > 0;
    public bool HasAllowSceneActivationOperations => _allowSceneActivationOperations.Count > 0;
    public IAsyncOperation? CurrentQueuedOperation => _currentQueuedOperation;

    /// <summary>Total run time by operation name.</summary>
    public Dictionary<string, TimeSpan> Stats => _operationsLength;

    private static void StaticConstructor() => SceneUpdateManager.UpdateEvent += Instance.UpdateOperations;

    protected override void OnEnable() => SceneUpdateManager.UpdateEvent += UpdateOperations;

    protected override void OnNullify() => SceneUpdateManager.UpdateEvent -= UpdateOperations;

    public void ClearStats() => _operationsLength.Clear();

    public void AddQueuedOperation(IAsyncOperation operation)
    {
        operation.Queued = true;
        _queuedOperations.Add(operation);
    }

    public IAsyncOperation AddQueuedOperation(IEnumerator enumerator, string name)
    {
        var operation = new IAsyncOperation(enumerator, name);
        AddQueuedOperation(operation);
        return operation;
    }

    /// <summary>Puts an operation at the head of the queue. An operation that is already running continues in parallel.</summary>
    public void AddFirstQueuedOperation(IAsyncOperation operation)
    {
        operation.Queued = true;
        _queuedOperations.Insert(0, operation);
    }

    public void UpdateOperations()
    {
        while (_queuedOperations.Count > 0)
        {
            IAsyncOperation head = _queuedOperations[0];
            if (!head.IsRunning && !head.IsDone)
                head.Execute();
            if (!head.IsDone)
                break;
            _queuedOperations.Remove(head);
        }
        for (int i = _allowSceneActivationOperations.Count - 1; i >= 0; i--)
            if (_allowSceneActivationOperations[i].IsDone)
                _allowSceneActivationOperations.RemoveAt(i);
    }

    /// <summary>Starts an operation as a routine of its own.</summary>
    public RoutineEx Executes(IAsyncOperation operation)
    {
        var routine = new RoutineEx(ExecuteOperationRoutine(operation));
        operation._Routine = routine;
        return RoutineManager.Start(routine);
    }

    /// <summary>Returns a routine that runs the operation. The caller has to step it.</summary>
    public IEnumerator ExecuteOperationRoutine(IAsyncOperation operation) => new OperationRoutine(this, operation);

    /// <summary>Stops an operation and removes it from the queue. An aborted operation without an error counts as successful.</summary>
    public void Aborts(IAsyncOperation operation)
    {
        bool wasRunning = operation.IsRunning;
        RemoveOperation(operation);
        _queuedOperations.Remove(operation);
        RoutineManager.Stop(operation._Routine);
        // An operation inside another routine is only marked as ended. Its body continues.
        if (operation.IsRunning)
            operation._Stop();
        else if (wasRunning && operation.IsSuccessFull)
            operation._FireDoneEvent();
    }

    internal void Begin(IAsyncOperation operation)
    {
        if (operation.Queued)
            _currentQueuedOperation = operation;
        if (operation.AllowSceneActivation)
            _allowSceneActivationOperations.Add(operation);
        operation._Start();
    }

    internal void End(IAsyncOperation operation)
    {
        bool wasRunning = operation.IsRunning;
        try
        {
            if (wasRunning)
                operation._Stop();
        }
        finally
        {
            RemoveOperation(operation);
        }
        if (wasRunning)
            AddDuration(operation);
    }

    /// <summary>Ends an operation whose routine was stopped.</summary>
    internal void Drop(IAsyncOperation operation)
    {
        if (operation.IsRunning)
            operation._End();
        RemoveOperation(operation);
        _queuedOperations.Remove(operation);
    }

    private void RemoveOperation(IAsyncOperation operation)
    {
        if (_currentQueuedOperation == operation)
            _currentQueuedOperation = null;
        _allowSceneActivationOperations.Remove(operation);
    }

    private void AddDuration(IAsyncOperation operation)
    {
        string key = string.IsNullOrEmpty(operation.Name) ? operation.GetType().Name : operation.Name;
        _operationsLength[key] = _operationsLength.GetValueOrDefault(key) + (DateTime.Now - operation.StartTime);
    }
}
