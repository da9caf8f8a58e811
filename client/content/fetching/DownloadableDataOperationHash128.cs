/*
 * Gets a bundle's hash and checksum from its manifest when DownloadableDataOperation finds no hash
 * in the version data. That operation yields this one until it ends, then reads Hash128 and
 * CheckSum. It detects failure by a hash that is still none, not by ErrorOnDownloading.
 */
using System.Collections;

namespace Zorvik.DownloadableData;

/// <summary>Downloads the manifest of a bundle to get the bundle's hash and checksum.</summary>
public sealed class DownloadableDataOperationHash128 : IAsyncOperation, IDisposable
{
    private readonly DownloadableDataTag _dowloadableDataTag;
    private bool _errorOnDownloading;
    private DownloadableDataRequestHash128? _dowloadableDataRequestHash128;
    /// <summary>
    /// Written only on success; a failed run leaves the earlier value.
    /// </summary>
    private ContentHash _hash128;

    public DownloadableDataOperationHash128(DownloadableDataTag dowloadableDataTag) => _dowloadableDataTag = dowloadableDataTag;

    public override string FormatName => _dowloadableDataTag.Path;
    public ContentHash Hash128 => _hash128;
    public bool ErrorOnDownloading => _errorOnDownloading;
    public DownloadableDataTag DownloadableDataTag => _dowloadableDataTag;
    public bool HasRequest => _dowloadableDataRequestHash128 is not null;
    /// <summary>
    /// The bundle's download uses this only if the version data gave a checksum of 0.
    /// </summary>
    internal uint CheckSum { get; private set; }

    public static void DebugLog(string message)
    {
        if (DownloadableDataManager.Instance is { EnableLog: true })
            Logger.Log(nameof(DownloadableDataOperationHash128), message);
    }

    public static void DebugLogWarning(string message) => Logger.LogWarning(nameof(DownloadableDataOperationHash128), message);

    public static void DebugLogError(string message) => Logger.LogError(nameof(DownloadableDataOperationHash128), message);

    public override void Abort()
    {
        base.Abort();
        Dispose();
    }

    /// <summary>
    /// Can be called repeatedly, since the request is forgotten after the first call.
    /// </summary>
    public void Dispose()
    {
        _dowloadableDataRequestHash128?.Abort();
        _dowloadableDataRequestHash128 = null;
    }

    public override IEnumerator OnExecute()
    {
        _errorOnDownloading = false;
        string url = _dowloadableDataTag.ComputeDownloadManifestUrl();
        // A finished run keeps its request, so running again without Dispose logs an error and
        // aborts the old request before replacing it.
        if (HasRequest)
        {
            DebugLogError("_dowloadableDataRequestHash128 not null");
            Dispose();
        }
        DownloadableDataRequestHash128 request = DownloadableDataRequestHash128.Create(url);
        _dowloadableDataRequestHash128 = request;
        request.DownloadingHash128();
        // Polls the local variable, because Dispose can clear the field while this routine is
        // suspended.
        while (!request.IsDone)
            yield return null;
        // An empty error text means success; hash and checksum then come from the same manifest.
        if (request.Error.Length == 0)
        {
            _hash128 = request.Hash128;
            CheckSum = request.CheckSum;
        }
        else
        {
            _SetError($"{url} : {request.Error}");
            _errorOnDownloading = true;
        }
    }
}
