namespace Engine;

/// <summary>Downloads a bundle into the cache. It is only opened on request.</summary>
public sealed class BundleDownload : IWaitable
{
    // Error codes for a full disk or an exceeded quota.
    private static readonly int[] _diskFullErrors =
        OperatingSystem.IsWindows() ? [39, 112]
        : OperatingSystem.IsMacOS() ? [28, 69]
        : [28, 122];

    private readonly ContentHash _version;
    private readonly uint _checkSum;
    private readonly bool _isContentHash;
    private WebTransfer? _transfer;
    private Task<string>? _storeTask;
    private BundleOpening? _opening;

    internal BundleDownload(string address, ContentHash version, uint checkSum, bool isContentHash)
    {
        Address = address;
        _version = version;
        _checkSum = checkSum;
        _isContentHash = isContentHash;
        if (BundleCache.Has(address, version))
            IsDone = true;
        else
        {
            _transfer = WebTransfer.Get(address);
            MainThread.Post(Poll);
        }
    }

    public string Address { get; }
    public bool IsDone { get; private set; }
    public float Progress => IsDone ? 1f : _transfer!.DownloadProgress;
    public long DownloadedBytes { get; private set; }

    /// <summary>The server's status code; 0 if there was no response or no request was needed.</summary>
    public int Status { get; private set; }

    /// <summary>Why the download failed; empty if the bundle is in the cache.</summary>
    public string Error { get; private set; } = "";

    /// <summary>
    /// Whether the download failed without an error response from the server, for example because of a missing connection or a full disk.
    /// </summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>Whether the disk was full.</summary>
    public bool IsDiskFull { get; private set; }

    /// <summary>Returns the bundle, and opens it from the cache if necessary.</summary>
    public ContentBundle? Open()
    {
        OpenInBackground()?.Complete();
        return _opening?.Bundle;
    }

    /// <summary>Starts to open the bundle from the cache. Returns null if the download isn't complete.</summary>
    public BundleOpening? OpenInBackground()
    {
        if (!IsDone || Error.Length > 0)
            return null;
        if (_opening is { IsDone: false } || _opening?.Bundle != null)
            return _opening;
        _opening = ContentBundle.OpenInBackground(BundleCache.FileOf(Address, _version)!);
        _opening.Done += opening =>
        {
            if (((BundleOpening)opening).Error is not null)
                BundleCache.Clear(Address, _version);
        };
        return _opening;
    }

    public void Abort() => _transfer?.Abort();

    private void Poll()
    {
        DownloadedBytes = _transfer!.DownloadedBytes;
        if (_transfer.IsDone && _storeTask is null)
        {
            Status = _transfer.Status;
            IsNetworkError = _transfer.IsNetworkError;
            if (_transfer.Error.Length > 0)
            {
                End(_transfer.Error);
                return;
            }
            byte[] bundle = _transfer.Bytes;
            _storeTask = Task.Run(() => Store(bundle));
        }
        bool stepsWait = WebTransfers.StepsWait && !GameLoop.Options.HasWindow;
        if (_storeTask is not null && (_storeTask.IsCompleted || stepsWait))
            End(_storeTask.Result);
        else
            MainThread.Post(Poll);
    }

    /// <summary>Verifies the downloaded bundle and stores it in the cache. Returns an error message, or an empty string.</summary>
    private string Store(byte[] bundle)
    {
        try
        {
            if (_checkSum != 0 && ContentHash.CheckSum(bundle) != _checkSum)
                return "The bundle's check sum is wrong";
            if (_isContentHash && BundleHash.OfPacked(bundle) != _version)
                return "The bundle holds something else";
            if (BundleCache.FileOf(Address, _version) is not { } file)
                return "The bundle has no name";
            SafeFile.Write(file, bundle);
            return "";
        }
        catch (Exception error)
        {
            // Any exception must end the download, because callers wait for it.
            IsDiskFull = error is IOException && _diskFullErrors.Contains(error.HResult & 0xFFFF);
            return error.Message;
        }
    }

    private void End(string error)
    {
        Error = error;
        if (error.Length == 0)
            BundleCache.AddVersion(Address, _version);
        else if (Status is > 0 and < 400)
            IsNetworkError = true;
        IsDone = true;
        // Release the downloaded bytes.
        _transfer = null;
        _storeTask = null;
    }
}
