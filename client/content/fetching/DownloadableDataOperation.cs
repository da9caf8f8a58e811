using System.Collections;

namespace Zorvik.DownloadableData;

/// <summary>Downloads the bundle of a tag to the device, and keeps it for the resources that use it.</summary>
public sealed class DownloadableDataOperation : IAsyncOperation, IFetch, IDisposable
{
    /// <summary>Seconds before the player sees a download that can't be cancelled.</summary>
    private const float DisplayDelay = 1f;

    private const string NetworkError = "ERRORS_CONNECTION_NETWORK_ERROR";
    private const string SpaceError = "DOWNLOADABLE_DATA_ERROR_NOT_ENOUGH_SPACE";
    private const string GenericError = "ERRORS_GENERIC_NETWORK_ERROR";

    private readonly DownloadableDataTag _dowloadableDataTag;
    private readonly List<string> _refRessources = [];
    private bool _errorOnDownloading;
    private bool _downloaded;
    private DownloadableDataRequest? _dowloadableDataRequest;
    private int _downloadedSize;
    private double _waitedFrom;

    public DownloadableDataOperation(DownloadableDataTag dowloadableDataTag, bool silent, bool canCancel, bool waiting)
    {
        _dowloadableDataTag = dowloadableDataTag;
        Silent = silent;
        CanCancel = canCancel;
        Waiting = waiting;
    }

    /// <summary>Whether no screen shows the download. The player's waiting time starts when this becomes false.</summary>
    public bool Silent
    {
        get;
        set
        {
            if (field && !value)
                _waitedFrom = Clock.RealTimeExact;
            field = value;
        }
    }

    public bool CanCancel { get; set; }

    /// <summary>Whether the download must wait for others before it starts.</summary>
    public bool Waiting { get; set; }

    /// <summary>Whether the last run has failed.</summary>
    public bool ErrorOnDownloading => _errorOnDownloading;

    /// <summary>Whether the bundle is in the cache.</summary>
    public bool Downloaded => _downloaded;
    public DownloadableDataTag DownloadableDataTag => _dowloadableDataTag;
    public bool HasRequest => _dowloadableDataRequest is not null;

    /// <summary>Seconds since the start.</summary>
    public float Duration => (float)(DateTime.Now - StartTime).TotalSeconds;

    public override string FormatName => _dowloadableDataTag.Path;
    public override bool HasProgress => true;
    public override float Progress => _downloaded ? 1f : _dowloadableDataRequest?.GetProgress() ?? 0f;

    long IFetch.Size => GetDownloadableDataTagSize();
    long IFetch.DownloadedSize => GetDownloadableDataTagDownloadedSize();

    /// <summary>Whether the game waits for the download.</summary>
    internal bool IsBlocking => !Silent && !CanCancel;

    /// <summary>Whether there will be no further attempt.</summary>
    internal bool HasFailedFinally { get; private set; }

    /// <summary>The time on the real clock when data last arrived, or when the wait for data began.</summary>
    internal double LastProgressTime => Math.Max(_waitedFrom, _dowloadableDataRequest?.LastProgressTime ?? 0.0);

    /// <summary>Whether no data has arrived in this run.</summary>
    internal bool HasReceivedNothing =>
        _dowloadableDataRequest is not { RequestAssetBundle: { } bundle } || (!bundle.IsDone && bundle.DownloadedBytes == 0);

    public static void DebugLog(string message)
    {
        if (DownloadableDataManager.Instance is { EnableLog: true })
            Logger.Log(nameof(DownloadableDataOperation), message);
    }

    public static void DebugLogWarning(string message) => Logger.LogWarning(nameof(DownloadableDataOperation), message);

    public static void DebugLogError(string message) => Logger.LogError(nameof(DownloadableDataOperation), message);

    /// <summary>Returns the id of the localised text for an error.</summary>
    public static string ComputeError(long errorCode, string error = "") =>
        errorCode switch
        {
            500 or 503 or 504 => NetworkError,
            DownloadableDataRequest.NotEnoughSpace => SpaceError,
            _ => GenericError,
        };

    /// <summary>Returns the size of the tag's bundle, in bytes.</summary>
    public int GetDownloadableDataTagSize() => _dowloadableDataRequest?.GetContentLength() ?? _downloadedSize;

    public long GetDownloadableDataTagDownloadedSize() => (long)((double)Progress * GetDownloadableDataTagSize());

    public bool IsVisible()
    {
        bool hasStarted = IsRunning || IsDone;
        return hasStarted && !Silent && (CanCancel || Duration > DisplayDelay);
    }

    public void AddRef(string path)
    {
        if (!_refRessources.Contains(path))
            _refRessources.Add(path);
    }

    public void RemoveRef(string path) => _refRessources.Remove(path);

    public bool HasRef() => _refRessources.Count > 0;

    public void FillAsyncResourceBundle(AsyncResource? resource)
    {
        if (resource is not null && _dowloadableDataRequest is { } request)
            request.FillAsyncResourceBundle(resource);
    }

    /// <summary>Opens the bundle in the background. Afterwards it can be assigned to a resource.</summary>
    internal BundleOpening? OpenBundle() => _dowloadableDataRequest?.RequestAssetBundle?.OpenInBackground();

    public override void Abort()
    {
        base.Abort();
        Waiting = false;
        Dispose();
    }

    public void Dispose()
    {
        _dowloadableDataRequest?.Abort();
        _dowloadableDataRequest = null;
    }

    /// <summary>Ends the operation permanently, for all callers that wait for it.</summary>
    internal void GiveUp()
    {
        Abort();
        _refRessources.Clear();
        HasFailedFinally = true;
        _errorOnDownloading = true;
    }

    public override IEnumerator OnExecute()
    {
        _errorOnDownloading = false;
        _waitedFrom = Clock.RealTimeExact;
        DownloadableDataManager manager = DownloadableDataManager.Instance!;
        string url = _dowloadableDataTag.ComputeDownloadUrl();
        if (HasRequest)
        {
            DebugLogError("_dowloadableDataRequest not null");
            Dispose();
        }

        ContentHash hash = manager.GetHash128(_dowloadableDataTag);
        uint checkSum = manager.GetCRC(_dowloadableDataTag);
        if (hash.IsNone)
        {
            var asking = new DownloadableDataOperationHash128(_dowloadableDataTag);
            yield return asking;
            hash = asking.Hash128;
            if (checkSum == 0)
                checkSum = asking.CheckSum;
        }
        if (hash.IsNone)
        {
            Fail(GenericError);
            yield break;
        }

        DownloadableDataRequest request = DownloadableDataRequest.Create(_dowloadableDataTag.ShortName, url, hash, checkSum);
        _dowloadableDataRequest = request;
        request.DownloadingDataHeaderResources();
        while (request.DownloadingHeader)
            yield return null;
        while (Waiting)
            yield return null;
        DebugLog($"Begin download tag: {_dowloadableDataTag.Name}");
        request.DownloadingDataResources();
        while (!request.IsDone)
            yield return null;
        if (request.Error.Length == 0)
        {
            DebugLog($"End download tag: {_dowloadableDataTag.Name}");
            _downloaded = true;
            _downloadedSize = request.GetContentLength();
            manager.AddDownloadableDataTagDownloaded(_dowloadableDataTag, hash);
        }
        else
        {
            _downloaded = false;
            Fail(ComputeError(request.ErrorCode, request.Error));
        }
    }

    private void Fail(string error)
    {
        _SetError(error);
        _errorOnDownloading = true;
    }
}
