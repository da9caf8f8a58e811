/// <summary>A group of operations that runs as one operation. Finished operations are removed from the group.</summary>
public abstract class IAsyncOperationGroup : IAsyncOperation
{
    protected readonly List<IAsyncOperation> _operations = [];

    public int OperationCount => _operations.Count;

    public IAsyncOperation GetOperation(int index) => _operations[index];

    public virtual IAsyncOperation AddOperation(IAsyncOperation operation)
    {
        _operations.Add(operation);
        if (IsDone && !operation.IsDone)
            IsDone = false;
        return operation;
    }

    public virtual void RemoveOperationAt(int index) => _operations.RemoveAt(index);

    public virtual void RemoveOperation(IAsyncOperation operation) => _operations.Remove(operation);
}
