/*
 * Runs one tag's fetch as a routine that OdrManager starts and polls. OnExecute waits while
 * Waiting is set, creates an OdrRequest, first looks on the disk if the tag is on record as
 * fetched before, and downloads if that finds nothing. The result stays in Downloaded,
 * ErrorOnDownloading and Aborted, from which OdrManager decides whether to retry, record the tag
 * or drop the operation. The bundle paths added with AddRef keep a downloaded operation registered
 * until RemoveRef has taken the last one away.
 */
using System.Collections;
using System.Globalization;

namespace Zorvik.Odr;

/// <summary>Downloads the content of one tag, unless it's already on the disk, and keeps it available while bundles use it.</summary>
public sealed class OdrOperation : IAsyncOperation, IFetch, IDisposable
{
    // Seconds. Faster operations are never displayed.
    private const float DisplayDelay = 0.25f;
    private const float BlockingDisplayDelay = 3f;

    private readonly OdrTag _odrTag;
    /// <summary>
    /// Paths of the bundles that use the content, each held once and compared without regard to
    /// case.
    /// </summary>
    private readonly List<string> _refRessources = [];
    private bool _errorOnDownloading;
    private bool _aborted;
    private bool _downloaded;
    /// <summary>
    /// Says only that the tag is on record, not that its files are still there. A failed check of
    /// the disk clears it.
    /// </summary>
    private bool _odrAlreadyDownloaded;
    private float _priority;
    private OdrRequest? _odrRequest;

    public OdrOperation(OdrTag odrTag, float priority, bool silent, bool canCancel, bool waiting)
    {
        _odrTag = odrTag;
        _priority = priority;
        Silent = silent;
        CanCancel = canCancel;
        Waiting = waiting;
        // Without a manager the result is null, which the comparison turns into false, so the tag
        // is downloaded without a check of the disk.
        _odrAlreadyDownloaded = OdrManager.Instance?.OdrTagAlreadyDownloaded(odrTag.Name) == true;
    }

    public bool Silent { get; set; }
    public bool CanCancel { get; set; }

    /// <summary>Whether the operation must wait for others before it starts.</summary>
    public bool Waiting { get; set; }
    public string? Key { get; set; }
    public OdrTag OdrTag => _odrTag;
    public bool ErrorOnDownloading => _errorOnDownloading;
    public bool Aborted => _aborted;
    public bool Downloaded => _downloaded;
    public bool HasRequest => _odrRequest is not null;

    public float Priority
    {
        get => _priority;
        set
        {
            _priority = value;
            // Before the request exists the value is only stored; OnExecute hands it over when it
            // creates the request.
            _odrRequest?.SetLoadingPriority(value);
        }
    }

    /// <summary>Seconds since the start.</summary>
    public float Duration => (float)(DateTime.Now - StartTime).TotalSeconds;

    public override string FormatName => _odrTag.Label;
    public override bool HasProgress => true;
    /// <summary>
    /// Stays at 1 after Dispose has dropped the request, because _downloaded is tested first.
    /// Without a request it is 0.
    /// </summary>
    public override float Progress => _downloaded ? 1f : _odrRequest?.GetProgress() ?? 0f;

    long IFetch.Size => GetOdrTagSize();
    long IFetch.DownloadedSize => GetOdrTagDownloadedSize();

    /// <summary>Whether the game waits for the operation.</summary>
    internal bool IsBlocking => !Silent && !CanCancel;

    public static void DebugLog(string message)
    {
        if (OdrManager.Instance is { EnableLog: true })
            Logger.Log(nameof(OdrOperation), message);
    }

    public static void DebugLogWarning(string message) => Logger.LogWarning(nameof(OdrOperation), message);

    public static void DebugLogError(string message) => Logger.LogError(nameof(OdrOperation), message);

    /// <summary>Returns the size of the tag, in bytes.</summary>
    public long GetOdrTagSize() => _odrTag.GetSize(Device.Platform);

    /// <summary>
    /// A progress of 0.25 on 1,000 bytes gives 250. The product is a float, so sizes above about 16
    /// million bytes give only approximate results.
    /// </summary>
    public long GetOdrTagDownloadedSize() => (long)(Progress * GetOdrTagSize());

    /// <summary>Returns whether screens show the operation. Checks of the disk aren't shown.</summary>
    public bool IsVisible()
    {
        bool hasStarted = IsRunning || IsDone;
        if (!hasStarted || Silent || _odrRequest is { isCheckingDisk: true })
            return false;
        bool isWorking = _odrRequest is { isDone: false };
        // A tag that was found on the disk stays hidden, since its request is done. One that is
        // still waiting for its turn can be shown.
        if (_odrAlreadyDownloaded && !Waiting && !isWorking)
            return false;
        return Duration > (CanCancel ? DisplayDelay : BlockingDisplayDelay);
    }

    public void AddRef(string path)
    {
        if (!HasRef(path))
            _refRessources.Add(path);
    }

    public void RemoveRef(string path) => _refRessources.RemoveAll(reference => reference.Equals(path, StringComparison.OrdinalIgnoreCase));

    public bool HasRef() => _refRessources.Count > 0;

    /// <summary>Ends the operation immediately.</summary>
    public override void Abort()
    {
        // Both flags are set before the request is cancelled, so that OnExecute, if it resumes,
        // leaves its waiting loop and ends without creating a request.
        _aborted = true;
        Waiting = false;
        _odrRequest?.Cancel();
        base.Abort();
    }

    public void Dispose()
    {
        // Can be called repeatedly or before a request exists. The result flags are kept, so the
        // state can still be read afterwards.
        _odrRequest?.Dispose();
        _odrRequest = null;
    }

    public override IEnumerator OnExecute()
    {
        // A retry runs the same object again, so the failure of the previous run must not linger.
        _errorOnDownloading = false;
        while (Waiting)
            yield return null;
        if (_aborted)
            yield break;
        // Only Dispose clears the field, so a second run can find the request of the first. It is
        // released before a new one takes its place.
        if (_odrRequest is not null)
        {
            DebugLogError("_odrRequest not null");
            Dispose();
        }
        OdrRequest request = OdrRequest.Create(_odrTag);
        _odrRequest = request;
        request.SetLoadingPriority(_priority);

        if (_odrAlreadyDownloaded)
        {
            DateTime start = ZorvikTime.UtcNow;
            DebugLog($"Begin check disk for tag : {_odrTag.Name}");
            request.ConditionallyBeginAccessingResources();
            while (request.isCheckingDisk)
                yield return null;
            DebugLog(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"End check disk for tag : {_odrTag.Name}, Present : {request.isDone}, Duration : {(ZorvikTime.UtcNow - start).TotalSeconds:0.00} s"
                )
            );
            // Done after the check means that the content is present, so no download is needed.
            // Otherwise the same request goes on to download it.
            if (request.isDone)
            {
                _downloaded = true;
                yield break;
            }
            // From here on IsVisible treats this as a real download, and a later retry skips the
            // check of the disk.
            _odrAlreadyDownloaded = false;
        }

        DebugLog($"Begin download tag: {_odrTag.Name}");
        if (IsBlocking)
        {
            DebugLogWarning(
                $"This OdrTag ( {_odrTag.Name} ) is downloaded without interface for this AssetBunlde :{string.Concat(_refRessources.Select(static path => $" {path}"))}"
            );
        }
        request.BeginAccessingResources();
        while (!request.isDone)
            yield return null;
        // An empty error text is the sign of success.
        _downloaded = request.error.Length == 0;
        if (_downloaded)
            DebugLog($"End download tag: {_odrTag.Name}");
        else
        {
            _SetError(request.error);
            // OdrManager.Fetch reads this flag: it retries a blocking operation, and lists the tag
            // of a visible, cancellable one as failed until the player retries or cancels.
            _errorOnDownloading = true;
        }
    }

    private bool HasRef(string path) => _refRessources.Exists(reference => reference.Equals(path, StringComparison.OrdinalIgnoreCase));
}

/// <summary>All current operations for content on demand.</summary>
public sealed class OdrParallelAsyncOperations : FetchOperations<OdrOperation>
{
    // The sizes are in bytes.

    public long GetOdrTagsWithActiveOperationsSize() => ActiveSize;

    public long GetOdrTagsVisibleSize() => VisibleSize;

    public long GetOdrTagsVisibleDownloadedSize() => VisibleDownloadedSize;

    public void ClearOdrOperationsAlreadyDownloaded() => ClearFinished();
}
