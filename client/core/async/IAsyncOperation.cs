using System.Collections;

public delegate void AsyncOperationEvent(IAsyncOperation operation);

/// <summary>
/// Long work with a name, an end and perhaps an error. Its body is a routine: one given to it, or <see cref="OnExecute"/>.
/// </summary>
public class IAsyncOperation
{
    private bool _isDone;
    private bool _isRunning;
    private string? _error;
    private AsyncOperationEvent? _doneEvent;

    // The routine that this operation runs as, when it runs inside no other.
    private RoutineEx? _routineEx;

    public IAsyncOperation()
    {
    }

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

    /// <summary>The operation has been in the queue. Set for good.</summary>
    public bool Queued { get; set; }

    /// <summary>Loaded scenes may come alive while this runs.</summary>
    public bool AllowSceneActivation { get; set; }

    /// <summary>The player may see the operation's progress.</summary>
    public bool ShowProgression { get; set; }

    /// <summary>The last run has ended, well or not.</summary>
    public bool IsDone
    {
        get => _isDone;
        protected set => _isDone = value;
    }

    public bool IsRunning => _isRunning;
    public bool IsSuccessFull => string.IsNullOrEmpty(_error);
    public string? Error => _error;

    /// <summary>Local time at which the last run started.</summary>
    public DateTime StartTime { get; private set; }

    /// <summary>What log lines call this operation.</summary>
    public virtual string FormatName => string.IsNullOrEmpty(Name) ? GetType().Name : Name;

    public virtual bool HasProgress => false;

    /// <summary>How much of the operation is done, from 0 to 1.</summary>
    public virtual float Progress => 0f;

    private static AsyncOperationManager Manager => AsyncOperationManager.Instance;

    /// <summary>Starts the operation now, outside the queue.</summary>
    public void Execute() => Manager.Executes(this);

    public virtual void Abort()
    {
        if (_isRunning) Manager.Aborts(this);
    }

    /// <summary>The body of an operation that was given none. It reports a failure with <see cref="_SetError"/> before it ends.</summary>
    public virtual IEnumerator OnExecute()
    {
        yield break;
    }

    /// <summary>Records why the operation failed. Stays until <see cref="Reset"/>, or until it is set to nothing.</summary>
    public void _SetError(string? error)
    {
        if (!string.IsNullOrEmpty(error)) Logger.LogError(FormatName, error);
        _error = error;
    }

    /// <summary>Makes a finished operation like new.</summary>
    public void Reset()
    {
        if (_isRunning) Logger.LogError(FormatName, "Operation is running do not reset during running");
        _error = null;
        _isDone = false;
    }

    internal void _Start()
    {
        if (_isRunning) Logger.LogError(FormatName, "Operation is running");
        _isRunning = true;
        _isDone = false;
        StartTime = DateTime.Now;
    }

    internal void _Stop()
    {
        if (!_isRunning) Logger.LogError(FormatName, "Operation is not running");
        _End();
        if (IsSuccessFull) _FireDoneEvent();
    }

    /// <summary>Ends a run without telling anyone.</summary>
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
