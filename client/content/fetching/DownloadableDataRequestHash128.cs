using System.Collections;

namespace Zorvik.DownloadableData;

/// <summary>Requests the hash of a bundle from the server.</summary>
public sealed class DownloadableDataRequestHash128
{
    private enum Status
    {
        Idle = 0,
        Downloading = 1,
        Done = 2,
    }

    /// <summary>Maximum size in bytes of a manifest or version file.</summary>
    internal const int MaxBytes = 1024 * 1024;

    private readonly string _uri;
    private string _error = "";
    private Status _status;
    private RoutineEx? _routine;
    private WebTransfer? _request;

    private DownloadableDataRequestHash128(string uri) => _uri = uri;

    public bool IsIdle => _status == Status.Idle;
    public bool IsDone => _status == Status.Done;
    public string Error => _error;

    /// <summary>The hash of the bundle; none until the server has sent it.</summary>
    public ContentHash Hash128 { get; private set; }

    /// <summary>The checksum of the bundle's file; 0 if unknown.</summary>
    internal uint CheckSum { get; private set; }

    public static DownloadableDataRequestHash128 Create(string uri) => new(uri);

    public static ContentHash GetHash(string manifest) => DownloadableDataVersionFile.ReadHashInManifest(manifest);

    public void DownloadingHash128()
    {
        if (_status != Status.Idle)
        {
            Log.Error($"Status not correct (_status : {_status})");
            return;
        }
        _status = Status.Downloading;
        _routine = RoutineManager.Start(Download());
    }

    public void Abort()
    {
        RoutineManager.Stop(_routine);
        _routine = null;
        _status = Status.Idle;
        _error = "";
        _request?.Abort();
        _request = null;
    }

    private IEnumerator Download()
    {
        _request = WebTransfer.Get(_uri, mostBytes: MaxBytes);
        yield return TransferTimeout.WaitWithTimeout(_request);
        _error = _request.Error;
        if (_error.Length == 0)
        {
            Hash128 = GetHash(_request.Text);
            CheckSum = DownloadableDataVersionFile.ReadCRCInManifest(_request.Text);
        }
        _request = null;
        _status = Status.Done;
    }
}
