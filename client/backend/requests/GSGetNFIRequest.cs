using System.Collections;
using System.Globalization;
using Network;

namespace Zorvik.Network;

/// <summary>Asks the backend where a game-data file can be fetched, and fetches it.</summary>
public sealed class GSGetNFIRequest(IFile file, bool unloadAfterward, bool isFileCreation, FileProcessAsyncCallback? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.NFIDownloadError);
        return true;
    }

    protected override void SendRequest() => CustomSend(new JSONClass
    {
        [BackendProtocol.Kind] = BackendProtocol.Download,
        [BackendProtocol.ShortCode] = file.UniqueId.ToString(CultureInfo.InvariantCulture),
    }, response =>
    {
        if (response?[BackendProtocol.Url] is { } url) RoutineManager.Start(DownloadNFIRoutine(url.AsText, response));
        else Fail(response);
    });

    protected override void OnSuccess(JSONNode response) => callback?.Call(file, true, isFileCreation);

    protected override void OnFailure(JSONNode? response) => callback?.Call(null, false, isFileCreation);

    private IEnumerator DownloadNFIRoutine(string url, JSONNode response)
    {
        int tryNumber = TryNumber;
        WebTransfer? transfer = WebAddress.IsWeb(url) ? WebTransfer.Get(url, mostBytes: ReplySizes.GameData) : null;
        if (transfer is not null) yield return transfer;
        if (!IsAwaited(tryNumber)) yield break;
        if (transfer is not { Error.Length: 0 })
        {
            Logger.LogError(nameof(GSGetNFIRequest), $"Failed to download file bytes from URL ({url})\n{transfer?.Error}");
            Fail(response);
            yield break;
        }
        file.BytesContent = transfer.Bytes;
        FileManager.Instance.Local.SaveLocalFile(file, IFileDirtyStatus.Clean);
        if (unloadAfterward) FileManager.Instance.TryUnloadFileFromLoadedCache(file);
        Succeed(response);
    }
}
