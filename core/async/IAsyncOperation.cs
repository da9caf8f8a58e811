using System.Collections;

public delegate void AsyncOperationEvent(IAsyncOperation operation);

/// <summary>A long task. Its body is the given routine, or <see cref="OnExecute"/>.</summary>
public class IAsyncOperation
{
    private bool _isDone;
    private bool _isRunning;
    private string? _error;
    private AsyncOperationEvent? _doneEvent;

    // The operation's own routine; null when it runs inside another one.
    private RoutineEx? _routineEx;

    public IAsyncOperation() { }

    public IAsyncOperation(IEnumerator? enumerator, string? name)
    {
        Enumerator = enumerator;
        Name = name;
    }

    /// <summary>Raised when the operation ends without an error.</summary>
    public event AsyncOperationEvent Done
    {
        add => _doneEvent += value;
        remove => _doneEvent -= value;
    }

    public string? Name { get; set; }
    public IEnumerator? Enumerator { get; set; }

    /// <summary>Whether the operation was ever queued. Never reset.</summary>
    public bool Queued { get; set; }

    /// <summary>Whether loaded levels wait for the end of this operation before they are activated.</summary>
    public bool AllowSceneActivation { get; set; }

    /// <summary>Nothing reads this property.</summary>
    public bool ShowProgression { get; set; }

    /// <summary>Whether the last run has ended, successfully or not.</summary>
    public bool IsDone
    {
        get => _isDone;
        protected set => _isDone = value;
    }

    public bool IsRunning => _isRunning;
    public bool IsSuccessFull => string.IsNullOrEmpty(_error);
    public string? Error => _error;

    /// <summary>Start of the last run, in local time.</summary>
    public DateTime StartTime { get; private set; }

    /// <summary>The name of the operation in log lines.</summary>
    public virtual string FormatName => string.IsNullOrEmpty(Name) ? GetType().Name : Name;

    public virtual bool HasProgress => false;

    /// <summary>Progress from 0 to 1.</summary>
    public virtual float Progress => 0f;

    private static AsyncOperationManager Manager => AsyncOperationManager.Instance;

    /// <summary>Starts the operation immediately.</summary>
    public void Execute() => Manager.Executes(this);

    public virtual void Abort()
    {
        if (_isRunning)
            Manager.Aborts(this);
    }

    /// <summary>The body of operations without a given routine. It reports failures with <see cref="_SetError"/>.</summary>
    public virtual IEnumerator OnExecute()
    {
        yield break;
    }

    /// <summary>Sets the error, which marks the operation as failed. Null removes the error.</summary>
    public void _SetError(string? error)
    {
        if (!string.IsNullOrEmpty(error))
            Logger.LogError(FormatName, error);
        _error = error;
    }

    /// <summary>Resets a finished operation, so that it can run again.</summary>
    public void Reset()
    {
        if (_isRunning)
            Logger.LogError(FormatName, "Operation is running do not reset during running");
        _error = null;
        _isDone = false;
    }

    internal void _Start()
    {
        if (_isRunning)
            Logger.LogError(FormatName, "Operation is running");
        _isRunning = true;
        _isDone = false;
        StartTime = DateTime.Now;
    }

    internal void _Stop()
    {
        if (!_isRunning)
            Logger.LogError(FormatName, "Operation is not running");
        _End();
        if (IsSuccessFull)
            _FireDoneEvent();
    }

    /// <summary>Ends a run without raising <see cref="Done"/>.</summary>
    internal void _End()
    {
        _isRunning = false;
        _isDone = true;
        _routineEx = null;
    }

    internal void _FireDoneEvent()
    {
        Utils.InvokeEach(_doneEvent.Alive, handler => handler(this));
    }

    internal RoutineEx? _Routine
    {
        get => _routineEx;
        set => _routineEx = value;
    }
}
