/// <summary>A download, with the information that screens need.</summary>
public interface IFetch
{
    bool Silent { get; }
    bool CanCancel { get; }
    bool Waiting { get; }
    bool Downloaded { get; }
    bool HasRequest { get; }

    /// <summary>In bytes.</summary>
    long Size { get; }

    /// <summary>Number of bytes that have arrived.</summary>
    long DownloadedSize { get; }

    bool IsVisible();
}

/// <summary>All current downloads of one kind, with the totals that screens display. All sizes are in bytes.</summary>
public abstract class FetchOperations<T> : ParallelAsyncOperations
    where T : IAsyncOperation, IFetch
{
    // Finished downloads still count after their removal, so that the displayed progress never decreases.
    private readonly List<T> _finished = [];
    private long _finishedSize;

    protected FetchOperations() => ShowProgression = true;

    public override string FormatName => string.Concat(_operations.Select(static operation => $"{operation.FormatName}; "));
    public string FormatNameNoSilent =>
        string.Concat(_operations.OfType<T>().Where(static fetch => !fetch.Silent).Select(static fetch => $"{fetch.FormatName}; "));
    public override float Progress => Maths.Clamp01(base.Progress);

    protected long ActiveSize => Sum(static fetch => fetch.HasRequest || !fetch.Waiting ? fetch.Size : 0);
    protected long VisibleSize => _finishedSize + Sum(static fetch => fetch.IsVisible() ? fetch.Size : 0);
    protected long VisibleDownloadedSize => _finishedSize + Sum(static fetch => fetch.IsVisible() ? fetch.DownloadedSize : 0);

    public bool HasOneOperationVisible() => Any(static fetch => fetch.IsVisible());

    public bool HasOneOperationCancelable() => Any(static fetch => fetch is { CanCancel: true, Silent: false });

    public int OperationActiveCount()
    {
        int count = 0;
        foreach (IAsyncOperation operation in _operations)
            if (operation is T { Waiting: false })
                count++;
        return count;
    }

    public float ProgressVisible()
    {
        long size = VisibleSize;
        return size < 1 ? 0f : Maths.Clamp01((float)((double)VisibleDownloadedSize / size));
    }

    public override void RemoveOperation(IAsyncOperation operation)
    {
        if (operation is T { Downloaded: true } fetch && fetch.IsVisible() && !_finished.Contains(fetch))
        {
            _finishedSize += fetch.DownloadedSize;
            _finished.Add(fetch);
        }
        if (!_operations.Exists(static member => !member.IsSuccessFull))
            _SetError("");
        base.RemoveOperation(operation);
    }

    internal List<T> List() => [.. _operations.OfType<T>()];

    protected void ClearFinished()
    {
        _finishedSize = 0;
        _finished.Clear();
    }

    protected bool Any(Func<T, bool> fits)
    {
        foreach (IAsyncOperation operation in _operations)
            if (operation is T fetch && fits(fetch))
                return true;
        return false;
    }

    private long Sum(Func<T, long> size)
    {
        long sum = 0;
        foreach (IAsyncOperation operation in _operations)
            if (operation is T fetch)
                sum += size(fetch);
        return sum;
    }
}
