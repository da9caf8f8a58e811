using System.Collections;
using System.Globalization;
using Network;

namespace Zorvik.Network;

/// <summary>
/// Asks the backend where a game-data file can be fetched, and fetches it. The caller hears of it once: of the success, or when no further
/// try is made.
/// </summary>
public sealed class GSGetNFIRequest(IFile file, bool unloadAfterward, bool isFileCreation, FileProcessAsyncCallback? callback) : IGSRequest
{
    // A download that outlasts its try has nothing to say any more.
    private int _try;

    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.NFIDownloadError);
        return true;
    }

    public override void Delete()
    {
        base.Delete();
        _try++;
        callback?.Call(null, false, isFileCreation);
        callback = null;
    }

    protected override void SendRequest()
    {
        _try++;
        CustomSend(new JSONClass
        {
            [BackendProtocol.Kind] = BackendProtocol.Download,
            [BackendProtocol.ShortCode] = file.UniqueId.ToString(CultureInfo.InvariantCulture),
        }, response =>
        {
            if (response?[BackendProtocol.Url] is { } url) RoutineManager.Start(DownloadNFIRoutine(url.AsText, response));
            else OnFailure(response);
        });
    }

    private IEnumerator DownloadNFIRoutine(string url, JSONNode response)
    {
        int current = _try;
        WebTransfer? transfer = WebAddress.IsWeb(url) ? WebTransfer.Get(url, mostBytes: ReplySizes.GameData) : null;
        if (transfer is not null) yield return transfer;
        if (current != _try || TimeoutReached) yield break;
        if (transfer is not { Error.Length: 0 })
        {
            Logger.LogError(nameof(GSGetNFIRequest), $"Failed to download file bytes from URL ({url})\n{transfer?.Error}");
            OnFailure(response);
            yield break;
        }
        file.BytesContent = transfer.Bytes;
        FileManager.Instance.Local.SaveLocalFile(file, IFileDirtyStatus.Clean);
        if (unloadAfterward) FileManager.Instance.TryUnloadFileFromLoadedCache(file);
        callback?.Call(file, true, isFileCreation);
        callback = null;
        OnSuccess(response);
    }
}
