using System.Collections;

namespace Social;

// Runs operations one after the other. If an operation takes too long, the next one starts anyway.
public abstract partial class SocialAPI
{
    /// <summary>Seconds after which the next operation starts anyway. Doesn't apply to operations that wait for the player.</summary>
    public const float MaxOperationDuration = 20f;

    private readonly Queue<WaitingOperation> _operations = new();
    private IAsyncOperation? _sequencerOperation;

    /// <summary>The state of an operation.</summary>
    public enum OperationState
    {
        Idle = 0,
        Running = 1,
        Success = 2,
        Failed = 3,
        Cancelled = 4,
    }

    public enum TimeOutType
    {
        /// <summary>For operations that wait for the player.</summary>
        NoTimeOut = 0,
        NormalTimeOut = 1,
    }

    /// <summary>Queues an operation. The adapter runs its operations one after the other.</summary>
    /// <param name="operation">
    /// The routine to run. It stores its result in the <see cref="WaitingOperation.State"/> of the operation that is passed to it.
    /// </param>
    protected void ExecuteOperation(Func<WaitingOperation, IEnumerator> operation, TimeOutType timeOutType)
    {
        if (_socialManager.DebugMode)
            DebugLog($"{operation.Method.Name} executed by {Environment.StackTrace}");
        RunDelayedOperation(operation, timeOutType);
    }

    /// <summary>Runs the operation when its turn comes.</summary>
    private void RunDelayedOperation(Func<WaitingOperation, IEnumerator> operation, TimeOutType timeOutType)
    {
        _operations.Enqueue(new WaitingOperation(operation, timeOutType));
        if (_sequencerOperation is { IsDone: false })
            return;
        _sequencerOperation = new IAsyncOperation(SequenceOperation(), "Social sequencing");
        _sequencerOperation.Execute();
    }

    private IEnumerator SequenceOperation()
    {
        while (_operations.Count > 0)
        {
            yield return null;
            yield return RunNowOperation(_operations.Dequeue());
            yield return null;
        }
    }

    /// <summary>Runs an operation. If it takes too long, it counts as failed. Its routine continues, so that a late response is still used.</summary>
    private IEnumerator RunNowOperation(WaitingOperation operation)
    {
        double end = operation.TimeOutType == TimeOutType.NoTimeOut ? double.PositiveInfinity : Clock.RealTimeExact + MaxOperationDuration;
        RoutineEx routine = RoutineManager.Start(operation.Routine(operation));
        while (!routine.IsDone)
        {
            if (Clock.RealTimeExact >= end)
            {
                Logger.LogWarning(GetType().Name, "Operation took too long to execute. Abort it!");
                operation.Abort();
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>An operation of the queue. It has its own state, so that a late response can't end a later operation.</summary>
    protected sealed class WaitingOperation(Func<WaitingOperation, IEnumerator> routine, TimeOutType timeOutType)
    {
        private OperationState _operationState;
        private bool _isAborted;

        public Func<WaitingOperation, IEnumerator> Routine => routine;
        public TimeOutType TimeOutType => timeOutType;

        /// <summary>State of the operation's latest request. An aborted operation stays failed.</summary>
        public OperationState State
        {
            get => _operationState;
            set
            {
                if (!_isAborted)
                    _operationState = value;
            }
        }

        public bool IsRunning => _operationState == OperationState.Running;

        /// <summary>Result for the operation's callback.</summary>
        public ResultState Result =>
            _operationState switch
            {
                OperationState.Success => ResultState.Success,
                OperationState.Cancelled => ResultState.Cancelled,
                _ => ResultState.Failed,
            };

        public void Abort()
        {
            _operationState = OperationState.Failed;
            _isAborted = true;
        }
    }
}
