using System.Collections;
using Analytics;
using Zorvik.GameManagement;

namespace Zorvik.DownloadableData;

// Each tag has one operation while it is being downloaded or its bundle is in use.
public partial class DownloadableDataManager
{
    /// <summary>Real seconds for which the game retries a download that it waits for.</summary>
    private const double RetryTimeout = 30.0;
    private const float MinRetryDelay = 2f;
    private const float MaxRetryDelay = 10f;

    private readonly Dictionary<string, DownloadableDataOperation> _downloadDataOperations = [];
    private readonly DownloadableDataParallelAsyncOperations _parallelOperations = new();
    private readonly List<DownloadableDataTag> _listTagsError = [];
    private string _lastError = "";
    private bool _isInitialized;
    private DownloadableDataService? _downloadableDataService;
    private Listeners<Action<DownloadableDataTag>> _eventDataTagDownloaded;

    /// <summary>Raised when a bundle has been downloaded.</summary>
    public event Action<DownloadableDataTag> EventDataTagDownloaded
    {
        add => _eventDataTagDownloaded.Add(value);
        remove => _eventDataTagDownloaded.Remove(value);
    }

    /// <summary>Returns whether a tag is being downloaded or its bundle is in use.</summary>
    public bool IsDownloading(DownloadableDataTag tag) => _downloadDataOperations.ContainsKey(GetKey(tag));

    /// <summary>
    /// Returns whether another download may start. One silent and `_simultaneousDownload` visible downloads can run at the same time.
    /// </summary>
    public bool CanAddActiveOperation(bool silent)
    {
        int count = 0;
        foreach (DownloadableDataOperation operation in _downloadDataOperations.Values)
            if (!operation.Waiting && !operation.IsDone && operation.Silent == silent)
                count++;
        return count < (silent ? 1 : _simultaneousDownload);
    }

    public bool HasDownloadableDataOperationError() => _listTagsError.Count > 0;

    /// <summary>Downloads the bundle of a tag, or waits for it if it is already being downloaded.</summary>
    /// <param name="silent">Whether the download is hidden from the player.</param>
    /// <param name="canCancel">Whether the player can cancel the download. The game waits for visible downloads that can't be cancelled.</param>
    /// <param name="asyncResource">The resource that will be loaded from the bundle.</param>
    public IEnumerator LoadDownloadableData(DownloadableDataTag? tag, bool silent, bool canCancel, AsyncResource? asyncResource = null)
    {
        Init();
        if (tag is null || tag.DownloadType == DownloadableDataDownloadType.PreInstalled)
            yield break;
        string key = GetKey(tag);
        if (!_downloadDataOperations.TryGetValue(key, out DownloadableDataOperation? operation))
        {
            _downloadableDataService ??= AnalyticsManager.TryGetInstance?.GetService<DownloadableDataService>();
            _downloadableDataService?.StartDownloadingDataTag(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new DownloadableDataStartDownloadingDataTagParameters { DataTag = tag, BackgroundDownload = silent }
            );
            operation = new DownloadableDataOperation(tag, silent, canCancel, waiting: !CanAddActiveOperation(silent));
            _downloadDataOperations.Add(key, operation);
            AddRef(operation, asyncResource);
            Run(operation);
            while (operation.Waiting)
            {
                if (CanAddActiveOperation(operation.Silent))
                    operation.Waiting = false;
                yield return null;
            }
            while (!operation.IsDone)
                yield return null;
            if (operation is { IsBlocking: true, ErrorOnDownloading: true })
                yield return RetryDownload(operation);
            if (operation.Downloaded)
                _eventDataTagDownloaded.Alive?.Invoke(tag);
        }
        else
        {
            AddRef(operation, asyncResource);
            Join(operation, silent, canCancel);
            while (!operation.IsDone || WillRetry(operation))
                yield return null;
        }

        if (asyncResource is not null && operation is { Downloaded: true, HasRequest: true })
        {
            yield return operation.OpenBundle();
            operation.FillAsyncResourceBundle(asyncResource);
        }
        if (IsHeld(operation))
            Finish(key, operation);
    }

    /// <summary>Waits until a resource's bundle is on the device, and downloads it if necessary.</summary>
    public virtual IEnumerator PreloadAssetBundleRoutine(AsyncResource resource)
    {
        DownloadableDataTag tag = FindDownloadableDataTagByAssetBundleFilePath(resource.FilePath);
        if (tag.DownloadType != DownloadableDataDownloadType.PreInstalled)
            yield return LoadDownloadableData(tag, silent: false, canCancel: false, resource);
    }

    /// <summary>Downloads all bundles for the current graphics settings.</summary>
    public void LoadAllDownloadableData(bool silent, bool canCancel)
    {
        Init();
        var all = new ParallelAsyncOperations();
        foreach (DownloadableDataTag tag in _tags)
            if (IsDownlodableDataTagValidWithQualitiesFormating(tag))
                all.AddOperation(new IAsyncOperation(LoadDownloadableData(tag, silent, canCancel), nameof(LoadAllDownloadableData)));
        all.Execute();
    }

    /// <summary>Cancels the requests that the player can cancel.</summary>
    /// <param name="tags">Null means all.</param>
    public void CancelRequests(List<DownloadableDataTag>? tags)
    {
        foreach (DownloadableDataOperation operation in _parallelOperations.List())
            if (operation.CanCancel && (tags is null || tags.Contains(operation.DownloadableDataTag)))
                operation.Abort();
        ClearErrors();
        _parallelOperations.ClearDownloadableDataOperationsAlreadyDownloaded();
    }

    public void RetryErrorRequests()
    {
        IAsyncOperation[] again = _listTagsError
            .Select(tag => new IAsyncOperation(LoadDownloadableData(tag, silent: false, canCancel: true), nameof(LoadDownloadableData)))
            .ToArray();
        ClearErrors();
        foreach (IAsyncOperation operation in again)
            operation.Execute();
    }

    public void CancelAllRequests()
    {
        _versioning.Dispose();
        DownloadableDataOperation[] all = [.. _downloadDataOperations.Values];
        _downloadDataOperations.Clear();
        foreach (DownloadableDataOperation operation in all)
            operation.Abort();
        ClearErrors();
        DebugLog("CancelAllRequests");
    }

    /// <summary>Ends all downloads. The next request initialises the manager again.</summary>
    public void Shutdown()
    {
        CancelAllRequests();
        _isInitialized = false;
        if (IAsyncResourceManager.HasInstance)
            IAsyncResourceManager.Instance.ResourceRemoved -= ResourceRemoved;
    }

    public void Init()
    {
        if (_isInitialized)
            return;
        _isInitialized = true;
        if (IAsyncResourceManager.Instance is { } resources)
            resources.ResourceRemoved += ResourceRemoved;
        DebugLog("ResourceRemoved registered");
    }

    /// <summary>Called when bundles have been closed. Removes the downloads that no resource uses any more.</summary>
    public void ResourceRemoved(List<string>? paths)
    {
        foreach (string path in paths ?? [])
        {
            foreach (DownloadableDataOperation operation in _downloadDataOperations.Values)
                operation.RemoveRef(path);
        }
        RemovedUnusedRequests();
    }

    public void RemovedUnusedRequests()
    {
        foreach ((string key, DownloadableDataOperation operation) in _downloadDataOperations.ToArray())
        {
            if (!operation.Downloaded || !operation.IsDone || operation.IsRunning || operation.HasRef())
                continue;
            operation.Abort();
            _downloadDataOperations.Remove(key);
        }
    }

    private static string GetKey(DownloadableDataTag tag) => tag.Name.ToLowerInvariant();

    /// <summary>Returns whether the operation is still registered. It isn't after all operations have been cancelled.</summary>
    private bool IsHeld(DownloadableDataOperation operation) =>
        ReferenceEquals(_downloadDataOperations.GetValueOrDefault(GetKey(operation.DownloadableDataTag)), operation);

    private static void AddRef(DownloadableDataOperation operation, AsyncResource? resource)
    {
        if (resource is { FilePath.Length: > 0 })
            operation.AddRef(resource.FilePath);
    }

    /// <summary>Updates an operation for another caller. It is visible if any caller wants that.</summary>
    private static void Join(DownloadableDataOperation operation, bool silent, bool canCancel)
    {
        if (operation.Silent && !silent)
        {
            operation.Silent = false;
            if (operation.CanCancel && !canCancel)
                operation.CanCancel = false;
            if (operation.IsBlocking)
                AsyncOperationManager.Instance.AddFirstQueuedOperation(operation);
        }
        if (!operation.CanCancel && canCancel)
            operation.CanCancel = true;
    }

    private void Run(DownloadableDataOperation operation)
    {
        _parallelOperations.AddOperation(operation);
        if (operation.IsBlocking)
            AsyncOperationManager.Instance.AddFirstQueuedOperation(operation);
        if (!_parallelOperations.IsRunning)
            _parallelOperations.Execute();
    }

    private bool WillRetry(DownloadableDataOperation operation) =>
        operation is { IsBlocking: true, ErrorOnDownloading: true, HasFailedFinally: false } && IsHeld(operation);

    private IEnumerator RetryDownload(DownloadableDataOperation operation)
    {
        double failsSince = operation.LastProgressTime;
        float pause = MinRetryDelay;
        while (operation is { IsBlocking: true, ErrorOnDownloading: true })
        {
            double left = failsSince + RetryTimeout - Clock.RealTimeExact;
            if (left <= 0.0)
            {
                operation.GiveUp();
                yield break;
            }
            yield return (float)Math.Min(pause, left);
            if (!IsHeld(operation))
                yield break;
            operation.Reset();
            if (!_parallelOperations.IsRunning)
                _parallelOperations.Reset();
            _parallelOperations.RemoveOperation(operation);
            Run(operation);
            while (!operation.IsDone)
            {
                // An attempt that receives data may take longer.
                if (operation.HasReceivedNothing && Clock.RealTimeExact - failsSince > RetryTimeout)
                    operation.GiveUp();
                yield return null;
            }
            pause = Math.Min(pause * 2f, MaxRetryDelay);
        }
    }

    private void Finish(string key, DownloadableDataOperation operation)
    {
        if (operation is { CanCancel: true, Silent: false, ErrorOnDownloading: true })
        {
            _listTagsError.Add(operation.DownloadableDataTag);
            _lastError = operation.Error ?? "";
            _parallelOperations.RemoveOperation(operation);
        }
        // A failed download is removed even if resources refer to it.
        if (operation.Downloaded && operation.HasRef())
            return;
        operation.Abort();
        _downloadDataOperations.Remove(key);
        _parallelOperations.RemoveOperation(operation);
    }

    private void ClearErrors()
    {
        _lastError = "";
        _listTagsError.Clear();
    }
}
