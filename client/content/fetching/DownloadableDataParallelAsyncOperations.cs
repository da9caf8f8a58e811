namespace Zorvik.DownloadableData;

/// <summary>All current downloads.</summary>
public sealed class DownloadableDataParallelAsyncOperations : FetchOperations<DownloadableDataOperation>
{
    public void SetSilent(bool value)
    {
        foreach (DownloadableDataOperation download in List())
            download.Silent = value;
    }

    public void ComputeDataTagsVisibleDownloading(List<DownloadableDataTag>? tags) =>
        Collect(tags, static download => download.IsVisible());

    public void ComputeDataTagsNotVisibleDownloading(List<DownloadableDataTag>? tags) => Collect(tags, static download => download.Silent);

    public bool HasOneOperationSilent() => Any(static download => download.Silent);

    // The sizes are in bytes.

    public long GetDownloadableDataTagsWithActiveOperationsSize() => ActiveSize;

    public long GetDownloadableDataTagsVisibleSize() => VisibleSize;

    public long GetDownloadableDataTagsVisibleDownloadedSize() => VisibleDownloadedSize;

    public void ClearDownloadableDataOperationsAlreadyDownloaded() => ClearFinished();

    private void Collect(List<DownloadableDataTag>? tags, Func<DownloadableDataOperation, bool> fits)
    {
        if (tags is null)
            return;
        tags.Clear();
        foreach (IAsyncOperation operation in _operations)
            if (operation is DownloadableDataOperation { IsDone: false } download && fits(download))
                tags.Add(download.DownloadableDataTag);
    }
}
