using System.Collections;

namespace Zorvik.Odr;

// Each tag has one operation while it is being fetched or its bundles are in use.
public partial class OdrManager
{
    private const float SecondsBetweenRetries = 2f;

    private readonly Dictionary<string, OdrOperation> _requests = [];
    private readonly OdrParallelAsyncOperations _odrOperations = new();
    private readonly OdrTagsDownloaded _odrTagsDownloaded = new();
    private readonly List<OdrTag> _listOdrTagsError = [];

    public OdrParallelAsyncOperations OdrOperations => _odrOperations;

    /// <summary>Tags that were fetched before. For these, the disk is checked first.</summary>
    public OdrTagsDownloaded OdrTagsDownloaded => _odrTagsDownloaded;

    /// <summary>Returns whether another operation may start. Only running operations count towards the limits.</summary>
    public bool CanAddActiveOperation()
    {
        long size = 0;
        int count = 0;
        foreach (OdrOperation operation in _requests.Values)
        {
            if (operation.IsDone || operation.Waiting)
                continue;
            size += operation.GetOdrTagSize();
            count++;
        }
        return size < _odrSimultaneousDonwloadSizeMax && count < _odrSimultaneousDownload;
    }

    public bool HasOdrOperationError() => _listOdrTagsError.Count > 0;

    public bool OdrTagAlreadyDownloaded(string tagName) => _odrTagsDownloaded.GetOdrTagsDownloadedData(tagName) is not null;

    public void SaveOdrTagsDownloaded()
    {
        if (_simulate)
            Savegame.Savegame.SaveOdrTagsDownloaded(_odrTagsDownloaded, ignoreAccessLapse: false);
    }

    public void LoadOdrTagsDownloaded()
    {
        if (_simulate)
            Savegame.Savegame.LoadOdrTagsDownloaded(_odrTagsDownloaded, ignoreAccessLapse: false);
    }

    /// <summary>Waits until the bundle of this path is on the device.</summary>
    public virtual IEnumerator PreloadAssetBundleRoutine(string assetBundleFilePath)
    {
        if (FindOdrTagByAssetBundleFilePath(assetBundleFilePath) is { DownloadType: not OdrTag.OdrDownloadType.PreInstalled } tag)
            yield return LoadOdr(tag, priority: 1f, silent: false, canCancel: false, assetBundleFilePath);
    }

    /// <summary>Fetches a tag and its dependencies, or waits for them if they are already being fetched.</summary>
    /// <param name="priority">Fetching is only simulated. Twice the priority makes it four times as fast.</param>
    /// <param name="silent">Whether the operation is hidden from the player.</param>
    /// <param name="canCancel">Whether the player can cancel the operation. The game waits for visible operations that can't be cancelled.</param>
    /// <param name="assetBundlePath">The bundle that will be loaded from the tag.</param>
    public IEnumerator LoadOdr(OdrTag? tag, float priority, bool silent, bool canCancel, string assetBundlePath) =>
        LoadOdr(tag, priority, silent, canCancel, assetBundlePath, []);

    public void LoadAllOdr(float priority, bool silent, bool canCancel)
    {
        var all = new ParallelAsyncOperations();
        foreach (OdrTag tag in _odrTags)
            all.AddOperation(new IAsyncOperation(LoadOdr(tag, priority, silent, canCancel, ""), nameof(LoadAllOdr)));
        all.Execute();
    }

    public void CancelRequests(bool onlySilent)
    {
        foreach (OdrOperation operation in _odrOperations.List())
            if (operation.CanCancel && (!onlySilent || operation.Silent))
                operation.Abort();
        _listOdrTagsError.Clear();
    }

    public void RetryErrorRequests()
    {
        OdrTag[] again = [.. _listOdrTagsError];
        _listOdrTagsError.Clear();
        foreach (OdrTag tag in again)
            RoutineManager.Start(LoadOdr(tag, priority: 1f, silent: false, canCancel: true, ""));
    }

    public void CancelAllRequests()
    {
        OdrOperation[] all = [.. _requests.Values];
        _requests.Clear();
        foreach (OdrOperation operation in all)
        {
            operation.Abort();
            operation.Dispose();
        }
        _listOdrTagsError.Clear();
        DebugLog("CancelAllRequests");
    }

    /// <summary>Cancels all requests when the game ends.</summary>
    public void Shutdown()
    {
        if (_simulate)
            CancelAllRequests();
    }

    /// <summary>Called when bundles have been closed. Removes the operations that no bundle uses any more.</summary>
    public void ResourceRemoved(List<string>? paths)
    {
        foreach (string path in paths ?? [])
        {
            foreach (OdrOperation operation in _requests.Values)
                operation.RemoveRef(path);
        }
        RemovedUnusedRequests();
    }

    public void RemovedUnusedRequests()
    {
        foreach ((string key, OdrOperation operation) in _requests.ToArray())
        {
            if (!operation.Downloaded || !operation.IsDone || operation.IsRunning || operation.HasRef())
                continue;
            operation.Dispose();
            _requests.Remove(key);
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_simulate && IAsyncResourceManager.Instance is { } resources && resources != null)
            resources.ResourceRemoved += ResourceRemoved;
    }

    protected override void OnDestroy()
    {
        if (IAsyncResourceManager.HasInstance)
            IAsyncResourceManager.Instance.ResourceRemoved -= ResourceRemoved;
        base.OnDestroy();
    }

    /// <param name="followed">The tags processed so far, since tags may depend on each other.</param>
    private IEnumerator LoadOdr(OdrTag? tag, float priority, bool silent, bool canCancel, string assetBundlePath, HashSet<OdrTag> followed)
    {
        if (tag is null || !followed.Add(tag))
            yield break;
        OdrParallelAsyncOperations? dependencies = null;
        if (tag.Dependencies.Count > 0)
        {
            dependencies = new OdrParallelAsyncOperations();
            foreach (string needed in tag.Dependencies)
            {
                dependencies.AddOperation(
                    new IAsyncOperation(LoadOdr(FindOdrTag(needed), priority, silent, canCancel, "", followed), "LoadOdr dependency")
                );
            }
            dependencies.Execute();
        }
        if (tag.DownloadType != OdrTag.OdrDownloadType.PreInstalled && GetPlatformSize(tag) >= 1)
            yield return Fetch(tag, priority, silent, canCancel, assetBundlePath);
        while (dependencies is { IsDone: false })
            yield return null;
    }

    private IEnumerator Fetch(OdrTag tag, float priority, bool silent, bool canCancel, string assetBundlePath)
    {
        string key = tag.Name.ToLowerInvariant();
        while (_requests.GetValueOrDefault(key) is { Aborted: true })
            yield return null;
        if (_requests.TryGetValue(key, out OdrOperation? operation))
        {
            if (assetBundlePath.Length > 0)
                operation.AddRef(assetBundlePath);
            Join(operation, priority, silent, canCancel);
            while (!operation.IsDone || (operation is { IsBlocking: true, ErrorOnDownloading: true } && IsHeld(operation)))
                yield return null;
        }
        else
        {
            operation = new OdrOperation(tag, priority, silent, canCancel, waiting: !CanAddActiveOperation());
            _requests.Add(key, operation);
            if (assetBundlePath.Length > 0)
                operation.AddRef(assetBundlePath);
            Run(operation);
            while (operation.Waiting)
            {
                if (CanAddActiveOperation())
                    operation.Waiting = false;
                yield return null;
            }
            while (!operation.IsDone)
                yield return null;
            while (operation is { IsBlocking: true, ErrorOnDownloading: true })
            {
                yield return SecondsBetweenRetries;
                if (!IsHeld(operation))
                    yield break;
                operation.Reset();
                if (!_odrOperations.IsRunning)
                    _odrOperations.Reset();
                _odrOperations.RemoveOperation(operation);
                Run(operation);
                while (!operation.IsDone)
                    yield return null;
            }
            if (operation is { ErrorOnDownloading: false, Aborted: false })
                _odrTagsDownloaded.AddOdrTagsDownloadedData(tag.Name);
        }

        if (!IsHeld(operation))
            yield break;
        if (operation is { CanCancel: true, Silent: false, ErrorOnDownloading: true, Aborted: false })
        {
            _listOdrTagsError.Add(tag);
            _odrOperations.RemoveOperation(operation);
        }
        // A failed operation is removed even if bundles refer to it.
        if (operation.Downloaded && operation.HasRef())
            yield break;
        operation.Dispose();
        _requests.Remove(key);
    }

    /// <summary>Returns whether the operation is still registered. <see cref="CancelAllRequests"/> removes all operations.</summary>
    private bool IsHeld(OdrOperation operation) =>
        ReferenceEquals(_requests.GetValueOrDefault(operation.OdrTag.Name.ToLowerInvariant()), operation);

    /// <summary>Adapts an operation to another caller that needs the same tag.</summary>
    private static void Join(OdrOperation operation, float priority, bool silent, bool canCancel)
    {
        if (operation.Silent && !silent)
        {
            operation.Silent = false;
            if (operation.CanCancel && !canCancel)
                operation.CanCancel = false;
            if (operation.IsBlocking)
                AsyncOperationManager.Instance.AddFirstQueuedOperation(operation);
        }
        if (operation.Priority < priority)
            operation.Priority = priority;
        if (!operation.CanCancel && canCancel)
            operation.CanCancel = true;
    }

    private void Run(OdrOperation operation)
    {
        _odrOperations.AddOperation(operation);
        if (operation.IsBlocking)
            AsyncOperationManager.Instance.AddFirstQueuedOperation(operation);
        if (!_odrOperations.IsRunning)
            _odrOperations.Execute();
    }
}
