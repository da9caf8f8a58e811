namespace Zorvik.DownloadableData;

/// <summary>All downloads that are going on, and what screens say of them.</summary>
public sealed class DownloadableDataParallelAsyncOperations : ParallelAsyncOperations
{
    // Downloads that have left still count, so that the shown progress never falls back.
    private readonly List<DownloadableDataOperation> _dowloadableDataOperationsAlreadyDownloaded = [];
    private long _sizeAlreadyDownloaded;

    public DownloadableDataParallelAsyncOperations() => ShowProgression = true;

    public override string FormatName => string.Concat(_operations.Select(static operation => $"{operation.FormatName}; "));
    public string FormatNameNoSilent =>
        string.Concat(_operations.Where(static operation => operation is not DownloadableDataOperation { Silent: true }).Select(static operation => $"{operation.FormatName}; "));
    public override float Progress => Maths.Clamp01(base.Progress);

    public void SetSilent(bool value)
    {
        foreach (IAsyncOperation operation in _operations)
            if (operation is DownloadableDataOperation download) download.Silent = value;
    }

    public void ComputeDataTagsVisibleDownloading(List<DownloadableDataTag>? tags) => Collect(tags, static download => download.IsVisible());
    public void ComputeDataTagsNotVisibleDownloading(List<DownloadableDataTag>? tags) => Collect(tags, static download => download.Silent);

    public bool HasOneOperationVisible() => Has(static download => download.IsVisible());
    public bool HasOneOperationCancelable() => Has(static download => download is { CanCancel: true, Silent: false });
    public bool HasOneOperationSilent() => Has(static download => download.Silent);

    public int OperationActiveCount()
    {
        int count = 0;
        foreach (IAsyncOperation operation in _operations)
            if (operation is DownloadableDataOperation { Waiting: false }) count++;
        return count;
    }

    // All in bytes.

    public long GetDownloadableDataTagsWithActiveOperationsSize() =>
        Sum(static download => download.HasRequest || !download.Waiting ? download.GetDownloadableDataTagSize() : 0);

    public long GetDownloadableDataTagsVisibleSize() =>
        _sizeAlreadyDownloaded + Sum(static download => download.IsVisible() ? download.GetDownloadableDataTagSize() : 0);

    public long GetDownloadableDataTagsVisibleDownloadedSize() =>
        _sizeAlreadyDownloaded + Sum(static download => download.IsVisible() ? download.GetDownloadableDataTagDownloadedSize() : 0);

    public float ProgressVisible()
    {
        long size = GetDownloadableDataTagsVisibleSize();
        return size < 1 ? 0f : Maths.Clamp01((float)((double)GetDownloadableDataTagsVisibleDownloadedSize() / size));
    }

    public void ClearDownloadableDataOperationsAlreadyDownloaded()
    {
        _sizeAlreadyDownloaded = 0;
        _dowloadableDataOperationsAlreadyDownloaded.Clear();
    }

    public override void RemoveOperation(IAsyncOperation operation)
    {
        if (operation is DownloadableDataOperation { Downloaded: true } download && download.IsVisible()
            && !_dowloadableDataOperationsAlreadyDownloaded.Contains(download))
        {
            _sizeAlreadyDownloaded += download.GetDownloadableDataTagDownloadedSize();
            _dowloadableDataOperationsAlreadyDownloaded.Add(download);
        }
        if (!_operations.Exists(static member => !member.IsSuccessFull)) _SetError("");
        base.RemoveOperation(operation);
    }

    internal List<DownloadableDataOperation> ListDownloads() => [.. _operations.OfType<DownloadableDataOperation>()];

    private void Collect(List<DownloadableDataTag>? tags, Func<DownloadableDataOperation, bool> fits)
    {
        if (tags is null) return;
        tags.Clear();
        foreach (IAsyncOperation operation in _operations)
            if (operation is DownloadableDataOperation { IsDone: false } download && fits(download)) tags.Add(download.DownloadableDataTag);
    }

    private bool Has(Func<DownloadableDataOperation, bool> fits)
    {
        foreach (IAsyncOperation operation in _operations)
            if (operation is DownloadableDataOperation download && fits(download)) return true;
        return false;
    }

    private long Sum(Func<DownloadableDataOperation, long> size)
    {
        long sum = 0;
        foreach (IAsyncOperation operation in _operations)
            if (operation is DownloadableDataOperation download) sum += size(download);
        return sum;
    }
}
