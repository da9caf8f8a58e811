using System.Collections;

/// <summary>Runs its operations in parallel and ends with the last of them.</summary>
public class ParallelAsyncOperations : IAsyncOperationGroup
{
    // The errors that have already been reported, by operation.
    private readonly Dictionary<IAsyncOperation, string?> _reportedErrors = [];

    public override bool HasProgress => _operations.Exists(static operation => operation.HasProgress);

    /// <summary>The mean progress of the remaining operations that report one.</summary>
    public override float Progress
    {
        get
        {
            float sum = 0f;
            int count = 0;
            foreach (IAsyncOperation operation in _operations)
            {
                if (!operation.HasProgress)
                    continue;
                sum += operation.Progress;
                count++;
            }
            return count == 0 ? 0f : sum / count;
        }
    }

    public override IEnumerator OnExecute()
    {
        try
        {
            while (!IsDone && RunMembers())
                yield return null;
        }
        finally
        {
            _reportedErrors.Clear();
            // Operations remain only if the group was stopped or aborted.
            for (int i = _operations.Count - 1; i >= 0; i--)
                if (i < _operations.Count)
                    _operations[i].Abort();
        }
    }

    /// <summary>Starts new operations and removes the ones that have ended. Returns whether any remain.</summary>
    private bool RunMembers()
    {
        int i = 0;
        while (i < _operations.Count)
        {
            IAsyncOperation operation = _operations[i];
            if (!operation.IsRunning && !operation.IsDone)
                operation.Execute();
            ReportError(operation);
            if (!operation.IsRunning && operation.IsDone)
                RemoveOperation(operation);
            if (i < _operations.Count && ReferenceEquals(_operations[i], operation))
                i++;
        }
        return _operations.Count > 0;
    }

    private void ReportError(IAsyncOperation operation)
    {
        if (operation.IsSuccessFull)
            return;
        if (_reportedErrors.TryGetValue(operation, out string? reported) && reported == operation.Error)
            return;
        _reportedErrors[operation] = operation.Error;
        _SetError(operation.Error);
    }
}
