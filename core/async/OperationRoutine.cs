using System.Collections;

/// <summary>The routine around an operation's body: starts the operation, runs the body and ends the operation.</summary>
internal sealed class OperationRoutine(AsyncOperationManager manager, IAsyncOperation operation) : IEnumerator, IDisposable
{
    private bool _isStarted;
    private bool _isEnded;

    public object? Current { get; private set; }

    public bool MoveNext()
    {
        if (_isEnded)
            return false;
        if (_isStarted)
        {
            _isEnded = true;
            manager.End(operation);
            return false;
        }
        _isStarted = true;
        manager.Begin(operation);
        Current = operation.Enumerator ?? operation.OnExecute();
        return true;
    }

    public void Fail(Exception error)
    {
        if (operation.IsRunning)
            operation._SetError($"{error.GetType().Name}: {error.Message}");
    }

    /// <summary>Ends the operation if the routine stops before the body has ended.</summary>
    public void Dispose()
    {
        if (!_isStarted || _isEnded)
            return;
        _isEnded = true;
        manager.Drop(operation);
    }

    void IEnumerator.Reset() => throw new NotSupportedException();
}
