using System.Collections;

/// <summary>Runs its members one after the other. One that fails stops nobody; its error becomes the group's.</summary>
public class QueuedAsyncOperations : IAsyncOperationGroup
{
    private IAsyncOperation? _currentOperation;

    public override string FormatName => _currentOperation?.FormatName ?? "";
    public override bool HasProgress => _currentOperation?.HasProgress ?? false;
    public override float Progress => _currentOperation?.Progress ?? 0f;

    public override void Abort()
    {
        if (!IsRunning) return;
        IAsyncOperation? current = _currentOperation;
        base.Abort();
        // A group inside another routine isn't stopped with one of its own.
        current?.Abort();
    }

    public override IEnumerator OnExecute()
    {
        try
        {
            // An abort makes a group done while its body still has members left.
            while (_operations.Count > 0 && !IsDone)
            {
                IAsyncOperation current = _currentOperation = _operations[0];
                yield return current;
                if (!current.IsSuccessFull) _SetError(current.Error);
                int place = _operations.IndexOf(current);
                if (place >= 0) RemoveOperationAt(place);
            }
        }
        finally
        {
            _currentOperation = null;
        }
    }
}
