using System.Collections;

/// <summary>Runs its operations one by one. If an operation fails, the group takes over the error and continues.</summary>
public class QueuedAsyncOperations : IAsyncOperationGroup
{
    private IAsyncOperation? _currentOperation;

    public override string FormatName => _currentOperation?.FormatName ?? "";
    public override bool HasProgress => _currentOperation?.HasProgress ?? false;
    public override float Progress => _currentOperation?.Progress ?? 0f;

    public override void Abort()
    {
        if (!IsRunning)
            return;
        IAsyncOperation? current = _currentOperation;
        base.Abort();
        // Stopping the group doesn't stop this operation if the group runs inside another routine.
        current?.Abort();
    }

    public override IEnumerator OnExecute()
    {
        try
        {
            // `Abort` sets `IsDone`, but doesn't remove the remaining operations.
            while (_operations.Count > 0 && !IsDone)
            {
                IAsyncOperation current = _operations[0];
                _currentOperation = current;
                yield return current;
                if (!current.IsSuccessFull)
                    _SetError(current.Error);
                int place = _operations.IndexOf(current);
                if (place >= 0)
                    RemoveOperationAt(place);
            }
        }
        finally
        {
            _currentOperation = null;
        }
    }
}
