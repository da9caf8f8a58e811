using System.Collections;

namespace Zorvik.DownloadableData;

/// <summary>Downloads one bundle into the cache, after requesting its size.</summary>
public sealed class DownloadableDataRequest : IDisposable
{
    public enum Status
    {
        Idle = 0,
        DownloadingHeader = 1,
        DoneHeader = 2,
        Downloading = 3,
        Done = 4,
    }

    public const long NotEnoughSpace = 100;

    private const int Mebibyte = 1024 * 1024;

    private readonly string _assetBundleName;
    private readonly string _uri;
    private readonly ContentHash _hash;
    private readonly uint _crc;
    private string _error = "";
    private Status _status;
    private RoutineEx? _headerRoutine;
    private RoutineEx? _transferRoutine;
    private BundleDownload? _requestAssetBundle;
    private WebTransfer? _requestHeader;
    private int _contentLength;
    private long _errorCode;
    private TransferTimeout _timeout = new();

    private DownloadableDataRequest(string assetBundleName, string uri, ContentHash hash, uint crc)
    {
        _assetBundleName = assetBundleName;
        _uri = uri;
        _hash = hash;
        _crc = crc;
    }

    public bool IsIdle => _status == Status.Idle;
    public bool DownloadingHeader => _status == Status.DownloadingHeader;
    public bool IsDone => _status == Status.Done;

    /// <summary>The text of the error; empty if there is none.</summary>
    public string Error => _error;

    /// <summary>The code of the error: <see cref="NotEnoughSpace"/>, or the server's status code.</summary>
    public long ErrorCode => _errorCode;
    public BundleDownload? RequestAssetBundle => _requestAssetBundle;

    /// <summary>The time of the last progress, on the real clock.</summary>
    internal double LastProgressTime => _timeout.LastProgressTime;

    public override string ToString() => _assetBundleName;

    public static DownloadableDataRequest Create(string assetBundleName, string uri, ContentHash hash, uint crc) =>
        new(assetBundleName, uri, hash, crc);

    /// <summary>Size in bytes; 0 if unknown.</summary>
    public int GetContentLength() => _contentLength;

    public int GetContentLengthMo() => _contentLength / Mebibyte;

    public float GetProgress() => _requestAssetBundle?.Progress ?? 0f;

    public bool IsCached() => BundleCache.Has(_uri, _hash);

    /// <summary>Returns the free space in mebibytes; 0 if the system doesn't report it.</summary>
    public int GetAvailableSpace() => Device.FreeDiskMegabytes;

    public void FillAsyncResourceBundle(AsyncResource resource) => resource.SetAssetBundle(_requestAssetBundle);

    public static ContentHash GetHash(string manifest) => DownloadableDataVersionFile.ReadHashInManifest(manifest);

    public void DownloadingDataHeaderResources()
    {
        if (!CheckStatus(Status.Idle))
            return;
        if (IsCached())
            _status = Status.DoneHeader;
        else
        {
            _status = Status.DownloadingHeader;
            _headerRoutine = RoutineManager.Start(RequestLength());
        }
    }

    public void DownloadingDataResources()
    {
        if (!CheckStatus(Status.DoneHeader))
            return;
        _status = Status.Downloading;
        _transferRoutine = RoutineManager.Start(Transfer());
    }

    public void Abort()
    {
        RoutineManager.Stop(_headerRoutine);
        RoutineManager.Stop(_transferRoutine);
        _headerRoutine = null;
        _transferRoutine = null;
        _status = Status.Idle;
        _contentLength = 0;
        _error = "";
        _requestHeader?.Abort();
        _requestAssetBundle?.Abort();
        _requestHeader = null;
        _requestAssetBundle = null;
    }

    /// <summary>Does nothing, because <see cref="Abort"/> releases the transfers.</summary>
    public void Dispose() { }

    private bool CheckStatus(Status status)
    {
        if (_status == status)
            return true;
        Log.Error($"Status not correct (_status : {_status})");
        return false;
    }

    /// <summary>Requests the size. Without a response it stays unknown, which isn't an error.</summary>
    private IEnumerator RequestLength()
    {
        _requestHeader = WebTransfer.Head(_uri);
        yield return TransferTimeout.WaitWithTimeout(_requestHeader);
        if (_requestHeader.Error.Length == 0)
        {
            var length = new ContentLengthDownloadHandler();
            length.Read(_requestHeader);
            _contentLength = Math.Max(0, length.ContentLenght);
        }
        _requestHeader = null;
        _status = Status.DoneHeader;
    }

    private IEnumerator Transfer()
    {
        if (!IsCached() && GetAvailableSpace() is > 0 and var space && space < GetContentLengthMo())
        {
            Fail("Not enough space", NotEnoughSpace);
            yield break;
        }
        _timeout = new TransferTimeout();
        BundleDownload download = BundleCache.Download(_uri, _hash, _crc, isContentHash: true);
        _requestAssetBundle = download;
        while (!download.IsDone)
        {
            // The time-out applies only to the transfer. Writing the data to the disk may take longer.
            if (download.Progress < 1f && _timeout.HasTimedOut(download.DownloadedBytes))
                download.Abort();
            yield return null;
        }
        if (download.Error.Length == 0)
        {
            BundleCache.ClearOthers(_uri, _hash);
            _status = Status.Done;
            yield break;
        }
        BundleCache.Clear(_uri, _hash);
        Fail($"{download.Status}: {download.Error}", download.IsDiskFull ? NotEnoughSpace : download.Status);
        Logger.LogError(nameof(DownloadableDataRequest), $"Request error: {_error}, code: {_errorCode}");
    }

    private void Fail(string error, long code)
    {
        _error = error;
        _errorCode = code;
        _status = Status.Done;
    }
}
